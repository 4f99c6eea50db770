import { Component, computed, effect, inject, input, model, viewChild } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import {
  NgbDateParserFormatter,
  NgbDatepickerI18n,
  NgbDateStruct,
  NgbInputDatepicker,
} from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateFormatter } from '../../dates/date-formatter';
import { Field } from '../field/field';
import { ControlOf, FieldFrame } from '../field/field-frame';
import { typedValue } from '../field/typed-value';
import { Icon } from '../icon/icon';
import { SAY } from '../words';
import { CalendarWords } from './calendar-words';
import { dayFault } from './days';

/** The date picker hands on a text that is no date as it was typed. */
type Typed = NgbDateStruct | string | null;

/**
 * A calendar day, typed as "MM/DD/YYYY" or eight digits, or picked. Its value is a date structure, or
 * `null` while empty. Rules for its first and last day: `days`.
 *
 * ```html
 * <app-date-field label="Start Date" [formField]="form.start" />
 * ```
 */
@Component({
  selector: 'app-date-field',
  imports: [ControlOf, FieldFrame, Icon, NgbInputDatepicker],
  providers: [
    { provide: NgbDateParserFormatter, useExisting: DateFormatter },
    { provide: NgbDatepickerI18n, useClass: CalendarWords },
  ],
  template: `
    <app-field-frame [of]="this">
      <div class="input-group flex-nowrap">
        <input
          #picker="ngbDatepicker"
          class="form-control"
          ngbDatepicker
          container="body"
          [popperOptions]="intoWindow"
          [placeholder]="say('MM/DD/YYYY')"
          inputmode="numeric"
          autocomplete="off"
          [appControlOf]="this"
          [title]="title() ?? words().txt_years"
          [firstDayOfWeek]="7"
          [minDate]="min()!"
          [maxDate]="max()!"
          [disabled]="isLocked()"
          (keydown.enter)="enter($event)"
          (keydown.arrowdown)="$event.preventDefault(); picker.open()"
          (closed)="leaveFocus()"
        />
        <button
          type="button"
          class="btn border"
          [attr.aria-label]="words().txt_cal"
          [attr.aria-describedby]="inputId() + '-label'"
          [disabled]="isLocked()"
          (click)="toggle($event)"
        >
          <app-icon name="calendar3" />
        </button>
      </div>
    </app-field-frame>
  `,
  styleUrl: './date-field.scss',
})
export class DateField extends Field implements FormValueControl<NgbDateStruct | null> {
  readonly value = model<NgbDateStruct | null>(null);
  readonly min = input<NgbDateStruct>();
  readonly max = input<NgbDateStruct>();
  /** The tooltip; it tells how to reach far years unless a screen has another. */
  readonly title = input<string>();

  protected readonly say = inject(SAY);
  /** Where neither below nor above the field is room for the calendar, it lies over the field. */
  protected readonly intoWindow: NgbInputDatepicker['popperOptions'] = (options) => ({
    ...options,
    modifiers: [
      ...(options.modifiers ?? []),
      { name: 'preventOverflow', options: { altAxis: true } },
    ],
  });
  private readonly picker = viewChild.required(NgbInputDatepicker);
  private readonly typed = typedValue<NgbDateStruct | null, Typed>(
    this,
    (typed) => {
      if (typeof typed !== 'string') return { value: typed };
      if (!typed.trim()) return { value: null };
      return { error: { kind: this.formatter.parse(typed)?.year ? 'noDay' : 'date' } };
    },
    (date) => date,
  );
  override readonly unreadable: Field['unreadable'] = computed(() => {
    const fault = dayFault(this.value(), this.min(), this.max());
    return fault ? [fault] : this.typed.parseErrors();
  });

  private readonly formatter = inject(DateFormatter);

  constructor() {
    super();
    let shown: Typed = null;
    effect(() =>
      this.picker().registerOnChange((typed: Typed) => {
        shown = typed;
        this.typed.set(typed);
      }),
    );
    // What the user types stays as it is typed.
    effect(() => {
      const typed = this.typed();
      if (typed === shown) return;
      shown = typed;
      this.picker().writeValue(typed);
      // Else the day that is typed next would stand behind this one.
      const field = this.host.querySelector('input')!;
      if (field === document.activeElement) field.select();
    });
  }

  /** The calendar may open over its button: the second of two clicks must not choose a day. */
  protected toggle(first: MouseEvent) {
    this.picker().toggle();
    const ignoreSecond = (event: MouseEvent) => {
      const way = Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY);
      const isSecond = way < 20 && event.timeStamp - first.timeStamp < 500;
      // Those of a keyboard have no detail, and all the same place.
      if (event.detail && isSecond) event.stopPropagation();
    };
    const calendar = document.querySelector<HTMLElement>('ngb-datepicker');
    calendar?.addEventListener('click', ignoreSecond, { capture: true });
  }

  /** Opens and closes the calendar: who presses it twice to go on must not choose the day that is marked there. */
  protected enter(event: Event) {
    event.preventDefault();
    if (this.typed.parseErrors().length) {
      this.leave();
      return;
    }
    this.picker().toggle();
    const closeAgain = (next: KeyboardEvent) => {
      if (next.key !== 'Enter') return;
      next.preventDefault();
      next.stopPropagation();
      this.picker().close();
    };
    const calendar = document.querySelector<HTMLElement>('ngb-datepicker');
    calendar?.addEventListener('keydown', closeAgain, { capture: true, once: true });
  }

  /** The calendar takes the focus back as it closes, also from the field whose click has closed it. */
  protected leaveFocus() {
    const focused = document.activeElement as HTMLElement | null;
    const isElsewhere = focused?.matches('a, button, input, select, textarea');
    this.picker().restoreFocus = isElsewhere ? focused! : undefined!;
  }

  /** The user chooses in the calendar. */
  isOpen(): boolean {
    return this.picker().isOpen();
  }

  override textOf(value: NgbDateStruct | null): string {
    return this.formatter.format(value);
  }
}
