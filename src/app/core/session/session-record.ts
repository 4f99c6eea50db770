import { inject } from '@angular/core';
import { LocalStorageService } from '../storage/local-storage-service';
import { sessionFields, type Field, type SessionMethods } from './session-fields';

/** Reads and writes the fields of the session record in the encrypted storage. */
class SessionStore {
  protected readonly localStorageService = inject(LocalStorageService);

  protected read<Value>(field: Field<Value, never>): Value {
    const { localStorageService: storage } = this;
    const ownValue = field.ofTab && sessionStorage.getItem(field.key);
    if (field.form === 'text') {
      return field.fromStored(
        ownValue ? storage.getDecryptedValue(ownValue) : storage.getLocalStorage(field.key),
      );
    }
    return field.fromStored(
      ownValue ? storage.getJSONDecryptedValue(ownValue) : storage.getJSONLocalStorage(field.key),
    );
  }

  /** Nothing (null, undefined) removes the key. */
  protected write<Input>(field: Field<unknown, Input>, input: Input): void {
    const value = field.fromInput(input) ?? null;
    if (value === null) {
      localStorage.removeItem(field.key);
      sessionStorage.removeItem(field.key);
      return;
    }
    if (field.form === 'text') this.localStorageService.setLocalStorage(field.key, `${value}`);
    else this.localStorageService.setJSONLocalStorage(field.key, value);
    if (field.ofTab) sessionStorage.setItem(field.key, localStorage.getItem(field.key)!);
  }
}

for (const [name, field] of Object.entries(sessionFields) as [string, Field<unknown, unknown>][]) {
  Object.assign(SessionStore.prototype, {
    [`get${name}`](this: SessionStore) {
      return this['read'](field);
    },
    [`set${name}`](this: SessionStore, value: unknown) {
      this['write'](field, value);
    },
  });
}

/** The store with `getX` and `setX` for each field of `sessionFields`. */
export const SessionRecord = SessionStore as unknown as new () => SessionStore & SessionMethods;
