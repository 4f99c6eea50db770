/*
 * Builds the page on which a client states when employees are paid, once for the main cycle and
 * once for an optional additional one. The function payCycle produces the same ten rows for either
 * set of controls, and the chosen frequency decides which of the day rows are asked. The second
 * set gets a suffix on its labels to keep the two apart. The weekday choices are also used by the
 * payroll processing page.
 */
import { choices, is, type Condition, type DayRow, type FieldRow, type Page } from '../definition';
import { payrollCycle } from '../sections/payroll-cycle';

const {
  additionalPayCyclesGroup,
  checkDateHolidayGroup,
  checkDateSaturdayGroup,
  checkDateSundayGroup,
} = payrollCycle;

/**
 * The index starts at 0, so adding 1 gives '1' to '31'. They are strings because choices takes the
 * option values as text.
 */
const daysOfMonth = Array.from({ length: 31 }, (_, at) => String(at + 1));
const dayOfMonth = choices(...daysOfMonth);
/**
 * Offered for the second pay day and the monthly pay day, since a fixed number cannot express the
 * last day of months of different length. The first of two pay days gets the plain list.
 */
const dayOrEndOfMonth = choices(...daysOfMonth, 'END-OF-MONTH');
export const weekdays = choices(
  'SUNDAY',
  'MONDAY',
  'TUESDAY',
  'WEDNESDAY',
  'THURSDAY',
  'FRIDAY',
  'SATURDAY',
);

/**
 * The keys are those of the main cycle, which lets payrollCycle be passed as it is. The additional
 * cycle has to map its own controls onto these names, and leaving one out fails to compile.
 */
type Cycle = Pick<
  typeof payrollCycle,
  | 'payFrequencyDD'
  | 'checkDayDD'
  | 'sevenDayWorkStart'
  | 'sevenDayWorkEnd'
  | 'paidTwiceMonth1'
  | 'paidTwiceMonth2'
  | 'paidOnceMonth'
  | 'tentativeFirstPayStart'
  | 'tentativeFirstPayEnd'
  | 'tentativeFirstCheck'
>;

/** How often and on which days a group of employees is paid. */
function payCycle(cycle: Cycle, when?: Condition): (FieldRow | DayRow)[] {
  const required = true;
  // Both frequencies share the rows for the check day and the work week. 'SEMI-MONTHLY' instead
  // opens the two pay days of twiceMonth, and 'MONTHLY' the single one of onceMonth, so one
  // frequency opens one group.
  const weekly = { when: is(cycle.payFrequencyDD, 'WEEKLY', 'BI-WEEKLY'), required };
  const twiceMonth = { when: is(cycle.payFrequencyDD, 'SEMI-MONTHLY'), required };
  const onceMonth = { when: is(cycle.payFrequencyDD, 'MONTHLY'), required };
  // Holds for every frequency, but still follows the condition given by the caller. The main cycle
  // passes none, so its frequency and tentative dates are asked unconditionally; for the
  // additional cycle they wait for a 'Y'.
  const always = { when, required };
  return [
    {
      field: cycle.payFrequencyDD,
      label: 'Pay Frequency',
      options: choices('WEEKLY', 'BI-WEEKLY', 'SEMI-MONTHLY', 'MONTHLY'),
      ...always,
    },
    { field: cycle.checkDayDD, label: 'Check Day', options: weekdays, ...weekly },
    { field: cycle.sevenDayWorkStart, label: 'Work Week Starts On', options: weekdays, ...weekly },
    { field: cycle.sevenDayWorkEnd, label: 'Work Week Ends On', options: weekdays, ...weekly },
    {
      field: cycle.paidTwiceMonth1,
      label: 'First Pay Day of the Month',
      options: dayOfMonth,
      ...twiceMonth,
    },
    {
      field: cycle.paidTwiceMonth2,
      label: 'Second Pay Day of the Month',
      options: dayOrEndOfMonth,
      ...twiceMonth,
    },
    {
      field: cycle.paidOnceMonth,
      label: 'Pay Day of the Month',
      options: dayOrEndOfMonth,
      ...onceMonth,
    },
    { day: cycle.tentativeFirstPayStart, label: 'Tentative First Period Start', ...always },
    { day: cycle.tentativeFirstPayEnd, label: 'Tentative First Period End', ...always },
    { day: cycle.tentativeFirstCheck, label: 'Tentative First Check Date', ...always },
  ];
}

/**
 * Shared by the Saturday and Sunday questions, whose answers are the nearest working days on
 * either side of the weekend.
 */
const mondayOrFriday = [
  { value: 'MONDAY', text: 'Monday' },
  { value: 'FRIDAY', text: 'Friday' },
];

/**
 * Mapping the second set of rows copies each one and replaces only its label, as in 'Pay Frequency
 * (additional)'; the controls and conditions stay untouched. The label must come after the spread,
 * or the original would win.
 */
export const payrollCyclePage: Page = {
  title: 'Payroll Cycle',
  path: 'payroll-cycle',
  isBackToLastPage: true,
  isInPairs: true,
  rows: [
    { heading: 'Pay Cycle' },
    ...payCycle(payrollCycle),

    { heading: 'Checks on Days Off' },
    {
      answer: checkDateSaturdayGroup,
      label: 'When a check date falls on a Saturday, on which day do you pay?',
      boxes: mondayOrFriday,
      required: true,
    },
    {
      answer: checkDateSundayGroup,
      label: 'When a check date falls on a Sunday, on which day do you pay?',
      boxes: mondayOrFriday,
      required: true,
    },
    {
      answer: checkDateHolidayGroup,
      label: 'When a check date falls on a holiday, do you pay before or after it?',
      boxes: [
        { value: 'BEFORE', text: 'Before' },
        { value: 'AFTER', text: 'After' },
      ],
      required: true,
    },

    { heading: 'Additional Pay Cycle' },
    {
      answer: additionalPayCyclesGroup,
      label: 'Do you pay some of your employees in another cycle?',
      required: true,
    },
    ...payCycle(
      {
        payFrequencyDD: payrollCycle.addlPayFrequencyDD,
        checkDayDD: payrollCycle.addlCheckDayDD,
        sevenDayWorkStart: payrollCycle.addlSevenDayWorkStart,
        sevenDayWorkEnd: payrollCycle.addlSevenDayWorkEnd,
        paidTwiceMonth1: payrollCycle.addlPaidTwiceMonth1,
        paidTwiceMonth2: payrollCycle.addlPaidTwiceMonth2,
        paidOnceMonth: payrollCycle.addlPaidOnceMonth,
        tentativeFirstPayStart: payrollCycle.addlTentativeFirstPayStart,
        tentativeFirstPayEnd: payrollCycle.addlTentativeFirstPayEnd,
        tentativeFirstCheck: payrollCycle.addlTentativeFirstCheck,
      },
      is(additionalPayCyclesGroup, 'Y'),
      // The last page tells by the names what either cycle lacks.
    ).map((row) => ({ ...row, label: `${row.label} (additional)` })),
  ],
};
