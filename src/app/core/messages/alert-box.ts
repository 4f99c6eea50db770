/*
 * Shows one message with an icon, projected content and optional buttons to retry or close. The
 * `type` decides both the look and the role: success and info are a polite status, everything else
 * an alert. The text passes through `translated` and `say` before it is rendered as HTML. A status
 * text starts out inert and is released by a timer, while an alert is available at once.
 */
import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { Icon, IconName } from '../ui/icon/icon';
import { TextLinks } from '../ui/text/text-links';
import { SAY, WORDS } from '../ui/words';
import { translated, type MessageType } from './display-alert-message-service';

const looks: Record<string, { style: string; icon: IconName }> = {
  success: { style: 'alert-success', icon: 'check-circle-fill' },
  info: { style: 'alert-light', icon: 'info-circle-fill' },
  danger: { style: 'alert-danger', icon: 'exclamation-octagon-fill' },
};
/**
 * Stands in for each type without an entry in `looks`: 'warning', 'exceptions' and the empty one.
 */
const warning = { style: 'alert-warning', icon: 'exclamation-triangle-fill' } as const;

/** A text of one kind, which may hold lines and simple markup. */
@Component({
  selector: 'app-alert-box',
  imports: [Icon, TextLinks],
  template: `
    <div
      class="alert d-flex align-items-start gap-2"
      [class]="look().style"
      [attr.role]="isStatus() ? 'status' : 'alert'"
    >
      <app-icon class="flex-shrink-0" [name]="look().icon" />
      <div class="flex-grow-1 text-break">
        <span
          appTextLinks
          class="text"
          [innerHTML]="shown()"
          [inert]="isStatus() && !isKnown()"
        ></span>
        <ng-content />
      </div>
      @if (retry(); as retry) {
        <button type="button" class="btn btn-link alert-link flex-shrink-0 p-0" (click)="retry()">
          {{ words()[retryText()] }}
        </button>
      }
      @if (closeable()) {
        <button
          type="button"
          class="btn-close"
          [attr.aria-label]="words().txt_cls"
          (click)="closed.emit()"
        ></button>
      }
    </div>
  `,
  styles: `
    .text {
      white-space: pre-line;
    }

    .text ::ng-deep a {
      font-weight: 500;
    }
  `,
})
export class AlertBox {
  readonly type = input.required<MessageType>();
  readonly text = input.required<string>();
  readonly closeable = input(false, { transform: booleanAttribute });
  /**
   * The box doesn't hide itself; whoever shows it has to remove it on this event.
   */
  readonly closed = output();
  /** Offers "Try again", for what failed to load: the `retry` of `replyTo`'s message. */
  readonly retry = input<() => void>();
  /**
   * A key into the words, not the label itself, so the button follows the language of the page.
   */
  readonly retryText = input<'txt_retry' | 'txt_look_again' | 'txt_files_again'>('txt_retry');

  protected readonly words = inject(WORDS);
  private readonly say = inject(SAY);
  /**
   * `translated` recognises the portal's own messages by their exact text, so it has to run before
   * `say` can change anything.
   */
  protected readonly shown = computed(() => this.say(translated(this.text(), this.words())));
  protected readonly isStatus = computed(() => ['success', 'info'].includes(this.type()));
  /** Screen readers tell only what comes into a status that was there before. */
  protected readonly isKnown = signal(false);
  protected readonly look = computed(() => looks[this.type()] ?? warning);

  constructor() {
    // Runs once per box: a text that changes later in the same box isn't held back again.
    const timer = setTimeout(() => this.isKnown.set(true), 200);
    // A box removed within the 200 ms must not leave its timer running.
    inject(DestroyRef).onDestroy(() => clearTimeout(timer));
  }
}
