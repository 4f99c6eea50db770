import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Helpers } from '../phone/helpers';

@Service()
export class FileService {
  private readonly http = inject(HttpClient);
  private readonly helpers = inject(Helpers);

  /** A name without an ending gets that of the file's type. Fails when the file can't be had. */
  async downloadFileByUrl(address: string, fileName = ''): Promise<void> {
    const file = await firstValueFrom(this.http.get(address, { responseType: 'blob' }));
    await this.helpers.saveFile(withEnding(fileName || 'untitled', file.type), file);
  }
}

function withEnding(name: string, mediaType: string): string {
  const [, subtype] = mediaType.split(';')[0].split('/');
  return name.includes('.') || !subtype ? name : `${name}.${subtype}`;
}
