import { dayText } from '../dates.ts';
import { isOnUnpaidLeave } from '../ledger/payee.ts';
import type { Client } from '../model.ts';
import {
  envelopeRules,
  plainRules,
  Refusal,
  shape,
  type Call,
  type Operations,
} from '../operation.ts';
import { periodFor, type PayrollRun } from '../payroll/run.ts';
import { runOf } from '../payroll/runs.ts';
import { keepEach } from '../world.ts';
import type { ImportFile } from './check.ts';
import { layout } from './layouts.ts';
import { begin, exceptionsReply } from './pending-import.ts';

/** The vendor's own words come as a `message`, everything else as after a file. */
const vendorReply = shape({
  ...plainRules,
  reply: envelopeRules.reply,
  refuse: (texts, ended) =>
    ended ? envelopeRules.refuse(texts, ended) : { message: texts.join(' ') },
});

/** What the time clocks tell of a shift; kept, since it also holds translated codes. */
const vendorLayout = keepEach((_, { timeVendor }: Client) =>
  layout(timeVendor?.id ?? '', timeVendor?.name ?? '', 'Comma', [
    'CLOCKNO',
    'DATE',
    'CODEPOS',
    'HOURSPOS',
    'DEPT',
  ]),
);

export const vendorOperations: Operations = {
  timeAttendanceGetPayrollData: vendorReply<{ batchNumber: string; payGroup: string[] }>((call) => {
    const { client, input, session } = call;
    if (session.account.userType !== 'C' || !client.timeVendor) {
      throw new Refusal('There is no time vendor.');
    }
    const run = runOf('open', call, input.batchNumber);
    return exceptionsReply(begin(call, vendorHours(run, call), run), call);
  }),
};

/** The usual hours. One clock was never registered, and one stands in a department that has gone. */
function vendorHours(
  run: PayrollRun,
  { world, client, input }: Call<{ payGroup: string[] }>,
): ImportFile {
  const lines = run.timesheets
    .filter(
      ({ payGroupCode, status }) => input.payGroup.includes(payGroupCode) && status !== 'ready',
    )
    .flatMap(({ rows }) => rows)
    .filter(({ payee }) => !isOnUnpaidLeave(payee, periodFor(run, payee.compensation.payGroup)))
    .map(({ payee: { employment, compensation } }, index) => ({
      number: index + 1,
      cells: [
        index === 1 ? '99001' : employment.clockNumber,
        dayText(periodFor(run, compensation.payGroup).end),
        'REG',
        String(compensation.standardHours - (index % 5)),
        index % 10 === 2 ? 'DOCK' : employment.departmentCode,
      ],
    }));
  if (!lines.length) throw new Refusal('The time vendor holds no hours for this payroll.');
  return {
    layout: vendorLayout(world, client),
    lines,
    corrections: new Map(),
    clockNumbers: new Map(),
  };
}
