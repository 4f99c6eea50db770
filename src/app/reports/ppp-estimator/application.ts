/*
 * Turns a loan, its periods and the calculated forgiveness into the named lines of the application
 * form and its Schedule A. applicationOf takes nearly all figures from the calculation as they are
 * and picks one of two sets of line names by the form type; asPrinted then adapts a finished
 * application to the short form. Amounts from the calculation become text with two decimals, while
 * the loan amount, the advance and the full-time equivalents are not formatted.
 */
import { DateFormatter } from '../../core/dates/date-formatter';
import type { Forgiveness } from './calculation';
import type { LineName } from './cost-lines';
import { formTypeOf, type Loan, type LoanType } from './loan';
import type { Periods } from './periods';

export type ApplicationType = 'Standard' | 'EZ';

/** The lines of the SBA's application, which the form of 2021 numbers anew. */
export interface Application {
  /**
   * Full-time equivalents can be null here, when the user has emptied their cell.
   */
  forgivenessCalcForm: Record<string, string | number | null>;
  scheduleAData: Record<string, string | number | null>;
}

const dates = new DateFormatter();

export function applicationOf(
  type: LoanType,
  loan: Loan,
  periods: Periods,
  forgiveness: Forgiveness,
): Application {
  const isNew = formTypeOf(type, loan) === 'NEW';
  const { fte, lines, sums } = forgiveness;
  const total = (line: LineName) => text(lines[line].total);
  // parseFloat stops at the percent sign, so "66.67%" gives 66.67 and then 0.6667. Rounding to
  // four places keeps the two decimals of the percentage and drops what binary division adds.
  const quotient = Number((parseFloat(forgiveness.percentOfFTEWorking) / 100).toFixed(4));
  // The new form knows one selected period, which fills both pairs of dates. On the other form the
  // alternative may be absent, and its dates then read N/A.
  const standard = isNew ? periods.selected : periods.standard;
  const alternative = isNew ? periods.selected : periods.alternative;
  const common = {
    sbaLoanNumber: loan.sbaLoanNumber,
    lenderLoanNumber: loan.lenderLoanNumber,
    loanAmount: loan.amount ?? 0,
    loanDisbursementDate: dates.format(loan.start),
    eidlAmount: loan.eidlAdvance ?? 0,
    eidlApplicationNumber: loan.eidlApplicationNumber,
    coveredPeriodStart: dates.format(standard.start),
    coveredPeriodEnd: dates.format(standard.end),
    alternateCoveredPeriodStart: alternative ? dates.format(alternative.start) : 'N/A',
    alternateCoveredPeriodEnd: alternative ? dates.format(alternative.end) : 'N/A',
    line1_payrollCosts: text(sums.payroll),
    line2_mortgageCosts: total('mortgageInterest'),
    line3_rentCosts: total('rent'),
    line4_utilityCosts: total('utilities'),
  };
  const eligible = text(forgiveness.amountEligibleBeforeFTEReduction);
  const amount2 = text(forgiveness.amount2Total);
  const amount3 = text(forgiveness.amount3Total);
  const smallest = text(forgiveness.smallestOfAll3Amounts);
  // Leaves wage reductions out, unlike the eligible amount: payroll of 60,000, other costs of
  // 20,000 and reductions of 5,000 give 80000.00 here and 75000.00 there.
  const allCosts = text(sums.payroll + sums.nonPayroll);
  return {
    forgivenessCalcForm: isNew
      ? {
          loanType: type,
          ...common,
          pppLoanExceeds2Million: loan.affiliates2million === 'NO' ? 'Yes' : 'No',
          line5_operationsCosts: total('operationsCosts'),
          line6_propertyDamangeCosts: total('propertyDamage'),
          line7_supplierCosts: total('supplierCosts'),
          line8_workerProtectionCosts: total('workerProtection'),
          line9_totalWageReduction: text(sums.wageReduction),
          line10_amountEligibleBeforeFTEReduction: eligible,
          line11_fteReductionQuotient: quotient,
          line12_amount3: amount3,
          line14_amount2: amount2,
          line15_smallestOf3Amounts: smallest,
          ez_line9_PayrollNonPayrollTotal: allCosts,
        }
      : {
          ...common,
          pppLoanExceeds2Million: (loan.amount ?? 0) > 2_000_000 ? 'Yes' : '',
          line4a_operationsCosts: total('operationsCosts'),
          line4b_propertyDamage: total('propertyDamage'),
          line4c_supplierCosts: total('supplierCosts'),
          line4d_workerProtection: total('workerProtection'),
          line5_totalWageReduction: text(sums.wageReduction),
          line6_amountEligibleBeforeFTEReduction: eligible,
          line7_fteReductionQuotient: quotient,
          line8_amount3: amount3,
          line10_amount2: amount2,
          line11_smallestOf3Amounts: smallest,
          ez_line5_PayrollNonPayrollTotal: allCosts,
        },
    scheduleAData: {
      line1_cashCompUnder100Total: total('cashCompensation'),
      line2_avgFteUnder100: fte.under100K,
      line3_wageReductionTotal: text(sums.wageReduction),
      line4_cashCompOver100Total: total('cashCompensationAbove'),
      line5_avgFteOver100: fte.over100K,
      line6_emplyrHBTotal: total('emplyrPaidHealthBenefitsCosts'),
      line7_emplyrRetirementTotal: total('emplyrPaidRetirement'),
      line8_emplyrStateTaxesTotal: total('emplyrPaidStateLocalTaxes'),
      line9_cashCompOwnersTotal: total('cashCompensationOwners'),
      line10_payrollCostsTotal: text(sums.payroll),
      line11_comparisionPeriodFte: fte.comparison,
      line12_totalFte: fte.total,
      line13_12div11: quotient,
      noWageReductions: '',
      fteSafeHarbor1: '',
      fteSafeHarbor2: '',
    },
  };
}

/** The short form of 2021 asks for all costs where the long one takes reductions off. */
export function asPrinted(
  { forgivenessCalcForm: lines, ...others }: Application,
  applicationType: ApplicationType,
): Application {
  // Only the new form has this key, so an application on the other form comes back with its lines
  // unchanged.
  const allCosts = lines['ez_line9_PayrollNonPayrollTotal'];
  const isShort = applicationType === 'EZ' && allCosts !== undefined;
  // Builds a new object, so the application that was passed in keeps its long-form amount and can
  // be printed either way.
  return {
    forgivenessCalcForm: isShort
      ? { ...lines, line10_amountEligibleBeforeFTEReduction: allCosts }
      : lines,
    ...others,
  };
}

/**
 * Has no currency sign or thousands separators: 1500 becomes "1500.00".
 */
function text(amount: number): string {
  return amount.toFixed(2);
}
