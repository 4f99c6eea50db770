import { inject, Service } from '@angular/core';
import { catchError, filter, from, map, of, switchMap, type Observable } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { AuthService } from '../../core/session/auth-service';
import type { PingResponse } from '../../core/session/sign-in-profile';
import { MultiFactor } from '../../sign-in/multi-factor/multi-factor';

/** What an employee's deposit record says about the passcode. */
interface Guarded {
  /** Whether this session has proven itself already. */
  mfaSessionOtp?: boolean | null;
  /** Whose device gets the passcode; empty means the signed-in user's. */
  ogMfaUser?: string | null;
}

interface PasscodeReply {
  errorMsg?: unknown;
  results?: PingResponse;
}

/** Client users change deposits only after a one-time passcode, one for each session. */
@Service()
export class DepositPasscode {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);
  private readonly multiFactor = inject(MultiFactor);

  /** Emits when the change may be sent; ends without a value when the user gives up. */
  prove(record: Guarded, employee: { employeeId: string; clientId: string }): Observable<unknown> {
    if (record.mfaSessionOtp) return of(true);
    const userId = record.ogMfaUser || this.authService.getLoggedInUser()!;
    return this.send({ ...employee, userId }).pipe(
      switchMap((sent) => {
        const sessionToken = this.authService.getToken();
        const request = { userId, sessionToken, reqType: 'C_DD_VERIFY' } as const;
        return from(this.multiFactor.checkPasscode(sent, request));
      }),
      switchMap((result) =>
        result === 'newCode' ? this.prove(record, employee) : of(result === 'done'),
      ),
      filter(Boolean),
    );
  }

  private send(to: { employeeId: string; clientId: string; userId: string }) {
    const request = { ...to, reqSource: 'C_DD_VERIFY', mblRequest: false };
    return this.backOffice.plain<PasscodeReply>('getUserMFAOTP', request).pipe(
      // However it failed, the change was not sent.
      catchError(() => of<PasscodeReply>({})),
      map(({ errorMsg, results }) => {
        if (errorMsg || results?.responseInfo || !results?.sessionId) {
          throw new Error('No passcode was sent.');
        }
        return results;
      }),
    );
  }
}
