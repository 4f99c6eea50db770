import { cbc } from '@noble/ciphers/aes.js';
import { concatBytes, randomBytes, utf8ToBytes } from '@noble/hashes/utils.js';
import { md5 } from '@noble/hashes/legacy.js';
import { base64 } from '../files/base64';

/*
 * The salted passphrase format of `openssl enc -aes-256-cbc -md md5 -base64 -A`. Browsers hold
 * values in it, so neither the format nor the key derivation can change.
 */

const MAGIC = utf8ToBytes('Salted__');
const SALT_LENGTH = 8;

export function encrypt(plain: string, passphrase: string): string {
  const salt = randomBytes(SALT_LENGTH);
  const cipherBytes = cipherFor(passphrase, salt).encrypt(utf8ToBytes(plain));
  return base64(concatBytes(MAGIC, salt, cipherBytes));
}

/** Null when the text wasn't written with this passphrase. */
export function decrypt(cipherText: string, passphrase: string): string | null {
  try {
    const bytes = Uint8Array.from(atob(cipherText), (char) => char.charCodeAt(0));
    const salt = bytes.subarray(MAGIC.length, MAGIC.length + SALT_LENGTH);
    const plain = cipherFor(passphrase, salt).decrypt(bytes.subarray(MAGIC.length + SALT_LENGTH));
    return new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(plain);
  } catch {
    return null;
  }
}

/** Key and vector as EVP_BytesToKey makes them: MD5, one round. */
function cipherFor(passphrase: string, salt: Uint8Array) {
  const secret = concatBytes(utf8ToBytes(passphrase), salt);
  const first = md5(secret);
  const second = md5(concatBytes(first, secret));
  const vector = md5(concatBytes(second, secret));
  return cbc(concatBytes(first, second), vector);
}
