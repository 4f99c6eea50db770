import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { bodyOf, messageOf } from '../core/back-office/reply';
import { isPdf } from '../core/files/base64';
import { defaultText } from '../core/messages/display-alert-message-service';
import { Helpers } from '../core/phone/helpers';
import { fileRequest } from '../reporting/export/file-request';

/** A `fileRequest` for PDFs, which the back office sends as they are. */
export function formDownload(choice: () => unknown) {
  const helpers = inject(Helpers);
  const download = fileRequest(choice);
  return {
    ...download,
    async start(request: Observable<Blob>, fileName: string): Promise<void> {
      // A second press would bring the same file twice.
      if (download.isRunning()) return;
      await download.start(fileName, request, async (file) => {
        if (await isPdf(file)) return helpers.saveFile(fileName, file);
        // In place of the file, it may send the reason.
        const isReason = file.type.startsWith('application/json');
        const message = isReason && messageOf(bodyOf(JSON.parse(await file.text())));
        return message || { type: 'warning', text: defaultText };
      });
    },
  };
}
