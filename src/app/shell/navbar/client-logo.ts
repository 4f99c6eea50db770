/*
 * Shows the client's logo as a link to the portal, and hides the host element while there is none.
 * The constructor follows the client id of the session and asks for a logo if none is held yet. It
 * drops the reply: the template sees a picture only through the `navbarClientLogo` signal of the
 * session service.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { catchError, EMPTY, switchMap } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { SvSessionService } from '../../core/session/sv-session-service';
import { ClientSetupProfileService } from '../../setup/profile/client-setup-profile-service';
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
  private readonly profileService = inject(ClientSetupProfileService);
  protected readonly state = inject(HeaderState);
  private readonly logo = inject(SvSessionService).navbarClientLogo;
  protected readonly source = computed(() => this.isAllowed() && this.logo());

  constructor() {
    // The `computed` narrows the session to its client id, so other changes of the session ask for
    // nothing. `switchMap` gives up the request of the former client. The error is caught inside
    // it, as an error in the outer stream would end the watching for good.
    toObservable(computed(() => this.state.session().clientId))
      .pipe(
        switchMap((clientId) =>
          !this.logo() && clientId && this.isAllowed()
            ? this.profileService.getClientLOGOData(clientId).pipe(catchError(() => EMPTY))
            : EMPTY,
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  private isAllowed(): boolean {
    return this.state.session().userType === 'C'
      ? this.menuAccess.isAllowAccessSecondary('GENERAL', 'ENABLECLIENTLOGO')
      : this.menuAccess.isAllowAccessESWSecondary('ENABLECLIENTLOGO');
  }
}
