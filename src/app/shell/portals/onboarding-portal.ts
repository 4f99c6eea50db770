/*
 * Frames the onboarding pages with featured links and contacts in the left rail. Addresses that
 * start with /onboarding/wizard match widePages, which makes the frame drop the rail and give the
 * wizard the whole width.
 */
import { Component } from '@angular/core';
import { DashboardContacts } from '../../client-portal/rail/dashboard-contacts';
import { FeaturedLinks } from '../../onboarding/featured-links';
import { PortalFrame } from './portal-frame';

@Component({
  selector: 'app-onboarding',
  imports: [DashboardContacts, FeaturedLinks, PortalFrame],
  template: `
    <app-portal-frame [widePages]="widePages">
      <ng-template #leftRail>
        <div class="d-grid gap-3">
          <app-getting-started-featured-links />
          <app-dashboard-contacts />
        </div>
      </ng-template>
    </app-portal-frame>
  `,
})
export class OnboardingPortal {
  protected readonly widePages = /^\/onboarding\/wizard/;
}
