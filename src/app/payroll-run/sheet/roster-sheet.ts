import { computed, DestroyRef, inject, Injectable, signal, type TemplateRef } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router, type NavigationBehaviorOptions } from '@angular/router';
import type { Observable } from 'rxjs';
import { LostChange } from '../../core/back-office/fate';
import type { ReplyMessage } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { FormatDatePipe } from '../../core/dates/format-date-pipe';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { windowMatches } from '../../core/page/window-matches';
import type { GridCellClick } from '../../core/ui/data-grid/column';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Entries } from '../../core/ui/field/entries';
import { joined, someOf } from '../../core/ui/text/texts';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { EmployeeProfile } from '../../employees/profile/employee-profile';
import { PayrollTsFiltersService } from '../filters/payroll-ts-filters-service';
import { blankRoster, isRead } from '../run-state/batches';
import { ChargeCodes } from '../run-state/charge-codes';
import { areCellsLocked, openLines, type SheetRules } from '../run-state/job-cost-lines';
import { PayrollRequests } from '../run-state/payroll-requests';
import { PayrollService, stepRoutes, type RosterStep } from '../run-state/payroll-service';
import type { TimesheetRow } from '../run-state/timesheet';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import { RosterEdits, type RowChange } from './roster-edits';
import { RosterSaving, type Outcome } from './roster-saving';
import { SaveChecks } from './save-checks';
import { showStatus } from './status-list';
import { changedRows } from './versions';

/**
 * What the sheet is busy with, one thing at a time. While it is `saving`, the user types on in its cells.
 * It is `held` while other rows or another step are about to take the place of those shown: what is typed
 * now would be lost.
 */
type SheetState = 'free' | 'saving' | 'held';

const notSubmittedText =
  'The timesheet was not submitted, as its hours were still being saved. Please look at them before you submit it.';

/**
 * The open roster while its steps are shown: its rows with what isn't saved yet, and the ways between
 * the steps. `RosterSteps` provides it to the steps. They say how a row changes rather than what it
 * becomes: what they show may be older than the row.
 *
 *     protected readonly sheet = editRows();
 *     this.sheet.edit(id, (row) => withValue(row, payCode, 8, this.sheet.rules()));
 */
@Injectable()
export class RosterSheet {
  protected readonly payrollService = inject(PayrollService);
  protected readonly requests = inject(PayrollRequests);
  protected readonly timesheetColumns = inject(TimesheetColumns);
  private readonly codes = inject(ChargeCodes);
  private readonly payrollTsFiltersService = inject(PayrollTsFiltersService);
  private readonly displayAlertMessageService = inject(DisplayAlertMessageService);
  protected readonly dialog = inject(Dialog);
  private readonly employeeProfile = inject(EmployeeProfile);
  protected readonly entries = inject(Entries);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  protected readonly destroyRef = inject(DestroyRef);

  private readonly params = toSignal(this.route.paramMap, { requireSync: true });
  readonly roster = computed(() => {
    const params = this.params();
    const [batchId, rosterId] = [params.get('batchId')!, params.get('rosterId')!];
    return this.payrollService.getRoster(batchId, rosterId) ?? blankRoster();
  });
  readonly isOpen = computed(() => isRead(this.roster()));
  readonly title = computed(() => {
    const { batchNumber, frequency, location } = this.roster();
    return joined(' - ', `Batch: ${batchNumber}`, frequency, location);
  });
  /** "December 31, 2026" */
  readonly checkDate = computed(() => new FormatDatePipe().transform(this.roster().checkDate));
  readonly step = signal<RosterStep>(1);
  /** On a phone held sideways the pages stand below the rows alone. */
  private readonly isLow = windowMatches('(max-height: 479.98px) and (orientation: landscape)');
  readonly pager = computed(() => (this.isLow() ? 'below' : 'both'));
  /** For `StepActions` alone */
  readonly actions = signal<TemplateRef<unknown> | undefined>(undefined);

  readonly rules = computed<SheetRules>(() => ({
    payCodes: this.timesheetColumns.payCodes(),
    equivalentHoursWorked: this.codes.equivalentHoursWorked(),
  }));
  private readonly edits = new RosterEdits(this.roster, this.rules);
  readonly unsaved = computed(() => this.edits.changes().size);
  readonly rows = this.edits.rows;
  /** Those that the user's filters leave */
  readonly shownRows = computed(() => this.payrollTsFiltersService.filter(this.rows()));
  /** The row whose job-costing lines are open */
  readonly opened = signal<readonly TimesheetRow[]>([]);
  protected readonly checks = new SaveChecks(this.opened);

  private readonly state = signal<SheetState>('free');
  /** Nothing can be typed, also while it isn't known what hours count for. */
  readonly isHeld = computed(
    () => this.state() === 'held' || (this.step() < 3 && this.codes.isEquivalentHoursMissing()),
  );
  readonly isBusy = computed(() => this.state() !== 'free' || this.isHeld());

  private readonly saving = new RosterSaving(this, this.edits, this.checks);
  private readonly clearing = saver(() => this.edits.catchUp(), { isTyped: false });
  readonly submission = saver(undefined, { isTyped: false });
  private readonly unread = signal<ReplyMessage | undefined>(undefined);
  /** Why the roster couldn't be read or cleared. What a save says is shown in a dialog. */
  readonly message = computed(() => this.unread() ?? this.clearing.message());

  // --- Opening ----------------------------------------------------------------------------------

  /** The batch list opens a roster at the step that it has reached; a submitted one starts anew. */
  enter(step: RosterStep): void {
    this.step.set(step);
    const { batchNumber, id } = this.roster();
    this.payrollService.setCurrentStep(batchNumber, id, step === 4 ? 1 : step);
  }

  /** Reads the rows as the back office holds them. Answers whether it could, and the user is still here. */
  async read(): Promise<boolean> {
    const before = this.isLastOpened() ? this.timesheetColumns.deductionCodes() : [];
    const { isOpen, refusal } = await this.during('held', () =>
      this.payrollService.openRoster(this.roster()),
    );
    if (!isOpen && !refusal) return false;
    if (isOpen) {
      // What came since is shown: there may be amounts in it.
      const hidden = new Set(before.flatMap(({ code, isDefault }) => (isDefault ? [] : code)));
      const codes = this.timesheetColumns.deductionCodes().map(({ code }) => code);
      this.timesheetColumns.showDeductions(new Set(codes.filter((code) => !hidden.has(code))));
    }
    this.unread.set(refusal && { ...refusal, retry: () => this.read() });
    if (refusal) this.forgetRows();
    else this.forgetEdits();
    return isOpen && !this.destroyRef.destroyed;
  }

  /** By "back" the user may come from another roster, which has codes of its own. */
  private isLastOpened(): boolean {
    const { batchNumber, id } = this.roster();
    const last = this.payrollService.rosterInfo();
    return last?.batchNumber === batchNumber && last.id === id;
  }

  /** They have to be read again: they may be out of date. */
  forgetRows(): void {
    this.payrollService.stopOpening();
    this.payrollService.setRoster({ ...this.roster(), payRateShow: undefined });
  }

  // --- Typing -----------------------------------------------------------------------------------

  /** What was begun a while ago tells the row as it was `seen` then. */
  edit(id: string, change: RowChange, seen?: TimesheetRow): void {
    this.edits.edit(id, change, seen);
  }

  /** The row with its lines. Opening them changes nothing that could be saved. */
  withLines(row: TimesheetRow): TimesheetRow {
    return this.checks.rates.in(openLines(row));
  }

  /** Its hours are typed in its lines, not in its cells. */
  isLocked(row: TimesheetRow): boolean {
    // Each cell of a long list asks at each key.
    const rated = row.isByLine ? this.checks.rates.in(row) : row;
    return areCellsLocked(rated, this.rules().payCodes);
  }

  /** Asks what the lines of an employee pay that are new or have changed. */
  askRates(id: string): void {
    const row = this.rows().find((row) => row.id === id);
    if (row) this.checks.rates.ask(this.withLines(row));
  }

  /** The name of an employee leads to a summary of them. */
  clickCell({ row, column }: GridCellClick<TimesheetRow>): void {
    if (column === 'employeeName') this.employeeProfile.open(row.id);
  }

  /** What would be lost with the step */
  hasUnsent(): boolean {
    return this.edits.hasUnsent();
  }

  forgetEdits(): void {
    this.edits.forget();
    this.opened.set([]);
  }

  // --- Saving -----------------------------------------------------------------------------------

  /**
   * Answers whether everything that was typed is stored, or the user wants to go on to what `next` names
   * without that. The choice of columns goes with the hours.
   */
  async save(next?: string): Promise<boolean> {
    if (this.isBusy()) return false;
    const { isBehind } = this.edits;
    const outcome = await this.during('saving', async () => {
      const outcome = await this.saving.sendEdits();
      // Another save would be over before this one is told.
      if (outcome.issues) await this.dialog.afterEntry();
      return outcome;
    });
    // Whoever isn't sure, as after a lost answer, presses once more.
    if (outcome.fate === 'done' && outcome.isEmpty && !this.unsaved()) {
      this.displayAlertMessageService.showSuccess(
        isBehind
          ? 'There was nothing left to save. This timesheet shows what is stored by now.'
          : 'Everything in this timesheet is saved.',
      );
    }
    return this.tell(outcome, next);
  }

  /** Stores the choice of columns alone. */
  async saveView(): Promise<boolean> {
    if (this.isBusy()) return false;
    return this.tell(await this.during('saving', () => this.saving.sendView()));
  }

  /** Until nothing is left to save: rows may have changed in the meantime. */
  private async saveAll(): Promise<boolean> {
    do {
      const outcome = await this.saving.sendEdits();
      if (!(await this.tell(outcome, outcome.isEmpty ? 'Continue' : undefined))) return false;
    } while (this.unsaved());
    return true;
  }

  /** Answers whether the user can go on. The sheet waits for them only where they can see what is `next`. */
  private async tell({ fate, issues, updates }: Outcome, next?: string): Promise<boolean> {
    if (fate === 'done') return true;
    const isGoingOn = showStatus(this.dialog, issues, { next, updates });
    return !!next && isGoingOn;
  }

  // --- Going on ---------------------------------------------------------------------------------

  /** Saves and moves on. */
  async goTo(step: RosterStep): Promise<void> {
    if (this.isBusy()) return;
    await this.during('held', async () => {
      const from = this.step();
      // The user may have gone elsewhere meanwhile.
      if ((await this.canLeaveFor(step)) && this.step() === from) await this.open(step);
    });
  }

  protected canLeaveFor(_step: RosterStep): Promise<boolean> {
    return this.saveAll();
  }

  protected async open(step: RosterStep, options?: NavigationBehaviorOptions): Promise<void> {
    await this.router.navigate([stepRoutes[step]], { ...options, relativeTo: this.route });
  }

  /** Hands the timesheet over, also when the user goes back to a step meanwhile. */
  async submit(change: Observable<object>) {
    // Who presses twice in a hurry must not free the rows.
    if (this.state() !== 'free') return undefined;
    return this.during('held', () =>
      this.submission.send(async () => {
        // The user may have gone on from a save that failed since.
        const isSaved = !this.unsaved() || (await this.saveAll());
        if (this.destroyRef.destroyed) throw new LostChange(notSubmittedText, 'failed');
        return isSaved ? change : undefined;
      }),
    );
  }

  // --- Changing what is stored, past the rows shown ---------------------------------------------

  /** For work on what is stored: saves, and shows the rows as the back office holds them. */
  async saveAndRead(): Promise<boolean> {
    return !this.isBusy() && (await this.during('held', () => this.saveAll())) && this.read();
  }

  /**
   * Sends what wasn't typed in the rows shown, and reads them again, whatever became of it. The change is made of
   * the rows as they are stored by now.
   */
  async sendAndRead(
    rows: readonly TimesheetRow[],
    changeOf: (rows: readonly TimesheetRow[]) => Observable<unknown>,
  ): Promise<void> {
    this.clearing.clearMessage();
    const { fate, issues, updates } = await this.during('held', () =>
      this.saving.send(async () => {
        const latest = await this.latest(rows);
        return latest && changeOf(latest);
      }),
    );
    // Without a word the screen was closed, or the user looks at the rows first.
    if (fate !== 'done' && !issues) return;
    this.payrollTsFiltersService.initFilterVariables();
    await Promise.all([this.read(), showStatus(this.dialog, issues, { updates })]);
  }

  async clear(): Promise<void> {
    const count = this.rows().length;
    const hidden = count - this.shownRows().length;
    const others = hidden ? `, also those of ${hidden} that your filters hide` : '';
    const answer = await this.dialog.confirm({
      message: `Do you want to clear the timesheet? All hours, amounts and deductions of its ${count} employee${count === 1 ? '' : 's'} will be deleted${others}.`,
    });
    if (answer !== 'Yes') return;
    this.displayAlertMessageService.resetGlobalMessage();
    const roster = this.payrollService.ofSeveralPayGroups(this.roster(), 'CLEARALL');
    const change = this.requests.getPayrollClearBatchListData(roster);
    const look = async () => ((await this.latest(roster.employees, true)) ? change : undefined);
    const clear = () => this.edits.claim(() => this.clearing.send(look));
    if (!(await this.during('held', clear))) return;
    this.payrollTsFiltersService.initFilterVariables();
    const isRead = await this.read();
    this.entries.forgetCleared();
    if (isRead) await this.open(1);
  }

  /**
   * Rows as they are stored by now, for what changes them otherwise than by typing. None when the user wants to
   * look first at what others have saved since these were read. Of the whole timesheet, newcomers count, too.
   */
  private async latest(
    rows: readonly TimesheetRow[],
    isWhole = false,
  ): Promise<readonly TimesheetRow[] | undefined> {
    const stored = await this.edits.storedRows();
    if (!stored) return undefined;
    const ids = new Set(rows.map(({ id }) => id));
    const now = stored.filter(({ id }) => isWhole || ids.has(id));
    const changed = [
      ...changedRows(rows, stored, this.rules()),
      ...now.filter(({ id }) => !ids.has(id)),
    ];
    if (!changed.length) return now;
    if (await this.goesOnUnseen(changed)) return this.latest(now, isWhole);
    await this.edits.takeStored(stored);
    return undefined;
  }

  private async goesOnUnseen(changed: readonly TimesheetRow[]): Promise<boolean> {
    const answer = await this.dialog.confirm({
      title: 'Changed in the Meantime',
      message: `Someone else has changed the timesheets of ${someOf(
        changed.map(({ employeeName }) => employeeName),
      )}.\nDo you want to go on without looking at them?`,
      buttons: ['No', 'Yes'],
      size: 'md',
    });
    return answer === 'Yes';
  }

  private async during<Answer>(state: SheetState, work: () => Promise<Answer>): Promise<Answer> {
    this.state.set(state);
    try {
      return await work();
    } finally {
      this.state.set('free');
    }
  }
}

/** For the constructor of a step in which rows are edited: asks before what isn't saved is left behind. */
export function editRows(): RosterSheet {
  const sheet = inject(RosterSheet);
  const entries = inject(Entries);
  askBeforeLeaving(() => sheet.hasUnsent() || !entries.areTaken());
  inject(DestroyRef).onDestroy(() => sheet.forgetEdits());
  return sheet;
}
