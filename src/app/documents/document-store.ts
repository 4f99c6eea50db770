import { inject } from '@angular/core';
import { map, Observable, OperatorFunction } from 'rxjs';
import { bodyOf, messageOf } from '../core/back-office/reply';
import { defaultText } from '../core/messages/display-alert-message-service';
import { Phone } from '../core/phone/phone';
import { AuthService } from '../core/session/auth-service';
import {
  DocFormsSearchService,
  type ChangeReply,
  type DocumentsReply,
} from './doc-forms-search-service';
import type { DocumentTreeRow } from './document-row';
import { DocumentOpener } from './document-opener';
import { FileUpload, type UploadValues } from './upload/file-upload';

/** For whom a document is published; dates as "MM/DD/YYYY", "" for none. */
export interface Publishing {
  publishToEmployee: boolean;
  notifyToEmployee: boolean;
  startDate: string;
  endDate: string;
}

interface StoreTexts {
  published: string;
  publish: string;
  notify: string;
  /** Before the date of the last notification. */
  notified: string;
  delete: string;
  rename: string;
}

/**
 * Where a document tree and its dialogs keep their documents, and what the user may do there. What it
 * sends answers "" when it was stored, else the reason. To be made in an injection context.
 */
export abstract class DocumentStore {
  protected readonly authService = inject(AuthService);
  protected readonly docFormsSearchService = inject(DocFormsSearchService);
  protected readonly opener = inject(DocumentOpener);
  protected readonly fileUpload = inject(FileUpload);

  abstract readonly texts: StoreTexts;
  abstract readonly takesLinks: boolean;
  /** Documents can't be published from a day before today. */
  abstract readonly startsToday: boolean;

  protected abstract readonly owner: { clientId: string | null; employeeId?: string | null };
  protected readonly portalType = this.authService.getUserType();
  readonly postedBy = this.authService.getLoggedInName();
  readonly isClientView = this.portalType === 'C';
  private readonly isStaff = this.authService.isStaffActing();
  readonly canReorder = this.isClientView && !this.isStaff && !inject(Phone).isNative;

  /** What is kept here, by category. */
  abstract filed(): Observable<DocumentsReply>;
  abstract open(row: DocumentTreeRow): Promise<void>;
  abstract delete(row: DocumentTreeRow): Observable<string>;
  abstract uploadFile(
    category: DocumentTreeRow,
    name: string,
    publishing: Publishing,
    file: File,
  ): Observable<string>;
  abstract successText(isNotified: boolean): string;
  protected abstract edit(dataIn: object): Observable<ChangeReply>;
  protected abstract updateOrder(dataIn: object): Observable<ChangeReply>;

  /** All that the tree shows. */
  list(): Observable<DocumentsReply> {
    return this.filed();
  }

  /** Whose documents they are, where that isn't the user's own. */
  ownerName(): string {
    return '';
  }

  /** Tells those who show these documents elsewhere. */
  changed(): void {
    // An employee's documents show in their tree alone.
  }

  mayAdd(category: DocumentTreeRow): boolean {
    return (
      (this.isStaff ? category.Cat_AllowIntFileUploadDragDrop : category.Cat_AllowUpload) === true
    );
  }

  mayEdit(row: DocumentTreeRow): boolean {
    const isAllowed = this.isStaff ? row.Cat_AllowIntFileUploadDragDrop : !row.File_From_Source;
    return this.isClientView && !!isAllowed;
  }

  rename(row: DocumentTreeRow, formName: string): Observable<string> {
    return this.edit({
      ...this.request(),
      formId: row.FormId,
      updateType: 'docNameChange',
      formName,
      oldFormName: row.ChildName,
      publishToEmployee: false,
      startDate: '',
      endDate: '',
    }).pipe(changeRefusal);
  }

  publish(row: DocumentTreeRow, publishing: Publishing): Observable<string> {
    return this.edit({
      ...this.request(),
      formId: row.FormId,
      updateType: 'publishToEmployee',
      formName: '',
      oldFormName: '',
      ...publishing,
    }).pipe(changeRefusal);
  }

  reorder({ CategoryId }: DocumentTreeRow, documents: DocumentTreeRow[]): Observable<string> {
    return this.updateOrder({
      ...this.request(),
      categoryId: CategoryId,
      docItems: documents.map(({ FormId }, index) => ({ formId: FormId, fileOrder: index + 1 })),
    }).pipe(changeRefusal);
  }

  /** What goes with every new document. */
  protected filing(category: DocumentTreeRow, publishing: Publishing) {
    return {
      ...this.owner,
      categoryId: category.CategoryId,
      fileOrder: (category.Children?.length ?? 0) + 1,
      postedBy: this.postedBy,
      ...publishing,
    } satisfies UploadValues;
  }

  private request() {
    return { ...this.owner, postedBy: this.postedBy };
  }
}

const stored = 'Updated document details';
const changeRefusal: OperatorFunction<ChangeReply, string> = map((reply) => {
  const message = messageOf(bodyOf(reply));
  if (message?.type === 'warning') return message.text;
  const content = reply.d?.content ?? stored;
  return content === stored ? '' : content || defaultText;
});
