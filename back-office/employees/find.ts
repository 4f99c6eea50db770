import type { Client, Employee } from '../model.ts';
import { Refusal, type Call } from '../operation.ts';
import { samePerson } from '../sign-in/accounts.ts';
import type { Session, World } from '../world.ts';

/** Whom a call is about. */
export interface Named {
  employeeId: string;
  clientId: string;
}

/** The clients whose employees a client user may see: every one that the person has an account for. */
export function visibleClients(world: World, { account }: Session): Client[] {
  return samePerson(world, account, 'C').flatMap((user) =>
    user.clientIds.map((id) => world.client(id)),
  );
}

/** The employee that a call names, when the user may see them; employees see only themselves. */
export function employeeOf({
  input: { employeeId, clientId },
  world,
  session,
}: Call<{ employeeId?: string; clientId?: string }>): Employee {
  const { account } = session;
  const wantedClientId = clientId || session.clientId;
  const allowed =
    account.userType === 'E'
      ? account.employeeIds[wantedClientId] === employeeId
      : visibleClients(world, session).some((client) => client.clientId === wantedClientId);
  const employee = world.employees.find(
    (employee) => employee.clientId === wantedClientId && employee.employeeId === employeeId,
  );
  if (!allowed || !employee) throw new Refusal('We could not find this employee.');
  return employee;
}

export function fullName({ personal }: Employee): string {
  return `${personal.lastName}, ${personal.firstName}`;
}

/** A pay rate, in cents or in hundredths of them: "41.75", "41.7525". */
export function rateText(rate: number): string {
  return rate.toFixed(4).replace(/0{1,2}$/, '');
}

export function maskedSsn({ personal }: Pick<Employee, 'personal'>): string {
  return `XXX-XX-${personal.ssn.slice(-4)}`;
}

/** In the order of their names. */
export function peopleOf(world: World, { clientId }: Client): Employee[] {
  return world.employees
    .filter((employee) => employee.clientId === clientId)
    .sort((a, b) => fullName(a).localeCompare(fullName(b)));
}

export function activeAt(world: World, client: Client): Employee[] {
  return peopleOf(world, client).filter(({ employment }) => employment.statusCode === 'A');
}
