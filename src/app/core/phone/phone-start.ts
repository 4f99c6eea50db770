import { inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom, pairwise } from 'rxjs';
import { isReportLink } from '../access/report-links';
import { LocalStorageService } from '../storage/local-storage-service';
import type { Sparse } from '../back-office/filled';
import { AlertService, type AppDetails } from './alert-service';
import { Phone } from './phone';

const APP_DETAILS = 'MOBILE:APP_DETAILS';
const VISITED_URL = 'MOBILE:VISITED_URL';

/** What the portal does first in the phone shell: it tells the user of a newer app. */
@Service()
export class PhoneStart {
  private readonly phone = inject(Phone);
  private readonly router = inject(Router);
  private readonly alertService = inject(AlertService);
  private readonly localStorageService = inject(LocalStorageService);

  start(path: string): void {
    if (path === '/') this.localStorageService.setLocalStorage(APP_DETAILS, '');
    this.rememberRoutes();
    if (isRemembered(this.localStorageService.getLocalStorage(VISITED_URL) ?? '')) {
      localStorage.removeItem(VISITED_URL);
    } else if (this.localStorageService.getLocalStorage(APP_DETAILS) === '') {
      this.checkVersion().catch((error) => console.error('error: ', error));
    }
  }

  private async checkVersion(): Promise<void> {
    const osType = this.phone.platform.toUpperCase();
    const { d } = await firstValueFrom(this.alertService.employeeGetAppDetails(osType));
    if (d?.__type !== 'SVServices.AppDetailsRes' || !d.isEnabled) return;
    if (d.alertType === 'M' || (await this.isNewer(d))) {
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
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        pairwise(),
      )
      .subscribe(([, { url }]) => {
        if (isRemembered(url)) this.localStorageService.setLocalStorage(VISITED_URL, url);
      });
  }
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
