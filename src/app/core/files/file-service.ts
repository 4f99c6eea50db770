import { inject, Service } from '@angular/core';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { Helpers } from '../phone/helpers';
import { pdfOf } from './base64';

@Service()
export class FileService {
  private readonly helpers = inject(Helpers);
  private readonly displayAlertMessageService = inject(DisplayAlertMessageService);

  /** Hands a PDF that came as Base64 to the user. */
  async convertToPdfFromBlob(base64: string, fileName: string): Promise<void> {
    try {
      await this.helpers.saveFile(fileName, pdfOf(base64));
    } catch (error) {
      console.error(error);
      this.displayAlertMessageService.setGlobalMessage(true, 'warning');
    }
  }
}
