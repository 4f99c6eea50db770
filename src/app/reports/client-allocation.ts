/*
 * Reports a client's payroll in columns that the reply itself names, either for a range of dates
 * or for one batch. The abstract class holds the filters, the request, the rows and the exports;
 * two components extend it and supply a title, font sizes and whether checks are shown. The reply
 * passes through columnsIn, which orders and types the columns, and from there both to the
 * conversion of the rows and to shown, which drops columns that don't apply. The exports count the
 * columns left by shown to choose font sizes and formats.
 */
import { Component, Directive, inject } from '@angular/core';
import type { Sparse } from '../core/back-office/filled';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { readMoney } from '../core/money/money';
import { codeOptions } from '../core/ui/select-box/options';
import { isSameText } from '../core/ui/text/texts';
import { ReportsClientAllocationService } from '../reporting/data/payroll-reports';
import { CheckBox } from '../reporting/report-screen/filters/check-box';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import { DateRange, refuseBeyond } from '../reporting/report-screen/filters/date-range';
import { Modes } from '../reporting/report-screen/filters/modes';
import { defineReport, type Answer, type ScreenColumn } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { SortBuilder, yesNo } from '../reporting/report-screen/filters/sort-builder';
import { YearAndBatch } from '../reporting/report-screen/filters/year-and-batch';
import { HeaderFormat, ReportType } from './allocation-filters';
import { columnsInOrder, type NamedColumn } from './columns-in-order';

interface Reply {
  /** Amounts and numbers are texts; the subtotals stand among the rows. */
  clientAllocationReport: Record<string, string | number>[];
  /** The columns depend on the format that the client has agreed with the provider. */
  columnNameList: NamedColumn[];
}

type Row = Sparse<Reply['clientAllocationReport'][number]>;

/** Of the PDF, in points. Columns with long headings are printed smaller. */
type Size = [print: number, longHeadings: number, pdf: number];

/**
 * Text and Date are listed with undefined on purpose. columnsIn asks whether a format is a key
 * here, so these two get no value type, while a format that isn't listed, such as "Amount", counts
 * as a number.
 */
const valueTypes: Partial<Record<string, 'amount' | undefined>> = {
  Text: undefined,
  Date: undefined,
  Dollars: 'amount',
};

/** The payroll of a client, in the columns and the order that its books need. */
@Directive()
export abstract class Allocation {
  private readonly reportsClientAllocationService = inject(ReportsClientAllocationService);

  private readonly codesService = inject(ClientAvailableCodesService);

  /**
   * Calls showsChecks while the base class is still being built, so an override must not use
   * fields of its own class, which are not set yet.
   */
  private readonly codes = codeLists(
    this.showsChecks()
      ? this.codesService.getClientAllocationRpt_Years_AllocationFormat
      : this.codesService.getClientAllocationFormat,
  );
  /**
   * The first set of defaults, or undefined while there are no codes. Being a function, it lets
   * the filters look again each time they ask for their initial value.
   */
  private readonly usual = () => this.codes()?.clientAllocationReportDefaults?.[0];
  private readonly dates = new DateRange();
  private readonly batch = new YearAndBatch(this.showsChecks() ? { codes: this.codes } : {});
  private readonly sorts = new SortBuilder({
    options: () =>
      codeOptions(
        this.codes()?.availableClientAllocationSortCodes,
        'clientAllocationSortCode',
        'clientAllocationSortDesc',
      ),
    stored: () => this.codes()?.clientAllocationDefaults,
  }).clearing();

  /** A method, since the lists are read before a report has its own fields. */
  protected abstract showsChecks(): boolean;

  /**
   * Subclasses call this from a field of their own, which is initialized after the fields here, so
   * the dates, the batch and the sorts already exist. sizeOf is called later, for an export, when
   * the number of columns is known.
   */
  protected allocation(settings: {
    title: string;
    stamp?: 'from the start';
    sizeOf: (columnCount: number, subtotals: number) => Size;
  }) {
    const { title, stamp, sizeOf } = settings;
    return defineReport({
      title,
      stamp,
      filters: {
        mode: new Modes(
          { 'By Date Range': [this.dates], 'By Year': [this.batch] },
          this.batch.isHandedOver ? 'By Year' : 'By Date Range',
        ).when(() => !this.batch.isHandedOver),
        dates: this.dates,
        batch: this.batch,
        format: new Choice({
          label: 'Allocation Format',
          placeholder: 'Select Format',
          items: () => this.codes()?.clientAllocationFormats,
          code: 'allocationFormat',
          text: 'allocationFormat',
          // The first format of the client is the initial one. With no formats there is nothing to
          // choose, and since the choice isn't required, the request can then go out with an
          // undefined format.
          initial: () => this.codes()?.clientAllocationFormats?.[0]?.allocationFormat,
          isRequired: () => false,
        }),
        type: new ReportType(() => this.usual()?.reportType),
        headers: new HeaderFormat(() => this.usual()?.allocationColumnDisplay),
        miscBilling: new CheckBox(
          'Suppress Miscellaneous Billing',
          () => this.usual()?.suppressMiscBilling,
        ),
        sorts: this.sorts,
      },
      refusal: ({ dates }) => refuseBeyond('one year', dates),
      // With the client's own choices.
      runsWhen: () => this.batch.isHandedOver && !!this.codes(),
      request: ({ dates, batch, format, type, headers, miscBilling, sorts }) => {
        const options = {
          reportType: type?.reportTypeCode,
          columnHeaderFormat: headers?.columnHeaderFormat,
          suppressMiscBilling: !!miscBilling,
          allocationFormat: format?.allocationFormat,
          sorts,
        };
        // The batch number decides which call is made, not the mode. With a number the dates are
        // left out; without one they are spread into the request. The other options are the same
        // for both.
        return batch.BatchNumber
          ? this.reportsClientAllocationService.getClientAllocationDataByYearValue<Reply>({
              batchNumber: batch.BatchNumber,
              ...options,
            })
          : this.reportsClientAllocationService.getClientAllocationDataByDateRangeValue<Reply>({
              ...dates,
              ...options,
            });
      },
      // Columns with a value type get numbers, the others keep their texts. An amount that
      // readMoney can't give becomes 0. The zeros go into copies of the rows, while shown looks at
      // the reply itself, so a column that is in none of the rows doesn't appear because of them.
      rows: (reply) => {
        const numbers = columnsIn(reply).filter(({ valueType }) => valueType);
        return reply.clientAllocationReport?.map((row) => ({
          ...row,
          ...Object.fromEntries(
            numbers.map(({ dataKey }) => [dataKey, readMoney(row[dataKey]) ?? 0]),
          ),
        }));
      },
      columns: ({ sorts }, reply) => this.shown(reply, sorts),
      exports: ({ dates, batch, format, type, headers, miscBilling, sorts }, reply, medium) => {
        const columnCount = this.shown(reply, sorts).length;
        const header = headers?.columnHeaderFormat;
        // With header 'CD' 17 columns are too wide, with any other header 21 are. Then the export
        // is limited to sheets and saved at once.
        const isTooWide = columnCount > (header === 'CD' ? 16 : 20);
        // The longest ones are printed over no more than 16 columns.
        const hasLongHeadings = header === (columnCount > 16 ? 'D' : 'CD');
        // For 16 columns under 'CD', or 18 under 'D', the size for long headings is used when
        // printing. 16 columns under 'D' keep the normal print size.
        const [print, longHeadings, pdf] = sizeOf(
          columnCount,
          sorts.filter(({ subtotal }) => subtotal).length,
        );
        // A PDF takes the third size whatever its headings are. The text names the batch if there
        // is a number and the dates otherwise, and an empty pay date adds no line.
        return {
          fontSize: medium === 'pdf' ? pdf : hasLongHeadings ? longHeadings : print,
          formats: isTooWide ? 'sheets' : undefined,
          savesAtOnce: isTooWide,
          filterLineCount: sorts.length + 5,
          filterText:
            (batch.BatchNumber
              ? `Batch: ${batch.BatchNumber}\n`
              : `Start Date: ${dates.dateStart}\nEnd Date: ${dates.dateEnd}\n`) +
            (batch.BatchDate && `Pay Date: ${batch.BatchDate}\n`) +
            (this.batch.isHandedOver
              ? ''
              : `Allocation Format: ${format?.allocationFormat ?? ''}\n`) +
            `Report Type: ${type?.Text}   Column Header Format : ${headers?.Text}` +
            `   Suppress Miscellaneous Billing: ${yesNo(miscBilling)}\n` +
            this.sorts.filterText(sorts),
          pageBreaks: this.sorts.pageBreaks(sorts),
          tableWidth: 'wrap',
        };
      },
    });
  }

  /** What the rows can be sorted by has a column only while they are. */
  private shown(
    reply: Answer<Reply> | undefined,
    sorts: readonly { text: string }[],
  ): ScreenColumn<Row>[] {
    const rows = reply?.clientAllocationReport;
    if (!rows) return [];
    // Options are written with blanks and column ids without, so "Check Number" has to lose its
    // blank before it can match "CheckNumber".
    const isAmong = (options: readonly { text: string }[], columnId: string) =>
      options.some(({ text }) => isSameText(text.replace(/\s/g, ''), columnId));
    // A column must pass three tests: at least one row has its field, it isn't the check number
    // unless checks are shown, and it is either in use as a sort or no sort option at all. With
    // the options "Shift" and "Department" and a sort by "Shift", the department is dropped, while
    // a column that is no option stays.
    return columnsIn(reply).filter(
      ({ dataKey }) =>
        rows.some((row) => dataKey in row) &&
        (this.showsChecks() || dataKey !== 'CheckNumber') &&
        (isAmong(sorts, dataKey) || !isAmong(this.sorts.settings.options(), dataKey)),
    );
  }
}

/** Where the reply names no columns, the fields of its rows do. */
function columnsIn({ columnNameList, clientAllocationReport }: Answer<Reply>): ScreenColumn<Row>[] {
  // An empty list of names counts as none. The fields are then taken from the first row alone, so
  // no rows means no columns.
  const named = columnNameList?.length
    ? columnNameList
    : Object.keys(clientAllocationReport?.[0] ?? {}).map((columnId) => ({ columnId }));
  // "Gross Pay" gets the title "Gross \nPay", while the caption of the grid keeps it on one line.
  return columnsInOrder(named).map(({ columnId, columnName, columnFormat }) => ({
    // In a PDF each word has a line; a spreadsheet keeps the blanks.
    title: columnName.replaceAll(' ', ' \n'),
    dataKey: columnId,
    valueType: columnFormat in valueTypes ? valueTypes[columnFormat] : 'number',
    grid: { caption: columnName },
  }));
}

/**
 * Keyed by the number of columns. Counts that are not listed get the fallback in sizeOf, so 14
 * columns are set in 7 points.
 */
const clientAllocationSizes: Record<number, Size> = {
  15: [6.5, 6.5, 5.5],
  16: [6, 4.8, 5],
  17: [5.5, 4.8, 4.5],
  18: [5.25, 4.2, 4.25],
  19: [4.5, 3.5, 3.5],
  20: [4.5, 3.5, 3.5],
};

@Component({
  selector: 'app-reports-payroll-client-allocation',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class ClientAllocation extends Allocation {
  protected override showsChecks(): boolean {
    return false;
  }

  protected readonly report = this.allocation({
    title: 'Client Allocation',
    // Many subtotals need smaller type: 19 columns with six of them get 4 points in print, with
    // five they get the 4.5 of the table.
    sizeOf: (columnCount, subtotals) =>
      columnCount > 18 && subtotals > 5
        ? [4, 3.2, 3]
        : (clientAllocationSizes[columnCount] ?? [7, 7, 7]),
  });
}

/**
 * Here print and PDF have the same size for each count, so the medium makes a difference only
 * under long headings.
 */
const checkNumberSizes: Record<number, Size> = {
  15: [5.75, 5.75, 5.75],
  16: [5.25, 4.5, 5.25],
  17: [5, 4, 5],
  18: [4.5, 3.8, 4.5],
  19: [4, 3.2, 4],
  20: [3.5, 3, 3.5],
};

@Component({
  selector: 'app-reports-payroll-client-allocation-check-number',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class ClientAllocationCheckNumber extends Allocation {
  protected override showsChecks(): boolean {
    // Besides keeping the check number column, this chooses the other call for the codes and
    // passes those codes on to the batch filter.
    return true;
  }

  protected readonly report = this.allocation({
    title: 'Client Allocation With Check Number',
    stamp: 'from the start',
    sizeOf: (columnCount) => checkNumberSizes[columnCount] ?? [7.5, 7.5, 7.5],
  });
}
