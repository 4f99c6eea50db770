/*
 * Checks that a sequence goes on after a lost answer, but sends nothing more once its company or
 * the application is gone. Subjects take the place of calls: `observed` tells whether one was
 * sent, and the test chooses when it is answered. A sequence that is cut off completes without a
 * value, so `firstValueFrom` falls back to 'left'.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject, throwError } from 'rxjs';
import { AuthService } from '../session/auth-service';
import type { ReplyMessage } from './reply';
import { Sending } from './sending';
import { Sequences, type Answered } from './sequences';

type Answer = (reply: Subject<object>) => void;

// After the name: the first answer, whether the company is left before it comes, the result, and
// whether the second call is sent.
it.each<[string, Answer, boolean, string, boolean]>([
  ['goes on after its answer', (reply) => reply.next({ d: 'case 7' }), false, 'case 7 sent', true],
  ['learns of a lost answer', (reply) => reply.error('lost'), false, 'lost sent', true],
  ['stops once its company is left', (reply) => reply.next({ d: 'case 7' }), true, 'left', false],
  ['stops there after a lost answer too', (reply) => reply.error('lost'), true, 'left', false],
])('%s', async (_, answer, isLeft, end, isSent) => {
  const [first, second] = [new Subject<object>(), new Subject<string>()];
  const steps = vi.fn();
  const result = firstValueFrom(
    TestBed.inject(Sequences).of(async (answered) => {
      // A lost answer goes on as the text 'lost'. Once the company is left, `answered` never
      // settles, so `steps` isn't reached either way.
      const found = await answered(first).catch((error: string) => error);
      steps(found);
      return `${found} ${await answered(second)}`;
    }),
    { defaultValue: 'left' },
  );
  const { changes } = TestBed.inject(Sending);
  expect(changes.size).toBe(1);
  // The change counts from the subscription on, but `answered` first awaits its own check, so the
  // call goes out a little later.
  await vi.waitFor(() => expect(first.observed).toBe(true));
  if (isLeft) TestBed.inject(AuthService).cachesDropped.next();
  // A write that was begun isn't called off.
  expect(first.observed).toBe(true);
  answer(first);
  if (isSent) await vi.waitFor(() => expect(second.observed).toBe(true));
  second.next('sent');
  expect(await result).toBe(end);
  expect(steps).toHaveBeenCalledTimes(isSent ? 1 : 0);
  expect(changes.size).toBe(0);
});

it('sends nothing for the next company after a step of its own', async () => {
  const drawing = new Subject<void>();
  const upload = new Subject<object>();
  const result = firstValueFrom(
    TestBed.inject(Sequences).of(async (answered) => {
      await firstValueFrom(drawing);
      return answered(upload);
    }),
    { defaultValue: 'left' },
  );
  TestBed.inject(AuthService).cachesDropped.next();
  // The steps run on after their observable has ended; only `answered` holds them back.
  drawing.next();
  expect(await result).toBe('left');
  await new Promise((resolve) => setTimeout(resolve));
  expect(upload.observed).toBe(false);
});

it.each([
  ['for the next company', () => TestBed.inject(AuthService).cachesDropped.next()],
  ['after the application', () => TestBed.resetTestingModule()],
])('sends nothing %s once it has ended', async (_, leave) => {
  let later!: Answered;
  await firstValueFrom(TestBed.inject(Sequences).of(async (answered) => (later = answered)));
  leave();
  const upload = new Subject<object>();
  // Not awaited, as this promise never settles.
  later(upload);
  await new Promise((resolve) => setTimeout(resolve));
  expect(upload.observed).toBe(false);
});

// 'info' counts as an empty list: the places go from none to [1], which proves the change. With
// 'warning' the list before the change is unknown, so the entry found later proves nothing.
it.each([
  ['info', 'saved'],
  ['warning', 'unknown'],
] as const)('finds a first entry whose answer was lost beside "%s": %s', async (type, outcome) => {
  let entries = 0;
  const message = signal<ReplyMessage | undefined>({ type, text: 'None' });
  const reload = async () => {
    entries = 1;
    message.set(undefined);
  };
  const lost = throwError(() => new HttpErrorResponse({ status: 504 }));
  const reply = TestBed.inject(Sequences).added(lost, { message, reload }, () => entries);
  const told = await firstValueFrom(reply).then(
    () => 'saved',
    () => 'unknown',
  );
  expect(told).toBe(outcome);
});
