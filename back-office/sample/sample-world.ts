import { rights } from '../areas.ts';
import { sampleAccounts } from '../sign-in/sample-users.ts';
import { makeSamples, World } from '../world.ts';
import { headcounts, sampleClients } from './clients.ts';
import { hire } from './employees.ts';
import { hireForTheSeason } from './season.ts';

/** The sample provider: the same seed and day give the same world. */
export function sampleWorld({ seed = 1, today = new Date() }: { seed?: number; today?: Date }) {
  const world = new World({ seed, today, rights });
  world.clients = sampleClients();
  world.employees = world.clients.flatMap((client) =>
    Array.from({ length: headcounts[client.clientId] ?? 0 }, (_, index) =>
      hire(world, client, index + 1),
    ),
  );
  world.accounts = sampleAccounts(world);
  world.employees.push(...hireForTheSeason(world, world.client('1006')));
  makeSamples(world);
  return world;
}
