/*
 * Checks the estimate's calculation from end to end without a page. Raw figures go through
 * figuresIn, together with a loan through forgivenessOf, and with its periods into applicationOf,
 * whose lines are compared with amounts worked out by hand. The tests of saving turn a loan into a
 * record with toFormData, read it back with fromSaved and expect the same state, or at least the
 * same results. They share one set of figures and a builder of loans, so a change to either shifts
 * the expected numbers throughout.
 */
import { DateFormatter } from '../../core/dates/date-formatter';
import { applicationOf, asPrinted } from './application';
import { forgivenessOf, type Delivered, type Figures } from './calculation';
import { figuresIn } from './figures';
import { emptyLoan, rebased, type Amounts, type FormType, type Loan } from './loan';
import { periodsOf } from './periods';
import { fromSaved, notStored, recordsOf, toFormData, type SavedEstimate } from './saved-estimate';

const dates = new DateFormatter();
const day = (text: string) => dates.parse(text)!;
/**
 * The total is the plain sum unless a test hands over one of its own, as a delivered total need
 * not equal its parts.
 */
const costs = (incurred: number, projected = 0, total = incurred + projected): Delivered => ({
  incurred,
  projected,
  total,
});
/**
 * Payroll is 6,000 + 600 = 6,600, the reduction of wages 150, and 7.5 of 10 people make a factor
 * of 0.75. The expected amounts further down follow from these.
 */
const figures: Figures = {
  costs: {
    cashCompensation: costs(6000),
    emplyrPaidHealthBenefitsCosts: costs(500, 100),
    wageReductions: costs(100, 50),
  },
  fte: { under100K: 5, over100K: 2.5, total: 7.5, comparison: 10 },
};
/**
 * A loan of 10,000 whose application has not been submitted. The second argument holds the
 * estimate's amounts; amounts within the changes are merged last and replace those of a whole
 * mode. Each call makes its own APPLICATION object, so a test may assign corrections without
 * touching another loan.
 */
const loan = (changes: Partial<Loan> = {}, amounts: Amounts = {}): Loan => ({
  ...emptyLoan,
  submittedToLender: 'NO',
  start: { year: 2021, month: 1, day: 15 },
  amount: 10_000,
  ...changes,
  amounts: { ESTIMATOR: amounts, APPLICATION: {}, ...changes.amounts },
});

it('reads figures that are texts, and adds up a total that is missing', () => {
  const { costs, fte } = figuresIn({
    eligibleCosts: [
      { clientIds: ['1'], incurredMedicalCosts: '1,000.50', projectedMedicalCosts: 2 },
    ],
    wageReduction: [{ incurredWageReduction: '100.00', projectedWageReduction: '50.00' }],
    fteCount: [{ fteUnder100: '5', fteOver100: null, period1FTE: '10', period2FTE: '9.5' }],
  })!;
  const health = { incurred: 1000.5, projected: 2, total: 1002.5 };
  expect(costs.emplyrPaidHealthBenefitsCosts).toEqual(health);
  expect(costs.wageReductions).toEqual({ incurred: 100, projected: 50, total: 150 });
  // The count of null adds nothing, so 5 people are the total, and the smaller 9.5 of the second
  // period is what they are compared with.
  expect(fte).toMatchObject({ total: 5, comparison: 9.5, comparisonPeriod: 'Period 2' });
});

it.each([
  [{ period1FTE: '10' }, 10, 'Period 1'],
  [{ period2FTE: '9.5' }, 9.5, 'Period 2'],
  [{}, 0, 'Period 2'],
])('compares with the one period that is there: %j', (count, comparison, comparisonPeriod) => {
  const { fte } = figuresIn({ eligibleCosts: [{ clientIds: ['1'] }], fteCount: [count] })!;
  expect(fte).toMatchObject({ comparison, comparisonPeriod });
});

describe('A line', () => {
  // An estimate adds incurred and projected costs and never falls below zero: 1000 - 1500 gives 0.
  // An empty cell counts as 0. An application adds the adjustment to what was incurred and leaves
  // projected costs out: 5000 - 200 = 4800, without the 900.
  it.each([
    ['ESTIMATOR', { incurred: 1000, projected: -1500 }, 0],
    ['ESTIMATOR', { incurred: null, projected: 250.5 }, 250.5],
    ['APPLICATION', { incurred: 5000, adjustment: -200, projected: 900 }, 4800],
  ] as const)('in %s mode adds %o up to %d', (mode, { ...cells }, total) => {
    // Both modes hold the same cells, so the total depends on which cells the mode counts and not
    // on where they were entered.
    const rent = forgivenessOf(
      loan({ mode, amounts: { ESTIMATOR: { rent: cells }, APPLICATION: { rent: cells } } }),
      'NEW',
    ).lines.rent;
    expect(rent.total).toBe(total);
  });

  it('keeps a delivered total until one of its amounts changes', () => {
    const rounded = { ...figures, costs: { emplyrPaidRetirement: costs(10.004, 10.004, 20.01) } };
    const total = (amounts: Amounts) =>
      forgivenessOf(loan({}, amounts), 'NEW', rounded).lines.emplyrPaidRetirement.total;
    expect(total({})).toBe(20.01);
    // The delivered 20.01 no longer fits once a part differs. The new sum is 10.004 + 5 = 15.004,
    // which is 15 in whole cents.
    expect(total({ emplyrPaidRetirement: { projected: 5 } })).toBe(15);
  });

  it('of an application begins with the estimate, the reduction of wages with all of it', () => {
    const amounts: Amounts = { rent: { incurred: 700, projected: 300 } };
    const { lines } = forgivenessOf(loan({ mode: 'APPLICATION' }, amounts), 'NEW', figures);
    // The projected 300 of the rent are not taken over, while the wages' projected 50 join the
    // incurred 100. Without them the application would deduct less than the estimate did.
    expect([lines.rent.incurred, lines.rent.total]).toEqual([700, 700]);
    expect([lines.wageReductions.incurred, lines.wageReductions.total]).toEqual([150, 150]);
  });
});

it.each([
  // Payroll 6,600; 60% of the forgiveness has to be payroll; 7.5 of 10 people still work.
  ['NEW', {}, { rent: { incurred: 400 } }, 11_000, 5137.5, 5137.5],
  ['NEW', { amount: 900, eidlAdvance: 250 }, {}, 11_000, 4837.5, 900],
  ['OLD', { amount: 900, eidlAdvance: 250 }, {}, 11_000, 4837.5, 650],
  ['', { amount: 900, eidlAdvance: 250 }, {}, 11_000, 4837.5, 650],
  ['OLD', { amount: 900, eidlAdvance: 950 }, {}, 11_000, 4837.5, 0],
  // Only the form of 2021 and only an application have these.
  ['OLD', {}, { operationsCosts: { incurred: 400 } }, 11_000, 4837.5, 4837.5],
  ['NEW', {}, { operationsCosts: { incurred: 400 } }, 11_000, 5137.5, 5137.5],
  ['NEW', {}, { cashCompensationOwners: { incurred: 3000 } }, 11_000, 4837.5, 4837.5],
  // Fewer people, or none to compare with.
  ['NEW', { fte: { comparison: 0 } }, {}, 11_000, 6450, 6450],
  ['NEW', { fte: { under100K: 0, over100K: 0 } }, {}, 11_000, 0, 0],
  // What can't be right is not forgiven.
  ['NEW', {}, { rent: { incurred: 100_000_000_000 } }, 11_000, 75_000_004_837.5, 0],
])(
  'On the "%s" form, %o with %o allows %d and %d and forgives %d',
  (formType, changes, amounts, amount2, amount3, forgiven) => {
    const result = forgivenessOf(loan(changes, amounts), formType as FormType, figures);
    expect([result.amount2Total, result.amount3Total, result.loanForgiven]).toEqual([
      amount2,
      amount3,
      forgiven,
    ]);
    // Whatever is not forgiven is paid back, also the part an advance took away: 900 - 650 leaves
    // 250.
    expect(result.loanPayBack).toBe(loan(changes).amount! - forgiven);
  },
);

// More people than before count as 100% and not more, so 7.5 of 7 can't raise the forgiveness.
// Nobody left gives '0%' without decimals.
it.each([
  [5, 10, '50.00%'],
  [2, 3, '66.67%'],
  [7.5, 7, '100.00%'],
  [0, 7, '0%'],
])('%d of %d people are %s', (under100K, comparison, percent) => {
  const fte = { under100K, over100K: 0, comparison };
  expect(forgivenessOf(loan({ fte }), 'NEW', figures).percentOfFTEWorking).toBe(percent);
});

it.each([
  [4.1, 3.2, 7.3],
  [0.0625, 2, 2.0625],
])('%d and %d people are %d', (under100K, over100K, total) => {
  // One count is sent as a text and the other as a number, since either may arrive. People are not
  // rounded like money: 2.0625 must not become 2.06.
  const count = { fteUnder100: `${under100K}`, fteOver100: over100K };
  const delivered = figuresIn({ eligibleCosts: [{ clientIds: ['1'] }], fteCount: [count] })!;
  expect(delivered.fte.total).toBe(total);
  // Without delivered figures the typed counts alone have to give the same total.
  expect(forgivenessOf(loan({ fte: { under100K, over100K } }), 'NEW').fte.total).toBe(total);
});

describe('A change', () => {
  const saved = loan({ lender: 'First Bank' });
  // Differs from the saved loan in the lender, a cost and a correction, so each test can tell
  // which of them a change has kept.
  const typed = { ...loan({}, { rent: { incurred: 400 } }), lender: 'Second Bank' };
  typed.amounts.APPLICATION = { rent: { adjustment: 5 } };
  const after = (change: Parameters<typeof rebased>[2]) => rebased('FIRST', typed, change, saved);

  it('of an answer keeps everything while the form stays, else goes back to what was saved', () => {
    const isNewAnyway = { submittedToLender: 'YES', is2021Application: 'YES' } as const;
    // A loan not yet submitted already follows the form of 2021, so these answers leave the form
    // as it is and the typed entries survive.
    expect(after(isNewAnyway)).toEqual({ ...typed, ...isNewAnyway });
    const isOld = { submittedToLender: 'YES', is2021Application: 'NO' } as const;
    expect(after(isOld)).toEqual({ ...saved, ...isOld });
  });

  it('of the start begins anew; of the end, only corrections of the application go', () => {
    const day = { year: 2021, month: 2, day: 1 };
    const { submittedToLender } = typed;
    // Neither the typed nor the saved entries come back here: a new first day leaves just itself
    // and the answer about submitting.
    expect(after({ start: day })).toEqual({ ...emptyLoan, submittedToLender, start: day });
    const amounts = { ...typed.amounts, APPLICATION: {} };
    // The rent of 400 and the typed lender stay, while the adjustment of 5 goes, as corrections
    // belong to the former covered period.
    expect(after({ end: day })).toEqual({ ...typed, end: day, amounts });
  });
});

describe('A saved estimate', () => {
  const owner = { userName: 'ann', companies: { id: '1001', clientIds: ['1001'] } };
  /** What the user sees of a loan, and what its application says; `payPeriod` begins after the loan. */
  const shown = (state: Loan, payPeriod = '') => {
    // Only a clear NO leads to the older form, so a loan with the question unanswered is treated
    // as one of 2021.
    const formType = state.is2021Application === 'NO' ? 'OLD' : 'NEW';
    const periods = periodsOf(state, formType, dates.parse(payPeriod))!;
    const { weeks, chosen, selected, end } = periods;
    const forgiveness = forgivenessOf(state, formType, figures);
    const application = applicationOf('FIRST', state, periods, forgiveness);
    return { weeks, chosen, selected, end, forgiveness, application };
  };
  // Builds a record as it would be read back: what toFormData writes, and the mode beside it. The
  // last day comes from periodsOf, so a loan without an end of its own is stored with the computed
  // one. Records of one loan need the same pay period, or their last days differ.
  const store = (state: Loan, payPeriod?: string) => {
    const { end } = shown(state, payPeriod);
    const formData = toFormData('FIRST', state, figures, end, owner);
    return { ...formData, formMode: state.mode } as SavedEstimate;
  };
  // Earlier than 07/01/2021, where 24 weeks from the loan's first day end, so this is a last day
  // that only the user can have set.
  const end = { year: 2021, month: 5, day: 1 };
  const details = {
    end,
    affiliates2million: 'YES',
    sbaLoanNumber: '1',
    lenderLoanNumber: '2',
    lender: 'First Bank',
    eidlApplicationNumber: '3',
  } as const;
  const amounts: Amounts = {
    emplyrPaidHealthBenefitsCosts: { incurred: 700 },
    rent: { incurred: 400, projected: 20 },
    wageReductions: { projected: 60 },
  };

  it('brings back the same state, in either mode', () => {
    const estimate = loan(details, amounts);
    // No record belongs to the second loan, which therefore stays the empty one.
    expect(fromSaved([store(estimate)])).toEqual({ FIRST: estimate, SECOND: emptyLoan });
    // A date with a time and an amount with a thousands separator must read the same as what
    // toFormData writes.
    const otherwise = { s1_LoanStartDate: '2021-01-15T00:00:00', s1_LoanAmount: '10,000.00' };
    expect(fromSaved([{ ...store(estimate), ...otherwise }]).FIRST).toEqual(estimate);

    // A deep copy is needed: a spread alone would share the amounts with the estimate, and the
    // corrections assigned next would end up in both.
    const application = structuredClone({ ...estimate, mode: 'APPLICATION' as const });
    // The rent of 0 is a correction like another one. Read as empty, it would fall back to the
    // estimate's 400.
    application.amounts.APPLICATION = {
      cashCompensation: { adjustment: -50 },
      rent: { incurred: 0, adjustment: 10 },
      wageReductions: { incurred: 120 },
    };
    expect(fromSaved([store(estimate), store(application)]).FIRST).toEqual(application);

    // An application may end on another day than its estimate, whose costs stay all the same.
    const { amounts: stored } = fromSaved([
      store(estimate),
      { ...store(application), s2_Desired_End_Date: '04/01/2021' },
    ]).FIRST;
    expect(stored).toEqual(application.amounts);
  });

  const older = { submittedToLender: 'YES', is2021Application: 'NO' } as const;
  const modes = ['ESTIMATOR', 'APPLICATION'] as const;

  // The weeks and the period are recovered from the last day. From 04/01/2020, 8 weeks end on
  // 05/26 and 24 weeks on 09/15; counted from a pay period that begins on 04/13, 8 weeks end on
  // 06/07. As long as these days differ, the choice is certain.
  it.each([
    ['04/01/2020', '04/13/2020', { ...older, weeks: '8 Weeks', period: 'Standard' }],
    ['04/01/2020', '04/13/2020', { ...older, weeks: '8 Weeks', period: 'Alternate' }],
    ['04/01/2020', '04/15/2020', { ...older, weeks: '24 Weeks', period: 'Standard' }],
    ['04/01/2020', '04/06/2020', { ...older, weeks: '24 Weeks', period: 'Alternate' }],
    ['04/01/2020', '', { ...older, weeks: '8 Weeks' }],
    ['04/01/2020', '', { ...older, weeks: '24 Weeks' }],
    ['06/08/2020', '06/22/2020', { ...older, sbaDate: day('05/20/2020'), period: 'Standard' }],
    // Where only one period is possible, an early end leaves no doubt.
    ['08/03/2020', '', { ...older, end: day('10/01/2020') }],
    ['01/15/2021', '', { end: day('04/01/2021') }],
  ] as const)('covers and forgives the same: %s, pay period "%s", %o', (start, next, choices) => {
    for (const mode of modes) {
      const before = loan({ ...choices, mode, start: day(start) }, amounts);
      const after = fromSaved([store(before, next)]).FIRST;
      expect(shown(after, next)).toEqual(shown(before, next));
    }
    // An application keeps what was corrected, also when its estimate is changed and saved after it.
    const application = loan({ ...choices, mode: 'APPLICATION', start: day(start) }, amounts);
    application.amounts.APPLICATION = { rent: { incurred: 1500, adjustment: -200 } };
    // Shares its amounts with the application, so the state saved last knows the corrections too,
    // and only the mode and the lender differ.
    const estimate = { ...application, mode: 'ESTIMATOR', lender: 'Second Bank' } as const;
    const records = recordsOf(estimate, application).map((record) => store(record, next));
    expect(shown(fromSaved(records).FIRST, next)).toEqual(shown(application, next));
  });

  it('stays without the corrections that were cleared', () => {
    const before = loan({ mode: 'APPLICATION' }, amounts);
    before.amounts.APPLICATION = { rent: { incurred: 900, adjustment: -5 } };
    const cleared = loan({ end }, amounts);
    const records = recordsOf(cleared, before).map((record) => store(record));
    // The application is written again, now without its corrections, or its former record would
    // bring them back. The estimate comes last, as the newest record decides the mode.
    expect(records.map(({ formMode }) => formMode)).toEqual(['APPLICATION', 'ESTIMATOR']);
    expect(fromSaved(records).FIRST).toEqual(cleared);
    // With no corrections to clear, a single record is enough.
    expect(recordsOf(cleared, cleared)).toEqual([cleared]);
  });

  it('names what it has no fields for', () => {
    const typed = loan({ fte: { under100K: 3 }, eidlAdvance: 500 }, amounts);
    expect(notStored(typed)).toEqual(['Employees up to $100K', 'Amount of EIDL Advance']);
    // Even a 0 counts as an entry that would be lost, and so the owner is named. The rent has a
    // field and is not.
    typed.amounts.APPLICATION = { cashCompensationOwners: { incurred: 0 }, rent: { incurred: 1 } };
    expect(notStored(typed)[0]).toBe('Owner’s compensation');
    expect(notStored(loan(details, amounts))).toEqual([]);
  });

  // Here several choices fit the last day. 05/10/2020 may cut short 8 or 24 weeks, and 24 weeks
  // from 08/03 or 08/10/2020 would both run into January 2021, past the year's end.
  it.each([
    ['04/01/2020', '04/13/2020', { weeks: '24 Weeks', period: 'Standard', end: day('08/01/2020') }],
    ['04/01/2020', '04/13/2020', { weeks: '8 Weeks', period: 'Alternate', end: day('05/10/2020') }],
    // Both periods end with the year.
    ['08/03/2020', '08/10/2020', { weeks: '24 Weeks', period: 'Standard' }],
  ] as const)('waits for what its last day leaves open: %s, %s, %o', (start, next, choices) => {
    for (const mode of modes) {
      const before = loan({ ...older, ...choices, mode, start: day(start) }, amounts);
      const after = fromSaved([store(before, next)]).FIRST;
      expect(shown(after, next).chosen).toBeUndefined();
      // Saving again before the user has chosen must not move the last day or change an amount.
      expect(store(after, next)).toEqual(store(before, next));
      const { weeks, period } = choices;
      // Once the user answers again, the results are those from before the saving, so only the
      // choice itself was lost.
      expect(shown({ ...after, weeks, period }, next)).toEqual(shown(before, next));
    }
  });

  it('takes costs from the newer record, and adjustments from the application', () => {
    const older = loan({ ...details, mode: 'APPLICATION' }, { rent: { incurred: 1000 } });
    older.amounts.APPLICATION = { rent: { incurred: 900, adjustment: -5 } };
    const newer = loan(details, { rent: { incurred: 5000 } });
    newer.amounts.APPLICATION = { rent: { adjustment: -5 } };
    // The newer 5000 replaces both the estimated 1000 and the corrected 900. The adjustment of -5
    // has no place in an estimate's record and so survives from the application.
    expect(fromSaved([store(older), store(newer)]).FIRST).toEqual(newer);
  });

  it('leaves to the back office what the user left to it, and never adds projected wages twice', () => {
    // The health costs have delivered figures and are left empty, so a later change of those still
    // counts. Rent has none and is stored as 0. The last day is the 168th, counting 01/15/2021 as
    // the first.
    expect(store(loan())).toMatchObject({
      s3_Emplyr_HealthBenefits_Incurred: '',
      s3_Emplyr_HealthBenefits_Total: '',
      s4_Rent_Incurred: 0,
      s4_Rent_Total: '0.00',
      s5_WageReduction_Amount: '',
      s0_Q2_is2021application: 'YES',
      s2_CoveredPeriod_EndDate: '07/01/2021',
    });
    expect(store(loan())).not.toHaveProperty('s4_Rent_Adjustments');
    // The application shows the incurred 100 and the projected 50 as one amount. Storing 150 would
    // have the 50 added once more when the record is read.
    const application = loan({ mode: 'APPLICATION' }, { wageReductions: { incurred: 100 } });
    expect(store(application)).toMatchObject({
      s5_WageReduction_Amount: 100,
      s4_Rent_Adjustments: 0,
    });
  });
});

// The told value is the reverse of the answer, because YES stands for a sum under two million. No
// answer is told as No.
it.each([
  ['YES', 'No'],
  ['NO', 'Yes'],
  ['', 'No'],
] as const)('An application of 2021 tells of more than two million: %s, %s', (answer, told) => {
  const state = loan({ affiliates2million: answer });
  const result = forgivenessOf(state, 'NEW', figures);
  const application = applicationOf('SECOND', state, periodsOf(state, 'NEW')!, result);
  expect(application.forgivenessCalcForm).toMatchObject({
    loanType: 'SECOND',
    pppLoanExceeds2Million: told,
    coveredPeriodEnd: '07/01/2021',
    line1_payrollCosts: '6600.00',
    line10_amountEligibleBeforeFTEReduction: '6450.00',
    line11_fteReductionQuotient: 0.75,
  });
  expect(asPrinted(application, 'EZ').forgivenessCalcForm).toMatchObject({
    line10_amountEligibleBeforeFTEReduction: '6600.00',
  });
});

// With the question unanswered the loan's own amount decides, and exactly two million is not yet
// more than two million.
it.each([
  [2_000_000, ''],
  [2_000_000.01, 'Yes'],
])('An older application about %d dollars tells of more than two million: "%s"', (amount, told) => {
  const start = { year: 2020, month: 4, day: 1 };
  const state = loan({ amount, start, submittedToLender: 'YES', is2021Application: 'NO' });
  const periods = periodsOf(state, 'OLD', null)!;
  const application = applicationOf('FIRST', state, periods, forgivenessOf(state, 'OLD', figures));
  expect(asPrinted(application, 'EZ').forgivenessCalcForm).toMatchObject({
    pppLoanExceeds2Million: told,
    alternateCoveredPeriodStart: 'N/A',
    line6_amountEligibleBeforeFTEReduction: '6450.00',
    ez_line5_PayrollNonPayrollTotal: '6600.00',
  });
});
