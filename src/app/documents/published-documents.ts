import { inject, Service, signal } from '@angular/core';
import { finalize, Observable, Subject, takeUntil } from 'rxjs';
import { messageOf, type ReplyMessage } from '../core/back-office/reply';
import { defaultText } from '../core/messages/display-alert-message-service';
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
    'MY COMPANY': new DocumentList(() =>
      this.docFormsSearchService.getClientSetupDocumentList(
        this.authService.getClientID(),
        this.authService.getUserType(),
      ),
    ),
    MIRANDEL: new DocumentList(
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
  readonly rows = ofCompany<DocumentTreeRow[]>([]);
  readonly isLoading = signal(false);
  /** What the last request brought in place of documents; when it failed, the rows of the one before stay. */
  readonly message = signal<ReplyMessage | undefined>(undefined);
  private readonly stopped = new Subject<void>();

  constructor(
    private readonly fetch: () => Observable<DocumentsReply>,
    private readonly loaded?: (rows: DocumentTreeRow[]) => void,
  ) {}

  load(): void {
    this.stop();
    this.isLoading.set(true);
    const retry = () => this.load();
    this.fetch()
      .pipe(
        takeUntil(this.stopped),
        finalize(() => this.isLoading.set(false)),
      )
      .subscribe({
        next: (reply) => {
          const rows = reply.Forms ?? [];
          const message = messageOf(reply);
          this.rows.set(rows);
          this.message.set(message);
          if (message?.type !== 'warning') this.loaded?.(rows);
        },
        error: () => this.message.set({ type: 'warning', text: defaultText, retry }),
      });
  }

  loadOnce(): void {
    if (!this.rows().length && !this.isLoading()) this.load();
  }

  stop(): void {
    this.stopped.next();
    this.message.set(undefined);
  }
}
