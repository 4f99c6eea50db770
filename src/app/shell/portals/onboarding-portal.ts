import { Component } from '@angular/core';
import { PortalFrame } from './portal-frame';

@Component({
  selector: 'app-onboarding',
  imports: [PortalFrame],
  template: `<app-portal-frame />`,
})
export class OnboardingPortal {}
