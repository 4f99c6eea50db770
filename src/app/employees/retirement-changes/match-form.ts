/*
 * Edits the match settings of a 401(k) plan in the dialog that `Deferrals` opens with the plan as
 * its line. The form takes its values from that plan and turns the date text into a date; saving
 * turns it back and sends the settings with the ids of the employee and the plan.
 */
import { Component, inject, linkedSignal } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { DateFormatter } from '../../core/dates/date-formatter';
import { DateField } from '../../core/ui/date-field/date-field';
import { RadioField } from '../../core/ui/field/radio-field';
import { LineForm, LineFormDialog } from '../change-dialog/line-form';
import { ClientEmployee401kDeferralsService } from '../payroll-changes/payroll-services';
import type { DeferralRecord, PlanHeader } from './deferral-form';

/** What the employer adds, and from when on. */
@Component({
  selector: 'app-match-form',
  imports: [DateField, FormField, LineFormDialog, RadioField],
  template: `
    <app-line-form item="401k Deferrals" saveText="Submit" [of]="this" [form]="form" [save]="save">
      <app-radio-field label="Eligible for Match" [formField]="form.eligibleForMatch" />
      <app-date-field label="Match Starts On" [formField]="form.matchStartsOn" />
      <app-radio-field label="Catch-Up Starts at Limit" [formField]="form.catchUpStartsAtLimit" />
    </app-line-form>
  `,
})
export class MatchForm extends LineForm<PlanHeader, DeferralRecord> {
  private readonly service = inject(ClientEmployee401kDeferralsService);
  private readonly dates = inject(DateFormatter);

  /**
   * Starts from the plan and starts over if the line changes, which drops what was typed. A
   * missing answer becomes null. Only the date is required, so either radio field may be sent as
   * null.
   */
  protected readonly form = form(
    linkedSignal(() => {
      const plan = this.line()!;
      return {
        eligibleForMatch: plan.eligibleForMatch ?? null,
        matchStartsOn: this.dates.parse(plan.matchStartsOn),
        catchUpStartsAtLimit: plan.catchUpStartsAtLimit ?? null,
      };
    }),
    ({ matchStartsOn }) => required(matchStartsOn),
  );

  /**
   * The plan is not among the `lines` of the record, which are deferrals, so it is given here as a
   * list of one, or of none without a plan.
   */
  protected override linesIn({ plan }: DeferralRecord): PlanHeader[] {
    return plan ? [plan] : [];
  }

  /**
   * `clientPlan` is not in the form and comes from the line, so that the update names the plan it
   * is for.
   */
  protected readonly save = () => {
    const { employeeId, clientId } = this.employee();
    const { matchStartsOn, eligibleForMatch, catchUpStartsAtLimit } = this.form().value();
    return this.service.setEmployee401kDeferralsUpdateData({
      employeeId,
      clientId,
      matchStartsOn: this.dates.format(matchStartsOn),
      eligibleForMatch,
      catchUpStartsAtLimit,
      updateMatchStatus: true,
      clientPlan: this.line()!.clientPlan,
    });
  };
}
