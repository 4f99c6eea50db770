/*
 * A button that takes the roster sheet through one bulk change. The order matters: the sheet is
 * saved and read first, the dialog then asks on the basis of that roster, and only a confirmed
 * answer is sent, in slices. If saving does not succeed or the dialog closes without an answer,
 * nothing is sent.
 */
import { Component, ElementRef, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { isFocusFree } from '../../core/page/free-focus';
import { Dialog } from '../../core/ui/dialog/dialog';
import { PayrollRequests } from '../run-state/payroll-requests';
import { deductionsOf, type TimesheetRow } from '../run-state/timesheet';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import { RosterSheet } from '../sheet/roster-sheet';
import { convertJobCostDataStructureAutoPay, type AutoFill } from '../sheet/save-entries';
import { AutopayModal, type ConfirmedAutoFill } from './autopay-modal';
import { inSlices } from './slices';

/** Puts one value of a pay code into many timesheets at once, past the rows that are shown. */
@Component({
  selector: 'app-auto-fill',
  template: `
    <button
      type="button"
      class="btn btn-sm btn-outline-primary"
      [disabled]="sheet.isBusy()"
      (click)="fill()"
    >
      Payroll Auto Fill
    </button>
  `,
  // As high as the buttons beside it
  styles: ':host { display: contents; }',
})
export class AutoFillButton {
  private readonly requests = inject(PayrollRequests);
  private readonly timesheetColumns = inject(TimesheetColumns);
  private readonly dialog = inject(Dialog);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly sheet = inject(RosterSheet);

  protected async fill(): Promise<void> {
    // Its hours are added to what is stored.
    if (!(await this.sheet.saveAndRead())) return;
    // The roster is taken after saveAndRead, so the preview in the dialog starts from what that
    // has left in the sheet.
    const confirmed = await this.dialog.open<ConfirmedAutoFill>(AutopayModal, {
      size: 'llg',
      inputs: { roster: this.sheet.roster() },
    }).result;
    if (confirmed) {
      const { employees, fill } = confirmed;
      await this.sheet.sendAndRead(employees, (rows) => this.send(rows, fill));
    }
    // It had to rest, and lost the focus.
    setTimeout(() => {
      // The button is disabled while the sheet is busy and can't take the focus then. The timeout
      // gives Angular time to enable it again, and the check keeps the focus from being pulled
      // away from where the user has gone meanwhile.
      if (isFocusFree(document)) this.host.querySelector('button')?.focus();
    });
  }

  private send(rows: readonly TimesheetRow[], fill: AutoFill): Observable<unknown> {
    const rules = this.sheet.rules();
    // Each slice becomes a request of its own that repeats the batch number and the pay codes in
    // view; 301 employees make two requests.
    return inSlices(rows, (slice) =>
      this.requests.setPayrollSelectedBatchEmployeeData({
        batchNumber: this.sheet.roster().batchNumber,
        batchEmployeesTimeSheet: slice.map((row) => ({
          employeeId: row.id,
          detailDeductionsEntry: deductionsOf(row),
          detailTimeSheetEntry: convertJobCostDataStructureAutoPay(row, fill, rules),
        })),
        userViewPayCodes: this.timesheetColumns.userViewPayCodes(),
      }),
    );
  }
}
