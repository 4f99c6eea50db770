import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  ElementRef,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import type { ReplyMessage } from '../back-office/reply';
import { AlertBox } from './alert-box';

/**
 * What a `saver` has to tell, if anything; it scrolls into view then. `*appLoaded` does the same for what
 * is loaded.
 *
 *     <app-reply-box [of]="saving.message()" />
 */
@Component({
  selector: 'app-reply-box',
  imports: [AlertBox],
  template: `
    @if (shown(); as message) {
      <app-alert-box
        [type]="message.type"
        [text]="message.text"
        [retry]="message.retry"
        [retryText]="message.retryText ?? 'txt_retry'"
        [closeable]="closeable()"
        (closed)="shown.set(undefined)"
      />
    }
  `,
  styles: `
    :host {
      display: block;
      /* Room for the header, and for the menu of a phone. */
      scroll-margin: 6rem 0;
    }
  `,
})
export class ReplyBox {
  readonly of = input.required<ReplyMessage | undefined>();
  /** Lets the user put it away, until there is another one. */
  readonly closeable = input(false, { transform: booleanAttribute });

  protected readonly shown = linkedSignal(() => this.of());

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    afterRenderEffect(() => {
      const message = this.of();
      if (message && 'outcome' in message) this.host.scrollIntoView?.({ block: 'nearest' });
    });
  }
}
