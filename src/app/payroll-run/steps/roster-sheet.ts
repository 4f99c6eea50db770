import { computed, DestroyRef, inject, Injectable, signal, type TemplateRef } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router, type NavigationBehaviorOptions } from '@angular/router';
import { tap, type Observable } from 'rxjs';
import { bodyOf, linesOf, textsOf, type ReplyMessage } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { FormatDatePipe } from '../../core/dates/format-date-pipe';
import {
  defaultText,
  DisplayAlertMessageService,
} from '../../core/messages/display-alert-message-service';
import type { GridCellClick } from '../../core/ui/data-grid/column';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Entries } from '../../core/ui/field/entries';
import { joined } from '../../core/ui/text/texts';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { EmployeeProfile } from '../../employees/profile/employee-profile';
import { PayrollTsFiltersService } from '../payroll-ts-filters-service';
import { blankRoster } from '../run-state/batches';
import {
  isValidJobCostingData,
  lacksPayCode,
  openLines,
  type SheetRules,
} from '../run-state/job-cost-lines';
import { LineRates } from '../run-state/line-rates';
import { PayrollService, stepRoutes, type RosterStep } from '../run-state/payroll-service';
import { saveEntry } from '../run-state/save-entries';
import type { TimesheetRow } from '../run-state/timesheet';
import { changedRows } from '../run-state/versions';
import { RosterEdits, type Edits, type RowChange } from './roster-edits';
import { StatusList } from './status-list';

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
  private readonly payrollTsFiltersService = inject(PayrollTsFiltersService);
  private readonly displayAlertMessageService = inject(DisplayAlertMessageService);
  protected readonly dialog = inject(Dialog);
  private readonly entries = inject(Entries);
  private readonly employeeProfile = inject(EmployeeProfile);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  protected readonly destroyRef = inject(DestroyRef);

  private readonly params = toSignal(this.route.paramMap, { requireSync: true });
  readonly roster = computed(() => {
    const params = this.params();
    const [batchId, rosterId] = [params.get('batchId')!, params.get('rosterId')!];
    return this.payrollService.getRoster(batchId, rosterId) ?? blankRoster();
  });
  /** Its rows were read. */
  readonly isOpen = computed(() => this.roster().payRateShow !== undefined);
  readonly title = computed(() => {
    const { batchNumber, frequency, location } = this.roster();
    return joined(' - ', `Batch: ${batchNumber}`, frequency, location);
  });
  /** "December 31, 2026" */
  readonly checkDate = computed(() => new FormatDatePipe().transform(this.roster().checkDate));
  readonly step = signal<RosterStep>(1);
  /** For `StepActions` alone */
  readonly actions = signal<TemplateRef<unknown> | undefined>(undefined);

  readonly rules = computed<SheetRules>(() => ({
    payCodes: this.payrollService.columns.payCodes(),
    equivalentHoursWorked: this.payrollService.codes.equivalentHoursWorked(),
  }));

  private readonly edits = new RosterEdits(this.roster, this.rules);
  readonly unsaved = computed(() => this.edits.changes().size);
  readonly rows = this.edits.rows;
  /** Those that the user's filters leave */
  readonly shownRows = computed(() => this.payrollTsFiltersService.filter(this.rows()));
  /** The rows of an off-cycle roster that can be edited */
  readonly ticked = computed(() =>
    this.roster().isOffCycle ? this.shownRows().filter(({ enabled }) => enabled) : [],
  );
  /** The row whose job-costing lines are open */
  readonly opened = signal<readonly TimesheetRow[]>([]);

  protected readonly rates = new LineRates();
  /** Before a save: waits for pay rates, and for what others have stored. */
  private readonly isPreparing = signal(false);
  private readonly saving = saver();
  /** Changes what is stored past the rows shown. */
  private readonly replacing = saver(() => this.catchUp());
  /** Hands the timesheet over, also when the user goes back to a step meanwhile. */
  readonly submission = saver();
  private readonly isReading = signal(false);
  private readonly unread = signal<ReplyMessage | undefined>(undefined);
  private readonly isMovingOn = signal(false);
  /**
   * Other rows or another step are about to take the place of those shown, or what hours count for isn't
   * known: what is typed now would be lost or wrong.
   */
  readonly isHeld = computed(
    () =>
      this.replacing.isSaving() ||
      this.submission.isSaving() ||
      this.isReading() ||
      this.isMovingOn() ||
      (this.step() < 3 && this.payrollService.codes.isEquivalentHoursMissing()),
  );
  readonly isBusy = computed(() => this.saving.isSaving() || this.isHeld() || this.isPreparing());
  /** Why the roster couldn't be read or cleared. What a save says is shown in a dialog. */
  readonly message = computed(() => this.unread() ?? this.replacing.message());

  /** The batch list opens a roster at the step that it has reached; a submitted one starts anew. */
  enter(step: RosterStep): void {
    this.step.set(step);
    const { batchNumber, id } = this.roster();
    this.payrollService.setCurrentStep(batchNumber, id, step === 4 ? 1 : step);
  }

  /** What was begun a while ago tells the row as it was `seen` then. */
  edit(id: string, change: RowChange, seen?: TimesheetRow): void {
    this.edits.edit(id, change, seen);
  }

  private rowOf(id: string): TimesheetRow | undefined {
    return this.rows().find((row) => row.id === id);
  }

  /** The row with its lines. Opening them changes nothing that could be saved. */
  withLines(row: TimesheetRow): TimesheetRow {
    return this.rates.in(openLines(row, this.rules()));
  }

  /** Asks what the lines of an employee pay that are new or have changed. */
  askRates(id: string): void {
    const row = this.rowOf(id);
    if (row) this.rates.ask(this.withLines(row));
  }

  /** The name of an employee leads to a summary of them. */
  clickCell({ row, column }: GridCellClick<TimesheetRow>): void {
    if (column === 'employeeName') this.employeeProfile.open(row.id);
  }

  /** Of the rows shown. No request tells of it. */
  tick(ticked: readonly TimesheetRow[]): void {
    const shown = new Set(this.shownRows().map(({ id }) => id));
    const enabled = new Set(ticked.map(({ id }) => id));
    const mark = (row: TimesheetRow) =>
      shown.has(row.id) && row.enabled !== enabled.has(row.id)
        ? { ...row, enabled: !row.enabled }
        : row;
    this.edits.mark(mark);
  }

  /** What would be lost with the step */
  hasUnsent(): boolean {
    return this.edits.hasUnsent();
  }

  forgetEdits(): void {
    this.edits.forget();
    this.opened.set([]);
  }

  /** They have to be read again: they may be out of date. */
  forgetRows(): void {
    this.payrollService.stopOpening();
    this.payrollService.setRoster({ ...this.roster(), payRateShow: undefined });
  }

  /**
   * Answers whether everything that was typed is stored, or the user wants to go on to what `next` names
   * without that. The choice of columns goes with the hours.
   */
  async save(next?: string): Promise<boolean> {
    return !this.isBusy() && this.saveEdits(next);
  }

  private async saveEdits(next?: string): Promise<boolean> {
    if (this.entries.leadToUnreadable()) return false;
    this.isPreparing.set(true);
    try {
      if (!(await this.prepare())) return false;
    } finally {
      this.isPreparing.set(false);
    }
    return this.send(this.edits.changes(), next);
  }

  /** Reads the rows until nothing new has come: others may save while the user answers a question. */
  private async prepare(): Promise<boolean> {
    while (await this.isReady()) {
      if (!this.unsaved()) return true;
      const rows = await this.storedRows();
      if (!rows) return false;
      const hasNews = this.edits.hasNews(rows);
      if (!(await this.edits.takeStored(rows))) return false;
      if (!hasNews && !this.unrated().length) return this.canBeSent();
    }
    return false;
  }

  /** Shows what others have stored meanwhile, below what was typed. */
  private async catchUp(): Promise<void> {
    const rows = await this.storedRows();
    if (rows) await this.edits.takeStored(rows);
  }

  private async storedRows(): Promise<TimesheetRow[] | undefined> {
    const { rows, refusal } = await this.payrollService.storedRows(this.roster());
    if (this.destroyRef.destroyed) return undefined;
    // After a change that failed its own message stands above the rows.
    if (refusal && !this.replacing.isSaving()) this.showStatus(refusal.text);
    return rows;
  }

  /** Stores the choice of columns alone. */
  async saveView(): Promise<boolean> {
    return !this.isBusy() && this.send(new Map());
  }

  private async send(changes: Edits, next?: string): Promise<boolean> {
    const { batchNumber } = this.roster();
    const isFirstStep = this.step() === 1;
    if (!changes.size && !isFirstStep) return true;
    this.displayAlertMessageService.resetGlobalMessage();
    const end = this.edits.beginSending(changes);
    const change = this.payrollService.requests.setPayrollSelectedBatchEmployeeData({
      batchNumber,
      batchEmployeesTimeSheet: [...changes.values()].map(({ row, cells }) =>
        saveEntry(
          this.rates.in(row),
          cells.some((cell) => cell.startsWith('pc_')),
          this.rules(),
        ),
      ),
      ...(isFirstStep && { userViewPayCodes: this.payrollService.columns.userViewPayCodes() }),
    });
    let updates: string[] = [];
    const saved = await this.saving.send(change.pipe(tap((reply) => (updates = updatesIn(reply)))));
    const isRefused = this.saving.message()?.outcome === 'refused' && !updates.length;
    end(saved ? 'done' : isRefused ? 'not done' : 'unknown');
    if (saved) {
      this.displayAlertMessageService.showSaved(saved);
      return true;
    }
    const isGoingOn = this.showStatus(this.saving.message()?.text, { next, updates });
    return !!next && isGoingOn;
  }

  /** Saves and moves on. */
  async goTo(step: RosterStep): Promise<void> {
    await this.moveOn(async () => {
      const from = this.step();
      // The user may have gone elsewhere meanwhile.
      if ((await this.canLeaveFor(step)) && this.step() === from) await this.open(step);
    });
  }

  protected canLeaveFor(_step: RosterStep): Promise<boolean> {
    return this.saveAll();
  }

  private async moveOn(work: () => Promise<unknown>): Promise<boolean> {
    if (this.isBusy()) return false;
    this.isMovingOn.set(true);
    try {
      return !!(await work());
    } finally {
      this.isMovingOn.set(false);
    }
  }

  protected async open(step: RosterStep, options?: NavigationBehaviorOptions): Promise<void> {
    await this.router.navigate([stepRoutes[step]], { ...options, relativeTo: this.route });
  }

  /** For work on what is stored: saves, and shows the rows as the back office holds them. */
  saveAndRead(): Promise<boolean> {
    return this.moveOn(async () => (await this.saveAll()) && this.read());
  }

  /** Until nothing is left to save: rows may have changed in the meantime. */
  private async saveAll(): Promise<boolean> {
    do {
      if (!(await this.saveEdits())) return false;
    } while (this.unsaved());
    return true;
  }

  /** Sends what wasn't typed in the rows shown, and reads them again, whatever became of it. */
  async sendAndRead(change: Observable<unknown>): Promise<void> {
    this.displayAlertMessageService.resetGlobalMessage();
    let updates: string[] = [];
    const saved = await this.replacing.send(
      change.pipe(tap((reply) => (updates = updatesIn(reply)))),
    );
    const text = saved?.text ?? this.replacing.message()?.text;
    this.replacing.clearMessage();
    // Without a word the screen was closed.
    if (!saved && !text) return;
    if (saved) this.displayAlertMessageService.showSaved(saved);
    this.payrollTsFiltersService.initFilterVariables();
    await Promise.all([this.read(), !saved && this.showStatus(text, { updates })]);
  }

  /** Reads the rows as the back office holds them. Answers whether it could, and the user is still here. */
  async read(): Promise<boolean> {
    const { columns, rosterInfo } = this.payrollService;
    const { batchNumber, id } = this.roster();
    const last = rosterInfo();
    // By "back" the user may come from another roster, which has codes of its own.
    const isLast = last?.batchNumber === batchNumber && last.id === id;
    const before = isLast ? columns.deductionCodes() : [];
    this.isReading.set(true);
    const refusal = await this.payrollService.openRoster(this.roster());
    this.isReading.set(false);
    if (!refusal && before.length) {
      const shown = before.filter(({ isDefault }) => isDefault);
      columns.showDeductions(new Set(shown.map(({ code }) => code)));
    }
    this.unread.set(refusal && { ...refusal, retry: () => this.read() });
    if (refusal) this.forgetRows();
    else this.forgetEdits();
    return !refusal && !this.destroyRef.destroyed;
  }

  /**
   * Rows as they are stored by now, for what changes them otherwise than by typing. None when the user wants to
   * look first at what others have saved since these were read.
   */
  async latest(rows: readonly TimesheetRow[]): Promise<readonly TimesheetRow[] | undefined> {
    this.isReading.set(true);
    const stored = await this.storedRows();
    this.isReading.set(false);
    if (!stored) return undefined;
    const ids = new Set(rows.map(({ id }) => id));
    const now = stored.filter(({ id }) => ids.has(id));
    const changed = changedRows(rows, stored, this.rules());
    if (!changed.length) return now;
    if (await this.goesOnUnseen(changed)) return this.latest(now);
    await this.edits.takeStored(stored);
    return undefined;
  }

  private async goesOnUnseen(changed: readonly TimesheetRow[]): Promise<boolean> {
    const [names, others] = [changed.slice(0, 5), changed.slice(5)];
    const answer = await this.dialog.confirm({
      title: 'Changed in the Meantime',
      message: `Someone else has changed the timesheets of ${joined(
        '; ',
        ...names.map(({ employeeName }) => employeeName),
        others.length ? `${others.length} more` : '',
      )}.\nDo you want to go on without looking at them?`,
      buttons: ['No', 'Yes'],
      size: 'md',
    });
    return answer === 'Yes';
  }

  async clear(): Promise<void> {
    const answer = await this.dialog.confirm({
      message:
        'Do you want to clear the timesheet? All its hours, amounts and deductions will be deleted.',
    });
    if (answer !== 'Yes' || !(await this.latest(this.roster().employees))) return;
    this.displayAlertMessageService.resetGlobalMessage();
    const roster = this.payrollService.ofSeveralPayGroups(this.roster(), 'CLEARALL');
    const { requests } = this.payrollService;
    if (!(await this.replacing.send(requests.getPayrollClearBatchListData(roster)))) return;
    this.payrollTsFiltersService.initFilterVariables();
    if (await this.read()) await this.open(1);
  }

  /** Without a text the screen closed before the answer came. Answers whether the user goes on to what is `next`. */
  async showStatus(
    text = '',
    more: { updates?: readonly string[]; next?: string } = {},
  ): Promise<boolean> {
    if (!text) return false;
    const inputs = { issues: text.split('\n'), ...more };
    return !!(await this.dialog.open<boolean>(StatusList, { size: 'lg', inputs }).result);
  }

  /** What a save sends */
  protected changedRows(): TimesheetRow[] {
    return [...this.edits.changes().values()].map(({ row }) => row);
  }

  private unrated(): TimesheetRow[] {
    return this.changedRows().filter((row) => !this.rates.areKnownIn(row));
  }

  /** Whether it can be sent, once its rates are known. */
  protected async isReady(): Promise<boolean> {
    while (this.canBeSent()) {
      const rows = this.unrated();
      if (!rows.length) return true;
      const reasons = (await Promise.all(rows.map((row) => this.rates.ask(row)))).flat();
      if (this.destroyRef.destroyed) return false;
      if (reasons.length && !(await this.acceptRates(reasons))) return false;
    }
    return false;
  }

  /** Whether hours may be paid at rates that the back office didn't confirm is for the user to say. */
  private async acceptRates(reasons: string[]): Promise<boolean> {
    const rows = this.unrated();
    if (!rows.length) return true;
    const names = rows.map(({ employeeName }) => employeeName).join('; ');
    const answer = await this.dialog.confirm({
      title: 'Notice - Pay Rates',
      message: linesOf([
        `The pay rates of ${names} could not be loaded.`,
        ...reasons.filter((reason) => reason !== defaultText),
        'Do you want to go on with the rates that the lines show?',
      ]),
      buttons: ['No', 'Yes'],
      size: 'md',
    });
    if (answer !== 'Yes') {
      this.opened.set(rows.slice(0, 1));
      return false;
    }
    for (const row of rows) this.rates.accept(row);
    return true;
  }

  protected canBeSent(): boolean {
    const rows = this.changedRows();
    const incomplete = rows.filter((row) => !isValidJobCostingData(row));
    if (incomplete.length) {
      const [{ employeeName }, ...others] = incomplete;
      const more = others.length ? ` ${others.length} other employee(s) have the same issue.` : '';
      this.opened.set(incomplete.slice(0, 1));
      this.showStatus(
        `Employee ${employeeName} has invalid job costing data. Please correct or remove incomplete entries in order to save.${more}`,
      );
      return false;
    }
    const withoutPayCode = rows.find(lacksPayCode);
    if (!withoutPayCode) return true;
    this.opened.set([withoutPayCode]);
    this.dialog.confirm({
      title: 'Notice - Missing Paycode',
      message: `Please select a pay code for employee ${withoutPayCode.employeeName}.`,
      buttons: ['Ok'],
      closable: true,
    });
    return false;
  }
}

/** Also beside a refusal, a reply may name those whose hours are saved. */
function updatesIn(reply: unknown): string[] {
  const { recordUpdateStatus } = bodyOf(reply) as { recordUpdateStatus?: unknown };
  return [...new Set(textsOf(recordUpdateStatus))];
}

/** For the constructor of a step in which rows are edited: asks before what isn't saved is left behind. */
export function editRows(): RosterSheet {
  const sheet = inject(RosterSheet);
  askBeforeLeaving(() => sheet.hasUnsent());
  inject(DestroyRef).onDestroy(() => sheet.forgetEdits());
  return sheet;
}
