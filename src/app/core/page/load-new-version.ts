import { inject } from '@angular/core';
import { NavigationError, Router } from '@angular/router';
import { LOAD_PAGE } from '../session/load-page';

/**
 * A tab that stays open across a release asks for files that are gone, and its links would do nothing.
 * The wanted page then comes from the server, with the new version.
 */
export function loadNewVersion({ error, url }: NavigationError): void {
  const isFileMissing = /imported module|module script failed/i.test(`${error}`);
  // On its first navigation the page is new already.
  if (isFileMissing && navigator.onLine && inject(Router).navigated) inject(LOAD_PAGE)(url);
}
