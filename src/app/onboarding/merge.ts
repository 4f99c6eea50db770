import { signal } from '@angular/core';
import { draftOf } from '../core/back-office/draft';
import { isSame } from '../core/back-office/is-same';
import { joined } from '../core/ui/text/texts';
import { isFilled, type Entry, type Value, type Values } from './sections/rules';
import type { Section } from './sections/section';

interface Versions<V> {
  read: V;
  /** What the client has made of it here. */
  entered: V;
  /** What it has made of it at another device since. */
  stored: V;
}

/** The cells of a row as they are stored by now where they are otherwise here; none when it was removed. */
export interface RowClash {
  /** What tells the row apart. */
  name: string;
  stored?: Partial<Entry>;
}

type Members<V> = Readonly<Record<string, V>>;
type Together = Section['together'];

/**
 * Keeps what was changed at either device, down to the cells of lists. What was changed at both, each to
 * something else, stays as it is here, and clashes.
 */
export function merge(versions: Versions<Values>, { keys, lists, together }: Section) {
  const { merged, clashes } = compared(versions, together);
  const told: Record<string, Value | readonly RowClash[]> = clashes;
  for (const name of Object.keys(clashes).filter((name) => name in keys)) {
    const rowsIn = (values: Values) => values[name] as readonly Entry[];
    const { read, entered, stored } = versions;
    const rows = mergeRows(
      { read: rowsIn(read), entered: rowsIn(entered), stored: rowsIn(stored) },
      { key: keys[name], number: lists[name]?.number },
      together,
    );
    merged[name] = rows.merged;
    if (rows.clashes.length) told[name] = rows.clashes;
    else delete told[name];
  }
  return { merged, clashes: told };
}

function mergeRows(versions: Versions<readonly Entry[]>, columns: Naming, together: Together) {
  const { read, entered, stored } = versions;
  const { key } = columns;
  const [before, here, there] = [read, entered, stored].map(namesFor(versions, columns));
  const names = Object.keys({ ...here, ...there, ...before });
  const all = (rows: Members<Entry>) =>
    Object.fromEntries(names.map((name) => [name, rows[name] ?? null]));
  const rows = compared({ read: all(before), entered: all(here), stored: all(there) });
  const textOf = (row: Entry) => joined(' ', ...key.map((column) => row[column]));
  const clashes = Object.entries(rows.clashes).map(([name, stored]): RowClash => {
    const entered = rows.merged[name];
    if (!stored) return { name: textOf(entered!) };
    const read = before[name] ?? mapped(stored, () => '');
    const text = textOf(stored);
    if (!entered) {
      return { name: text, stored: picked(stored, (cell, column) => cell !== read[column]) };
    }
    const cells = compared({ read, entered, stored }, together);
    rows.merged[name] = cells.merged;
    return { name: text, stored: cells.clashes };
  });
  return {
    merged: Object.values(rows.merged).filter((row) => row !== null),
    clashes: clashes.filter(({ stored }) => !stored || Object.keys(stored).length),
  };
}

interface Naming {
  key: readonly string[];
  number?: string;
}

/**
 * Gives the rows of each version the same names, wherever they stand: by what tells them apart. One that
 * lacked it when it was read is known by what stood there.
 */
function namesFor({ read, entered, stored }: Versions<readonly Entry[]>, columns: Naming) {
  const { key, number } = columns;
  const isKnown = (row: Entry) => key.every((column) => isFilled(row[column]));
  /** Those of one name are several people, unless a number was only corrected. */
  const isShared = (row: Entry, number: string) => {
    const [before, ...now] = [read, entered, stored].map((rows) =>
      rows.filter((other) => key.every((column) => other[column] === row[column])),
    );
    const numbers = new Set([...before, ...now.flat()].map((one) => one[number]).filter(Boolean));
    const isOne = before.length === 1 && now.every(({ length }) => length < 2);
    return numbers.size > 1 && !isOne;
  };
  const nameOf = (row: Entry) => {
    if (!isKnown(row)) return JSON.stringify(row);
    const all = number && isShared(row, number) ? [...key, number] : key;
    return JSON.stringify(all.map((column) => row[column]));
  };
  const known = new Set(read.filter(isKnown).map(nameOf));
  const begun = read.filter((row) => !isKnown(row));
  const completes = (row: Entry, before: Entry) =>
    Object.entries(before).every(([column, cell]) => !isFilled(cell) || cell === row[column]);

  return (rows: readonly Entry[]): Members<Entry> => {
    const named: Record<string, Entry> = {};
    const left = new Set(begun);
    for (const row of rows) {
      const before = known.has(nameOf(row))
        ? undefined
        : [...left].find((one) => completes(row, one));
      if (before) left.delete(before);
      let name = nameOf(before ?? row);
      while (name in named) name += '+';
      named[name] = row;
    }
    return named;
  };
}

/** Compares members as any draft does, each with all that belongs to it. */
function compared<V>({ read, entered, stored }: Versions<Members<V>>, together: Together = []) {
  const whole = (members: Members<V>) =>
    mapped(members, (member, name): [V, unknown] => [
      member,
      together.find((names) => names.includes(name))?.map((other) => members[other]),
    ]);
  const now = signal(whole(read));
  const draft = draftOf(now, (members) => members!);
  draft.set(whole(entered));
  now.set(whole(stored));
  const merged = mapped(draft(), ([member]) => member);
  const clashes = mapped(draft.clashes() as Members<[V, unknown]>, ([member]) => member);
  return { merged, clashes: picked(clashes, (member, name) => !isSame(member, merged[name])) };
}

function mapped<V, Result>(members: Members<V>, change: (member: V, name: string) => Result) {
  const all = Object.entries(members).map(([name, member]) => [name, change(member, name)]);
  return Object.fromEntries(all) as Record<string, Result>;
}

function picked<V>(members: Members<V>, isWanted: (member: V, name: string) => boolean) {
  const wanted = Object.entries(members).filter(([name, member]) => isWanted(member, name));
  return Object.fromEntries(wanted) as Record<string, V>;
}
