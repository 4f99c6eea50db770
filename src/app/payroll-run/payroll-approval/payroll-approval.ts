/*
 * Shows one calculated payroll and takes the client's decision on it. The batch number, either
 * chosen before or the first in the waiting list, drives the reading of the details; what was
 * begun is kept in PayrollApprovalService under that number, not in the component. Submitting
 * checks the decision, sends it, then forgets the draft and goes back to the list of batches. If
 * the sending ends without a clear result, the waiting list is read to find out what can be told
 * to the user.
 */
import { Component, computed, effect, inject, untracked, viewChild } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { defer } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { isUnanswered, listIn, LostChange } from '../../core/back-office/fate';
import { filled } from '../../core/back-office/filled';
import { Refusal } from '../../core/back-office/refusal';
import { replyTo } from '../../core/back-office/reply';
import { offersLook, saver } from '../../core/back-office/save';
import { Sequences } from '../../core/back-office/sequences';
import { AlertBox } from '../../core/messages/alert-box';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { Dialog } from '../../core/ui/dialog/dialog';
import { RadioField } from '../../core/ui/field/radio-field';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import { TextField } from '../../core/ui/field/text-field';
import { Icon } from '../../core/ui/icon/icon';
import { approvalBatchesFrom } from '../run-state/approval-batches';
import { PAYROLL_APPROVAL_REPORTS, type BatchReport } from './batch-reports';
import { captionOfNote, decisionOn, faultOf, linesOfNote } from './decision';
import {
  noApprovalBatch,
  PayrollApprovalService,
  type ApprovalBatch,
  type ApprovalDecision,
  type BegunDecision,
} from './payroll-approval-service';

/** Where a client approves a calculated payroll, or sends it back with a note. */
@Component({
  selector: 'app-payroll-approval',
  imports: [
    AlertBox,
    Icon,
    Loaded,
    NothingHere,
    PageHeading,
    RadioField,
    RecordFields,
    ReplyBox,
    RouterLink,
    TextField,
  ],
  templateUrl: './payroll-approval.html',
  styleUrl: './payroll-approval.scss',
})
export class PayrollApproval {
  private readonly authService = inject(AuthService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly dialog = inject(Dialog);
  private readonly router = inject(Router);
  private readonly sequences = inject(Sequences);
  private readonly payrollApprovalService = inject(PayrollApprovalService);

  protected readonly batchList = { name: 'Run Payroll', url: '/client/payroll/run' };
  /**
   * Filtered once, when the component is created, so menuAccess has to be declared above it.
   */
  protected readonly reports = PAYROLL_APPROVAL_REPORTS.filter((report) =>
    this.menuAccess.isAllowAccessSecondary(
      'PAYROLLAPPROVALREPORTS',
      report.batchReportMenuAccessCode,
    ),
  );
  protected readonly fields: RecordField<ApprovalBatch>[] = [
    { label: 'Batch Number', field: 'batchNumber' },
    { label: 'Description', field: 'batchDescription' },
    { label: 'Status', field: 'status' },
    { label: 'Period Start', field: 'startDate' },
    { label: 'Period End', field: 'endDate' },
    { label: 'Pay Date', field: 'payDate' },
  ];
  protected readonly approvalOptions = [
    { value: true, text: 'Approve for processing' },
    { value: false, text: 'Deny for the following reason(s)' },
  ];
  /**
   * A template reaches only members of its class, so the two imported functions are handed on as
   * fields.
   */
  protected readonly captionOfNote = captionOfNote;
  protected readonly linesOfNote = linesOfNote;

  /** The batch that was chosen in the list. By its address alone, the page opens the first that waits. */
  private readonly chosen = this.authService.getSelectedPayrollApprovalBatchNum();
  /**
   * Its key is true only when no batch was chosen, and undefined otherwise. The choice is a plain
   * value read once, so storing the number later does not change this key.
   */
  protected readonly waiting = replyTo(
    () => !this.chosen || undefined,
    () => this.payrollApprovalService.getPayrollApprovalBatchesList(),
  );
  /**
   * With nothing chosen and batches 12 and 15 waiting, this gives 12. It stays undefined while the
   * list is loading or when nothing waits.
   */
  protected readonly batchNumber = computed(
    () =>
      (this.chosen || this.waiting.data()?.pendingApprovalBatches?.[0]?.batchNumber) ?? undefined,
  );
  protected readonly details = replyTo(this.batchNumber, (batchNumber) =>
    this.payrollApprovalService.getPayrollApprovalBatch(batchNumber),
  );
  /** As it was read last, also once it no longer waits: what was typed stays with it. */
  protected readonly batch = computed(() => {
    const row = this.details.known()?.pendingApprovalBatch?.[0];
    return row && filled(row, noApprovalBatch);
  });
  /** It can no longer be read, as a rule since somebody else has decided: the lists tell what became of it. */
  private readonly lists = replyTo(
    () => {
      // Three things must hold: a batch was read before, there is no current data, and the message
      // offers no retry. A fault that can be retried says nothing about the batch, so it does not
      // start the lists.
      const message = this.details.message();
      const isGone = this.batch() && !this.details.data() && message && !message.retry;
      return isGone || undefined;
    },
    () => this.payrollApprovalService.getPayrollApprovalBatchesList(),
  );
  /**
   * Until the lists have arrived the batch is shown as it was read. After that only its status is
   * replaced, by that of the first listed entry with the same number; a batch in neither list gets
   * an empty status.
   */
  protected readonly shown = computed(() => {
    const [batch, lists] = [this.batch(), this.lists.data()];
    if (!batch || !lists) return batch;
    const { pendingApprovalBatches = [], initializedTimesheetBatches = [] } = lists;
    const listed = approvalBatchesFrom([...pendingApprovalBatches, ...initializedTimesheetBatches]);
    const status = listed.find(({ batchNumber }) => batchNumber === batch.batchNumber)?.status;
    return { ...batch, status: status ?? '' };
  });
  protected readonly begun = computed(() =>
    this.payrollApprovalService.begunFor(this.batchNumber() ?? ''),
  );

  private readonly choice = viewChild(RadioField);
  private readonly note = viewChild(TextField);
  protected readonly saving = saver(() => this.details.reload());
  /**
   * The outcome of a save goes before a loading fault, and a loading fault is shown only while
   * there are no current details.
   */
  protected readonly message = computed(
    () =>
      offersLook(this.saving.message(), (look) => this.saving.send(look)) ??
      (this.details.data() ? undefined : this.details.message()),
  );

  constructor() {
    // Runs whenever the batch is read anew. It stores the number even if the page picked the batch
    // itself. Signals that takeRead reads must not trigger this effect again, hence untracked.
    effect(() => {
      const batch = this.batch();
      if (!batch) return;
      this.authService.setSelectedPayrollApprovalBatchNum(batch.batchNumber);
      untracked(() => this.payrollApprovalService.takeRead(batch));
    });
  }

  /**
   * The source is written last, so it wins over a value of the same name in the report's own
   * query.
   */
  protected queryOf(report: BatchReport, batch: ApprovalBatch) {
    return { ...report.query(batch), requestSource: 'payrollApproval' };
  }

  /**
   * May be called only once a batch number is known: the "!" satisfies the compiler but checks
   * nothing.
   */
  protected begin(changes: Partial<BegunDecision>): void {
    this.payrollApprovalService.begin(this.batchNumber()!, changes);
  }

  /**
   * Approving empties the note. Denying leaves the note out of the changes, because spreading
   * false or null adds no property.
   */
  protected choose(approves: boolean | null): void {
    this.begin({
      selectedApprovalOptionValue: approves,
      hasChanged: false,
      ...(approves && { currentNote: '' }),
    });
  }

  protected async submit(batch: ApprovalBatch): Promise<void> {
    // Both values are taken before the first await, so the decision sent and the closing text
    // agree even if the draft changes meanwhile.
    const { selectedApprovalOptionValue: approves, currentNote: note } = this.begun();
    const fault = faultOf(approves, note);
    if (fault) {
      await this.dialog.confirm({
        title: 'Warning',
        message: fault,
        buttons: ['Close'],
        closable: true,
      });
      // Comes after the dialog has closed: the focus goes to the options if nothing was chosen,
      // otherwise to the note. Either field may not be rendered, hence the "?.".
      (approves === null ? this.choice() : this.note())?.focus();
      return;
    }
    // The "!" relies on faultOf reporting a fault when nothing was chosen.
    const saved = await this.saving.send(this.send(decisionOn(batch, approves!, note)));
    if (!saved) {
      // Someone else may have changed the payroll.
      if (this.saving.message()?.outcome === 'refused') this.details.reload();
      return;
    }
    // The draft goes as soon as the decision is saved, without waiting for the user to close the
    // dialog.
    this.payrollApprovalService.forget(batch.batchNumber);
    await this.dialog.confirm({
      title: 'Payroll Review Status',
      message:
        saved.text ||
        `Batch ${batch.batchNumber} has ${approves ? 'been approved for processing' : 'not been approved'}.`,
      buttons: ['Close'],
      closable: true,
    });
    this.router.navigateByUrl(this.batchList.url);
  }

  /** Where the answer is lost, the payrolls that still wait tell; of the others, not who has decided. */
  private send(decision: ApprovalDecision) {
    const service = this.payrollApprovalService;
    return this.sequences.of((answered) => {
      // Never returns a value: each path ends in an error that carries the text for the user.
      // hasFailed is true if the update was answered with an error, false if no answer came.
      const look = async (hasFailed: boolean): Promise<never> => {
        const waiting = await listIn(
          answered(service.getPayrollApprovalBatchesList()),
          'pendingApprovalBatches',
        );
        // Has three outcomes. For a decision on batch 12, a list with 12 and 15 gives true, a list
        // with only 15 gives false, and no list gives undefined. That is why the next line
        // compares with false instead of negating.
        const isWaiting = waiting?.some(({ batchNumber }) => batchNumber === decision.batchNumber);
        if (isWaiting === false) throw new LostChange(lostTexts.gone, 'unanswered');
        // Still waiting proves a failure only when the update was answered. Without an answer the
        // decision may yet arrive, so that case falls through to "unknown".
        if (isWaiting && hasFailed) throw new LostChange(lostTexts.failed, 'failed');
        // Deferred, so the list is read again only when the user asks for another look. The new
        // look keeps what is known about the first error.
        const again = defer(() => look(hasFailed));
        throw new LostChange(lostTexts.unknown, 'unanswered', again);
      };
      return answered(service.updatePayrollApprovalBatch(decision)).catch((error) => {
        // Nothing was sent.
        if (error instanceof Refusal) throw error;
        return look(!isUnanswered(error));
      });
    });
  }
}

/**
 * Read only when a look has ended, long after the module was evaluated, so it can stand below the
 * class that uses it.
 */
const lostTexts = {
  gone: 'We do not know whether your decision counted: this payroll is no longer waiting for your approval, and somebody else may have decided. Please see in the list of payrolls what became of it.',
  failed:
    'Your decision did not arrive: this payroll is still waiting for your approval. Please submit it again.',
  unknown:
    'There was no answer, so we do not know whether your decision arrived. Please look again in a moment, before you submit it once more.',
};
