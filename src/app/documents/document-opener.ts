import { HttpResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, firstValueFrom, map, Observable, of } from 'rxjs';
import { readFormReply } from '../core/back-office/form-reply';
import { messageOf } from '../core/back-office/reply';
import { isPageInPlaceOf } from '../core/files/base64';
import { I18 } from '../core/i18n/i18';
import { defaultText } from '../core/messages/display-alert-message-service';
import { PartnerSite } from '../core/partners/partner-site';
import { Helpers } from '../core/phone/helpers';
import { Phone } from '../core/phone/phone';
import { AuthService } from '../core/session/auth-service';
import { settings } from '../core/settings';
import { Dialog } from '../core/ui/dialog/dialog';
import { DocFormsSearchService } from './doc-forms-search-service';
import { nameOf, type DocumentTreeRow } from './document-row';
import { Waiting } from '../core/ui/dialog/waiting';

/** Hands documents to the user: saves files, opens links and the maker's forms. One at a time. */
@Service()
export class DocumentOpener {
  private readonly authService = inject(AuthService);
  private readonly docFormsSearchService = inject(DocFormsSearchService);
  private readonly helpers = inject(Helpers);
  private readonly partnerSite = inject(PartnerSite);
  private readonly phone = inject(Phone);
  private readonly dialog = inject(Dialog);
  private readonly waiting = inject(Waiting);
  private readonly i18 = inject(I18);
  private isBusy = false;

  /** A document or link of the company. */
  async openCompanyDocument(row: DocumentTreeRow): Promise<void> {
    if (row.ItemType?.toUpperCase() === 'LINK') {
      await this.helpers.browse(row.LinkUrl ?? '');
    } else {
      const file = this.docFormsSearchService.downloadClientSetupDocument(
        this.authService.getClientID(),
        row.FormId,
        this.authService.getUserType(),
      );
      await this.save(row, file);
    }
  }

  save(row: DocumentTreeRow, reply: Observable<HttpResponse<Blob>>) {
    const [name, type] = [row.FileName || nameOf(row), row.FileType ?? ''];
    return this.fetch(async (isAwaited) => {
      const { body } = await firstValueFrom(reply);
      if (!isAwaited()) return '';
      if (!body) return defaultText;
      // What a file is labelled tells nothing: a refusal is known by how a form reply begins.
      if (/^\s*(<\?xml[^>]*>)?\s*<string\b/.test(await body.slice(0, 200).text())) {
        return messageOf(readFormReply(await body.text()))?.text ?? defaultText;
      }
      if (await isPageInPlaceOf(name, body)) return defaultText;
      await this.helpers.saveFile(name, new Blob([body], { type }));
      return '';
    });
  }

  /** One of the maker's forms, once the back office has confirmed its address. */
  async openForm({ FilePath }: Pick<DocumentTreeRow, 'FilePath'>): Promise<void> {
    if (!FilePath) return;
    const address = currentAddress(FilePath);
    const refusal = { message: this.i18.comp_doc_forms().popup.txt_call };
    const answer = this.docFormsSearchService
      .checkFormUrl(
        address,
        this.authService.getClientID(),
        this.authService.getUserType() === 'C' ? 'GetFormsByClient' : 'GetEmployeeFormsByClient',
      )
      .pipe(
        map(({ isUrlValid }) => (isUrlValid === true ? { address } : refusal)),
        catchError(() => of(refusal)),
      );
    await this.partnerSite.open(answer, this.phone.isNative ? this.saveForm : undefined);
  }

  /**
   * Runs what fetches something for the user, and shows why there is nothing: the text it gives. Nothing
   * opens for a user who no longer waits.
   */
  async fetch(task: (isAwaited: () => boolean) => Promise<string>): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    let isAwaited = true;
    const failure = await this.waiting.during(task(() => isAwaited)).catch(() => defaultText);
    isAwaited = false;
    this.isBusy = false;
    if (failure) {
      await this.dialog.notice(failure);
    }
  }

  /** The phone opens it as a file. */
  private readonly saveForm = async (address: string) => {
    await this.fetch(async (isAwaited) => {
      const name = new URL(address).pathname.split('/').at(-1)!;
      const file = await firstValueFrom(this.helpers.DownloadFile(address, 'application/pdf'));
      if (!isAwaited()) return '';
      if (await isPageInPlaceOf(name, file)) return defaultText;
      await this.helpers.saveFile(name, file);
      return '';
    });
    return true;
  };
}

/** Test environments keep the forms on another host than the one that the back office names. */
function currentAddress(address: string): string {
  const { legacyFormsHost, formsHost } = settings;
  return legacyFormsHost
    ? address.replace(`${legacyFormsHost}/`, () => `${formsHost}/MktForms/`)
    : address;
}
