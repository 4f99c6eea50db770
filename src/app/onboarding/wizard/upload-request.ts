/*
 * Shows a request with a button that opens the upload dialog, and a word of thanks once the dialog
 * reports success. The button is disabled after the onboarding was submitted.
 */
import { Component, inject, input, signal } from '@angular/core';
import { AlertBox } from '../../core/messages/alert-box';
import { Dialog } from '../../core/ui/dialog/dialog';
import { OnboardingForm } from '../onboarding-form';
import { UploadGsw } from './upload-gsw';

/** Asks for documents, and tells when they are stored: nobody sees them here again. */
@Component({
  selector: 'app-upload-request',
  imports: [AlertBox],
  template: `
    <app-alert-box type="info" [text]="text()">
      <button
        type="button"
        class="btn btn-sm btn-outline-primary d-block my-2"
        [disabled]="onboarding.isSubmitted()"
        (click)="upload()"
      >
        Upload
      </button>
      @if (isStored()) {
        Thank you, your documents have been uploaded.
      }
    </app-alert-box>
  `,
})
export class UploadRequest {
  private readonly dialog = inject(Dialog);
  protected readonly onboarding = inject(OnboardingForm);

  readonly text = input.required<string>();
  readonly gswPageNumber = input.required<string>();

  protected readonly isStored = signal(false);

  protected upload(): void {
    // The signal itself is handed over, not its value: the dialog writes to it and this component
    // draws the result, also when the upload ends after the dialog was closed.
    const inputs = { gswPageNumber: this.gswPageNumber(), isStored: this.isStored };
    this.dialog.open(UploadGsw, { size: 'lg', inputs });
  }
}
