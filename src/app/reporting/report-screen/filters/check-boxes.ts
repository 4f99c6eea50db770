/*
 * Keeps one boolean per name in a single record. The keys of the labels give the names, which set
 * up the record and the boxes of the control alike. A click replaces the record through choose,
 * and isComplete looks in it for at least one tick.
 */
import { Component, inject, input, signal, type WritableSignal } from '@angular/core';
import { SAY } from '../../../core/ui/words';
import { ReportFilter } from './report-filter';

const noneTicked = 'First tick at least one of the boxes above.';

/** Several boxes that answer one question, such as which states to show; at least one is needed. */
export class CheckBoxes<Name extends string> extends ReportFilter<Record<Name, boolean>> {
  readonly control = CheckBoxesControl;
  readonly value: WritableSignal<Record<Name, boolean>>;
  readonly names: Name[];

  constructor(readonly labels: Record<Name, string>) {
    super();
    // Also the order of the boxes: keys come as they were written, except that integer-like ones
    // come first, ascending.
    this.names = Object.keys(labels) as Name[];
    // Made here because it needs the names; each one starts as false, so the record has no gaps.
    this.value = signal(
      Object.fromEntries(this.names.map((name) => [name, false])) as Record<Name, boolean>,
    );
  }

  choose(name: Name, isChecked: boolean): void {
    // A new object each time, since a signal takes the same reference for no change. Ticking b in
    // { a: true, b: false } gives { a: true, b: true }.
    this.value.update((value) => ({ ...value, [name]: isChecked }));
    this.chosen();
  }

  override isComplete(): boolean {
    return this.names.some((name) => this.value()[name]);
  }

  /**
   * Doesn't look at the boxes, so the text fits only while isComplete is false.
   */
  override lack(): string {
    return noneTicked;
  }
}

@Component({
  selector: 'app-check-boxes-control',
  template: `
    @for (name of filter().names; track name) {
      <label class="form-check mb-0">
        <input
          #box
          type="checkbox"
          class="form-check-input"
          [checked]="filter().value()[name]"
          (change)="filter().choose(name, box.checked)"
        />
        <span class="form-check-label">{{ say(filter().labels[name]) }}</span>
      </label>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: auto auto;
      gap: 0.5rem 1rem;
      padding-bottom: 0.375rem;
    }
    @media (max-width: 439.98px) {
      :host {
        width: 100%;
        row-gap: 0;
        padding: 0;
      }
    }
  `,
})
export class CheckBoxesControl {
  readonly filter = input.required<CheckBoxes<string>>();

  protected readonly say = inject(SAY);
}
