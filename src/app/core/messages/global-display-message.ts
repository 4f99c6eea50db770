import { Component, inject } from '@angular/core';
import { DisplayAlertMessageService } from './display-alert-message-service';

@Component({ selector: 'app-global-display-message', template: '{{ alert.displayMessage() }}' })
export class GlobalDisplayMessage {
  protected readonly alert = inject(DisplayAlertMessageService);
}
