/*
 * Runs the e-mail validation dialog against a fake clock and a fake HTTP backend, with a stub in
 * place of the dialog handle. The helpers click a button by its label, answer the request that
 * follows and move the clock on. The tests then read the rendered text, the buttons and the calls
 * to the stub.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import texts from '../../../texts/en.json';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { EmailValidation } from './email-validation';

const minute = 60_000;

describe('EmailValidation', () => {
  // Shared by the tests, so its recorded calls are cleared after each one.
  const dialog = { titleId: 'title', close: vi.fn(), dismiss: vi.fn() };
  let fixture: ComponentFixture<EmailValidation>;

  beforeEach(() => {
    // Must come before the component is created: its constructor reads the clock and starts an
    // interval.
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter([]),
        provideTranslateService(),
        { provide: DialogHandle, useValue: dialog },
      ],
    });
    const translate = TestBed.inject(TranslateService);
    translate.setTranslation('en', texts);
    translate.use('en');
    fixture = TestBed.createComponent(EmailValidation);
    fixture.detectChanges();
  });

  afterEach(() => {
    // Destroyed while the fake clock still runs, so that the component clears its interval on the
    // clock that made it.
    fixture.destroy();
    vi.useRealTimers();
    vi.clearAllMocks();
  });

  const text = () => fixture.nativeElement.textContent as string;
  // Undefined when no button has exactly this label, which is how the tests see that one is
  // absent.
  const button = (label: string) =>
    [...fixture.nativeElement.querySelectorAll('button')].find(
      (b) => b.textContent.trim() === label,
    );
  const pass = async (time: number) => {
    await vi.advanceTimersByTimeAsync(time);
    fixture.detectChanges();
  };
  // Fails unless exactly one token request is open. The pass of zero time lets the awaiting code
  // finish before the page is read.
  const ask = async (label: string, responseBody: object) => {
    button(label).click();
    const http = TestBed.inject(HttpTestingController);
    http.expectOne((sent) => sent.url.endsWith('GetToken')).flush({ JSONOUT: { responseBody } });
    await pass(0);
  };

  it('offers another passcode after two minutes and ends when the last one runs out', async () => {
    await ask('Send Passcode', { success: true, recordUpdateStatus: ['Sent.'] });
    await pass(2 * minute - 1000);
    expect(button('Resend Passcode')).toBeUndefined();
    await pass(2000);
    await ask('Resend Passcode', { success: false, errorMessage: ['Not now. ', 'Try later.'] });
    expect(text()).toContain('Not now. Try later.');
    expect(button('Resend Passcode')).toBeUndefined();

    // The refusal came at 121 s and didn't extend the 1800 s of the first passcode: 121 + 1620 =
    // 1741 s is still in time, 60 s more makes 1801 s.
    await pass(27 * minute);
    expect(dialog.dismiss).not.toHaveBeenCalled();
    await pass(minute);
    expect(dialog.dismiss).toHaveBeenCalled();
  });

  it('sends no more passcodes once the back office has locked them', async () => {
    await ask('Send Passcode', { success: false, errorMessage: ['Too many.'], lockedOut: true });
    expect(button('Resend Passcode').disabled).toBe(true);
    expect(text()).not.toContain('valid for');
  });
});
