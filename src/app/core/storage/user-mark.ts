import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

/** For what a browser remembers of its users for good: finds an entry again, but doesn't tell whose it is. */
export function userMark(userId: string | null): string {
  return bytesToHex(sha256(utf8ToBytes(userId ?? '')));
}
