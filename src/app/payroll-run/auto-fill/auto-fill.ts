import { Component, ElementRef, inject } from '@angular/core';
import { catchError, forkJoin, map, of, type Observable } from 'rxjs';
import { bodyOf, messageOf, textsOf } from '../../core/back-office/reply';
import { Dialog } from '../../core/ui/dialog/dialog';
import { PayrollService } from '../run-state/payroll-service';
import { convertJobCostDataStructureAutoPay } from '../run-state/save-entries';
import { deductionsOf, type TimesheetRow } from '../run-state/timesheet';
import { RosterSheet } from '../steps/roster-sheet';
import { AutopayModal, type ConfirmedAutoFill } from './autopay-modal';

/** What the back office takes in one request */
const sliceSize = 300;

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
})
export class AutoFillButton {
  private readonly payrollService = inject(PayrollService);
  private readonly dialog = inject(Dialog);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly sheet = inject(RosterSheet);

  protected async fill(): Promise<void> {
    // Its hours are added to what is stored.
    if (!(await this.sheet.saveAndRead())) return;
    const confirmed = await this.dialog.open<ConfirmedAutoFill>(AutopayModal, {
      size: 'llg',
      inputs: { roster: this.sheet.roster() },
    }).result;
    if (confirmed) await this.sheet.sendAndRead(this.send(confirmed));
    // It had to rest, and lost the focus.
    setTimeout(() => this.host.querySelector('button')?.focus());
  }

  private send({ fill, employees }: ConfirmedAutoFill): Observable<unknown> {
    const rules = this.sheet.rules();
    return inSlices(employees, (slice) =>
      this.payrollService.requests.setPayrollSelectedBatchEmployeeData({
        batchNumber: this.sheet.roster().batchNumber,
        batchEmployeesTimeSheet: slice.map((row) => ({
          employeeId: row.id,
          detailDeductionsEntry: deductionsOf(row),
          detailTimeSheetEntry: convertJobCostDataStructureAutoPay(row, fill, rules),
        })),
        userViewPayCodes: this.payrollService.columns.userViewPayCodes(),
      }),
    );
  }
}

/** Sends all slices at once. Their replies are one, which names the employees of those that went wrong. */
function inSlices(
  employees: readonly TimesheetRow[],
  send: (slice: TimesheetRow[]) => Observable<unknown>,
): Observable<{ errorMessage: string[]; recordUpdateStatus: string[] }> {
  const slices = Array.from({ length: Math.ceil(employees.length / sliceSize) }, (_, index) =>
    employees.slice(index * sliceSize, (index + 1) * sliceSize),
  );
  const replies = slices.map((slice) => {
    const place =
      slices.length > 1 ? `${slice[0].employeeName} to ${slice.at(-1)!.employeeName}: ` : '';
    return send(slice).pipe(
      map((reply) => bodyOf(reply)),
      catchError(() => of({ errorMessage: noAnswer })),
      map((body) => {
        const { recordUpdateStatus } = body as { recordUpdateStatus?: unknown };
        const successes = textsOf(recordUpdateStatus);
        const message = messageOf(body);
        const isIssue = message && (message.type === 'warning' || !successes.length);
        const issues = isIssue ? message.text.split('\n') : [];
        return { successes, issues: issues.map((issue) => place + issue) };
      }),
    );
  });
  return forkJoin(replies).pipe(
    map((outcomes) => ({
      errorMessage: outcomes.flatMap(({ issues }) => issues),
      recordUpdateStatus: outcomes.flatMap(({ successes }) => successes),
    })),
  );
}

const noAnswer =
  'The back office did not confirm these employees. The timesheet shows what is stored.';
