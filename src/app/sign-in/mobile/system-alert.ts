/*
 * Shows the notice that the start-up put into the navigation state, and offers the ways on from
 * it. Kind M has no button, H has only Update, and any other kind has Not now as well. Opened
 * without a notice, the page has empty texts and leads on to the root.
 */
import { Location } from '@angular/common';
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { AppDetails } from '../../core/phone/alert-service';
import { Phone } from '../../core/phone/phone';
import { settings } from '../../core/settings';

/** A notice that stops the phone app, asks for an update or offers one. */
@Component({
  selector: 'app-system-alert',
  template: `
    <main class="phone-page text-center">
      @if (alert.alertType; as kind) {
        <img [src]="'assets/images/mobile/alert-' + kind + '.png'" alt="" />
      }
      <h1>{{ alert.alertTitle }}</h1>
      <p>{{ alert.alertMsg }}</p>
      @if (alert.alertType !== 'M') {
        <footer>
          <button type="button" class="btn btn-primary btn-lg" (click)="gotoMarketForUpdate()">
            Update
          </button>
          @if (alert.alertType !== 'H') {
            <button type="button" class="btn btn-outline-primary btn-lg" (click)="goOn()">
              Not now
            </button>
          }
        </footer>
      }
    </main>
  `,
  styleUrl: './phone-page.scss',
})
export class SystemAlert {
  private readonly phone = inject(Phone);
  private readonly router = inject(Router);

  /** The address still names it. */
  private readonly coveredPage = this.handedOver() ? inject(Location).path() : '/';
  /**
   * Read while the component is created, because the router's current navigation is null once it
   * has ended; a later call of handedOver() would find nothing.
   */
  protected readonly alert = this.handedOver()?.alertMsgDetails?.[0] ?? {
    alertTitle: '',
    alertMsg: '',
    alertType: '',
  };

  protected async gotoMarketForUpdate() {
    const { platform } = this.phone;
    // A browser has no app to update or to leave, so Update goes on to the covered page just as
    // Not now does.
    if (platform === 'web') {
      this.goOn();
      return;
    }
    await this.phone.openInAppBrowser(
      platform === 'ios' ? settings.iosStoreUrl : settings.androidStoreUrl,
    );
    // Only after the store page was opened: if that call fails, the app stays.
    await this.phone.leaveApp();
  }

  /** To the page that the notice has covered. */
  protected goOn() {
    this.router.navigateByUrl(this.coveredPage);
  }

  /** The start-up's `data` in the navigation state. */
  private handedOver(): AppDetails | undefined {
    return this.router.currentNavigation()?.extras.state?.['data'];
  }
}
