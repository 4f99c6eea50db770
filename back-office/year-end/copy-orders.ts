/*
 * Takes and shows a client's order for the employer's W-2 copies. Both calls use the same map by
 * year, so an order that was submitted is what the next read returns.
 */
import { clientEnvelope } from '../client-users.ts';
import type { Client } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { keepEach } from '../world.ts';
import { stamp } from './stamp.ts';

interface Order {
  copyCode: string;
  updateDate: string;
  updateTime: string;
}

/** The employer's copies of the W-2s, by year. */
const orders = keepEach((_, __: Client) => new Map<number, Order>());

export const copyOrderOperations: Operations = {
  getW2OrderEmployerCopies: clientEnvelope<{ year: number }>(({ input, world, client }) => {
    const order = orders(world, client).get(input.year);
    return order
      ? { w2EmployerCopies: [order] }
      : { w2EmployerCopies: '', responseInfo: 'No copies have been ordered yet.' };
  }),

  submitW2OrderEmployerCopies: clientEnvelope<{ year: number; copyCode: number }>((call) => {
    const { input, world, client } = call;
    const ofClient = orders(world, client);
    // One order a year: the first one stays, and a second can't replace it.
    if (ofClient.has(input.year)) throw new Refusal('Copies were ordered already.');
    // `includes` compares strictly, so the number 2 passes and the text "2" doesn't. The order
    // then keeps it as text.
    if (![1, 2, 3].includes(input.copyCode)) throw new Refusal('Please select your choice.');
    ofClient.set(input.year, { copyCode: `${input.copyCode}`, ...stamp(world) });
    return { recordUpdateStatus: ['Your order has been submitted.'] };
  }),
};
