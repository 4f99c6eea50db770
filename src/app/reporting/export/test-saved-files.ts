import type { Provider } from '@angular/core';
import { NEVER } from 'rxjs';
import { Helpers } from '../../core/phone/helpers';
import { AuthService } from '../../core/session/auth-service';
import { writeFile, type FileJob } from './write-file';

export interface SavedFile {
  name: string;
  file: Blob;
}

/** Whom the reports of a test are for. */
export const sampleSession = {
  askToReload: () => false,
  getClientDbaName: () => 'Acme Bolts',
  getClientLegalName: () => 'Acme Bolts Holding',
  getClientID: () => '7001',
  getLoggedInUser: () => 'mlopez',
  getEmployeeNameandId: () => '',
  leaving: NEVER,
};

/**
 * Lets tests export without a browser: the files are written on the page and end up in `saved`.
 *
 *     vi.stubGlobal('Worker', PageWorker);
 *     TestBed.configureTestingModule({ providers: exportProviders(saved) });
 */
export function exportProviders(saved: SavedFile[]): Provider[] {
  const helpers = { saveFile: async (name: string, file: Blob) => saved.push({ name, file }) };
  return [
    { provide: AuthService, useValue: sampleSession },
    { provide: Helpers, useValue: helpers },
  ];
}

/** Takes only what could travel to a worker. */
export class PageWorker {
  onmessage?: (event: { data: unknown }) => void;

  async postMessage(job: FileJob) {
    this.onmessage?.({ data: { file: await writeFile(structuredClone(job)) } });
  }

  terminate() {
    this.onmessage = undefined;
  }
}
