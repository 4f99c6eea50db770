/*
 * Frames the employee pages and signs on to the time vendor when the portal is created. The rail
 * is offered without a condition here, so it is up to the frame to hide it.
 */
import { Component } from '@angular/core';
import { Rail } from '../../client-portal/rail/rail';
import { PortalFrame } from './portal-frame';
import { signOnToTimeVendor } from './time-vendor-sign-on';

@Component({
  selector: 'app-employee',
  imports: [PortalFrame, Rail],
  template: `
    <app-portal-frame [widePages]="widePages">
      <ng-template #leftRail>
        @defer (on immediate) {
          <app-rail />
        }
      </ng-template>
    </app-portal-frame>
  `,
})
export class EmployeePortal {
  protected readonly widePages =
    /^\/employee\/dashboard\/(approval-requests-processed|time-off-planned)/;

  constructor() {
    signOnToTimeVendor();
  }
}
