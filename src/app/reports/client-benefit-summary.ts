/*
 * Lists the benefits of a client's employees, with their premiums per check and per month, as of
 * one effective date. The date is the single filter and goes straight into the request. Each row
 * of the reply is copied into a flat row under the names that the columns use as their dataKey, so
 * a field has to be changed in both places together.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { ClientBenefitSummaryReportService } from '../reporting/data/payroll-reports';
import { SingleDate } from '../reporting/report-screen/filters/single-date';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

/**
 * The premiums are typed as texts like the rest, which is why the rows have to read them before
 * they can be shown as amounts.
 */
interface Reply {
  clientBenefitSummaryReport: Record<
    | 'reportDate'
    | 'employeeLocation'
    | 'employeeId'
    | 'employeeName'
    | 'serviceDate'
    | 'employeeStatus'
    | 'fullTimePartTime'
    | 'employeeBirthDate'
    | 'employeeClass'
    | 'planType'
    | 'benefitPlan'
    | 'benefitDescription'
    | 'coverageCode'
    | 'coverageDescription'
    | 'coverageDate'
    | 'checkEmployeePremium'
    | 'checkEmployerPremium'
    | 'checkTotalPremium'
    | 'monthlyEmployeePremium'
    | 'monthlyEmployerPremium'
    | 'monthlyTotalPremium',
    string
  >[];
}

/**
 * Spread into the columns that hold short codes. The const assertion keeps the literal type
 * 'center'; without it the value would widen to string and might no longer fit the type of a
 * column.
 */
const center = { grid: { align: 'center' } } as const;
/**
 * Spread into the six premium columns. It belongs with readMoney in the rows: a premium added to
 * one needs the other too.
 */
const amount = { valueType: 'amount' } as const;

@Component({
  selector: 'app-reports-client-benefit-summary',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class ClientBenefitSummary {
  private readonly clientBenefitSummaryReportService = inject(ClientBenefitSummaryReportService);

  protected readonly report = defineReport({
    title: 'Client Benefit Summary Report',
    filters: { effectiveDate: new SingleDate('Effective Date') },
    request: ({ effectiveDate }) =>
      this.clientBenefitSummaryReportService.getClientBenefitSummaryData<Reply>({
        effectivdate: effectiveDate,
      }),
    // The six premiums pass through readMoney, and everything else, dates included, stays the text
    // that came. If the reply has no list, the result is undefined and not an empty list. The
    // names are not those of the reply: employeeBirthDate, for one, becomes birthday, and the
    // column must ask for that.
    rows: (reply) =>
      reply.clientBenefitSummaryReport?.map((row) => ({
        reportDate: row.reportDate,
        location: row.employeeLocation,
        iD: row.employeeId,
        employeeName: row.employeeName,
        serviceDate: row.serviceDate,
        status: row.employeeStatus,
        ftPT: row.fullTimePartTime,
        birthday: row.employeeBirthDate,
        benClass: row.employeeClass,
        planType: row.planType,
        benefitPlan: row.benefitPlan,
        benefitDescription: row.benefitDescription,
        coverageCode: row.coverageCode,
        coverageDescription: row.coverageDescription,
        coverageDate: row.coverageDate,
        checkEEPremium: readMoney(row.checkEmployeePremium),
        checkERPremium: readMoney(row.checkEmployerPremium),
        checkTTIPremium: readMoney(row.checkTotalPremium),
        monthEEPremium: readMoney(row.monthlyEmployeePremium),
        monthERPremium: readMoney(row.monthlyEmployerPremium),
        monthTTIPremium: readMoney(row.monthlyTotalPremium),
      })),
    // Three lines in each heading of the PDF.
    columns: [
      { title: '\nReport \nDate', dataKey: 'reportDate' },
      { title: '\n\nLocation', dataKey: 'location' },
      { title: '\nEmployee \nID', dataKey: 'iD' },
      { title: '\nEmployee \nName', dataKey: 'employeeName' },
      { title: '\nService \nDate', dataKey: 'serviceDate' },
      { title: '\nEmployee \nStatus', dataKey: 'status', ...center },
      { title: '\n\nFT/PT', dataKey: 'ftPT', ...center },
      { title: '\nBirth \nDate', dataKey: 'birthday' },
      { title: '\nClass', dataKey: 'benClass', ...center },
      { title: '\nPlan \nType', dataKey: 'planType' },
      { title: '\nBenefit \nPlan', dataKey: 'benefitPlan' },
      { title: '\nBenefit \nDescription', dataKey: 'benefitDescription' },
      { title: '\nCoverage \nCode', dataKey: 'coverageCode', ...center },
      { title: '\nCoverage \nDescription', dataKey: 'coverageDescription' },
      { title: '\nCoverage \nDate', dataKey: 'coverageDate' },
      { title: 'Check \nEE \nPremium', dataKey: 'checkEEPremium', ...amount },
      { title: 'Check \nER \nPremium', dataKey: 'checkERPremium', ...amount },
      { title: 'Check \nTTI \nPremium', dataKey: 'checkTTIPremium', ...amount },
      { title: 'Month \nEE \nPremium', dataKey: 'monthEEPremium', ...amount },
      { title: 'Month \nER \nPremium', dataKey: 'monthERPremium', ...amount },
      { title: 'Month \nTTI \nPremium', dataKey: 'monthTTIPremium', ...amount },
    ],
    // The exports have a title of their own, without the word "Report" that the screen shows. All
    // 21 columns go side by side, which the small type has to allow for.
    exports: () => ({ title: 'Client Benefit Summary', fontSize: 4, tableWidth: 'wrap' }),
  });
}
