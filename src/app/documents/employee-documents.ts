/*
 * Reads, opens and changes the documents of one employee, and mixes in rows from two further
 * sources. list() fetches the filed documents and then adds documents of a second store for client
 * users, or benefit statements for employees with access to them. The added rows carry markers in
 * ItemType or File_From_Source, by which open() later chooses the way to fetch them. Documents of
 * the second store are kept in a signal of the session service, so a new instance for the same
 * employee finds them. Changes go through the base class, which builds the requests and reads the
 * replies.
 */
import { inject, WritableSignal } from '@angular/core';
import { catchError, firstValueFrom, map, Observable, of, switchMap, tap } from 'rxjs';
import { MenuAccess } from '../core/access/menu-access';
import { allFilled, type Sparse } from '../core/back-office/filled';
import {
  accepted,
  bodyOf,
  deletionRefusal,
  isRefused,
  messageOf,
  reasonOf,
} from '../core/back-office/reply';
import { defaultText } from '../core/messages/display-alert-message-service';
import { I18 } from '../core/i18n/i18';
import { Helpers } from '../core/phone/helpers';
import { SvSessionService } from '../core/session/sv-session-service';
import { Dialog } from '../core/ui/dialog/dialog';
import { plainText } from '../core/ui/text/plain-text';
import {
  noZivDocument,
  type DocumentsReply,
  type StatementReply,
  type ZivDocument,
} from './doc-forms-search-service';
import type { DocumentTreeRow } from './document-row';
import { DocumentStore, type Publishing } from './document-store';

/** Kept while the user stays with the employees. */
interface KeptZivDocuments {
  /**
   * Client and employee together are the key; an entry counts only when both match.
   */
  clientId: string | null;
  employeeId: string | null;
  documents: ZivDocument[];
}

/** The documents filed for one employee, as client users keep them and as the employee sees them. */
export class EmployeeDocuments extends DocumentStore {
  private readonly menuAccess = inject(MenuAccess);
  private readonly helpers = inject(Helpers);
  private readonly dialog = inject(Dialog);
  /**
   * The signal belongs to the session service and thus outlives this store.
   */
  private readonly zivDocumentsList = inject(SvSessionService).zivDocumentsList as WritableSignal<
    KeptZivDocuments[]
  >;

  /**
   * Read once at construction, so an existing store keeps its wording.
   */
  private readonly words = inject(I18).comp_doc_forms().documents;
  readonly texts = {
    published: this.words.txt_published,
    publish: this.words.txt_publish,
    notify: this.words.txt_notify,
    notified: 'Notified Employee on',
    delete: 'Delete Document',
    rename: 'Edit Document Name',
  };
  readonly takesLinks = false;
  readonly startsToday = true;

  protected readonly owner: { clientId: string | null; employeeId: string | null };

  /**
   * The owner can be set only after super(), as authService is a field of the base class. It stays
   * fixed: another employee needs another store.
   */
  constructor(employeeId: string | null) {
    super();
    this.owner = { clientId: this.authService.getEmployeeClientId(), employeeId };
  }

  override ownerName() {
    return (this.isClientView && this.authService.getEmployeeNameandId()) || '';
  }

  /**
   * The filed documents alone, without the rows that list() adds.
   */
  filed() {
    const { clientId, employeeId } = this.owner;
    return this.docFormsSearchService.getClientEmpDocumentList(
      clientId,
      employeeId,
      this.portalType,
    );
  }

  /**
   * A refused or empty reply passes through untouched and no further source is asked, since added
   * rows need an existing category to go into. The catchError sits inside the switchMap, so it
   * covers the further source alone; a failure of the first request still reaches the subscriber
   * as an error.
   */
  override list(): Observable<DocumentsReply> {
    return this.filed().pipe(
      switchMap((reply) =>
        isRefused(reply) || !reply.Forms?.length
          ? of(reply)
          : this.withOthers(reply.Forms).pipe(
              map((Forms) => ({ ...reply, Forms })),
              // The documents that came are worth showing.
              catchError((error) => of({ ...reply, Error: reasonOf(error) })),
            ),
      ),
    );
  }

  /**
   * The two added kinds must be sorted out first: their FormId is an id of the second store or a
   * made-up key, not the id of a filed document.
   */
  async open(row: DocumentTreeRow) {
    if (row.ItemType === 'CUSTOM_MBC_LINK') return this.openStatement(row);
    if (row.File_From_Source === 'ZIV') return this.openZivDocument(row);
    const file = this.docFormsSearchService.downloadClientEmpDocument({
      ...this.session(),
      fileId: row.FormId,
      portalType: this.portalType,
    });
    await this.opener.save(row, file);
  }

  delete({ FormId }: DocumentTreeRow) {
    return this.docFormsSearchService
      .deleteClientEmpDocument({ ...this.session(), fileId: FormId, deletedBy: this.postedBy })
      .pipe(map(deletionRefusal));
  }

  /**
   * The override comes after the spread so that it wins: { publishToEmployee: false,
   * notifyToEmployee: true } is sent with both false.
   */
  override publish(row: DocumentTreeRow, publishing: Publishing) {
    const { publishToEmployee, notifyToEmployee } = publishing;
    return super.publish(row, {
      ...publishing,
      notifyToEmployee: publishToEmployee && notifyToEmployee,
    });
  }

  uploadFile(category: DocumentTreeRow, formName: string, publishing: Publishing, file: File) {
    return this.fileUpload.send(
      'clientSOAPClientEmpDocumentUpload',
      { ...this.filing(category, publishing), formName },
      file,
    );
  }

  /**
   * The wording after a notification depends on whether the employee is registered; without one it
   * is the plain text for a stored document.
   */
  successText(isNotified: boolean) {
    if (!isNotified) return this.words.txt_stored;
    return this.authService.getCSW_EmployeeRegistrationFlag()
      ? 'Upload successful. Employee notification sent.'
      : 'Upload successful. Notification sent to unregistered employee.';
  }

  protected edit(dataIn: object) {
    return this.docFormsSearchService.editClientEmpDocumentDetails(dataIn);
  }

  protected updateOrder(dataIn: object) {
    return this.docFormsSearchService.updateOrderClientEmpDocument(dataIn);
  }

  private session() {
    return { ...this.owner };
  }

  /** Adds what other parts of the back office hold for the employee. */
  private withOthers(rows: DocumentTreeRow[]): Observable<DocumentTreeRow[]> {
    // The two sources exclude each other: client users get the second store, employees the
    // statements. Without access to the statements the rows return unchanged, with no request.
    if (this.isClientView) {
      return this.zivDocuments().pipe(
        map((documents) => addTo(rows, ['NEW HIRE', 'OTHER'], documents.map(zivRow))),
      );
    }
    if (!this.menuAccess.isAllowAccessESWSecondary('BENCONFIRMATIONSUB')) return of(rows);
    return this.statements().pipe(map((statements) => addTo(rows, ['BENEFITS'], statements)));
  }

  /**
   * Answers from the kept list where it can, otherwise asks and keeps the answer. A refused reply
   * becomes an error before the tap, so it is never kept.
   */
  private zivDocuments(): Observable<ZivDocument[]> {
    const { clientId, employeeId } = this.owner;
    const kept = this.zivDocumentsList().find(
      (kept) => kept.clientId === clientId && kept.employeeId === employeeId,
    );
    if (kept) return of(kept.documents);
    return this.docFormsSearchService.getEmpZIVDocumentsData({ clientId, employeeId }).pipe(
      map((reply) => allFilled(accepted(reply).results?.documentList, noZivDocument)),
      tap((documents) => {
        // An empty answer isn't kept, so the next call asks again.
        if (!documents.length) return;
        // Makes a new array, because a signal compares by reference and wouldn't report a push
        // into the old one.
        this.zivDocumentsList.update((all) => [...all, { clientId, employeeId, documents }]);
      }),
    );
  }

  /**
   * The callback answers "" when there is nothing to tell, else the text to show.
   */
  private openZivDocument({ FormId, FileName }: DocumentTreeRow) {
    return this.opener.fetch(async (isAwaited) => {
      const request = { ...this.session(), docID: FormId };
      const { response, message } = await firstValueFrom(
        this.docFormsSearchService.download_ClientEmpZIVDocument(request),
      );
      // Checked after the wait: a file that is no longer awaited must not be saved.
      if (!isAwaited()) return '';
      if (!response) return message || defaultText;
      // atob gives one character per byte. The bytes are copied one by one because a Blob made
      // from the string would encode it as UTF-8 and spoil those above 127.
      const bytes = Uint8Array.from(atob(response), (character) => character.charCodeAt(0));
      await this.helpers.saveFile(FileName ?? '', new Blob([bytes], { type: 'application/pdf' }));
      return '';
    });
  }

  private statements(): Observable<DocumentTreeRow[]> {
    const { clientId, employeeId } = this.owner;
    return this.docFormsSearchService.getESWEmployeeMBCStatementItems(employeeId, clientId).pipe(
      map((reply) => {
        // The default covers a reply without the list, which then adds no rows.
        const { webConfirmationStmtsList = [] } = accepted(reply);
        // The index makes the keys distinct: the first row gets CUSTOM_MBC_STMT_LINE0, the second
        // CUSTOM_MBC_STMT_LINE1. The confirmationId travels along, as openStatement() needs it to
        // fetch the statement.
        return webConfirmationStmtsList.map(({ selectDescription, confirmationId }, index) => ({
          ItemType: 'CUSTOM_MBC_LINK',
          ChildName: selectDescription || confirmationId,
          FormId: `CUSTOM_MBC_STMT_LINE${index}`,
          confirmationId,
        }));
      }),
    );
  }

  /**
   * The reply is held outside the callback because the callback can return only a text. If no
   * statement came, the dialog stays closed.
   */
  private async openStatement({ confirmationId }: DocumentTreeRow) {
    const { clientId, employeeId } = this.owner;
    let found: Sparse<StatementReply> = {};
    await this.opener.fetch(async () => {
      const reply = await firstValueFrom(
        this.docFormsSearchService.getESWEmployeeMBCStatementData(
          employeeId,
          clientId,
          confirmationId,
        ),
      );
      found = bodyOf(reply);
      if (found.benefitConfirmationStatement?.length) return '';
      return messageOf(found)?.text || defaultText;
    });
    // Only the first statement of the reply is shown.
    const [statement] = found.benefitConfirmationStatement ?? [];
    if (!statement) return;
    const { BenefitStatement } = await import('./statement/benefit-statement');
    const inputs = { statement, offers: found.offerTypeHeadersData ?? [] };
    this.dialog.open(BenefitStatement, { size: 'xl', inputs });
  }
}

/**
 * The id stands in for a missing description. "I-9 v1.2" is saved as "I-9 v1.2.pdf", while
 * "Review.PDF" keeps its name.
 */
function zivRow({ id, description, mimeType }: ZivDocument): DocumentTreeRow {
  const name = description || id;
  return {
    ItemType: 'File',
    ChildName: name,
    FormId: id,
    // It comes as a PDF, whatever follows the last dot of its name.
    FileName: /\.pdf$/i.test(name) ? name : `${name}.pdf`,
    FileType: mimeType,
    File_From_Source: 'ZIV',
  };
}

/** Adds rows at the end of the category at a path of upper-cased names, if there is one. */
function addTo(
  rows: DocumentTreeRow[],
  [name, ...below]: string[],
  added: DocumentTreeRow[],
): DocumentTreeRow[] {
  // Takes the first match if several categories share the name. Without a match this is undefined,
  // no row equals it, and the rows come back as they were.
  const category = rows.find(({ ChildName }) => plainText(ChildName).toUpperCase() === name);
  // For NEW HIRE, OTHER the first call descends with OTHER left over; the second has nothing below
  // and appends. Categories on the path are copied and the other rows reused, so the rows passed
  // in aren't changed.
  return rows.map((row) => {
    if (row !== category) return row;
    const Children = row.Children ?? [];
    return {
      ...row,
      Children: below.length ? addTo(Children, below, added) : [...Children, ...added],
    };
  });
}
