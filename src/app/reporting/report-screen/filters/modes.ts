import { Component, computed, input, signal, type Type } from '@angular/core';
import { RadioField } from '../../../core/ui/field/radio-field';
import { textOptions } from '../../../core/ui/select-box/options';
import { ReportFilter } from './report-filter';

/**
 * What a report is run by: only the filters of the chosen mode show, and a change empties them. They
 * stand among the report's filters like all others.
 *
 *     private readonly dates = new DateRange();
 *     private readonly batch = new YearAndBatch();
 *     private readonly mode = new Modes({ 'By Date Range': [this.dates], 'By Year': [this.batch] });
 */
export class Modes<Name extends string> extends ReportFilter<Name> {
  readonly control: Type<unknown> = ModesControl;
  readonly names: Name[];
  readonly value;

  constructor(
    private readonly modes: Record<Name, (ReportFilter & { clear: () => void })[]>,
    initial?: Name,
    readonly label = 'Payrolls',
  ) {
    super();
    this.names = Object.keys(modes) as Name[];
    this.value = signal(initial ?? this.names[0]);
    for (const name of this.names) {
      for (const filter of modes[name]) filter.when(() => this.value() === name);
    }
  }

  choose(name: Name): void {
    for (const filter of this.modes[this.value()]) filter.clear();
    this.value.set(name);
    this.chosen();
  }
}

@Component({
  selector: 'app-modes-control',
  imports: [RadioField],
  template: `
    <app-radio-field
      [label]="filter().label"
      [options]="options()"
      [value]="filter().value()"
      (valueChange)="filter().choose($event!)"
    />
  `,
  styles: `
    /* In the middle of the fields beside it. */
    @media (min-width: 440px) {
      :host {
        margin-bottom: 0.6rem;
      }
    }
  `,
})
export class ModesControl {
  readonly filter = input.required<Modes<string>>();

  protected readonly options = computed(() => textOptions(this.filter().names));
}
