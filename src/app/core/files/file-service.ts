import { inject, Service } from '@angular/core';
import { defaultText, DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { Helpers } from '../phone/helpers';
import { pdfOf } from './base64';

@Service()
export class FileService {
  private readonly helpers = inject(Helpers);
  private readonly displayAlertMessageService = inject(DisplayAlertMessageService);

  /** Hands a PDF that came as Base64 to the user. */
  convertToPdfFromBlob(base64: string, fileName: string): Promise<void> {
    return this.save(fileName, () => pdfOf(base64));
  }

  /** Hands a file to the user, who is told when the phone can't write or open it. */
  async save(fileName: string, content: () => Blob): Promise<void> {
    try {
      await this.helpers.saveFile(fileName, content());
    } catch (error) {
      console.error(error);
      this.displayAlertMessageService.tell({ type: 'warning', text: defaultText });
    }
  }
}
