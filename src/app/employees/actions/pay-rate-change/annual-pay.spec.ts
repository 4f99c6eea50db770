/*
 * Checks annualPay with a table of rates, units, hours and pay periods, including cases in which
 * no annual pay can be told.
 */
import { annualPay } from './annual-pay';

// The first row is 20 an hour × 80 hours × 26 periods = 41600. Rows with another unit ignore the
// pay period: 2000 per 'S' is 2000 × 24 = 48000, although the period is 'W'.
it.each([
  [20, 'H', 80, 'B', 41600],
  [10, 'H', 173.33, 'M', 20799.6],
  [20, 'H', 40, 'W', 41600],
  [1000, 'W', null, 'M', 52000],
  [2000, 'B', null, 'M', 52000],
  [2000, 'S', null, 'W', 48000],
  [5000, 'M', null, 'W', 60000],
  [60000, 'Y', null, 'W', 60000],
  [20, 'D', 80, 'B', undefined],
  [20, 'H', 80, '', undefined],
  [null, 'Y', 80, 'B', undefined],
])(
  '$%s per "%s" with %s hours in a period "%s" make %s a year',
  (rate, unit, hours, period, pay) => {
    const annual = annualPay(rate, unit, hours, period);
    // Rounding to cents removes floating-point remainders; an undefined result skips it and is
    // compared as it is.
    expect(annual && Math.round(annual * 100) / 100).toBe(pay);
  },
);
