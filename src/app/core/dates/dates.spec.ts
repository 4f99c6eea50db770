/*
 * Tests how dates are read, written and compared, and which years reports keep. The dates are
 * built from local parts, so the results don't hang on the time zone. The clock is fixed just for
 * `ReportYears`, whose bounds follow from the current year.
 */
import { TestBed } from '@angular/core/testing';
import { daysBetween, getMMDDYYYY } from './calendar-day';
import { DateFormatter } from './date-formatter';
import { FormatDatePipe } from './format-date-pipe';
import { ReportYears, type PickedDate } from './report-years';

describe('DateFormatter', () => {
  const formatter = new DateFormatter();

  // Fewer than three parts pass as still being typed, the missing ones undefined. Three must match
  // as a whole, since `parseInt` alone would read '3 1' as 3. Month and day aren't held against
  // the calendar, so 13/45 gets through.
  it.each([
    [' 03072023 ', { year: 2023, month: 3, day: 7 }],
    ['3/7/2023', { year: 2023, month: 3, day: 7 }],
    ['13/45/2023', { year: 2023, month: 13, day: 45 }],
    ['7x', { year: undefined, month: 7, day: undefined }],
    ['1/2', { year: undefined, month: 1, day: 2 }],
    ['1/2/23', null],
    ['1/x/2023', null],
    ['01/15/2O27', null],
    ['12/3 1/2026', null],
    ['01/15/0026', null],
    ['0115202x', null],
    ['1 / 5 / 2026', { year: 2026, month: 1, day: 5 }],
    ['1/2/2023/4', null],
    ['', null],
  ])('reads "%s"', (text, date) => {
    expect(formatter.parse(text)).toEqual(date);
  });

  it('writes "MM/DD/YYYY"', () => {
    expect(formatter.format({ year: 2024, month: 12, day: 5 })).toBe('12/05/2024');
    expect(formatter.format(null)).toBe('');
  });
});

it.each([
  ['03/05/2024', '03/05/2024'],
  [new Date(2024, 2, 5), 'March 5, 2024'],
  [{ year: 2024, month: 12, day: 31 }, 'December 31, 2024'],
  [new Date(NaN), ''],
  [null, ''],
])('writes %j out as a date', (date, text) => {
  expect(new FormatDatePipe().transform(date)).toBe(text);
});

// An ISO text keeps the day it names, though midnight UTC on March 7 is still March 6 in New York.
it.each([
  ['2024-03-07', '03/07/2024'],
  ['2024-03-07T00:00:00Z', '03/07/2024'],
  ['3/7/2024', '03/07/2024'],
  [new Date(2024, 2, 7, 23, 59), '03/07/2024'],
  ['soon', ''],
  [null, ''],
])('writes %s as a day', (date, text) => {
  expect(getMMDDYYYY(date)).toBe(text);
});

describe('ReportYears', () => {
  let reportYears: ReportYears;

  beforeEach(() => {
    // Set before the service is created, since its fields read the year once.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 5, 1) });
    reportYears = TestBed.inject(ReportYears);
  });
  afterEach(() => vi.useRealTimers());

  it('keeps the years of reports and tax statements', () => {
    // From 2016 to 2030. Reports keep 2021 to 2028, and tax statements begin one year earlier.
    const years = Array.from({ length: 15 }, (_, i) => String(2016 + i));
    const kept = reportYears.getUpdateReportYears(years.map((year) => ({ year })));
    expect([kept[0], kept.at(-1)]).toEqual([{ year: '2021' }, { year: '2028' }]);
    const taxYears = reportYears.getUpdateReportYearsTaxStatement(years);
    expect([taxYears[0], taxYears.at(-1)]).toEqual(['2020', '2028']);
  });

  it('compares dates within the years that reports allow', () => {
    const year = new Date().getFullYear();
    const day = { year, month: 5, day: 4 };
    // The month decides before the day, so April 30 gives -1 against May 4. 2020 is earlier too,
    // but gives 1, being below the first year, 2021.
    for (const [a, b, expected] of [
      [day, day, 0],
      [{ ...day, month: 4, day: 30 }, day, -1],
      [{ ...day, year: year + 1, month: 1 }, day, 1],
      [{ ...day, year: year - 4 }, day, 1],
      [null, day, 1],
      // A half-typed date
      [{ year } as PickedDate, day, 1],
    ] as const) {
      expect(reportYears.compareNgDates(a, b)).toBe(expected);
    }
  });
});

// `plusDays` goes on from midnight, so April 1 at 0:00 is still within the end; steps of 24 hours
// would come after it and lose that day.
it('walks over days also from one that begins at 1:00, since the clocks have changed', () => {
  const days = daysBetween(new Date(2027, 2, 28, 1), new Date(2027, 3, 1));
  expect(days.map(getMMDDYYYY)).toEqual([
    '03/28/2027',
    '03/29/2027',
    '03/30/2027',
    '03/31/2027',
    '04/01/2027',
  ]);
});
