import { Component, computed, inject, input, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { Utilities } from '../../../core/dates/utilities';
import { AuthService } from '../../../core/session/auth-service';
import { DateField } from '../../../core/ui/date-field/date-field';
import { fieldId } from './choice';
import { ReportFilter } from './report-filter';

/** "MM/DD/YYYY", under the names that the back office knows. */
export interface Dates {
  dateStart: string;
  dateEnd: string;
}

/** Two calendar days, both needed, the first not after the second. */
export class DateRange extends ReportFilter<Dates> {
  private readonly authService = inject(AuthService);
  private readonly formatter = inject(DateFormatter);

  readonly control = DateRangeControl;
  readonly start = signal<NgbDateStruct | null>(null);
  readonly end = signal<NgbDateStruct | null>(null);
  readonly value = computed(() => ({
    dateStart: this.formatter.format(this.start()),
    dateEnd: this.formatter.format(this.end()),
  }));
  readonly isWrong = computed(() => this.choices() > 0 && !this.isComplete());

  constructor(
    readonly startLabel = 'Start Date',
    readonly endLabel = 'End Date',
  ) {
    super();
  }

  choose(side: 'start' | 'end', date: NgbDateStruct | null): void {
    this[side].set(date);
    this.chosen();
  }

  override isComplete(): boolean {
    return this.authService.compareNgDates(this.start(), this.end()) <= 0;
  }
}

/** The usual line of the chosen dates in an export. */
export function dateLine({ dateStart, dateEnd }: Dates): string {
  return `Start Date: ${dateStart}  End Date: ${dateEnd}\n`;
}

const limits = {
  'one year': { days: 365, refusal: 'End Date must be less than 1 Year from Start Date.' },
  'two years': { days: 730, refusal: 'Date Range Must Be Within Two Years.' },
};

/** For the `refusal` of a report that covers no more than this. */
export function refuseBeyond(
  limit: keyof typeof limits,
  { dateStart, dateEnd }: Dates,
): string | undefined {
  const { days, refusal } = limits[limit];
  return dayNumber(dateEnd) - dayNumber(dateStart) > days ? refusal : undefined;
}

/** Counted in UTC, where every day has 24 hours. */
function dayNumber(date: string): number {
  const [month, day, year] = date.split('/').map(Number);
  return Date.UTC(year, month - 1, day) / 86_400_000;
}

@Component({
  selector: 'app-date-range-control',
  imports: [DateField, FormsModule],
  template: `
    @for (field of fields(); track field.side) {
      <div>
        <label class="form-label mb-1" [attr.for]="field.id">{{ field.label }}</label>
        <app-date-field
          [inputId]="field.id"
          [title]="utilities.reports_DateTooltip"
          [min]="utilities.reports_MinDate"
          [max]="utilities.reports_MaxDate"
          [class.ng-invalid]="filter().isWrong()"
          [class.ng-touched]="filter().isWrong()"
          [ngModel]="filter()[field.side]()"
          (ngModelChange)="filter().choose(field.side, $event)"
        />
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: inherit;
    }
    div {
      /* The whole date stays readable beside the mark of a wrong one. */
      width: 11.5rem;
    }
    @media (max-width: 439.98px) {
      :host,
      div {
        width: 100%;
      }
    }
  `,
})
export class DateRangeControl {
  protected readonly utilities = inject(Utilities);
  readonly filter = input.required<DateRange>();

  protected readonly fields = computed(() => {
    const { startLabel, endLabel } = this.filter();
    return [
      { side: 'start' as const, label: startLabel, id: fieldId(startLabel) },
      { side: 'end' as const, label: endLabel, id: fieldId(endLabel) },
    ];
  });
}
