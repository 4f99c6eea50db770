import { ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { NavigationError, Router } from '@angular/router';
import { I18 } from '../i18n/i18';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { LOAD_PAGE } from '../session/load-page';
import { WORDS } from '../ui/words';

const isFileMissing = (error: unknown) => /imported module|module script failed/i.test(`${error}`);

/**
 * A tab that stays open across a release asks for files that are gone, and its links would do nothing.
 * The wanted page then comes from the server, with the new version.
 */
export function loadNewVersion({ error, url }: NavigationError): void {
  // On its first navigation the page is new already.
  if (isFileMissing(error) && navigator.onLine && inject(Router).navigated) inject(LOAD_PAGE)(url);
}

/**
 * Many dialogs load when they open: without their file, their buttons would do nothing. Once the connection
 * is back, a reload helps: Firefox asks for a file only once, and after a release it is gone.
 */
@Injectable()
export class MissingFileNotice extends ErrorHandler {
  private readonly injector = inject(Injector);

  override async handleError(error: unknown): Promise<void> {
    super.handleError(error);
    const { dialog } = this.injector.get(DisplayAlertMessageService);
    if (!isFileMissing(error) || !dialog) return;
    const { txt_notice: title, txt_failed: message, txt_cls } = this.injector.get(WORDS)();
    const { txt_reload } = this.injector.get(I18).comp_shared().ChangedElsewhere;
    const buttons = navigator.onLine ? [txt_reload, txt_cls] : [txt_cls];
    const answer = await dialog.confirm({ title, message, buttons, closable: true });
    if (answer === txt_reload) this.injector.get(LOAD_PAGE)(this.injector.get(Router).url);
  }
}
