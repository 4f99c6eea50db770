/*
 * Ties the client's pay cycles and payroll answers to their stored fields. `cycle` builds the rule
 * for one cycle, and is used twice, with plain control names for the main cycle and prefixed ones
 * for the additional. `cycles` joins the two over a stored list in which the place tells them
 * apart. Within a cycle the pay frequency decides which of three controls holds the one stored
 * check day, so both reading and writing look at the frequency first.
 */
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { answer, day, openText, record, text, yesNo, type Rule } from './rules';
import { section } from './section';

type CheckDay = 'checkDayDD' | 'paidOnceMonth' | 'paidTwiceMonth1';
type CycleText =
  'payFrequencyDD' | CheckDay | 'paidTwiceMonth2' | 'sevenDayWorkStart' | 'sevenDayWorkEnd';
type CycleDay = 'tentativeFirstPayStart' | 'tentativeFirstPayEnd' | 'tentativeFirstCheck';
type Additional<Name extends string> = `addl${Capitalize<Name>}`;
type Cycles = Record<CycleText | Additional<CycleText>, string> &
  Record<CycleDay | Additional<CycleDay>, NgbDateStruct | null>;

/** Each frequency asks for its day in a control of its own. */
const checkDays: Readonly<Record<string, CheckDay>> = {
  WEEKLY: 'checkDayDD',
  'BI-WEEKLY': 'checkDayDD',
  MONTHLY: 'paidOnceMonth',
  'SEMI-MONTHLY': 'paidTwiceMonth1',
};

function cycle(named: (name: CycleText | CycleDay) => string): Rule {
  const frequency = named('payFrequencyDD');
  // Without a known frequency this gives `undefined`: then reading fills no check day, and writing
  // stores an empty one.
  const dayOf = (frequency: unknown) => {
    const name = checkDays[String(frequency)];
    return name && named(name);
  };
  // Two frequencies share `checkDayDD`, and equal keys collapse, so this holds three controls.
  const noCheckDay = Object.fromEntries(Object.values(checkDays).map((name) => [named(name), '']));
  const fields = record({
    prInfo1PayFrequency: openText(frequency),
    prInfo1CheckDay1: {
      blank: noCheckDay,
      // A field's rule can't see the frequency, so the day goes to all three controls for now; the
      // `read` of the cycle then keeps one.
      read: (stored) => Object.fromEntries(Object.keys(noCheckDay).map((name) => [name, stored])),
      write: (open) => open[dayOf(open[frequency])] ?? '',
    } as Rule,
    prInfo1CheckDay2: openText(named('paidTwiceMonth2')),
    prInfo1SevenDayStart: openText(named('sevenDayWorkStart')),
    prInfo1SevenDayEnd: openText(named('sevenDayWorkEnd')),
    prInfo1FirstPeriodStart: day(named('tentativeFirstPayStart')),
    prInfo1FirstPeriodEnd: day(named('tentativeFirstPayEnd')),
    prInfo1FirstCheckDate: day(named('tentativeFirstCheck')),
  }) as Rule;
  return {
    ...fields,
    read: (stored) => {
      const read = fields.read(stored);
      const name = dayOf(read[frequency]);
      // The order of the spreads matters: all three check days are emptied, then the one for the
      // frequency is set again. With "MONTHLY" and a stored "15", `paidOnceMonth` ends as "15" and
      // the other two as empty.
      return { ...read, ...noCheckDay, ...(name && { [name]: read[name] ?? '' }) };
    },
  };
}

const main = cycle((name) => name);
/**
 * Turns "payFrequencyDD" into "addlPayFrequencyDD". It has to give the same names as the type
 * `Additional`, since the casts keep the compiler from comparing them.
 */
const additional = cycle((name) => `addl${name[0].toUpperCase()}${name.slice(1)}`);

/** Always two: the additional one is empty unless there is one. */
const cycles = {
  blank: { ...main.blank, ...additional.blank } as Cycles,
  // Without a second row the additional cycle gives only its emptied check days; its other
  // controls are left out and keep what they hold.
  read: (stored: unknown) => {
    const [first, second] = (stored || []) as object[];
    return { ...main.read(first), ...additional.read(second) } as Partial<Cycles>;
  },
  // Both rows are sent, the main one first, because `read` knows them by their place alone.
  write: (open, stored) => {
    const [first, second] = (stored || []) as object[];
    return [main.write(open, first), additional.write(open, second)];
  },
} satisfies Rule<Cycles>;

/**
 * The texts are also compared with stored values on reading, so rewording one means that rows
 * stored under the old wording are no longer turned into their code.
 */
export const processingMethods = [
  {
    value: 'DIRECTSUBMITWEBTIMESHEET',
    text: 'DIRECT SUBMIT VIA CLIENT SERVICES WEB TIMESHEET',
  },
  { value: 'TIMECLOCKIMPORT', text: 'TIME CLOCK IMPORT' },
  { value: 'CUSTOMEXCELSPREADSHEET', text: 'CUSTOM EXCEL SPREADSHEET' },
  { value: 'FAXTIMESHEET', text: 'FAX TIMESHEET' },
];

const method = text('preferredProcessingMethod');

/**
 * The groups in `together` come from the blanks of the cycles, so a control added to `cycle` joins
 * them by itself. For the processing method a stored "TIME CLOCK IMPORT" is read as
 * "TIMECLOCKIMPORT"; a value that matches no text is read unchanged.
 */
export const payrollCycle = section({
  get: 'gswStep4abNsClImpGetPayrollInformation',
  set: 'getStep4abNsClImpUpdPayrollTaxes',
  together: [Object.keys(main.blank), Object.keys(additional.blank)],
  stored: {
    clientPayrollTaxesS4PayCycle: cycles,
    clientPayrollTaxesS4: record({
      prInfo1PayDateSatPayOn: answer('checkDateSaturdayGroup', ['MONDAY', 'FRIDAY'], 'FRIDAY'),
      prInfo1PayDateSunPayOn: answer('checkDateSundayGroup', ['MONDAY', 'FRIDAY'], 'FRIDAY'),
      prInfo1HolidayBeforeAfter: answer('checkDateHolidayGroup', ['BEFORE', 'AFTER'], 'AFTER'),
      prInfo1AdditionalPayCycles: yesNo('additionalPayCyclesGroup'),
      prInfo2PreferredProcDay: text('preferredProcessingDay'),
      prInfo2OutOfCycleRuns: yesNo('outofcyclePayrollGroup'),
      prInfo2OutOfCycleDesc: text('payrollDetailsInput'),
      prInfo2PreferredProcMethod: {
        ...method,
        // Some are stored by the name that users see.
        read: (stored: unknown) =>
          method.read(processingMethods.find(({ text }) => text === stored)?.value ?? stored),
      },
      prInfo2ProductName: text('productName'),
      prInfo2OverTime: answer('isOverTimeGroup', ['INCLUDED', 'SEPARATE'], ''),
      prInfo2TimeSheetSortOrder: answer(
        'timeSheetSortedGroup',
        ['EMPLOYEELASTNAME', 'LOCATION', 'DEPARTMENT', 'DIVISION'],
        '',
      ),
      prInfo2Tips: yesNo('payOutTipsGroup'),
      prInfo2TipsCharge: yesNo('selectChargeTipsGroup'),
      prInfo2TipsCash: yesNo('cashTipsGroup'),
      prInfo2TipsServiceCharge: yesNo('serviceChargeGroup'),
    }),
  },
});
