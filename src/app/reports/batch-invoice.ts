/*
 * Shows one payroll invoice by batch number, with the client's open invoices listed underneath.
 * The reply passes through invoiceIn first, so the details, the rows and the export text all draw
 * on the same invoice and need no null checks of their own for the lists. Two unlike lists then
 * share a single table: lines and open both build their rows with row, which gives each the same
 * five columns.
 */
import { Component, inject } from '@angular/core';
import { filled, type Sparse } from '../core/back-office/filled';
import { readMoney } from '../core/money/money';
import { ReportsPayrollInvoiceSummaryRptService } from '../reporting/data/payroll-reports';
import { defineReport, type Answer } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { YearAndBatch } from '../reporting/report-screen/filters/year-and-batch';

interface Invoice {
  invoiceDate: string;
  periodEndingDate: string;
  controlNumber: string;
  invoiceDetail: { valueDescription: string; valueAmount: string }[];
  openInvoiceDetail: Record<
    'openInvoiceNumber' | 'openInvoiceDate' | 'openInvoiceBalanceAmount' | 'openInvoiceDaysOpen',
    string
  >[];
}

/**
 * Stands in where the reply lacks an invoice or parts of it. Its empty arrays matter: lines calls
 * map and open reads length without checking.
 */
const noInvoice: Invoice = {
  invoiceDate: '',
  periodEndingDate: '',
  controlNumber: '',
  invoiceDetail: [],
  openInvoiceDetail: [],
};

interface Reply {
  invoiceReprint: Invoice[];
  reportOptions: { useLegalName: boolean }[];
}

/**
 * Only the first invoice of the reply counts; further ones are ignored. A reply without the list
 * is handled like one with an empty list.
 */
function invoiceIn({ invoiceReprint }: Answer<Reply>) {
  return filled(invoiceReprint?.[0], noInvoice);
}

/** The invoice of a payroll batch, also of one that waits for approval, and what else is to be paid. */
@Component({
  selector: 'app-reports-payroll-invoice-summary',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class BatchInvoice {
  private readonly reportsPayrollInvoiceSummaryRptService = inject(
    ReportsPayrollInvoiceSummaryRptService,
  );
  private readonly batch = new YearAndBatch();

  protected readonly report = defineReport({
    title: 'Invoice',
    onePage: true,
    filters: { batch: this.batch },
    runsWhen: () => this.batch.isHandedOver,
    request: ({ batch }) =>
      this.reportsPayrollInvoiceSummaryRptService.getInvoiceSummaryData<Reply>({
        batchNumber: batch.BatchNumber,
      }),
    details: (reply) => {
      const { invoiceDate, periodEndingDate, controlNumber } = invoiceIn(reply);
      return {
        'Invoice Date': invoiceDate,
        'Pay Period Ending': periodEndingDate,
        'Control Number': controlNumber,
      };
    },
    // The order shows on the screen: invoice lines first, then the open invoices. With 2 lines and
    // 3 open invoices there are 2 + 3 + 3 = 8 rows, as open puts three rows of its own before its
    // list. With none open, only the 2 lines remain.
    rows: (reply) => {
      const { invoiceDetail, openInvoiceDetail } = invoiceIn(reply);
      return [...lines(invoiceDetail), ...open(openInvoiceDetail)];
    },
    columns: [
      { title: 'Description', dataKey: 'column1', grid: { wrap: true } },
      // Only open invoices have them. In files, blanks tell these headings apart.
      { title: ' ', dataKey: 'column2', grid: { caption: 'Invoice Date', hideCaption: true } },
      { title: '  ', dataKey: 'column3', grid: { caption: 'Balance', hideCaption: true } },
      { title: '   ', dataKey: 'column4', grid: { caption: 'Days Open', hideCaption: true } },
      { title: 'Amount', dataKey: 'column5', valueType: 'amount' },
    ],
    exports: ({ batch }, reply) => {
      const { invoiceDate, periodEndingDate, controlNumber } = invoiceIn(reply);
      // The count matches the four lines of the text: batch number, date, pay period and control
      // number. Change both together.
      return {
        filterLineCount: 4,
        filterText:
          `Batch Number: ${batch.BatchNumber}\nDate: ${invoiceDate}\n` +
          `Pay Period Ending: ${periodEndingDate}\nControl Number: ${controlNumber}\n`,
        useLegalName: !!reply.reportOptions?.[0]?.useLegalName,
      };
    },
  });
}

/**
 * The description goes to column1 and the amount to column5; the three columns between stay blank,
 * as they belong to open invoices.
 */
function lines(invoiceDetail: Sparse<Invoice['invoiceDetail']>) {
  return invoiceDetail.map(({ valueDescription, valueAmount }) =>
    row([valueDescription], readMoney(valueAmount)),
  );
}

/** Open invoices stand below the lines, as a table of their own in the same columns. */
function open(openInvoiceDetail: Sparse<Invoice['openInvoiceDetail']>) {
  // Without open invoices the blank row, the title and the headings must go too, or they would
  // stand over nothing.
  if (!openInvoiceDetail.length) return [];
  // A blank row, a title and a row of headings, since the real column headings don't describe this
  // second table. The balance stays text in column3 and never reaches the amount column.
  return [
    row([]),
    row(['Open/Past Due Invoice List as of Invoice Date']),
    row(['Invoice', 'InvDate', 'Balance', 'DaysOpen']),
    ...openInvoiceDetail.map((invoice) =>
      row([
        invoice.openInvoiceNumber,
        invoice.openInvoiceDate,
        invoice.openInvoiceBalanceAmount,
        invoice.openInvoiceDaysOpen,
      ]),
    ),
  ];
}

/**
 * Cells that are left out become blank, so row([]) is an empty line. The defaults replace
 * undefined only: a null cell stays null.
 */
function row(
  [column1 = '', column2 = '', column3 = '', column4 = '']: (string | null | undefined)[],
  amount?: number | null,
) {
  // With ?? an amount of 0 is kept as 0, while a missing or unreadable one becomes blank.
  return { column1, column2, column3, column4, column5: amount ?? '' };
}
