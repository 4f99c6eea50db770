import { Component, input } from '@angular/core';
import type { ReplyMessage } from '../back-office/reply';
import { AlertBox } from './alert-box';

/**
 * What a `saver` has to tell, if anything; `*appLoaded` does the same for what is loaded.
 *
 *     <app-reply-box [of]="saving.message()" />
 */
@Component({
  selector: 'app-reply-box',
  imports: [AlertBox],
  template: `
    @if (of(); as message) {
      <app-alert-box [type]="message.type" [text]="message.text" [retry]="message.retry" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class ReplyBox {
  readonly of = input.required<ReplyMessage | undefined>();
}
