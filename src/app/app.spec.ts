/*
 * Checks when the root component opens the session warning and when it holds it back. The dialog
 * is replaced by a spy, while the timer service and the recognition of typing are the real ones.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { App } from './app';
import { SessionTimeoutService } from './core/session/session-timeout-service';
import { Dialog, DialogHandle } from './core/ui/dialog/dialog';

function create(): App {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      provideTranslateService(),
    ],
  });
  return TestBed.createComponent(App).componentInstance;
}

it('warns an idle user, but not one who types, or came back while the dialog was loading', async () => {
  const app = create();
  const open = vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue(new DialogHandle());
  const opening = app.openSessionTimeoutModal();
  // The call above has run up to its first `await`, so the warning is pending but its code isn't
  // loaded yet.
  TestBed.inject(SessionTimeoutService).stopTimer();
  await opening;
  expect(open).not.toHaveBeenCalled();

  // A program keeps the computer awake, and something lies on the keyboard.
  for (const init of [{ key: 'Shift' }, { key: 'F15' }, { key: '8', repeat: true }]) {
    // None of these counts as typing: a modifier, a function key, and a key that repeats because
    // it is held down.
    window.dispatchEvent(new KeyboardEvent('keydown', init));
  }
  await app.openSessionTimeoutModal();
  expect(open).toHaveBeenCalledOnce();

  const extend = vi.spyOn(TestBed.inject(SessionTimeoutService), 'extendSession');
  window.dispatchEvent(new KeyboardEvent('keydown', { key: '8' }));
  await app.openSessionTimeoutModal();
  // Still the one call from before: a fresh "8" extends the session instead.
  expect(open).toHaveBeenCalledOnce();
  expect(extend).toHaveBeenCalledOnce();
});
