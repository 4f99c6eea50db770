/*
 * Reports the average hours of employees over a range of pay dates, either for a whole client or
 * for the one employee the screen was entered for. The entry decides which: the status filter is
 * offered for a client only, and the request goes to a different service method. Both calls are
 * typed with the same reply, so one set of rows and columns serves either case. The filters that
 * shape the request also supply the text above an exported report.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { readMoney } from '../core/money/money';
import { AverageHoursReportService } from '../reporting/data/history-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { ClientJoin } from '../reporting/report-screen/filters/client-join';
import { codeLists, withAll } from '../reporting/report-screen/filters/code-lists';
import { DateRange, dateLine, refuseBeyond } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportEntry } from '../reporting/report-screen/report-entry';
import { ReportScreen } from '../reporting/report-screen/report-screen';

/**
 * Every value arrives as text, numbers included, so rows has to convert what the number columns
 * show.
 */
interface Reply {
  averageHours: Record<
    | 'clientId'
    | 'employeeId'
    | 'lastName'
    | 'firstName'
    | 'status'
    | 'type'
    | 'hireDate'
    | 'weeksWorked'
    | 'hoursWorked'
    | 'averageHours',
    string
  >[];
}

@Component({
  selector: 'app-reports-average-hours',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class AverageHours {
  private readonly averageHoursReportService = inject(AverageHoursReportService);
  private readonly entry = new ReportEntry();
  private readonly codes = codeLists(inject(ClientAvailableCodesService).getClientEmployeeStatus);
  private readonly status = new Choice({
    label: 'Status',
    placeholder: 'Select Status',
    // A function, so that the codes are read when the items are asked for. Until the lists have
    // arrived, codes() is undefined and withAll has no codes to add to the ALL entry.
    items: () =>
      withAll({ statusCode: 'All', statusDescription: 'ALL' }, this.codes()?.availableStatusCodes),
    code: 'statusCode',
    text: 'statusDescription',
  }).when(() => !this.entry.isForEmployee);
  /**
   * Must stand above report: the Client ID column calls isOffered() while report is being built,
   * and class fields are set in the order they are written.
   */
  private readonly clientJoin = new ClientJoin();

  protected readonly report = defineReport({
    title: 'Average Hours',
    filters: {
      status: this.status,
      dates: new DateRange('Start Pay Date', 'End Pay Date'),
      clientJoin: this.clientJoin,
    },
    refusal: ({ dates }) => refuseBeyond('one year', dates),
    stamp: 'from the start',
    // An employee from the entry wins over the filters: status and client join stay out of that
    // request, and only the dates are shared.
    request: ({ status, dates, clientJoin }, { employee }) =>
      employee
        ? this.averageHoursReportService.getEmployeeAverageHoursReportData<Reply>({
            ...dates,
            ...employee,
          })
        : this.averageHoursReportService.getClientAverageHoursReportData<Reply>({
            ...dates,
            employeeStatus: status?.statusCode,
            clientJoin,
          }),
    // Status and hireDate are taken out of the spread, so they exist only under the new names that
    // the columns use. The converted numbers must follow the spread, or the text would overwrite
    // them. A reply without the list gives undefined, not an empty array.
    rows: (reply) =>
      reply.averageHours?.map(({ status, hireDate, ...row }) => ({
        ...row,
        statusName: status,
        originalHireDate: hireDate,
        weeksWorked: readMoney(row.weeksWorked),
        hoursWorked: readMoney(row.hoursWorked),
        averageHours: readMoney(row.averageHours),
      })),
    columns: [
      { title: 'Client ID', dataKey: 'clientId', hideColumn: !this.clientJoin.isOffered() },
      { title: 'Employee ID', dataKey: 'employeeId' },
      { title: 'Last Name', dataKey: 'lastName' },
      { title: 'First Name', dataKey: 'firstName' },
      { title: 'Status', dataKey: 'statusName' },
      { title: 'Type', dataKey: 'type' },
      { title: 'Original Hire Date', dataKey: 'originalHireDate', grid: { format: 'date' } },
      { title: 'Weeks Worked', dataKey: 'weeksWorked', valueType: 'number' },
      { title: 'Hours Worked', dataKey: 'hoursWorked', valueType: 'number' },
      { title: 'Average Hours', dataKey: 'averageHours', valueType: 'number' },
    ],
    // The count is 3 whichever parts the text ends up with; the status part drops out when no
    // status is chosen.
    exports: ({ status, dates, clientJoin }) => ({
      fontSize: 8,
      filterLineCount: 3,
      filterText:
        dateLine(dates) +
        (status ? `Employee Status: ${status.statusDescription}\n` : '') +
        this.clientJoin.line(clientJoin),
    }),
  });
}
