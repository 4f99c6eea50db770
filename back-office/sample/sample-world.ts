import { rights } from '../areas.ts';
import { sampleAccounts } from '../sign-in/sample-users.ts';
import { makeSamples, World } from '../world.ts';
import { headcounts, sampleClients } from './clients.ts';
import type { Employee } from '../model.ts';
import { hire } from './employees.ts';
import { hireForTheSeason } from './season.ts';

export interface SampleOptions {
  /** Another seed gives other sample people and figures. */
  seed?: number;
  today?: Date;
}

/** The sample provider: the same seed and day give the same world, sooner with another one as model. */
export function sampleWorld({ seed = 1, today = new Date() }: SampleOptions, model?: World): World {
  const world = new World({ seed, today, rights, model });
  world.clients = sampleClients();
  world.employees = world.clients.flatMap((client) =>
    Array.from({ length: headcounts[client.clientId] ?? 0 }, (_, index) =>
      hire(world, client, index + 1),
    ),
  );
  world.accounts = sampleAccounts(world);
  world.employees.push(...hireForTheSeason(world, world.client('1006')));
  const supervisors = world.accounts.filter(({ supervises }) => supervises);
  for (const { clientId } of world.clients) {
    appointLeaders(
      world.employees.filter((employee) => employee.clientId === clientId),
      supervisors.map(({ employeeIds }) => employeeIds[clientId]),
    );
  }
  for (const { employeeIds } of world.accounts.filter(({ unsupervised }) => unsupervised)) {
    for (const { clientId, employeeId, employment } of world.employees) {
      if (employeeIds[clientId] === employeeId) employment.supervisorId = '';
    }
  }
  packInTheSouth(world);
  makeSamples(world);
  return world;
}

/** In a department of its own, which has the name of the other one. */
function packInTheSouth({ clients: [{ departments }], employees }: World): void {
  const packing = departments.find(({ code }) => code === 'PACK')!;
  departments.push({ ...packing, code: 'PCKS', glSegmentCode1: '50' });
  for (const { employment } of employees) {
    if (employment.departmentCode === 'PACK' && employment.divisionCode === 'STH') {
      employment.departmentCode = 'PCKS';
    }
  }
}

/**
 * A supervisor or else the first of a department leads it, and the first of all leads these. Who has a
 * salary comes before who is paid by the hour.
 */
function appointLeaders(employees: Employee[], supervisorIds: string[]): void {
  const present = employees
    .filter(({ employment }) => employment.statusCode === 'A')
    .sort((a, b) => Number(isSalaried(b)) - Number(isSalaried(a)));
  const [first] = present;
  const supervisors = present.filter(({ employeeId }) => supervisorIds.includes(employeeId));
  const heads = Map.groupBy([...supervisors, ...present], departmentOf);
  for (const employee of employees) {
    const [head] = heads.get(departmentOf(employee)) ?? [first];
    const leader = employee === head ? first : head;
    employee.employment.supervisorId = employee === first ? '' : leader.employeeId;
  }
}

function isSalaried({ compensation }: Employee): boolean {
  return compensation.payMethodCode === 'S';
}

function departmentOf({ employment }: Employee): string {
  return employment.departmentCode;
}
