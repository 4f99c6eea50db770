import { employeeOf, peopleOf, visibleClients } from '../employees/find.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { paymentsBetween, type Payment } from '../ledger/payments.ts';
import type { Employee } from '../model.ts';
import type { Call } from '../operation.ts';

/** What tells whom a report is about: the whole client, all clients of the user, or one employee. */
export interface About {
  clientJoin?: boolean;
  clientId?: string;
  employeeId?: string;
}

export interface Dates {
  dateStart: string;
  dateEnd: string;
}

/** In the order of their names, client by client. */
export function peopleAsked(call: Call<About>): Employee[] {
  const { input, world, session, client } = call;
  if (input.employeeId) return [employeeOf(call)];
  const clients = input.clientJoin ? visibleClients(world, session) : [client];
  return clients.flatMap((client) => peopleOf(world, client));
}

/** The same people with what they were paid between two days; without those who weren't. */
export function paidToEach(call: Call<About & Dates>): [Employee, Payment[]][] {
  const { world, input } = call;
  const people = peopleAsked(call);
  const payments = [...new Set(people.map(({ clientId }) => clientId))].flatMap((clientId) =>
    paymentsBetween(clientBatches(world, world.client(clientId)), input.dateStart, input.dateEnd),
  );
  const paid = Map.groupBy(payments, ({ voucher }) => voucher.employee);
  return people.flatMap((employee): [Employee, Payment[]][] => {
    const own = paid.get(employee);
    return own ? [[employee, own]] : [];
  });
}
