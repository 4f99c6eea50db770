/*
 * Checks how a loan changed on this screen is brought together with what was stored elsewhere in
 * the meantime. The table runs `renewed`, `merged` and `newsIn` in that order over plain loans
 * which all start from `before`. The last test goes through the injected Estimate with a fake
 * service, to see that a save of its own isn't taken for a change by somebody else.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { AuthService } from '../../core/session/auth-service';
import { Estimate } from './estimate';
import { emptyLoan, type Loan } from './loan';
import { PppLoanEstimatorService } from './ppp-loan-estimator-service';
import type { SavedEstimate } from './saved-estimate';
import { merged, newsIn, renewed } from './shared-loan';

const day = (month: number) => ({ year: 2021, month, day: 1 });
/**
 * Spreads `changes` after the usual start, so a case can move the loan to another day. The costs
 * become incurred amounts of the estimator only; the application stays empty.
 */
const loan = (
  changes: Partial<Loan>,
  costs: Partial<Record<'rent' | 'utilities', number>> = {},
) => {
  const lines = Object.entries(costs).map(([name, incurred]) => [name, { incurred }]);
  const amounts = { ESTIMATOR: Object.fromEntries(lines) as object, APPLICATION: {} };
  return { ...emptyLoan, start: day(1), ...changes, amounts };
};
const before = loan({}, { rent: 1000 });

/** What the user has entered, what another tab has stored, what is stored then, and what is told first. */
it.each<[string, Loan, Loan, Loan, string[]]>([
  ['nothing was entered', before, loan({ lender: 'B' }), loan({ lender: 'B' }), []],
  [
    'each has entered something else',
    loan({ eidlAdvance: 5 }, { rent: 1000, utilities: 300 }),
    loan({ lender: 'B' }, { rent: 1500 }),
    loan({ lender: 'B', eidlAdvance: 5 }, { rent: 1500, utilities: 300 }),
    [],
  ],
  [
    'both have entered the rent',
    loan({}, { rent: 1800 }),
    loan({}, { rent: 1700 }),
    loan({}, { rent: 1800 }),
    ['• Rent: Incurred $1,700.00'],
  ],
  [
    'a line was cleared there',
    loan({ lender: 'A' }, { rent: 1000 }),
    loan({}),
    loan({ lender: 'A' }),
    [],
  ],
  [
    'the loan began on another day there',
    loan({}, { rent: 1000, utilities: 300 }),
    loan({ start: day(2) }),
    loan({}, { rent: 1000, utilities: 300 }),
    ['• Loan start date: 02/01/2021', '• Rent: –'],
  ],
  [
    'the loan began on another day there, and nothing was entered here',
    before,
    loan({ start: day(2) }),
    loan({ start: day(2) }),
    ['• Loan start date: 02/01/2021', '• Rent: –'],
  ],
  [
    'both have moved it to the same day',
    loan({ start: day(2) }, { utilities: 300 }),
    loan({ start: day(2), lender: 'B' }),
    loan({ start: day(2) }, { utilities: 300 }),
    ['• Lender: B'],
  ],
])('when %s, keeps both and tells the rest', (_, entered, now, expected, news) => {
  // `before` is both what the screen knows and what was stored earlier, so `stored` comes out
  // equal to `now`.
  const versions = { entered, known: before, stored: renewed(before, before, now) };
  expect(merged(versions)).toEqual(expected);
  // Only what the merged loan doesn't show is told: a stored rent of 1,500 that was taken over is
  // no news, but 1,700 is when 1,800 was entered here.
  expect(newsIn(versions)).toEqual(news);
});

it('keeps what is not stored of the loan, such as the mode', () => {
  // Neither `before` nor the newer loan has these weeks, so they don't count as a change and have
  // to survive from `known`.
  const known = loan({ mode: 'APPLICATION', weeks: '8 Weeks' }, { rent: 1000 });
  const stored = renewed(known, before, loan({ lender: 'B' }, { rent: 1000 }));
  expect(stored).toEqual({ ...known, lender: 'B' });
});

it('knows its own save without an answer from what a colleague has stored since', async () => {
  const record = (more: object = {}): SavedEstimate => ({
    s0_loanType: 'SECOND',
    formMode: 'ESTIMATOR',
    s1_LoanStartDate: '02/01/2021',
    ...more,
  });
  const service = { getLoanEstimatorUserFormData: () => of({ content: [record()] }) };
  TestBed.configureTestingModule({
    providers: [Estimate, { provide: PppLoanEstimatorService, useValue: service }],
  });
  // The client is set before Estimate is created, and the wait lets the stored record arrive
  // before anything is sent or changed.
  TestBed.inject(AuthService).setClientId('1001');
  const estimate = TestBed.inject(Estimate);
  await vi.waitFor(() => expect(estimate.type()).toBe('SECOND'));
  const sent = { s1_Lender: 'First Bank' };
  estimate.markSent([record(sent)]);
  estimate.update({ lender: 'Second Bank' });
  // Each call offers records that already hold the sent lender, as if that save had gone through,
  // plus whatever a colleague has added.
  const take = (more?: object) =>
    estimate.takeIn('SECOND', estimate.loan(), [record({ ...sent, ...more })]);
  expect(take()).toMatchObject({ loan: { lender: 'Second Bank' }, news: [] });
  // The colleague's loan number joins the lender typed here; as nothing is replaced, there is no
  // news.
  const { loan, news } = take({ s1_SBA_PPP_LoanNumber: '7' });
  expect([loan.lender, loan.sbaLoanNumber, news]).toEqual(['Second Bank', '7', []]);
});
