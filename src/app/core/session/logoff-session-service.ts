import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BackOffice } from '../back-office/back-office';
import type { Sparse } from '../back-office/filled';
import { ownFields } from './session-fields';
import { SessionRecord } from './session-record';
import type { SignInProfile } from './sign-in-profile';

@Service()
export class LogoffSessionService {
  private readonly backOffice = inject(BackOffice);
  private readonly sessionRecord = inject(SessionRecord);

  /** `source` tells the back office why the session ends. Without a token, that of this page ends. */
  appLogOffSession(source: string, sessionToken?: string) {
    return this.backOffice.envelope(
      'logoffSession',
      { source, ...(sessionToken && { sessionToken }) },
      // The page is left at once.
      { keepalive: true },
    );
  }

  /** Ends the session of an answer that leads nobody in: it is open, though not this page's. */
  endUnused(source: string, profile: Sparse<SignInProfile> | null | undefined): void {
    const sessionToken = profile?.responseProfile?.sessionToken;
    if (!sessionToken || sessionToken === this.sessionRecord.read(ownFields.token)) return;
    // Without an answer it ends by itself later on.
    firstValueFrom(this.appLogOffSession(source, sessionToken)).catch(() => undefined);
  }
}
