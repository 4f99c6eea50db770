/*
 * Shows the 401(k) deferral lines of an employee and, above them, the match settings of the plan.
 * One reply feeds both: `record` takes the lines and the first plan from it, and `ListChange`
 * works on that record. Lines are edited in `DeferralForm`, while the button beside the match
 * settings opens `MatchForm` on the same list with the plan as its line. Without a plan the screen
 * says so, offers no text for adding, and locks the lines.
 */
import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { dateOf } from '../../core/dates/calendar-day';
import { DateFormatter } from '../../core/dates/date-formatter';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { ListChange } from '../change-dialog/list-change';
import { ClientEmployee401kDeferralsService } from '../payroll-changes/payroll-services';
import {
  contributions,
  DeferralForm,
  type Deferral,
  type DeferralRecord,
  type PlanHeader,
} from './deferral-form';
import { FieldHelp, type FieldMeaning } from './field-help';
import { MatchForm } from './match-form';

interface DeferralsReply {
  /**
   * Both lists may be absent: without plans there is no match to show or edit, and without
   * deferrals the table is empty.
   */
  clientSponsoredRetirementPlan?: PlanHeader[];
  employee401kPlans?: Deferral[];
}

@Component({
  selector: 'app-employee-payroll-401k-deferrals',
  imports: [FieldHelp, ListChange],
  template: `
    <app-list-change
      #list
      action="401k Deferrals"
      [addText]="record()?.plan?.allowNewDeferrals ? 'Add Deferral' : ''"
      [employee]="clientEmployee()"
      [reply]="reply"
      [record]="record()"
      [columns]="columns"
      [form]="form"
      [isLocked]="isLocked"
      [rowClass]="rowClass"
    >
      <app-field-help dialogMark heading="401k Deferral Election Details" [fields]="help" />
      @if (record()?.plan; as plan) {
        <div class="d-flex flex-wrap align-items-end gap-4 mb-3">
          <dl class="d-flex flex-wrap gap-4 mb-0">
            <div>
              <dt>Eligible for Match</dt>
              <dd class="mb-0">{{ plan.eligibleForMatch ? 'YES' : 'NO' }}</dd>
            </div>
            <div>
              <dt>Match Starts On</dt>
              <dd class="mb-0">{{ plan.matchStartsOn || '–' }}</dd>
            </div>
            <div>
              <dt>Catch-Up Starts at Limit</dt>
              <dd class="mb-0">{{ plan.catchUpStartsAtLimit ? 'YES' : 'NO' }}</dd>
            </div>
          </dl>
          <button
            type="button"
            class="btn btn-sm btn-outline-primary"
            [disabled]="list.isBusy()"
            (click)="list.open(matchForm, plan)"
          >
            Edit<span class="visually-hidden"> match</span>
          </button>
        </div>
        <p class="small text-body-secondary">
          A line holds from its start date until the next one starts. To change what is deducted
          from a later day on, add a line.
        </p>
      } @else {
        <p class="text-body-secondary">This employee is in no 401(k) plan of the company.</p>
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

  /**
   * Asks again when the employee in the input changes, since the ids are read from that signal.
   */
  protected readonly reply = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployee401kDeferralsGetData<DeferralsReply>(employeeId, clientId),
  );
  /**
   * Undefined means that no reply is there yet. A reply without a plan still gives a record, with
   * `plan` undefined, and the template tells the two apart from the lines by `record()?.plan`.
   */
  protected readonly record = computed((): DeferralRecord | undefined => {
    const reply = this.reply.data();
    return (
      reply && {
        lines: reply.employee401kPlans ?? [],
        plan: reply.clientSponsoredRetirementPlan?.[0],
      }
    );
  });

  protected readonly form = DeferralForm;
  /**
   * Opened from the template through `list.open`, which is why the button there also waits for
   * `list.isBusy()`.
   */
  protected readonly matchForm = MatchForm;
  /**
   * The constant stands below the class. That works because this field is set when a component is
   * created, after the whole module has run.
   */
  protected readonly help = help;
  /**
   * The start date comes first, then one column for each entry of `contributions`, so a
   * contribution added there appears here too. The first blank after a % or $ becomes a line
   * break: "Roth % Catch-Up" turns into "Roth %" above "Catch-Up". Amounts in dollars get the
   * currency format; percentages are left without one.
   */
  protected readonly columns: GridColumn<Deferral>[] = [
    { field: 'detailEffectiveDate', caption: 'Deduction\nStart Date', format: 'date' },
    ...contributions.map(({ field, label, unit }): GridColumn<Deferral> => ({
      field,
      caption: label.replace(/(?<=[%$]) /, '\n'),
      align: 'right',
      ...(unit === '$' && { format: 'currency' }),
    })),
  ];

  /** The first that has started, in the order received. */
  private readonly current = computed(() =>
    this.record()?.lines.find(({ detailEffectiveDate }) => {
      // A line without a readable date is passed over. With lines of next month, last month and
      // last year in this order, the one of last month is found; in the reverse order it would be
      // that of last year, so the result depends on the order of the reply.
      const date = this.dates.parse(detailEffectiveDate);
      return date && dateOf(date) <= new Date();
    }),
  );
  /**
   * The flag of the line is not enough: without a plan even a line that allows editing is locked.
   */
  protected readonly isLocked = ({ allowEditFlag }: Deferral) =>
    !allowEditFlag || !this.record()?.plan;
  /**
   * Greys out a line that can neither be edited nor shares its start date with the current one.
   * Dates are compared as received, so two lines with the same start date are both left in the
   * normal colour.
   */
  protected readonly rowClass = ({ allowEditFlag, detailEffectiveDate }: Deferral) =>
    allowEditFlag || detailEffectiveDate === this.current()?.detailEffectiveDate
      ? ''
      : 'text-body-secondary';
}

/**
 * For example, `defers('pre-tax')` gives "that the employee elects to defer on a pre-tax basis".
 */
const defers = (basis: string) => `that the employee elects to defer on a ${basis} basis`;
/**
 * Used as it is for the Roth fields and with "on a pre-tax basis" added for the traditional
 * amounts.
 */
const contributes = 'that the employee elects to contribute';

/**
 * Where an entry has a `term`, its text is a clause beginning with "that the employee" and needs
 * the term before it. The start date has no `term`, and its text stands by itself.
 */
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
