/*
 * Lets a change fail with status 504 and checks whether `added` can still tell its fate from the
 * list, which holds the new entry once it is read again.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, throwError } from 'rxjs';
import { added } from './added';
import type { ReplyMessage } from './reply';
import { Sequences } from './sequences';

it.each([
  ['info', 'saved'],
  ['warning', 'unknown'],
] as const)('finds a first entry whose answer was lost beside "%s": %s', async (type, outcome) => {
  let entries = 0;
  const message = signal<ReplyMessage | undefined>({ type, text: 'None' });
  // Both cases end alike, so the reading before the change decides: "info" counts as 0 entries,
  // "warning" as unknown, and then the one entry found later proves nothing.
  const reload = async () => {
    entries = 1;
    message.set(undefined);
  };
  const lost = throwError(() => new HttpErrorResponse({ status: 504 }));
  const reply = added(TestBed.inject(Sequences), lost, { message, reload }, () => entries);
  const told = await firstValueFrom(reply).then(
    () => 'saved',
    () => 'unknown',
  );
  expect(told).toBe(outcome);
});
