import type { Client, Employee } from '../model.ts';
import { Refusal, type Call } from '../operation.ts';
import { keep, type World } from '../world.ts';
import type { Batch } from './batch.ts';
import { paymentsOf, type Payment } from './payments.ts';
import { sampleLedger } from './sample-ledger.ts';

/** Payrolls that were paid, for each client in the order in which they were paid. */
export const batches: (world: World) => Batch[] = keep((world) =>
  sampleLedger(world, world.model && batches(world.model)),
);

export function clientBatches(world: World, { clientId }: Client): Batch[] {
  return batches(world).filter((batch) => batch.clientId === clientId);
}

/** What an employee was paid, from a year on, in the order in which it was. */
export function paymentsTo(world: World, employee: Employee, firstYear = 0): Payment[] {
  const paid = clientBatches(world, world.client(employee.clientId)).filter(
    ({ payDate }) => Number(payDate.slice(6)) >= firstYear,
  );
  return paymentsOf(paid).filter(({ voucher }) => voucher.employee === employee);
}

export function batchOf({ world, client }: Call<unknown>, batchNumber: string): Batch {
  const found = clientBatches(world, client).find((batch) => batch.batchNumber === batchNumber);
  if (!found) throw new Refusal('We could not find this batch.');
  return found;
}
