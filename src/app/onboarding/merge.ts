import { isSame } from '../core/back-office/is-same';
import type { Entry, Value } from './sections/rules';

export interface Versions<V> {
  read: V;
  /** What the client has made of it here. */
  entered: V;
  /** What it has made of it at another device since. */
  stored: V;
}

/**
 * Keeps what has changed at either device; where both have changed the same, the one that saves last wins.
 * A list that has rows from the start always has the same ones.
 */
export function merge(versions: Versions<Value>, start: Value): Value {
  const { read, entered, stored } = versions;
  if (!areRows(read) || !areRows(entered) || !areRows(stored)) return changed(versions);
  if (isSame(read, entered) || isSame(read, stored)) return changed(versions);
  if (areRows(start) && start.length) {
    return entered.map((row, at) => changed({ read: read[at], entered: row, stored: stored[at] }));
  }
  const isIn = (rows: readonly Entry[]) => (row: Entry) => rows.some((one) => isSame(one, row));
  const [wasRead, isEntered] = [read, entered].map(isIn);
  const isChanged = (rows: readonly Entry[], at: number) =>
    at < read.length &&
    rows.length >= read.length &&
    !wasRead(rows[at]) &&
    isAlike(rows[at], read[at]);
  // One that was changed at both would be there twice.
  const known = stored.map((row, at) =>
    isChanged(stored, at) && isChanged(entered, at) ? entered[at] : row,
  );
  return [
    ...known.filter((row) => isEntered(row) || !wasRead(row)),
    ...entered.filter((row) => !wasRead(row) && !isIn(known)(row)),
  ];
}

/** Whether it is still the same row, not another one that has taken its place. */
function isAlike(row: Entry, before: Entry): boolean {
  const columns = Object.keys(before);
  return columns.filter((name) => row[name] === before[name]).length >= columns.length / 2;
}

function changed<V>({ read, entered, stored }: Versions<V>): V {
  return isSame(read, entered) ? stored : entered;
}

function areRows(value: Value): value is readonly Entry[] {
  return Array.isArray(value);
}
