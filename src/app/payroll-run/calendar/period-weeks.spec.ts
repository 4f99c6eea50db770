import { currentWeeks } from './period-weeks';

const period = (payPeriodStart: string, payDate: string, callInDate = payDate) => ({
  payPeriodStart,
  payPeriodEnd: payDate,
  payDate,
  payDay: '',
  callInDate,
  deliverOnDate: '',
});

it.each([
  ['01/10/2024', '01/26/2024', 'January 2024', 7, 27, 3],
  ['12/27/2023', '01/05/2024', 'December 2023 - January 2024', 24, 6, 2],
  ['01/28/2024', '02/09/2024', 'January - February 2024', 28, 10, 2],
  // Daylight saving time begins and ends within these.
  ['03/03/2024', '03/16/2024', 'March 2024', 3, 16, 2],
  ['10/28/2024', '11/08/2024', 'October - November 2024', 27, 9, 2],
])('shows %s to %s in whole weeks', (start, payDate, label, first, last, count) => {
  for (const today of [start, payDate]) {
    const { monthLabel, weeks } = currentWeeks([period(start, payDate)], new Date(today))!;
    expect([monthLabel, weeks.length]).toEqual([label, count]);
    expect([weeks[0][0].date.getDate(), weeks[count - 1][6].date.getDate()]).toEqual([first, last]);
    expect(weeks.every((week) => week.length === 7)).toBe(true);
  }
});

it('marks the days of the first period that holds today, whatever the time', () => {
  const schedule = [
    period('01/01/2024', '01/12/2024'),
    period('01/08/2024', '01/26/2024', '01/15/2024'),
    period('01/10/2024', '01/31/2024'),
  ];
  const marked = currentWeeks(schedule, new Date(2024, 0, 15, 23, 59))!
    .weeks.flat()
    .filter((day) => day.isToday || day.isDueDate || day.isCheckDate)
    .map(({ date, ...marks }) => [date.getDate(), ...Object.values(marks)]);
  expect(marked).toEqual([
    [15, true, true, false],
    [26, false, false, true],
  ]);
  expect(currentWeeks(schedule, new Date(2024, 1, 1))).toBeUndefined();
});
