/*
 * Collects a file or a link together with its publishing choices and files it in the given
 * category. `add` builds the change as a sequence and hands it to `send`, which passes it to the
 * saver and closes the dialog after a success. If the upload's reply is lost, the documents filed
 * before and after it are compared to find out whether it was stored. The saver's message decides
 * `isStored`, which in turn disables adding and silences the question before leaving.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { listIn, proven } from '../../core/back-office/fate';
import { isRefused } from '../../core/back-office/reply';
import { offersLook, saver } from '../../core/back-office/save';
import { Sequences } from '../../core/back-office/sequences';
import { asChosen } from '../../core/files/as-chosen';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { ReplyBox } from '../../core/messages/reply-box';
import { isWebAddress } from '../../core/phone/web-address';
import { settings } from '../../core/settings';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { TextField } from '../../core/ui/field/text-field';
import { FileChooser } from '../../core/ui/file-chooser/file-chooser';
import { plainText } from '../../core/ui/text/plain-text';
import { joined } from '../../core/ui/text/texts';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { CompanyDocuments } from '../company-documents';
import { documentsIn, type DocumentTreeRow } from '../document-row';
import type { DocumentStore } from '../document-store';
import { PublishingFields } from '../publishing-fields';
import { PublishingForm } from '../publishing-form';

type Kind = 'uploadFile' | 'uploadLink';

/** Adds a document to a category, or a link where links are kept. */
@Component({
  selector: 'app-document-storage-upload',
  hostDirectives: [Bilingual],
  imports: [DialogFrame, FileChooser, PublishingFields, ReplyBox, TextField],
  templateUrl: './document-upload.html',
})
export class DocumentUpload {
  readonly store = input.required<DocumentStore>();
  readonly fileCategoryData = input.required<DocumentTreeRow>();

  private readonly sequences = inject(Sequences);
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
  /**
   * A store that takes no links needs no choice, so its kind is fixed. Otherwise it stays
   * undefined until the user chooses, and `isReady` is false until then.
   */
  protected readonly kind = computed(() =>
    this.store().takesLinks ? this.chosen() : 'uploadFile',
  );
  protected readonly files = signal<readonly File[]>([]);
  protected readonly docName = signal('');
  protected readonly linkName = signal('');
  protected readonly linkUrl = signal('');
  /**
   * An empty address shows no fault, as the user may not have typed yet. It still can't be sent,
   * because `isReady` tests the address itself.
   */
  protected readonly linkFaults = computed(() => {
    const message = 'The address of a web page begins with https:// or http://';
    return !this.linkUrl() || isWebLink(this.linkUrl()) ? [] : [{ kind: 'link', message }];
  });

  /**
   * The signal is passed and not its value, since a required input can't be read while the
   * component is being constructed.
   */
  protected readonly publishing = new PublishingForm(this.store);
  protected readonly saving = saver();
  /**
   * A look at what became of a change goes through `send` as well, so a look that finds it saved
   * closes the dialog in the same way.
   */
  protected readonly message = computed(() =>
    offersLook(this.saving.message(), (look) => this.send(look)),
  );
  protected readonly isStored = computed(() => this.message()?.outcome === 'saved');

  protected readonly isReady = computed(() => {
    const hasContent =
      this.kind() === 'uploadFile' ? this.files().length > 0 : isWebLink(this.linkUrl());
    return (
      !!this.kind() &&
      hasContent &&
      this.publishing.fields().valid() &&
      !this.saving.isHeld() &&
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

  /**
   * Everything entered for the other kind is cleared, so it is neither sent nor counted as unsaved
   * work.
   */
  protected choose(kind: Kind): void {
    this.chosen.set(kind);
    this.files.set([]);
    for (const text of [this.docName, this.linkName, this.linkUrl]) text.set('');
  }

  protected add(): Promise<void> {
    // The inputs and fields are read before the sequence starts, so later typing can't alter what
    // is sent or what is searched for afterwards.
    const [store, category] = [this.store(), this.fileCategoryData()];
    const publishing = this.publishing.value();
    // A notice counts only together with publishing: a ticked notice on an unpublished document
    // doesn't change the success text.
    const isNotified = publishing.publishToEmployee && publishing.notifyToEmployee;
    const [file] = this.files();
    const isLink = this.kind() === 'uploadLink' && store instanceof CompanyDocuments;
    const name = isLink ? this.linkName() : this.docName();
    const address = this.linkUrl().trim();
    return this.send(
      this.sequences.of(async (answered) => {
        const change = isLink
          ? store.addLink(category, name, address, publishing)
          : store.uploadFile(category, name, publishing, await asChosen(file));
        // Takes the change, a way to list the category's documents, the key that tells them apart
        // and a test for the new one. If the list held id 1 before and ids 1 and 2 after, then 2
        // is the candidate, and `isIt` decides whether it is this upload.
        return proven(
          () => answered(change.pipe(map((errorMessage) => ({ errorMessage })))),
          {
            entries: async () => {
              const filed = await listIn(answered(store.filed()), 'Forms');
              // A list that could not be read is passed on as it is, so it isn't mistaken for a
              // category without documents.
              return filed && documentsIn(filed, category);
            },
            key: ({ FormId }) => FormId,
            // The name is compared only if one was entered. The address was trimmed above, in the
            // same form in which it was sent.
            isIt: (row) =>
              row.PostedBy === store.postedBy &&
              (!name || row.ChildName === name) &&
              (isLink ? row.LinkUrl === address : row.FileName === file.name),
            texts: { done: '', 'not done': this.texts().txt_not_stored },
          },
          (reply) =>
            isRefused(reply) ? reply : { recordUpdateStatus: [store.successText(isNotified)] },
        );
      }),
    );
  }

  private async send(change: Observable<object>): Promise<void> {
    // Anything but a success leaves the dialog open with its entries. After a success it stays for
    // the configured time, so that the message can be read.
    if (!(await this.saving.send(change))) return;
    setTimeout(() => this.dialog.close(), settings.setTimeSuccessMsg);
  }
}

function isWebLink(address: string): boolean {
  return /^\s*https?:\/\//i.test(address) && isWebAddress(address);
}
