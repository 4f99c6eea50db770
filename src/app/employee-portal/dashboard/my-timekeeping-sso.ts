import { HttpErrorResponse } from '@angular/common/http';
import { Component, inject, input, type OnDestroy } from '@angular/core';
import { catchError, map, of, type Observable } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { I18 } from '../../core/i18n/i18';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { PartnerSite, type PartnerAnswer } from '../../core/partners/partner-site';
import { PartnerTokenPages } from '../../core/partners/partner-token-pages';
import { TimekeeperSsoService } from '../../core/partners/timekeeper-sso-service';
import { VumHubSSOService } from '../../core/partners/vum-hub-sso-service';
import { Helpers } from '../../core/phone/helpers';
import { Phone } from '../../core/phone/phone';
import { AuthService } from '../../core/session/auth-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import { settings } from '../../core/settings';
import { removeCookie, setCookie } from '../../core/storage/cookies';
import { Card } from '../../core/ui/card/card';
import { SAY } from '../../core/ui/words';

/** The card that signs the employee on to the time-and-attendance vendor of the company. */
@Component({
  selector: 'app-my-timekeeping-sso',
  imports: [Card],
  template: `
    <app-card [heading]="texts().title" [isInWidgetReorderMode]="isInWidgetReorderMode()">
      <p class="mb-0">{{ texts().description }}</p>
      <button
        cardButton
        type="button"
        class="btn btn-sm btn-outline-primary"
        (click)="ssoToTimekeeper()"
      >
        {{ texts().button.txt_mang }}
      </button>
    </app-card>
  `,
})
export class MyTimekeepingSso implements OnDestroy {
  private readonly authService = inject(AuthService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly partnerSite = inject(PartnerSite);
  private readonly partnerTokenPages = inject(PartnerTokenPages);
  private readonly timekeeperSsoService = inject(TimekeeperSsoService);
  private readonly vumHubSSOService = inject(VumHubSSOService);
  private readonly helpers = inject(Helpers);
  private readonly phone = inject(Phone);
  private readonly svSessionService = inject(SvSessionService);
  private readonly say = inject(SAY);
  protected readonly texts = inject(I18).comp_time_keeping;

  readonly isInWidgetReorderMode = input(false);

  /** The first one that the employee has the right to is the company's. */
  private readonly vendors: [code: string, signOn: () => void][] = [
    ['STRATUSTIMESUB', () => this.partnerSite.open(this.partnerTokenPages.find('tsso'))],
    ['SERVICESSOSUB', () => this.timekeeperSsoService.onClickKRONOSTimeSSO()],
    ['VUMSSOTIMECAPTURE', () => this.vumHubSSOService.onClickPerformSSO('ESWTC')],
    [
      'TAVENDORSSOSUB',
      () => this.partnerSite.open(this.timekeeperSsoService.onClickA1TimeVendorSSO()),
    ],
    ['AODSSOSUB', () => this.partnerSite.open(this.performAoDSSO())],
    ['AODSSOSUBV3', () => this.performAoD_V3_SSO()],
  ];

  ngOnDestroy(): void {
    removeCookie('SVSessionID');
  }

  protected ssoToTimekeeper(): void {
    this.vendors.find(([code]) => this.menuAccess.isAllowAccessESWSecondary(code))?.[1]();
  }

  private performAoDSSO(): Observable<PartnerAnswer> {
    const body = {
      clientId: this.authService.getClientID(),
      employeeId: this.authService.getEmployeeID(),
    };
    return this.timekeeperSsoService.post_call(body, 'employeeAoDSSO').pipe(
      map(({ d }) => {
        const { IsSuccessful, RedirectUrl } = JSON.parse(d ?? '') as AodReply;
        return IsSuccessful && RedirectUrl ? { address: RedirectUrl } : this.refusalAt(RedirectUrl);
      }),
      catchError((error) =>
        of(this.refusalAt(error instanceof HttpErrorResponse ? error.error : undefined)),
      ),
    );
  }

  /** A refused sign-on leads to a page that names the reason in its address. */
  private refusalAt(address: unknown): PartnerAnswer {
    const query = typeof address === 'string' ? address.split('?')[1] : '';
    const code = new URLSearchParams(query).get('errorCode');
    return { message: code ? `${this.say(defaultText)} (${code})` : defaultText };
  }

  /** The vendor's pages read the session from a cookie; on the phone, a page of ours sets it there. */
  private performAoD_V3_SSO(): void {
    if (this.authService.askToReload()) return;
    const token = this.authService.getToken() ?? '';
    const vendor = this.authService.getTAVendorUrlShortName();
    if (this.phone.isNative) {
      const address = `${settings.svMainDomainUrl}/otasso?vId=AOD3&nSt=${encodeURIComponent(token)}&vSn=${vendor}`;
      if (this.helpers.isIos()) window.open(`${address}&nSrc=IOS`, '_blank');
      else this.helpers.browse(address);
    } else if (vendor && this.authService.getUserType() === 'E') {
      setCookie('SVSessionID', token);
      const page = this.svSessionService.isMobileOrTablet() ? 'ess3m.aew' : 'ess3.aew';
      this.helpers.browse(`https://${vendor}.${settings.timeVendorDomain}/mobile/${page}/default`);
    }
  }
}

interface AodReply {
  IsSuccessful?: boolean;
  RedirectUrl?: string;
}
