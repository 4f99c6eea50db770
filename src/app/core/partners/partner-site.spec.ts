/*
 * Checks what the user is told when the browser blocks a window, both straight after a click and
 * after a wait for an answer. `window.open` returns null to play the blocking browser.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Subject } from 'rxjs';
import { provideEnglishTexts } from '../i18n/test-texts';
import { Helpers } from '../phone/helpers';
import { PartnerSite, type PartnerAnswer } from './partner-site';

it('tells when the browser opens nothing in answer to a click either', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([]), provideEnglishTexts()] });
  vi.spyOn(window, 'open').mockReturnValue(null);
  await TestBed.inject(Helpers).browse('https://example.com/time');
  await closeNotice();
});

it('asks for another click when the browser opens nothing after a request, and tells when it opens nothing at all', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([]), provideEnglishTexts()] });
  const tab = { opener: window, location: { href: '' } };
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  const answer = new Subject<PartnerAnswer>();
  const opening = TestBed.inject(PartnerSite).open(answer);
  // A plain `Subject` doesn't replay, so `open` must have subscribed by now. It never completes
  // either: one answer has to be enough for `opening` to resolve.
  answer.next({ address: 'https://example.com/time' });
  await opening;

  const button = await vi.waitUntil(() =>
    document.querySelector<HTMLElement>('app-partner-link .btn-primary'),
  );
  button.click();
  await closeNotice();

  open.mockReturnValue(tab as unknown as Window);
  // The same button again: a failed click must leave the link in place for another try.
  button.click();
  // Checked without waiting, so the window has to open within the click itself. Without its
  // `opener` the other site can't reach back to this page.
  expect(tab).toEqual({ opener: null, location: { href: 'https://example.com/time' } });
  await vi.waitUntil(() => !document.querySelector('app-partner-link'));
});

async function closeNotice() {
  const button = await vi.waitUntil(() =>
    document.querySelector<HTMLElement>('[role=alertdialog] .btn-primary'),
  );
  expect(button.closest('[role]')!.textContent).toContain('allow pop-up windows');
  button.click();
  // Waits until the notice is gone, so that a later search can't find the old one.
  await vi.waitUntil(() => !document.querySelector('[role=alertdialog]'));
}
