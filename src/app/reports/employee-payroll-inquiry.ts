/*
 * Shows an employee's pay summary, earnings, deductions and taxes for a chosen year and period,
 * each in a table of its own. `section` brings the four differently named lists of the reply into
 * one shape, which the grids, the row count and the exports all work with. The template places its
 * own export bar and grids inside the report screen, and hands the sections and filters to
 * `writePdf` or `onDownload`. Printing and PDF downloads take the same path; the other formats are
 * laid out as a single sheet.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { readMoney } from '../core/money/money';
import { DataGrid } from '../core/ui/data-grid/data-grid';
import { ReportPayrollInquiryService } from '../reporting/data/employee-reports';
import { PrintingReportService } from '../reporting/export/printing-report-service';
import type { DownloadOption } from '../reporting/export/report';
import { ExportBar } from '../reporting/report-screen/export-bar';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import { reportYear } from '../reporting/report-screen/filters/report-year';
import {
  defineReport,
  gridColumn,
  type ScreenColumn,
  type Values,
} from '../reporting/report-screen/report';
import { ReportResult } from '../reporting/report-screen/report-result';
import { ReportScreen } from '../reporting/report-screen/report-screen';

/** Each list stands in the one record of its member. */
interface Reply {
  /**
   * The lists differ in the name of their description field but share `periodAmount`, which is
   * what lets `section` treat them alike.
   */
  summaryData: { summaryDetails: Record<'summaryDetail' | 'periodAmount', string>[] }[];
  earningData: { earningDetails: Record<'earningDetail' | 'periodAmount', string>[] }[];
  deductionsData: { deductionsDetails: Record<'deductionDetail' | 'periodAmount', string>[] }[];
  taxData: { taxDetails: Record<'taxDetail' | 'periodAmount', string>[] }[];
}

/**
 * Derived from the function, so a change to what it returns carries over to the methods below.
 */
type Section = ReturnType<typeof section>;

/**
 * One definition for the tables and the sheet, both of which find the value under the row key
 * `amount`.
 */
const amount = { title: 'Amount', dataKey: 'amount', valueType: 'amount' } as const;
/** All sections fall into the same two columns of a spreadsheet. */
const sheetColumns = [{ title: 'Summary', dataKey: 'description' }, amount];

/**
 * `description` names the field that holds a line's label. Being a `keyof Line`, it is checked by
 * the compiler against the list it is used with.
 */
function section<Line extends { periodAmount?: string | null }>(
  name: string,
  lines: Line[] | null | undefined,
  description: keyof Line,
) {
  // A missing list counts as an empty one, so its section still exists, only without rows.
  const rows = (lines ?? []).map((line) => ({
    description: line[description],
    amount: readMoney(line.periodAmount),
  }));
  // The section's name serves as the title of its first column, which is how a table shows what it
  // lists.
  const columns: ScreenColumn<(typeof rows)[number]>[] = [
    { title: name, dataKey: 'description' },
    amount,
  ];
  // `columns` describes the section for the PDF, and `gridColumns` holds the same columns
  // converted for the grid on the screen.
  return {
    name,
    rows,
    columns,
    gridColumns: columns.map(gridColumn),
  };
}

/** An employee's pay, deductions and taxes in a quarter or a year. */
@Component({
  selector: 'app-employee-reports-payroll-inquiry',
  imports: [DataGrid, ExportBar, ReportResult, ReportScreen],
  template: `
    <app-report-screen [report]="report">
      <ng-container *appReportResult="report; let sections; let filters = filters">
        <app-export-bar
          [rowCount]="rowCount(sections)"
          (printed)="writePdf(sections, filters, true)"
          (downloaded)="onDownload(sections, filters, $event)"
        />
        <div class="sections">
          @for (section of sections; track section.name) {
            <section>
              <app-data-grid
                [label]="section.name"
                [rows]="section.rows"
                [columns]="section.gridColumns"
              />
            </section>
          }
        </div>
      </ng-container>
    </app-report-screen>
  `,
  styles: `
    app-export-bar {
      justify-content: end;
      margin-bottom: 0.75rem;
    }

    /* As many tables beside each other as there is room for. */
    .sections {
      --grid-cell-padding: 0.375rem 0.75rem;
      columns: 26rem;
      column-gap: 1.5rem;
    }

    section {
      break-inside: avoid;
      margin-bottom: 1.25rem;
    }
  `,
})
export class EmployeePayrollInquiry {
  private readonly payrollInquiryService = inject(ReportPayrollInquiryService);
  private readonly printingReportService = inject(PrintingReportService);

  private readonly year = reportYear();
  private readonly periods = codeLists(inject(ClientAvailableCodesService).getClientPeriods);

  protected readonly report = defineReport({
    title: 'Payroll Inquiry',
    filters: {
      year: this.year,
      period: new Choice({
        label: 'Period',
        placeholder: 'Select Period',
        // Stays a function so that the periods are read when asked for; until they have loaded,
        // the chain gives undefined.
        items: () => this.periods()?.PeriodData?.[0]?.periodCodes,
        code: 'periodCode',
        text: 'periodValue',
      }),
    },
    // The employee's fields come first, so `year` and `period` win over fields of the same name.
    // Codes are sent here, while the PDF prints their descriptions.
    request: ({ year, period }, { employee }) =>
      this.payrollInquiryService.getPayrollInquiryData<Reply>({
        ...employee!,
        year: year?.year,
        period: period?.periodCode,
      }),
    // Only the first record of each list is used. The names have to differ from one another,
    // because the template tracks the sections by name.
    rows: ({ summaryData, earningData, deductionsData, taxData }) => [
      section('Summary', summaryData?.[0]?.summaryDetails, 'summaryDetail'),
      section('Earnings Detail', earningData?.[0]?.earningDetails, 'earningDetail'),
      section('Deductions Detail', deductionsData?.[0]?.deductionsDetails, 'deductionDetail'),
      section('Tax Detail', taxData?.[0]?.taxDetails, 'taxDetail'),
    ],
  });

  /**
   * Adds up the rows of all sections, since the export bar covers them together: 3, 5, 0 and 2
   * rows give 10.
   */
  protected rowCount(sections: readonly Section[]): number {
    return sections.flatMap(({ rows }) => rows).length;
  }

  /**
   * Serves the print button with `print` true and the PDF download with false; nothing else
   * differs between the two.
   */
  protected writePdf(
    sections: readonly Section[],
    { year, period }: Values<typeof this.report.filters>,
    print: boolean,
  ): void {
    this.printingReportService.printOrDownloadPDFMultiDataProvider({
      title: this.report.title,
      print,
      sections,
      fontSize: 8,
      filterLineCount: 1,
      filterText: `Year: ${year?.yearDescription}  Period: ${period?.periodValue}\n`,
    });
  }

  protected onDownload(
    sections: readonly Section[],
    filters: Values<typeof this.report.filters>,
    format: DownloadOption,
  ): void {
    // A PDF keeps each section's own columns, so it has to branch off before they are replaced for
    // the sheet below.
    if (format.bookType === 'pdf') {
      this.writePdf(sections, filters, false);
      return;
    }
    // The shared columns drop the section names from the column titles, so the separators carry
    // them instead. A blank pair comes first, followed by one pair per section in the same order,
    // such as 'EARNINGS DETAIL' and 'AMOUNT'; four sections give five separators. The copies leave
    // the sections shown on the screen unchanged.
    this.printingReportService.onDownloadMulti({
      title: this.report.title,
      format,
      sections: this.printingReportService.updateMultiDataProvider(
        sections.map((section) => ({ ...section, columns: sheetColumns })),
      ),
      separators: [[' ', ' '], ...sections.map(({ name }) => [name.toUpperCase(), 'AMOUNT'])],
    });
  }
}
