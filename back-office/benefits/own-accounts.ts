/*
 * Answers what employees ask about their spending and retirement accounts. No balance is stored
 * here: the handlers find the employee with `employeeOf`, collect deductions from the payments in
 * the ledger and add them up, so the figures agree with the pay statements. The three reply shapes
 * differ by operation: `plain`, `envelope` and the local `balance`. Amounts go out as dollar
 * texts, fixed decimals or numbers, depending on the operation.
 */
import { employeeOf } from '../employees/find.ts';
import { savedIn } from '../employees/retirement.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import { cents, sum } from '../ledger/money.ts';
import { contributions, deferrals, newestFirst, retirementLoans } from '../ledger/retirement.ts';
import { spendingAccounts, spendingDeductions } from '../ledger/spending-accounts.ts';
import { envelope, plain, plainRules, shape, type Operations } from '../operation.ts';

interface Asked {
  employeeId: string;
}

/** The balance has a body, but no envelope around it. */
const balance = shape({
  ...plainRules,
  // Answers and refusals both arrive under `responseBody`; a refusal is told by its
  // `errorMessage`.
  reply: (responseBody) => ({ responseBody }),
  refuse: (texts) => ({ responseBody: { errorMessage: texts } }),
});

/** The employee's accounts with partners, whose figures follow from the pay. */
export const ownAccountOperations: Operations = {
  /** Of the accounts for this year; those for the next one have been chosen already. */
  wageWorksData: plain<Asked>((call) => {
    const employee = employeeOf(call);
    const year = call.world.today.getFullYear();
    // Taken once for both plan years, and limited to this year's payments, which is what makes the
    // sums below year-to-date figures.
    const paid = paymentsTo(call.world, employee, year).flatMap(
      ({ voucher }) => voucher.deductions,
    );
    // Builds the account of one deduction for one plan year. The election is the weekly amount
    // times 52, whatever has been paid so far, so next year's account shows an election although
    // nothing has been paid in.
    const account = (code: string, planYear: number) => {
      // The code must stand in `spendingAccounts`, otherwise taking the fields apart throws.
      const { benefitIndicator, perWeek } = spendingAccounts.find(
        ({ deductionCode }) => deductionCode === code,
      )!;
      // Next year's account gets no lines, because `paid` holds this year's deductions; without
      // the second condition it would show this year's contributions as its own.
      const lines = paid.filter(({ deductionCode }) => deductionCode === code && planYear === year);
      // With 300 from the employee and 100 from the employer, the available balance below is 400 *
      // 0.4, shown as $160.00.
      const own = sum(lines, ({ amount }) => amount);
      const employer = sum(lines, ({ employerAmount }) => employerAmount);
      return {
        EmployerID: employee.clientId,
        EmployeeID: employee.employeeId,
        BenefitIndicator: benefitIndicator,
        CoverageEffectiveDate: `01/01/${planYear}`,
        CoverageEndDate: `12/31/${planYear}`,
        PlanName: benefitIndicator,
        PlanID: `${benefitIndicator}${planYear}`,
        // The rest was spent.
        AvailableBalance: dollars((own + employer) * 0.4),
        ElectionAmount: dollars(perWeek * 52),
        YtdEEContribution: dollars(own),
        YtdERContribution: dollars(employer),
      };
    };
    // Two entries for each deduction, this year's and then next year's, so an employee without
    // such deductions gets an empty `Content`.
    return {
      ErrorCode: '0',
      ErrorMesssage: null,
      Content: spendingDeductions(call.world, employee).flatMap(({ deductionCode }) => [
        account(deductionCode, year),
        account(deductionCode, year + 1),
      ]),
    };
  }),

  benefitsFsaHsaLinks: envelope(({ world, origin }) => ({
    fsaHsaLinks: [
      {
        planYear: String(world.today.getFullYear()),
        fsaHsaLinks: [
          ['WageWorks FAQs', 'participant/faq'],
          ['WageWorks Quick Start Guide', 'quick-start.pdf'],
          ['WageWorks Mobile App Brochure', 'mobile-app.pdf'],
          ['WageWorks Employer Guide', 'employers.pdf'],
        ].map(([label, page]) => ({ label, link: `${origin}/partner/accounts/${page}` })),
      },
    ],
  })),

  benefits401KSummary: envelope<Asked & { year: string | number }>((call) => {
    const employee = employeeOf(call);
    // The year may come as a number or a text; from here on it is a text, in the lookup and in the
    // reply.
    const year = String(call.input.year);
    // `toSorted` copies, so the list that `deferrals` returns keeps its order. Without any
    // deferral `current` is undefined and the detail below stays an empty list.
    const [current] = deferrals(call.world, employee).toSorted(newestFirst);
    // Keeps "not set" apart from zero: null becomes an empty text, 0 becomes 0.00.
    const text = (value: number | null) => (value === null ? '' : value.toFixed(2));
    return {
      employee401kSummary: savedIn(call.world, employee, year).map((row) => ({
        ...row,
        requestedYear: year,
      })),
      employee401kDetail: current
        ? [
            {
              electivePercent: text(current.electivePercent),
              electiveAmount: text(current.electiveAmount),
              rothPercent: text(current.rothPercent),
              rothAmount: text(current.rothAmount),
            },
          ]
        : [],
    };
  }),

  benefitsSlavic401kBalance: balance<Asked>((call) => {
    const employee = employeeOf(call);
    const codes: string[] = contributions.map(({ code }) => code);
    // No year is passed here, unlike in `wageWorksData`, because a balance isn't tied to one plan
    // year.
    const lines = paymentsTo(call.world, employee)
      .flatMap(({ voucher }) => voucher.deductions)
      .filter(({ deductionCode }) => codes.includes(deductionCode));
    const deferral = sum(lines, ({ amount }) => amount);
    const match = sum(lines, ({ employerAmount }) => employerAmount);
    // Adds up the loans as they were first granted. The sum is reported beside the balance and not
    // taken off it.
    const loan = sum(retirementLoans(call.world, employee), (one) => one.originalLoanAmount);
    // Without contributions there is nothing to grow. With a deferral of 2000 and a match of 400,
    // the balance is 2400 * 1.0525 = 2526.00 and the vested part 2200 * 1.0525 = 2315.50.
    const rateReturn = lines.length ? 5.25 : 0;
    const growth = 1 + rateReturn / 100;
    return {
      accountBalance: cents((deferral + match) * growth),
      deferral,
      loan,
      match,
      rollOver: 0,
      rateReturn,
      // Half of what the employer gave is the employee's for good.
      vestedBalance: cents((deferral + match / 2) * growth),
    };
  }),
};

/**
 * Gives a text with sign and separators, 1234.5 as $1,234.50, so do the arithmetic before calling
 * it.
 */
function dollars(amount: number): string {
  return amount.toLocaleString('en-US', { style: 'currency', currency: 'USD' });
}
