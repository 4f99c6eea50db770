import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { firstValueFrom, Observable } from 'rxjs';
import { AlertBox } from '../../core/messages/alert-box';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { plainText } from '../../core/ui/text/plain-text';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import type { DocumentTreeRow } from '../document-row';
import type { DocumentStore } from '../document-store';
import { PublishingFields } from '../publishing-fields';
import { PublishingForm } from '../publishing-form';
import { Waiting } from '../waiting';

type Action = 'deleteDocumentOrLink' | 'editDocOrLinkName' | 'changeStatus';

/** Deletes, renames or publishes one document. */
@Component({
  selector: 'app-document-edit',
  imports: [AlertBox, DialogFrame, FormsModule, PublishingFields],
  templateUrl: './document-edit.html',
})
export class DocumentEdit implements OnInit {
  readonly store = input.required<DocumentStore>();
  readonly row = input.required<DocumentTreeRow>();
  readonly changed = input.required<() => void>();

  private readonly dialogs = inject(Dialog);
  private readonly waiting = inject(Waiting);
  protected readonly dialog = inject(DialogHandle);

  protected readonly name = computed(() => plainText(this.row().ChildName));
  protected readonly actions = computed<{ value: Action; text: string }[]>(() => [
    { value: 'deleteDocumentOrLink', text: this.store().texts.delete },
    { value: 'editDocOrLinkName', text: this.store().texts.rename },
    { value: 'changeStatus', text: 'Change Publishing Status' },
  ]);
  protected readonly action = signal<Action | undefined>(undefined);
  protected readonly editedName = signal('');
  protected readonly publishing = new PublishingForm();
  private readonly publishingState = toSignal(this.publishing.group.events);

  protected readonly isSaving = signal(false);
  protected readonly failure = signal('');
  protected readonly isReady = computed(() => {
    this.publishingState();
    const isValid = this.action() !== 'changeStatus' || this.publishing.group.valid;
    return !!this.action() && isValid && !this.isSaving();
  });

  constructor() {
    askBeforeLeaving(
      () => this.editedName() !== this.row().ChildName || this.publishing.group.dirty,
    );
  }

  ngOnInit() {
    this.editedName.set(this.row().ChildName);
    this.publishing.read(this.row());
  }

  protected async save(): Promise<void> {
    const [store, row] = [this.store(), this.row()];
    switch (this.action()) {
      case 'deleteDocumentOrLink':
        if (await this.isSure()) await this.send(store.delete(row));
        break;
      case 'editDocOrLinkName':
        await this.send(store.rename(row, this.editedName()));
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
    this.failure.set('');
    this.isSaving.set(true);
    const refusal = await this.waiting.during(firstValueFrom(change)).catch(() => {
      this.changed()();
      return defaultText;
    });
    this.isSaving.set(false);
    this.failure.set(refusal);
    if (refusal) return;
    this.changed()();
    this.dialog.close();
  }
}
