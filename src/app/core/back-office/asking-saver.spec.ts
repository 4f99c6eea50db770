/*
 * Checks that `askingSaver` sends only after the confirming button, reads the screen's data again
 * once whatever the outcome, and shows a success in the page's message but anything else in its
 * own. The dialog is replaced by a spy that answers at once.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { Dialog } from '../ui/dialog/dialog';
import { askingSaver } from './asking-saver';

const readAgain = vi.fn();
const question = { message: 'Delete it?', buttons: ['Confirm', 'Cancel'] } as const;

/**
 * An `undefined` answer stands for a dialog that was closed without a button.
 */
function asked(answer: 'Confirm' | 'Cancel' | undefined) {
  vi.useFakeTimers();
  // The mock is shared by all tests, so its calls have to be cleared before each count.
  readAgain.mockReset();
  vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue(answer);
  return TestBed.runInInjectionContext(() => askingSaver(readAgain));
}

afterEach(() => vi.useRealTimers());

it.each([
  ['a success', of({ successMsg: 'Deleted' }), undefined, 'Deleted'],
  ['a refusal', of({ errorMessage: ['In use'] }), 'In use', ''],
  [
    'a failure',
    throwError(() => new HttpErrorResponse({ status: 500 })),
    expect.stringContaining('went wrong'),
    '',
  ],
])('reads once after %s, and lets the page tell only a success', async (_, reply, own, told) => {
  const removing = asked('Confirm');
  await removing.ask(question, reply);
  // After a failure the saver itself has read already, and `ask` must not do it a second time;
  // after a success or a refusal it is up to `ask`.
  expect(readAgain).toHaveBeenCalledOnce();
  expect(removing.message()?.text).toEqual(own);
  expect(TestBed.inject(DisplayAlertMessageService).displayMessage()).toBe(told);
});

it.each(['Cancel', undefined] as const)('sends nothing after %s', async (answer) => {
  const removing = asked(answer);
  const send = vi.fn(() => of({}));
  // Only `subscribe` is needed to notice a sending, since an observable does nothing before that.
  await removing.ask(question, { subscribe: send } as never);
  expect(send).not.toHaveBeenCalled();
  expect(readAgain).not.toHaveBeenCalled();
});

it('lets the page tell also what needed no question', async () => {
  const adding = asked(undefined);
  // `send` goes past the dialog, so the answer given above is never used.
  await adding.send(of({ successMsg: 'Added' }));
  expect(adding.message()).toBeUndefined();
  expect(TestBed.inject(DisplayAlertMessageService).displayMessage()).toBe('Added');
});
