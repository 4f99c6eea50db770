import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { asRead } from '../../core/back-office/filled';
import { isSame } from '../../core/back-office/is-same';
import { DateFormatter } from '../../core/dates/date-formatter';

/** A row of a list; every column holds a text. */
export type Entry<Column extends string = string> = Readonly<Record<Column, string>>;
export type Value = string | NgbDateStruct | null | readonly Entry[];
export type Values = Readonly<Record<string, Value>>;

/**
 * How one stored value, a field or a whole list, fills the controls of the wizard, and how it is made of
 * them again.
 */
export interface Rule<Controls = Values> {
  /** The controls, as they are before anything was stored. */
  readonly blank: Controls;
  /** Controls that it leaves out keep what they hold. */
  read(stored: unknown): Partial<Controls>;
  /**
   * Gets the open controls only; those that nobody could change, as on other pages, are undefined. What it
   * gives as `undefined` isn't sent, and so stays as it is stored.
   */
  write(open: Partial<Values>, stored?: unknown): unknown;
  /** The columns that tell the rows of its lists apart. */
  readonly keys?: Readonly<Record<string, readonly string[]>>;
}

/** `{ a: string } | { b: string }` becomes `{ a: string } & { b: string }`. */
type All<Union> = (Union extends unknown ? (one: Union) => void : never) extends (
  all: infer Each,
) => void
  ? Each
  : never;
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- only infers what the rules name
export type AnyRule = Rule<any>;
export type ControlsOf<Rules extends Record<string, AnyRule>> = All<Rules[keyof Rules]['blank']>;

function one<Name extends string, V extends Value>(name: Name, value: V) {
  return { [name]: value } as Record<Name, V>;
}

/** A text that stays stored while its control is closed. */
export function text<Name extends string>(name: Name): Rule<Record<Name, string>> {
  return {
    blank: one(name, ''),
    read: (stored) => one(name, textOf(stored)),
    write: (open) => open[name],
  };
}

/** A text that is stored as empty while its control is closed. */
export function openText<Name extends string>(name: Name): Rule<Record<Name, string>> {
  return { ...text(name), write: (open) => open[name] ?? '' };
}

/**
 * A question whose answers are these codes. Without an answer the code `unanswered` is stored, and
 * while the question is closed the code `closed`.
 */
export function answer<Name extends string>(
  name: Name,
  codes: readonly string[],
  unanswered: string,
  closed = unanswered,
): Rule<Record<Name, string>> {
  return {
    blank: one(name, ''),
    read: (stored) => one(name, codes.includes(textOf(stored)) ? textOf(stored) : ''),
    write: (open) => (name in open ? open[name] || unanswered : closed),
  };
}

/** "Y" or "N", as the other rules for answers; what nobody has answered is stored as "N". */
export function yesNo<Name extends string>(name: Name, closed = 'N'): Rule<Record<Name, string>> {
  return answer(name, ['Y', 'N'], 'N', closed);
}

const formatter = new DateFormatter();

export function day<Name extends string>(name: Name): Rule<Record<Name, NgbDateStruct | null>> {
  return {
    blank: one(name, null as NgbDateStruct | null),
    read: (stored) => one(name, textOf(stored) ? formatter.parse(textOf(stored)) : null),
    write: (open) => formatter.format((open[name] ?? null) as NgbDateStruct | null),
  };
}

/** What is always stored alike. */
export function always(value: string): Rule<object> {
  return { blank: {}, read: () => ({}), write: () => value };
}

/** A record: its fields in the order in which they are stored, each with its rule. */
export function record<Fields extends Record<string, AnyRule>>(
  fields: Fields,
): Rule<ControlsOf<Fields>> {
  const all = Object.entries(fields);
  // Replies hold it as the only record of a list.
  const recordIn = (stored: unknown) =>
    ((Array.isArray(stored) ? stored[0] : stored) ?? {}) as Record<string, unknown>;
  return {
    blank: Object.assign({}, ...all.map(([, rule]) => rule.blank)) as ControlsOf<Fields>,
    read: (stored) => {
      const found = recordIn(stored);
      const known = all
        .filter(([field]) => found[field] !== undefined)
        .map(([field, rule]) => rule.read(found[field]));
      return Object.assign({}, ...known) as Partial<ControlsOf<Fields>>;
    },
    write: (open, stored) => {
      const found = recordIn(stored);
      const isNew = all.every(([field]) => found[field] === undefined);
      // A first save is whole: what other pages ask stands in it as empty.
      return writeAll(all, open, (field) => (isNew ? '' : found[field]));
    },
  };
}

/**
 * What nobody could change goes back as it came, and so does what is missing in what is stored, or can't be
 * read, and still is as before anything was entered.
 */
export function writeAll(
  all: readonly (readonly [string, AnyRule])[],
  open: Partial<Values>,
  storedAs: (field: string) => unknown,
): object {
  const isLeftAlone = ({ blank }: AnyRule) => {
    const names = Object.keys(blank);
    return names.length > 0 && names.every((name) => name in open && open[name] === undefined);
  };
  const isNew = all.every(([field, rule]) => isLeftAlone(rule) || storedAs(field) === undefined);
  const written = ([field, rule]: readonly [string, AnyRule]) => {
    const stored = storedAs(field);
    // What is a record itself goes by its fields.
    const isKept = isLeftAlone(rule) && typeof (stored ?? '') !== 'object';
    const isMissing = (stored ?? null) === null || isUnreadable(stored, rule, open);
    const isStillMissing = !isNew && isMissing && isBlankIn(open, rule);
    return [field, isKept || isStillMissing ? stored : asStored(rule, open, stored)];
  };
  return Object.fromEntries(all.map(written));
}

/**
 * The same for the rows of a list. One that nobody has changed goes back as it came, whatever it lacks;
 * any other is taken for the next of those that have gone, whose gaps it may still have.
 */
export function asStored(rule: AnyRule, open: Partial<Values>, stored: unknown): unknown {
  const written = rule.write(open, stored);
  if (!('columns' in rule) || !Array.isArray(stored)) return written;
  const left = (stored as Record<string, unknown>[]).map((row) => ({
    row,
    // An amount may be written in another way ("80.2" for "80.20"), and none of it as 0.
    untouched: (rule.write(rule.read([row]), [row]) as Entry[])[0],
  }));
  const unchanged = (written as Entry[]).map((entry) => {
    const index = left.findIndex(({ untouched }) => isSame(untouched, entry));
    const [same] = index < 0 ? [] : left.splice(index, 1);
    return same && Object.fromEntries(Object.keys(entry).map((field) => [field, same.row[field]]));
  });
  return (written as Entry[]).map(
    (entry, index) => unchanged[index] ?? asRead(entry, left.shift()?.row),
  );
}

/** An answer that isn't among the known ones, or a day that is none: its control stands open, but empty. */
function isUnreadable(stored: unknown, rule: AnyRule, open: Partial<Values>): boolean {
  const isOpen = Object.keys(rule.blank).every((name) => name in open);
  return isOpen && !!textOf(stored) && !Object.values(rule.read(stored)).some(Boolean);
}

function isBlankIn(open: Partial<Values>, { blank }: AnyRule): boolean {
  const controls = Object.entries(blank);
  return (
    controls.length > 0 && controls.every(([name, value]) => isSame(open[name] ?? value, value))
  );
}

export interface ListRule<
  Name extends string = string,
  Column extends string = string,
> extends Rule<Record<Name, readonly Entry<Column>[]>> {
  readonly columns: readonly Column[];
  /** Tells people of one name apart. */
  readonly number?: Column;
  /** Columns without which a row can't be stored. */
  readonly needed: readonly Column[];
  /** What a new row holds already; with no more than that it is still blank. */
  readonly start: Partial<Entry<Column>>;
}

/** A list: the fields of each row in the order in which they are stored, with their columns. */
export function list<Name extends string, Column extends string>(
  name: Name,
  fields: Readonly<Record<string, Column>>,
  {
    key,
    number,
    needed = [],
    start = {},
  }: {
    /** What tells its rows apart. */
    key: readonly NoInfer<Column>[];
    number?: NoInfer<Column>;
    needed?: readonly NoInfer<Column>[];
    start?: Partial<Entry<NoInfer<Column>>>;
  },
): ListRule<Name, Column> {
  const all = Object.entries(fields);
  const columns = all.map(([, column]) => column);
  const entriesOf = (stored: unknown) =>
    ((stored || []) as Record<string, unknown>[]).map(
      (row) =>
        Object.fromEntries(
          all.map(([field, column]) => [column, textOf(row[field])]),
        ) as Entry<Column>,
    );
  return {
    columns,
    number,
    needed,
    start,
    keys: { [name]: key },
    blank: one(name, []),
    read: (stored) =>
      one(
        name,
        entriesOf(stored).filter((row) => !isBlank(row, start)),
      ),
    write: (open, stored) => {
      const before = entriesOf(stored);
      // What came incomplete is still the client's.
      const isWhole = (row: Entry<Column>) =>
        needed.every((column) => isFilled(row[column])) || before.some((one) => isSame(one, row));
      return ((open[name] ?? []) as readonly Entry<Column>[])
        .filter((row) => !isBlank(row, start) && isWhole(row))
        .map((row) => Object.fromEntries(all.map(([field, column]) => [field, row[column]])));
    },
  };
}

export function isBlank(row: Entry, start: Partial<Entry> = {}): boolean {
  return Object.entries(row).every(
    ([column, value]) => !isFilled(value) || value === start[column],
  );
}

/** Nobody sees blanks in a cell. */
export function isFilled(value: string): boolean {
  return !!value.trim();
}

function textOf(stored: unknown): string {
  return typeof stored === 'string' || typeof stored === 'number' ? String(stored) : '';
}
