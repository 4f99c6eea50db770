/*
 * Carries out the actions on the whole estimate: saving, switching the mode, and opening the
 * worksheet and the print dialog. A save first fetches the stored records, lets Estimate merge
 * them with the entries, and sends the result only if there is nothing the user must see first.
 * Switching the mode relies on the boolean that a save answers with, and goes on only after a
 * success. The two dialogs get plain values read at the moment they open.
 */
import { Component, computed, inject } from '@angular/core';
import { isRefused } from '../../core/back-office/reply';
import { Sequences } from '../../core/back-office/sequences';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Entries } from '../../core/ui/field/entries';
import { Icon } from '../../core/ui/icon/icon';
import { applicationOf } from './application';
import { Estimate } from './estimate';
import type { Loan, LoanType, Mode } from './loan';
import { affiliatesQuestion } from './loan-details';
import { PppLoanEstimatorService } from './ppp-loan-estimator-service';
import { PrintApplication } from './print-application';
import { notStored, recordsOf, toFormData } from './saved-estimate';
import { tell } from './tell';
import { Worksheet } from './worksheet';

const savedText =
  'Some info you entered, like loan details and utility expenses, was saved. Data tracked by Telvaro, a Mirandel Company like payroll costs and wage reductions, will update when you come back.';

const typeAgainText =
  '\nWe cannot save these entries. Please note them, and type them again when you come back:';

const newsText = 'Check this before you save: it has changed since you opened the estimate.';
const newsEnd = 'Save again to store what stands on this page now.';

/**
 * The news comes from the merge in store, not from a reply of the service; when it is set, nothing
 * was sent.
 */
interface Stored {
  errors?: string[];
  content?: string[];
  news?: string[];
}

/** Saves the estimate, turns it into an application and back, and makes files of it. */
@Component({
  selector: 'app-ppp-estimate-actions',
  imports: [Icon],
  template: `
    <label class="form-check form-switch mb-3">
      <input
        type="checkbox"
        role="switch"
        class="form-check-input"
        [checked]="mode() === 'APPLICATION'"
        [disabled]="estimate.hasWrongDate() || saving.isSaving()"
        (click)="$event.preventDefault(); switchMode()"
      />
      Switch to Application Mode
    </label>
    <div class="d-grid gap-2">
      @if (!estimate.hasSeveralFeins()) {
        <button
          type="button"
          class="btn btn-primary"
          [disabled]="estimate.hasWrongDate() || saving.isSaving()"
          (click)="save()"
        >
          SAVE
        </button>
      }
      <button
        type="button"
        class="btn btn-outline-primary"
        [disabled]="!estimate.covered() || estimate.hasWrongDate()"
        (click)="openWorksheet()"
      >
        <app-icon name="file-earmark-excel" /> Forgiveness Worksheet
      </button>
      <button
        type="button"
        class="btn btn-outline-primary"
        [disabled]="!estimate.figures() || estimate.hasWrongDate()"
        (click)="openPrint()"
      >
        <app-icon name="printer" /> Print Forgiveness Application
      </button>
    </div>
  `,
  host: { class: 'd-block' },
})
export class EstimateActions {
  private readonly service = inject(PppLoanEstimatorService);
  private readonly dialog = inject(Dialog);
  private readonly entries = inject(Entries);
  private readonly sequences = inject(Sequences);
  protected readonly estimate = inject(Estimate);

  protected readonly mode = computed(() => this.estimate.loan().mode);
  protected readonly saving = this.estimate.saving;

  /** Answers whether the estimate is stored; if not, the user knows why. */
  protected async save(isSilent = false): Promise<boolean> {
    if (this.entries.leadToUnreadable()) return false;
    // Meanwhile the user may go on, also to the other loan.
    const [type, loan] = [this.estimate.type()!, this.estimate.loan()];
    // Only the new form requires this answer, so a loan on another form is saved without it.
    if (this.estimate.formType() === 'NEW' && !loan.affiliates2million) {
      await tell(this.dialog, `Please select a value for "${affiliatesQuestion}"`, 'OK');
      return false;
    }
    const reply = await this.saving.send(this.store(type, loan));
    if (!reply) {
      const failed = this.saving.message();
      if (failed) {
        // A refusal adds its own text below the general one, an unanswered request shows its text
        // alone, and other failures show just the general one.
        const reason = failed.outcome === 'refused' ? `\n\n${failed.text}` : '';
        const text = `Error saving loan estimator data. Please try again.${reason}`;
        await tell(this.dialog, failed.outcome === 'unanswered' ? failed.text : text, 'OK');
      }
      return false;
    }
    const { news, content = [] } = reply.data;
    // The merge has already put the news into the estimate and remembered the fetched records.
    // Saving again therefore finds no difference and stores, unless something else was stored in
    // between.
    if (news) {
      await tell(this.dialog, [newsText, ...news, newsEnd].join('\n'), 'OK');
      return false;
    }
    const [text] = content;
    // A silent save also skips the list of entries that can't be stored; success is still answered
    // with true.
    if (text && !isSilent) {
      const isUsual = ['User data saved.', 'User data updated.'].includes(text);
      const missing = notStored(loan);
      // The heading goes in only when something follows it, so an estimate without such entries
      // gets the plain message.
      if (missing.length) missing.unshift(typeAgainText);
      await tell(this.dialog, [isUsual ? savedText : text, ...missing].join('\n'), 'OK');
    }
    return true;
  }

  /** Stores the loan with all that another tab or computer has changed; what is `news`, the user sees first. */
  private store(type: LoanType, entered: Loan) {
    const { service, estimate } = this;
    // These are read before the first request is answered. Figures and end follow the loan on the
    // screen, so after a switch to the other loan they would no longer belong to the one being
    // saved.
    const { userName } = estimate;
    const companies = estimate.companies()!;
    const figures = estimate.figures();
    const end = estimate.periods()?.end;
    return this.sequences.of(async (answered): Promise<Stored> => {
      const { content, ...refusal } = await answered(
        service.getLoanEstimatorUserFormData(companies, userName!),
      );
      // Has to come before takeIn: without content that method falls back on the records already
      // known, so a refusal would look like no news and the save would go on.
      if (isRefused(refusal)) return refusal;
      const { loan, news } = estimate.takeIn(type, entered, content);
      if (news.length) return { news };
      // Loan type and mode are set after the form data, so they win over fields of the same name
      // there.
      const records = recordsOf(loan, estimate.storedLoan(type)).map((record) => ({
        ...toFormData(type, record, figures, end, { userName, companies }),
        s0_loanType: type,
        formMode: record.mode,
      }));
      // Marked before sending, so that a lost answer leaves the loan counted as changed, and the
      // next save recognises these records as its own instead of reporting them as news.
      estimate.markSent(records);
      const [first, second] = records.map(({ formMode, ...formData }) =>
        service.saveLoanEstimatorUserFormData(formMode, formData, companies.clientIds),
      );
      const saved = await answered(first);
      // The second record waits for the first; if the first is refused, that refusal is the reply
      // and the second is not awaited.
      const reply = second && !isRefused(saved) ? await answered(second) : saved;
      // Marks the loan that was sent, not the one now on the screen. If an amount of 100 was sent
      // and the user has typed 120 since, the loan still counts as changed.
      if (!isRefused(reply)) estimate.markSaved(type, loan);
      return reply;
    });
  }

  /**
   * The template prevents the checkbox from toggling by itself, so it moves only once enter has
   * changed the mode; each early return leaves it as it was.
   */
  protected async switchMode(): Promise<void> {
    if (this.entries.leadToUnreadable()) return;
    const type = this.estimate.type()!;
    const mode: Mode = this.mode() === 'ESTIMATOR' ? 'APPLICATION' : 'ESTIMATOR';
    // With several federal numbers nothing can be saved, so the mode changes without a question.
    if (!this.estimate.hasSeveralFeins()) {
      const answer = await this.dialog.confirm({
        message:
          mode === 'APPLICATION'
            ? 'In application mode you correct the figures of your estimate for the forgiveness application. We save your estimate first.'
            : 'We save the figures of your application first. Then you see your estimate again.',
        buttons: ['Save and continue', 'Cancel'],
        size: 'md',
      });
      if (answer !== 'Save and continue') return;
      // Stored once more, it would pass for newer than what the other mode has stored since.
      if (this.estimate.isChanged() && !(await this.save(true))) return;
    }
    // Uses the type read at the start, as the user may have gone to the other loan during the
    // dialog or the save. The loan itself is read only now, which keeps entries made meanwhile.
    this.estimate.enter(type, mode);
  }

  protected openWorksheet(): void {
    // Relies on the button being disabled while covered() is undefined.
    const { companies, period, formType } = this.estimate.covered()!;
    this.dialog.open(Worksheet, { inputs: { companies, period, formType } });
  }

  protected openPrint(): void {
    if (this.entries.leadToUnreadable()) return;
    // The button requires figures, which are requested only once companies and periods are known;
    // the assertions below depend on that.
    const { companies, forgiveness, formType, loan, periods, type, userName } = this.estimate;
    this.dialog.open(PrintApplication, {
      size: 'lg',
      inputs: {
        companies: companies()!,
        userName,
        formType: formType(),
        hasSeveralFeins: this.estimate.hasSeveralFeins(),
        application: applicationOf(type()!, loan(), periods()!, forgiveness()),
      },
    });
  }
}
