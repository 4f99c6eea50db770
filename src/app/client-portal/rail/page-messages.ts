/*
 * Shows the messages of a list that belongs to someone else and writes to that same list when one
 * is closed.
 */
import { Component, input, type WritableSignal } from '@angular/core';
import { AlertBox } from '../../core/messages/alert-box';
import type { PageAlert } from '../../core/page/page-config-service';
import { WebLink } from '../../core/ui/text/web-link';

/** What screens have to say above the page; closing a message removes it from their list. */
@Component({
  selector: 'app-messages',
  imports: [AlertBox, WebLink],
  template: `
    @for (message of messages()(); track message) {
      <app-alert-box
        closeable
        [type]="message.type"
        [text]="message.text"
        (closed)="closeMessage(message)"
      >
        @if (message.actionUrl) {
          <a class="alert-link" [appWebLink]="message.actionUrl">{{ message.actionText }}</a>
        }
      </app-alert-box>
    }
  `,
})
export class PageMessages {
  /**
   * The input holds the signal itself, not its value, hence the double call in the template: the
   * first gives the signal, the second the list.
   */
  readonly messages = input.required<WritableSignal<PageAlert[]>>();

  protected closeMessage(message: PageAlert): void {
    // Compares by identity, so closing one of two messages with equal text leaves the other.
    this.messages().update((messages) => messages.filter((other) => other !== message));
  }
}
