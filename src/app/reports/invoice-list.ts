/*
 * Lists the invoices of one year and opens an invoice or its batch from a clicked cell. The route
 * data tells whether the screen stands in the payroll section, which settles the parent, the
 * target paths and whether batches can be opened. The year passes from the code list, or from the
 * one remembered in the service, through the choice into the request. The remembered year outlives
 * the screen, so it must be read before this visit overwrites it.
 */
import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { MenuAccess } from '../core/access/menu-access';
import type { Sparse } from '../core/back-office/filled';
import { ReportYears } from '../core/dates/report-years';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import type { GridCellClick } from '../core/ui/data-grid/column';
import { PayrollAnalyticsService } from '../reporting/data/payroll-analytics-service';
import { ReportsInvoiceReprintService } from '../reporting/data/payroll-reports';
import { HistoryNote } from '../reporting/landing/history-note';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  invoicesByYear: Record<
    'InvoiceNumber' | 'InvoiceDate' | 'BatchNumber' | 'payrollType' | 'InvoiceAmount',
    string
  >[];
  reportOptions: { useLegalName: boolean }[];
}

/**
 * Just the cells that a click needs; each may be missing, so open checks them before use.
 */
type InvoiceRow = Sparse<Record<'invoices' | 'batchNumber' | 'date', string>>;

/** The invoices of a year: a report, and in the payroll section the way to the analytics of a batch. */
@Component({
  selector: 'app-reports-invoice-reprint',
  imports: [HistoryNote, ReportScreen],
  template: `
    @if (isPayrollAnalytics) {
      <app-history-note />
    }
    <app-report-screen [report]="report" (cellClick)="open($event)" />
  `,
})
export class InvoiceList {
  /**
   * Decides about the amount column: it is hidden without the right to see pay rates, and from a
   * restricted user even with that right.
   */
  private readonly authService = inject(AuthService);
  private readonly reportYears = inject(ReportYears);
  private readonly router = inject(Router);
  private readonly payrollAnalyticsService = inject(PayrollAnalyticsService);
  private readonly reportsInvoiceReprintService = inject(ReportsInvoiceReprintService);

  protected readonly isPayrollAnalytics =
    inject(ActivatedRoute).snapshot.data['pageSource'] === 'payrollAnalytics';
  /**
   * The same path serves the access check and the navigation, so a link shows only where its
   * target may be opened.
   */
  private readonly detail = this.isPayrollAnalytics
    ? '/client/payroll/analytics/invoice-reprint-details'
    : '/client/reports/reports-listing/invoice-reprint-details';
  private readonly menuAccess = inject(MenuAccess);
  private readonly opensInvoices = this.menuAccess.isRouteAccess(this.detail);
  /**
   * Both conditions must hold; outside the payroll section the menu right isn't even asked for.
   */
  private readonly opensBatches =
    this.isPayrollAnalytics &&
    this.menuAccess.isAllowAccessSecondary('PAYROLLHDR', 'INVOICESUMMARYRPTSUB');

  private readonly codes = codeLists(inject(ClientAvailableCodesService).getClientYears);
  /** The next visit begins with it, and doesn't wait for the list. */
  private readonly remembered = this.reportsInvoiceReprintService.selectedYear;
  /**
   * A plain value, not the signal: choices made during this visit change the remembered year but
   * not the list or the starting year of this visit.
   */
  private readonly formerYear = this.remembered();
  /**
   * With 2024 remembered, the list starts from that single year and is replaced when the code list
   * arrives. With nothing remembered it stays undefined until then.
   */
  private readonly years = computed(() => {
    const former = this.formerYear ? [this.formerYear] : undefined;
    const years = this.codes()?.availableClientYears ?? former;
    return years && this.reportYears.getUpdateReportYears(years);
  });
  private readonly year = new Choice({
    label: 'Year',
    placeholder: 'Select Year',
    items: this.years,
    code: 'year',
    text: 'yearDescription',
    // The remembered year wins over the first of the list. With neither there is no value, and the
    // report doesn't run.
    initial: () => this.formerYear?.year ?? this.years()?.at(0)?.year,
    emptyText: 'No invoices yet',
  }).onChoice(() => this.remembered.set(this.year.value() ?? null));

  protected readonly report = defineReport({
    title: 'Invoices',
    parent: this.isPayrollAnalytics
      ? null
      : { name: 'Reports', url: '/client/reports/reports-listing' },
    filters: { year: this.year },
    // On a first visit this holds the request back until the list of years is answered.
    runsWhen: () => !!this.year.value(),
    // The requested year is stored here too, so a visit in which nobody touches the choice still
    // leaves a year for the next one.
    request: ({ year }) => {
      this.remembered.set(year ?? null);
      return this.reportsInvoiceReprintService.getInvoiceReprint<Reply>({
        batchYear: year?.yearDescription,
      });
    },
    details: (_, { year }) => ({ 'Year:': year?.yearDescription }),
    rows: ({ invoicesByYear }) =>
      invoicesByYear?.map((invoice) => ({
        invoices: invoice.InvoiceNumber,
        date: invoice.InvoiceDate,
        batchNumber: invoice.BatchNumber,
        payrollType: invoice.payrollType,
        amount: readMoney(invoice.InvoiceAmount),
      })),
    columns: [
      {
        title: 'Invoices',
        dataKey: 'invoices',
        dataType: 'number',
        grid: { link: this.opensInvoices },
      },
      { title: 'Date', dataKey: 'date', grid: { format: 'date' } },
      {
        title: 'Batch Number',
        dataKey: 'batchNumber',
        dataType: 'number',
        grid: { link: this.opensBatches },
      },
      { title: 'Payroll Type', dataKey: 'payrollType' },
      {
        title: 'Amount',
        dataKey: 'amount',
        valueType: 'amount',
        hideColumn: !this.authService.getShowPayRate() || this.authService.getRestrictedUser(),
      },
    ],
    cards: true,
    exports: ({ year }, { reportOptions }) => ({
      fontSize: 10,
      filterLineCount: 1,
      filterText: `Invoices for year ${year?.yearDescription}\n`,
      useLegalName: !!reportOptions?.[0]?.useLegalName,
    }),
  });

  /**
   * Repeats the conditions of the links, so a click in a column without a link, or on an empty
   * cell, does nothing. Invoice 9 in the reports section leads to
   * /client/reports/reports-listing/invoice-reprint-details/9.
   */
  protected open({ row, column }: GridCellClick<InvoiceRow>): void {
    const { invoices, batchNumber, date } = row;
    if (column === 'invoices' && this.opensInvoices && invoices) {
      this.router.navigate([this.detail, invoices], {
        queryParams: this.isPayrollAnalytics ? { requestSource: 'payrollAnalytics' } : {},
      });
    } else if (column === 'batchNumber' && this.opensBatches && batchNumber) {
      // The route carries just the batch number, so the date travels through the service and is
      // set before the navigation starts. A missing date becomes an empty text.
      this.payrollAnalyticsService.payrollAnalyticsSelectedBatchData.set({
        invoiceDate: date ?? '',
      });
      this.router.navigate(['/client/payroll/analytics/invoice', batchNumber]);
    }
  }
}
