/*
 * Reports what was deducted under one code, or under all of them, within a range of dates. It
 * serves a whole client as well as a single employee, and that difference decides both how long
 * the range may be and which endpoint is asked. The filters pass through the refusal before they
 * reach the request, and the reply is then renamed to fit the columns.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { readMoney } from '../core/money/money';
import { ClientDeductionSummaryService } from '../reporting/data/history-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { ClientJoin } from '../reporting/report-screen/filters/client-join';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import { DateRange, dateLine, refuseBeyond } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportEntry } from '../reporting/report-screen/report-entry';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  deductionSummary: Record<
    | 'deductionCode'
    | 'deductionDescription'
    | 'clientId'
    | 'ssn'
    | 'employeeName'
    | 'deductionAmount',
    string
  >[];
}

/**
 * A real entry with a code of its own, so choosing it sends 'ALL' and not an empty value.
 */
const allDeductions = { deductionCode: 'ALL', deductionCodeDescription: 'ALL' };

@Component({
  selector: 'app-reports-deduction-code-summary',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class DeductionCodeSummary {
  private readonly deductionSummaryService = inject(ClientDeductionSummaryService);
  private readonly entry = new ReportEntry();
  private readonly codes = codeLists(inject(ClientAvailableCodesService).getClientDeductionCodes);
  private readonly clientJoin = new ClientJoin();

  /**
   * Built once, while the component is constructed. The Client ID column is therefore shown or
   * hidden by what `isOffered()` says at that moment, and the fields above must be initialised
   * before this one.
   */
  protected readonly report = defineReport({
    title: 'Deduction Code Summary',
    filters: {
      deduction: new Choice({
        label: 'Deduction Type',
        placeholder: 'Select Deduction Code',
        // Yields undefined until the lookup has answered, so ALL is not offered alone too early. A
        // reply without codes still leaves ALL to choose.
        items: () =>
          this.codes() && [allDeductions, ...(this.codes()!.availableDeductionCodes ?? [])],
        code: 'deductionCode',
        text: 'deductionCodeDescription',
      }),
      dates: new DateRange(),
      clientJoin: this.clientJoin,
    },
    // An employee's report may span two years, a client's one.
    refusal: ({ dates }) =>
      refuseBeyond(this.entry.isForEmployee ? 'two years' : 'one year', dates),
    // The range is spread into separate fields. The employee's fields come last, so they win
    // should a name occur in both.
    request: ({ deduction, dates, clientJoin }, { employee }) => {
      const filters = { deductionCode: deduction?.deductionCode, ...dates, clientJoin };
      return employee
        ? this.deductionSummaryService.getEmployeeDeductionSummaryReportData<Reply>({
            ...filters,
            ...employee,
          })
        : this.deductionSummaryService.getClientDeductionSummaryReportData<Reply>(filters);
    },
    // Code, client, SSN and name pass through unchanged. An amount that can't be read is not
    // turned into 0.
    rows: ({ deductionSummary }) =>
      deductionSummary?.map(({ deductionDescription, deductionAmount, ...row }) => ({
        ...row,
        description: deductionDescription,
        amount: readMoney(deductionAmount),
      })),
    columns: [
      { title: 'Deduction Code', dataKey: 'deductionCode' },
      { title: 'Description', dataKey: 'description' },
      { title: 'Client ID', dataKey: 'clientId', hideColumn: !this.clientJoin.isOffered() },
      { title: 'SSN', dataKey: 'ssn' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Amount', dataKey: 'amount', valueType: 'amount' },
    ],
    exports: ({ deduction, dates, clientJoin }) => ({
      fontSize: 9,
      filterLineCount: 3,
      filterText:
        `Deduction Type: ${deduction?.deductionCodeDescription}\n` +
        dateLine(dates) +
        this.clientJoin.line(clientJoin),
    }),
  });
}
