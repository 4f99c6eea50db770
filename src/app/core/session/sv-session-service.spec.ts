/*
 * Checks which advertisements a user gets to see, and how a refresh lock and a company's documents
 * come to an end. `AuthService` comes from the same injector as the service under test, so the
 * flag, the menu data and the `cachesDropped` event set on it take effect there.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { AuthService } from './auth-service';
import { SvSessionService } from './sv-session-service';

describe('SvSessionService', () => {
  let auth: AuthService;
  let session: SvSessionService;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient()] });
    auth = TestBed.inject(AuthService);
    session = TestBed.inject(SvSessionService);
  });

  it('shows the advertisements that the user may see, in their order', () => {
    const open = { menuAccessCode: '', sortOrder: '10' };
    const finFit = { menuAccessCode: 'CUS_ESW_FINFIT', sortOrder: '9' };
    const lacking = { menuAccessCode: 'HSASUB', sortOrder: 2 };
    // A function, so that each expectation asks again after the user's rights have changed.
    const shown = () => session.getESWProductAdvertisementsResposeParsed([open, lacking, finFit]);
    expect(shown()).toEqual([open]);
    auth.setESWFinFitEnabledFlag(true);
    expect(shown()).toEqual([finFit, open]);
    auth.setMenuData({ menuAccessServices: [{ menuAccessCode: 'HSASUB' }] });
    // The orders are 2, "9" and "10", numbers and strings mixed. Compared as text, "10" would come
    // before "9", so this holds only if they are compared as numbers.
    expect(shown()).toEqual([lacking, finFit, open]);

    const uncoded = [open, { menuAccessCode: '', sortOrder: 1 }];
    expect(session.getCSWProductAdvertisementsResposeParsed(uncoded)).toEqual(uncoded);
  });

  it('locks a refresh for five minutes, and forgets a company with its locks', () => {
    // Has to come before `start`, so that the lock runs on the faked clock.
    vi.useFakeTimers();
    session.supportRefresh.start();
    vi.advanceTimersByTime(239_000);
    // Five minutes are 300 seconds; 300 - 239 leaves 61, which is 1 minute and 1 second.
    expect(session.supportRefresh.timeLeft()).toBe('Remaining : 1 minutes 1 second(s). ');
    vi.advanceTimersByTime(61_000);
    expect(session.supportRefresh.isLocked()).toBe(false);

    session.myCompanyDocumentsList.set([{ id: 1 }]);
    auth.cachesDropped.next();
    expect(session.myCompanyDocumentsList()).toEqual([]);
    expect(session.supportRefresh.isLocked()).toBe(true);
    vi.useRealTimers();
  });
});
