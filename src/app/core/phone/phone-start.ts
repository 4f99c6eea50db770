import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom, skip } from 'rxjs';
import { isReportLink } from '../access/report-links';
import type { Sparse } from '../back-office/filled';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { AuthService } from '../session/auth-service';
import { LocalStorageService } from '../storage/local-storage-service';
import { AlertService, type AppDetails } from './alert-service';
import { Phone } from './phone';

const APP_DETAILS = 'MOBILE:APP_DETAILS';
const VISITED_URL = 'MOBILE:VISITED_URL';

/** What the phone shell adds to the portal: Android's "back", and the notice of a newer app. */
@Service()
export class PhoneStart {
  private readonly phone = inject(Phone);
  private readonly router = inject(Router);
  private readonly alertService = inject(AlertService);
  private readonly authService = inject(AuthService);
  private readonly alert = inject(DisplayAlertMessageService);
  private readonly location = inject(Location);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly pages = this.router.events.pipe(
    filter((event) => event instanceof NavigationEnd),
  );
  /** Where "back" ends: what lies before it belongs to a former session. */
  private firstPlace = currentPlace();

  start(path: string): void {
    if (this.phone.platform === 'android') this.followBackButton();
    if (path === '/') this.localStorageService.setLocalStorage(APP_DETAILS, '');
    this.rememberRoutes();
    if (isRemembered(this.localStorageService.getLocalStorage(VISITED_URL) ?? '')) {
      localStorage.removeItem(VISITED_URL);
    } else if (this.localStorageService.getLocalStorage(APP_DETAILS) === '') {
      this.checkVersion().catch((error) => console.error('error: ', error));
    }
  }

  private followBackButton(): void {
    this.pages.subscribe(() => {
      if (this.authService.isOnSignInPage()) this.firstPlace = currentPlace();
    });
    this.phone.onBackButton(() => {
      if (closeMenu() || this.alert.dialog?.leaveUppermost()) return;
      if (currentPlace() > this.firstPlace) this.location.back();
      else this.phone.minimizeApp();
    });
  }

  private async checkVersion(): Promise<void> {
    const osType = this.phone.platform.toUpperCase();
    const { d } = await firstValueFrom(this.alertService.employeeGetAppDetails(osType));
    if (d?.__type !== 'SVServices.AppDetailsRes' || !d.isEnabled) return;
    if (d.alertType === 'M' || (await this.isNewer(d))) {
      // A late answer waits for the next page: nothing has been typed there yet.
      if (!this.authService.isOnSignInPage() || hasTyped()) await firstValueFrom(this.pages);
      this.localStorageService.setLocalStorage('MOBILE_APP_DETAILS:ALERT', '1');
      await this.router.navigate(['mobile/system-alert'], {
        state: { data: d },
        replaceUrl: true,
        skipLocationChange: true,
      });
    }
  }

  private async isNewer({ details }: Sparse<AppDetails>): Promise<boolean> {
    const published = details?.[0]?.version;
    return !!published && compareVersions(published, await this.phone.appVersion()) > 0;
  }

  /** After one of these routes the next start goes without the check. */
  private rememberRoutes(): void {
    this.pages.pipe(skip(1)).subscribe(({ url }) => {
      if (isRemembered(url)) this.localStorageService.setLocalStorage(VISITED_URL, url);
    });
  }
}

/** In the history of the app; phones before 2022 don't tell it, and "back" then leaves the app. */
function currentPlace(): number {
  return globalThis.navigation?.currentEntry?.index ?? 0;
}

/** Menus, lists and calendars close at Escape, and keep the key for themselves. */
function closeMenu(): boolean {
  const escape = { key: 'Escape', bubbles: true, cancelable: true };
  const place = document.activeElement ?? document.body;
  return !place.dispatchEvent(new KeyboardEvent('keydown', escape));
}

function hasTyped(): boolean {
  return [...document.querySelectorAll('input')].some((input) => !!input.value);
}

function isRemembered(route: string): boolean {
  return route === '/esw-user-registration' || isReportLink(route);
}

/** Positive when `a` is the later one; each dotted part counts as a number, a missing one as 0. */
function compareVersions(a: string, b: string): number {
  const [left, right] = [a, b].map((version) =>
    version.split('.').map((part) => parseInt(part) || 0),
  );
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    const difference = (left[i] ?? 0) - (right[i] ?? 0);
    if (difference) return difference;
  }
  return 0;
}
