/*
 * Tests `saver` from the press to what the user is told, with observables as changes and an
 * injector that is destroyed to close the screen. A change may look first; then it is announced to
 * `Sending`, sent, and its reply or error becomes the saver's message. After a failure the record
 * is read again before the next change may start. Once the screen or the company was left, the
 * saver itself stays silent, and only the global message may still tell what went wrong.
 */
import { HttpErrorResponse } from '@angular/common/http';
import {
  createEnvironmentInjector,
  EnvironmentInjector,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { defer, firstValueFrom, Observable, of, Subject, throwError } from 'rxjs';
import {
  defaultText,
  DisplayAlertMessageService,
  notSentText,
  unansweredText,
} from '../messages/display-alert-message-service';
import { pageTitle } from '../page/page-title';
import { AuthService } from '../session/auth-service';
import { Entries } from '../ui/field/entries';
import { saver } from './save';
import { Sending } from './sending';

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
    // The first call marks itself as running and subscribes before it gives control back, so the
    // second sends nothing and the plain subject loses no value.
    const answers = [saving.send(change), saving.send(change)];
    expect(saving.isSaving()).toBe(true);
    reply.next({ successMsg: 'Done' });
    expect(await Promise.all(answers)).toEqual([
      { type: 'success', text: 'Done', data: { successMsg: 'Done' } },
      undefined,
    ]);
    expect(sent).toHaveBeenCalledOnce();
    expect(saving.isSaving()).toBe(false);
  });

  const envelope = (responseBody: object) => ({ JSONOUT: { responseBody } });

  // Refusals are looked for first, so `errorMessage: ['']` refuses even beside 'Added', with the
  // default text. An empty list refuses nothing here, a status goes before an information, and a
  // text given twice is told once.
  it.each([
    ['saved', 'Added', envelope({ recordUpdateStatus: ['Added'], responseInfo: 'x' })],
    ['saved', 'Pending', envelope({ responseInfo: 'Pending' })],
    ['refused', defaultText, envelope({ errorMessage: [''], recordUpdateStatus: ['Added'] })],
    ['saved', 'Added', envelope({ errorMessage: [], recordUpdateStatus: ['Added'] })],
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

  // Status 0 appears twice: only with an event as its error does the change count as unanswered.
  // Angular reports status 200 as an error when the body couldn't be parsed.
  it.each([
    ['failed', { status: 500 }],
    ['failed', { status: 0 }],
    ['unanswered', { status: 0, error: new Event('error') }],
    ['unanswered', { status: 504 }],
    ['unanswered', { status: 200 }],
  ])('reads the record again before the next change when one is %s: %o', async (outcome, error) => {
    // `send` waits for this promise, so the saver stays busy until the record was read, and no
    // change starts from old data.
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

  const screenCloses = () => screen.destroy();
  const companyChanges = () => TestBed.inject(AuthService).cachesDropped.next();
  const refusal = { errorMessage: ['No right'] };

  // The last column is what the global message tells, '' for nothing. In the last case the
  // destroyed saver no longer hears `cachesDropped`; comparing the company noted at the press with
  // the present one keeps it silent.
  it.each([
    ['saved, once its screen has closed', screenCloses, { successMsg: 'Done' }, ''],
    ['refused, once its screen has closed', screenCloses, refusal, 'No right'],
    ['lost, once its screen has closed', screenCloses, undefined, unansweredText],
    ['refused, in the next company', companyChanges, refusal, ''],
    ['refused, in the next company', () => (screenCloses(), companyChanges()), refusal, ''],
  ])('tells of a change that is %s, only where it was sent', async (_, leave, answer, told) => {
    const alert = TestBed.inject(DisplayAlertMessageService);
    alert.addDisplay(() => true);
    const { changes } = TestBed.inject(Sending);
    const heading = signal('Lee, Jo');
    runInInjectionContext(screen, () => pageTitle(() => 'Employee', heading));
    TestBed.tick();
    const reply = new Subject<object>();
    const saved = saving.send(reply);
    expect(changes.size).toBe(1);
    // The subject was noted when the change was sent, so the message must still name 'Lee, Jo'.
    heading.set('Diaz, Abe');
    leave();
    expect([saving.isSaving(), saving.message()]).toEqual([false, undefined]);
    if (answer) reply.next(answer);
    else reply.error(new HttpErrorResponse({ status: 504 }));
    expect(await saved).toBeUndefined();
    expect(saving.message()).toBeUndefined();
    expect(changes.size).toBe(0);
    expect(alert.displayMessage()).toBe(
      told && `About the change that was being saved when you left:\nLee, Jo: ${told}`,
    );
  });

  const settled = () => new Promise((resolve) => setTimeout(resolve));

  it('rests from the press on while it looks first, and sends nothing where that says so', async () => {
    const { changes } = TestBed.inject(Sending);
    const sent = vi.fn(() => of({}));
    // The first round finds a change, the second has nothing to send. `sent` counts over both,
    // hence 0 and then 1 during the look.
    for (const found of [defer(sent), undefined]) {
      const look = new Subject<typeof found>();
      const answer = saving.send(() => firstValueFrom(look));
      // Ignored, since the look already counts as running.
      saving.send(defer(sent));
      await settled();
      expect([saving.isSaving(), sent.mock.calls.length]).toEqual([true, found ? 0 : 1]);
      // What is read would else wait for itself.
      expect(changes.size).toBe(0);
      look.next(found);
      expect(!!(await answer)).toBe(!!found);
      expect([saving.isSaving(), saving.message()]).toEqual([false, undefined]);
    }
    expect(sent).toHaveBeenCalledOnce();
  });

  it.each([
    ['says that nothing was saved', screenCloses, notSentText],
    ['says nothing to another company', () => (screenCloses(), companyChanges()), ''],
  ])('sends nothing once its screen was left during the look, and %s', async (_, leave, told) => {
    const alert = TestBed.inject(DisplayAlertMessageService);
    alert.addDisplay(() => true);
    const sent = vi.fn(() => of({}));
    const look = new Subject<Observable<object>>();
    const answer = saving.send(() => firstValueFrom(look));
    leave();
    // Leaving is checked once the look is over, before the change it found is subscribed to.
    look.next(defer(sent));
    expect(await answer).toBeUndefined();
    expect(sent).not.toHaveBeenCalled();
    // Any text contains '', so for the other company the next line does the checking.
    expect(alert.displayMessage()).toContain(told);
    expect(alert.showMessage()).toBe(!!told);
  });

  it('sends nothing while an entry cannot be read, unless nothing typed is sent', () => {
    vi.spyOn(TestBed.inject(Entries), 'leadToUnreadable').mockReturnValue(true);
    const sent = vi.fn(() => of({}));
    // The order matters, as `sent` is shared: the typed round must leave it at 0, and the other
    // brings it to 1.
    for (const isTyped of [true, false]) {
      const { send } = runInInjectionContext(screen, () => saver(readAgain, { isTyped }));
      send(defer(sent));
      expect(sent).toHaveBeenCalledTimes(isTyped ? 0 : 1);
    }
  });

  it('takes away what the page says of a former change, not the offer to read a list again', () => {
    const alert = TestBed.inject(DisplayAlertMessageService);
    alert.setGlobalMessage(true, 'warning', 'No right');
    saving.send(of({}));
    expect(alert.showMessage()).toBe(false);
    alert.showFailure(() => undefined);
    // A new saver is needed: the former change wasn't awaited, so `saving` would return before it
    // gets to the global message. This one finds a retry on offer and leaves the message alone.
    runInInjectionContext(screen, () => saver()).send(of({}));
    expect(alert.showMessage()).toBe(true);
  });
});
