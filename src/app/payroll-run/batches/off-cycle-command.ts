import { Component, DestroyRef, inject, signal, TemplateRef, viewChild } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { messageOf } from '../../core/back-office/reply';
import { DateFormatter } from '../../core/dates/date-formatter';
import { settings } from '../../core/settings';
import { Dialog, type DialogHandle } from '../../core/ui/dialog/dialog';
import { OffCycleBatch } from '../off-cycle-batch/off-cycle-batch';
import { blankRoster, isOffCycle } from '../run-state/batches';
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
  private readonly dateFormatter = inject(DateFormatter);
  private readonly payrollService = inject(PayrollService);
  private readonly lists = inject(BatchLists);
  private readonly dialog = inject(Dialog);

  private readonly form = viewChild.required<TemplateRef<{ $implicit: DialogHandle }>>('form');
  protected roster = blankRoster();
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
    this.roster = blankRoster();
    this.payrollService.disabledOffCycleModalConfirmBtn.set(false);
    this.dialog.open(this.form());
  }

  protected async create(batch: OffCycleRoster, dialog: DialogHandle): Promise<void> {
    const { payrollService } = this;
    payrollService.disabledOffCycleModalConfirmBtn.set(true);
    this.isCreating.set(true);
    try {
      const { JSONOUT } = await firstValueFrom(this.request(batch));
      const refusal = messageOf(JSONOUT.responseBody);
      if (refusal) {
        payrollService.displayOffCycleModalAlertMessage.setGlobalMessage(
          true,
          refusal.type,
          refusal.text,
        );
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
        payrollService.displayOffCycleModalAlertMessage.setGlobalMessage(true, 'warning');
        payrollService.disabledOffCycleModalConfirmBtn.set(false);
      }
    } finally {
      this.isCreating.set(false);
    }
  }

  private request(batch: OffCycleRoster) {
    return this.payrollService.requests.setPayrollOffsetBatch({
      batchNumber: batch.batchNumber,
      description: batch.description,
      checkDate: this.dateFormatter.format(batch.checkDate),
      periodStartDate: this.dateFormatter.format(batch.startDate),
      periodEndDate: this.dateFormatter.format(batch.endDate),
      frequency: offCyclePayPeriods[batch.frequency],
      employeeIds: batch.employees.join(','),
    });
  }

  /** Confirm rests until the form has closed. */
  private succeed(batchNumber: string, dialog: DialogHandle): void {
    this.payrollService.displayOffCycleModalAlertMessage.setGlobalMessage(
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
      .batches()
      .find(({ rosters }) => rosters.some((roster) => isOffCycle(roster)))?.batchNumber;
  }
}

const activeBatchNotice = `There is already an active Off-Cycle Batch for this client. Please post that batch before you create a new Off-Cycle Batch.

We apologize, but your request cannot be processed at this time. Please try again or contact your Payroll Account Manager or Relationship Manager, Human Resources at
 ${settings.clientSupportPhone} for assistance.`;
