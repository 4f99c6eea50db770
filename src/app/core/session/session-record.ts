import { inject } from '@angular/core';
import { LocalStorageService } from '../storage/local-storage-service';
import { sessionFields, type Field, type SessionMethods } from './session-fields';

/** Reads and writes the fields of the session record in the encrypted storage. */
class SessionStore {
  protected readonly localStorageService = inject(LocalStorageService);

  protected read<Value>(field: Field<Value, never>): Value {
    return field.fromStored(
      field.form === 'text'
        ? this.localStorageService.getLocalStorage(field.key)
        : this.localStorageService.getJSONLocalStorage(field.key),
    );
  }

  /** Nothing (null, undefined) removes the key. */
  protected write<Input>(field: Field<unknown, Input>, input: Input): void {
    const value = field.fromInput(input) ?? null;
    if (value === null) localStorage.removeItem(field.key);
    else if (field.form === 'text') this.localStorageService.setLocalStorage(field.key, `${value}`);
    else this.localStorageService.setJSONLocalStorage(field.key, value);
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
