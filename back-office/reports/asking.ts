import type { EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import { operations } from '../areas.ts';
import type { World } from '../world.ts';

// The replies are read as the portal reads them: member by member.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Reply = any;

/** For tests: asks as a client user of a company does. */
export function asking(world: World, clientId: string) {
  const account = world.accounts.find(
    ({ userType, clientIds }) => userType === 'C' && clientIds.includes(clientId),
  )!;
  const { token: sessionToken } = world.openSession(account, clientId);
  return async (key: EndpointKey, fields: object = {}): Promise<Reply> => {
    const body = JSON.stringify({ JSONIN: { sessionToken, ...fields } });
    const request = new Request('http://back-office', { method: 'POST', body });
    return (await (await operations[key]!(request, world)).json()).JSONOUT.responseBody;
  };
}

/** The sum of the amounts in a column. */
export function total(rows: Reply[], name: string): string {
  const cents = rows.map((row) => Math.round(Number((row[name] ?? '').replaceAll(',', '')) * 100));
  return (cents.reduce((sum, amount) => sum + amount, 0) / 100).toFixed(2);
}
