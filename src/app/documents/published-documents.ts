import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { reader } from '../core/back-office/reader';
import { AuthService } from '../core/session/auth-service';
import { ofCompany } from '../core/session/memory';
import { DocFormsSearchService, type DocumentsReply } from './doc-forms-search-service';
import { searchEntries, type DocumentTreeRow } from './document-row';

/** Which documents a list shows: those of the company, or the maker's forms. */
export type DocType = 'MY COMPANY' | 'MIRANDEL';

/** What the user may read, loaded once for all who show it: left rail, dialog and pages. */
@Service()
export class PublishedDocuments {
  private readonly authService = inject(AuthService);
  private readonly docFormsSearchService = inject(DocFormsSearchService);

  readonly lists: Record<DocType, DocumentList> = {
    'MY COMPANY': documentList(() =>
      this.docFormsSearchService.getClientSetupDocumentList(
        this.authService.getClientID(),
        this.authService.getUserType(),
      ),
    ),
    MIRANDEL: documentList(
      () => this.requestForms(),
      (rows) => {
        this.searchList().set(searchEntries(rows));
        this.authService.setCurrentUserDocFormStatus(true);
      },
    ),
  };

  /** Client users have their forms until the next sign-in. */
  hasForms(): boolean {
    return this.authService.getCurrentUserDocFormStatus() && this.lists.MIRANDEL.rows().length > 0;
  }

  /** The forms without their categories, which the search of the header looks through too. */
  searchList() {
    return this.isEmployee()
      ? this.docFormsSearchService.filteredEmployeeDocumentsList
      : this.docFormsSearchService.filteredClientDocumentsList;
  }

  private requestForms() {
    const clientTypeAso = this.authService.getClientTypeAso() ? 'YES' : 'NO';
    const clientId = this.authService.getClientID();
    return this.isEmployee()
      ? this.docFormsSearchService.getEmployeeDocumentFileList(clientId, clientTypeAso)
      : this.docFormsSearchService.getClientDocumentFileList(clientId, clientTypeAso);
  }

  private isEmployee(): boolean {
    return this.authService.getUserType() === 'E';
  }
}

type DocumentList = ReturnType<typeof documentList>;

function documentList(
  fetch: () => Observable<DocumentsReply>,
  loaded?: (rows: DocumentTreeRow[]) => void,
) {
  const rows = ofCompany<DocumentTreeRow[]>([]);
  const { isLoading, message, read } = reader(fetch, ({ Forms }) => {
    rows.set(Forms ?? []);
    loaded?.(rows());
  });
  return {
    /** Those of the last request that brought some, or said that there are none. */
    rows: rows.asReadonly(),
    isLoading,
    /** What the last request brought in place of documents. */
    message,
    load: read,
    loadOnce(): void {
      if (!rows().length && !isLoading()) read();
    },
  };
}
