import type { Account, Client } from './model.ts';
import { envelope, Refusal, type Call, type Operation } from './operation.ts';
import type { World } from './world.ts';

/** Joined companies have one owner: the first of all their users. */
export function ownerOf(world: World, { group }: Client): Account {
  return world.accounts.find(
    ({ userType, clientIds }) => userType === 'C' && world.client(clientIds[0]).group === group,
  )!;
}

/** Refuses an employee's session. */
export function clientsOnly<Input = Record<string, string>>(
  answer: (call: Call<Input>) => object | Promise<object>,
): (call: Call<Input>) => object | Promise<object> {
  return (call) => {
    if (call.session.account.userType !== 'C') throw new Refusal('Only client users can do this.');
    return answer(call);
  };
}

/** `envelope` for what only client users may ask: an employee's session is refused. */
export function clientEnvelope<Input = Record<string, string>>(
  answer: (call: Call<Input>) => object | Promise<object>,
): Operation {
  return envelope<Input>(clientsOnly(answer));
}
