import { Component, forwardRef, inject, input, signal, viewChild } from '@angular/core';
import {
  AbstractControl,
  ControlValueAccessor,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  ValidationErrors,
  Validator,
} from '@angular/forms';
import {
  NgbDateParserFormatter,
  NgbDateStruct,
  NgbInputDatepicker,
} from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateFormatter } from '../../dates/date-formatter';
import { Icon } from '../icon/icon';
import { WORDS } from '../words';

/**
 * A calendar day, typed as "MM/DD/YYYY" or eight digits, or picked. Its value is a date structure, or
 * `null` while empty or not a date; a text that is no date, or a day out of bounds, makes it invalid.
 *
 * ```html
 * <label for="start" class="form-label">Start Date</label>
 * <app-date-field inputId="start" [formControl]="start" [min]="utilities.reports_MinDate" />
 * ```
 */
@Component({
  selector: 'app-date-field',
  imports: [Icon, NgbInputDatepicker],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => DateField), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => DateField), multi: true },
    { provide: NgbDateParserFormatter, useExisting: DateFormatter },
  ],
  template: `
    <div class="input-group flex-nowrap">
      <input
        #picker="ngbDatepicker"
        class="form-control"
        ngbDatepicker
        container="body"
        placeholder="MM/DD/YYYY"
        inputmode="numeric"
        autocomplete="off"
        [id]="inputId()"
        [attr.aria-label]="label()"
        [attr.aria-invalid]="unreadable()"
        [firstDayOfWeek]="7"
        [minDate]="min()!"
        [maxDate]="max()!"
        [disabled]="disabled()"
        (keydown.enter)="$event.preventDefault(); picker.toggle()"
        (keydown.arrowdown)="$event.preventDefault(); picker.open()"
      />
      <button
        type="button"
        class="btn border"
        [attr.aria-label]="words().txt_cal"
        [disabled]="disabled()"
        (click)="picker.toggle()"
      >
        <app-icon name="calendar3" />
      </button>
    </div>
  `,
  styleUrl: './date-field.scss',
})
export class DateField implements ControlValueAccessor, Validator {
  readonly inputId = input('');
  /** Names the field where no visible label does. */
  readonly label = input<string>();
  readonly min = input<NgbDateStruct>();
  readonly max = input<NgbDateStruct>();

  protected readonly words = inject(WORDS);
  protected readonly disabled = signal(false);
  protected readonly unreadable = signal(false);
  private readonly picker = viewChild.required(NgbInputDatepicker);

  writeValue(date: NgbDateStruct | null) {
    this.unreadable.set(false);
    this.picker().writeValue(date);
  }

  registerOnChange(changed: (date: NgbDateStruct | null) => void) {
    // The date picker hands on a text that is no date as it was typed.
    this.picker().registerOnChange((value: NgbDateStruct | string | null) => {
      this.unreadable.set(typeof value === 'string');
      changed(typeof value === 'string' ? null : value);
    });
  }

  registerOnTouched(touched: () => void) {
    this.picker().registerOnTouched(touched);
  }

  registerOnValidatorChange(revalidate: () => void) {
    this.picker().registerOnValidatorChange(revalidate);
  }

  setDisabledState(disabled: boolean) {
    this.disabled.set(disabled);
  }

  validate(control: AbstractControl): ValidationErrors | null {
    return this.unreadable() ? { date: 'Not a date' } : this.picker().validate(control);
  }
}
