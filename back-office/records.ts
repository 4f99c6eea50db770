import { createHash } from 'node:crypto';
import { Refusal } from './refusal.ts';

type Checksum = string | number | null;

/** A record as it comes back with a write. */
export type Sent<T> = Partial<T> & { recordChecksum?: Checksum };

/** How often something was written, so that a write makes older copies stale though it changed nothing. */
const writes = new WeakMap<object, number>();

/** The last checksum of a list that has no lines any more: whoever took them away still has it. */
const emptied = new WeakMap<object, Checksum | undefined>();

/** What a read sends of an editable record: its checksum comes back with the change. */
export function withChecksum<T extends object>(record: T): T & { recordChecksum: string } {
  return { ...record, recordChecksum: checksum(record) };
}

/** Another one after every write of the record, or of the list. */
export function checksum(record: object): string {
  return createHash('sha1')
    .update(JSON.stringify([record, writes.get(record)]))
    .digest('hex')
    .slice(0, 12);
}

/** Refuses when someone else changed the record since it was read. */
export function checkUnchanged(record: object, recordChecksum: Checksum | undefined): void {
  checkGiven(recordChecksum);
  const isNewList =
    Array.isArray(record) &&
    !record.length &&
    (isNew(recordChecksum) || (!!recordChecksum && emptied.get(record) === recordChecksum));
  if (recordChecksum !== checksum(record) && !isNewList) {
    throw new Refusal('This record was changed by someone else.');
  }
}

/** Takes the members that the record has over from what was sent, unless the sender's copy is stale. */
export function change<T extends object>(record: T, sent: Sent<T>): void {
  checkUnchanged(record, sent.recordChecksum);
  const known = Object.entries(sent).filter(
    ([name, value]) => name in record && value !== undefined,
  );
  written(Object.assign(record, Object.fromEntries(known)));
}

/**
 * Adds or changes a record of a list in which each has a checksum of its own and a key that tells it
 * apart, as in a code table. A new one is sent with the checksum "0".
 */
export function saveRecord<T extends object>(list: T[], key: keyof T, sent: Sent<T>): void {
  checkGiven(sent.recordChecksum);
  if (!isNew(sent.recordChecksum)) return change(recordOf(list, key, sent), sent);
  if (!sent[key]) throw new Refusal('Please enter a code.');
  if (list.some((other) => other[key] === sent[key])) {
    throw new Refusal(`There is already a record "${String(sent[key])}".`);
  }
  const record = { ...sent };
  delete record.recordChecksum;
  list.push(record as unknown as T);
}

export function deleteRecord<T extends object>(list: T[], key: keyof T, sent: Sent<T>): void {
  const record = recordOf(list, key, sent);
  checkUnchanged(record, sent.recordChecksum);
  list.splice(list.indexOf(record), 1);
}

/** For records whose key the back office gives. */
export function nextNumber<T extends object>(list: T[], key: keyof T): string {
  return String(Math.max(0, ...list.map((record) => Number(record[key]))) + 1);
}

/**
 * Adds or changes a line of a list that has one checksum as a whole, as the lines of one employee
 * mostly do. A line is named by its place, counted from 1; a new one has none.
 */
export function saveLine<T extends object>(
  list: T[],
  place: string | number | undefined,
  line: T,
  listChecksum: Checksum | undefined,
): void {
  checkUnchanged(list, listChecksum);
  list.splice(place ? indexOf(list, place) : list.length, 1, line);
  written(list);
}

export function deleteLine(
  list: object[],
  place: string | number,
  listChecksum: Checksum | undefined,
): void {
  checkUnchanged(list, listChecksum);
  list.splice(indexOf(list, place), 1);
  written(list);
  if (!list.length) emptied.set(list, listChecksum);
}

function recordOf<T extends object>(list: T[], key: keyof T, sent: Sent<T>): T {
  const record = list.find((record) => record[key] === sent[key]);
  if (!record) throw new Refusal('This record was deleted by someone else.');
  return record;
}

function indexOf(list: object[], place: string | number): number {
  const index = Number(place) - 1;
  if (!list[index]) throw new Refusal('There is no such line.');
  return index;
}

/** Its lack is the fault of the screen, not of somebody else who changed the record. */
function checkGiven(recordChecksum: Checksum | undefined): void {
  if (recordChecksum !== undefined) return;
  throw new Refusal(
    'The change came without a recordChecksum: that of a new record is "0", any other goes back as it was read.',
  );
}

function isNew(recordChecksum: Checksum | undefined): boolean {
  return ['0', 'null'].includes(String(recordChecksum));
}

/** Makes the copies stale that were read before. */
export function written(record: object): void {
  writes.set(record, (writes.get(record) ?? 0) + 1);
}
