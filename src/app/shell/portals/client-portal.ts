import { Component } from '@angular/core';
import { PortalFrame } from './portal-frame';

@Component({
  selector: 'app-client',
  imports: [PortalFrame],
  template: `<app-portal-frame [headerType]="0" />`,
})
export class ClientPortal {}
