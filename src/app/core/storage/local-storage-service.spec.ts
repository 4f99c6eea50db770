/*
 * Checks the encrypted storage service against the browser's real `localStorage`. Several tests
 * write there directly, past the service, to stand for values from openssl, from another tab or
 * from an earlier passphrase. The others write and read through the service, which shares one
 * passphrase and one cache of decrypted values within a test.
 */
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from './local-storage-service';

describe('LocalStorageService', () => {
  let storage: LocalStorageService;

  beforeEach(() => {
    storage = TestBed.inject(LocalStorageService);
  });

  // Pins the stored format: a change to key derivation, salt position or text encoding would make
  // this fixed text unreadable.
  it('reads what `openssl enc -aes-256-cbc -md md5 -base64 -A` wrote', () => {
    localStorage.setItem(
      'name',
      'U2FsdGVkX1/I7Z0vjK7m5zpF96EcT2ZWVkm54An1Uwgtb33q6qS5dwvqSHueGJvG',
    );
    expect(storage.getLocalStorage('name')).toBe('Jörg, "Acme" & Co');
  });

  it('stores a trimmed text, each time under another salt', () => {
    storage.setLocalStorage('first', ' Müller & Söhne ');
    storage.setLocalStorage('second', 'Müller & Söhne');
    const stored = localStorage.getItem('first')!;
    // The salt is random for each write, so equal texts give different stored ones.
    expect(stored).not.toBe(localStorage.getItem('second'));
    expect(storage.getDecryptedValue(stored)).toBe('Müller & Söhne');
    expect(storage.getLocalStorage('second')).toBe('Müller & Söhne');
  });

  it('reads as not set what is absent, empty, plain or written under another passphrase', () => {
    localStorage.setItem('empty', '');
    localStorage.setItem('plain', '"en"');
    // printf 'en' | openssl enc … -pass 'pass:another'
    localStorage.setItem('other', 'U2FsdGVkX1+OuAcqE4VO7dZhKz0UmORHkT04//tW9s0=');
    for (const key of ['absent', 'empty', 'plain', 'other']) {
      expect(storage.getLocalStorage(key), key).toBeNull();
      expect(storage.getJSONLocalStorage(key), key).toBeNull();
    }
  });

  it('keeps JSON values; a JSON text stays a text, an empty one reads as an empty list', () => {
    const long = Array.from({ length: 5000 }, (_, id) => ({ id, name: 'Zoë' }));
    storage.setJSONLocalStorage('list', long);
    // Serialising puts quotes around the text, so parsing gives back the string and not an array.
    storage.setJSONLocalStorage('text', '[1,2]');
    expect(storage.getJSONDecryptedValue(localStorage.getItem('list')!)).toEqual(long);
    expect(storage.getJSONLocalStorage('text')).toBe('[1,2]');
    expect(storage.getJSONDecryptedValue(storage.setEncryptedValue(''))).toEqual([]);
  });

  it('sees what another tab wrote', () => {
    storage.setLocalStorage('client', 'A');
    // Bypasses the service, whose cache still holds "A" with its old cipher text. The texts
    // differ, so the new one is decrypted.
    localStorage.setItem('client', storage.setEncryptedValue('B'));
    expect(storage.getLocalStorage('client')).toBe('B');
  });
});
