/*
 * Builds a report of wages by state tax code, for the client or for one employee. The state filter
 * offers the client's codes with an entry for all states in front, and `request` sends the chosen
 * `taxCode` along with the dates. `rows` renames two fields and reads three amounts, which the
 * columns then show or hide together through the shared `amount` settings.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { ClientUnemployementWagesService } from '../reporting/data/history-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists, withAll } from '../reporting/report-screen/filters/code-lists';
import { DateRange } from '../reporting/report-screen/filters/date-range';
import { defineReport, type ScreenColumn } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  unemploymentWages: Record<
    | 'taxCode'
    | 'taxDesc'
    | 'ssn'
    | 'employeeId'
    | 'employeeName'
    | 'grossWages'
    | 'overLimit'
    | 'sutaWages',
    string
  >[];
}

/**
 * `taxCode` is the part that gets sent and `stateDescription` the part that gets shown, so this
 * entry needs both, like the loaded ones.
 */
const allStates = { stateCode: 'All', stateDescription: 'ALL STATES', taxCode: 'All' };

@Component({
  selector: 'app-reports-unemployment-wages',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class UnemploymentWages {
  private readonly wagesService = inject(ClientUnemployementWagesService);
  private readonly codes = codeLists(inject(ClientAvailableCodesService).getClientStateTaxCodes);
  /**
   * Must stay above `report`: its column list is built at once, while the fields are being set,
   * and spreads these settings. `satisfies` checks them against the column type and still keeps
   * 'amount' as a literal.
   */
  private readonly amount = {
    valueType: 'amount',
    hideColumn: !inject(AuthService).getShowPayRate(),
  } satisfies Partial<ScreenColumn<object>>;

  protected readonly report = defineReport({
    title: 'Unemployment Wages',
    filters: {
      dates: new DateRange('Beginning Pay Date', 'Ending Pay Date'),
      state: new Choice({
        label: 'State Tax Code',
        placeholder: 'Select State',
        // `withAll` is called even before the codes arrive and is then handed undefined in place
        // of a list.
        items: () => withAll(allStates, this.codes()?.availableTaxStateCodes),
        code: 'taxCode',
        text: 'stateDescription',
      }),
    },
    // With an employee given, that employee's fields are added after the filters and the employee
    // call is used; otherwise the filters go alone to the client call.
    request: ({ dates, state }, { employee }) => {
      const filters = { ...dates, taxCode: state?.taxCode };
      return employee
        ? this.wagesService.getEmployeeUnemployementWagesReportData<Reply>({
            ...filters,
            ...employee,
          })
        : this.wagesService.getClientUnemployementWagesReportData<Reply>(filters);
    },
    // `taxDesc` and `employeeId` are taken out of the spread and put back under the keys of their
    // columns. An empty amount becomes null before it is read, so blank text never reaches
    // `readMoney`.
    rows: ({ unemploymentWages }) =>
      unemploymentWages?.map(({ taxDesc, employeeId, ...row }) => ({
        ...row,
        taxCodeDesc: taxDesc,
        employeeID: employeeId,
        grossWages: readMoney(row.grossWages || null),
        overLimit: readMoney(row.overLimit || null),
        sutaWages: readMoney(row.sutaWages || null),
      })),
    columns: [
      { title: 'Tax Code', dataKey: 'taxCode' },
      { title: 'Tax Code Desc', dataKey: 'taxCodeDesc' },
      { title: 'SSN', dataKey: 'ssn' },
      { title: 'Emp ID', dataKey: 'employeeID' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Gross Wages', dataKey: 'grossWages', ...this.amount },
      { title: 'Over Limit', dataKey: 'overLimit', ...this.amount },
      { title: 'Suta Wages', dataKey: 'sutaWages', ...this.amount },
    ],
    // Three lines end in a newline here, and `filterLineCount` has to agree with them.
    exports: ({ dates }) => ({
      fontSize: 8,
      filterLineCount: 3,
      filterText: `Employee: ALL \nStart Date: ${dates.dateStart}\nEnd Date: ${dates.dateEnd}\n`,
    }),
  });
}
