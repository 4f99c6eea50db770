/*
 * Checks which results offeredActions() fills for given types and a given refusal. The names of
 * the truthy ones are joined in the order of the returned object, so 'request estimate' also means
 * that neither warning nor message is set.
 */
import type { ReplyMessage } from '../../core/back-office/reply';
import type { RequestType } from './employee-compensation-pto-service';
import { offeredActions } from './time-off-actions';

const types = [{ ptoType: 'VAC' } as RequestType];
const refusal = (text: string): ReplyMessage => ({ type: 'warning', text });
const unled = 'Your record is missing reports to manager information.';

it.each([
  ['types to ask for', types, undefined, 'request estimate'],
  ['none, no right, or no answer yet', [], undefined, ''],
  ['no supervisor', [], refusal(unled), 'request warning'],
  ['another refusal', [], refusal('You have left.'), 'message'],
])('offers with %s', (_, types, message, offered) => {
  const actions = Object.entries(offeredActions(types, message));
  const found = actions.filter(([, value]) => value).map(([name]) => name);
  expect(found.join(' ')).toBe(offered);
});
