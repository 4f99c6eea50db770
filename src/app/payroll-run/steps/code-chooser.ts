/*
 * Lets the user tick pay or deduction codes and closes the dialog with the set of ticked ones. The
 * list comes from a function given as input; the ticks start from its default codes and live in a
 * local signal, so nothing outside changes until Apply. Resetting calls back to the opener, and
 * the dialog follows through the signals which that function reads.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import type { DeductionCodeColumn, PayCodeColumn } from '../run-state/timesheet';

/** Asks which codes have a column in the timesheet. Closes with those chosen. */
@Component({
  selector: 'app-code-chooser',
  imports: [DialogFrame],
  template: `
    <app-dialog-frame [title]="title()">
      @for (group of groups(); track group.type) {
        <fieldset class="mb-3">
          <legend class="h5" [class.visually-hidden]="groups().length === 1">
            {{ group.type }}
          </legend>
          <div class="codes">
            @for (code of group.codes; track code.code) {
              <label class="form-check">
                <input
                  type="checkbox"
                  class="form-check-input"
                  [checked]="chosen().has(code.code)"
                  (change)="toggle(code.code)"
                />
                {{ code.name }}
              </label>
            }
          </div>
        </fieldset>
      }
      <ng-container dialogFooter>
        @if (reset(); as reset) {
          <button type="button" class="btn btn-outline-primary me-auto" (click)="reset()">
            Reset Defaults
          </button>
        }
        <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
          Close
        </button>
        <button type="button" class="btn btn-primary" (click)="dialog.close(chosen())">
          Apply
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
  styles: `
    .codes {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(12rem, 1fr));
      gap: 0 1rem;
    }
  `,
})
export class CodeChooser {
  protected readonly dialog = inject<DialogHandle<ReadonlySet<string>>>(DialogHandle);

  readonly title = input.required<string>();
  /** Read anew when they are reset while the dialog is open. */
  readonly codes = input.required<() => readonly (PayCodeColumn | DeductionCodeColumn)[]>();
  /** Goes back to the client's own choice. */
  readonly reset = input<() => void>();

  /**
   * Writable, yet computed anew when `codes` or a signal read inside its function changes; ticks
   * made until then are dropped in favour of the defaults. A reset shows up here only by way of
   * such a signal.
   */
  protected readonly chosen = linkedSignal<ReadonlySet<string>>(
    () =>
      new Set(
        this.codes()()
          .filter(({ isDefault }) => isDefault)
          .map(({ code }) => code),
      ),
  );
  /**
   * Hourly codes come before fixed ones, and a type without codes gets no group. If one group is
   * left, its legend is hidden visually but stays for screen readers.
   */
  protected readonly groups = computed(() =>
    (['Hourly', 'Fixed'] as const)
      .map((type) => ({ type, codes: this.codes()().filter((code) => code.type === type) }))
      .filter(({ codes }) => codes.length),
  );

  /**
   * `delete` answers whether the code was in the set, so a ticked one is removed and another is
   * added. This works on a copy because a signal that gets the same set back tells nobody of a
   * change.
   */
  protected toggle(code: string): void {
    this.chosen.update((chosen) => {
      const changed = new Set(chosen);
      if (!changed.delete(code)) changed.add(code);
      return changed;
    });
  }
}
