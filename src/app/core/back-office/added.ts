import { defaultIfEmpty, filter, type Observable } from 'rxjs';
import { defaultText } from '../messages/display-alert-message-service';
import { proven } from './fate';
import type { replyTo } from './reply';
import type { Sequences } from './sequences';

/**
 * Adds an entry to a list that the screen has read. Without an answer, the list is read again and tells
 * whether the entry is there; `isThere` gives nothing where that is open, and where others may add the same
 * one, how many there are.
 *
 *     added(this.sequences, this.service.add(code), this.codes, () => this.hasCode(code))
 */
export function added(
  sequences: Sequences,
  change: Observable<unknown>,
  list: Pick<ReturnType<typeof replyTo>, 'reload' | 'message'>,
  isThere: () => boolean | number | undefined,
): Observable<object> {
  let isSent = false;
  const entries = async () => {
    if (isSent) await list.reload();
    const found = isThere();
    // An information in place of the list tells that nothing is there.
    if (list.message()?.type === 'warning' || found === undefined) return undefined;
    return Array.from({ length: Number(found) }, (_, at) => at + 1);
  };
  const reply = sequences.of((answered) => {
    const send = () => {
      isSent = true;
      // The user may call it off.
      return answered((change as Observable<object>).pipe(defaultIfEmpty({ isCalledOff: true })));
    };
    return proven(send, {
      entries,
      key: (place) => place,
      isIt: () => true,
      texts: { done: 'Your change has been saved.', 'not done': defaultText },
    });
  });
  return reply.pipe(filter((body) => !('isCalledOff' in body)));
}
