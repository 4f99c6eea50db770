import { Component, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, EMPTY, firstValueFrom, forkJoin, map, switchMap, tap } from 'rxjs';
import { MenuAccess } from '../../../core/access/menu-access';
import type { Sparse } from '../../../core/back-office/filled';
import { bodyOf, messageOf } from '../../../core/back-office/reply';
import { ClientAvailableCodesService } from '../../../core/lookups/client-available-codes-service';
import { AlertBox } from '../../../core/messages/alert-box';
import { KeepAlive } from '../../../core/session/keep-alive';
import { Dialog, DialogHandle } from '../../../core/ui/dialog/dialog';
import { batchesFrom, isSamePart, type OpenBatchRow, type Roster } from '../../run-state/batches';
import { PayrollRequests } from '../../run-state/payroll-requests';
import { PayrollRunTimesheetImportService } from '../payroll-run-timesheet-import-service';
import { FixLists } from '../review/fix-lists';
import { ReviewWindow } from '../review/review-window';
import { importedMeanwhile } from './vendor-question';

/** Brings the hours that the time vendor holds into one roster. Closes with true when they are in. */
@Component({
  selector: 'app-payroll-run-ts-imp-error-review-modal',
  imports: [AlertBox, ReviewWindow],
  template: `
    <app-import-review
      word="Error"
      reviewTitle="Review"
      [firstStep]="firstStep"
      [lists]="lists"
      [lastLook]="lastLook"
      (checked)="loadLists()"
      (sent)="finish($event)"
      (back)="handle.close()"
    >
      @if (isListMissing()) {
        <app-alert-box
          type="warning"
          text="Some of the codes to choose from could not be loaded."
          [retry]="loadLists"
        />
      }
    </app-import-review>
  `,
})
export class VendorImport {
  private readonly importService = inject(PayrollRunTimesheetImportService);
  private readonly requests = inject(PayrollRequests);
  private readonly clientAvailableCodesService = inject(ClientAvailableCodesService);
  private readonly dialog = inject(Dialog);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly handle = inject<DialogHandle<boolean>>(DialogHandle);

  readonly selectedRoster = input.required<Roster>();

  protected readonly lists = new FixLists(inject(MenuAccess));
  protected readonly isListMissing = signal(false);

  constructor() {
    const keepAlive = inject(KeepAlive);
    keepAlive.start('vendor import');
    this.destroyRef.onDestroy(() => keepAlive.stop('vendor import'));
  }

  protected readonly loadLists = (): void => {
    const codes = this.clientAvailableCodesService;
    this.isListMissing.set(false);
    for (const request of [
      codes.getClientLocations(),
      codes.getClientDepartments(),
      codes.getClientDivisions(),
      codes.getClientJobCodes(),
      codes.getClientProjects(),
      codes.getClientShifts(),
      codes.getClientPayCodes(),
    ]) {
      request.pipe(takeUntilDestroyed(this.destroyRef)).subscribe({
        next: (reply) => {
          const list = bodyOf(reply);
          if (messageOf(list)?.type === 'warning') this.isListMissing.set(true);
          else this.lists.take(list);
        },
        error: () => this.isListMissing.set(true),
      });
    }
  };

  /** Some back offices mark the hours as imported once they were fetched: then that tells nothing of others. */
  private wasMarked = Promise.resolve(false);

  private readonly readList = () => this.requests.getPayrollBatchListData().pipe(map(bodyOf));

  private isMarked({ openTimesheetBatches }: { openTimesheetBatches?: Sparse<OpenBatchRow>[] }) {
    return !!batchesFrom(openTimesheetBatches)
      .flatMap(({ rosters }) => rosters)
      .find((roster) => isSamePart(roster, this.selectedRoster()))?.vendorImportedFlag;
  }

  /** Somebody else may have imported the hours, and corrected some since. */
  protected readonly lastLook = () =>
    forkJoin([this.wasMarked, this.readList()]).pipe(
      map(([wasMarked, list]) => ({
        ...list,
        end: this.isMarked(list) && !wasMarked ? importedMeanwhile : '',
      })),
    );

  protected readonly firstStep = () => {
    const roster = this.selectedRoster();
    const { multiplePayGroupCodes, payGroup } = roster;
    const hours = this.importService.getPayrollDataFromTimeVendor({
      batchNumber: roster.batchNumber,
      payGroup: multiplePayGroupCodes.length ? multiplePayGroupCodes : [payGroup.code],
      periodStart: roster.periodStartDate,
      periodEnd: roster.periodEndDate,
    });
    const look = () => firstValueFrom(this.readList()).then((list) => this.isMarked(list));
    const fetched = hours.pipe(tap(() => (this.wasMarked = look().catch(() => false))));
    return defer(() => this.mayFetch()).pipe(switchMap((mayFetch) => (mayFetch ? fetched : EMPTY)));
  };

  private hasBegun = false;

  /** Who tries again may be late. Or was it their own first try that marked the hours? */
  private async mayFetch(): Promise<boolean> {
    const isLate = this.hasBegun;
    this.hasBegun = true;
    const isMarked = this.isMarked(await firstValueFrom(this.readList()));
    if (this.handle.isOver) return false;
    if (!isMarked && !isLate) return true;
    const answer = await this.dialog.confirm({
      message: !isMarked
        ? 'Somebody else may have entered hours or amounts since. The import would replace them.\nDo you want to go on?'
        : 'These hours count as imported by now. Somebody else may have imported them, and corrected some since.\nDo you want to import them again, in place of what is in the timesheet?',
      buttons: ['No', 'Yes'],
    });
    return answer === 'Yes';
  }

  protected async finish(message: string): Promise<void> {
    await this.dialog.confirm({ title: 'Successful Import', message, buttons: ['Close'] });
    this.handle.close(true);
  }
}
