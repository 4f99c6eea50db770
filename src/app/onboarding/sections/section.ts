import type { EndpointKey } from '../../core/back-office/endpoints';
import { isSame } from '../../core/back-office/is-same';
import {
  writeAll,
  type AnyRule,
  type ControlsOf,
  type ListRule,
  type Value,
  type Values,
} from './rules';

/** One field, question or list of the wizard, as pages and conditions name it. */
export interface Control<V = Value> {
  readonly section: Section;
  readonly name: string;
  /** Only tells the compiler what it holds. */
  readonly holds?: V;
}

/** What one reading and one save carry. */
export interface Section {
  readonly get: EndpointKey;
  readonly set: EndpointKey;
  readonly blank: Values;
  /** All that the reply lacks, as blank controls. A list may be stored as an empty one, a record never. */
  lackingIn(body: object): Partial<Values>;
  /** What the controls hold for a reply, or for what was saved. */
  read(body: object): Partial<Values>;
  /** What is saved of the open controls; `body` is what is stored by now. */
  write(open: Partial<Values>, body?: object): object;
  readonly lists: Readonly<Record<string, ListRule>>;
  /** By the names of all lists: the columns that tell their rows apart. */
  readonly keys: Readonly<Record<string, readonly string[]>>;
  /** Controls or columns of which a part is worth nothing: an address, a person and their number. */
  readonly together: readonly (readonly string[])[];
}

/**
 * The controls of a section, from the table of what is stored:
 *
 *     export const sicNaics = section({
 *       get: 'gswStep2aNsClImpGetSicNaics',
 *       set: 'gswStep2aNsClImpUpdSicNaics',
 *       stored: {
 *         clientSicNaics: record({ clientNaicsCode: text('naicsCode'), clientSicCode: text('sicCode') }),
 *       },
 *     });
 *
 * Pages then name `sicNaics.naicsCode`.
 */
export function section<Stored extends Record<string, AnyRule>>({
  get,
  set,
  readAs = {},
  together = [],
  stored,
}: {
  get: EndpointKey;
  set: EndpointKey;
  /** Members that have another name in replies. */
  readAs?: { readonly [Member in keyof Stored]?: string };
  together?: Section['together'];
  stored: Stored;
}) {
  const members = Object.entries(stored);
  const blank: Values = Object.assign({}, ...members.map(([, rule]) => rule.blank));
  const storedIn = (body: object) => {
    // A reply has the lists inside of the record, a save beside it.
    const records = Object.values(body).map((member) => (Array.isArray(member) ? member[0] : {}));
    const found = Object.assign({}, ...records, body) as Record<string, unknown>;
    return (member: string) => {
      const stored = found[member] ?? found[readAs[member] ?? ''];
      return Array.isArray(stored) ? stored.map((row: unknown) => row ?? {}) : stored;
    };
  };
  const self: Section = {
    get,
    set,
    blank,
    lists: Object.fromEntries(
      members
        .filter((member): member is [string, ListRule] => 'columns' in member[1])
        .map(([, rule]) => [Object.keys(rule.blank)[0], rule]),
    ),
    keys: Object.assign({}, ...members.map(([, rule]) => rule.keys)),
    together,
    lackingIn(body) {
      const found = storedIn(body);
      const lacking = members.filter(([member, rule]) => !isThere(found(member), rule));
      return Object.assign({}, ...lacking.map(([, rule]) => rule.blank));
    },
    read(body) {
      const found = storedIn(body);
      const known = members
        .map(([member, rule]) => ({ rule, value: found(member) }))
        .filter(({ value }) => value !== undefined);
      return Object.assign({}, ...known.map(({ rule, value }) => rule.read(value)));
    },
    write(open, body = {}) {
      const found = storedIn(body);
      const isNew = members.every(([member]) => found(member) === undefined);
      return writeAll(members, open, isNew ? () => [] : found);
    },
  };
  return Object.fromEntries(Object.keys(blank).map((name) => [name, { section: self, name }])) as {
    readonly [Name in keyof ControlsOf<Stored>]: Control<ControlsOf<Stored>[Name]>;
  };
}

function isThere(stored: unknown, { blank }: AnyRule): boolean {
  const isList = Object.values(blank).every((value) => isSame(value, []));
  if (isList) return Array.isArray(stored);
  return [stored].flat().some((record) => Object.keys(record ?? {}).length > 0);
}
