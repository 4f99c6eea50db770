import { HttpErrorResponse } from '@angular/common/http';
import {
  createEnvironmentInjector,
  EnvironmentInjector,
  runInInjectionContext,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Observable, of, Subject, throwError } from 'rxjs';
import { defaultText } from '../messages/display-alert-message-service';
import { AuthService } from '../session/auth-service';
import { saver } from './save';

describe('saver', () => {
  const readAgain = vi.fn();
  let screen: EnvironmentInjector;
  let saving: ReturnType<typeof saver>;

  beforeEach(() => {
    readAgain.mockReset();
    screen = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    saving = runInInjectionContext(screen, () => saver(readAgain));
  });

  it('sends one change at a time, however fast the calls', async () => {
    const reply = new Subject<object>();
    const sent = vi.fn();
    const change = new Observable((subscriber) => {
      sent();
      return reply.subscribe(subscriber);
    });
    const answers = [saving.send(change), saving.send(change)];
    expect(saving.isSaving()).toBe(true);
    reply.next({ successMsg: 'Done' });
    expect(await Promise.all(answers)).toEqual([
      { text: 'Done', data: { successMsg: 'Done' } },
      undefined,
    ]);
    expect(sent).toHaveBeenCalledOnce();
    expect(saving.isSaving()).toBe(false);
  });

  const envelope = (responseBody: object) => ({ JSONOUT: { responseBody } });

  it.each([
    ['saved', 'Added', envelope({ recordUpdateStatus: ['Added'], responseInfo: 'x' })],
    ['information', 'Pending', envelope({ responseInfo: 'Pending' })],
    [
      'refused',
      'No date\nNo right',
      envelope({ errorMessage: ['No date', 'No right', 'No date'] }),
    ],
    ['refused', 'No right', { d: { errors: [{ description: 'No right' }] } }],
    ['refused', 'No right', { Errors: ['No right'] }],
    ['refused', 'No right', { errorMsg: 'No right' }],
    ['refused', 'No right', { errorMessage: [{ message: 'No right' }] }],
    ['refused', defaultText, { success: false, errors: [] }],
  ])('reads %s, "%s"', async (outcome, text, reply) => {
    const saved = await saving.send(of(reply));
    expect(!!saved).toBe(outcome === 'saved');
    expect(saving.message()).toMatchObject({ outcome, text });
    expect(readAgain).not.toHaveBeenCalled();
  });

  it.each([
    ['failed', { status: 500 }],
    ['failed', { status: 0 }],
    ['unanswered', { status: 0, error: new Event('error') }],
    ['unanswered', { status: 504 }],
    ['unanswered', { status: 200 }],
  ])('reads the record again before the next change when one is %s: %o', async (outcome, error) => {
    const reading = new Subject<void>();
    readAgain.mockReturnValue(firstValueFrom(reading));
    const answer = saving.send(throwError(() => new HttpErrorResponse(error)));
    await vi.waitFor(() => expect(readAgain).toHaveBeenCalledOnce());
    expect(saving.isSaving()).toBe(true);
    reading.next();
    expect(await answer).toBeUndefined();
    expect(saving.isSaving()).toBe(false);
    expect(saving.message()?.outcome).toBe(outcome);
  });

  it.each([
    ['a closed screen', () => screen.destroy()],
    ['a former company', () => TestBed.inject(AuthService).cachesDropped.next()],
  ])('drops the reply for %s', async (_, leave) => {
    const reply = new Subject<object>();
    const answer = saving.send(reply);
    leave();
    reply.next({ successMsg: 'Done' });
    expect(await answer).toBeUndefined();
    expect(saving.message()).toBeUndefined();
    expect(saving.isSaving()).toBe(false);
  });
});
