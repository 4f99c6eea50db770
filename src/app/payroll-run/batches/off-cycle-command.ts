import { Component, inject } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import type { Saved } from '../../core/back-office/save';
import { settings } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { isOffCycle } from '../run-state/batches';
import type { OffCycleBatchReply } from '../run-state/payroll-requests';
import { PayrollService } from '../run-state/payroll-service';
import { BatchLists } from './batch-lists';

/** Creates a payroll outside the schedule. A client has one at a time. */
@Component({
  selector: 'app-off-cycle-command',
  template: `
    <button type="button" class="btn btn-outline-primary" (click)="open()">Off-Cycle Batch</button>
  `,
})
export class OffCycleCommand {
  private readonly payrollService = inject(PayrollService);
  private readonly lists = inject(BatchLists);
  private readonly dialog = inject(Dialog);

  protected async open(): Promise<void> {
    const rosters = this.payrollService.batches().flatMap((batch) => batch.rosters);
    if (rosters.some(isOffCycle)) {
      this.dialog.confirm({
        title: 'Information',
        message: activeBatchNotice,
        buttons: ['Cancel'],
        size: 'md',
        closable: true,
      });
      return;
    }
    const { OffCycleBatch } = await import('../off-cycle-batch/off-cycle-batch');
    const created = await this.dialog.open<Saved<Sparse<Created>>>(OffCycleBatch).result;
    // Also after a refusal: the batch may have been created although its reply was lost.
    await this.lists.loadOpen();
    const { OffCycleBatchCreationStatus, found } = created?.data ?? {};
    const { batchNumber } = OffCycleBatchCreationStatus?.[0] ?? found ?? {};
    if (batchNumber) {
      this.lists.message.showSuccess(`Successfully created off cycle batch #${batchNumber}`);
    }
  }
}

/** After a lost answer it was found in the list. */
type Created = OffCycleBatchReply & { found?: { batchNumber: string } };

const activeBatchNotice = `There is already an active Off-Cycle Batch for this client. Please post that batch before you create a new Off-Cycle Batch.

We apologize, but your request cannot be processed at this time. Please try again or contact your Payroll Account Manager or Relationship Manager, Human Resources at
 ${settings.clientSupportPhone} for assistance.`;
