/*
 * Loads the claims of the current client once for both tabs and shows them as open claims or as
 * all claims. The reply is turned into claims, and the open ones are filtered from those, so both
 * tabs rest on the same data. The query parameter reqSource decides which tab is active: a click
 * changes the address, and the tab follows from it.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { NgbNavModule, type NgbNavChangeEvent } from '@ng-bootstrap/ng-bootstrap/nav';
import { map } from 'rxjs';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { AuthService } from '../../core/session/auth-service';
import { HrResourcesService } from '../hr-resources-service';
import { AllClaims } from './all-claims';
import { isStatusOpen, readClaim } from './claim';
import { OpenClaims } from './open-claims';

/** Open claims as cards, and all of them as a list. The address tells which the user looks at. */
@Component({
  selector: 'app-workers-comp-claims',
  imports: [AllClaims, Loaded, NgbNavModule, OpenClaims],
  template: `
    <ul
      ngbNav
      #nav="ngbNav"
      class="nav-underline mb-3"
      [activeId]="reqSource()"
      (navChange)="onTabChange($event)"
    >
      <li ngbNavItem="OC" domId="tab-open-claims">
        <button type="button" ngbNavLink>Open Claims</button>
        <ng-template ngbNavContent>
          <app-workers-comp-open-claims
            *appLoaded="reply"
            [workersCompOpenClaimsData]="openClaims()"
          />
        </ng-template>
      </li>
      <li ngbNavItem="AC" domId="tab-all-claims">
        <button type="button" ngbNavLink>All Claims</button>
        <ng-template ngbNavContent>
          <app-workers-comp-all-claims *appLoaded="reply" [workersCompAllClaimsData]="claims()" />
        </ng-template>
      </li>
    </ul>
    <div [ngbNavOutlet]="nav"></div>
  `,
})
export class Claims {
  private readonly authService = inject(AuthService);
  private readonly hrResourcesService = inject(HrResourcesService);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);

  /**
   * Anything but 'AC', a missing parameter included, means the open claims. The two values must
   * match the ids of the tabs in the template. The route emits its parameters at once on
   * subscription, which requireSync demands, so the signal is never undefined.
   */
  protected readonly reqSource = toSignal(
    this.route.queryParamMap.pipe(map((query) => (query.get('reqSource') === 'AC' ? 'AC' : 'OC'))),
    { requireSync: true },
  );
  protected readonly reply = replyTo(
    () => this.authService.getClientID() ?? '',
    (clientId) => this.hrResourcesService.getWCCompClaimsList(clientId, 'A'),
  );
  /**
   * An empty list as long as the reply has no data or no Table. The rows don't name the company,
   * so it is taken from the session for each of them.
   */
  protected readonly claims = computed(() => {
    const company = this.authService.getClientDbaName() ?? '';
    return (this.reply.data()?.Table ?? []).map((row) => readClaim(row, company));
  });
  protected readonly openClaims = computed(() => this.claims().filter(isStatusOpen));

  protected onTabChange(change: NgbNavChangeEvent<string>): void {
    // Keeps the tabs from switching by themselves; otherwise they could run ahead of the address,
    // which is to decide.
    change.preventDefault();
    const queryParams = { reqSource: change.nextId };
    // With no path given the user stays on the page, and merge keeps the other query parameters.
    // The new address then reaches the tabs through reqSource.
    this.router.navigate([], { queryParams, queryParamsHandling: 'merge' });
    // Every change of tab asks the back office again, so the claims shown are fresh.
    this.reply.reload();
  }
}
