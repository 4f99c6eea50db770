/*
 * Builds a report of absence hours for a whole client or for one employee. The chosen filters go
 * to `request`, which picks one of two service calls; `rows` then reshapes the reply, and
 * `columns` finds its values in those rows by `dataKey`. The absence codes load separately through
 * `codes`, and the filter reads them when its list is asked for.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { readMoney } from '../core/money/money';
import { ReportsPtoHoursTakenService } from '../reporting/data/history-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists, withAll } from '../reporting/report-screen/filters/code-lists';
import { DateRange } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  ptoHoursTaken: Record<
    'absenceCode' | 'employeeID' | 'employeeName' | 'absenceDate' | 'reason' | 'hours',
    string
  >[];
}

@Component({
  selector: 'app-reports-payroll-pto-hours-taken',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class TimeOffHoursTaken {
  private readonly hoursTakenService = inject(ReportsPtoHoursTakenService);
  private readonly codes = codeLists(inject(ClientAvailableCodesService).getClientAbsenceCodes);

  protected readonly report = defineReport({
    title: 'Time Off Hours Taken',
    filters: {
      absence: new Choice({
        label: 'Absence Code',
        placeholder: 'Absence Code',
        // While `codes()` has no value this returns that empty value, not a list holding just
        // "All", so the filter can tell codes that have not come from a list that has.
        items: () =>
          this.codes() &&
          withAll(
            { absenceCode: 'All', absenceCodeDescription: 'ALL' },
            this.codes()!.availableAbsenceCodes,
          ),
        code: 'absenceCode',
        text: 'absenceCodeDescription',
        emptyText: 'No Codes Available',
      }),
      dates: new DateRange(),
    },
    // `employee` decides between the two calls. It is spread last, so its fields win over a filter
    // of the same name.
    request: ({ absence, dates }, { employee }) => {
      const filters = { absenceCode: absence?.absenceCode, ...dates };
      return employee
        ? this.hoursTakenService.getEmployeePtoHoursTakenData<Reply>({ ...filters, ...employee })
        : this.hoursTakenService.getClientPtoHoursTakenData<Reply>(filters);
    },
    // Hours arrive as text and are read into numbers for the numeric column; the other fields keep
    // their names. A reply without the list gives undefined instead of throwing.
    rows: ({ ptoHoursTaken }) =>
      ptoHoursTaken?.map((row) => ({ ...row, hours: readMoney(row.hours) })),
    columns: [
      { title: 'Absence Code', dataKey: 'absenceCode' },
      { title: 'Employee ID', dataKey: 'employeeID' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Absence Date', dataKey: 'absenceDate', grid: { format: 'date' } },
      { title: 'Reason', dataKey: 'reason' },
      { title: 'Hours', dataKey: 'hours', valueType: 'number' },
    ],
    // `filterLineCount` matches the two lines that `filterText` ends with a newline; change them
    // together.
    exports: ({ absence, dates }) => ({
      fontSize: 8,
      filterLineCount: 2,
      filterText:
        `Absence Code: ${absence?.absenceCodeDescription}\n` +
        `Report Period: ${dates.dateStart} - ${dates.dateEnd}\n`,
    }),
  });
}
