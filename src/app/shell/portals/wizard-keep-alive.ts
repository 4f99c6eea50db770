import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { AuthService } from '../../core/session/auth-service';
import { SessionTimeoutService } from '../../core/session/session-timeout-service';

/** Steps of the onboarding wizard that take long to fill in. */
const longPages =
  /\/setup-client\/|\/payroll-information\/payroll-structure|\/getting-started\/authorized-client-contacts-web-access/;

/** Keeps the session alive on the long pages; elsewhere the route guard has restarted the idle timer. */
@Injectable({ providedIn: 'root' })
export class WizardKeepAlive {
  private readonly authService = inject(AuthService);
  private readonly sessionTimeoutService = inject(SessionTimeoutService);
  private extension?: ReturnType<typeof setInterval>;

  constructor() {
    inject(Router).events.subscribe((event) => {
      if (event instanceof NavigationEnd) this.follow(event.urlAfterRedirects);
    });
  }

  private follow(url: string): void {
    if (longPages.test(url)) {
      this.sessionTimeoutService.stopTimer();
      this.extension ??= setInterval(() => this.extend(), 600_000);
    } else {
      clearInterval(this.extension);
      this.extension = undefined;
    }
  }

  private extend(): void {
    this.authService.getSessionTokenExtended(this.authService.getToken()).subscribe({
      // The next reply tells whether the session has ended.
      error: () => undefined,
    });
  }
}
