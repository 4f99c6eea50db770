import { Component, computed, DestroyRef, effect, inject, viewChild } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { fateIn, replyFor } from '../../core/back-office/fate';
import { filled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { Sequences } from '../../core/back-office/sequences';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { RadioField } from '../../core/ui/field/radio-field';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import { TextField } from '../../core/ui/field/text-field';
import { Icon } from '../../core/ui/icon/icon';
import { UnsavedWork } from '../../core/unsaved-work/unsaved-work';
import {
  noApprovalBatch,
  PayrollApprovalService,
  type ApprovalBatch,
  type ApprovalDecision,
} from '../payroll-approval-service';
import { PAYROLL_APPROVAL_REPORTS, type BatchReport } from './batch-reports';
import { captionOfNote, decisionOn, linesOfNote, noteFault } from './decision';

/** Where a client approves a calculated payroll, or sends it back with a note. */
@Component({
  selector: 'app-payroll-approval',
  imports: [Icon, Loaded, PageHeading, RadioField, RecordFields, ReplyBox, RouterLink, TextField],
  templateUrl: './payroll-approval.html',
  styleUrl: './payroll-approval.scss',
})
export class PayrollApproval {
  private readonly authService = inject(AuthService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly dialog = inject(Dialog);
  private readonly router = inject(Router);
  private readonly sequences = inject(Sequences);
  protected readonly payrollApprovalService = inject(PayrollApprovalService);

  protected readonly batchList = { name: 'Run Payroll', url: '/client/payroll/run' };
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
  protected readonly captionOfNote = captionOfNote;
  protected readonly linesOfNote = linesOfNote;

  /** The batch that was chosen in the list. By its address alone, the page opens the first that waits. */
  private readonly chosen = this.authService.getSelectedPayrollApprovalBatchNum();
  protected readonly waiting = replyTo(
    () => !this.chosen || undefined,
    () => this.payrollApprovalService.getPayrollApprovalBatchesList(),
  );
  protected readonly batchNumber = computed(
    () =>
      (this.chosen || this.waiting.data()?.pendingApprovalBatches?.[0]?.batchNumber) ?? undefined,
  );
  protected readonly details = replyTo(this.batchNumber, (batchNumber) =>
    this.payrollApprovalService.getPayrollApprovalBatch(batchNumber),
  );
  protected readonly batch = computed(() => {
    const row = this.details.data()?.pendingApprovalBatch?.[0];
    return row && filled(row, noApprovalBatch);
  });

  private readonly note = viewChild(TextField);
  protected readonly saving = saver();

  constructor() {
    const { selectedPayrollApprovalBatchNum, currentNote } = this.payrollApprovalService;
    effect(() => {
      const batchNumber = this.batchNumber();
      if (!batchNumber) return;
      selectedPayrollApprovalBatchNum.set(batchNumber);
      this.authService.setSelectedPayrollApprovalBatchNum(batchNumber);
    });
    // The note stays while the user looks elsewhere; only the end of the session would lose it.
    const release = inject(UnsavedWork).hold({ places: [], isUnsaved: () => !!currentNote() });
    inject(DestroyRef).onDestroy(release);
  }

  protected queryOf(report: BatchReport, batch: ApprovalBatch) {
    return { ...report.query(batch), requestSource: 'payrollApproval' };
  }

  protected choose(approves: boolean | null): void {
    this.payrollApprovalService.selectedApprovalOptionValue.set(approves);
    if (approves) this.payrollApprovalService.currentNote.set('');
  }

  protected async submit(batch: ApprovalBatch): Promise<void> {
    const { selectedApprovalOptionValue, currentNote } = this.payrollApprovalService;
    const [approves, note] = [selectedApprovalOptionValue(), currentNote()];
    const fault = noteFault(approves, note);
    if (fault) {
      await this.warn(fault);
      return;
    }
    const saved = await this.saving.send(this.send(decisionOn(batch, approves, note)));
    if (!saved) {
      // Someone else may have changed the payroll.
      if (this.saving.message()?.outcome === 'refused') this.details.reload();
      return;
    }
    this.payrollApprovalService.selectedPayrollApprovalBatchNum.set('');
    await this.dialog.confirm({
      title: 'Payroll Review Status',
      message: saved.text,
      buttons: ['Close'],
      closable: true,
    });
    this.router.navigateByUrl(this.batchList.url);
  }

  /** Where the answer is lost, the payrolls that still wait tell. */
  private send(decision: ApprovalDecision) {
    const service = this.payrollApprovalService;
    return this.sequences.of((answered) =>
      answered(service.updatePayrollApprovalBatch(decision)).catch(async () => {
        const { fate } = await fateIn(
          answered(service.getPayrollApprovalBatchesList()),
          'pendingApprovalBatches',
          (waiting) => waiting.every(({ batchNumber }) => batchNumber !== decision.batchNumber),
        );
        return replyFor(fate, {
          done: 'There was no answer, but this payroll is no longer waiting for your approval.',
          'not done':
            'Your decision did not arrive: this payroll is still waiting for your approval. Please submit it again.',
          unknown:
            'There was no answer, so we do not know whether your decision arrived. Please look at the list of payrolls before you submit it again.',
        });
      }),
    );
  }

  private async warn(message: string): Promise<void> {
    await this.dialog.confirm({ title: 'Warning', message, buttons: ['Close'], closable: true });
    this.note()?.focus();
  }
}
