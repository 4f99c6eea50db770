import { inject, signal, type WritableSignal } from '@angular/core';
import { AuthService } from './auth-service';
import { LocalStorageService } from '../storage/local-storage-service';

/** A signal that starts anew when another user or company takes over. */
export function ofCompany<T>(start: T): WritableSignal<T> {
  const state = signal(start);
  inject(AuthService).cachesDropped.subscribe(() => state.set(start));
  return state;
}

interface SessionCopy<T> {
  write(value: T): void;
  read(): T | null;
  remove(): void;
}

/** An encrypted copy in session storage, from which a screen recovers after a reload. */
export function sessionCopy<T>(key: string): SessionCopy<T> {
  const localStorageService = inject(LocalStorageService);
  return {
    write: (value) => sessionStorage.setItem(key, localStorageService.setJSONEncryptedValue(value)),
    read: () => {
      const text = sessionStorage.getItem(key);
      return text ? localStorageService.getJSONDecryptedValue<T>(text) : null;
    },
    remove: () => sessionStorage.removeItem(key),
  };
}
