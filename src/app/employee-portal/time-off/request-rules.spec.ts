/*
 * Checks the rules of a time-off request without a page: which dates may be chosen, what is left
 * of typed hours, how entries add up and what is sent. The cases start from the type `free` and
 * override only the rules they are about. `typed` turns a short notation into days and their
 * entries. Faults are compared with the English texts, with the limit filled in.
 */
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { Employee } from '../../../texts/employee/en.json';
import { noType, type RequestType } from './employee-compensation-pto-service';
import {
  checkedEntry,
  datesFault,
  daysFrom,
  exceedsBalance,
  hoursTyped,
  isFilledIn,
  requestFor,
  totalFault,
  totalOf,
  withoutWeekends,
  type Entries,
} from './request-rules';

const words = Employee.Compensation.TimeOff.Request;
const free: RequestType = {
  ...noType,
  ptoType: 'VAC',
  ptoTypeDescription: 'Vacation',
  absenceCode: 'V1',
  absenceCodeReason: 'Days Off',
};
/**
 * The year is fixed, and with it the weekdays: 6/5 is a Friday.
 */
const day = (text: string): NgbDateStruct => {
  const [month, day] = text.split('/').map(Number);
  return { year: 2026, month, day };
};
/**
 * Splits at the colon only. "7:45" fills both boxes, while "7.30" stays whole in the hours, as if
 * the minutes were typed there.
 */
const entry = (text: string) => {
  const [hours, minutes = ''] = text.split(':');
  return { hours, minutes };
};
/** From a Friday on: "8" for whole hours, "7.30", "7:45" with minutes, "" for an empty day. */
const typed = (...texts: string[]) => {
  // The range has as many days as there are texts: four of them run from 6/5 to 6/8, Friday to
  // Monday.
  const days = daysFrom(day('6/5'), day(`6/${4 + texts.length}`));
  const entries: Entries = Object.fromEntries(
    days.map(({ date }, index) => [date, entry(texts[index])]),
  );
  return { days, entries };
};

describe('the days of a request', () => {
  beforeEach(() => {
    // Months count from 0, so today is 10 June. The time is in the afternoon to show that only the
    // calendar day counts: 7/10 is still a full 30 days ahead.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 10, 15) });
  });
  afterEach(() => vi.useRealTimers());

  const within30 = { maxDaysPrior: '30' };
  // With `retroDays` "1" today passes, as 0 days is more than -1, but yesterday is exactly -1 and
  // counts as past. With "0" today is past as well. An empty `maxDaysPrior` ends the check before
  // the rules about the past, which is why 1/2 passes although `retroDays` is set.
  it.each<[string, Partial<RequestType>, string, string | null, string | undefined]>([
    ['the last day ahead', within30, '7/10', null, undefined],
    ['a day too far ahead', within30, '7/11', null, 'Requests must be within 30 days'],
    ['any day ahead', { maxDaysPrior: 0 }, '6/11', null, 'Requests must be within 0 days'],
    ['today', { ...within30, retroType: 'U', retroDays: '1' }, '6/10', null, undefined],
    ['yesterday', { ...within30, retroType: 'U', retroDays: '1' }, '6/9', null, words.txt_past],
    [
      'today, too late',
      { ...within30, retroType: 'U', retroDays: '0' },
      '6/10',
      null,
      words.txt_past,
    ],
    ['long ago without a limit', { ...within30, retroType: 'U' }, '1/2', null, undefined],
    [
      'the first day of the pay period',
      { ...within30, retroType: 'N', payPeriodStartDate: '06/08/2026' },
      ...(['6/8', null, undefined] as const),
    ],
    [
      'the day before the pay period',
      { ...within30, retroType: 'N', payPeriodStartDate: '06/08/2026' },
      ...(['6/7', null, words.txt_past] as const),
    ],
    ['the past without any limit', { retroType: 'U', retroDays: '1' }, '1/2', '1/3', undefined],
    ['an end before the start', within30, '6/12', '6/11', 'Invalid date range'],
    ['one day', within30, '6/12', '6/12', undefined],
  ])('%s', (_, rules, start, end, fault) => {
    expect(datesFault({ ...free, ...rules }, day(start), end ? day(end) : null, words)).toBe(fault);
  });
});

// In the United States the clocks go back on 1 November 2026. Steps of 24 hours in such a local
// time would give that day twice; steps in UTC don't.
it('lists every day once, through the change of the clocks', () => {
  const days = daysFrom(day('10/30'), day('11/2'));
  expect(days.map(({ date }) => date)).toEqual([
    ...['10/30/2026', '10/31/2026', '11/01/2026', '11/02/2026'],
  ]);
  expect(days.map(({ isWeekend }) => isWeekend)).toEqual([false, true, true, false]);
});

// Of several points only the first stays, and the digits after the others are kept.
it.each([
  ['7,30', '7.30'],
  ['7.3.0', '7.30'],
  ['-8h', '8'],
  ['0:15', '0.15'],
])('reads the keys "%s" as %s', (text, hours) => expect(hoursTyped(text)).toBe(hours));

// Only the box at fault is emptied. "7:60" keeps its 7, but "8.60" loses everything, since its
// minutes stand in the hours. In "7.3:45" the hours bring their own minutes, so the 45 goes
// without a fault.
it.each([
  ['23', '23', undefined],
  ['24', '', words.txt_hours_24],
  ['24.30', '', words.txt_hours_24],
  ['8.60', '', words.txt_minutes_59],
  ['7:59', '7:59', undefined],
  ['7:60', '7', words.txt_minutes_59],
  ['7.3:45', '7.3', undefined],
])('leaves of the entry %s "%s"', (text, left, fault) => {
  expect(checkedEntry(entry(text), words)).toEqual({ entry: entry(left), fault });
});

// The point parts hours from minutes and is no decimal: "7.5" is 425 minutes, or 7.08 hours. The
// total is rounded once, so three times 10 minutes make 0.5, though the 0.17 sent for each add up
// to 0.51. Empty days aren't sent, a typed 0 is.
it.each([
  [['7.5'], 7.08, ['7.08']],
  [['7.30'], 7.5, ['7.50']],
  [['8'], 8, ['8']],
  [['7:45'], 7.75, ['7.75']],
  [[':30'], 0.5, ['0.50']],
  [[':10', '', '', ':10', ':10'], 0.5, ['0.17', '0.17', '0.17']],
  [['8', '', '', '0', '8'], 16, ['8', '0', '8']],
])('counts %j as %d hours', (texts, total, sent) => {
  const { days, entries } = typed(...texts);
  expect(totalOf(days, entries)).toBe(total);
  const request = requestFor(free, days, entries, 'Back\r\non Monday\n');
  expect(request.leaveDatesAndHours.map(({ leaveHours }) => leaveHours)).toEqual(sent);
  expect(request.requestComments).toBe('Back<br>on Monday<br>');
});

// The balance is checked before the maximum, so 45 hours that break both tell of the balance. A
// total of 0 has no fault even below a minimum, and the number 0 is a limit like others. A balance
// that isn't given counts as 0.
it.each<[Partial<RequestType>, number, string | undefined]>([
  [{ maxHours: '40' }, 40, undefined],
  [{ maxHours: '40' }, 40.5, 'A maximum of 40 hours is allowed'],
  [{ maxHours: 0 }, 1, 'A maximum of 0 hours is allowed'],
  [{ minHours: '4' }, 3.75, 'A minimum of 4 hours is allowed'],
  [{ minHours: '4' }, 0, undefined],
  [{ allowRequestArrears: 'N', maxUseAvailable: '1,030.00' }, 1030, undefined],
  [{ maxHours: '40', allowRequestArrears: 'N', maxUseAvailable: '30' }, 45, words.txt_balance],
  [{ allowRequestArrears: 'N' }, 1, words.txt_balance],
])('%j answers %d hours', (rules, total, fault) => {
  expect(totalFault({ ...free, ...rules }, total, words)).toBe(fault);
});

// Equal to the balance is still within it, so 24 of 24 hours raise no question. Without arrears
// there is nothing to ask.
it.each([
  ['Y', '16', true],
  ['Y', '24', false],
  ['N', '16', false],
])('with arrears "%s" and %s hours left, asks about 24: %s', (allowed, available, asks) => {
  const type = { ...free, allowRequestArrears: allowed, availableHours: available };
  expect(exceedsBalance(type, 24)).toBe(asks);
});

it('empties the weekends among all that was entered', () => {
  const { days, entries } = typed('8', '4', '4', '8');
  expect(Object.keys(withoutWeekends(entries))).toEqual([days[0].date, days[3].date]);
});

// A typed 0 counts as an entry and will do for a day in between, but the first and the last day
// need more than 0 minutes. That holds for an end on Saturday too, even when weekends aren't
// included.
it.each([
  ['Friday to Monday', ['8', '', '', '8'], false, true],
  ['the same with the weekend', ['8', '', '', '8'], true, false],
  ['nothing on Monday', ['8', '', '', '', '8'], false, false],
  ['zero on Monday', ['8', '', '', '0', '8'], false, true],
  ['zero on the last day', ['8', '', '', '0'], false, false],
  ['an end on Saturday', ['8', ''], false, false],
  ['an end on Saturday with its hours', ['8', '4'], true, true],
])('%s', (_, texts, includesWeekends, isComplete) => {
  const { days, entries } = typed(...texts);
  expect(isFilledIn(days, entries, includesWeekends)).toBe(isComplete);
});
