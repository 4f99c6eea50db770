import { Component, inject, input } from '@angular/core';
import { dateOf } from '../../../core/dates/calendar-day';
import { DateFormatter } from '../../../core/dates/date-formatter';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import type { GridColumn } from '../../../core/ui/data-grid/column';
import { ReadOnlyField } from '../../../core/ui/field/read-only-field';
import { defineList } from '../../change-dialog/list';
import { ListChange } from '../../change-dialog/list-change';
import { ClientEmployee401kDeferralsService } from './client-employee-401k-deferrals-service';
import { contributions, DeferralForm, type Deferral, type PlanHeader } from './deferral-form';
import { FieldHelp, type FieldMeaning } from './field-help';
import { MatchForm } from './match-form';

interface DeferralsReply {
  clientSponsoredRetirementPlan: PlanHeader[];
  employee401kPlans: Deferral[];
}

@Component({
  selector: 'app-employee-payroll-401k-deferrals',
  imports: [FieldHelp, ListChange, ReadOnlyField],
  template: `
    <app-list-change #change [list]="list" [employee]="clientEmployee()">
      <app-field-help dialogMark heading="401k Deferral Election Details" [fields]="help" />
      @if (change.record()?.plan; as plan) {
        <div class="d-flex flex-wrap align-items-end gap-4 mb-3">
          <app-read-only-field label="Eligible for Match">
            {{ answer(plan.eligibleForMatch) }}
          </app-read-only-field>
          <app-read-only-field label="Match Starts On">
            {{ plan.matchStartsOn || '–' }}
          </app-read-only-field>
          <app-read-only-field label="Catch-Up Starts at Limit">
            {{ answer(plan.catchUpStartsAtLimit) }}
          </app-read-only-field>
          <button
            type="button"
            class="btn btn-sm btn-outline-primary"
            [disabled]="change.isBusy()"
            (click)="change.open(matchForm)"
          >
            Edit<span class="visually-hidden"> match</span>
          </button>
        </div>
        <p class="small text-body-secondary">
          A line applies from its start date until the next one starts. To change the deduction from
          a later day on, add a line.
        </p>
      } @else {
        <p class="text-body-secondary">
          This employee is not enrolled in a 401(k) plan of this company.
        </p>
      }
    </app-list-change>
  `,
  // Twelve columns have to fit.
  styles: `
    :host {
      --grid-cell-padding: 0.625rem 0.5rem;
    }
  `,
})
export class Deferrals {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployee401kDeferralsService);
  private readonly dates = inject(DateFormatter);

  protected readonly help = help;
  protected readonly answer = (flag?: boolean | null) =>
    flag ? 'YES' : flag === false ? 'NO' : '–';
  protected readonly matchForm = MatchForm;
  protected readonly list = defineList({
    title: '401k Deferrals',
    read: this.service.getEmployee401kDeferralsGetData<DeferralsReply>,
    record: ({ employee401kPlans, clientSponsoredRetirementPlan }) => ({
      lines: employee401kPlans ?? [],
      plan: clientSponsoredRetirementPlan?.[0],
    }),
    columns: [
      { field: 'detailEffectiveDate', caption: 'Deduction\nStart Date', format: 'date' },
      ...contributions.map(({ field, label, unit }): GridColumn<Deferral> => ({
        field,
        caption: label.replace(/([%$]) /, '$1\n'),
        align: 'right',
        ...(unit === '$' && { format: 'currency' }),
      })),
    ],
    rowClass: (line, { lines }) =>
      line.allowEditFlag === false &&
      line.detailEffectiveDate !== this.current(lines)?.detailEffectiveDate
        ? 'text-body-secondary'
        : '',
    addText: ({ plan }) => (plan?.allowNewDeferrals ? 'Add Deferral' : ''),
    form: DeferralForm,
    isLocked: ({ allowEditFlag }, { plan }) => allowEditFlag === false || !plan,
  });

  /** The first that has started, in the order received. */
  private current(lines: readonly Deferral[]): Deferral | undefined {
    return lines.find(({ detailEffectiveDate }) => {
      const date = this.dates.parse(detailEffectiveDate);
      return date && dateOf(date) <= new Date();
    });
  }
}

const defers = (basis: string) => `that the employee elects to defer on a ${basis} basis`;
const contributes = 'that the employee elects to contribute';

const help: FieldMeaning[] = [
  {
    label: 'Deduction Start Date',
    text: 'The date which the 401(k) changes take effect',
  },
  { label: 'Traditional % (Pre-Tax)', term: 'Traditional Percent', text: defers('pre-tax') },
  {
    label: 'Traditional % Catch-Up (Pre-Tax)',
    term: 'Traditional Catch-Up Percent',
    text: defers('pre-tax'),
  },
  {
    label: 'Traditional $ (Pre-Tax)',
    term: 'Traditional Amount',
    text: `${contributes} on a pre-tax basis`,
  },
  {
    label: 'Traditional $ Catch-Up (Pre-Tax)',
    term: 'Traditional Catch-Up Amount',
    text: `${contributes} on a pre-tax basis`,
  },
  { label: 'Roth % (After-Tax)', term: 'Roth Percent', text: contributes },
  { label: 'Roth % Catch-Up (After-Tax)', term: 'Roth Catch-Up Percent', text: contributes },
  { label: 'Roth $ (After-Tax)', term: 'Roth Amount', text: contributes },
  { label: 'Roth $ Catch-Up (After-Tax)', term: 'Roth Catch-Up Amount', text: contributes },
  { label: 'Post-Tax %', term: 'Post-Tax Percent', text: defers('post-tax') },
  { label: 'Post-Tax $', term: 'Post-Tax Amount', text: defers('post-tax') },
];
