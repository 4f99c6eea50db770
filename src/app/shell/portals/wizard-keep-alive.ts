import { inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { KeepAlive } from '../../core/session/keep-alive';

/** Steps of the onboarding wizard that take long to fill in. */
const longPages =
  /\/setup-client\/|\/payroll-information\/payroll-structure|\/getting-started\/authorized-client-contacts-web-access/;

/** Keeps the session alive on the long pages. */
@Service()
export class WizardKeepAlive {
  constructor() {
    const keepAlive = inject(KeepAlive);
    inject(Router).events.subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      if (longPages.test(event.urlAfterRedirects)) keepAlive.start('onboarding');
      else keepAlive.stop('onboarding');
    });
  }
}
