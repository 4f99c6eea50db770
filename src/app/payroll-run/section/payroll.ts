/*
 * Builds the links of its bar from the rights once, when it is created, and from then on follows
 * the address of the router. Each address, without query and fragment, goes to follow, which sets
 * the signals for cards and tabs and starts or stops keeping the session alive. Destroying the
 * component ends the subscription, stops the keep-alive and removes a cookie.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { filter, map, startWith } from 'rxjs';
import { AreaBar, type AreaPage } from '../../core/page/area-bar';
import { windowMatches } from '../../core/page/window-matches';
import { KeepAlive } from '../../core/session/keep-alive';
import { removeCookie } from '../../core/storage/cookies';
import { PayrollCalendar } from '../calendar/payroll-calendar';
import { analyticsUrl, payrollRights } from './payroll-rights';
import { Timekeeping } from './timekeeping';

const landingPages = ['/client/payroll', '/client/payroll/run', '/client/payroll/analytics'];

/** The frame of the payroll section. Who works on a payroll has the page, and the session, for it. */
@Component({
  selector: 'app-payroll',
  imports: [AreaBar, NgTemplateOutlet, PayrollCalendar, RouterOutlet, Timekeeping],
  templateUrl: './payroll.html',
  styleUrl: './payroll.scss',
})
export class Payroll {
  private readonly keepAlive = inject(KeepAlive);

  /**
   * Has to stand above pages, which reads it while the fields are being set up.
   */
  protected readonly rights = payrollRights();
  protected readonly pages: AreaPage[] = [
    ...(this.rights.RunPayroll ? [{ name: 'Run Payroll', url: '/client/payroll/run' }] : []),
    ...(this.rights.Analytics
      ? [{ name: 'Analytics', url: inject(Router).parseUrl(analyticsUrl()) }]
      : []),
  ];
  protected readonly isPhone = windowMatches('(max-width: 767.98px)');
  protected readonly showCards = signal(false);
  protected readonly showPayrollTabs = signal(true);

  constructor() {
    const router = inject(Router);
    router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        map(({ urlAfterRedirects }) => urlAfterRedirects),
        // The portal draws its first page after the navigation has ended.
        startWith(router.url),
        takeUntilDestroyed(),
      )
      .subscribe((url) => this.follow(url.split(/[?#]/)[0]));
    // When a navigation out of the section ends, this component is already destroyed and no longer
    // subscribed, so follow could not stop the keep-alive.
    inject(DestroyRef).onDestroy(() => {
      this.keepAlive.stop('payroll run');
      removeCookie('SVSessionID');
    });
  }

  /** The analytics of one batch leave the tabs as the page before had them. */
  private follow(path: string): void {
    const isLanding = landingPages.includes(path);
    // The slash at the end keeps /client/payroll/run itself out: it is a landing page, while
    // /client/payroll/run/batch/7 belongs to a run.
    const isRun = path.startsWith('/client/payroll/run/');
    this.showCards.set(isLanding);
    if (isRun || isLanding) this.showPayrollTabs.set(isLanding);
    if (isRun) this.keepAlive.start('payroll run');
    else this.keepAlive.stop('payroll run');
  }
}
