import { inject, Service, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { BackOffice } from '../core/back-office/back-office';
import type { Sparse } from '../core/back-office/filled';
import { AuthService } from '../core/session/auth-service';
import type { DocumentTreeRow } from './document-row';

export interface FoundDocument {
  FormName: string;
  /** A web address, or a route of the portal. */
  FilePath: string;
}

export type DocumentsReply = Sparse<{
  Forms: DocumentTreeRow[];
  /** Why the back office refused. */
  Error: string;
}>;

export type ChangeReply = Sparse<{
  /** "Updated document details", or why nothing was stored. */
  d: { content: string; errors: string[] };
}>;

type DeleteReply = Sparse<{ Success: boolean; Error: string }>;

/** A document of the second store. */
export const noZivDocument = { id: '', description: '', mimeType: '' };
export type ZivDocument = typeof noZivDocument;

interface StatementEntry {
  confirmationId: string;
  selectDescription: string;
}

export interface StatementReply {
  benefitConfirmationStatement: StatementRecord[];
  offerTypeHeadersData: OfferGrid[];
}

export type StatementRecord = Sparse<Record<string, string | string[]>>;

/** Cells by names that hold "header" or "data". */
export type OfferGrid = StatementRecord;

type Token = string | null | undefined;

/**
 * Everything about documents that is asked of the back office: those of one employee, those of the
 * company, and the maker's forms. Uploads have a road of their own, see `upload/file-upload.ts`.
 */
@Service()
export class DocFormsSearchService {
  private readonly backOffice = inject(BackOffice);

  /** The maker's forms as the search of the header finds them. */
  readonly filteredClientDocumentsList = signal<FoundDocument[]>([]);
  readonly filteredEmployeeDocumentsList = signal<FoundDocument[]>([]);

  private readonly refreshLeftRailCompanyDocs = new Subject<void>();

  constructor() {
    inject(AuthService).cachesDropped.subscribe(() => {
      this.filteredClientDocumentsList.set([]);
      this.filteredEmployeeDocumentsList.set([]);
    });
  }

  /** Says that a document or link of the company was added, changed or deleted. */
  refreshLeftRailDocuments(): void {
    this.refreshLeftRailCompanyDocs.next();
  }

  getLeftRailCompanyDocsRefreshed() {
    return this.refreshLeftRailCompanyDocs.asObservable();
  }

  // --- Documents of one employee

  getClientEmpDocumentList(ClientID: Token, employeeId: Token, portalType: Token) {
    const request = { ClientID, employeeId, portalType };
    return this.backOffice.form<DocumentsReply>('clientSOAPEmployeeDocs', request);
  }

  deleteClientEmpDocument(request: {
    clientId: Token;
    employeeId: Token;
    fileId: Token;
    deletedBy: Token;
  }) {
    return this.backOffice.form<DeleteReply>('clientSOAPEmployeeDocsDelete', request);
  }

  downloadClientEmpDocument(request: {
    clientId: Token;
    employeeId: Token;
    fileId: Token;
    portalType: Token;
  }) {
    return this.backOffice.formFile('clientSOAPClientEmpDocumentDownload', request);
  }

  editClientEmpDocumentDetails(dataIn: object) {
    return this.backOffice.plain<ChangeReply>('clientSOAPClientEmpDocDetailsEdit', { dataIn });
  }

  updateOrderClientEmpDocument(dataIn: object) {
    return this.backOffice.plain<ChangeReply>('clientSOAPClientEmpDocumentReorder', { dataIn });
  }

  getEmpZIVDocumentsData(request: { clientId: Token; employeeId: Token }) {
    return this.backOffice.plain<{
      errorMessage: { message: string }[];
      responseInfo: string;
      results: { documentList: ZivDocument[] };
    }>('getZIVDocumentList', request);
  }

  /** Answered by a PDF as Base64, or by the reason why there is none. */
  download_ClientEmpZIVDocument(request: { clientId: Token; employeeId: Token; docID: Token }) {
    return this.backOffice.plain<{ response: string; message: string }>(
      'getZIVDocumentDownload',
      request,
    );
  }

  getESWEmployeeMBCStatementItems(employeeId: Token, clientId: Token) {
    return this.backOffice.envelope<{ webConfirmationStmtsList: StatementEntry[] }>(
      'employeeGetMBCStatements',
      { employeeId, clientId },
    );
  }

  getESWEmployeeMBCStatementData(employeeId: Token, clientId: Token, confirmationId: Token) {
    return this.backOffice.envelope<StatementReply>('employeeGetMBCStatementData', {
      employeeId,
      clientId,
      confirmationId,
    });
  }

  // --- Documents and links of the company

  getClientSetupDocumentList(ClientID: Token, portalType: Token) {
    const request = { ClientID, portalType };
    return this.backOffice.form<DocumentsReply>('clientSOAPSetupDocs', request);
  }

  downloadClientSetupDocument(clientId: Token, fileId: Token, portalType: Token) {
    const request = { clientId, fileId, portalType };
    return this.backOffice.formFile('clientSOAPClientSetupDocumentDownload', request);
  }

  deleteClientSetupDocument(clientId: Token, fileId: Token, deletedBy: Token) {
    const request = { clientId, fileId, deletedBy };
    return this.backOffice.form<DeleteReply>('clientSOAPSetupDocsDelete', request);
  }

  editClientSetupDocumentDetails(dataIn: object) {
    return this.backOffice.plain<ChangeReply>('clientSOAPClientSetupDocDetailsEdit', { dataIn });
  }

  updateOrderClientSetupDocument(dataIn: object) {
    return this.backOffice.plain<ChangeReply>('clientSOAPClientSetupDocumentReorder', { dataIn });
  }

  uploadClientSetupNewLink(link: {
    /** Spelled so here alone. */
    clientid: Token;
    docOrLinkName: string;
    fileOrder: number;
    rowType: 'LINK';
    postedBy: Token;
    categoryId: Token;
    linkUrl: string;
    publishToEmployee: boolean;
    notifyToEmployee: boolean;
    startDate: string;
    endDate: string;
  }) {
    return this.backOffice.formText('clientSOAPClientSetupDocumentUpload', link);
  }

  // --- The maker's forms

  getClientDocumentFileList(ClientID: Token, ClientTypeAso: 'YES' | 'NO') {
    const request = { ClientID, ClientTypeAso };
    return this.backOffice.form<DocumentsReply>('clientSOAPDocumentFormsList', request);
  }

  getEmployeeDocumentFileList(ClientID: Token, ClientTypeAso: 'YES' | 'NO') {
    const request = { ClientID, ClientTypeAso };
    return this.backOffice.form<DocumentsReply>('employeeSOAPGetEmployeeFormsByClient', request);
  }

  /** Whether the address of a form may be opened. */
  checkFormUrl(
    url: string,
    ClientID: Token,
    source: 'GetFormsByClient' | 'GetEmployeeFormsByClient',
  ) {
    const request = { url, ClientID, source };
    return this.backOffice.form<{ isUrlValid: boolean }>('generalValidateUrlService', request);
  }
}
