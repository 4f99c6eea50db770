import { afterNextRender, Component, computed, inject, input, linkedSignal } from '@angular/core';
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
      (valueChange)="take($event, field)"
      (touch)="leave(field)"
      (focusout)="field.leave()"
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

  constructor() {
    // Who went over to the other loan amid the typing is asked when they are back.
    afterNextRender(() => this.estimate.changeDay(this.name(), this.shown(), true));
  }

  protected take(day: NgbDateStruct | null, field: DateField): void {
    this.shown.set(day);
    // One that is picked in the calendar is whole.
    const isTyped = document.activeElement?.id === field.inputId();
    this.estimate.changeDay(this.name(), day, !isTyped);
  }

  /** An empty field counts once it has been left, with its calendar; what can't be read changes nothing. */
  protected leave(field: DateField): void {
    if (field.unreadable().length || field.isOpen()) return;
    this.estimate.changeDay(this.name(), field.value(), true);
  }
}
