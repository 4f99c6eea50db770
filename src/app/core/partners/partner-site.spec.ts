import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Subject } from 'rxjs';
import { provideEnglishTexts } from '../i18n/texts-stand-in';
import { PartnerSite, type PartnerAnswer } from './partner-site';

it('asks for another click when the browser opens nothing after a request', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([]), provideEnglishTexts()] });
  const tab = { opener: window, location: { href: '' } };
  const open = vi.spyOn(window, 'open').mockReturnValueOnce(null);
  const answer = new Subject<PartnerAnswer>();
  const opening = TestBed.inject(PartnerSite).open(answer);
  answer.next({ address: 'https://example.com/time' });
  await opening;

  open.mockReturnValueOnce(tab as unknown as Window);
  const button = await vi.waitUntil(() =>
    document.querySelector<HTMLElement>('app-partner-link .btn-primary'),
  );
  button.click();
  expect(tab).toEqual({ opener: null, location: { href: 'https://example.com/time' } });
  await vi.waitUntil(() => !document.querySelector('app-partner-link'));
});
