import { mergeVersions } from '../core/back-office/draft';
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
  const { key, number } = columns;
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
    // Only a number tells a corrected name from that of somebody else, who gets nothing that was changed for the former.
    const isNumbered = !number || isFilled(read[number]);
    const known = key.filter((column) => isFilled(read[column]));
    if (!entered || !(isNumbered || hasSame(known, entered, stored))) {
      const own = entered ?? read;
      return { name: text, stored: picked(stored, (cell, column) => cell !== own[column]) };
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
 * Gives the rows of each version the names that they had when they were read, wherever they stand: by what
 * tells them apart. One that lacks a part of it, or in which it was corrected, is known by the rest where
 * just one row fits.
 */
function namesFor({ read, entered, stored }: Versions<readonly Entry[]>, columns: Naming) {
  const { key, number = '' } = columns;
  const isKnown = (row: Entry) => key.every((column) => isFilled(row[column]));
  const numberOf = (row: Entry) => (row[number] ?? '').trim();
  /** Those of one name are several people, unless a number was only corrected. */
  const isShared = (row: Entry) => {
    const [before, ...now] = [read, entered, stored].map((rows) =>
      rows.filter((other) => hasSame(key, other, row)),
    );
    const numbers = new Set([...before, ...now.flat()].map(numberOf).filter(Boolean));
    const isOne = before.length === 1 && now.every(({ length }) => length < 2);
    return numbers.size > 1 && !isOne;
  };
  const nameFor = (row: Entry) => {
    if (!isKnown(row)) return JSON.stringify(row);
    const all = isShared(row) ? [...key, number] : key;
    return JSON.stringify(all.map((column) => row[column]));
  };
  const names = new Map([...read, ...entered, ...stored].map((row) => [row, nameFor(row)]));
  const filledIn = (row: Entry) => Object.keys(row).filter((column) => isFilled(row[column]));
  const isSomebodyElse = (row: Entry, before: Entry) =>
    !!numberOf(row) && !!numberOf(before) && numberOf(row) !== numberOf(before);

  /** Of several rows that fit, one is as good as another. */
  const surely: Fits[] = [
    isSame,
    (row, before) => isKnown(before) && names.get(row) === names.get(before),
    (row, before) => !isKnown(before) && hasSame(filledIn(before), row, before),
  ];
  const perhaps: Fits[] = [
    // It lacks the same.
    (row, before) =>
      key.some((column) => isFilled(row[column])) &&
      hasSame(key, row, before) &&
      !isSomebodyElse(row, before),
    (row, before) => !!numberOf(row) && numberOf(row) === numberOf(before),
    // One cell alone may be the same by chance.
    (row, before) => {
      const others = filledIn(before).filter((column) => !key.includes(column));
      return others.length > 1 && hasSame(others, row, before);
    },
  ];

  const named = (rows: readonly Entry[], known: ReadonlyMap<Entry, string>): Members<Entry> => {
    const taken = new Set(known.values());
    const nameAnew = (row: Entry) => {
      let name = names.get(row)!;
      while (taken.has(name)) name += '+';
      taken.add(name);
      return name;
    };
    return Object.fromEntries(rows.map((row) => [known.get(row) ?? nameAnew(row), row]));
  };
  const before = named(read, new Map());

  return (rows: readonly Entry[]): Members<Entry> => {
    const known = new Map<Entry, string>();
    const left = new Map(Object.entries(before));
    for (const fits of [...surely, ...perhaps]) {
      for (const row of rows.filter((row) => !known.has(row))) {
        const [found, another] = [...left].filter(([, one]) => fits(row, one));
        const isOnly = () =>
          !another && rows.every((one) => one === row || known.has(one) || !fits(one, found[1]));
        if (!found || (perhaps.includes(fits) && !isOnly())) continue;
        known.set(row, found[0]);
        left.delete(found[0]);
      }
    }
    return named(rows, known);
  };
}

type Fits = (row: Entry, before: Entry) => boolean;

function hasSame(columns: readonly string[], row: Entry, other: Entry): boolean {
  return columns.every((column) => row[column] === other[column]);
}

/** Compares members as any draft does, each with all that belongs to it. */
function compared<V>(versions: Versions<Members<V>>, together: Together = []) {
  const whole = (members: Members<V>) =>
    mapped(members, (member, name): [V, unknown] => [
      member,
      together.find((names) => names.includes(name))?.map((other) => members[other]),
    ]);
  const { read, entered, stored } = versions;
  const all = mergeVersions({ read: whole(read), entered: whole(entered), stored: whole(stored) });
  const merged = mapped(all.merged, ([member]) => member);
  const clashes = mapped(all.clashes as typeof all.merged, ([member]) => member);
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
