/*
 * Loads the state of this year's order and shows one of three things: what was ordered, the form
 * for ordering, or a note that ordering is not possible. An existing order takes precedence over
 * the offer. Submitting sends the chosen code, then loads the state again, so the view changes
 * because of what the back office has and not because of what was clicked. The messages of the
 * load and of the save are kept apart, in copies and saving.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { map } from 'rxjs';
import { bodyOf, replyTo } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { AlertBox } from '../../core/messages/alert-box';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { joined } from '../../core/ui/text/texts';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { ClientYearOrderW2Service } from '../client-year-order-w2-service';

/**
 * The codes are texts because they are the values of radio buttons; the service gets them as
 * numbers, and codes from a reply are turned into text before they are compared. The word in
 * copies goes into the sentence about a finished order.
 */
const options = [
  { copyCode: '1', copies: 'NO', message: "I do not need copies of the employees' W-2s" },
  {
    copyCode: '2',
    copies: 'PDF',
    message: "I wish to receive PDF copies of all employees' W-2s at a cost of $2.50 per employee",
  },
  {
    copyCode: '3',
    copies: 'PAPER',
    message:
      "I wish to receive PAPER copies of all employees' W-2s at a cost of $5.00 per employee",
  },
];

/** Orders the employer's copies of this year's W-2s, or tells what was ordered; on a page or in a dialog. */
@Component({
  selector: 'app-year-end-order-w2s',
  imports: [AlertBox, FormField, Loaded, ReplyBox],
  template: `
    <app-reply-box [of]="saving.message()" />
    <ng-container *appLoaded="copies; let data">
      @if (data.order) {
        <app-alert-box [type]="ordered() ? 'success' : 'warning'" [text]="ordered() || failure" />
        @if (dialog) {
          <div class="text-end">
            <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
              Close
            </button>
          </div>
        }
      } @else if (data.isOffered) {
        <ul>
          <li>
            W-2s will be automatically sent directly to your employees in January and copies of the
            employees' W-2s will be available on the Employee Services Website by February 15,
            {{ year + 1 }}.
          </li>
          <li>
            As the employer, you have the option of receiving electronic or paper copies for an
            additional cost if you would like to have them sent to you. Employer copies will also be
            available on the Client Services Website by the end of March {{ year + 1 }}, at no
            additional cost.
          </li>
        </ul>
        <form class="vstack gap-3" novalidate (submit)="$event.preventDefault(); submit()">
          <fieldset>
            <legend class="h5">Please select your choice</legend>
            @for (option of options; track option.copyCode) {
              <label class="form-check">
                <input
                  type="radio"
                  class="form-check-input"
                  [value]="option.copyCode"
                  [formField]="form.copyCode"
                />
                {{ option.message }}
              </label>
            }
          </fieldset>
          <label class="form-check">
            <input type="checkbox" class="form-check-input" [formField]="form.consent" />
            I understand that the W-2 orders will be automatically billed on my December
            {{ year }} invoice. If I elect not to receive copies and later change my mind - the
            charge will increase to $5.00 per employee for PDF and $10.00 per employee for PAPER. If
            for some reason funds can not be collected, the forms will not be sent to you.
          </label>
          <div class="d-flex justify-content-end gap-2">
            @if (dialog) {
              <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
                Cancel
              </button>
            }
            <button type="submit" class="btn btn-primary" [disabled]="!canSubmit()">Submit</button>
          </div>
        </form>
      } @else if (!saving.message()) {
        <p>Copies cannot be ordered at the moment.</p>
      }
    </ng-container>
  `,
})
export class CopyOrderForm {
  private readonly service = inject(ClientYearOrderW2Service);
  /**
   * Null when the form stands on a page; then the buttons Close and Cancel are left out.
   */
  protected readonly dialog = inject(DialogHandle, { optional: true });
  protected readonly options = options;
  protected readonly failure = defaultText;
  /** Also for an order that is sent after midnight of December 31: prices and consent are of this year. */
  protected readonly year = new Date().getFullYear();

  /**
   * An absent list and an empty one both give an undefined order, so the template goes on to ask
   * isOffered. That is true as soon as the reply has any non-empty responseInfo; its content is
   * not looked at.
   */
  protected readonly copies = replyTo(
    () => this.year,
    (year) =>
      this.service.getOrderW2CopiesData(year).pipe(
        map(bodyOf),
        map(({ errorMessage, responseInfo, w2EmployerCopies }) => ({
          errorMessage,
          order: w2EmployerCopies ? w2EmployerCopies[0] : undefined,
          isOffered: !!responseInfo,
        })),
      ),
  );
  /**
   * Gives the sentence about the order, or undefined if the code is none of the three. In that
   * case the template shows the default failure text as a warning instead. A code of 2 finds the
   * option '2' and gives 'An order for PDF copies …', followed by the date and time as far as they
   * are there.
   */
  protected readonly ordered = computed(() => {
    const { copyCode, updateDate, updateTime } = this.copies.data()?.order ?? {};
    const ordered = options.find((option) => option.copyCode === `${copyCode}`);
    const time = joined(' ', updateDate && `on ${updateDate}`, updateTime && `at ${updateTime}`);
    return (
      ordered &&
      `An order for ${ordered.copies} copies of the employees' W-2s was ${joined(' ', 'submitted', time)}. If you need to make changes to this submission, please contact your Payroll Team.`
    );
  });

  /**
   * Both rules hold for each choice, also for the one without copies: required takes an unticked
   * box for empty, so consent must be true.
   */
  protected readonly form = form(signal({ copyCode: '', consent: false }), (order) => {
    required(order.copyCode);
    required(order.consent);
  });
  protected readonly saving = saver();
  /**
   * Loading counts as well, so nothing can be sent while it is still open whether an order exists,
   * which includes the reload after a save.
   */
  protected readonly canSubmit = computed(
    () => this.form().valid() && !this.saving.isSaving() && !this.copies.isLoading(),
  );

  constructor() {
    // Once an order is there the form is no longer shown, so leftover input is not worth a
    // question.
    askBeforeLeaving(() => !this.copies.data()?.order && this.form().dirty());
  }

  protected async submit(): Promise<void> {
    // The button is disabled by the same condition, but this method doesn't rely on that, and a
    // second call during a save ends here.
    if (!this.canSubmit()) return;
    // Read before the save, because a successful one resets the form, while the code is still
    // needed for the comparison at the end.
    const copyCode = Number(this.form().value().copyCode);
    const saved = await this.saving.send(this.service.submitW2Consideration(this.year, copyCode));
    // Takes away the dirty state as well, so that leaving doesn't raise a question about what has
    // been sent.
    if (saved) this.form().reset({ copyCode: '', consent: false });
    // Somebody else may have ordered them, too.
    await this.copies.reload();
    // The order now tells the outcome itself, so the message of the save is cleared if the save
    // succeeded or the order has the code that was asked for. Suppose the save of code 2 failed:
    // if the order found has code 2, the message goes; if it has code 3, the message stays next to
    // that order, as the user's own choice was not taken.
    const order = this.copies.data()?.order;
    // Also one without an answer is there.
    if (order && (saved || Number(order.copyCode) === copyCode)) this.saving.clearMessage();
  }
}
