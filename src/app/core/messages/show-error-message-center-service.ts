import { HttpErrorResponse } from '@angular/common/http';
import { settings } from '../settings';

/** Whom to call when the back office turns a request away; other failures have no such text. */
export function showErrorMessageCenterService({ status }: HttpErrorResponse): string | undefined {
  return [400, 401, 403, 502].includes(status)
    ? `Something went wrong. Please contact ${settings.clientSupportPhone}`
    : undefined;
}
