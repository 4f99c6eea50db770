import { Component, inject } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { draftOf } from '../../../core/back-office/draft';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { settings } from '../../../core/settings';
import { DateField } from '../../../core/ui/date-field/date-field';
import { FormDialog } from '../../../core/ui/dialog/form-dialog';
import { RadioField } from '../../../core/ui/field/radio-field';
import { LineForm } from '../../change-dialog/line-form';
import { ClientEmployee401kDeferralsService } from './client-employee-401k-deferrals-service';
import type { Deferral, DeferralRecord } from './deferral-form';

/** What the employer adds, and from when on. */
@Component({
  selector: 'app-match-form',
  imports: [DateField, FormDialog, FormField, RadioField],
  template: `
    <app-form-dialog
      readsFirst
      title="Edit 401k Deferrals"
      saveText="Submit"
      [form]="form"
      [record]="reply()"
      [save]="save"
      [closeAfter]="closeAfter"
    >
      <app-radio-field label="Eligible for Match" [formField]="form.eligibleForMatch" />
      <app-date-field label="Match Starts On" [formField]="form.matchStartsOn" />
      <app-radio-field label="Catch-Up Starts at Limit" [formField]="form.catchUpStartsAtLimit" />
    </app-form-dialog>
  `,
})
export class MatchForm extends LineForm<Deferral, DeferralRecord> {
  private readonly service = inject(ClientEmployee401kDeferralsService);
  private readonly dates = inject(DateFormatter);

  protected readonly closeAfter = settings.setTimeSuccessMsg;
  protected readonly form = form(
    draftOf(
      () => this.latest()().plan,
      (plan) => ({
        eligibleForMatch: plan?.eligibleForMatch ?? null,
        matchStartsOn: this.dates.parse(plan?.matchStartsOn),
        catchUpStartsAtLimit: plan?.catchUpStartsAtLimit ?? null,
      }),
    ),
    ({ matchStartsOn }) => required(matchStartsOn),
  );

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
      clientPlan: this.latest()().plan!.clientPlan,
    });
  };
}
