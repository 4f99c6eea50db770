import { inject, Service } from '@angular/core';
import { LocalStorageService } from '../storage/local-storage-service';
import { sessionFields, type Field, type SessionMethods } from './session-fields';

/**
 * The record of the session, encrypted in the browser's storage. Screens ask `AuthService`; this is for
 * what `AuthService` itself is built on.
 */
@Service()
export class SessionRecord {
  private readonly localStorageService = inject(LocalStorageService);

  read<Value>(field: Field<Value, never>): Value {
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
  write<Input>(field: Field<unknown, Input>, input: Input): void {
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

class Accessors {
  protected readonly record = inject(SessionRecord);

  protected write<Input>(field: Field<unknown, Input>, input: Input): void {
    this.record.write(field, input);
  }
}

for (const [name, field] of Object.entries(sessionFields) as [string, Field<unknown, unknown>][]) {
  Object.assign(Accessors.prototype, {
    [`get${name}`](this: Accessors) {
      return this['record'].read(field);
    },
    [`set${name}`](this: Accessors, value: unknown) {
      this['write'](field, value);
    },
  });
}

/** `getX` and `setX` for each field of `sessionFields`. */
export const SessionAccessors = Accessors as unknown as new () => Accessors & SessionMethods;
