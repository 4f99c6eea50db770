import { Component, computed, inject } from '@angular/core';
import { DateFormatter } from '../../core/dates/date-formatter';
import { AlertBox } from '../../core/messages/alert-box';
import { RadioField } from '../../core/ui/field/radio-field';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { Estimate } from './estimate';
import { LoanDay } from './loan-day';

/** In which days costs count: chosen on the older form, with an end of its own on the one of 2021. */
@Component({
  selector: 'app-ppp-covered-period',
  imports: [AlertBox, LoanDay, RadioField, ReadOnlyField],
  templateUrl: './covered-period.html',
  styleUrl: './covered-period.scss',
})
export class CoveredPeriod {
  protected readonly estimate = inject(Estimate);
  protected readonly dates = inject(DateFormatter);

  protected readonly isApplication = computed(() => this.estimate.loan().mode === 'APPLICATION');
  protected readonly isAsked = computed(() => {
    const { alternative, covered, periods } = this.estimate;
    return !!alternative.data() && !!periods()?.end && !covered();
  });
  protected readonly weeksOptions = computed(() => [
    {
      value: '8 Weeks' as const,
      text: '8 Week Covered Period',
      disabled: !this.estimate.periods()?.mayTakeEightWeeks,
    },
    { value: '24 Weeks' as const, text: 'Extended Covered Period' },
  ]);
  protected readonly periodOptions = computed(() => [
    { value: 'Standard' as const, text: 'Standard Covered Period' },
    {
      value: 'Alternate' as const,
      text: 'Alternative Covered Period',
      disabled: !this.estimate.periods()?.alternative,
    },
  ]);

  /** An application is about the period of its estimate, as far as that is known. */
  protected isLocked(told: string | undefined): boolean {
    return this.estimate.alternative.isLoading() || (this.isApplication() && !!told);
  }
}
