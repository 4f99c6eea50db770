/*
 * Shows a button that opens a menu of actions for one pay stub of a list. The parent hands in the
 * stub and the actions, and a click passes that stub to the action's run, so the same actions can
 * serve every row. While isAwaited is true, the button is disabled and shows a spinner.
 */
import { Component, input } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';

export interface PayStubAction<Stub> {
  text: string;
  run: (stub: Stub) => void;
}

/** What the user can open of a pay stub in a list. */
@Component({
  selector: 'app-pay-stub-actions',
  imports: [NgbDropdownModule],
  template: `
    <div ngbDropdown container="body" placement="bottom-end top-end">
      <button
        type="button"
        class="btn btn-sm btn-outline-primary"
        ngbDropdownToggle
        [disabled]="isAwaited()"
        [attr.aria-label]="label()"
      >
        @if (isAwaited()) {
          <span class="spinner-border spinner-border-sm" aria-hidden="true"></span>
        }
        {{ text() }}
      </button>
      <div ngbDropdownMenu>
        @for (action of actions(); track $index) {
          <button type="button" ngbDropdownItem (click)="action.run(stub())">
            {{ action.text }}
          </button>
        }
      </div>
    </div>
  `,
})
export class PayStubActions<Stub> {
  readonly stub = input.required<Stub>();
  readonly actions = input.required<readonly PayStubAction<Stub>[]>();
  readonly text = input.required<string>();
  /**
   * Replaces the visible text for screen readers, so it should tell one row's button from the
   * next.
   */
  readonly label = input.required<string>();
  /** While its file is on the way. */
  readonly isAwaited = input(false);
}
