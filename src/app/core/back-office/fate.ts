import { firstValueFrom, from, type ObservableInput } from 'rxjs';
import type { ReplyMessages } from './back-office';
import { bodyOf, messageOf, type BodyOf } from './reply';

/** What became of a change whose answer was lost; `unknown` when nobody can tell. */
export type Fate = 'done' | 'not done' | 'unknown';

/** What a `saver` tells of a lost change: it was not made, or nobody knows. */
export class LostChange extends Error {
  constructor(
    text: string,
    readonly outcome: 'failed' | 'unanswered',
  ) {
    super(text);
  }
}

type Body<Reply> = NonNullable<BodyOf<Reply>>;

/**
 * Looks for a change whose answer was lost in a list that shows it. Only a list that came can tell: a
 * refusal, an information and a reply without the list prove nothing.
 *
 *     this.sequences.of((answered) =>
 *       answered(this.orders.send(order)).catch(async () => {
 *         const orders = answered(this.orders.getAll());
 *         const { fate } = await fateIn(orders, 'orders', (orders) => orders.some(isSent));
 *         return replyFor(fate, texts);
 *       }),
 *     );
 */
export async function fateIn<Reply, Member extends keyof Body<Reply>, Found>(
  reading: ObservableInput<Reply>,
  member: Member,
  find: (list: Extract<Body<Reply>[Member], readonly unknown[]>) => Found,
): Promise<{ fate: Fate; found?: Found }> {
  try {
    const body = bodyOf(await firstValueFrom(from(reading))) as Body<Reply> | undefined;
    const list = messageOf(body) ? undefined : body?.[member];
    if (!Array.isArray(list)) return { fate: 'unknown' };
    const found = find(list as never);
    return found ? { fate: 'done', found } : { fate: 'not done' };
  } catch (error) {
    console.error(error);
    return { fate: 'unknown' };
  }
}

/** Takes the place of the lost answer, so that the user hears which of the three it is. */
export function replyFor(fate: Fate, texts: Record<Fate, string>): ReplyMessages {
  const text = texts[fate];
  if (fate === 'done') return { recordUpdateStatus: [text] };
  throw new LostChange(text, fate === 'unknown' ? 'unanswered' : 'failed');
}
