/*
 * Shows the account codes and formats of a client in four tables, and prints or saves them
 * together. One reply is split into sections by the list of kinds, and these sections feed the
 * tables, the row count of the export bar and the spreadsheet. Printing and PDF work from the
 * drawn page instead, by the id contentToRender, so the template and writePicture must agree on
 * that id.
 */
import { Component, inject } from '@angular/core';
import type { Sparse } from '../core/back-office/filled';
import { DataGrid } from '../core/ui/data-grid/data-grid';
import { AccountingSetupListingService } from '../reporting/data/payroll-reports';
import { PrintingReportService } from '../reporting/export/printing-report-service';
import type { DownloadOption, ReportSection } from '../reporting/export/report';
import { ExportBar } from '../reporting/report-screen/export-bar';
import { defineReport, gridColumn, type ScreenColumn } from '../reporting/report-screen/report';
import { ReportResult } from '../reporting/report-screen/report-result';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Account {
  accountCode: string;
  accountFormat: string;
}

interface Reply {
  reportData: Record<Kind['list'], Account[]>[];
}

/**
 * The list is the field of the reply to read; the name heads the section and begins its column
 * titles.
 */
interface Kind {
  list: 'earningsDetail' | 'deductionsDetail' | 'taxDetail' | 'otherDetail';
  name: string;
  /** What a spreadsheet calls the formats. */
  formatTitle: string;
}

/**
 * Sections and spreadsheet separators are both built from this list and so share its order. A new
 * kind needs an entry here to appear in either.
 */
const kinds: Kind[] = [
  { list: 'earningsDetail', name: 'Earn', formatTitle: 'EARN ACCOUNT FORMAT' },
  { list: 'deductionsDetail', name: 'Deduct', formatTitle: 'DEDUCT CODE FORMAT' },
  { list: 'taxDetail', name: 'Tax', formatTitle: 'TAX ACCOUNT FORMAT' },
  { list: 'otherDetail', name: 'Other Bill', formatTitle: 'OTHER BILL ACCOUNT FORMAT' },
];

/** Which account of the client's books each code goes to: four lists, printed and saved together. */
@Component({
  selector: 'app-reports-accounting-setup-listing',
  imports: [DataGrid, ExportBar, ReportResult, ReportScreen],
  template: `
    <app-report-screen [report]="report">
      <ng-container *appReportResult="report; let sections">
        <app-export-bar
          [rowCount]="countOf(sections)"
          (printed)="writePicture(true)"
          (downloaded)="download($event, sections)"
        />
        <div id="contentToRender">
          @for (section of sections; track section.name) {
            @if (section.rows.length) {
              <app-data-grid
                [label]="section.name"
                [rows]="section.rows"
                [columns]="section.gridColumns"
              />
            }
          }
        </div>
      </ng-container>
    </app-report-screen>
  `,
  styles: `
    app-export-bar {
      justify-content: flex-end;
      margin-bottom: 0.75rem;
    }

    app-data-grid {
      margin-bottom: 1.5rem;
      font-size: 0.875rem;
    }
  `,
})
export class AccountingSetupListing {
  private readonly accountingSetupListingService = inject(AccountingSetupListingService);
  private readonly printingReportService = inject(PrintingReportService);

  protected readonly report = defineReport({
    title: 'Accounting Setup Listing',
    filters: {},
    // There is no filter to fill in first, so nothing holds the request back.
    runsWhen: () => true,
    request: () => this.accountingSetupListingService.getAccountingSetupListingData<Reply>(),
    // A list may be spread over several entries of reportData: entries with 3 and 2 earnings give
    // one section of 5 rows. A missing list counts as empty. Its section is still returned, and
    // the template leaves it out.
    rows: ({ reportData = [] }) =>
      kinds.map(({ list, name }) => {
        const columns: ScreenColumn<Sparse<Account>>[] = [
          { title: `${name} Code`, dataKey: 'accountCode', grid: { width: 160 } },
          { title: `${name} Account Format`, dataKey: 'accountFormat' },
        ];
        return {
          name,
          columns,
          gridColumns: columns.map(gridColumn),
          rows: reportData.flatMap((lists) => lists[list] ?? []),
        };
      }),
  });

  /**
   * Adds up all sections, so 3, 0, 2 and 1 rows give 6. At 0 a spreadsheet gets no sections.
   */
  protected countOf(sections: readonly ReportSection[]): number {
    return sections.reduce((sum, { rows }) => sum + rows.length, 0);
  }

  protected writePicture(print: boolean): void {
    // Long lists are drawn as far as the user has come; this draws the rest.
    dispatchEvent(new Event('beforeprint'));
    // The listeners of the event have run by now, since dispatchEvent returns after them. Called
    // the other way round, the picture could lack the rows that weren't drawn yet.
    this.printingReportService.printAsMultiImage({
      elementId: 'contentToRender',
      title: this.report.title,
      print,
      // Wider, the texts would be too small to read on paper.
      width: 1250,
    });
  }

  /**
   * A PDF is made from the picture and ends here; the other formats are built from the rows.
   */
  protected download(format: DownloadOption, sections: readonly ReportSection[]): void {
    if (format.bookType === 'pdf') {
      this.writePicture(false);
      return;
    }
    // The separators begin with a blank pair, followed by one pair for each kind, such as EARN
    // CODE and EARN ACCOUNT FORMAT.
    this.printingReportService.onDownloadMulti({
      format,
      title: this.report.title,
      sections: this.countOf(sections)
        ? this.printingReportService.updateMultiDataProvider(sections)
        : [],
      separators: [
        [' ', ' '],
        ...kinds.map(({ name, formatTitle }) => [`${name} Code`.toUpperCase(), formatTitle]),
      ],
    });
  }
}
