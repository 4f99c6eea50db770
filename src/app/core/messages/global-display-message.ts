import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
} from '@angular/core';
import { AlertBox } from './alert-box';
import { DisplayAlertMessageService } from './display-alert-message-service';

/**
 * The place of the screen's message: `<app-global-display-message />` above the content. `of` is for a
 * part of the screen that keeps a message of its own. With the class `floating` it stands over the content.
 */
@Component({
  selector: 'app-global-display-message',
  imports: [AlertBox],
  template: `
    @if (message().showMessage()) {
      <app-alert-box
        [type]="message().messageType()"
        [text]="message().displayMessage()"
        [closeable]="closeable()"
        [retry]="message().retry()"
        (closed)="message().resetGlobalMessage()"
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

  readonly of = input<DisplayAlertMessageService>();
  readonly closeable = input(false, { transform: booleanAttribute });

  protected readonly message = computed(() => this.of() ?? this.displayAlertMessageService);

  /** That of a part stays at its place. */
  protected readonly isPassing = computed(
    () => !this.of() && this.message().messageType() === 'success',
  );

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Pages below a dialog are hidden from screen readers, too.
    const isSeen = () => !this.of() && !nativeElement.closest('[aria-hidden="true"]');
    inject(DestroyRef).onDestroy(this.displayAlertMessageService.addDisplay(isSeen));
    // Who saves at the end of a long form would not see what became of it.
    afterRenderEffect(() => {
      if (this.message().showMessage()) nativeElement.scrollIntoView?.({ block: 'nearest' });
    });
  }
}
