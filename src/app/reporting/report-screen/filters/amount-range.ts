import { Component, computed, input, signal } from '@angular/core';
import { NumberField } from '../../../core/ui/field/number-field';
import { ReportFilter } from './report-filter';

/** Dollars, from and to. */
export class AmountRange extends ReportFilter<{ low: number; high: number }> {
  readonly control = AmountRangeControl;
  readonly value = signal({ low: 0, high: 0 });

  constructor(readonly label: string) {
    super();
  }

  choose(side: 'low' | 'high', amount: number | null): void {
    this.value.update((range) => ({ ...range, [side]: amount ?? 0 }));
    this.chosen();
  }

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
      [errors]="outOfOrder()"
      [touched]="true"
      [value]="filter().value().low"
      (valueChange)="filter().choose('low', $event)"
    />
    <span class="to">to</span>
    <app-number-field
      unit="$"
      hideLabel
      [label]="filter().label + ', to'"
      [value]="filter().value().high"
      (valueChange)="filter().choose('high', $event)"
    />
  `,
  styles: `
    :host {
      display: flex;
      align-items: flex-end;
      gap: 0.5rem;
    }
    .to {
      line-height: 2.375rem;
    }
    app-number-field {
      width: 8.5rem;
    }
  `,
})
export class AmountRangeControl {
  readonly filter = input.required<AmountRange>();

  protected readonly outOfOrder = computed(() =>
    this.filter().isComplete() ? [] : [{ kind: 'max', max: this.filter().value().high }],
  );
}
