import { inject, Service } from '@angular/core';
import { catchError, firstValueFrom, map, merge, of, Subject, takeUntil, timeout } from 'rxjs';
import type { Sparse } from '../../core/back-office/filled';
import { bodyOf, messageOf, type ReplyMessage } from '../../core/back-office/reply';
import { Sending } from '../../core/back-office/sending';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { ofCompany } from '../../core/session/memory';
import { leftForms } from '../../core/ui/dialog/left-forms';
import {
  batchesFrom,
  withFormerIds,
  type OpenBatchRow,
  type PayrollBatch,
  type Roster,
} from './batches';
import { keepAgain, kept } from './kept';
import type { LayoutPayCode } from './layout-pay-codes';
import { manualRoster } from './manual-check';
import { ManualCheckState } from './manual-check-state';
import { PayrollRequests, type RosterReply } from './payroll-requests';
import type { TimesheetRow } from './timesheet';
import { TimesheetColumns, type OpenedRoster } from './timesheet-columns';

/** 1 hours and earnings, 2 deductions, 3 review and submit, 4 confirmation */
export type RosterStep = 1 | 2 | 3 | 4;

/** Nobody waits longer for a timesheet, in milliseconds: those of thousands take their time. */
const patience = 60_000;

interface Reading {
  reply?: OpenedRoster;
  refusal?: ReplyMessage;
}

const failure: ReplyMessage = { type: 'warning', text: defaultText };

export const stepRoutes: Record<RosterStep, string> = {
  1: 'hours-earnings',
  2: 'deductions',
  3: 'review-submit',
  4: 'confirmation',
};

/**
 * The payroll run of the signed-in client user: the batches that the batch list has loaded, the open
 * roster, and the step that each roster has reached. All screens of a run share it.
 *
 *     const { isOpen } = await this.payrollService.openRoster(roster);  // rows and columns are in
 *     this.payrollService.setRoster({ ...roster, employees: saved });   // after a save
 */
@Service()
export class PayrollService {
  private readonly authService = inject(AuthService);
  private readonly sending = inject(Sending);
  private readonly requests = inject(PayrollRequests);
  private readonly columns = inject(TimesheetColumns);
  private readonly manualCheck = inject(ManualCheckState);

  readonly batches = ofCompany<PayrollBatch[]>([]);
  /** As they were listed last, also while they are read anew */
  private readonly listed = ofCompany<PayrollBatch[]>([]);
  readonly availableInprogressBatches = ofCompany<PayrollBatch[]>([]);
  readonly layOutPaycodes = ofCompany<LayoutPayCode[]>([]);
  readonly currentSteps = ofCompany<Record<string, Record<string, RosterStep>>>({});

  /** What was submitted is on its way: nobody shall submit it twice, also who comes back to the list. */
  readonly submissions = leftForms(ofCompany(false));

  /** The roster that was open last; of a manual check with its row. */
  readonly rosterInfo = kept<Roster | null>('rosterInfo', null);
  private readonly stopped = new Subject<void>();

  /** After a reload the open roster is the only one known. */
  takeBatches(rows: Sparse<OpenBatchRow>[]): void {
    const last = this.rosterInfo();
    const open = last ? [{ batchNumber: last.batchNumber, rosters: [last] }] : [];
    this.batches.set(withFormerIds(batchesFrom(rows), [...this.listed(), ...open]));
    this.listed.set(this.batches());
  }

  getBatch(batchNumber: string): PayrollBatch | undefined {
    return this.batches().find((batch) => batch.batchNumber === batchNumber);
  }

  getRoster(batchNumber: string, rosterId: string): Roster | undefined {
    return this.getBatch(batchNumber)?.rosters.find(({ id }) => id === rosterId);
  }

  /** Puts a changed roster in the place of its former version. */
  setRoster(roster: Roster): void {
    this.batches.update((batches) =>
      batches.map((batch) =>
        batch.batchNumber === roster.batchNumber
          ? { ...batch, rosters: batch.rosters.map((old) => (old.id === roster.id ? roster : old)) }
          : batch,
      ),
    );
  }

  /** Reads a roster, with its columns. Without a refusal it isn't open where nobody waits for it any more. */
  async openRoster(roster: Roster): Promise<{ isOpen: boolean; refusal?: ReplyMessage }> {
    const { reply, refusal } = await this.readRoster(roster);
    if (reply) this.takeRoster(roster, reply);
    return { isOpen: !!reply, refusal };
  }

  /** Its rows as they are stored by now, for those who go on working with their columns; none when it is closed. */
  async storedRows(roster: Roster): Promise<{ rows?: TimesheetRow[]; refusal?: ReplyMessage }> {
    const { reply, refusal } = await this.readRoster(roster);
    if (!reply) return { refusal };
    // A list that didn't come doesn't say that everybody has left.
    return reply.batchEmployeesTimeSheet
      ? { rows: this.columns.rowsOf(roster, reply) }
      : { refusal: failure };
  }

  /** Without a reply and a refusal nobody waits for it any more. */
  private readRoster(roster: Roster): Promise<Reading> {
    this.stopOpening();
    // Hours that were sent a moment ago may still be on their way.
    const reading = this.sending.afterChanges<Sparse<RosterReply>>(this.requestFor(roster)).pipe(
      timeout(patience),
      map((body): Reading => {
        const { batchTimeSheetProfile, batchEmployeesTimeSheet } = body;
        const refusal = messageOf(body);
        return refusal || !batchTimeSheetProfile?.length
          ? { refusal: refusal ?? failure }
          : { reply: { batchTimeSheetProfile, batchEmployeesTimeSheet } };
      }),
      catchError(() => of({ refusal: failure })),
      takeUntil(merge(this.stopped, this.authService.cachesDropped)),
    );
    return firstValueFrom(reading, { defaultValue: {} as Reading });
  }

  private requestFor(roster: Roster) {
    if (!roster.isManual) {
      return this.requests.getPayrollSelectedBatchEmployeeData(roster).pipe(map(bodyOf));
    }
    const [{ id: employeeId }] = roster.employees;
    const clientId = this.authService.getClientID();
    return this.requests.getPayrollSelectedManualCheckData({ clientId, employeeId });
  }

  stopOpening(): void {
    this.stopped.next();
  }

  private takeRoster(roster: Roster, reply: OpenedRoster): void {
    const opened = this.columns.take(roster, reply);
    this.setRoster(opened);
    // After a reload its rows have to be read.
    this.rosterInfo.set({ ...roster, employees: [], payRateShow: undefined });
  }

  /** Answers whether the roster is known: one that was open before a reload is brought back. */
  recoverRoster(batchNumber: string, rosterId: string): boolean {
    if (!this.getRoster(batchNumber, rosterId)) {
      const last = this.rosterInfo();
      if (last?.batchNumber !== batchNumber || last.id !== rosterId) return false;
      // The copy holds the date as text.
      const roster = { ...last, checkDate: last.checkDate && new Date(last.checkDate) };
      const { isManual } = roster;
      this.batches.update((batches) => [...batches, { batchNumber, rosters: [roster], isManual }]);
    }
    keepAgain();
    return true;
  }

  /** For requests that name all pay groups of a batch with one word. */
  ofSeveralPayGroups(roster: Roster, all: 'CLEARALL' | 'SUBMITALL'): Roster {
    const { payGroup, multiplePayGroups } = roster;
    return multiplePayGroups.length ? { ...roster, payGroup: { ...payGroup, code: all } } : roster;
  }

  /** Begins a manual check, in place of the former one. */
  addManualBatch(): PayrollBatch {
    const batch = { batchNumber: 'Manual', isManual: true, rosters: [manualRoster()] };
    this.manualCheck.forget();
    this.batches.update((batches) => [...batches.filter(({ isManual }) => !isManual), batch]);
    this.rosterInfo.set(batch.rosters[0]);
    this.setCurrentStep(batch.batchNumber, batch.rosters[0].id, 1);
    return batch;
  }

  setCurrentStep(batchNumber: string, rosterId: string, step: RosterStep): void {
    this.currentSteps.update((steps) => ({
      ...steps,
      [batchNumber]: { ...steps[batchNumber], [rosterId]: step },
    }));
  }

  /** Route of the step that a roster has reached; of the manual check without batch and roster. */
  getCurrentStep(batchNumber: string, rosterId: string): string {
    const step = this.currentSteps()[batchNumber]?.[rosterId] ?? 1;
    const route = ['batch', batchNumber, 'roster', rosterId, stepRoutes[step]];
    return `/client/payroll/run/${route.filter(Boolean).join('/')}`;
  }
}
