import { Component } from '@angular/core';
import { EmployeeRail } from '../../client-portal/rail/employee-rail';
import { PortalFrame } from './portal-frame';
import { signOnToTimeVendor } from './time-vendor-sign-on';

@Component({
  selector: 'app-employee',
  imports: [EmployeeRail, PortalFrame],
  template: `
    <app-portal-frame [widePages]="widePages">
      <ng-template #leftRail><app-employee-rail /></ng-template>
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
