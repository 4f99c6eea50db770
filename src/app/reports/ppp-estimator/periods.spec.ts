/*
 * Checks which covered periods follow from the start, the SBA date and the choices of a loan, and
 * how their days are worded. Loans are built from texts by loanOf, run through periodsOf and
 * compared as formatted texts, so that a row of a table reads as entries and expected outcome. The
 * captions come from captionsOf, which is given today's date and so doesn't depend on the clock.
 */
import { DateFormatter } from '../../core/dates/date-formatter';
import { emptyLoan, type FormType, type Loan, type Mode } from './loan';
import { captionsOf, periodsOf, type Period } from './periods';

const dates = new DateFormatter();
const day = (text: string) => dates.parse(text)!;
/**
 * A missing period stays undefined instead of failing here, so the comparison shows what is
 * absent.
 */
const text = (period?: Period) =>
  period && `${dates.format(period.start)} ${dates.format(period.end)}`;
/**
 * An empty text becomes null for the start and the SBA date but undefined for the end, which is
 * absent unless the user ends the period early.
 */
const loanOf = ({
  start = '',
  sbaDate = '',
  end = '',
  ...choices
}: Record<string, string>): Loan => ({
  ...emptyLoan,
  ...choices,
  start: start ? day(start) : null,
  sbaDate: sbaDate ? day(sbaDate) : null,
  end: end ? day(end) : undefined,
});

// The ends count the first day too: 04/01/2020 plus 55 days is 05/26/2020, plus 167 days
// 09/15/2020. From 07/20/2020 the 167 days would reach 01/03/2021 and are cut to 12/31/2020, while
// eight weeks from 12/01/2020 run on to 01/25/2021.
it.each([
  // The older form: eight weeks only for early loans, and nothing after 2020 but for them.
  ['OLD', { start: '04/01/2020' }, '8 Weeks', '04/01/2020 05/26/2020'],
  ['OLD', { start: '04/01/2020', weeks: '24 Weeks' }, '24 Weeks', '04/01/2020 09/15/2020'],
  ['OLD', { start: '06/04/2020' }, '8 Weeks', '06/04/2020 07/29/2020'],
  ['OLD', { start: '06/05/2020' }, '24 Weeks', '06/05/2020 11/19/2020'],
  ['OLD', { start: '06/05/2020', weeks: '8 Weeks' }, '24 Weeks', '06/05/2020 11/19/2020'],
  ['OLD', { start: '06/05/2020', sbaDate: '05/20/2020' }, '8 Weeks', '06/05/2020 07/30/2020'],
  ['OLD', { start: '07/20/2020' }, '24 Weeks', '07/20/2020 12/31/2020'],
  ['OLD', { start: '12/01/2020', sbaDate: '05/20/2020' }, '8 Weeks', '12/01/2020 01/25/2021'],
  // A number given after the loan, or before the program, changes nothing.
  ['OLD', { start: '06/08/2020', sbaDate: '06/09/2020' }, '24 Weeks', '06/08/2020 11/22/2020'],
  ['OLD', { start: '06/08/2020', sbaDate: '03/31/2020' }, '24 Weeks', '06/08/2020 11/22/2020'],
  ['NEW', { start: '01/15/2021' }, '24 Weeks', '01/15/2021 07/01/2021'],
])('On the %s form, %o covers %s', (formType, entries, weeks, standard) => {
  const periods = periodsOf(loanOf(entries as Record<string, string>), formType as FormType, null);
  expect([periods?.weeks, text(periods?.standard)]).toEqual([weeks, standard]);
});

// The rows lie at the limits: 03/31/2020 is one day before the first loan day, and the last one is
// 12/31/2020 for the older form and 12/31/2021 for the newer. Without a form there are no periods,
// however good the start.
it.each([
  ['OLD', '03/31/2020', false],
  ['NEW', '03/31/2020', false],
  ['OLD', '12/31/2020', true],
  ['OLD', '01/04/2021', false],
  ['NEW', '01/04/2021', true],
  ['NEW', '01/01/2022', false],
  ['', '04/01/2020', false],
])('The form "%s" takes a loan of %s: %s', (formType, start, isTaken) => {
  expect(!!periodsOf(loanOf({ start }), formType as FormType, null)).toBe(isTaken);
});

it('uses the alternative period for payroll, as soon as it is known and unless told otherwise', () => {
  const selected = (choices: Record<string, string>, alternativeStart?: string | null) => {
    const loan = loanOf({ start: '04/01/2020', ...choices });
    // Undefined and null must stay apart: undefined means that the back office hasn't answered
    // yet, null that there is no alternative period.
    const found = alternativeStart ? day(alternativeStart) : (alternativeStart as null | undefined);
    const periods = periodsOf(loan, 'OLD', found)!;
    return [periods.chosen, text(periods.selected)];
  };
  const standard = ['Standard', '04/01/2020 05/26/2020'];
  // Eight weeks from the first pay period: 04/06/2020 plus 55 days is 05/31/2020.
  expect(selected({}, '04/06/2020')).toEqual(['Alternate', '04/06/2020 05/31/2020']);
  expect(selected({ period: 'Standard' }, '04/06/2020')).toEqual(standard);
  // A choice of the alternative period counts only while there is one; otherwise the standard
  // period applies.
  expect(selected({ period: 'Alternate' }, null)).toEqual(standard);
  expect(selected({})[0]).toBeUndefined();
  expect(selected({ period: 'Standard' })).toEqual(standard);
  const late = { start: '07/17/2020', weeks: '24 Weeks' };
  expect(selected(late, '07/20/2020')[1]).toBe('07/20/2020 12/31/2020');
  // A pay period that begins after the program's year is none.
  expect(selected({ start: '12/31/2020' }, '01/04/2021')).toEqual([
    'Standard',
    '12/31/2020 12/31/2020',
  ]);
});

// From 01/15/2021 the end may lie between day 55, 03/11/2021, and day 167, 07/01/2021. An end
// outside is dropped, not moved to the nearest limit, so 03/10/2021 gives the full period.
it.each([
  ['03/10/2021', '07/01/2021'],
  ['03/11/2021', '03/11/2021'],
  ['07/02/2021', '07/01/2021'],
])('A period of 2021 that shall end on %s ends on %s', (end, expected) => {
  const periods = periodsOf(loanOf({ start: '01/15/2021', end }), 'NEW')!;
  expect(text(periods.endsWithin)).toBe('03/11/2021 07/01/2021');
  expect(dates.format(periods.end!)).toBe(expected);
});

// On the last day itself the period counts as over: its costs are incurred and nothing is left to
// project.
it.each([
  ['ESTIMATOR', '05/01/2020', 'April 1 to Today', 'Today to May 26'],
  ['ESTIMATOR', '05/26/2020', 'April 1 to May 26', 'N/A'],
  ['APPLICATION', '05/01/2020', 'N/A', 'Today to May 26'],
])('In %s mode on %s, costs were incurred %s and are projected %s', (mode, today, ...expected) => {
  const periods = periodsOf(loanOf({ start: '04/01/2020' }), 'OLD', null)!;
  const { payroll } = captionsOf(periods, 'OLD', mode as Mode, day(today));
  expect([payroll.incurred, payroll.projected]).toEqual(expected);
  expect(payroll.total).toBe('April 1 to May 26');
});

// On the older form the early end leaves the wage reduction at the full period. With the
// alternative period it doesn't shorten the costs other than payroll either, which keep the whole
// standard period.
it.each([
  ['Standard', 'April 1 to May 10', 'April 1 to May 10', 'April 1 to May 26'],
  ['Alternate', 'April 6 to May 10', 'April 1 to May 26', 'April 6 to May 31'],
])('An early end shortens what the %s period covers', (period, ...expected) => {
  const loan = loanOf({ start: '04/01/2020', end: '05/10/2020', period });
  const periods = periodsOf(loan, 'OLD', day('04/06/2020'))!;
  const captions = captionsOf(periods, 'OLD', 'ESTIMATOR', day('01/01/2022'));
  expect(
    [captions.payroll, captions.nonPayroll, captions.wageReduction].map(({ total }) => total),
  ).toEqual(expected);
});
