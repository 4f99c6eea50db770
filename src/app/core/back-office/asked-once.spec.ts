/*
 * Checks which answers `askedOnce` keeps, by counting how often the question reaches `ask` or by
 * what the subscribers are shown. Each helper is made in an injection context, because it injects
 * the session and the running changes.
 */
import { TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';
import { AuthService } from '../session/auth-service';
import { RefreshWindow } from '../session/refresh-window';
import { askedOnce } from './asked-once';
import { Sending } from './sending';

it.each([
  ['the former company', () => TestBed.inject(AuthService).cachesDropped.next()],
  ['the time before a change', (contacts: { forget: () => void }) => contacts.forget()],
])('keeps the answer to each question, but no late one about %s', (_, end) => {
  const requests: Subject<{ name: string }>[] = [];
  // Each asking gets a subject of its own, so that the test decides when, and in which order, the
  // answers arrive.
  const ask = (_year: number) => (requests[requests.length] = new Subject());
  const contacts = TestBed.runInInjectionContext(() => askedOnce(ask));
  const shown: string[] = [];
  const show = (year: number) => contacts.get(year).subscribe(({ name }) => shown.push(name));

  show(2025);
  // The first request is still open here. Its late answer reaches its own subscriber but isn't
  // kept, so 2025 is asked again as the second request.
  end(contacts);
  requests[0].next({ name: 'Former' });
  show(2025);
  show(2026);
  requests[1]?.next({ name: 'Present' });
  requests[2]?.next({ name: 'Next' });
  // These two are answered from what was kept; no fourth request is made.
  show(2025);
  show(2026);
  expect(shown).toEqual(['Former', 'Present', 'Next', 'Present', 'Next']);
});

it('keeps no answer that may be older than a change on its way', () => {
  const ask = vi.fn(() => of({ status: 'open' }));
  const statuses = TestBed.runInInjectionContext(() => askedOnce(ask));
  // What counts is whether a change is on its way at the time of asking. The first answer is
  // therefore passed on but not kept, the second is kept, and the third call doesn't ask: two in
  // all.
  const end = TestBed.inject(Sending).begin();
  statuses.get().subscribe();
  end();
  statuses.get().subscribe();
  statuses.get().subscribe();
  expect(ask).toHaveBeenCalledTimes(2);
});

// An empty object is no data, so the information alone isn't kept.
it.each([
  ['keeps data with the information beside them', { name: 'Ada' }, 1],
  ['asks again when an information came in place of data', {}, 2],
])('%s', (_, contact, times) => {
  const ask = vi.fn(() => of({ responseInfo: 'Closed on Monday', contact }));
  const contacts = TestBed.runInInjectionContext(() => askedOnce(ask));
  contacts.get().subscribe();
  contacts.get().subscribe();
  expect(ask).toHaveBeenCalledTimes(times);
});

it('lets a card ask again some time after a refusal', () => {
  const refresh = TestBed.runInInjectionContext(() => new RefreshWindow());
  const start = vi.spyOn(refresh, 'start');
  const ask = () => of({ errorMessage: ['Closed today.'] });
  TestBed.runInInjectionContext(() => askedOnce(ask, refresh))
    .get()
    .subscribe();
  // The refusal isn't kept, yet the window starts, as it does after any answer that is still
  // current.
  expect(start).toHaveBeenCalledOnce();
});
