/**
 * Holds the table of costs and reductions that the estimator knows, and picks those that count for
 * a form and a mode. The calculation works out amounts for the whole table but sums only the lines
 * that linesFor returns, one sum per section. Payroll and nonPayroll add to the eligible amount,
 * and wageReduction is taken off it. The names in the table are also the source of the LineName
 * type, so the table and the code that looks up lines by name are checked against each other.
 */
export type Section = 'payroll' | 'nonPayroll' | 'wageReduction';

/**
 * The table is checked against this shape with satisfies and not annotated with it. An annotation
 * would widen the names to string, and LineName would then accept any text.
 */
interface CostLine {
  /**
   * Serves as the key of the calculated amounts, so it has to be unique: of two equal names, only
   * the later entry would be kept.
   */
  name: string;
  /**
   * Decides which sum the line's total enters. A wage reduction is entered as a positive amount,
   * so 5,000 there lowers the eligible amount by 5,000.
   */
  section: Section;
  /**
   * Appears as the heading of the line and also names its group for screen readers.
   */
  label: string;
  help: string;
  /** What its fields are called in a saved estimate. */
  record: string;
  /** Where the incurred amount comes from; the user enters it unless only the back office knows it. */
  incurred?: 'back office' | 'back office first';
  /** Counts only while an application is filled in, or only on the form of 2021. */
  onlyFor?: 'APPLICATION' | 'NEW';
}

/** All costs and reductions, in the order of the screen. */
export const costLines = [
  {
    name: 'cashCompensation',
    section: 'payroll',
    label: 'Cash compensation, employees up to $100K',
    help: 'Gross pay of employees who were paid at a rate of up to $100,000 a year in every pay period of 2019.',
    record: 's3_CashComp_Under100',
    incurred: 'back office',
  },
  {
    name: 'cashCompensationAbove',
    section: 'payroll',
    label: 'Cash compensation, employees over $100K',
    help: 'Gross pay of employees who were paid at a higher rate in any pay period of 2019, as far as it can be forgiven.',
    record: 's3_CashComp_Over100',
    incurred: 'back office',
  },
  {
    name: 'cashCompensationOwners',
    section: 'payroll',
    label: 'Owner’s compensation',
    help: 'Compensation of owner-employees and self-employed individuals has to be reported separately, and there is a cap on how much of it can be forgiven.',
    record: 's3_CashComp_Owners',
    onlyFor: 'APPLICATION',
  },
  {
    name: 'emplyrPaidStateLocalTaxes',
    section: 'payroll',
    label: 'Employer-paid state and local taxes',
    help: 'Taxes on your employees’ pay, such as state unemployment tax.',
    record: 's3_Emplyr_StateLocalTaxes',
    incurred: 'back office',
  },
  {
    name: 'emplyrPaidHealthBenefitsCosts',
    section: 'payroll',
    label: 'Employer-paid health benefits',
    help: 'Your share of the premiums. Add what you paid outside of payroll.',
    record: 's3_Emplyr_HealthBenefits',
    incurred: 'back office first',
  },
  {
    name: 'emplyrPaidRetirement',
    section: 'payroll',
    label: 'Employer-paid retirement',
    help: 'Your contributions to retirement plans. Add what you paid outside of payroll.',
    record: 's3_Emplyr_Retirement',
    incurred: 'back office first',
  },
  {
    name: 'mortgageInterest',
    section: 'nonPayroll',
    label: 'Mortgage interest',
    help: 'Interest on a business mortgage that began before February 15, 2020, without prepayments.',
    record: 's4_MortgageInterest',
  },
  {
    name: 'rent',
    section: 'nonPayroll',
    label: 'Rent',
    help: 'Rent or lease payments under agreements that began before February 15, 2020.',
    record: 's4_Rent',
  },
  {
    name: 'utilities',
    section: 'nonPayroll',
    label: 'Utilities',
    help: 'Electricity, gas, water, transportation, telephone and internet, if service began before February 15, 2020.',
    record: 's4_Utilities',
  },
  {
    name: 'operationsCosts',
    section: 'nonPayroll',
    label: 'Operations costs',
    help: 'Payments for any business software or cloud computing service that you used for business operations during the covered period.',
    record: 's4_OperationsCosts',
    onlyFor: 'NEW',
  },
  {
    name: 'propertyDamage',
    section: 'nonPayroll',
    label: 'Property damage costs',
    help: 'Costs of property damage or looting due to public disturbances during the covered period that insurance or other compensation did not cover.',
    record: 's4_PropertyDamage',
    onlyFor: 'NEW',
  },
  {
    name: 'supplierCosts',
    section: 'nonPayroll',
    label: 'Supplier costs',
    help: 'Costs of goods that are essential to your business and were under contract before the covered period.',
    record: 's4_SupplierCosts',
    onlyFor: 'NEW',
  },
  {
    name: 'workerProtection',
    section: 'nonPayroll',
    label: 'Worker protection costs',
    help: 'Payments for worker protective equipment, maintenance or renovations that help you comply with federal health and safety guidelines between March 1, 2020 and the end of the national emergency.',
    record: 's4_WorkerProtection',
    onlyFor: 'NEW',
  },
  {
    name: 'wageReductions',
    section: 'wageReduction',
    label: 'Wage reductions',
    help: 'The part of wage reductions that goes beyond 25%. It lowers what may be forgiven.',
    record: 's5_WageReduction',
    incurred: 'back office first',
  },
] as const satisfies readonly CostLine[];

/** Counts of full-time equivalents. */
export const fteLabels = {
  under100K: 'Employees up to $100K',
  over100K: 'Employees over $100K',
  comparison: 'Comparison period',
};

/**
 * A union of the literal names, which as const preserves. Renaming a line in the table makes
 * lookups by the old name, such as total('rent'), fail to compile.
 */
export type LineName = (typeof costLines)[number]['name'];
/**
 * Gives each entry the optional fields again. In the literal types of the table, an entry without
 * onlyFor or incurred has no such property, and reading it would not compile.
 */
export type Line = CostLine & { name: LineName };

/** Those that count for a form and a mode. */
export function linesFor(formType: string, mode: string): readonly Line[] {
  // One field is compared with both arguments, as 'NEW' is a form and 'APPLICATION' a mode; a line
  // without onlyFor counts in every case. Of the 14 lines, the new form counts 13 in an estimate,
  // without the owner's compensation, and all 14 in an application. Another form counts 9 and 10.
  // The order of the table is kept.
  return (costLines as readonly Line[]).filter(
    ({ onlyFor }) => !onlyFor || onlyFor === formType || onlyFor === mode,
  );
}
