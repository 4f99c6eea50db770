/*
 * Shows what one payroll batch costs as a report, with the batch number taken from the route. A
 * reply first passes through orNoResults, which gives one without lines a message; then rows turns
 * the lines into Rows, with the totals below them in the same columns. A click on a voucher opens
 * its pay stub, and AuthService holds the employee's name until that dialog is closed. The
 * selected batch in PayrollAnalyticsService is shared state: the filter text of the exports reads
 * it, and it is cleared when the component is destroyed.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import type { Envelope } from '../../core/back-office/back-office';
import type { Sparse } from '../../core/back-office/filled';
import { bodyOf } from '../../core/back-office/reply';
import { readMoney } from '../../core/money/money';
import { AuthService } from '../../core/session/auth-service';
import type { GridCellClick } from '../../core/ui/data-grid/column';
import { Dialog } from '../../core/ui/dialog/dialog';
import { joined } from '../../core/ui/text/texts';
import { PayStubSummary } from '../../employees/pay-stub/pay-stub-summary';
import { defineReport } from '../../reporting/report-screen/report';
import { ReportScreen } from '../../reporting/report-screen/report-screen';
import {
  PayrollAnalyticsService,
  type InvoiceSummary,
  type InvoiceSummaryTotal,
} from '../../reporting/data/payroll-analytics-service';
import { analyticsUrl } from '../section/payroll-rights';

/**
 * One line of the table, of an employee or of the totals. Only comTaxes and totalInvoice are
 * required, because they are the two that every kind of line fills in.
 */
interface Row {
  employeeName?: string | null;
  /** Only of employees; the lines below them have none. */
  employeeId?: string | null;
  payStub?: string | null;
  grossPayroll?: number | null;
  adminFee?: number | null;
  netBenefits?: number | null;
  deductions?: number | null;
  workersComp?: number | null;
  /** Names the amount beside it in the lines below the employees. */
  comTaxes: number | string | null;
  totalInvoice: number | null;
  rowBackgroupColor?: 'GREY';
}

/** What a payroll batch cost the client, employee by employee, with the pay stub of each. */
@Component({
  selector: 'app-payroll-analytics-single-batch',
  imports: [ReportScreen],
  template: `
    <app-report-screen [report]="report" (cellClick)="onClickPayStub($event)">
      <h2>Invoice Summary</h2>
    </app-report-screen>
  `,
})
export class BatchAnalytics {
  private readonly authService = inject(AuthService);
  private readonly payrollAnalyticsService = inject(PayrollAnalyticsService);
  private readonly dialog = inject(Dialog);

  /**
   * Read once, when the component is created, so the ! needs a route with an invoiceId parameter.
   * It must stand above report, whose title uses it while the fields are being initialized.
   */
  private readonly batchNumber = inject(ActivatedRoute).snapshot.paramMap.get('invoiceId')!;

  protected readonly report = defineReport({
    title: `Batch: ${this.batchNumber}`,
    onePage: true,
    parent: { name: 'Payroll Analytics', url: analyticsUrl() },
    filters: {},
    // There are no filters to fill in, so there is nothing to wait for.
    runsWhen: () => true,
    request: () =>
      this.payrollAnalyticsService
        .getPayrollInvoiceSummaryDetails(this.authService.getClientID(), this.batchNumber)
        .pipe(map(orNoResults)),
    // The defaults stand in for a list that is left out, though not for null. Of the totals only
    // the first is used, and flatMap puts its three rows below the employees; without one, the
    // table ends with the last employee.
    rows: ({ invoiceSummary = [], invoiceSummaryTotal = [] }) => [
      ...invoiceSummary.map((line): Row => ({
        employeeName: line.employeeName,
        employeeId: line.employeeId,
        payStub: line.voucherNumber,
        grossPayroll: amount(line.grossPayroll),
        adminFee: amount(line.administrationFee),
        netBenefits: amount(line.netBenefits),
        deductions: amount(line.deductions),
        workersComp: amount(line.workersCompensation),
        comTaxes: amount(line.comTaxes),
        totalInvoice: amount(line.totalInvoice),
      })),
      ...invoiceSummaryTotal.slice(0, 1).flatMap(totals),
    ],
    columns: [
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Voucher', dataKey: 'payStub', grid: { link: true } },
      { title: 'Gross Payroll', dataKey: 'grossPayroll', valueType: 'amount' },
      { title: 'Admin Fee', dataKey: 'adminFee', valueType: 'amount' },
      { title: 'Net Benefits', dataKey: 'netBenefits', valueType: 'amount' },
      { title: 'Deductions', dataKey: 'deductions', valueType: 'amount' },
      { title: 'Workers Comp', dataKey: 'workersComp', valueType: 'amount' },
      { title: 'Com Taxes', dataKey: 'comTaxes', valueType: 'amount' },
      { title: 'Total Invoice', dataKey: 'totalInvoice', valueType: 'amount' },
    ],
    // For batch 512 a sheet is titled "Batch-512", and other media get "Invoice Summary". A
    // missing or empty list of report options means that the legal name isn't used.
    exports: (_, { reportOptions }, medium) => ({
      title: medium === 'sheet' ? `Batch-${this.batchNumber}` : 'Invoice Summary',
      xls: 'xlml',
      fontSize: 8,
      filterLineCount: 1,
      filterText: this.filterText(),
      useLegalName: !!reportOptions?.[0]?.useLegalName,
    }),
  });

  constructor() {
    const { payrollAnalyticsSelectedBatchData } = this.payrollAnalyticsService;
    // The service can outlive this component. Without the reset, filterText could put the invoice
    // date of this batch beside the number of the next one.
    inject(DestroyRef).onDestroy(() => payrollAnalyticsSelectedBatchData.set(null));
  }

  /**
   * Always one line with its line break, in keeping with the filterLineCount of 1. The invoice
   * date is added only while a batch is selected; otherwise the number from the route stands
   * alone.
   */
  private filterText(): string {
    const invoice = this.payrollAnalyticsService.payrollAnalyticsSelectedBatchData();
    return `Batch: ${this.batchNumber}${invoice ? `   Invoice Date: ${invoice.invoiceDate}` : ''}\n`;
  }

  protected async onClickPayStub({ row, column }: GridCellClick<Row>): Promise<void> {
    const { employeeName, employeeId, payStub } = row;
    // The lines of the totals have no employeeId, and an employee may have no voucher. In both
    // cases there is no pay stub to open.
    if (column !== 'payStub' || !employeeId || !payStub) return;
    // Set before the dialog opens, so that the name is there from its start, for example "Reed,
    // Ann - 31".
    this.authService.setEmployeeNameandId(joined(' - ', employeeName, employeeId));
    await this.dialog.open(PayStubSummary, {
      size: 'xl',
      inputs: { selectedPayStub: { voucherNumber: payStub }, employeeId },
    }).closed;
    // Reached only once the dialog has closed. Without the await the name would be gone while the
    // pay stub is still open.
    this.authService.setEmployeeNameandId('');
  }
}

/** With no line to search in or to print, the page says only that. */
function orNoResults(reply: Envelope<InvoiceSummary>): Envelope<InvoiceSummary> {
  const { responseBody } = reply.JSONOUT;
  const { invoiceSummary, errorMessage } = bodyOf(reply);
  // A reply with lines goes on unchanged, and so does one with an error message, which "No Results
  // Available." would otherwise hide. An empty list has the length 0 and counts as no lines.
  if (invoiceSummary?.length || errorMessage) return reply;
  // A message that the reply already carries wins over the default. The result is a copy, so the
  // reply itself stays as it was.
  const responseInfo = responseBody.responseInfo || 'No Results Available.';
  return { JSONOUT: { responseBody: { ...responseBody, responseInfo } } };
}

/**
 * Makes three grey rows of one total. Sales tax and unbilled gross have their label in the Com
 * Taxes column, right beside their amount in Total Invoice. The row between them needs that column
 * for an amount of its own, so its label stands under the employee names.
 */
function totals(total: Sparse<InvoiceSummaryTotal>): Row[] {
  const line = { rowBackgroupColor: 'GREY' as const };
  return [
    { ...line, comTaxes: 'Sales Tax', totalInvoice: amount(total.salesTaxTotal) },
    {
      ...line,
      employeeName: 'Totals',
      grossPayroll: amount(total.grossPayrollTotal),
      adminFee: amount(total.administrationFeeTotal),
      netBenefits: amount(total.netBenefitsTotal),
      deductions: amount(total.deductionsTotal),
      workersComp: amount(total.workersCompensationTotal),
      comTaxes: amount(total.comTaxesTotal),
      totalInvoice: amount(total.totalInvoiceTotal),
    },
    { ...line, comTaxes: 'Unbilled Gross', totalInvoice: amount(total.unbilledGrossTotal) },
  ];
}

/** A number zero stands for "none" and stays empty; the back office writes a real zero as text. */
function amount(text: string | number | null | undefined): number | null {
  // The || makes null of the number 0, while the text "0.00" is truthy and gets through to
  // readMoney. So an administration fee of 0 gives an empty cell, and net benefits of "0.00" give
  // $0.00.
  return readMoney(text || null);
}
