/*
 * Takes an employee's id as input, reads the time-off registers for it and flattens each into a
 * row. Data runs one way: the id leads to the reply in `timeOff`, the reply to `rows`, and the
 * rows with the shared column list to both the tools in the heading and the tables below. Until a
 * summary has come, `rows` is undefined; the tools are given that as it is, the tables an empty
 * list instead.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { asReceived, type ScreenColumn } from '../../reporting/report-screen/report';
import { followActions, shownEmployee } from '../details/shown-employee';
import { ClientEmployeePTOService, type TimeOffRegister } from './client-employee-pto-service';
import { TimeOffTables } from './time-off-tables';
import { TimeOffTools } from './time-off-tools';

/** In the order in which the PDF prints the fields. */
function registerRow(register: Sparse<TimeOffRegister>) {
  return {
    carryOverHours: register.carryOver,
    carryOverExpirationDate: register.carryOverExpiresDate,
    hoursAccrued: register.hoursAccrued,
    hoursTaken: register.hoursTaken,
    hoursAvailable: register.hoursAvailable,
    maxUseAvailable: register.maxUseAvailable,
    accruedThruDate: register.accruedThruDate,
    yearEndDate: register.yearEndDate,
    ptoType: register.ptoType,
    ptoDescription: register.ptoDescription,
  };
}

/**
 * Derived from what `registerRow` returns, so that the shape of a row is written down in one
 * place.
 */
type Row = ReturnType<typeof registerRow>;

/**
 * `ptoType` and `ptoDescription` are in each row but have no column here. Where a column has a
 * caption of its own besides `asReceived`, its `grid` replaces the spread one as a whole, so
 * `asReceived.grid` has to be spread again inside it or its settings would be lost.
 */
const columns: ScreenColumn<Row>[] = [
  { title: 'Carry Over Hours', dataKey: 'carryOverHours', ...asReceived },
  {
    title: 'Carry Over Expiration Date',
    dataKey: 'carryOverExpirationDate',
    grid: { caption: 'Carry Over\nExpiration Date' },
  },
  { title: 'Hours Accrued', dataKey: 'hoursAccrued', ...asReceived },
  { title: 'Hours Taken', dataKey: 'hoursTaken', ...asReceived },
  { title: 'Hours Available', dataKey: 'hoursAvailable', ...asReceived },
  {
    title: 'Max Use Available',
    dataKey: 'maxUseAvailable',
    ...asReceived,
    grid: { ...asReceived.grid, caption: 'Max Use\nAvailable' },
  },
  { title: 'Accrued Thru Date', dataKey: 'accruedThruDate' },
  { title: 'Year End Date', dataKey: 'yearEndDate' },
];

/** An employee's time off: a table for each kind, and all entries behind them in a dialog. */
@Component({
  selector: 'app-employee-details-pto',
  imports: [Loaded, PageHeading, TimeOffTables, TimeOffTools],
  template: `
    <app-page-heading text="Time Off">
      <app-time-off-tools
        [employeeId]="employeeId()"
        [rows]="rows()"
        [columns]="columns"
        [sheets]="sheets"
      />
    </app-page-heading>
    <ng-container *appLoaded="timeOff">
      <app-time-off-tables [rows]="rows() ?? []" [columns]="columns" />
    </ng-container>
  `,
})
export class TimeOff {
  readonly employeeId = input.required<string>();

  private readonly service = inject(ClientEmployeePTOService);

  protected readonly columns = columns;
  // This list has always left as spreadsheet XML.
  protected readonly sheets = { title: 'Time Off', xls: 'xlml' } as const;

  protected readonly timeOff = replyTo(shownEmployee(this.employeeId), ({ employeeId, clientId }) =>
    this.service.getEmployeePTOData(employeeId, clientId),
  );
  /**
   * No reply yet and a reply without a summary both give undefined, which differs from a summary
   * without entries.
   */
  protected readonly rows = computed(() =>
    this.timeOff.data()?.employeePtoSummary?.map(registerRow),
  );

  constructor() {
    // Needs `timeOff`, which the field initializers have set by the time the constructor's body
    // runs.
    followActions(this.timeOff);
  }
}
