import { readDay } from '../dates.ts';
import type { Batch } from '../ledger/batch.ts';
import type { Client } from '../model.ts';
import type { World } from '../world.ts';
import { isLeave, requestsOf } from './requests.ts';

/** Notes with approved days off which voucher has paid them, and with the voucher what kind they were. */
export function notePaidTimeOff(world: World, client: Client, batch: Batch): void {
  const [start, end] = [readDay(batch.periodStart), readDay(batch.periodEnd)];
  const approved = requestsOf(world, client)
    .filter(isLeave)
    .filter(({ status }) => status === 'Approved');
  for (const { employee, earnings, voucherNumber } of batch.vouchers) {
    const lines = earnings.filter(({ absenceCode }) => absenceCode);
    const days = approved
      .filter((request) => request.employee === employee)
      .flatMap(({ leave: { absenceCode, days } }) => days.map((day) => ({ absenceCode, day })))
      .filter(({ day }) => !day.voucher && readDay(day.day) >= start && readDay(day.day) <= end);
    for (const [absenceCode, ofOneKind] of Map.groupBy(days, (one) => one.absenceCode)) {
      // Their hours may stand in several lines.
      let hours = 0;
      for (const { day } of ofOneKind) {
        while (hours < day.hours && lines.length) {
          const line = lines.shift()!;
          line.absenceCode = absenceCode;
          hours += line.units;
        }
        hours -= day.hours;
        if (hours >= 0) day.voucher = voucherNumber;
      }
    }
  }
}
