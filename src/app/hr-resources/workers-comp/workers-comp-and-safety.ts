/*
 * Puts the claims, the state posters and the risk control together on one page. Claims and posters
 * each need a menu code; the risk control shows without one.
 */
import { Component, inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { PageHeading } from '../../core/page/page-heading';
import { Claims } from './claims';
import { RiskControl } from './risk-control';
import { StatePosters } from './state-posters';

/** What happens after accidents at work, and how to avoid them. */
@Component({
  selector: 'app-workers-comp-and-safety',
  imports: [Claims, PageHeading, RiskControl, StatePosters],
  template: `
    <app-page-heading text="Workers' Comp" />
    <div class="row g-3">
      @if (workersCompClaims) {
        <div class="col-lg-9"><app-workers-comp-claims /></div>
      }
      <div class="vstack gap-3" [class.col-lg-3]="workersCompClaims">
        @if (statePosters) {
          <app-workers-comp-posters />
        }
        <app-workers-comp-risk />
      </div>
    </div>
  `,
})
export class WorkersCompAndSafety {
  /**
   * Has to stand above the fields that call isGranted, because fields are initialised in order.
   */
  private readonly menuAccess = inject(MenuAccess);

  /**
   * Asked once, while the page is built. Without the claims the other column drops col-lg-3 and
   * takes the whole row.
   */
  protected readonly workersCompClaims = this.isGranted('DOTNETGETWCCOMPCLAIMS');
  protected readonly statePosters = this.isGranted('DOTNETGETWCSTATEFORMS');

  private isGranted(code: string): boolean {
    return this.menuAccess.isAllowAccessSecondary('WORKERSCOMPENSATIONHDR', code);
  }
}
