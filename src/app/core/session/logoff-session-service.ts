import { inject, Service } from '@angular/core';
import { BackOffice } from '../back-office/back-office';

@Service()
export class LogoffSessionService {
  private readonly backOffice = inject(BackOffice);

  /** `source` tells the back office why the session ends. Without a token, that of this page ends. */
  appLogOffSession(source: string, sessionToken?: string | null) {
    return this.backOffice.envelope(
      'logoffSession',
      { source, ...(sessionToken && { sessionToken }) },
      // The page is left at once.
      { keepalive: true },
    );
  }
}
