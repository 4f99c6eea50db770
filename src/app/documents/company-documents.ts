import { map } from 'rxjs';
import { deletionRefusal } from '../core/back-office/reply';
import { DocumentStore, type Publishing } from './document-store';
import type { DocumentTreeRow } from './document-row';
import { uploadRefusal } from './upload/file-upload';

/** The documents and links of the company, which its employees read in their portal. */
export class CompanyDocuments extends DocumentStore {
  readonly texts = {
    published: 'Published To ESW,',
    publish: 'Publish to ESW',
    notify: 'Notify Employees on ESW',
    notified: 'Notified',
    delete: 'Delete Document or Link',
    rename: 'Edit Document or Link Name',
  };
  readonly takesLinks = true;
  readonly startsToday = false;

  /**
   * Read once, when the store is created; a store made for one client does not follow a later
   * change.
   */
  protected readonly owner = { clientId: this.authService.getClientID() };

  filed() {
    return this.docFormsSearchService.getClientSetupDocumentList(
      this.owner.clientId,
      this.portalType,
    );
  }

  /**
   * The opener tells links from files by `ItemType`: a link is browsed to, anything else is
   * downloaded and saved.
   */
  open(row: DocumentTreeRow) {
    return this.opener.openCompanyDocument(row);
  }

  /**
   * The row's `FormId` travels as the file's number, and `postedBy` names who deletes.
   */
  delete({ FormId }: DocumentTreeRow) {
    const { owner, postedBy } = this;
    return this.docFormsSearchService
      .deleteClientSetupDocument(owner.clientId, FormId, postedBy)
      .pipe(map(deletionRefusal));
  }

  /**
   * Files and links go to the same endpoint, told apart by `rowType`; a file takes the upload road
   * because it carries content.
   */
  uploadFile(category: DocumentTreeRow, docOrLinkName: string, publishing: Publishing, file: File) {
    return this.fileUpload.send(
      'clientSOAPClientSetupDocumentUpload',
      { ...this.filing(category, publishing), docOrLinkName, rowType: 'FILE', linkUrl: '' },
      file,
    );
  }

  addLink(
    category: DocumentTreeRow,
    docOrLinkName: string,
    linkUrl: string,
    publishing: Publishing,
  ) {
    // The link request spells the client's number `clientid`, so it is taken out here and the rest
    // of the filing is passed on unchanged.
    const { clientId, ...filing } = this.filing(category, publishing);
    return this.docFormsSearchService
      .uploadClientSetupNewLink({
        clientid: clientId,
        docOrLinkName,
        rowType: 'LINK',
        linkUrl,
        ...filing,
      })
      .pipe(map(uploadRefusal));
  }

  /**
   * With a notification the text reads "Upload successful. Employee notification sent.", otherwise
   * just the first sentence.
   */
  successText(isNotified: boolean) {
    return `Upload successful.${isNotified ? ' Employee notification sent.' : ''}`;
  }

  /**
   * Reaches only those subscribed at that moment, since the signal behind it is a plain `Subject`
   * that replays nothing.
   */
  override changed() {
    this.docFormsSearchService.refreshLeftRailDocuments();
  }

  protected edit(dataIn: object) {
    return this.docFormsSearchService.editClientSetupDocumentDetails(dataIn);
  }

  protected updateOrder(dataIn: object) {
    return this.docFormsSearchService.updateOrderClientSetupDocument(dataIn);
  }
}
