/*
 * Draws a toast for each export in its list: a spinner while the item has no failure, the failure
 * with a close button once it has one. It keeps no state of its own. `ExportProgress` creates it
 * once, binds its signal of exports to the input and takes an item out when the output names it,
 * which makes the toast go.
 */
import { Component, inject, input, output } from '@angular/core';
import { SAY } from '../../core/ui/words';

export interface RunningExport {
  title: string;
  /**
   * Decides which toast is drawn. An empty text counts as none: the spinner would stay, without a
   * button to close it.
   */
  failure?: string;
}

/** Tells in a corner of the page which exports are under way and which have failed. */
@Component({
  selector: 'app-export-notice',
  template: `
    <div class="toast-container position-fixed end-0 p-3" role="status">
      @for (item of running(); track $index) {
        <div class="toast show" [class.under-way]="!item.failure">
          <div class="d-flex align-items-center px-3 gap-2">
            @if (item.failure) {
              <div class="toast-body flex-grow-1 px-0">
                <strong class="d-block">{{ say(item.title) }}</strong>
                {{ say(item.failure) }}
              </div>
              <button
                type="button"
                class="btn-close"
                [attr.aria-label]="say('Close')"
                (click)="dismissed.emit(item)"
              ></button>
            } @else {
              <span class="spinner-border spinner-border-sm text-primary"></span>
              <div class="toast-body px-0">
                {{ say('Preparing {{title}}...', { title: say(item.title) }) }}
              </div>
            }
          </div>
        </div>
      }
    </div>
  `,
  styles: `
    .toast-container {
      bottom: 0;

      /* Above the menu of a phone, which may be needed meanwhile. */
      @media (max-width: 767.98px) {
        bottom: calc(3.5rem + env(safe-area-inset-bottom));
      }
    }
    .toast {
      --bs-toast-bg: var(--bs-white);
    }
    /* A short export is over before it is worth a word. */
    .under-way {
      animation: appear 0s 0.4s backwards;
    }
    @keyframes appear {
      from {
        visibility: hidden;
      }
    }
  `,
})
export class ExportNotice {
  readonly running = input.required<readonly RunningExport[]>();
  /**
   * Emits the very object from the list, since `ExportProgress` finds it by identity; a copy would
   * remove nothing.
   */
  readonly dismissed = output<RunningExport>();

  protected readonly say = inject(SAY);
}
