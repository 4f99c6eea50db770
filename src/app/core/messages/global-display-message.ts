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
 * for a screen that keeps a message of its own. With the class `floating` it stands over the content.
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

    /* A message that comes and goes by itself would move what stands below it under the pointer. */
    :host(:is(.passing, .floating)) {
      position: fixed;
      inset: auto 1rem 0;
      z-index: 1020;
      width: fit-content;
      margin: auto;
      filter: drop-shadow(0 0.25rem 0.5rem rgb(0 0 0 / 25%));

      /* Above the bar of a phone */
      @media (max-width: 767.98px) {
        bottom: calc(3.5rem + env(safe-area-inset-bottom));
      }
    }
  `,
  host: { '[class.passing]': 'isPassing()' },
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

  /** Only those of a screen stay. */
  protected readonly isPassing = computed(
    () => this.displayMessage() === undefined && this.message().type === 'success',
  );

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
