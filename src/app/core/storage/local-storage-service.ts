import { Service } from '@angular/core';
import { settings } from '../settings';
import { decrypt, encrypt } from './passphrase-cipher';

/**
 * What the portal keeps in the browser, encrypted. Screens write local storage through this service
 * only, and remove a key on `localStorage` itself. A value that was never written, or that this
 * deployment can't decrypt, reads as null.
 */
@Service()
export class LocalStorageService {
  private readonly password = settings.storagePassphrase.trim() || passphraseOfThisPage();

  /** Decrypted values by key: many are read on each navigation and request. */
  private readonly decrypted = new Map<string, { cipherText: string; plain: string | null }>();

  setLocalStorage(key: string, value: string): void {
    this.write(key, value.trim());
  }

  /** `cipherText` is for a tab that has a value of its own under the key. */
  getLocalStorage(key: string, cipherText = localStorage.getItem(key)): string | null {
    if (!cipherText) return null;
    // Another tab may have written the key, so the stored text decides.
    const known = this.decrypted.get(key);
    if (known?.cipherText === cipherText) return known.plain;
    const plain = this.getDecryptedValue(cipherText);
    this.decrypted.set(key, { cipherText, plain });
    return plain;
  }

  setJSONLocalStorage(key: string, value: unknown): void {
    this.write(key, jsonOf(value));
  }

  getJSONLocalStorage<T>(key: string, cipherText = localStorage.getItem(key)): T | null {
    return parsed<T>(this.getLocalStorage(key, cipherText));
  }

  setEncryptedValue(value: string): string {
    return encrypt(value.trim(), this.password);
  }

  getDecryptedValue(cipherText: string): string | null {
    return decrypt(cipherText.trim(), this.password);
  }

  /** For the caches in session storage: their owners put the result under their own key. */
  setJSONEncryptedValue(value: unknown): string {
    return encrypt(jsonOf(value), this.password);
  }

  getJSONDecryptedValue<T>(cipherText: string): T | null {
    return parsed<T>(this.getDecryptedValue(cipherText));
  }

  private write(key: string, plain: string): void {
    const cipherText = encrypt(plain, this.password);
    localStorage.setItem(key, cipherText);
    this.decrypted.set(key, { cipherText, plain });
  }
}

/** A deployment without the setting keeps nothing beyond the page, instead of under a known key. */
function passphraseOfThisPage(): string {
  console.error('The setting "storagePassphrase" is missing: a reload signs the user out.');
  return crypto.getRandomValues(new Uint32Array(8)).join('');
}

function jsonOf(value: unknown): string {
  return JSON.stringify(value ?? null);
}

function parsed<T>(plain: string | null): T | null {
  if (plain === null) return null;
  // Lists were once stored as an empty text.
  if (plain === '') return [] as T;
  try {
    return JSON.parse(plain) as T;
  } catch {
    return null;
  }
}
