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
    const paid = earnings.find(({ absenceCode }) => absenceCode);
    const days = approved
      .filter((request) => request.employee === employee)
      .flatMap(({ leave: { absenceCode, days } }) => days.map((day) => ({ absenceCode, day })))
      .filter(({ day }) => !day.voucher && readDay(day.day) >= start && readDay(day.day) <= end);
    if (!paid || !days.length) continue;
    const [{ absenceCode }] = days;
    paid.absenceCode = absenceCode;
    let hours = paid.units;
    for (const { day } of days.filter((one) => one.absenceCode === absenceCode)) {
      hours -= day.hours;
      if (hours >= 0) day.voucher = voucherNumber;
    }
  }
}
