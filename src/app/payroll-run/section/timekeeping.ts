/*
 * Offers one button that signs the user on with a time vendor. The vendors are listed with their
 * rights and their way of signing on, and the first one that a right opens is picked once, when
 * the component is created; without one the template stays empty. A click runs the signOn of that
 * vendor, which calls a service or, for the last in the list, sets a cookie and opens an address
 * built here.
 */
import { Component, inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { PartnerSite } from '../../core/partners/partner-site';
import { TimekeeperSsoService } from '../../core/partners/timekeeper-sso-service';
import { VumHubSSOService } from '../../core/partners/vum-hub-sso-service';
import { Helpers } from '../../core/phone/helpers';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { removeCookie, setCookie } from '../../core/storage/cookies';

interface Vendor {
  /** Module and code of the rights that open it */
  rights: [module: string, code: string][];
  /**
   * Runs on the click, not while the list is built, so a token is read only when it is needed.
   */
  signOn: () => void;
}

/** Signs the user on to the client's time-and-attendance vendor; shown to those who may. */
@Component({
  selector: 'app-timekeeping',
  template: `
    @if (vendor) {
      <section class="card h-100">
        <div class="card-body">
          <div class="d-flex flex-wrap align-items-center gap-2 mb-2">
            <h2 class="h3 me-auto mb-0">Timekeeping</h2>
            <button type="button" class="btn btn-sm btn-outline-primary" (click)="vendor.signOn()">
              Manage Time
            </button>
          </div>
          <p class="mb-0">Access your timekeeping solution from anywhere, at any time!</p>
        </div>
      </section>
    }
  `,
  styles: `
    /* As low as the calendar beside it. */
    .card-body {
      padding-block: 0.75rem;
    }
  `,
})
export class Timekeeping {
  /**
   * Has to stand above vendors, which calls it while the fields are being set up.
   */
  private readonly authService = inject(AuthService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly timekeeperSsoService = inject(TimekeeperSsoService);
  private readonly vumHubSSOService = inject(VumHubSSOService);
  private readonly helpers = inject(Helpers);
  private readonly partnerSite = inject(PartnerSite);

  /** In the order in which they are tried */
  private readonly vendors: Vendor[] = [
    {
      rights: [['GENERAL', 'STRATUSTIMESUB']],
      signOn: () => this.timekeeperSsoService.onClickStratusTimeSSO(),
    },
    {
      rights: [
        ['GENERAL', 'SERVICESSOSUB'],
        ['PAYROLLHDR', 'SERVICESSOSUB'],
      ],
      // One of the two rights is enough.
      signOn: () => this.timekeeperSsoService.onClickKRONOSTimeSSO(),
    },
    {
      rights: [
        ['GENERAL', 'VUMSSOCSWTIMECAPTURE'],
        ['PAYROLLHDR', 'VUMSSOCSWTIMECAPTURE'],
      ],
      signOn: () => this.vumHubSSOService.onClickPerformSSO('CSWTC'),
    },
    {
      rights: [['PAYROLLHDR', 'TAVENDORSSOSUB']],
      // What the service returns goes on to partnerSite, which does the opening.
      signOn: () => this.partnerSite.open(this.timekeeperSsoService.onClickA1TimeVendorSSO()),
    },
    ...(this.authService.getTAVendorUrlShortName()
      ? [
          {
            rights: [['GENERAL', 'AODSSOSUBV3']] satisfies Vendor['rights'],
            // In the list only if there was a short name at creation, as the address begins with
            // it.
            signOn: () => this.openSelfService(),
          },
        ]
      : []),
  ];

  /**
   * The order of the list decides: with both PAYROLLHDR/SERVICESSOSUB and
   * PAYROLLHDR/TAVENDORSSOSUB the second entry wins, and the fourth is not offered.
   */
  protected readonly vendor = this.vendors.find(({ rights }) =>
    rights.some(([module, code]) => this.menuAccess.isAllowAccessSecondary(module, code)),
  );

  private openSelfService(): void {
    // Has to come first: where it answers true, the cookie stays as it is and nothing opens.
    if (this.authService.askToReload()) return;
    removeCookie('SVSessionID');
    // Set before the site is opened, and removed again by Payroll when the section is left.
    setCookie('SVSessionID', this.authService.getToken() ?? '');
    const host = `${this.authService.getTAVendorUrlShortName()}.${settings.timeVendorDomain}`;
    this.helpers.browse(`https://${host}/mobile/mss3.aew/default`);
  }
}
