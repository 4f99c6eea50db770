/*
 * Tests how a raw reply becomes data, a message or a reason, first through `replyTo` and then
 * through plain functions. The signal tests hold requests open as subjects, or swap the answer
 * between reloads. What they check follows one path: `bodyOf` unwraps and thins out the reply,
 * `messageOf` looks for a refusal or an information, and `dataOf` decides whether the body may be
 * shown.
 */
import {
  createEnvironmentInjector,
  EnvironmentInjector,
  linkedSignal,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';
import { defaultText } from '../messages/display-alert-message-service';
import type { Envelope } from './back-office';
import { readFormReply } from './form-reply';
import { bodyOf, dataOf, deletionRefusal, messageOf, replyTo } from './reply';
import { Sending } from './sending';

it('answers the latest question with data, or with why there is none', async () => {
  const replies: Record<string, Subject<Envelope<{ rows?: number[]; note?: string }>>> = {};
  const question = signal<string | undefined>(undefined);
  const ask = (name: string) => (replies[name] = new Subject());
  const reply = TestBed.runInInjectionContext(() => replyTo(question, ask));
  const draft = reply.draft((data) => ({ row: data?.rows?.[0], notes: [data?.note] }));
  const settle = () => new Promise((done) => setTimeout(done));
  const shown = async () => {
    // The tick starts the request that a changed question or a reload calls for; the timeout lets
    // promises settle before anything is read.
    TestBed.tick();
    await settle();
    return [reply.isLoading(), reply.data()?.rows, reply.message()?.text];
  };
  const answer = (name: string, responseBody: object) =>
    replies[name].next({ JSONOUT: { responseBody } });

  expect(await shown()).toEqual([false, undefined, undefined]);
  question.set('first');
  expect(await shown()).toEqual([true, undefined, undefined]);
  question.set('second');
  await shown();
  answer('second', { rows: [2], note: 'old' });
  answer('first', { rows: [1] });
  expect(await shown()).toEqual([false, [2], undefined]);

  expect(draft()).toEqual({ row: 2, notes: ['old'] });
  // Only `row` counts as changed by the user, since `notes` equals what was read; that decides
  // which of the two a later answer renews.
  draft.set({ row: undefined, notes: ['old'] });
  reply.reload();
  await shown();
  answer('second', { errorMessage: ['Not now'] });
  expect(await shown()).toEqual([false, undefined, 'Not now']);
  reply.reload();
  await shown();
  answer('second', { rows: [3], note: 'new' });
  expect(await shown()).toEqual([false, [3], undefined]);
  // The refusal in between left `known` at the last data of this question. So `rows: [3]` doesn't
  // overwrite the emptied `row`, while `notes` follows from 'old' to 'new'.
  expect(draft()).toEqual({ row: undefined, notes: ['new'] });

  question.set('refused');
  await shown();
  answer('refused', { errorMessage: ['No right'], responseInfo: 'x', rows: [3] });
  expect(await shown()).toEqual([false, undefined, 'No right']);
  // For another question `known` forgets the former data, and the refusal hides `rows: [3]`, so
  // the model is read from undefined.
  expect(draft()).toEqual({ row: undefined, notes: [undefined] });

  question.set('failed');
  await shown();
  replies['failed'].error(new Error('500'));
  expect(await shown()).toEqual([false, undefined, defaultText]);
});

it('reads once more for a change that was on its way or came meanwhile, and not after the end', async () => {
  const screen = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const end = TestBed.inject(Sending).begin();
  const requests: Subject<object>[] = [];
  const reply = runInInjectionContext(screen, () =>
    replyTo(
      () => true,
      () => (requests[requests.length] = new Subject()),
    ),
  );
  TestBed.tick();
  requests[0].next({ state: 'old' });
  requests[0].complete();
  await vi.waitFor(() => expect(reply.data()).toEqual({ state: 'old' }));
  expect(requests.length).toBe(1);
  // The reading began while a change was under way, so the end of that change brings a second
  // request that nobody asked for.
  end();
  await vi.waitFor(() => expect(requests.length).toBe(2));
  requests[1].next({ state: 'new' });
  expect(reply.data()).toEqual({ state: 'new' });

  // The second `reload` finds the first still loading and sets the present body before it asks,
  // which drops `requests[2]`. Its answer is ignored below, and `requests[3]` counts.
  for (let i = 0; i < 2; i++) {
    reply.reload();
    TestBed.tick();
  }
  requests[2].next({ state: 'read too early' });
  expect([reply.isLoading(), reply.data()]).toEqual([true, { state: 'new' }]);
  requests[3].next({ state: 'newest' });
  await vi.waitFor(() => expect(reply.data()).toEqual({ state: 'newest' }));
  screen.destroy();
  await reply.reload();
  expect(requests.length).toBe(4);
});

it('keeps what was chosen when the same data come again, and tells a refusal that does', async () => {
  let answer: object = { rows: [1] };
  const reply = TestBed.runInInjectionContext(() =>
    replyTo(
      () => true,
      () => of(answer),
    ),
  );
  const chosen = TestBed.runInInjectionContext(() => linkedSignal(() => reply.data()));
  await reply.reload();
  chosen.set({ rows: [2] });
  answer = { rows: [1] };
  // The answer is a new object with equal content, which `isSameData` takes for no change, so the
  // linked signal keeps the choice.
  await reply.reload();
  expect(chosen()).toEqual({ rows: [2] });
  answer = { errorMessage: ['Not now'] };
  await reply.reload();
  const first = reply.message();
  answer = { errorMessage: ['Not now'] };
  await reply.reload();
  expect(reply.message()).not.toBe(first);
  answer = new Blob(['a']);
  await reply.reload();
  answer = new Blob(['b']);
  await reply.reload();
  // Both blobs would turn into the same JSON, so `isSameData` tells them apart by identity.
  expect(reply.data()).toBe(answer);
});

// Only lists and records at the top level count, and only by what is truthy inside: `rate: 5` is
// enough, whereas `share: 0`, an empty name and the plain text `recordChecksum: '7'` are not.
it.each([
  [true, { responseInfo: 'Rates change on Monday', rates: [{ code: '', rate: 5 }] }],
  [true, { responseInfo: 'Rates change on Monday', plan: { name: 'A' } }],
  [false, { responseInfo: 'None yet', rates: [] }],
  [false, { responseInfo: ['None yet'], recordChecksum: '7', plan: { name: '', share: 0 } }],
  [false, { errorMessage: ['No right'], rates: [{ rate: 5 }] }],
])('shows data beside an information that comes with them: %s for %j', (isShown, body) =>
  expect(dataOf(body)).toBe(isShown ? body : undefined),
);

// A default in destructuring stands in for undefined only, so null has to be removed; the empty
// text is kept.
it('takes a list that is null for missing', () => {
  const { rows = [], note } = bodyOf<{ rows?: number[]; note: string }>({ rows: null!, note: '' });
  expect([rows, note]).toEqual([[], '']);
});

// In the second case null is left out first, so the empty list is all that came, and it stays for
// `emptyRefuses` to find.
it.each([
  [{ errorMessage: [], rows: [] }, { rows: [] }],
  [{ errorMessage: [], rows: null }, { errorMessage: [] }],
  [{ errorMessage: [] }, { errorMessage: [] }],
  [
    { errorMessage: ['Not now'], rows: [] },
    { errorMessage: ['Not now'], rows: [] },
  ],
])('takes an empty list of errors for a refusal only when nothing else came: %j', (body, read) =>
  expect(bodyOf(body)).toEqual(read),
);

it('reads why an older call was refused from the envelope inside its reply', () => {
  const messageIn = (reply: object) =>
    messageOf(readFormReply(`<string>${JSON.stringify(reply)}</string>`));
  const inside = (responseBody: object) => JSON.stringify({ JSONOUT: { responseBody } });
  const refused = { Success: false, rwsResponse: inside({ errorMessage: ['Not now'] }) };
  expect(messageIn(refused)?.text).toBe('Not now');
  expect(messageIn({ rwsResponse: inside({ responseInfo: 'None yet' }) })?.type).toBe('info');
  expect(messageIn({ Success: false, rwsResponse: 'unreadable' })?.text).toBe(defaultText);
});

// Without `Success: true` even a reply that says nothing counts as refused, as `{}` shows with the
// default text.
it.each<[object, string]>([
  [{ Success: true }, ''],
  [{}, defaultText],
  [{ errorMessage: ['It is in use.'] }, 'It is in use.'],
  [{ responseInfo: 'It is kept for a year.' }, 'It is kept for a year.'],
])('takes for a deletion only what the back office calls one: %j', (reply, refusal) =>
  expect(deletionRefusal(reply)).toBe(refusal),
);
