import { inject, Service } from '@angular/core';
import { BackOffice } from '../back-office/back-office';

@Service()
export class LogoffSessionService {
  private readonly backOffice = inject(BackOffice);

  /** `source` tells the back office why the session ends. */
  appLogOffSession(source: string) {
    return this.backOffice.envelope(
      'logoffSession',
      { source },
      // The page is left at once.
      { keepalive: true },
    );
  }
}
