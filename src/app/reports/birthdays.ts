/*
 * Lists the employees who have their birthday in a chosen month, with their addresses. The month
 * choice starts at the current month and drives the rest: the report waits for it to have a value,
 * sends its code to the back office and names it in exports.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { ReportsBirthdayService } from '../reporting/data/hr-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  employeeBirthdays: Record<
    'employeeId' | 'employeeName' | 'address' | 'address2' | 'city' | 'state' | 'zip' | 'birthDate',
    string
  >[];
}

@Component({
  selector: 'app-hr-birthdays',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class Birthdays {
  private readonly reportsBirthdayService = inject(ReportsBirthdayService);
  private readonly codes = codeLists(inject(ClientAvailableCodesService).getMonthCodes);
  /**
   * A field of its own, because runsWhen reads its value directly.
   */
  private readonly month = new Choice({
    label: 'Month',
    placeholder: 'Select Month',
    // The codes sit in the first entry of availableMonths. Each step is optional, as nothing is
    // there until the lists arrive.
    items: () => this.codes()?.availableMonths?.[0]?.monthCodes,
    code: 'monthCode',
    text: 'monthDescription',
    // getMonth counts from 0, so March gives 2 + 1 = 3, padded to '03'; November gives '11' and
    // needs no padding. The result has to look like a monthCode to match one.
    initial: () => String(new Date().getMonth() + 1).padStart(2, '0'),
  });

  protected readonly report = defineReport({
    title: 'Birthdays',
    filters: { month: this.month },
    runsWhen: () => !!this.month.value(),
    request: ({ month }) =>
      this.reportsBirthdayService.getBirthdayData<Reply>({ birthMonth: month?.monthCode }),
    // birthDate is renamed to the birthday key that its column reads; the other fields pass
    // through as they are.
    rows: (reply) =>
      reply.employeeBirthdays?.map(({ birthDate, ...row }) => ({ ...row, birthday: birthDate })),
    columns: [
      { title: 'Employee Id', dataKey: 'employeeId' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Address Line 1', dataKey: 'address' },
      { title: 'Address Line 2', dataKey: 'address2' },
      { title: 'City', dataKey: 'city' },
      { title: 'State', dataKey: 'state' },
      { title: 'Zip Code', dataKey: 'zip', grid: { caption: 'zip code' } },
      { title: 'Birthday', dataKey: 'birthday' },
    ],
    exports: ({ month }) => ({
      fontSize: 7,
      filterLineCount: 1,
      filterText: `Selected Month: ${month?.monthDescription}\n`,
    }),
  });
}
