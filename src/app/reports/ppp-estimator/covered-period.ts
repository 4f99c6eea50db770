import { Component, computed, inject } from '@angular/core';
import { DateFormatter } from '../../core/dates/date-formatter';
import { DateField } from '../../core/ui/date-field/date-field';
import { RadioField } from '../../core/ui/field/radio-field';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { Estimate } from './estimate';
import { firstLoanDay } from './periods';

/** In which days costs count: chosen on the older form, with an end of its own on the one of 2021. */
@Component({
  selector: 'app-ppp-covered-period',
  imports: [DateField, RadioField, ReadOnlyField],
  templateUrl: './covered-period.html',
  styleUrl: './covered-period.scss',
})
export class CoveredPeriod {
  protected readonly estimate = inject(Estimate);
  protected readonly dates = inject(DateFormatter);
  protected readonly firstDay = firstLoanDay;

  /** An application is about the period that its estimate was made for. */
  protected readonly isLocked = computed(() => this.estimate.loan().mode === 'APPLICATION');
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
}
