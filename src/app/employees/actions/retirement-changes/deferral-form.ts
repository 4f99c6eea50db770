import { Component, computed, inject } from '@angular/core';
import { disabled, form, FormField, max, min, required, validate } from '@angular/forms/signals';
import type { Sparse } from '../../../core/back-office/filled';
import { dateOf, readDay } from '../../../core/dates/calendar-day';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { AlertBox } from '../../../core/messages/alert-box';
import { readMoney } from '../../../core/money/money';
import { DateField } from '../../../core/ui/date-field/date-field';
import { cents } from '../../../core/ui/field/cents';
import { NumberField } from '../../../core/ui/field/number-field';
import { LineForm, LineFormDialog } from '../../change-dialog/line-form';
import type { LineRecord } from '../../change-dialog/list';
import { ClientEmployee401kDeferralsService } from './client-employee-401k-deferrals-service';
import { onOwnLiability } from './liability';

export const contributions = [
  { field: 'electivePercent', label: 'Traditional %', unit: '%' },
  { field: 'catchUpPercent', label: 'Traditional % Catch-Up', unit: '%' },
  { field: 'electiveAmount', label: 'Traditional $', unit: '$' },
  { field: 'catchUpAmount', label: 'Traditional $ Catch-Up', unit: '$' },
  { field: 'rothPercent', label: 'Roth %', unit: '%' },
  { field: 'rothCatchUpPercent', label: 'Roth % Catch-Up', unit: '%' },
  { field: 'rothAmount', label: 'Roth $', unit: '$' },
  { field: 'rothCatchUpAmount', label: 'Roth $ Catch-Up', unit: '$' },
  { field: 'postTaxPercent', label: 'Post- Tax %', unit: '%' },
  { field: 'postTaxAmount', label: 'Post- Tax $', unit: '$' },
] as const;

type Contribution = (typeof contributions)[number]['field'];

/** A line as it comes. */
export type Deferral = Sparse<
  Record<Contribution, string | number> & {
    detailEffectiveDate: string;
    allowEditFlag: boolean;
    deferralRecordChecksum: string;
  }
>;

/** What the employee has agreed with the plan, whatever the lines say. */
export type PlanHeader = Sparse<{
  clientPlan: string;
  allowNewDeferrals: boolean;
  eligibleForMatch: boolean;
  matchStartsOn: string;
  catchUpStartsAtLimit: boolean;
}>;

export interface DeferralRecord extends LineRecord<Deferral> {
  plan?: PlanHeader;
}

const item = '401k Deferrals';

@Component({
  selector: 'app-deferral-form',
  imports: [AlertBox, DateField, FormField, LineFormDialog, NumberField],
  template: `
    <app-line-form [item]="item" saveText="Confirm" [of]="this" [form]="form" [save]="askAndSave">
      <app-date-field label="Deduction Start Date" [formField]="form.date" />
      @if (ending(); as text) {
        <app-alert-box type="warning" [text]="text" />
      }
      @for (error of form.shares().errors(); track error.kind) {
        <app-alert-box type="info" [text]="error.message!" />
      }
      @for (value of contributions; track value.field) {
        <app-number-field
          [label]="value.label"
          [unit]="value.unit"
          [formField]="form.shares[value.field]"
        />
      }
    </app-line-form>
  `,
})
export class DeferralForm extends LineForm<Deferral, DeferralRecord> {
  private readonly service = inject(ClientEmployee401kDeferralsService);
  private readonly dates = inject(DateFormatter);

  protected readonly item = item;
  protected readonly contributions = contributions;

  protected readonly form = form(
    this.draft(
      (line) => {
        const values = contributions.map(({ field }) => [field, readMoney(line?.[field])]);
        return {
          date: this.dates.parse(line?.detailEffectiveDate),
          shares: Object.fromEntries(values) as Record<Contribution, number | null>,
        };
      },
      { code: ({ date }) => date },
    ),
    ({ date, shares }) => {
      required(date);
      disabled(date, { when: () => !!this.opened() });
      for (const { field, unit } of contributions) {
        min(shares[field], 0);
        if (unit === '$') cents(shares[field]);
        else max(shares[field], 100);
      }
      validate(shares, ({ value }) =>
        contributions.some(({ field }) => (value()[field] ?? -1) >= 0)
          ? undefined
          : {
              kind: 'noValue',
              message: 'Enter at least one value. Enter 0 to contribute nothing.',
            },
      );
      validate(shares, ({ value }) => {
        const percentages = contributions.filter(({ unit }) => unit === '%');
        const total = percentages.reduce((sum, { field }) => sum + (value()[field] ?? 0), 0);
        // Binary fractions add up to a hair more.
        return Number(total.toFixed(8)) > 100
          ? { kind: 'aboveAll', message: 'All percentages together cannot be more than 100.' }
          : undefined;
      });
    },
  );

  /** A new line takes the place of the one before it as a whole, and the form covers that. */
  protected readonly ending = computed(() => {
    const { date, shares } = this.form().value();
    if (this.line() || !date || !this.form.shares().valid()) return '';
    const startOf = (line: Deferral) => +(readDay(line.detailEffectiveDate ?? '') ?? NaN);
    const [before] = this.latest()()
      .lines.filter((line) => startOf(line) <= +dateOf(date))
      .sort((one, other) => startOf(other) - startOf(one));
    const texts = contributions
      .filter(({ field }) => shares[field] === null && readMoney(before?.[field]))
      .map(({ field, label }) => `${label} (${readMoney(before[field])})`);
    return texts.length
      ? `Ends on this date: ${texts.join(', ')}. Enter again what is to go on.`
      : '';
  });

  protected readonly save = () => {
    const { employeeId, clientId } = this.employee();
    const line = this.line();
    const { date, shares } = this.form().value();
    const sent = (field: Contribution) => {
      const { [field]: stored = '' } = line ?? { [field]: null };
      return shares[field] === readMoney(stored) ? stored : (shares[field] ?? '');
    };
    return this.service.setEmployee401kDeferralsUpdateData({
      employeeId,
      clientId,
      detailEffectiveDate: line ? line.detailEffectiveDate : this.dates.format(date),
      clientPlan: this.record().plan!.clientPlan,
      electivePercent: sent('electivePercent'),
      catchUpPercent: sent('catchUpPercent'),
      electiveAmount: sent('electiveAmount'),
      catchUpAmount: sent('catchUpAmount'),
      rothCatchUpPercent: sent('rothCatchUpPercent'),
      rothAmount: sent('rothAmount'),
      rothPercent: sent('rothPercent'),
      rothCatchUpAmount: sent('rothCatchUpAmount'),
      postTaxAmount: sent('postTaxAmount'),
      postTaxPercent: sent('postTaxPercent'),
      deferralRecordChecksum: line ? line.deferralRecordChecksum : 'null',
    });
  };
  protected readonly askAndSave = onOwnLiability(this, item, this.save, this.ending);
}
