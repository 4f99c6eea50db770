/*
 * Lists changes to employees' data with the values before and after, for a period counted by
 * effective date or by entry date. `refusal` turns down a period that is too long, `request` sends
 * the dates with the chosen date type, and the rows are shown just as they are received.
 */
import { Component, inject } from '@angular/core';
import { ClientReportEmpChange } from '../reporting/data/hr-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { DateRange, refuseBeyond } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  employeeChanges: Record<
    | 'employeeId'
    | 'employeeName'
    | 'lastHireDate'
    | 'changeType'
    | 'effectiveDate'
    | 'entryDate'
    | 'valueBefore'
    | 'valueAfter',
    string
  >[];
}

/**
 * `value` is what the request sends, and `text` also begins the line above an export.
 */
const dateTypes = [
  { text: 'Effective Date', value: true },
  { text: 'Entry Date', value: false },
];

@Component({
  selector: 'app-hr-employee-change',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class EmployeeChange {
  private readonly clientReportEmpChange = inject(ClientReportEmpChange);

  protected readonly report = defineReport({
    title: 'Employee Change',
    filters: {
      dateType: new Choice({
        label: 'Date Type',
        placeholder: 'Select Date Type',
        items: () => dateTypes,
        code: 'value',
        text: 'text',
      }),
      dates: new DateRange('Beginning Effective Date', 'Ending Effective Date'),
    },
    // Without a refusal text the falsy value itself is returned, so the two flags go along only
    // with an actual refusal.
    refusal: ({ dates }) => {
      const text = refuseBeyond('one year', dates);
      return text && { text, emptiesReport: true, isNoRun: true };
    },
    // False is a real choice here, namely the entry date, and must not be treated like a missing
    // one; `?.` gives undefined only when nothing is chosen.
    request: ({ dates, dateType }) =>
      this.clientReportEmpChange.getEmployeeChangeData<Reply>({
        ...dates,
        dateType: dateType?.value,
      }),
    // As nothing is renamed, each `dataKey` below has to match a field name of `Reply`.
    rows: (reply) => reply.employeeChanges,
    columns: [
      { title: 'Employee ID', dataKey: 'employeeId' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Last Hire Date', dataKey: 'lastHireDate' },
      { title: 'Change Type', dataKey: 'changeType' },
      { title: 'Effective Date', dataKey: 'effectiveDate' },
      { title: 'Entry Date', dataKey: 'entryDate' },
      { title: 'Value Before', dataKey: 'valueBefore' },
      { title: 'Value After', dataKey: 'valueAfter' },
    ],
    // The 's' makes the chosen text plural: 'Entry Date' gives 'Entry Dates From ... To ...'.
    exports: ({ dates, dateType }) => ({
      fontSize: 8,
      filterLineCount: 1,
      filterText: `${dateType?.text}s From ${dates.dateStart} To ${dates.dateEnd}\n`,
    }),
  });
}
