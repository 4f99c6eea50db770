import { Component, DestroyRef, inject, signal, TemplateRef, viewChild } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { messageOf } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { Dialog, type DialogHandle } from '../../core/ui/dialog/dialog';
import { UnsavedWork } from '../../core/unsaved-work/unsaved-work';
import { OffCycleBatch } from '../off-cycle-batch/off-cycle-batch';
import { isOffCycle } from '../run-state/batches';
import { offCyclePayPeriods, type OffCycleRoster } from '../run-state/off-cycle';
import { PayrollService } from '../run-state/payroll-service';
import { BatchLists } from './batch-lists';

/** Creates a payroll outside the schedule. A client has one at a time. */
@Component({
  selector: 'app-off-cycle-command',
  imports: [OffCycleBatch],
  template: `
    <button
      type="button"
      class="btn btn-outline-primary"
      [disabled]="isCreating()"
      (click)="open()"
    >
      Off-Cycle Batch
    </button>
    <ng-template #form let-dialog>
      <app-payroll-run-off-cycle-batch [roster]="roster" (saveEvent)="create($event, dialog)" />
    </ng-template>
  `,
})
export class OffCycleCommand {
  private readonly authService = inject(AuthService);
  private readonly payrollService = inject(PayrollService);
  private readonly lists = inject(BatchLists);
  private readonly dialog = inject(Dialog);
  private readonly unsavedWork = inject(UnsavedWork);

  private readonly form = viewChild.required<TemplateRef<{ $implicit: DialogHandle }>>('form');
  protected roster = this.payrollService.addNewOffCycleRoster();
  /** The form may be closed before the answer has come. */
  protected readonly isCreating = signal(false);
  private closing?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.closing));
  }

  protected open(): void {
    if (this.activeBatchNumber()) {
      this.dialog.confirm({
        title: 'Information',
        message: activeBatchNotice,
        buttons: ['Cancel'],
        size: 'md',
        closable: true,
      });
      return;
    }
    clearTimeout(this.closing);
    this.roster = this.payrollService.addNewOffCycleRoster();
    this.payrollService.disabledOffCycleModalConfirmBtn.set(false);
    this.dialog.open(this.form(), { canLeave: () => this.unsavedWork.canLeave() });
  }

  protected async create(batch: OffCycleRoster, dialog: DialogHandle): Promise<void> {
    const { payrollService } = this;
    payrollService.disabledOffCycleModalConfirmBtn.set(true);
    this.isCreating.set(true);
    try {
      const { JSONOUT } = await firstValueFrom(this.request(batch));
      const refusal = messageOf(JSONOUT.responseBody);
      if (refusal) {
        payrollService.setOffCycleModalDisplayAlertMessage(true, refusal.type, refusal.text);
        payrollService.disabledOffCycleModalConfirmBtn.set(false);
        return;
      }
      this.lists.loadOpen();
      const [{ batchNumber }] = JSONOUT.responseBody.OffCycleBatchCreationStatus ?? [];
      this.succeed(batchNumber, dialog);
    } catch {
      // The batch may have been created although the reply was lost.
      await this.lists.loadOpen();
      const batchNumber = this.activeBatchNumber();
      if (batchNumber) {
        this.succeed(batchNumber, dialog);
      } else {
        payrollService.setOffCycleModalDisplayAlertMessage(true, 'warning');
        payrollService.disabledOffCycleModalConfirmBtn.set(false);
      }
    } finally {
      this.isCreating.set(false);
    }
  }

  private request(batch: OffCycleRoster) {
    return this.payrollService.setPayrollOffsetBatch(
      this.authService.getToken(),
      batch.batchNumber,
      batch.description,
      this.payrollService.getMMDDYYYY(batch.checkDate),
      this.payrollService.getMMDDYYYY(batch.startDate),
      this.payrollService.getMMDDYYYY(batch.endDate),
      offCyclePayPeriods[batch.frequency],
      batch.employees.join(','),
    );
  }

  /** Confirm rests until the form has closed. */
  private succeed(batchNumber: string, dialog: DialogHandle): void {
    this.payrollService.setOffCycleModalDisplayAlertMessage(
      true,
      'success',
      `Successfully created off cycle batch #${batchNumber}`,
    );
    this.closing = setTimeout(() => {
      dialog.close();
      this.payrollService.disabledOffCycleModalConfirmBtn.set(false);
    }, 5000);
  }

  private activeBatchNumber(): string | undefined {
    return this.payrollService
      .getBatchesList()
      .find(({ rosters }) => rosters.some((roster) => isOffCycle(roster)))?.batchNumber;
  }
}

const activeBatchNotice = `There is already an active Off-Cycle Batch for this client. Please post that batch before you create a new Off-Cycle Batch.

We apologize, but your request cannot be processed at this time. Please try again or contact your Payroll Account Manager or Relationship Manager, Human Resources at
 ${settings.clientSupportPhone} for assistance.`;
