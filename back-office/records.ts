import { createHash } from 'node:crypto';
import { Refusal } from './operation.ts';

/** A record as it comes back with a write. */
export type Sent<T> = Partial<T> & { recordChecksum?: string };

/** What a read sends of an editable record: its checksum comes back with the change. */
export function withChecksum<T extends object>(record: T): T & { recordChecksum: string } {
  return { ...record, recordChecksum: checksum(record) };
}

/** Follows the record's content, so every change of it makes older copies stale. */
export function checksum(record: object): string {
  return createHash('sha1').update(JSON.stringify(record)).digest('hex').slice(0, 12);
}

/** Refuses when someone else changed the record since it was read. */
export function checkUnchanged(record: object, recordChecksum: string | undefined): void {
  if (recordChecksum !== checksum(record)) {
    throw new Refusal('This record was changed by someone else. Please reload it and try again.');
  }
}

/** Takes the members that the record has over from what was sent, unless the sender's copy is stale. */
export function change<T extends object>(record: T, sent: Sent<T>): void {
  checkUnchanged(record, sent.recordChecksum);
  const known = Object.entries(sent).filter(([name]) => name in record);
  Object.assign(record, Object.fromEntries(known));
}
