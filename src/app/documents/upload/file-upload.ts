import { HttpBackend, HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, map, Observable, throwError } from 'rxjs';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { isUnanswered, LostChange } from '../../core/back-office/fate';
import { readFormReply } from '../../core/back-office/form-reply';
import { Refusal } from '../../core/back-office/refusal';
import { messageOf } from '../../core/back-office/reply';
import {
  defaultText,
  outOfDateText,
  unansweredText,
} from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';

const uploadFailed = 'Upload failed. Please try again.';

export type UploadValues = Record<string, string | number | boolean | null | undefined>;

/**
 * Sends files. Everything but the file travels in the address, the session token too, so neither the
 * address nor a failure that names it may be logged or shown.
 */
@Service()
export class FileUpload {
  private readonly authService = inject(AuthService);
  /** Past the interceptor, whose header the upload service doesn't take. */
  private readonly http = new HttpClient(inject(HttpBackend));

  /** Answers "" when the file was stored, else why not. */
  send(key: EndpointKey, values: UploadValues, file: File): Observable<string> {
    if (this.authService.askToReload()) return throwError(() => new Refusal(outOfDateText));
    const failure = (error: unknown) =>
      throwError(() =>
        isUnanswered(error)
          ? new LostChange(unansweredText, 'unanswered')
          : new Error(uploadFailed),
      );
    const form = new FormData();
    form.append('files[]', file, file.name);
    const address = uploadAddress(endpointUrl(key), {
      O_CUST_ID: this.authService.getUserUniqueToken(),
      sessionToken: this.authService.getToken(),
      ...values,
    });
    return this.http
      .post(address, form, { responseType: 'text' })
      .pipe(map(uploadRefusal), catchError(failure));
  }
}

/** The upload service decodes these once more than the others. */
const encodedTwice = ['O_CUST_ID', 'sessionToken', 'categoryId'];

export function uploadAddress(address: string, values: UploadValues): string {
  const query = Object.entries(values).map(([name, value]) => {
    const text = String(value ?? '');
    return [name, encodedTwice.includes(name) ? encodeURIComponent(text) : text];
  });
  return `${address}?${new URLSearchParams(query)}`;
}

/** The reason in an upload's reply; only some replies have anything to read. */
export function uploadRefusal(reply: string): string {
  try {
    const message = messageOf(readFormReply(reply));
    if (message?.type !== 'warning') return '';
    return message.text === defaultText ? uploadFailed : message.text;
  } catch {
    return '';
  }
}
