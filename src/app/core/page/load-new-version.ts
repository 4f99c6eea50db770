import { ErrorHandler, inject, Injectable } from '@angular/core';
import { NavigationError, Router } from '@angular/router';
import { defaultText, DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { LOAD_PAGE } from '../session/load-page';

const isFileMissing = (error: unknown) => /imported module|module script failed/i.test(`${error}`);

/**
 * A tab that stays open across a release asks for files that are gone, and its links would do nothing.
 * The wanted page then comes from the server, with the new version.
 */
export function loadNewVersion({ error, url }: NavigationError): void {
  // On its first navigation the page is new already.
  if (isFileMissing(error) && navigator.onLine && inject(Router).navigated) inject(LOAD_PAGE)(url);
}

/** Many dialogs load when they open: while the connection is down, their buttons would do nothing. */
@Injectable()
export class MissingFileNotice extends ErrorHandler {
  private readonly messages = inject(DisplayAlertMessageService);

  override handleError(error: unknown): void {
    super.handleError(error);
    if (isFileMissing(error)) this.messages.dialog?.notice(defaultText);
  }
}
