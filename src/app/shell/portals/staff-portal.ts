/*
 * Gives staff pages the common frame, without rail or wide pages.
 */
import { Component } from '@angular/core';
import { PortalFrame } from './portal-frame';

@Component({
  selector: 'app-staff',
  imports: [PortalFrame],
  template: `<app-portal-frame />`,
})
export class StaffPortal {}
