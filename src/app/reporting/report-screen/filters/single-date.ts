/*
 * Holds one day that the user picks and offers it to the report as formatted text. The control
 * passes the day of its date field to choose(), which stores it and tells the base class. The
 * value and both checks are derived from that one signal. The earliest and latest day are handed
 * to the date field only; choose() checks no range.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { ReportYears } from '../../../core/dates/report-years';
import { DateField } from '../../../core/ui/date-field/date-field';
import { ReportFilter } from './report-filter';

/** One calendar day, "MM/DD/YYYY". */
export class SingleDate extends ReportFilter<string> {
  private readonly reportYears = inject(ReportYears);
  private readonly formatter = inject(DateFormatter);

  readonly control = SingleDateControl;
  readonly date = signal<NgbDateStruct | null>(null);
  readonly value = computed(() => this.formatter.format(this.date()));

  constructor(readonly label: string) {
    super();
  }

  choose(date: NgbDateStruct | null): void {
    // Stored before chosen(), which runs the onChoice action at once: that action may read the new
    // value. A cleared date, null, counts as a choice too.
    this.date.set(date);
    this.chosen();
  }

  override isComplete(): boolean {
    // Hangs on compareNgDates giving 0 for the date against itself, not on a null check as in
    // emptyField().
    return this.reportYears.compareNgDates(this.date(), this.date()) === 0;
  }

  override emptyField(): string | undefined {
    return this.date() ? undefined : this.label;
  }
}

@Component({
  selector: 'app-single-date-control',
  imports: [DateField],
  template: `
    <app-date-field
      [label]="filter().label"
      [title]="reportYears.reports_DateTooltip"
      [min]="reportYears.reports_MinDate"
      [max]="reportYears.reports_MaxDate"
      [value]="filter().date()"
      (valueChange)="filter().choose($event)"
    />
  `,
  styles: `
    :host {
      width: var(--filter-width, 11.5rem);
    }
  `,
})
export class SingleDateControl {
  protected readonly reportYears = inject(ReportYears);
  readonly filter = input.required<SingleDate>();
}
