import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { AlertBox } from './alert-box';
import { DisplayAlertMessageService, MessageType } from './display-alert-message-service';

/**
 * The place of the screen's message: `<app-global-display-message />` above the content. Inputs are
 * for a screen that keeps a message of its own.
 */
@Component({
  selector: 'app-global-display-message',
  imports: [AlertBox],
  template: `
    @if (shown()) {
      <app-alert-box
        [type]="message().type"
        [text]="message().text"
        [closeable]="closeable()"
        [retry]="message().retry"
        (closed)="close()"
      />
    }
  `,
  styles: `
    :host {
      display: block;
      /* Room for the header that stays at the top of the window. */
      scroll-margin-top: 6rem;
    }
  `,
})
export class GlobalDisplayMessage {
  private readonly displayAlertMessageService = inject(DisplayAlertMessageService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly showMessage = input<boolean>();
  readonly messageType = input<MessageType>();
  readonly displayMessage = input<string>();
  readonly showErrorInModal = input<boolean>();
  readonly closeable = input(false, { transform: booleanAttribute });

  protected readonly message = computed(() => {
    const shared = this.displayAlertMessageService;
    return {
      show:
        (this.showMessage() ?? shared.showMessage()) &&
        !(this.showErrorInModal() ?? shared.showErrorInModal()),
      type: this.messageType() ?? shared.messageType(),
      text: this.displayMessage() ?? shared.displayMessage(),
      retry: this.displayMessage() === undefined ? shared.retry() : undefined,
    };
  });

  /** A new message shows again after the last one was closed. */
  protected readonly shown = linkedSignal(() => this.message().show);

  constructor() {
    const { nativeElement } = this.element;
    // Pages below a dialog are hidden from screen readers, too.
    const isSeen = () =>
      this.showMessage() === undefined && !nativeElement.closest('[aria-hidden="true"]');
    inject(DestroyRef).onDestroy(this.displayAlertMessageService.addDisplay(isSeen));
    // Who saves at the end of a long form would not see what became of it.
    afterRenderEffect(() => {
      if (this.shown()) this.element.nativeElement.scrollIntoView?.({ block: 'nearest' });
    });
  }

  protected close(): void {
    this.shown.set(false);
    if (this.showMessage() === undefined) this.displayAlertMessageService.resetGlobalMessage();
  }
}
