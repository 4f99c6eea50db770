/*
 * Shows an employee's time-off balances as a report without filters. The definition requests the
 * balances for the employee that the report screen supplies and rebuilds each row in a fixed order
 * of fields. The resulting rows go to the tools, which export them, and to the tables, which group
 * them by kind. Both get the same columns, so screen and exports agree on the titles.
 */
import { Component, inject } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { dataFirst } from '../../reporting/report-screen/data-first';
import { asReceived, defineReport, type ScreenColumn } from '../../reporting/report-screen/report';
import { ReportEntry } from '../../reporting/report-screen/report-entry';
import { ReportResult } from '../../reporting/report-screen/report-result';
import { ReportScreen } from '../../reporting/report-screen/report-screen';
import { ClientEmployeePTOService, type TimeOffRegister } from './client-employee-pto-service';
import { TimeOffTables } from './time-off-tables';
import { TimeOffTools } from './time-off-tools';

/** An employee's time off among their reports; the tab shows when a carry-over expires, too. */
@Component({
  selector: 'app-employee-reports-pto',
  imports: [ReportResult, ReportScreen, TimeOffTables, TimeOffTools],
  template: `
    <app-report-screen [report]="report">
      <ng-container *appReportResult="report; let registers">
        <app-time-off-tools
          [employeeId]="employeeId()"
          [rows]="registers"
          [columns]="columns"
          [sheets]="sheets"
        />
        <app-time-off-tables
          class="d-block text-capitalize mt-3"
          [rows]="registers"
          [columns]="columns"
        />
      </ng-container>
    </app-report-screen>
  `,
})
export class TimeOffReport {
  private readonly service = inject(ClientEmployeePTOService);
  protected readonly employeeId = new ReportEntry().employeeId;

  protected readonly report = defineReport({
    title: 'Time Off',
    filters: {},
    // There are no filters to fill in, so nothing has to be waited for.
    runsWhen: () => true,
    // Needs an employee, whose ID is read without a check. The key given to dataFirst must be the
    // one that `rows` reads below.
    request: (_, { employee }) =>
      this.service
        .getEmployeePTOData(employee!.employeeId, employee!.clientId ?? '')
        .pipe(dataFirst('employeePtoSummary')),
    // Objects keep their keys in the order of insertion, so writing the fields out sets the order,
    // which a spread would leave to the reply. A field missing here is lost to the screen and the
    // exports. `ptoType` and `ptoDescription` have no column but must stay, as tablesOf groups and
    // names the tables by them.
    rows: ({ employeePtoSummary }) =>
      employeePtoSummary?.map(
        // In the order in which the PDF prints the fields.
        (register): Sparse<TimeOffRegister> => ({
          carryOver: register.carryOver,
          hoursAccrued: register.hoursAccrued,
          hoursTaken: register.hoursTaken,
          hoursAvailable: register.hoursAvailable,
          maxUseAvailable: register.maxUseAvailable,
          accruedThruDate: register.accruedThruDate,
          yearEndDate: register.yearEndDate,
          carryOverExpiresDate: register.carryOverExpiresDate,
          ptoType: register.ptoType,
          ptoDescription: register.ptoDescription,
        }),
      ),
  });

  /**
   * `carryOverExpiresDate` has no column here, although the rows carry it.
   */
  protected readonly columns: ScreenColumn<Sparse<TimeOffRegister>>[] = [
    { title: 'Carry Over', dataKey: 'carryOver', ...asReceived },
    { title: 'Hours Accrued', dataKey: 'hoursAccrued', ...asReceived },
    { title: 'Hours Taken', dataKey: 'hoursTaken', ...asReceived },
    { title: 'Hours Available', dataKey: 'hoursAvailable', ...asReceived },
    { title: 'Max Use Available', dataKey: 'maxUseAvailable', ...asReceived },
    {
      title: 'Accrued Thru Date',
      dataKey: 'accruedThruDate',
      grid: { caption: 'Accrued Through Date' },
    },
    { title: 'Year End', dataKey: 'yearEndDate', grid: { caption: 'Year End Date' } },
  ];
  /**
   * TimeOffTools puts `xls` in place of the book type when 'biff8' is chosen, so this value leaves
   * that choice as it is. `as const` keeps it a literal, which BookType needs; a plain string
   * wouldn't fit.
   */
  protected readonly sheets = { title: 'Time Off Summary', xls: 'biff8' } as const;
}
