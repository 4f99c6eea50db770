import { Component } from '@angular/core';
import { PortalFrame } from './portal-frame';
import { signOnToTimeVendor } from './time-vendor-sign-on';

@Component({
  selector: 'app-employee',
  imports: [PortalFrame],
  template: `<app-portal-frame [widePages]="widePages" />`,
})
export class EmployeePortal {
  protected readonly widePages =
    /^\/employee\/dashboard\/(approval-requests-processed|time-off-planned)/;

  constructor() {
    signOnToTimeVendor();
  }
}
