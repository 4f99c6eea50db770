/*
 * Shows a button for each way of signing on to a partner's site and starts it on a click. The
 * component holds no state; each entry pairs a label with a call to one of three injected
 * services.
 */
import { Component, inject } from '@angular/core';
import { TimekeeperSsoService } from '../core/partners/timekeeper-sso-service';
import { VumHubSSOService } from '../core/partners/vum-hub-sso-service';
import { WageWorksSsoService } from '../core/partners/wage-works-sso-service';
import { aodSsoUrl } from '../core/settings';

@Component({
  selector: 'app-partners',
  template: `
    <h1>Partner sites</h1>
    <p>Sign in first. Each page shows what it was sent.</p>
    <div class="d-flex flex-wrap gap-2">
      @for (site of sites; track site.name) {
        <button type="button" class="btn btn-outline-primary" (click)="site.open()">
          {{ site.name }}
        </button>
      }
    </div>
  `,
})
export class Partners {
  private readonly hub = inject(VumHubSSOService);
  private readonly timekeeper = inject(TimekeeperSsoService);
  private readonly benefitsAccount = inject(WageWorksSsoService);

  /**
   * The functions run on the click, so nothing is started while the page is built. Names must
   * differ, as the template tracks by them.
   */
  protected readonly sites = [
    { name: 'Sign-on hub', open: () => this.hub.onClickPerformSSO('CSWTC') },
    { name: 'Time vendor with a token', open: () => this.timekeeper.onClickStratusTimeSSO() },
    { name: 'Time vendor on the client site', open: () => this.timekeeper.onClickKRONOSTimeSSO() },
    {
      name: 'Time vendor with a form',
      // This method hands back a form, and nothing is sent until `submit` is called on it; the
      // other entries need one call only.
      open: () => this.timekeeper.createCustomAODSSOForm_DuringRedirect(aodSsoUrl).submit(),
    },
    { name: 'Benefits account', open: () => this.benefitsAccount.onClickWageWorksSso() },
  ];
}
