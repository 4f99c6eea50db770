/*
 * Lists changes made to employee data, with old and new values, for the client or for one
 * employee. A status type and a range of dates narrow the list; the types are loaded for the
 * client and offered below an entry for all of them. The reply passes through `rows`, which
 * renames fields to the column keys but converts nothing, so values show as the text received.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { WebChangesReportService } from '../reporting/data/history-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists, withAll } from '../reporting/report-screen/filters/code-lists';
import { DateRange, dateLine } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  webChanges: Record<
    | 'userName'
    | 'date'
    | 'time'
    | 'effectiveDate'
    | 'employeeId'
    | 'employeeSsn'
    | 'employeeName'
    | 'changeType'
    | 'newValue'
    | 'oldValue',
    string
  >[];
}

@Component({
  selector: 'app-payroll-web-changes',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class WebChanges {
  private readonly webChangesReportService = inject(WebChangesReportService);
  private readonly codes = codeLists(inject(ClientAvailableCodesService).getClientStatusTypes);

  protected readonly report = defineReport({
    title: 'Web Changes',
    filters: {
      status: new Choice({
        label: 'Status Type',
        placeholder: 'Select Status Type',
        // The list is built even before the types arrive; `withAll` then gets undefined, and the
        // user can already be offered "ALL".
        items: () =>
          withAll(
            { statusType: 'All', statusDescription: 'ALL' },
            this.codes()?.availableStatusTypes,
          ),
        code: 'statusType',
        text: 'statusDescription',
      }),
      dates: new DateRange(),
    },
    // The service expects the chosen `statusType` under the name `employeeStatus`. The employee's
    // own fields, when there is an employee, are added last and select the other call.
    request: ({ status, dates }, { employee }) => {
      const filters = { employeeStatus: status?.statusType, ...dates };
      return employee
        ? this.webChangesReportService.getEmployeeWebChangesReportData<Reply>({
            ...filters,
            ...employee,
          })
        : this.webChangesReportService.getClientWebChangesReportData<Reply>(filters);
    },
    // Some keys differ from the reply: `changeType` becomes `statusDesc`, and `effectiveDate`
    // becomes `effDate`. A column added below needs its field copied here too, since nothing is
    // spread.
    rows: ({ webChanges }) =>
      webChanges?.map((change) => ({
        userName: change.userName,
        date: change.date,
        time: change.time,
        effDate: change.effectiveDate,
        empID: change.employeeId,
        ssn: change.employeeSsn,
        empName: change.employeeName,
        statusDesc: change.changeType,
        newValue: change.newValue,
        oldValue: change.oldValue,
      })),
    columns: [
      { title: 'Username', dataKey: 'userName' },
      { title: 'Date', dataKey: 'date' },
      { title: 'Time', dataKey: 'time' },
      { title: 'Effective Date', dataKey: 'effDate' },
      { title: 'Employee ID', dataKey: 'empID' },
      { title: 'Employee SSN', dataKey: 'ssn' },
      { title: 'Employee Name', dataKey: 'empName' },
      { title: 'Change Type', dataKey: 'statusDesc' },
      { title: 'New Value', dataKey: 'newValue' },
      { title: 'Old Value', dataKey: 'oldValue' },
    ],
    // The description is printed rather than the code, so choosing all types reads "Status Type:
    // ALL". `dateLine` supplies the second of the two lines.
    exports: ({ status, dates }) => ({
      fontSize: 7,
      filterLineCount: 2,
      filterText: `Status Type: ${status?.statusDescription}\n${dateLine(dates)}`,
    }),
  });
}
