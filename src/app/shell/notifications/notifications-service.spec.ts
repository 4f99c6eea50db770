/*
 * Runs the service against a fake backend: reading the list, changing it, and polling. Changes
 * carry an `actionType` in `JSONIN` and readings don't, which is how the tests tell the requests
 * apart.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { NotificationsService } from './notifications-service';

/**
 * Without a second argument `readFlag` is undefined, the case of a row that comes without the
 * flag.
 */
const row = (userMessageId: string, readFlag?: boolean) => ({
  userMessageId,
  readFlag,
  messageSubject: 'Pay &amp; <b>benefits</b>',
  messageSentDate: '01/02/2026',
  messageSentTime: '09:00 AM',
});

describe('NotificationsService', () => {
  let service: NotificationsService;
  let http: HttpTestingController;
  // `match` also takes the requests it finds out of the queue, so each call returns just those
  // sent since the last one.
  const asked = () => http.match(({ body }) => !('actionType' in body.JSONIN));
  const reply = (responseBody: object) => ({ JSONOUT: { responseBody } });

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    service = TestBed.inject(NotificationsService);
    http = TestBed.inject(HttpTestingController);
  });

  it('keeps the list and its counts, and says why there is none', () => {
    service.getUserNotificationsData();
    // Row 2 is marked unread and row 3 has no flag, which makes two unread of three. The key is
    // spelled as the service reads it.
    const receviedNotifications = [row('1', true), row('2', false), row('3')];
    asked()[0].flush(reply({ receviedNotifications }));
    expect(service.notificationsData()).toMatchObject({
      notificationsCount: 3,
      notificationsUnReadCount: 2,
    });
    const [first] = service.notificationsData().notificationsList;
    // The entity is decoded and the bold tags are gone; date and time are joined by a space.
    expect(first).toMatchObject({
      messageSubject: 'Pay & benefits',
      dateTime: '01/02/2026 09:00 AM',
    });

    service.getUserNotificationsData();
    // A failed request keeps the three rows, whereas the error message in the good reply further
    // down empties the list.
    asked()[0].flush('', { status: 500, statusText: 'Failed' });
    expect(service.notificationsData().notificationsCount).toBe(3);

    service.getUserNotificationsData();
    asked()[0].flush(reply({ errorMessage: ['Not available'] }));
    expect(service.notificationsData().notificationsCount).toBe(0);
    expect(service.emptyReason()).toBe('Not available');
  });

  it('reads the list again after a change, and tells when the change failed', async () => {
    // Sends one deletion, answers it and returns the reason. The list must be asked for once more
    // in each case, also after a failure.
    const change = async (answer: (request: ReturnType<typeof http.expectOne>) => void) => {
      // Not awaited yet: the promise settles only once the request below is answered.
      const result = service.updateNotificationsData('DELETE', [
        { ...row('7'), readFlag: false, dateTime: '', messageFromId: '', messageBodyHtml: '' },
      ]);
      const request = http.expectOne(({ body }) => body.JSONIN.actionType === 'DELETE');
      expect(request.request.body.JSONIN.userMessageIds).toEqual([{ messageId: '7' }]);
      answer(request);
      const reason = await result;
      expect(asked().length).toBe(1);
      return reason;
    };
    // Three outcomes: no reason for a success, the server's own message for a refusal, and the
    // default text when the request itself fails.
    expect(await change((request) => request.flush(reply({})))).toBeUndefined();
    const refusal = reply({ errorMessage: ['Locked'] });
    expect(await change((request) => request.flush(refusal))).toBe('Locked');
    const failure = { status: 500, statusText: 'Failed' };
    expect(await change((request) => request.flush('', failure))).toBe(defaultText);
  });

  it('polls once for a session, and drops what belongs to the former one', () => {
    const authService = TestBed.inject(AuthService);
    vi.spyOn(authService, 'isLoggedIn').mockReturnValue(true);
    // Must come before `startPolling`, or its timer would run on the real clock.
    vi.useFakeTimers();
    service.startPolling();
    service.startPolling();
    expect(asked().length).toBe(1);
    // Five minutes later the next reading is on its way, and it is left unanswered so that it can
    // be cancelled.
    vi.advanceTimersByTime(300_000);
    const [late] = asked();
    // Ends the former session: the open request is cancelled and ten more minutes bring no new
    // one. Only another `startPolling` asks again.
    authService.cachesDropped.next();
    expect(late.cancelled).toBe(true);
    vi.advanceTimersByTime(600_000);
    expect(asked().length).toBe(0);
    service.startPolling();
    expect(asked().length).toBe(1);
    // Stops the polling just started, while the fake clock still holds its timer.
    authService.cachesDropped.next();
    vi.useRealTimers();
  });
});
