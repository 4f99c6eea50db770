import { inject, Service, signal, WritableSignal } from '@angular/core';
import { Observable, Subscription } from 'rxjs';
import { defaultText } from '../core/messages/display-alert-message-service';
import { AuthService } from '../core/session/auth-service';
import { SvSessionService } from '../core/session/sv-session-service';
import { DocFormsSearchService, type DocumentsReply } from './doc-forms-search-service';
import { searchEntries, type DocumentTreeRow } from './document-row';

/** Which documents a list shows: those of the company, or the maker's forms. */
export type DocType = 'MY COMPANY' | 'MIRANDEL';

/** What the user may read, loaded once for all who show it: left rail, dialog and pages. */
@Service()
export class PublishedDocuments {
  private readonly authService = inject(AuthService);
  private readonly docFormsSearchService = inject(DocFormsSearchService);
  private readonly svSessionService = inject(SvSessionService);

  readonly lists: Record<DocType, DocumentList> = {
    'MY COMPANY': new DocumentList(
      this.svSessionService.myCompanyDocumentsList as WritableSignal<DocumentTreeRow[]>,
      () =>
        this.docFormsSearchService.getClientSetupDocumentList(
          this.authService.getClientID(),
          this.authService.getUserType(),
        ),
    ),
    MIRANDEL: new DocumentList(
      this.svSessionService.mirandelDocumentsList as WritableSignal<DocumentTreeRow[]>,
      () => this.requestForms(),
      (rows) => {
        this.searchList().set(searchEntries(rows));
        this.authService.setCurrentUserDocFormStatus(true);
      },
    ),
  };

  constructor() {
    this.authService.cachesDropped.subscribe(() => {
      for (const list of Object.values(this.lists)) list.stop();
    });
  }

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

export class DocumentList {
  readonly isLoading = signal(false);
  /** Why the last request brought nothing; when it failed, the rows of the one before stay. */
  readonly failure = signal('');
  private request?: Subscription;

  constructor(
    readonly rows: WritableSignal<DocumentTreeRow[]>,
    private readonly fetch: () => Observable<DocumentsReply>,
    private readonly loaded?: (rows: DocumentTreeRow[]) => void,
  ) {}

  load(): void {
    this.stop();
    this.isLoading.set(true);
    this.request = this.fetch().subscribe({
      next: ({ Forms = [], Error = '' }) => {
        this.rows.set(Forms);
        this.failure.set(Error);
        if (!Error) this.loaded?.(Forms);
      },
      error: () => this.stop(defaultText),
      complete: () => this.isLoading.set(false),
    });
  }

  loadOnce(): void {
    if (!this.rows().length && !this.isLoading()) this.load();
  }

  stop(failure = ''): void {
    this.request?.unsubscribe();
    this.isLoading.set(false);
    this.failure.set(failure);
  }
}
