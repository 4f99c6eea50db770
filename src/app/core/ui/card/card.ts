import { Component, inject, input, output } from '@angular/core';
import type { ReplyMessage } from '../../back-office/reply';
import { ReplyBox } from '../../messages/reply-box';
import { TelvaroLoader } from '../../messages/telvaro-loader';
import type { RefreshWindow } from '../../session/refresh-window';
import { Icon } from '../icon/icon';
import { WORDS } from '../words';

/**
 * A card of a dashboard. Its message stands above the content, which may hold what did arrive.
 *
 * ```html
 * <app-card heading="Support" [isLoading]="cases.isLoading()" [message]="cases.message()">
 *   <button cardAction type="button" class="btn btn-sm btn-outline-primary">New Case</button>
 *   @if (cases.data(); as cases) { … } @else { <app-nothing-here text="No open cases." /> }
 *   <a cardButton class="btn btn-sm btn-outline-primary" routerLink="/client/support">Open Support</a>
 * </app-card>
 * ```
 */
@Component({
  selector: 'app-card',
  imports: [Icon, ReplyBox, TelvaroLoader],
  template: `
    <section
      class="card h-100"
      [class.reordered]="isInWidgetReorderMode()"
      [attr.aria-label]="heading()"
    >
      <div class="card-body d-flex flex-column">
        <div class="d-flex flex-wrap align-items-center gap-2 mb-3">
          <h2 class="me-auto mb-0">{{ heading() }}</h2>
          @if (refresh(); as refresh) {
            <!-- Hears the pointer also while the button rests. -->
            <span #hint (mouseenter)="hint.title = refresh.timeLeft() || words().txt_refresh">
              <button
                type="button"
                class="btn btn-sm btn-link"
                [attr.aria-label]="words().txt_refresh"
                [disabled]="refresh.isLocked()"
                (click)="refresh.reset(); refreshed.emit()"
              >
                <app-icon name="arrow-clockwise" />
              </button>
            </span>
          }
          <ng-content select="[cardAction]" />
        </div>
        <app-reply-box [of]="message()" />
        @if (isLoading()) {
          <app-telvaro-loader [isLoading]="true" />
        } @else {
          <ng-content />
        }
        <div class="buttons d-flex flex-wrap gap-2 mt-auto pt-3">
          <ng-content select="[cardButton]" />
        </div>
      </div>
    </section>
  `,
  styles: `
    :host {
      display: block;
      --loader-space: 3rem;
    }
    .reordered {
      outline: 1px dashed var(--bs-secondary-color);
      outline-offset: 5px;
    }
    button:disabled {
      pointer-events: auto;
      cursor: not-allowed;
    }
    .buttons:empty {
      display: none;
    }
  `,
})
export class Card {
  readonly heading = input.required<string>();
  /** The dashboard is being put in order: its cards can be moved, not used. */
  readonly isInWidgetReorderMode = input(false);
  readonly isLoading = input(false);
  readonly message = input<ReplyMessage>();
  /** Offers to fetch the content again, now and then. Start it when the answer has come. */
  readonly refresh = input<RefreshWindow>();
  readonly refreshed = output();

  protected readonly words = inject(WORDS);
}
