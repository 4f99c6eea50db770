/*
 * Makes up the payroll history of every client: one regular batch for each pay period since
 * January three years ago, and now and then a void. For each period the payees are filtered, set
 * back to the job and pay they had then, given earnings, and passed through writeVoucher and
 * withinPay. Batch numbers follow from how many batches the client has so far, so batches must be
 * made and stored one after the other. When a ledger written earlier is handed in, its vouchers
 * are reused.
 */
import { ownerOf } from '../client-users.ts';
import { describe } from '../codes.ts';
import { dayText, readDay } from '../dates.ts';
import { changeLog } from '../employees/change-log.ts';
import type { Client } from '../model.ts';
import { actorIn } from '../sign-in/accounts.ts';
import type { World } from '../world.ts';
import { batch, type Batch, type Earning, type Voucher } from './batch.ts';
import { cents } from './money.ts';
import { isOnUnpaidLeave, isPaidIn, payee } from './payee.ts';
import { payPeriods, type PayPeriod } from './pay-periods.ts';
import { isNewlyHired } from './waiting-period.ts';
import { reverse, voucherNumber, withinPay, writeVoucher, type Payee } from './voucher.ts';

/**
 * Every payroll since the January three years ago; each twentieth has a voucher taken back. To write them
 * takes longer than all the rest: `written` are those of the same people in a company that began alike.
 */
export function sampleLedger(world: World, written?: Batch[]): Batch[] {
  const { today } = world;
  const from = new Date(today.getFullYear() - 3, 0, 1);
  return world.clients.flatMap((client) => {
    const payees = world.employees
      .filter(({ clientId }) => clientId === client.clientId)
      .map((employee) => payee(world, employee));
    if (!payees.length) return [];

    const batches: Batch[] = [];
    // Counts what is already in `batches`, so each batch must be pushed before the next number is
    // asked for. With 20 batches and a client id that ends in 3 it gives 30021.
    const nextNumber = () =>
      `${client.clientId.at(-1)}${String(batches.length + 1).padStart(4, '0')}`;
    const firstHired = Math.min(
      ...payees.map(({ employment }) => readDay(employment.lastHireDate).getTime()),
    );
    // The periods come group by group; sorting by pay date lets the batch numbers rise with time
    // across pay groups. Periods that ended before anybody here was hired are left out.
    const periods = client.payGroups
      .flatMap(({ code }) => payPeriods(code, from, today))
      .filter(({ end }) => end.getTime() >= firstHired)
      .sort((a, b) => a.payDate.getTime() - b.payDate.getTime());
    for (const [index, period] of periods.entries()) {
      const paid = regularBatch(world, nextNumber(), client, payees, period, written);
      batches.push(paid);
      // The index counts periods, not batches. The first void follows the twentieth payroll: that
      // one is 0020, the void 0021 and the next payroll 0022.
      if (index % 20 === 19) batches.push(voidBatch(nextNumber(), paid));
    }
    return batches;
  });
}

/** The employee with the job and the pay of an earlier day. */
function asOf(world: World, payee: Payee, day: Date): Payee {
  // Copies, since the same payee serves every period and must keep the present values.
  const employment = { ...payee.employment };
  const compensation = { ...payee.compensation };
  const start = world.today.toISOString();
  // Newest first, so that what an earlier change began with comes last.
  for (const { at, effectiveDate, fields } of changeLog(world, payee.employee)) {
    // Before that, the payee was as it is here.
    if (at > start || readDay(effectiveDate) <= day) continue;
    // A rate went from 20 to 22 in March and to 24 in June. For a day in February, June first sets
    // 22 and March then 20, which stays. For a day in April March is skipped, and 22 stays.
    for (const { field, before } of fields) {
      if (before === undefined) continue;
      if (field === 'employment.jobCode') employment.jobCode = before as string;
      if (field === 'compensation.payRate') compensation.payRate = before as number;
      if (field === 'compensation.standardHours') compensation.standardHours = before as number;
    }
  }
  return { ...payee, employment, compensation };
}

function regularBatch(
  world: World,
  batchNumber: string,
  client: Client,
  payees: Payee[],
  period: PayPeriod,
  written?: Batch[],
): Batch {
  const { payGroup, start, end, payDate } = period;
  const description = describe(client.payGroups, payGroup);
  // Filtering comes before numbering, so voucher numbers have no gaps. asOf must come before the
  // earnings, which use its rate and hours, and withinPay last, because it needs the finished
  // taxes and deductions.
  return batch(
    {
      clientId: client.clientId,
      batchNumber,
      description: `${description} Payroll`,
      payrollType: 'Regular',
      payGroups: [description],
      periodStart: dayText(start),
      periodEnd: dayText(end),
      payDate: dayText(payDate),
      approvedBy: actorIn({ account: ownerOf(world, client) }),
    },
    () =>
      copied(payees, batchNumber, written) ??
      payees
        .filter((payee) => isPaidIn(payee, period) && !isOnUnpaidLeave(payee, period))
        .map((payee) => asOf(world, payee, end))
        .map((payee, index) =>
          withinPay(
            writeVoucher(
              voucherNumber(batchNumber, index),
              payee,
              client,
              period,
              sampleEarnings(world, payee, period),
            ),
          ),
        ),
  );
}

/**
 * Gives undefined only without `written`, and then the vouchers are written anew. Otherwise a
 * batch of the same number must exist, with the same people by id. Each voucher is copied and
 * pointed at this world's employee, so the other ledger isn't changed.
 */
function copied(payees: Payee[], batchNumber: string, written?: Batch[]): Voucher[] | undefined {
  const people = new Map(payees.map(({ employee }) => [employee.employeeId, employee]));
  return written
    ?.find((batch) => batch.batchNumber === batchNumber)!
    .vouchers.map((voucher) => ({
      ...voucher,
      employee: people.get(voucher.employee.employeeId)!,
    }));
}

/**
 * Keeps the period and pay date of the paid batch, so the reversal falls in the same year as what
 * it takes back. An empty batch gives an empty void.
 */
function voidBatch(batchNumber: string, paid: Batch): Batch {
  return batch(
    {
      clientId: paid.clientId,
      batchNumber,
      description: `Void of Batch ${paid.batchNumber}`,
      payrollType: 'Void',
      payGroups: paid.payGroups,
      periodStart: paid.periodStart,
      periodEnd: paid.periodEnd,
      payDate: paid.payDate,
      approvedBy: paid.approvedBy,
    },
    (): Voucher[] =>
      paid.vouchers.slice(0, 1).map((voucher) => reverse(voucher, voucherNumber(batchNumber, 0))),
  );
}

/** A usual pay period: mostly plain hours, now and then time off, overtime, a bonus or miles driven. */
export function sampleEarnings(
  world: World,
  { employee, employment, compensation }: Payee,
  { start, end }: PayPeriod,
): Earning[] {
  // The end of the period is part of the key, so that each pay has rolls of its own.
  const dice = world.dice(employee.employeeId, 'earnings', dayText(end));
  const { payRate, standardHours, payMethodCode } = compensation;
  const day = employment.typeCode === 'FT' ? 8 : 4;
  const line = (payCode: string, units: number, rate = payRate, more: Partial<Earning> = {}) => ({
    payCode,
    units,
    hoursWorked: 0,
    rate,
    amount: cents(units * rate),
    ...more,
  });
  // The pay of someone who was hardly there doesn't cover the deductions.
  if (world.dice(employee.employeeId, 'unpaid leave', dayText(end)).chance(0.004)) {
    return [line('REG', 2, payRate, { hoursWorked: 2 })];
  }
  const holidayHours = isHoliday(start, end) ? day : 0;
  const timeOff = dice.chance(0.1) && !isNewlyHired(world, employee) ? day * dice.between(1, 3) : 0;
  // Holiday and time off replace plain hours: of 80, a holiday of 8 and two days off leave 56
  // worked. Overtime comes on top.
  const worked = standardHours - holidayHours - timeOff;
  const overtime = payMethodCode === 'H' && dice.chance(0.15) ? dice.between(1, 8) : 0;

  const earnings: Earning[] = [line('REG', worked, payRate, { hoursWorked: worked })];
  if (holidayHours) earnings.push(line('HOL', holidayHours));
  if (timeOff) {
    // Vacation has three chances in five. The code is what time-off.ts counts as used hours; the
    // pay code PTO alone wouldn't tell which kind.
    const absenceCode = dice.pick(['VAC', 'VAC', 'VAC', 'SICK', 'PERS']);
    earnings.push(line('PTO', timeOff, payRate, { absenceCode }));
  }
  // writeVoucher divides overtime by the same 1.5 to insure the plain hour, so the two factors
  // must agree.
  if (overtime) earnings.push(line('OT', overtime, payRate * 1.5, { hoursWorked: overtime }));
  if (dice.chance(0.01)) earnings.push(line('BON', 1, dice.between(2, 20) * 25));
  if (employment.jobCode === 'DRIVER' && dice.chance(0.3)) {
    // Marked as an expense, it stays out of the wages and so out of the taxes: 100 miles add 70
    // dollars.
    earnings.push(line('MIL', dice.between(20, 150), 0.7, { isExpense: true }));
  }
  return earnings;
}

const holidays = ['01/01', '07/04', '12/25'];

/**
 * Looks in the years of both ends, so a period from 12/22 to 01/04 finds Christmas in one and New
 * Year in the other. Sunday is 0 and Saturday 6, so the remainder drops holidays on a weekend.
 */
function isHoliday(start: Date, end: Date): boolean {
  return [start, end].some((day) =>
    holidays
      .map((holiday) => readDay(`${holiday}/${day.getFullYear()}`))
      .some((holiday) => holiday >= start && holiday <= end && holiday.getDay() % 6 !== 0),
  );
}
