import type { EndpointKey } from '../src/app/core/back-office/endpoints.ts';
import { operations } from './areas.ts';
import type { Session, World } from './world.ts';

// The replies are read as the portal reads them: member by member.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Reply = any;

/**
 * For tests: asks as a client user of a company does, or in a session that the test has opened. What
 * stands in `always` goes with each question.
 */
export function asking(world: World, who: string | Session, always: object = {}) {
  const { token: sessionToken } = typeof who === 'string' ? sessionAt(world, who) : who;
  return async (key: EndpointKey, fields: object = {}): Promise<Reply> => {
    const body = JSON.stringify({ JSONIN: { sessionToken, ...always, ...fields } });
    const request = new Request('http://back-office', { method: 'POST', body });
    return (await (await operations[key]!(request, world)).json()).JSONOUT.responseBody;
  };
}

function sessionAt(world: World, clientId: string): Session {
  const account = world.accounts.find(
    ({ userType, clientIds }) => userType === 'C' && clientIds.includes(clientId),
  )!;
  return world.openSession(account, clientId);
}

/** The sum of the amounts in a column. */
export function total(rows: Reply[], name: string): string {
  const cents = rows.map((row) => Math.round(Number((row[name] ?? '').replaceAll(',', '')) * 100));
  return (cents.reduce((sum, amount) => sum + amount, 0) / 100).toFixed(2);
}
