import { inject, Injectable, signal } from '@angular/core';
import { AuthService } from '../core/session/auth-service';

export interface FoundDocument {
  FormName: string;
  /** A web address, or a route of the portal. */
  FilePath: string;
}

/** The maker's documents and forms as the search of the header finds them; the documents widgets fill it. */
@Injectable({ providedIn: 'root' })
export class DocFormsSearchService {
  readonly filteredClientDocumentsList = signal<FoundDocument[]>([]);
  readonly filteredEmployeeDocumentsList = signal<FoundDocument[]>([]);

  constructor() {
    inject(AuthService).cachesDropped.subscribe(() => {
      this.filteredClientDocumentsList.set([]);
      this.filteredEmployeeDocumentsList.set([]);
    });
  }
}
