/*
 * Lists employees' benefit plans with their coverage, premium and contributions, on a screen
 * without filters. The request takes no arguments, `rows` renames the fields of the reply and
 * reads its six amounts as money, and `columns` refers to the new names. The note on the Hawaiian
 * rule accompanies the report on the screen as well as in its exports.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { ReportsEmployeeBenefitRegisterReportService } from '../reporting/data/payroll-reports';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  /**
   * `hawaiiMedical` is typed as unknown because `rows` only asks whether it is truthy; the other
   * fields are declared as text, the amounts included.
   */
  employeeBenefitsRegisterReport: (Record<
    | 'employeeName'
    | 'jobTitle'
    | 'benefitGroup'
    | 'planId'
    | 'status'
    | 'coverageEffective'
    | 'planType'
    | 'employeeCoverage'
    | 'spouseCoverage'
    | 'depCoverage'
    | 'amountBilled'
    | 'companyContribution'
    | 'employeeContribution',
    string
  > & { hawaiiMedical: unknown })[];
}

/**
 * Used for both `note` and `filterText`, so that screen and exports keep the same wording.
 */
const hawaiiNote = "* - Employee's home state is Hawaii and the Hawaiian 1.5% rule applies.";
/**
 * Spread into each money column. Without `as const` the value would widen to a plain string and no
 * longer pass for one particular value type.
 */
const amount = { valueType: 'amount' } as const;

@Component({
  selector: 'app-reports-employee-benefits-register',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class EmployeeBenefitsRegister {
  private readonly reportsEmployeeBenefitRegisterReportService = inject(
    ReportsEmployeeBenefitRegisterReportService,
  );

  protected readonly report = defineReport({
    title: 'Employee Benefits Register',
    note: hawaiiNote,
    filters: {},
    // Constantly true, as there are no filter values that a run could depend on.
    runsWhen: () => true,
    request: () =>
      this.reportsEmployeeBenefitRegisterReportService.getEmployeeBenefitsRegister<Reply>(),
    // A reply without the list gives undefined here instead of an exception. The last column goes
    // by truthiness: true or 1 becomes 'Yes', while null, 0, false or an empty text leaves the
    // cell blank.
    rows: (reply) =>
      reply.employeeBenefitsRegisterReport?.map((row) => ({
        name: row.employeeName,
        jobTitle: row.jobTitle,
        benefitGroup: row.benefitGroup,
        planId: row.planId,
        statusBenefits: row.status,
        coverageEffDate: row.coverageEffective,
        planType: row.planType,
        empCoverage: readMoney(row.employeeCoverage),
        spouseCoverage: readMoney(row.spouseCoverage),
        depCoverage: readMoney(row.depCoverage),
        premiumAmtBilled: readMoney(row.amountBilled),
        companyContrib: readMoney(row.companyContribution),
        employeeContrib: readMoney(row.employeeContribution),
        hawaiiPercent: row.hawaiiMedical ? 'Yes' : '',
      })),
    columns: [
      { title: 'Employee \nName', dataKey: 'name' },
      { title: 'Job \nTitle', dataKey: 'jobTitle' },
      { title: 'Benefit \nGroup', dataKey: 'benefitGroup' },
      { title: 'Plan ID', dataKey: 'planId' },
      { title: 'Status', dataKey: 'statusBenefits' },
      { title: 'Coverage \nEffective \nDate', dataKey: 'coverageEffDate' },
      { title: 'Plan \nType', dataKey: 'planType' },
      { title: 'Employee \nCoverage', dataKey: 'empCoverage', ...amount },
      { title: 'Spouse\n Coverage', dataKey: 'spouseCoverage', ...amount },
      { title: 'Dependent\n Coverage', dataKey: 'depCoverage', ...amount },
      { title: 'Premium\n Amount\n Billed', dataKey: 'premiumAmtBilled', ...amount },
      { title: 'Company\n Contribution', dataKey: 'companyContrib', ...amount },
      { title: 'Employee\n Contribution', dataKey: 'employeeContrib', ...amount },
      { title: 'Hawaii 1.5%', dataKey: 'hawaiiPercent', grid: { align: 'center' } },
    ],
    // The text is the same for each medium and only the count differs: 1 for 'sheet', 2 for the
    // others. The filters and the second argument are not needed here.
    exports: (_, __, medium) => ({
      fontSize: 5.5,
      // An empty line before the note, which spreadsheets leave out.
      filterLineCount: medium === 'sheet' ? 1 : 2,
      filterText: `\n${hawaiiNote}\n`,
    }),
  });
}
