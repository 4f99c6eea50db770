import { ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { NavigationError, Router } from '@angular/router';
import { I18 } from '../i18n/i18';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { LOAD_PAGE } from '../session/load-page';
import { WORDS } from '../ui/words';

/** The last two: Safari when the server gives its page in place of the file, and Angular's `@defer`. */
const missing = /imported module|module script failed|valid JavaScript MIME type|NG0750/i;
const isFileMissing = (error: unknown) => missing.test(`${error}`);

/** Trying again would never help then: only a page that is loaded anew asks for files that are there. */
export const needsNewPage = (error: unknown) => isFileMissing(error) && navigator.onLine;

/**
 * A tab that stays open across a release asks for files that are gone, and its links would do nothing.
 * The wanted page then comes from the server, with the new version.
 */
export function loadNewVersion({ error, url }: NavigationError): void {
  // On its first navigation the page is new already.
  if (needsNewPage(error) && inject(Router).navigated) inject(LOAD_PAGE)(url);
}

/**
 * Many dialogs load when they open: without their file, their buttons would do nothing. Once the connection
 * is back, a reload helps: Firefox asks for a file only once, and after a release it is gone.
 */
@Injectable()
export class MissingFileNotice extends ErrorHandler {
  private readonly injector = inject(Injector);
  private isAsking = false;

  override async handleError(error: unknown): Promise<void> {
    super.handleError(error);
    const { dialog } = this.injector.get(DisplayAlertMessageService);
    if (!isFileMissing(error) || !dialog || this.isAsking) return;
    const { txt_notice: title, txt_failed, txt_outdated, txt_cls } = this.injector.get(WORDS)();
    const { txt_reload } = this.injector.get(I18).comp_shared().ChangedElsewhere;
    const [message, buttons] = needsNewPage(error)
      ? [txt_outdated, [txt_reload, txt_cls]]
      : [txt_failed, [txt_cls]];
    this.isAsking = true;
    const answer = await dialog.confirm({ title, message, buttons, closable: true });
    this.isAsking = false;
    if (answer === txt_reload) this.injector.get(LOAD_PAGE)(this.injector.get(Router).url);
  }
}
