import { sampleAccounts } from '../sign-in/sample-users.ts';
import { World } from '../world.ts';

/** The sample provider: the same seed and day give the same world. */
export function sampleWorld({ today = new Date() }: { seed?: number; today?: Date } = {}): World {
  const world = new World(today);
  world.clients = [
    {
      clientId: '1001',
      dbaName: 'Bluebird Bakeries',
      legalName: 'Bluebird Bakeries, Inc.',
      type: 'PEO',
      inOnboarding: false,
    },
    {
      clientId: '1005',
      dbaName: 'Fernhill Nursery',
      legalName: 'Fernhill Nursery LLC',
      type: 'PEO',
      inOnboarding: true,
    },
  ];
  world.accounts = sampleAccounts();
  return world;
}
