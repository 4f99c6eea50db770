/*
 * Keeps the answer of a single box, which has a third state besides yes and no. The control shows
 * undefined as unticked, and each change goes through choose, which stores it and then reports it
 * with chosen.
 */
import { Component, input } from '@angular/core';
import { ReportFilter } from './report-filter';

/** A yes or no; undefined until the user has touched it, unless the client has stored an answer. */
export class CheckBox extends ReportFilter<boolean | undefined> {
  readonly control = CheckBoxControl;
  /**
   * A stored null becomes undefined and so counts as no answer, while a stored false stays one.
   */
  readonly value = this.untilChosen(() => this.stored?.() ?? undefined);

  constructor(
    readonly label: string,
    private readonly stored?: () => boolean | null | undefined,
  ) {
    super();
  }

  choose(value: boolean): void {
    this.value.set(value);
    this.chosen();
  }

  /**
   * Doesn't call chosen: Modes clears the filters of the mode that is left and then reports the
   * change once itself.
   */
  clear(): void {
    this.value.set(undefined);
  }
}

@Component({
  selector: 'app-check-box-control',
  template: `
    <label class="form-check mb-0">
      <input
        #box
        type="checkbox"
        class="form-check-input"
        [checked]="filter().value()"
        (change)="filter().choose(box.checked)"
      />
      <span class="form-check-label">{{ filter().label }}</span>
    </label>
  `,
  styles: `
    /* In the middle of the fields beside it. */
    :host {
      padding-bottom: 0.375rem;
    }
    @media (max-width: 439.98px) {
      :host {
        width: 100%;
        padding: 0;
      }
    }
  `,
})
export class CheckBoxControl {
  readonly filter = input.required<CheckBox>();
}
