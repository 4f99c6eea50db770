import { HttpResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { I18 } from '../core/i18n/i18';
import { defaultText } from '../core/messages/display-alert-message-service';
import { Helpers } from '../core/phone/helpers';
import { Phone } from '../core/phone/phone';
import { AuthService } from '../core/session/auth-service';
import { settings } from '../core/settings';
import { Dialog } from '../core/ui/dialog/dialog';
import { DocFormsSearchService } from './doc-forms-search-service';
import type { DocumentTreeRow } from './document-row';
import { Waiting } from '../core/ui/dialog/waiting';

/** Hands documents to the user: saves files, opens links and the maker's forms. One at a time. */
@Service()
export class DocumentOpener {
  private readonly authService = inject(AuthService);
  private readonly docFormsSearchService = inject(DocFormsSearchService);
  private readonly helpers = inject(Helpers);
  private readonly phone = inject(Phone);
  private readonly dialog = inject(Dialog);
  private readonly waiting = inject(Waiting);
  private readonly i18 = inject(I18);
  private isBusy = false;

  /** A document or link of the company. */
  async openCompanyDocument(row: DocumentTreeRow): Promise<void> {
    if (row.ItemType?.toUpperCase() === 'LINK') return this.helpers.browse(row.LinkUrl ?? '');
    const file = this.docFormsSearchService.downloadClientSetupDocument(
      this.authService.getClientID(),
      row.FormId,
      this.authService.getUserType(),
    );
    await this.save(row, file);
  }

  save(row: DocumentTreeRow, reply: Observable<HttpResponse<Blob>>) {
    const [name, type] = [row.FileName ?? '', row.FileType ?? ''];
    return this.fetch(async (isAwaited) => {
      const { body } = await firstValueFrom(reply);
      if (!isAwaited()) return '';
      // A refusal is XML, whatever was asked for.
      if (!body || (body.type.includes('xml') && !type.includes('xml'))) return defaultText;
      await this.helpers.saveFile(name, new Blob([body], { type }));
      return '';
    });
  }

  /** One of the maker's forms, once the back office has confirmed its address. */
  async openForm({ FilePath }: Pick<DocumentTreeRow, 'FilePath'>): Promise<void> {
    if (!FilePath) return;
    const address = currentAddress(FilePath);
    let isConfirmed = true;
    await this.fetch(async (isAwaited) => {
      isConfirmed = await this.isConfirmed(address);
      if (isConfirmed && isAwaited()) await this.showForm(address);
      return '';
    });
    if (!isConfirmed) await this.showInvalidFileMessage();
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

  private async showForm(address: string): Promise<void> {
    if (!this.phone.isNative) return this.helpers.browse(address);
    const file = await firstValueFrom(this.helpers.DownloadFile(address, 'application/pdf'));
    await this.helpers.saveFile(new URL(address).pathname.split('/').at(-1)!, file);
  }

  private async isConfirmed(address: string): Promise<boolean> {
    const check = this.docFormsSearchService.checkFormUrl(
      address,
      this.authService.getClientID(),
      this.authService.getUserType() === 'C' ? 'GetFormsByClient' : 'GetEmployeeFormsByClient',
    );
    return firstValueFrom(check).then(
      ({ isUrlValid }) => isUrlValid === true,
      () => false,
    );
  }

  private async showInvalidFileMessage(): Promise<void> {
    const { txt_notice, txt_ft_btn_cls } = this.i18.comp_shared_existed();
    await this.dialog.confirm({
      title: txt_notice,
      message: this.i18.comp_doc_forms().popup.txt_call,
      buttons: [txt_ft_btn_cls],
      closable: true,
    });
  }
}

/** Test environments keep the forms on another host than the one that the back office names. */
function currentAddress(address: string): string {
  const { legacyFormsHost, formsHost } = settings;
  return legacyFormsHost
    ? address.replace(`${legacyFormsHost}/`, () => `${formsHost}/MktForms/`)
    : address;
}
