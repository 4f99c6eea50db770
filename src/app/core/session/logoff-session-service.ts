import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BackOffice } from '../back-office/back-office';
import type { AcceptedProfile } from './accepted-profile';
import { ownFields } from './session-fields';
import { SessionRecord } from './session-record';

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

  /** Ends a session that was to begin after a passcode: it is open, though not yet this page's. */
  endUnproven(source: string, { responseProfile: { sessionToken } }: AcceptedProfile): void {
    if (!sessionToken || sessionToken === this.sessionRecord.read(ownFields.token)) return;
    // Without an answer it ends by itself later on.
    firstValueFrom(this.appLogOffSession(source, sessionToken)).catch(() => undefined);
  }
}
