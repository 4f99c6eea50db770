/*
 * Checks pay days around year-end holidays, and that two payrolls lie ahead on whatever day the
 * program runs.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { dayText } from '../dates.ts';
import { comingPeriods, payOfMonth, payPeriods, paysBefore } from './pay-periods.ts';

test('a pay day on a bank holiday is the day before, and is left out of no month and no year', () => {
  // Both 12/25/2026 and 01/01/2027 are Fridays. The pay of 12/31 counts as the first of January's
  // month but as the last of 2026, with 52 before it.
  const pays = payPeriods('WK', new Date(2026, 11, 1), new Date(2027, 0, 15)).map(
    ({ payDate }) => payDate,
  );
  assert.deepEqual(
    pays.map((day) => [dayText(day), payOfMonth('WK', day), paysBefore('WK', day)]),
    [
      ['12/04/2026', 1, 48],
      ['12/11/2026', 2, 49],
      ['12/18/2026', 3, 50],
      ['12/24/2026', 4, 51],
      ['12/31/2026', 1, 52],
      ['01/08/2027', 2, 0],
      ['01/15/2027', 3, 1],
    ],
  );
});

test('two payrolls are under way on every day of a year', () => {
  for (const payGroup of ['WK', 'BW']) {
    for (let day = 1; day <= 365; day += 1) {
      // Days past 31 roll over into the following months, so the loop runs from July 2026 through
      // June 2027.
      const today = new Date(2026, 6, day, 9);
      const [next, open] = comingPeriods(payGroup, today);
      assert.ok(next.payDate > today && open.payDate > next.payDate, `${payGroup} ${today}`);
    }
  }
});
