import { sampleAdvertisements } from '../dashboard/advertisements.ts';
import { sampleLedger } from '../ledger/sample-ledger.ts';
import { sampleRuns } from '../payroll/sample-runs.ts';
import { samplePublishedFiles } from '../reports/published-files.ts';
import { sampleAccounts } from '../sign-in/sample-users.ts';
import { World } from '../world.ts';
import { headcounts, sampleClients } from './clients.ts';
import { Dice } from './dice.ts';
import { hire } from './employees.ts';
import { hireForTheSeason } from './season.ts';

/** The sample provider: the same seed and day give the same world. */
export function sampleWorld({ seed = 1, today = new Date() }: { seed?: number; today?: Date }) {
  const dice = new Dice(seed);
  const world = new World(today);
  world.clients = sampleClients();
  world.employees = world.clients.flatMap((client) =>
    Array.from({ length: headcounts[client.clientId] ?? 0 }, (_, index) =>
      hire(dice, today, client, index + 1),
    ),
  );
  world.accounts = sampleAccounts(world, dice);
  world.employees.push(...hireForTheSeason(today, world.client('1006'), seed));
  const { clients, employees } = world;
  world.batches = sampleLedger(clients, employees, today, seed);
  world.payrollRuns = sampleRuns(world, seed);
  world.publishedFiles = samplePublishedFiles(clients, employees, world.batches, today);
  world.news = [
    {
      userType: 'C',
      title: 'Holiday payroll deadlines',
      text: 'Submit payrolls one business day earlier in weeks with a bank holiday.',
    },
    {
      userType: 'C',
      title: 'Open enrollment is coming',
      text: 'Review your benefit plans with us before your employees choose theirs.',
    },
    {
      userType: 'E',
      title: 'Go paperless',
      text: 'Read your pay statements and tax forms here instead of waiting for the mail.',
    },
  ];
  world.advertisements = sampleAdvertisements(today);
  return world;
}
