import { Component, DOCUMENT, inject, input, OnDestroy, OnInit } from '@angular/core';
import { Router } from '@angular/router';
import { TelvaroLoader } from '../messages/telvaro-loader';
import { settings } from '../settings';
import { removeCookie, setCookie } from '../storage/cookies';

/**
 * The phone app opens this page in a browser window to sign an employee on to the time vendor's phone
 * pages: cookies carry the session over, then the vendor's page takes this one's place.
 */
@Component({
  selector: 'app-interim-timevendor-sso',
  imports: [TelvaroLoader],
  template: `<app-telvaro-loader [isLoading]="true" />`,
})
export class InterimTimevendorSso implements OnInit, OnDestroy {
  private readonly router = inject(Router);
  private readonly document = inject(DOCUMENT);

  /** Vendor, the client's name there, session token and source, from the address. */
  readonly vId = input<string>();
  readonly vSn = input<string>();
  readonly nSt = input<string>();
  readonly nSrc = input<string>();

  private timer?: ReturnType<typeof setTimeout>;

  ngOnInit(): void {
    const isVendor = this.vId()?.toUpperCase() === 'AOD3';
    if (isVendor && isHostLabel(this.vSn()) && this.nSt()) {
      this.timer = setTimeout(() => this.performAoD_V3_SSO(), 2000);
    } else {
      this.router.navigateByUrl('/**', { replaceUrl: true });
    }
  }

  ngOnDestroy(): void {
    clearTimeout(this.timer);
    removeCookie('SVSessionID');
    removeCookie('ReqSrc');
  }

  performAoD_V3_SSO(): void {
    setCookie('SVSessionID', this.nSt() ?? '');
    const source = this.nSrc();
    if (source) setCookie('ReqSrc', source);
    this.document.location.replace(
      `https://${this.vSn()}.${settings.timeVendorDomain}/mobile/ess3m.aew/default`,
    );
  }
}

/** The name becomes part of the host that gets the user, so it must not lead anywhere else. */
function isHostLabel(name: string | undefined): boolean {
  return /^[a-z0-9]([a-z0-9-]{0,61}[a-z0-9])?$/i.test(name ?? '');
}
