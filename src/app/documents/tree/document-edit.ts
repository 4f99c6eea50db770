import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { map, type Observable } from 'rxjs';
import { saver } from '../../core/back-office/save';
import { ReplyBox } from '../../core/messages/reply-box';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { TextField } from '../../core/ui/field/text-field';
import { joined } from '../../core/ui/text/texts';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { nameOf, type DocumentTreeRow } from '../document-row';
import type { DocumentStore } from '../document-store';
import { PublishingFields } from '../publishing-fields';
import { PublishingForm } from '../publishing-form';

type Action = 'deleteDocumentOrLink' | 'editDocOrLinkName' | 'changeStatus';

/** Deletes, renames or publishes one document. */
@Component({
  selector: 'app-document-edit',
  imports: [DialogFrame, FormField, PublishingFields, ReplyBox, TextField],
  templateUrl: './document-edit.html',
})
export class DocumentEdit implements OnInit {
  readonly store = input.required<DocumentStore>();
  readonly row = input.required<DocumentTreeRow>();

  private readonly dialogs = inject(Dialog);
  protected readonly dialog = inject(DialogHandle);

  protected readonly name = computed(() => nameOf(this.row()));
  protected readonly title = computed(() => joined(' - ', 'Edit', this.name()));
  protected readonly actions = computed<{ value: Action; text: string }[]>(() => [
    { value: 'deleteDocumentOrLink', text: this.store().texts.delete },
    { value: 'editDocOrLinkName', text: this.store().texts.rename },
    { value: 'changeStatus', text: 'Change Publishing Status' },
  ]);
  protected readonly form = form(signal({ action: '' as Action | '', name: '' }));
  protected readonly publishing = new PublishingForm(() => this.store().startsToday);

  protected readonly saving = saver();
  protected readonly isReady = computed(() => {
    const { action } = this.form().value();
    const isValid = action !== 'changeStatus' || this.publishing.fields().valid();
    return !!action && isValid && !this.saving.isSaving();
  });

  constructor() {
    askBeforeLeaving(() => this.form.name().dirty() || this.publishing.fields().dirty());
  }

  ngOnInit() {
    this.form.name().value.set(this.row().ChildName ?? '');
    this.publishing.read(this.row());
  }

  protected async save(): Promise<void> {
    const [store, row] = [this.store(), this.row()];
    switch (this.form().value().action) {
      case 'deleteDocumentOrLink':
        if (await this.isSure()) await this.send(store.delete(row));
        break;
      case 'editDocOrLinkName':
        await this.send(store.rename(row, this.form().value().name));
        break;
      case 'changeStatus':
        await this.send(store.publish(row, this.publishing.value()));
    }
  }

  private async isSure(): Promise<boolean> {
    const message = `Are you sure you want to delete ${this.name()}?`;
    return (await this.dialogs.confirm({ title: 'Delete File', message })) === 'Yes';
  }

  private async send(change: Observable<string>): Promise<void> {
    const request = change.pipe(map((errorMessage) => ({ errorMessage })));
    if (await this.saving.send(request)) this.dialog.close();
  }
}
