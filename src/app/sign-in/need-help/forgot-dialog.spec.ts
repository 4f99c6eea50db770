/*
 * Types an address into the forgot dialog, submits it and checks what reaches the back office. The
 * testing backend catches the requests, so the test needs no server and never answers them.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { ForgotDialog, ForgotWhat } from './forgot-dialog';

// The last column is the address expected in the request; undefined means that the dialog must
// send nothing.
it.each<[ForgotWhat, string, string | undefined]>([
  ['Forgot Username', "kevin.o'brien@example.com", "kevin.o'brien@example.com"],
  ['Forgot Username', 'ann+pay@example.com', 'ann+pay@example.com'],
  ['Forgot Username', 'ann@example', undefined],
  // As a phone writes it.
  ['Forgot Password', 'kevin.o’brien@example.com ', "kevin.o'brien@example.com"],
  ['Forgot Password', 'ann+pay@example.com', 'ann+pay@example.com'],
  ['Forgot Password', 'ann lee@example.com', undefined],
  ['Forgot Password', '', undefined],
])('%s: for %s, asks the back office about %s', async (forgotWhat, typed, emailAddress) => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      provideTranslateService(),
      DialogHandle,
    ],
  });
  const fixture = TestBed.createComponent(ForgotDialog);
  fixture.componentRef.setInput('forgotWhat', forgotWhat);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  const field = page.querySelector<HTMLInputElement>('input[type=email]')!;
  field.value = typed;
  // Setting value from code fires no event, so the form would not notice the text without these
  // two.
  field.dispatchEvent(new Event('input'));
  field.dispatchEvent(new Event('change'));
  // Lets the form and the page take in the address before the button is clicked.
  await fixture.whenStable();
  page.querySelector<HTMLButtonElement>('[type=submit]')!.click();

  // Takes whatever was sent, even nothing, so that an empty list can prove that a bad address was
  // held back.
  const sent = TestBed.inject(HttpTestingController).match(() => true);
  expect(sent.map(({ request }) => request.body.JSONIN.emailAddress)).toEqual(
    emailAddress ? [emailAddress] : [],
  );
});
