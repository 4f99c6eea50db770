import { Component, input } from '@angular/core';
import { AlertBox } from './alert-box';

/** A warning or success line that a screen manages itself. */
@Component({
  selector: 'app-global-error-message',
  imports: [AlertBox],
  template: `
    @if (showError()) {
      <app-alert-box type="warning" [text]="errorMsg()" />
    }
    @if (showSuccess()) {
      <app-alert-box type="success" [text]="errorMsg()" />
    }
  `,
})
export class GlobalErrorMessage {
  readonly showError = input(false);
  readonly showSuccess = input(false);
  readonly errorMsg = input('');
}
