import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateField } from '../../core/ui/date-field/date-field';
import { Estimate } from './estimate';
import type { DayName } from './loan';

/** A date of the loan. What isn't one yet is the field's alone; the estimate goes on with the former day. */
@Component({
  selector: 'app-ppp-loan-day',
  imports: [DateField],
  template: `
    <app-date-field
      #field
      [label]="label()"
      [hint]="hint()"
      [min]="limits().start"
      [max]="limits().end"
      [disabled]="disabled()"
      [value]="shown()"
      (valueChange)="take($event)"
      (touch)="leave(field)"
    />
  `,
  host: { class: 'd-block' },
})
export class LoanDay {
  readonly name = input.required<DayName>();
  readonly label = input.required<string>();
  readonly hint = input('');
  readonly disabled = input(false);

  protected readonly estimate = inject(Estimate);
  protected readonly limits = computed(() => this.estimate.limitsOf(this.name()));
  protected readonly shown = linkedSignal(() => this.estimate.dayIn(this.name()));

  protected take(day: NgbDateStruct | null): void {
    this.shown.set(day);
    this.estimate.changeDay(this.name(), day);
  }

  /** An empty field counts once it has been left; what can't be read changes nothing. */
  protected leave(field: DateField): void {
    if (!field.unreadable().length) this.estimate.changeDay(this.name(), field.value(), true);
  }
}
