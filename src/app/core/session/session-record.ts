import { inject, Service, signal, type WritableSignal } from '@angular/core';
import { LocalStorageService } from '../storage/local-storage-service';
import { recordFields, sessionFields, type Field, type SessionMethods } from './session-fields';

/**
 * The record of the session, encrypted in the browser's storage. Screens ask `AuthService`; this is for
 * what `AuthService` itself is built on.
 *
 * Each field is a signal for what this tab changes. What another tab changed is found when the field is
 * read again, but announces itself to nobody: this tab goes on showing its own session.
 */
@Service()
export class SessionRecord {
  private readonly localStorageService = inject(LocalStorageService);
  /** How often this tab changed a field, by key. */
  private readonly changes = new Map<string, WritableSignal<number>>();

  /** Set once the page is about to be loaded anew: what it shows of the session stays until then. */
  isLeft = false;

  /** A new tab takes over what the latest one works on; from then on it has its own, or none. */
  beginTab(): void {
    for (const { key, ofTab } of recordFields) {
      const latest = ofTab && localStorage.getItem(key);
      if (latest) sessionStorage.setItem(key, latest);
    }
  }

  read<Value>(field: Field<Value, never>): Value {
    this.changesOf(field)();
    const { localStorageService: storage } = this;
    return field.fromStored(
      field.form === 'text'
        ? storage.getLocalStorage(field.key, stored(field))
        : storage.getJSONLocalStorage(field.key, stored(field)),
    );
  }

  /** Nothing (null, undefined) removes the key. */
  write<Input>(field: Field<unknown, Input>, input: Input): void {
    const value = field.fromInput(input) ?? null;
    if (value === null) return this.remove(field);
    const text = field.form === 'text' ? `${value}`.trim() : JSON.stringify(value);
    const isNew = this.localStorageService.getLocalStorage(field.key, stored(field)) !== text;
    this.localStorageService.setLocalStorage(field.key, text);
    if (field.ofTab) sessionStorage.setItem(field.key, localStorage.getItem(field.key)!);
    if (isNew) this.announce(field);
  }

  remove(field: Field<unknown, never>): void {
    const isNew = stored(field) !== null;
    localStorage.removeItem(field.key);
    sessionStorage.removeItem(field.key);
    if (isNew) this.announce(field);
  }

  private announce(field: Field<unknown, never>): void {
    if (!this.isLeft) this.changesOf(field).update((count) => count + 1);
  }

  private changesOf({ key }: Field<unknown, never>): WritableSignal<number> {
    const count = this.changes.get(key) ?? signal(0);
    this.changes.set(key, count);
    return count;
  }
}

function stored({ key, ofTab }: Field<unknown, never>): string | null {
  return (ofTab ? sessionStorage : localStorage).getItem(key);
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
