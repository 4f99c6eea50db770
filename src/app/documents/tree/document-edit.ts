/*
 * Lets the user choose to delete, rename or publish one document, and carries it out. The row as
 * last read feeds two drafts, one for the name and one for the publishing. A rename or a
 * publication reads the list again before it sends, and stops when somebody else's change has to
 * be told first; a deletion asks for confirmation instead. After a success the dialog closes,
 * unless the other draft still holds unsent input.
 */
import { Component, computed, inject, input, OnInit } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { map, type Observable } from 'rxjs';
import { draftOf } from '../../core/back-office/draft';
import { replyTo } from '../../core/back-office/reply';
import { saver, type Change } from '../../core/back-office/save';
import { inTime } from '../../core/back-office/sending';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { ReplyBox } from '../../core/messages/reply-box';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { clashTeller } from '../../core/ui/field/clashes';
import { Entries } from '../../core/ui/field/entries';
import { TextField } from '../../core/ui/field/text-field';
import { joined } from '../../core/ui/text/texts';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { leaves, nameOf, type DocumentTreeRow } from '../document-row';
import type { DocumentStore } from '../document-store';
import { PublishingFields } from '../publishing-fields';
import { PublishingForm } from '../publishing-form';

/** What the page says once it is done. */
const done = {
  deleteDocumentOrLink: 'The document has been deleted.',
  editDocOrLinkName: 'The document has been renamed.',
  changeStatus: 'The publishing status has been changed.',
};
type Action = keyof typeof done;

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
  private readonly alert = inject(DisplayAlertMessageService);
  protected readonly dialog = inject(DialogHandle);

  protected readonly filed = replyTo(this.store, (store) => store.filed());
  /** As the tree has it, until it is read again. */
  private readonly stored = computed(() => {
    // Once a list is there, it alone decides: if it lacks the FormId, this is undefined, and
    // edition() then sends nothing.
    const { Forms } = this.filed.known() ?? {};
    return Forms ? leaves(Forms).find(({ FormId }) => FormId === this.row().FormId) : this.row();
  });
  /**
   * Falls back to the row passed in, so the title and the question before a deletion keep a name
   * even when the list no longer has the document.
   */
  protected readonly name = computed(() => nameOf(this.stored() ?? this.row()));
  protected readonly title = computed(() => joined(' - ', 'Edit', this.name()));
  protected readonly actions = computed<{ value: Action; text: string }[]>(() => [
    { value: 'deleteDocumentOrLink', text: this.store().texts.delete },
    { value: 'editDocOrLinkName', text: this.store().texts.rename },
    { value: 'changeStatus', text: 'Change Publishing Status' },
  ]);
  protected readonly form = form(
    draftOf(this.stored, (row) => ({ action: '' as Action | '', name: row?.ChildName ?? '' })),
    ({ name }) => required(name),
  );
  /**
   * Built on the same stored row as the draft above, so one reading brings both up to date.
   */
  protected readonly publishing = new PublishingForm(this.store, this.stored);

  private readonly entries = inject(Entries);
  /** A deletion sends nothing that is typed; for all else the entries are asked. */
  protected readonly saving = saver(undefined, { isTyped: false });
  private readonly names = clashTeller(() => this.form);
  private readonly publications = clashTeller(() => this.publishing.form);
  private readonly clashes = computed(() =>
    this.form.action().value() === 'changeStatus' ? this.publications : this.names,
  );
  /** What the chosen action sends. */
  private readonly fields = computed(() =>
    this.form.action().value() === 'changeStatus' ? this.publishing.fields : this.form.name,
  );
  protected readonly message = computed(() => this.clashes().beside(this.saving.message)());
  /**
   * A deletion needs no valid fields, and the other actions look only at their own: an empty name
   * doesn't stop a change of the publishing. Without a chosen action nothing is ready.
   */
  protected readonly isReady = computed(() => {
    const { action } = this.form().value();
    const isValid = action === 'deleteDocumentOrLink' || this.fields()().valid();
    return !!action && isValid && !this.names.isGone();
  });
  protected readonly isBusy = computed(() => this.saving.isSaving() || this.filed.isLoading());
  /**
   * Choosing an action isn't typed work in itself; only a changed name or publishing makes the
   * page ask before it is left.
   */
  private readonly isTyped = computed(
    () => this.form.name().dirty() || this.publishing.fields().dirty(),
  );

  constructor() {
    askBeforeLeaving(this.isTyped);
  }

  ngOnInit() {
    // A first day that has passed must be chosen anew, and shows it.
    this.publishing.fields.start().markAsTouched();
  }

  /**
   * A deletion uses the row passed in and needs no new reading. The other actions pass a function,
   * because their request can be built only after the list has been read again.
   */
  protected async save(): Promise<void> {
    if (this.form.action().value() === 'deleteDocumentOrLink') {
      if (await this.isSure()) await this.send(this.asReply(this.store().delete(this.row())));
    } else if (!this.entries.leadToUnreadable()) await this.send(() => this.edition());
  }

  /** Without a checksum, only a new reading tells what others have stored. */
  private async edition(): Promise<Observable<object> | undefined> {
    // Must come first, as the stored row, the clashes and the validity below all follow from this
    // reading.
    await inTime(this.filed.reload());
    const row = this.stored();
    // Nothing is sent if there is no list, if the document isn't in it, if a change by somebody
    // else has just been told, or if the draft isn't ready against the new data.
    if (!this.filed.data() || !row || this.clashes().tell() || !this.isReady()) return undefined;
    const { action, name } = this.form().value();
    const isRenamed = action === 'editDocOrLinkName';
    const store = this.store();
    return this.asReply(
      isRenamed ? store.rename(row, name) : store.publish(row, this.publishing.value()),
    );
  }

  private async isSure(): Promise<boolean> {
    const message = `Are you sure you want to delete ${this.name()}?`;
    return (await this.dialogs.confirm({ title: 'Delete File', message })) === 'Yes';
  }

  /**
   * Without a result the dialog stays open, with everything that was typed still in place.
   */
  private async send(change: Change<object>): Promise<void> {
    const saved = await this.saving.send(change);
    if (!saved) return;
    const { action } = this.form().value();
    // Clears the typed mark of the fields just sent and keeps their values, so isTyped() below
    // answers for the other draft alone.
    this.fields()().reset();
    if (action !== 'deleteDocumentOrLink' && this.isTyped()) {
      // What was typed for the other action is still to be sent.
      const other = action === 'changeStatus' ? 'editDocOrLinkName' : 'changeStatus';
      // If a start date was typed before a rename, say, the dialog now turns to the publishing.
      // The new reading makes the renamed row the one that the next save compares with.
      this.form.action().value.set(other);
      this.filed.reload();
    } else {
      // The page tells it.
      this.saving.clearMessage();
      this.alert.showSaved(saved);
      this.dialog.close();
    }
  }

  /**
   * Puts the refusal text of the store beside the success text of the action. The action is read
   * at once, not when the answer arrives, so a later choice can't change the message.
   */
  private asReply(refusal: Observable<string>): Observable<object> {
    const successMsg = done[this.form.action().value() as Action];
    return refusal.pipe(map((errorMessage) => ({ errorMessage, successMsg })));
  }
}
