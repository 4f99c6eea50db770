import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { catchError, EMPTY, switchMap } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { BackOffice } from '../../core/back-office/back-office';
import { SvSessionService } from '../../core/session/sv-session-service';
import { HeaderState } from '../header/header-state';

/** The client's own logo, for users whose rights name it. */
@Component({
  selector: 'app-client-logo',
  imports: [RouterLink],
  template: `
    @if (source()) {
      <a [routerLink]="state.session().portal">
        <img id="navbarClientLogo" [src]="source()" [alt]="state.session().clientDbaName" />
      </a>
    }
  `,
  host: { '[hidden]': '!source()' },
  styles: `
    img {
      display: block;
      height: 2rem;
      max-width: 10rem;
      object-fit: contain;
    }
  `,
})
export class ClientLogo {
  private readonly menuAccess = inject(MenuAccess);
  private readonly backOffice = inject(BackOffice);
  private readonly svSessionService = inject(SvSessionService);
  protected readonly state = inject(HeaderState);
  protected readonly source = this.svSessionService.navbarClientLogo;

  constructor() {
    toObservable(computed(() => this.state.session().clientId))
      .pipe(
        switchMap((clientId) => (!this.source() && this.isAllowed() ? this.load(clientId) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe(({ Table: [logo] = [] }) => {
        if (logo) this.source.set(`data:${logo.logoType};base64,${logo.data}`);
      });
  }

  private load(clientId: string) {
    return this.backOffice
      .form<{ Table?: { logoType: string; data: string }[] }>('clientSOAPGetClientLogo', {
        clientId,
      })
      .pipe(catchError(() => EMPTY));
  }

  private isAllowed(): boolean {
    return this.state.session().userType === 'C'
      ? this.menuAccess.isAllowAccessSecondary('GENERAL', 'ENABLECLIENTLOGO')
      : this.menuAccess.isAllowAccessESWSecondary('ENABLECLIENTLOGO');
  }
}
