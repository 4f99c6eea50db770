import { Component } from '@angular/core';
import { PortalFrame } from './portal-frame';

@Component({
  selector: 'app-onboarding',
  imports: [PortalFrame],
  template: `<app-portal-frame [widePages]="widePages" />`,
})
export class OnboardingPortal {
  protected readonly widePages = /^\/onboarding\/wizard/;
}
