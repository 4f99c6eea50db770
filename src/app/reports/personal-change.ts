/*
 * Sets up the shared report screen to list changes of employees' personal data within a date
 * range. One definition serves a single employee and the whole client: the request depends on
 * whether the screen passes an employee, and both replies have the same shape, so rows and columns
 * need no distinction.
 */
import { Component, inject } from '@angular/core';
import { ClientEmpPersonalChange } from '../reporting/data/history-reports';
import { DateRange } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  employeePersonalChange: Record<
    'employeeName' | 'fieldName' | 'beforeValue' | 'afterValue' | 'dateChanged',
    string
  >[];
}

@Component({
  selector: 'app-hr-employee-personal-change',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class PersonalChange {
  private readonly clientEmpPersonalChange = inject(ClientEmpPersonalChange);

  protected readonly report = defineReport({
    title: 'Employee Personal Change',
    filters: { dates: new DateRange('Beginning Date', 'Ending Date') },
    // Dates and employee are merged into one flat argument; a key found in both would take the
    // employee's value.
    request: ({ dates }, { employee }) =>
      employee
        ? this.clientEmpPersonalChange.getEmployeePersonalChangeData<Reply>({
            ...dates,
            ...employee,
          })
        : this.clientEmpPersonalChange.getClientPersonalChangeData<Reply>(dates),
    // Renames employeeName to the name that the first column reads and passes the other four
    // fields on. A reply without the list gives undefined instead of an error.
    rows: ({ employeePersonalChange }) =>
      employeePersonalChange?.map(({ employeeName, ...change }) => ({
        name: employeeName,
        ...change,
      })),
    columns: [
      { title: 'Employee Name', dataKey: 'name' },
      { title: 'Field Name', dataKey: 'fieldName' },
      { title: 'Before Value', dataKey: 'beforeValue' },
      { title: 'After Value', dataKey: 'afterValue' },
      { title: 'Date Changed', dataKey: 'dateChanged' },
    ],
    exports: ({ dates }) => ({
      fontSize: 8,
      filterLineCount: 2,
      filterText:
        `Date Range: ${dates.dateStart} - ${dates.dateEnd}\n` + 'Employee: All Employees - ALL \n',
    }),
  });
}
