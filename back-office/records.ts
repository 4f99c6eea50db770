import { createHash } from 'node:crypto';
import { Refusal } from './operation.ts';

/** What a read sends of an editable record: its checksum comes back with the change. */
export function withChecksum<T extends object>(record: T): T & { recordChecksum: string } {
  return { ...record, recordChecksum: checksum(record) };
}

/** Changes a record, unless someone else did since it was read. */
export function change<T extends object>(
  record: T,
  recordChecksum: string | undefined,
  changes: Partial<T>,
): void {
  if (recordChecksum !== checksum(record)) {
    throw new Refusal('This record was changed by someone else. Please reload it and try again.');
  }
  Object.assign(record, changes);
}

function checksum(record: object): string {
  return createHash('sha1').update(JSON.stringify(record)).digest('hex').slice(0, 12);
}
