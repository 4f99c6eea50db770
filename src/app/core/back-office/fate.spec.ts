/*
 * Checks what is told of a change whose answer is lost, judged by the kind of error and by a list
 * read before and after, and how such a list is taken out of a reply. The changes here reject, and
 * the readings are handed out in order from an array, so each look uses one up.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { firstValueFrom, of, throwError, type Observable } from 'rxjs';
import { notYetText } from '../messages/display-alert-message-service';
import { listIn, LostChange, proven } from './fate';

interface Loan {
  id: number;
  amount: number;
}

const texts = { done: 'It is there.', 'not done': 'It is not there.', unknown: 'Nobody knows.' };
/**
 * A 500 counts as the back office's own word that it failed, so a list without the entry can prove
 * that nothing was done; a 504 leaves that open.
 */
const failed = new HttpErrorResponse({ status: 500 });
const lost = new HttpErrorResponse({ status: 504 });
const sent = { id: 8, amount: 50 };
const older = { id: 7, amount: 50 };

// The two readings are the lists before and after the change, undefined where none came. With loan
// 7 before and 7 and 8 after, 8 is new and has the amount, which proves the change even after a
// 500. Without a list before, the same loan proves nothing.
it.each<[string, unknown, (Loan[] | undefined)[], string]>([
  ['shows it', lost, [[], [sent]], texts.done],
  ['shows it though the back office failed', failed, [[older], [older, sent]], texts.done],
  ['showed the same before', lost, [[older], [older]], texts.unknown],
  ['shows another amount', lost, [[], [{ ...sent, amount: 60 }]], texts.unknown],
  ['lacks it, and it may be on its way', lost, [[], []], texts.unknown],
  ['lacks it after a failure', failed, [[older], [older]], texts['not done']],
  ['lacks it after a failure, and never came before', failed, [undefined, []], texts['not done']],
  ['shows it, and never came before', lost, [undefined, [sent]], texts.unknown],
  ['doesn’t come any more', failed, [[], undefined], texts.unknown],
])('when the list %s, a change without an answer says so', async (_, error, readings, text) => {
  const result = proven(() => Promise.reject(error), {
    entries: () => Promise.resolve(readings.shift()),
    key: ({ id }: Loan) => id,
    isIt: ({ amount }) => amount === sent.amount,
    texts,
  });
  const told = await result.then(
    (reply) => (reply as { recordUpdateStatus: string[] }).recordUpdateStatus[0],
    (error: LostChange) => error.message,
  );
  expect(told).toBe(text);
});

it('finds what had been on its way, and holds nobody up once they have looked', async () => {
  // Read in turn before the change, right after it and by two further looks, which still compare
  // with the first reading.
  const readings = [[], [], [], [sent]];
  const change = proven(() => Promise.reject(lost), {
    entries: () => Promise.resolve(readings.shift()),
    key: ({ id }: Loan) => id,
    isIt: () => true,
    texts: { ...texts, done: ({ id }) => `It is loan ${id}.` },
  });
  const first: LostChange = await change.catch((error) => error);
  expect(first.outcome).toBe('unanswered');
  // Nothing is read until this subscribes. The list came without the loan although the user asked,
  // so the outcome turns to `failed`, and the change may be sent again.
  const second: LostChange = await firstValueFrom(first.lookAgain!).catch((error) => error);
  expect([second.outcome, second.message]).toEqual(['failed', notYetText]);
  expect(await firstValueFrom(second.lookAgain!)).toEqual({
    recordUpdateStatus: ['It is loan 8.'],
    found: sent,
  });
});

const envelope = (responseBody: object) => of({ JSONOUT: { responseBody } });

// An empty list can show that an entry is missing, while undefined proves nothing, so the two must
// not be mixed up.
it.each<[string, number[] | undefined, Observable<unknown>]>([
  ['a list', [7], envelope({ orders: [7] })],
  ['a list with a gap', [7], envelope({ orders: [null, 7] })],
  ['an empty list', [], envelope({ orders: [] })],
  ['no list', undefined, envelope({})],
  ['a text', undefined, envelope({ orders: '' })],
  ['a refusal', undefined, envelope({ errorMessage: ['Out of order.'], orders: [8] })],
  ['an information', undefined, envelope({ responseInfo: 'Try later.', orders: [] })],
  ['nothing', undefined, of(null)],
  ['no answer', undefined, throwError(() => 'lost')],
])('reads %s as %o', async (_, list, reading) => {
  vi.spyOn(console, 'error').mockReturnValue();
  expect(await listIn(reading as Observable<{ orders?: number[] }>, 'orders')).toEqual(list);
});
