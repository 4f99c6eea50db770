import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { Helpers } from '../phone/helpers';
import { pdfOf } from './base64';

@Service()
export class FileService {
  private readonly http = inject(HttpClient);
  private readonly helpers = inject(Helpers);
  private readonly displayAlertMessageService = inject(DisplayAlertMessageService);

  /** A name without an ending gets that of the file's type. Fails when the file can't be had. */
  async downloadFileByUrl(address: string, fileName = ''): Promise<void> {
    const file = await firstValueFrom(this.http.get(address, { responseType: 'blob' }));
    await this.helpers.saveFile(withEnding(fileName || 'untitled', file.type), file);
  }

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

function withEnding(name: string, mediaType: string): string {
  const [, subtype] = mediaType.split(';')[0].split('/');
  return name.includes('.') || !subtype ? name : `${name}.${subtype}`;
}
