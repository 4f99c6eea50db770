/*
 * Shows one employee's pay stubs for a chosen year and opens the details of a stub. The employee
 * from the report entry determines the list of years, the first of them becomes the filter's
 * initial value, and a year with a value lets the report run and fill the grid. The filter
 * remembers the requested year, which keeps the same year from being run again by hand. The right
 * to see pay, read once at creation, settles the columns, the link and the row actions.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { allFilled } from '../../core/back-office/filled';
import { ReportYears } from '../../core/dates/report-years';
import { readMoney } from '../../core/money/money';
import { AuthService } from '../../core/session/auth-service';
import type { GridCellClick, GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { Dialog } from '../../core/ui/dialog/dialog';
import { dataFirst } from '../../reporting/report-screen/data-first';
import { Choice } from '../../reporting/report-screen/filters/choice';
import { listReader } from '../../reporting/report-screen/filters/code-lists';
import { defineReport } from '../../reporting/report-screen/report';
import { ReportEntry } from '../../reporting/report-screen/report-entry';
import { ReportResult } from '../../reporting/report-screen/report-result';
import { ReportScreen } from '../../reporting/report-screen/report-screen';
import {
  EmployeePayStubsService,
  noStubInfo,
  type PayStubInfo,
} from './employee-pay-stubs-service';
import { PayStatement } from './pay-statement';
import { PayStubActions } from './pay-stub-actions';
import { PayStubEarnings } from './pay-stub-earnings';
import { PayStubSummary } from './pay-stub-summary';

/**
 * The service delivers netPay in another form; rows below converts it with readMoney, and null
 * stands for no amount.
 */
type PayStub = Omit<PayStubInfo, 'netPay'> & { netPay: number | null };

class StubYear extends Choice<{ year?: string | null }, 'year'> {
  /**
   * The year last requested, set by the report's request below and empty before the first run.
   */
  readonly shown = signal('');

  /** What is on display needs no second run. */
  override isComplete(): boolean {
    // After a run for 2025, code() and shown() are both 2025 and the filter counts as incomplete,
    // so View Report is disabled. Choosing 2024 makes it complete again.
    return super.isComplete() && this.code() !== this.shown();
  }
}

/** The pay stubs of an employee's year: a tab of the employee, and one of their reports. */
@Component({
  selector: 'app-employee-reports-paystub',
  imports: [DataGrid, GridCell, PayStubActions, ReportResult, ReportScreen],
  template: `
    <app-report-screen [report]="report">
      <app-data-grid
        *appReportResult="report; let stubs"
        label="Pay Stubs"
        cards="narrow"
        rowKey="voucherNumber"
        emptyText="No data"
        [rows]="stubs"
        [columns]="columns"
        (cellClick)="onCellClick($event)"
      >
        <app-pay-stub-actions
          *appGridCell="let stub of stubs; column: 'actions'"
          text="ACTIONS"
          [label]="'ACTIONS for ' + (stub.checkNumber || stub.payDate)"
          [stub]="stub"
          [actions]="actions"
          [isAwaited]="statement.awaited().includes(stub.voucherNumber)"
        />
      </app-data-grid>
    </app-report-screen>
  `,
})
export class PayStubs {
  private readonly employeePayStubsService = inject(EmployeePayStubsService);
  private readonly reportYears = inject(ReportYears);
  private readonly dialog = inject(Dialog);
  private readonly entry = new ReportEntry();
  /** The user may go on to another employee. */
  protected readonly employee = computed(() => this.entry.caller().employee!);
  protected readonly showsPay = inject(AuthService).getShowPayRate();
  protected readonly statement = new PayStatement();

  private readonly readLists = listReader();
  /**
   * The employee is the parameter, so moving on to another one loads that employee's years without
   * a new component.
   */
  private readonly lists = rxResource({
    params: () => this.employee(),
    stream: ({ params: { employeeId, clientId } }) =>
      this.readLists(this.employeePayStubsService.getPayStubYears(employeeId, clientId)),
  });
  /**
   * Stays undefined until a list has arrived, which differs from an empty array for an employee
   * without pay stubs.
   */
  private readonly years = computed(() => {
    const years = this.lists.value()?.payStubYears?.map(({ year }) => year);
    return years && this.reportYears.getUpdateReportYearsTaxStatement(years);
  });
  private readonly year = new StubYear({
    label: 'Year',
    placeholder: 'Select Year',
    items: () => this.years()?.map((year) => ({ year })),
    code: 'year',
    text: 'year',
    // Relies on reportYears putting the preferred year first.
    initial: () => this.years()?.[0],
    emptyText: 'No pay stubs yet',
  });

  protected readonly report = defineReport({
    title: 'Pay Stubs',
    // As a tab it has nothing to go back to.
    parent: inject(ActivatedRoute).snapshot.routeConfig?.path === 'empPayStubs' ? null : undefined,
    filters: { year: this.year },
    // Tests for a value and not isComplete(), which turns false as soon as the year is marked as
    // shown.
    runsWhen: () => !!this.year.value(),
    request: ({ year }, { employee }) => {
      // Marked when the request is made, so the button rests from then on. The filter and the grid
      // stay in step because this is the place where shown is set.
      this.year.shown.set(year!.year);
      return this.employeePayStubsService
        .getPayStubInformation(year!.year, employee!.employeeId, employee!.clientId)
        .pipe(dataFirst('payStubInfo'));
    },
    // The grid formats netPay as currency, so the amount is converted here once for the grid and
    // the summary dialog alike.
    rows: ({ payStubInfo }) =>
      allFilled(payStubInfo, noStubInfo).map((stub): PayStub => ({
        ...stub,
        netPay: readMoney(stub.netPay),
      })),
  });
  /**
   * The last column has an id and no field, since it shows no value of the stub; the template
   * fills it by that id.
   */
  protected readonly columns: GridColumn<PayStub>[] = [
    { field: 'checkNumber', link: this.showsPay },
    { field: 'payDate', format: 'date' },
    { field: 'netPay', format: 'currency', visible: this.showsPay },
    { id: 'actions', caption: '', align: 'right' },
  ];

  /**
   * Without the right to see pay, View Earning Details is the one action left. The list is
   * filtered once, as showsPay doesn't change during the component's life.
   */
  protected readonly actions = [
    { text: 'View Pay Summary', run: (stub: PayStub) => this.openSummary(stub), needsPay: true },
    {
      text: 'View Earning Details',
      run: (stub: PayStub) => this.openEarnings(stub),
      needsPay: false,
    },
    {
      text: 'View Pay Stub',
      // The voucher number is also what the template looks up in awaited(), so a running download
      // shows on its own row.
      run: ({ voucherNumber }: PayStub) =>
        this.statement.download(voucherNumber, this.employee().employeeId),
      needsPay: true,
    },
  ].filter(({ needsPay }) => this.showsPay || !needsPay);

  /**
   * Repeats the condition of the column's link, so a click on another cell, or without the right
   * to see pay, does nothing.
   */
  protected onCellClick({ row, column }: GridCellClick<PayStub>): void {
    if (this.showsPay && column === 'checkNumber') this.openSummary(row);
  }

  private openSummary(selectedPayStub: PayStub): void {
    const { employeeId } = this.employee();
    this.dialog.open(PayStubSummary, { size: 'xl', inputs: { selectedPayStub, employeeId } });
  }

  /**
   * This dialog is open to users who may not see pay, so it gets the two numbers of the stub and
   * netPay isn't handed on.
   */
  private openEarnings({ voucherNumber, checkNumber }: PayStub): void {
    const { employeeId } = this.employee();
    const selectedPayStub = { voucherNumber, checkNumber };
    this.dialog.open(PayStubEarnings, { size: 'xxl', inputs: { selectedPayStub, employeeId } });
  }
}
