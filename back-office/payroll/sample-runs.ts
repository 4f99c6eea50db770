import { describe } from '../codes.ts';
import { addDays, dayText, readDay } from '../dates.ts';
import { batches } from '../ledger/ledger.ts';
import { comingPeriods, type PayPeriod } from '../ledger/pay-periods.ts';
import { isOnUnpaidLeave, isPaidIn, payee } from '../ledger/payee.ts';
import { sampleEarnings } from '../ledger/sample-ledger.ts';
import type { Payee } from '../ledger/voucher.ts';
import type { Client } from '../model.ts';
import type { World } from '../world.ts';
import {
  cutoff,
  nextBatchNumber,
  usualEntry,
  type PayrollRun,
  type RunPayGroup,
  type TimesheetRow,
} from './run.ts';

type Run = Omit<PayrollRun, 'batchNumber'>;

/** The payrolls that follow the last ones in the ledger. */
export function sampleRuns(world: World): PayrollRun[] {
  const runs: PayrollRun[] = [];
  for (const client of world.clients) {
    const payees = world.employees
      .filter(({ clientId }) => clientId === client.clientId)
      .map((employee) => payee(world, employee));
    if (!payees.length) continue;
    const upcoming = client.payGroups.map(({ code }) => comingPeriods(code, world.today));
    const later = upcoming.map(([, second]) => second);
    const sample = [
      ...upcoming.map(([next], index) => handedIn(client, payees, next, index, world)),
      ...later.map((period, index) =>
        index === 0 && later.length > 1
          ? openByLocation(client, payees, period, world)
          : open(client, payees, period),
      ),
      ...(later.length > 1 ? [bonus(client, payees, later)] : []),
    ];
    for (const run of sample) {
      runs.push({ ...run, batchNumber: nextBatchNumber([...batches(world), ...runs], client) });
    }
  }
  return runs;
}

/** The first pay group's waits for approval; the others' are calculated until tomorrow. */
function handedIn(
  client: Client,
  payees: Payee[],
  period: PayPeriod,
  index: number,
  world: World,
): Run {
  return {
    ...newRun(client, period),
    calculatedAt: index === 0 ? 0 : world.now() + 24 * 3_600_000,
    denials: [
      {
        dateSubmitted: dayText(addDays(world.today, -1)),
        timeSubmitted: '4:35:10 PM',
        denyComment: 'The overtime of the night shift is missing.<br>Please ask Sara for the list.',
      },
    ],
    timesheets: [
      {
        breakValueCode: '',
        payGroupCode: period.payGroup,
        status: 'ready',
        rows: staff(payees, period).map((payee) => enteredRow(payee, period, world)),
      },
    ],
  };
}

/** With the usual hours, so that it can be submitted as it is. */
function open(client: Client, payees: Payee[], period: PayPeriod): Run {
  return {
    ...newRun(client, period),
    timesheets: [
      {
        breakValueCode: '',
        payGroupCode: period.payGroup,
        status: 'new',
        rows: staff(payees, period).map((payee) => usualRow(payee, period)),
      },
    ],
  };
}

/** A timesheet for each worksite; someone has begun with the first, and the third needs a review. */
function openByLocation(client: Client, payees: Payee[], period: PayPeriod, world: World): Run {
  return {
    ...newRun(client, period),
    isByLocation: true,
    timesheets: client.worksites.map(({ code }, index) => {
      const there = staff(payees, period).filter(
        ({ employment }) => employment.worksiteCode === code,
      );
      const isBegun = index === 0;
      const rows = there.map((payee) =>
        isBegun ? enteredRow(payee, period, world) : usualRow(payee, period),
      );
      if (index === 2) addIssues(rows);
      return {
        breakValueCode: code,
        payGroupCode: period.payGroup,
        status: isBegun ? 'saved' : 'new',
        rows: isBegun ? withDetails(rows, client) : rows,
      };
    }),
  };
}

/** Hours split over two jobs, a rate set by hand, and hours that no column shows, or that of a former pay code */
function withDetails([split, rated, hidden, ...others]: TimesheetRow[], client: Client) {
  if (!hidden) return [split, rated].filter(Boolean);
  const entry = ({ payee, entries: [{ chargeDate }] }: TimesheetRow, code: string, hours: number) =>
    usualEntry(payee, code, hours, chargeDate);
  const otherJob = client.jobs.find(({ code }) => code !== split.payee.employment.jobCode)!;
  return [
    {
      ...split,
      entries: [
        entry(split, 'REG', 30),
        { ...entry(split, 'REG', 10), positionCode: otherJob.code },
      ],
    },
    {
      ...rated,
      entries: [
        entry(rated, 'REG', 40),
        { ...entry(rated, 'OT', 3), effectivePayRate: 45, effectivePayRateOverrideFlag: true },
      ],
    },
    {
      ...hidden,
      entries: [entry(hidden, 'REG', 40), entry(hidden, 'DT', 2), entry(hidden, 'CALL', 8)],
    },
    ...others,
  ];
}

/** For the review: time off of the newest, who has hardly earned any, no pay, and some deductions */
function addIssues(rows: TimesheetRow[]): void {
  const hired = ({ payee }: TimesheetRow) => readDay(payee.employment.lastHireDate).getTime();
  const [away, unpaid, owing] = rows
    .filter(({ entries }) => entries.length)
    .sort((a, b) => hired(b) - hired(a));
  if (!owing) return;
  const [{ hoursOrAmount, chargeDate }] = away.entries;
  away.entries = [usualEntry(away.payee, 'PTO', hoursOrAmount, chargeDate)];
  unpaid.entries = [];
  owing.deductions = [
    { deductionCode: 'ADV', deductionAmount: 100 },
    { deductionCode: 'UNI', deductionAmount: 18.5 },
  ];
}

/** Everyone of several pay groups in one payroll */
function bonus(client: Client, payees: Payee[], periods: PayPeriod[]): Run {
  return {
    ...newRun(client, periods[0]),
    description: 'Yearly Bonus',
    payGroups: periods.map((period) => runPayGroup(client, period)),
    timesheets: periods.map((period) => ({
      breakValueCode: '',
      payGroupCode: period.payGroup,
      status: 'new',
      rows: staff(payees, period).map((payee) => row(payee, period, [['BON', 250]])),
    })),
  };
}

function newRun(client: Client, period: PayPeriod): Omit<Run, 'timesheets'> {
  const payGroup = runPayGroup(client, period);
  return {
    clientId: client.clientId,
    description: `${payGroup.payGroupDescription} Payroll`,
    frequency: payGroup.payGroupDescription,
    isOffCycle: false,
    payDate: period.payDate,
    cutoffDate: cutoff(period.payDate),
    isByLocation: false,
    payGroups: [payGroup],
    denials: [],
  };
}

function runPayGroup(client: Client, { payGroup, start, end }: PayPeriod): RunPayGroup {
  return {
    payGroupCode: payGroup,
    payGroupDescription: describe(client.payGroups, payGroup),
    start,
    end,
  };
}

/** Who is on unpaid leave comes last, since the first have something special in their timesheets. */
function staff(payees: Payee[], period: PayPeriod): Payee[] {
  const rank = (payee: Payee) => Number(isOnUnpaidLeave(payee, period));
  return payees.filter((payee) => isPaidIn(payee, period)).sort((a, b) => rank(a) - rank(b));
}

function usualRow(payee: Payee, period: PayPeriod): TimesheetRow {
  return row(payee, period, [['REG', payee.compensation.standardHours]]);
}

/** With overtime, time off and the like */
function enteredRow(payee: Payee, period: PayPeriod, world: World): TimesheetRow {
  const entries = sampleEarnings(world, payee, period).map(
    ({ payCode, units, amount }): [string, number] => [payCode, payCode === 'BON' ? amount : units],
  );
  return { ...row(payee, period, entries), isEntered: true };
}

function row(
  payee: Payee,
  period: PayPeriod,
  entries: [payCode: string, hoursOrAmount: number][],
): TimesheetRow {
  const paid = isOnUnpaidLeave(payee, period) ? [] : entries;
  return {
    payee,
    entries: paid.map(([payCode, hoursOrAmount]) =>
      usualEntry(payee, payCode, hoursOrAmount, dayText(period.end)),
    ),
    deductions: [],
  };
}
