/*
 * Holds two amounts in signals and derives one value from them. The control sends each edit to
 * choose along with the side it belongs to, and both fields show the signals again. One comparison
 * of the two ends decides whether the filter is complete and whether the second field shows an
 * error.
 */
import { Component, computed, input, signal } from '@angular/core';
import { NumberField } from '../../../core/ui/field/number-field';
import { ReportFilter } from './report-filter';

/** Dollars, from and to; an empty field counts as 0. */
export class AmountRange extends ReportFilter<{ low: number; high: number }> {
  readonly control = AmountRangeControl;
  readonly low = signal<number | null>(0);
  readonly high = signal<number | null>(0);
  /**
   * The signals keep null, so an emptied field stays empty while the value has numbers: null and
   * 50 give { low: 0, high: 50 }.
   */
  readonly value = computed(() => ({ low: this.low() ?? 0, high: this.high() ?? 0 }));

  constructor(readonly label: string) {
    super();
  }

  choose(side: 'low' | 'high', amount: number | null): void {
    // Set before chosen is called, so that whatever this runs finds the new amount.
    this[side].set(amount);
    this.chosen();
  }

  /**
   * Equal ends pass, as 100 to 100 does; 100 to an empty field doesn't, since that counts as 0.
   */
  override isComplete(): boolean {
    return this.value().low <= this.value().high;
  }
}

@Component({
  selector: 'app-amount-range-control',
  imports: [NumberField],
  template: `
    <app-number-field
      unit="$"
      [label]="filter().label"
      [value]="filter().low()"
      (valueChange)="filter().choose('low', $event)"
    />
    <app-number-field
      label="Up To"
      unit="$"
      [errors]="outOfOrder()"
      [touched]="true"
      [value]="filter().high()"
      (valueChange)="filter().choose('high', $event)"
    />
  `,
  styles: `
    :host {
      display: flex;
      gap: 0.5rem;
      width: var(--filter-width, auto);
    }
    app-number-field {
      width: var(--filter-width, 9rem);
    }
  `,
  host: { role: 'group', '[attr.aria-label]': 'filter().label' },
})
export class AmountRangeControl {
  readonly filter = input.required<AmountRange>();

  protected readonly outOfOrder = computed(() =>
    this.filter().isComplete() ? [] : [{ kind: 'min', min: this.filter().low() }],
  );
}
