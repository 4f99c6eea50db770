import { WritableSignal, computed } from '@angular/core';

/** Rows that the user has chosen or opened, in that order; the list itself belongs to the screen. */
export class RowSet<Row> {
  private readonly keys = computed(() => this.keysOf(this.rows()));

  constructor(
    readonly rows: WritableSignal<readonly Row[]>,
    /** A row stays the same one when the screen replaces it by a newer version with this key. */
    readonly keyOf: (row: Row) => unknown,
  ) {}

  has(row: Row): boolean {
    return this.keys().has(this.keyOf(row));
  }

  set(rows: readonly Row[]) {
    this.rows.set(rows);
  }

  add(rows: readonly Row[]) {
    this.set([...this.rows(), ...rows.filter((row) => !this.has(row))]);
  }

  remove(gone: readonly Row[]) {
    const keys = this.keysOf(gone);
    this.set(this.rows().filter((row) => !keys.has(this.keyOf(row))));
  }

  /** Rows that are gone can't stay; the others are known by their newest version. */
  keepCurrent(rows: readonly Row[]) {
    const before = this.rows();
    if (!before.length) return;
    const current = new Map(rows.map((row) => [this.keyOf(row), row]));
    const after = before.flatMap((row) => current.get(this.keyOf(row)) ?? []);
    if (after.length < before.length || after.some((row, at) => row !== before[at])) {
      this.set(after);
    }
  }

  private keysOf(rows: readonly Row[]): Set<unknown> {
    return new Set(rows.map((row) => this.keyOf(row)));
  }
}
