import { computed, DestroyRef, inject, signal, type Signal } from '@angular/core';
import type { Fate } from '../../core/back-office/fate';
import { Dialog } from '../../core/ui/dialog/dialog';
import { joined, someOf } from '../../core/ui/text/texts';
import { PayrollTsFiltersService } from '../filters/payroll-ts-filters-service';
import type { Roster } from '../run-state/batches';
import { areCellsLocked, asSaved, type SheetRules } from '../run-state/job-cost-lines';
import { PayrollService } from '../run-state/payroll-service';
import type { TimesheetRow } from '../run-state/timesheet';
import { ClashList, type Clash } from './clash-list';
import { showStatus } from './status-list';
import { cellsToSave, changedCells, changedRows, merge, withCells, type Cell } from './versions';

/** The functions of `run-state` that answer with a new row */
export type RowChange = (row: TimesheetRow) => TimesheetRow;

const goneText = 'no longer in this timesheet. What was entered for them cannot be saved.';

interface Edit {
  row: TimesheetRow;
  /** What differs from the row below: nothing when the user has only looked, or typed it back. */
  cells: readonly Cell[];
}

export type Edits = ReadonlyMap<string, Edit>;

/** What the user has typed over the rows of a roster, by employee, until the back office has stored it. */
export class RosterEdits {
  private readonly payrollService = inject(PayrollService);
  private readonly filters = inject(PayrollTsFiltersService);
  private readonly dialog = inject(Dialog);
  private readonly destroyRef = inject(DestroyRef);

  private readonly edits = signal<Edits>(new Map());
  /** On their way to the back office: by "back" the user may get to another step before the answer. */
  private sent: Edits = new Map();
  /** A press still looks up what is stored: all that is typed until then goes with it. */
  private isClaimed = false;
  /** Sent without a confirmation: until the rows are read again, nobody knows whether it is stored. */
  private unconfirmed: Edits = new Map();
  /** Rows as far as the user knows them, where somebody else was first: the next save asks. */
  private readonly known = new Map<string, TimesheetRow>();
  /** Newer rows weren't read, or the user has called them off: a save looks for them, also where nothing is typed. */
  isBehind = false;

  /** Those that a save has to send */
  readonly changes = computed(
    (): Edits => new Map([...this.edits()].filter(([, { cells }]) => cells.length)),
  );
  readonly unsavedRows = computed(() => [...this.changes().values()].map(({ row }) => row));
  readonly rows = computed(() => {
    const edits = this.edits();
    return this.roster().employees.map((row) => edits.get(row.id)?.row ?? row);
  });

  constructor(
    private readonly roster: Signal<Roster>,
    private readonly rules: Signal<SheetRules>,
  ) {}

  /** Undoes nothing that was stored since the user has `seen` the row. */
  edit(id: string, change: RowChange, seen?: TimesheetRow): void {
    const row = this.rows().find((row) => row.id === id);
    if (!row) {
      if (seen) this.dialog.notice(`${seen.employeeName}: ${goneText}`);
      return;
    }
    const typed = seen && seen !== row ? this.onTop(row, seen, change(seen)) : change(row);
    this.edits.update((edits) => new Map(edits).set(id, this.editTo(typed)));
  }

  private onTop(stored: TimesheetRow, read: TimesheetRow, typed: TimesheetRow): TimesheetRow {
    const { row, clashes } = merge({ read, typed, stored }, this.rules());
    if (clashes.length) {
      this.known.set(row.id, withCells(this.bases(row.id).read, read, clashes, this.rules()));
    }
    return row;
  }

  private editTo(row: TimesheetRow): Edit {
    return { row, cells: cellsToSave({ ...this.bases(row.id), typed: row }, this.rules()) };
  }

  private bases(id: string) {
    return {
      read: this.known.get(id) ?? this.below(id)!,
      sent: this.unconfirmed.get(id)?.row,
    };
  }

  /** The row as the back office holds it, or is about to */
  private below(id: string): TimesheetRow | undefined {
    return this.sent.get(id)?.row ?? this.roster().employees.find((row) => row.id === id);
  }

  private setRows(employees: TimesheetRow[]): void {
    this.payrollService.setRoster({ ...this.roster(), employees });
  }

  /** What would be lost with the step */
  hasUnsent(): boolean {
    if (this.isClaimed) return false;
    return [...this.changes()].some(([id, { row }]) => this.sent.get(id)?.row !== row);
  }

  forget(): void {
    if (this.isClaimed) return;
    this.edits.set(this.sent);
    this.unconfirmed = new Map();
    this.known.clear();
  }

  /** For the `work` of a press that sends or clears what was typed: leaving the step then loses nothing. */
  async claim<Answer>(work: () => Promise<Answer>): Promise<Answer> {
    this.isClaimed = true;
    try {
      return await work();
    } finally {
      this.isClaimed = false;
    }
  }

  /** The returned function ends it. What is typed meanwhile stays unsaved. */
  beginSending(sent: Edits): (fate: Fate) => void {
    this.sent = sent;
    return (fate) => {
      this.sent = new Map();
      // Its rows may be gone with the sheet.
      if (this.destroyRef.destroyed) return this.edits.set(new Map());
      if (fate === 'unknown') {
        const edits = [...sent].map(
          ([id, edit]) => [id, { ...edit, row: asSaved(edit.row) }] as const,
        );
        this.unconfirmed = new Map([...this.unconfirmed, ...edits]);
      }
      const saved: Edits = fate === 'done' ? sent : new Map();
      const savedRow = (row: TimesheetRow) => saved.get(row.id)?.row;
      this.setRows(
        this.roster().employees.map((row) => {
          const typed = savedRow(row);
          return typed ? asSaved(typed) : row;
        }),
      );
      const edited = [...this.edits().values()].map(({ row }) => row);
      this.setEdits(edited.filter((row) => row !== savedRow(row)));
    };
  }

  private setEdits(rows: TimesheetRow[]): void {
    const edited = rows.filter((row) => row !== this.below(row.id));
    this.edits.set(new Map(edited.map((row) => [row.id, this.editTo(row)])));
  }

  /** Rows as the back office holds them by now; none when it says why not. */
  async storedRows(): Promise<TimesheetRow[] | undefined> {
    const { rows, refusal } = await this.payrollService.storedRows(this.roster());
    if (this.destroyRef.destroyed) return undefined;
    if (refusal) showStatus(this.dialog, refusal.text);
    return rows;
  }

  /** Whether rows that were read again bring anything new of those that a save sends. */
  hasNews(stored: readonly TimesheetRow[]): boolean {
    const rows = [...this.changes().keys()].map((id) => this.bases(id).read);
    return changedRows(rows, stored, this.rules()).length > 0;
  }

  /**
   * Puts rows that were read again below what was typed. Answers whether that can be saved: what somebody
   * else has changed, too, is for the user to decide.
   */
  async takeStored(read: TimesheetRow[]): Promise<boolean> {
    if (this.destroyRef.destroyed) return false;
    await this.tellWhoCame(read);
    // The user may have left meanwhile.
    if (this.destroyRef.destroyed) return false;
    const rows = this.withOpenCells(read);
    const stored = new Map(rows.map((row) => [row.id, row]));
    const givenUp = await this.settle(stored);
    this.isBehind = !givenUp;
    if (!givenUp) return false;
    const merged = [...this.edits().values()].flatMap(({ row }) =>
      stored.has(row.id) ? this.mergeWith(stored, row, givenUp).row : [],
    );
    this.setRows(rows);
    this.unconfirmed = new Map();
    this.known.clear();
    this.setEdits(merged);
    return true;
  }

  /**
   * Whoever types down the list would be in the next person's row. Nothing waits until they have read it: a save
   * goes on.
   */
  private async tellWhoCame(stored: readonly TimesheetRow[]): Promise<void> {
    const [before, now] = [this.roster().employees, stored].map((rows) =>
      this.filters.filter(rows),
    );
    const [gone, come] = [
      // `settle` asks about hours that were typed.
      without(before, [...now, ...this.unsavedRows()]),
      without(now, before),
    ];
    if (!gone && !come) return;
    await this.dialog.afterEntry();
    if (this.destroyRef.destroyed) return;
    const changes = joined('\n', gone && `No longer there: ${gone}`, come && `New: ${come}`);
    this.dialog.notice(`Someone else has changed who is in this list.\n${changes}`);
  }

  /** What the user has saved locks no cells when it is read again: they may be typing in them. */
  private withOpenCells(read: TimesheetRow[]): TimesheetRow[] {
    const rules = this.rules();
    const shown = new Map(this.roster().employees.map((row) => [row.id, row]));
    const isOpen = (row: TimesheetRow) =>
      [shown.get(row.id), this.unconfirmed.get(row.id)?.row].some(
        (before) =>
          before &&
          !areCellsLocked(before, rules.payCodes) &&
          !changedCells(before, row, rules, 2).length,
      );
    return read.map((row) => (row.isEditable && isOpen(row) ? { ...row, isEditable: false } : row));
  }

  /** After a change that failed, whose message says enough */
  async catchUp(): Promise<void> {
    this.isBehind = true;
    const { rows } = await this.payrollService.storedRows(this.roster());
    if (rows) await this.takeStored(rows);
  }

  private mergeWith(
    rows: ReadonlyMap<string, TimesheetRow>,
    typed: TimesheetRow,
    givenUp: readonly Clash[],
  ) {
    const stored = rows.get(typed.id)!;
    const cells = givenUp.filter((clash) => clash.typed.id === typed.id).map(({ cell }) => cell);
    return merge({ ...this.bases(typed.id), typed, stored }, this.rules(), cells);
  }

  /** Asks until nothing is left to decide: before a question is there, more may be typed. */
  private async settle(
    stored: ReadonlyMap<string, TimesheetRow>,
  ): Promise<readonly Clash[] | undefined> {
    const [kept, givenUp]: [Clash[], Clash[]] = [[], []];
    const isKept = ({ typed, cell }: Clash) =>
      kept.some((clash) => clash.typed.id === typed.id && clash.cell === cell);
    for (;;) {
      const changed = this.unsavedRows();
      const gone = changed.filter(({ id }) => !stored.has(id));
      if (gone.length) {
        if (!(await this.giveUp(gone))) return undefined;
        continue;
      }
      const clashes = changed
        .flatMap((typed) => {
          const { clashes } = this.mergeWith(stored, typed, givenUp);
          return clashes.map((cell) => ({ cell, typed, stored: stored.get(typed.id)! }));
        })
        .filter((clash) => !isKept(clash));
      if (!clashes.length) return givenUp;
      if (await this.dialog.afterEntry()) continue;
      const inputs = { clashes };
      const own = await this.dialog.open<readonly Clash[]>(ClashList, { size: 'lg', inputs })
        .result;
      if (!own) return undefined;
      kept.push(...own);
      givenUp.push(...clashes.filter((clash) => !own.includes(clash)));
    }
  }

  private async giveUp(gone: TimesheetRow[]): Promise<boolean> {
    const names = gone.map(({ employeeName }) => employeeName).join('; ');
    await this.dialog.afterEntry();
    const answer = await this.dialog.confirm({
      title: 'Notice - Employees',
      message: `${names}: ${goneText}\nDo you want to go on without it?`,
      buttons: ['No', 'Yes'],
      size: 'md',
    });
    if (answer !== 'Yes') return false;
    const ids = new Set(gone.map(({ id }) => id));
    this.edits.update((edits) => new Map([...edits].filter(([id]) => !ids.has(id))));
    return true;
  }
}

function without(rows: readonly TimesheetRow[], others: readonly TimesheetRow[]): string {
  const ids = new Set(others.map(({ id }) => id));
  return someOf(rows.filter(({ id }) => !ids.has(id)).map(({ employeeName }) => employeeName));
}
