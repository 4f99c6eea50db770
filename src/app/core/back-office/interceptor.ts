import { HttpErrorResponse, HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { catchError, NEVER, of, share, tap, throwError } from 'rxjs';
import { outOfDateText } from '../messages/display-alert-message-service';
import { AuthService } from '../session/auth-service';
import { SessionTimeoutService } from '../session/session-timeout-service';
import { endpointUrl } from '../settings';
import type { Envelope } from './back-office';
import { callsWithoutSession, uninspectedCalls, type EndpointKey } from './endpoints';
import { readFormReply } from './form-reply';
import { Refusal } from './refusal';

/** The sign-in stays the same whatever company its user has changed to in another tab; the others have none. */
const forNoCompany = [
  ...callsWithoutSession,
  ...(['logoffSession', 'getSessionTokenExtended'] as const),
];

/** Stamps each request with the user, and ends the session when a reply says that it is over. */
export const sessionInterceptor: HttpInterceptorFn = (request, next) => {
  const authService = inject(AuthService);
  const sessionTimeoutService = inject(SessionTimeoutService);

  const isOneOf = (keys: readonly EndpointKey[]) =>
    keys.some((key) => request.url === endpointUrl(key));
  const isForCompany = !isOneOf(forNoCompany);
  if (isForCompany && authService.askToReload()) {
    return throwError(() => new Refusal(outOfDateText));
  }
  if (typeof request.body === 'string' && request.body.includes('sessionToken=null')) {
    const statusText = 'You are signed out.';
    return throwError(() => new HttpErrorResponse({ url: request.url, statusText }));
  }

  const token = authService.getToken();
  const stamped = request.clone({
    setHeaders: { o_cust_id: headerText(authService.getUserUniqueToken() ?? '') },
  });
  return next(stamped).pipe(
    catchError((error: HttpErrorResponse) => throwError(() => withoutQuery(error))),
    tap((event) => {
      if (!(event instanceof HttpResponse) || isOneOf(uninspectedCalls)) return;
      const ended = endedSession(event);
      const current = authService.getToken();
      // A late reply may be about a session that another one has replaced since.
      if (!ended || (current && current !== token)) return;

      const count = ++authService.endedReplies;
      const reason = ended.responseBody?.errorMessage?.[0];
      if (reason && (count === 1 || reason.includes('origination IP'))) {
        authService.setLoginPageSessionExpireErrorMessage(reason);
      }
      if (count === 1) sessionTimeoutService.logoutSession('sessionActiveFalse');
    }),
    // Once the session has ended, screens close and drop their requests: a reply may still say why.
    share({ resetOnRefCountZero: () => (authService.endedReplies ? NEVER : of(true)) }),
  );
};

/** It begins with the user name as typed, and a browser sends no header with other characters. */
function headerText(text: string): string {
  return text.replace(/[^\x20-\xff]/gu, encodeURIComponent);
}

/** Failures are logged, and some addresses hold the session's token. */
function withoutQuery(error: HttpErrorResponse): HttpErrorResponse {
  return new HttpErrorResponse({ ...error, url: error.url?.replace(/\?.*/, '') });
}

/** The reply when it says that the session is no longer active. */
function endedSession({ url, body }: HttpResponse<unknown>): Envelope['JSONOUT'] | undefined {
  if (!body) return undefined;
  const reply = (body as Partial<Envelope>).JSONOUT ?? formEnvelope(url, body);
  const active = reply?.responseProfile?.activeSession;
  return active === false ? reply : undefined;
}

function formEnvelope(url: string | null, body: unknown): Envelope['JSONOUT'] | undefined {
  if (!url?.includes('/SVServices/') || typeof body !== 'string') return undefined;
  // Most form replies hold no envelope, so the text is only parsed when it names one.
  if (!body.includes('rwsResponse')) return undefined;
  try {
    const { rwsResponse } = readFormReply<{ rwsResponse?: string }>(body);
    return rwsResponse ? (JSON.parse(rwsResponse) as Envelope).JSONOUT : undefined;
  } catch {
    // Some operations answer with another text.
    return undefined;
  }
}
