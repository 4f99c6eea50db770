import { inject } from '@angular/core';
import { tap, type Observable } from 'rxjs';
import type { Fate } from '../../core/back-office/fate';
import { bodyOf, textsOf } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { Entries } from '../../core/ui/field/entries';
import { PayrollRequests } from '../run-state/payroll-requests';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import type { Edits, RosterEdits } from './roster-edits';
import type { RosterSheet } from './roster-sheet';
import type { SaveChecks } from './save-checks';
import { saveEntry } from './save-entries';

/** What became of hours that were to be saved */
export interface Outcome {
  fate: Fate;
  /** Why not, unless the user has heard it already */
  issues?: string;
  /** Those whose hours were taken, also beside a refusal */
  updates?: readonly string[];
  /** Nothing typed was left to save: whatever became of the choice of columns, the user may go on. */
  isEmpty?: boolean;
}

/** The way to the back office: rows are looked through, put on top of what others have stored, and sent. */
export class RosterSaving {
  private readonly requests = inject(PayrollRequests);
  private readonly timesheetColumns = inject(TimesheetColumns);
  private readonly alert = inject(DisplayAlertMessageService);
  private readonly entries = inject(Entries);
  /** Unreadable entries are asked for before anything is read: by then the user types on. */
  private readonly saving = saver(undefined, { isTyped: false });

  constructor(
    private readonly sheet: Pick<RosterSheet, 'roster' | 'rules' | 'step'>,
    private readonly edits: RosterEdits,
    private readonly checks: SaveChecks,
  ) {}

  /** What was typed; in the first step with the choice of columns */
  async sendEdits(): Promise<Outcome> {
    if (this.entries.leadToUnreadable()) return { fate: 'not done' };
    return this.sendRows(async () => {
      const canBeSent = await this.edits.claim(() => this.prepare());
      return canBeSent ? this.edits.changes() : undefined;
    });
  }

  /** Reads the rows until nothing new has come: others may save while the user answers a question. */
  private async prepare(): Promise<boolean> {
    const rows = this.edits.unsavedRows;
    while (await this.checks.arePassed(rows)) {
      if (!rows().length && !this.edits.isBehind) return true;
      const stored = await this.edits.storedRows();
      if (!stored) return false;
      const hasNews = this.edits.hasNews(stored);
      if (!(await this.edits.takeStored(stored))) return false;
      if (!hasNews && !this.checks.unratedOf(rows()).length) return this.checks.areComplete(rows());
    }
    return false;
  }

  /** The choice of columns alone */
  sendView(): Promise<Outcome> {
    return this.sendRows(async () => new Map());
  }

  private async sendRows(look: () => Promise<Edits | undefined>): Promise<Outcome> {
    // An empty timesheet would go out, and all of the check seem saved.
    if (this.sheet.roster().isManual) throw new Error('A manual check is kept, not saved.');
    const isFirstStep = this.sheet.step() === 1;
    let end: ((fate: Fate) => void) | undefined;
    let isEmpty = false;
    const outcome = await this.send(async () => {
      const changes = await look();
      isEmpty = changes?.size === 0;
      if (!changes || (isEmpty && !isFirstStep)) return undefined;
      end = this.edits.beginSending(changes);
      return this.request(changes, isFirstStep);
    });
    end?.(outcome.fate);
    return isEmpty && !isFirstStep ? { fate: 'done', isEmpty } : { ...outcome, isEmpty };
  }

  private request(changes: Edits, isFirstStep: boolean) {
    return this.requests.setPayrollSelectedBatchEmployeeData({
      batchNumber: this.sheet.roster().batchNumber,
      batchEmployeesTimeSheet: [...changes.values()].map(({ row, cells }) =>
        saveEntry(
          this.checks.rates.in(row),
          cells.some((cell) => cell.startsWith('pc_')),
          this.sheet.rules(),
        ),
      ),
      ...(isFirstStep && { userViewPayCodes: this.timesheetColumns.userViewPayCodes() }),
    });
  }

  /** Nothing is sent where the user has something to see first. */
  async send(look: () => Promise<Observable<unknown> | undefined>): Promise<Outcome> {
    this.alert.resetGlobalMessage();
    let updates: string[] = [];
    let isSent = false;
    const saved = await this.saving.send(async () => {
      const change = await look();
      isSent = !!change;
      return change?.pipe(tap((reply) => (updates = updatesIn(reply))));
    });
    if (saved) {
      this.alert.showSaved(saved);
      return { fate: 'done' };
    }
    const { outcome, text } = this.saving.message() ?? {};
    const isRefused = outcome === 'refused' && !updates.length;
    return { fate: !isSent || isRefused ? 'not done' : 'unknown', issues: text, updates };
  }
}

/** Also beside a refusal, a reply may name those whose hours are saved. */
function updatesIn(reply: unknown): string[] {
  const { recordUpdateStatus } = bodyOf(reply) as { recordUpdateStatus?: unknown };
  return [...new Set(textsOf(recordUpdateStatus))];
}
