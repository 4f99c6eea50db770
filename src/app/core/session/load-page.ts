import { DOCUMENT, inject, InjectionToken } from '@angular/core';

/** Loads a page of the portal anew, so that nothing that this one held in memory lives on. */
export const LOAD_PAGE = new InjectionToken<(path: string) => void>('load page', {
  providedIn: 'root',
  factory: () => {
    const { location } = inject(DOCUMENT);
    return (path) => location.assign(byPortal(path));
  },
});

export function isSignInPage(address: string): boolean {
  return /^\/+(login\/*|index\.html)?(\?|$)/.test(address);
}

/** Whoever opens the sign-in page ends the session; the portal, which opens it by itself, says so. */
export function byPortal(address: string): string {
  if (!isSignInPage(address)) return address;
  return `${address}${address.includes('?') ? '&' : '?'}by=portal`;
}
