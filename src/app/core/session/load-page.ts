import { DOCUMENT, inject, InjectionToken } from '@angular/core';

/** Loads a page of the portal anew, so that nothing that this one held in memory lives on. */
export const LOAD_PAGE = new InjectionToken<(path: string) => void>('load page', {
  providedIn: 'root',
  factory: () => {
    const { location } = inject(DOCUMENT);
    return (path) => location.assign(path);
  },
});
