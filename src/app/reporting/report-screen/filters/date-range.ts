import { Component, computed, inject, input, signal } from '@angular/core';
import type { ValidationError } from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { plusDays, readDay } from '../../../core/dates/calendar-day';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { ReportYears } from '../../../core/dates/report-years';
import { DateField } from '../../../core/ui/date-field/date-field';
import { dayFault } from '../../../core/ui/date-field/days';
import { Pointer } from '../../../core/ui/field/pointer';
import { SAY } from '../../../core/ui/words';
import { ReportFilter } from './report-filter';

/** "MM/DD/YYYY", under the names that the back office knows. */
export interface Dates {
  dateStart: string;
  dateEnd: string;
}

interface Limits {
  tooltip: string;
  first: NgbDateStruct;
  last: NgbDateStruct;
}

/** Two calendar days, both needed, the first not after the second. */
export class DateRange extends ReportFilter<Dates> {
  private readonly reportYears = inject(ReportYears);
  private readonly formatter = inject(DateFormatter);

  readonly control = DateRangeControl;
  /** Undefined where every year may be chosen. */
  limits?: Limits = {
    tooltip: this.reportYears.reports_DateTooltip,
    first: this.reportYears.reports_MinDate,
    last: this.reportYears.reports_MaxDate,
  };
  prefix = () => '';
  private mayBeEmpty = false;
  private mayBeOpen = false;
  readonly start = signal<NgbDateStruct | null>(null);
  readonly end = signal<NgbDateStruct | null>(null);
  readonly value = computed(() => ({
    dateStart: this.formatter.format(this.start()),
    dateEnd: this.formatter.format(this.end()),
  }));

  constructor(
    readonly startLabel = 'Start Date',
    readonly endLabel = 'End Date',
  ) {
    super();
  }

  /** For what is kept longer than payrolls are. */
  ofAnyYear(): this {
    this.limits = undefined;
    return this;
  }

  /** For a report that covers all times without it; one date alone is no range. */
  orNone(): this {
    this.mayBeEmpty = true;
    return this;
  }

  /** One date alone, or none, sets no limit at the other end. */
  openEnded(): this {
    this.mayBeOpen = true;
    return this;
  }

  /** Lets the labels follow a choice: with "Issue " they are "Issue Start Date" and "Issue End Date". */
  prefixed(prefix: () => string): this {
    this.prefix = prefix;
    return this;
  }

  isMissing(side: 'start' | 'end'): boolean {
    const other = side === 'start' ? this.end : this.start;
    return !this[side]() && !this.mayBeOpen && !(this.mayBeEmpty && !other());
  }

  choose(side: 'start' | 'end', date: NgbDateStruct | null): void {
    this[side].set(date);
    this.chosen();
  }

  labelOf(side: 'start' | 'end'): string {
    return this.prefix() + (side === 'start' ? this.startLabel : this.endLabel);
  }

  clear(): void {
    this.start.set(null);
    this.end.set(null);
  }

  override isComplete(): boolean {
    const [start, end] = [this.start(), this.end()];
    if (this.mayBeOpen && (!start || !end)) return true;
    if (!start && !end) return this.mayBeEmpty;
    return this.limits
      ? this.reportYears.compareNgDates(start, end) <= 0
      : !!start && !!end && !dayFault(end, start, null);
  }

  override emptyField(): string | undefined {
    const side = (['start', 'end'] as const).find((side) => this.isMissing(side));
    return side && this.labelOf(side);
  }
}

/** The usual line of the chosen dates in an export. */
export function dateLine({ dateStart, dateEnd }: Dates): string {
  return `Start Date: ${dateStart}  End Date: ${dateEnd}\n`;
}

const limits = {
  'one quarter': {
    days: 92,
    refusal: 'Date Range Must Be Within One Quarter when All employees are selected.',
  },
  'one year': { days: 365, refusal: 'End Date must be less than 1 Year from Start Date.' },
  'two years': { days: 730, refusal: 'Date Range Must Be Within Two Years.' },
};

/** For the `refusal` of a report that covers no more than this. */
export function refuseBeyond(
  limit: keyof typeof limits,
  { dateStart, dateEnd }: Dates,
): string | undefined {
  const { days, refusal } = limits[limit];
  const [first, last] = [readDay(dateStart), readDay(dateEnd)];
  return first && last && plusDays(first, days) < last ? refusal : undefined;
}

@Component({
  selector: 'app-date-range-control',
  imports: [DateField],
  template: `
    @let start = filter().start();
    @let end = filter().end();
    @let limits = filter().limits;
    <app-date-field
      #startField
      [label]="say(filter().labelOf('start'))"
      [title]="limits && say(limits.tooltip)"
      [min]="limits?.first"
      [max]="limits?.last"
      [errors]="faults('start', startField)"
      [touched]="isLeft() && isBegun()"
      [value]="start"
      (valueChange)="filter().choose('start', $event)"
    />
    <app-date-field
      #endField
      [label]="say(filter().labelOf('end'))"
      [title]="limits && say(limits.tooltip)"
      [min]="limits?.first"
      [max]="limits?.last"
      [errors]="faults('end', endField)"
      [touched]="isLeft() && isBegun()"
      [value]="end"
      (valueChange)="filter().choose('end', $event)"
    />
  `,
  host: { '(focusin)': 'enter()', '(focusout)': 'leave($event)' },
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: inherit;
      width: var(--filter-width, auto);
    }
    app-date-field {
      /* The whole date stays readable beside the mark of a wrong one. */
      width: var(--filter-width, 11.5rem);
    }
  `,
})
export class DateRangeControl {
  readonly filter = input.required<DateRange>();

  protected readonly say = inject(SAY);
  private readonly pointer = inject(Pointer);
  protected readonly isBegun = computed(() => !!this.filter().start() || !!this.filter().end());
  /** Between the two dates, the range is still being chosen. */
  protected readonly isLeft = signal(true);

  /** What is marked stays so until it is mended. */
  protected enter(): void {
    if (!this.isBegun() || this.filter().isComplete()) this.isLeft.set(false);
  }

  protected leave({ currentTarget, relatedTarget }: FocusEvent): void {
    // Another window takes the focus only for a while.
    const next = (relatedTarget ?? document.activeElement) as Element;
    const isHere = (currentTarget as Element).contains(next) || next.closest('ngb-datepicker');
    if (!isHere) this.pointer.afterwards(() => this.isLeft.set(true));
  }

  /** Each field says what is wrong with the range, unless its own date is wrong already. */
  protected faults(side: 'start' | 'end', field: DateField): ValidationError[] {
    const filter = this.filter();
    if (!this.isLeft() || field.unreadable().length) return [];
    if (filter.isMissing(side)) return [{ kind: 'required' }];
    if (filter.isMissing(side === 'start' ? 'end' : 'start')) {
      return [{ kind: 'half', message: this.say('The other date is missing.') }];
    }
    const [start, end] = [filter.start(), filter.end()];
    const fault = side === 'start' ? dayFault(start, null, end) : dayFault(end, start, null);
    return fault ? [fault] : [];
  }
}
