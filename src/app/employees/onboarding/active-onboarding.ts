import { Component, inject } from '@angular/core';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { OnboardingEmployees } from './onboarding-employees';

@Component({
  selector: 'app-active-onboarding',
  imports: [DialogFrame, OnboardingEmployees],
  template: `
    <app-dialog-frame title="Active Onboarding">
      <app-onboarding-employees />
      <button type="button" dialogFooter class="btn btn-outline-primary" (click)="dialog.dismiss()">
        Close
      </button>
    </app-dialog-frame>
  `,
})
export class ActiveOnboarding {
  protected readonly dialog = inject(DialogHandle);
}
