import { Component, computed, inject, input, signal } from '@angular/core';
import { map } from 'rxjs';
import { saver } from '../../core/back-office/save';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { AlertBox } from '../../core/messages/alert-box';
import { isWebAddress } from '../../core/phone/web-address';
import { settings } from '../../core/settings';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { TextField } from '../../core/ui/field/text-field';
import { FileChooser } from '../../core/ui/file-chooser/file-chooser';
import { plainText } from '../../core/ui/text/plain-text';
import { joined } from '../../core/ui/text/texts';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { CompanyDocuments } from '../company-documents';
import type { DocumentTreeRow } from '../document-row';
import type { DocumentStore } from '../document-store';
import { PublishingFields } from '../publishing-fields';
import { PublishingForm } from '../publishing-form';

type Kind = 'uploadFile' | 'uploadLink';

/** Adds a document to a category, or a link where links are kept. */
@Component({
  selector: 'app-document-storage-upload',
  hostDirectives: [Bilingual],
  imports: [AlertBox, DialogFrame, FileChooser, PublishingFields, TextField],
  templateUrl: './document-upload.html',
})
export class DocumentUpload {
  readonly store = input.required<DocumentStore>();
  readonly fileCategoryData = input.required<DocumentTreeRow>();

  protected readonly dialog = inject(DialogHandle);
  protected readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_doc_forms().documents);

  protected readonly title = computed(() =>
    joined(' - ', this.texts().txt_add, plainText(this.fileCategoryData().ChildName)),
  );
  protected readonly maxSize = 10;

  protected readonly kinds: { value: Kind; text: string }[] = [
    { value: 'uploadFile', text: 'Add File' },
    { value: 'uploadLink', text: 'Add Link' },
  ];
  private readonly chosen = signal<Kind | undefined>(undefined);
  protected readonly kind = computed(() =>
    this.store().takesLinks ? this.chosen() : 'uploadFile',
  );
  protected readonly files = signal<readonly File[]>([]);
  protected readonly docName = signal('');
  protected readonly linkName = signal('');
  protected readonly linkUrl = signal('');

  protected readonly publishing = new PublishingForm(() => this.store().startsToday);
  protected readonly saving = saver();
  protected readonly isStored = signal(false);
  protected readonly message = signal('');

  protected readonly isReady = computed(() => {
    const hasContent =
      this.kind() === 'uploadFile' ? this.files().length > 0 : isWebLink(this.linkUrl());
    return (
      !!this.kind() &&
      hasContent &&
      this.publishing.fields().valid() &&
      !this.saving.isSaving() &&
      !this.isStored()
    );
  });

  constructor() {
    askBeforeLeaving(
      () =>
        !this.isStored() &&
        !!(this.files().length || this.docName() || this.linkName() || this.linkUrl()),
    );
  }

  protected choose(kind: Kind): void {
    this.chosen.set(kind);
    this.files.set([]);
    for (const text of [this.docName, this.linkName, this.linkUrl]) text.set('');
  }

  protected async add(): Promise<void> {
    this.message.set('');
    const request = this.send().pipe(map((errorMessage) => ({ errorMessage })));
    if (!(await this.saving.send(request))) {
      const told = this.saving.message();
      if (told)
        this.message.set(told.outcome === 'failed' ? this.texts().txt_not_stored : told.text);
      return;
    }
    const { publishToEmployee, notifyToEmployee } = this.publishing.value();
    this.message.set(this.store().successText(publishToEmployee && notifyToEmployee));
    this.isStored.set(true);
    setTimeout(() => this.dialog.close(), settings.setTimeSuccessMsg);
  }

  private send() {
    const store = this.store();
    const category = this.fileCategoryData();
    const publishing = this.publishing.value();
    return this.kind() === 'uploadLink' && store instanceof CompanyDocuments
      ? store.addLink(category, this.linkName(), this.linkUrl(), publishing)
      : store.uploadFile(category, this.docName(), publishing, this.files()[0]);
  }
}

function isWebLink(address: string): boolean {
  return /^\s*https?:\/\//i.test(address) && isWebAddress(address);
}
