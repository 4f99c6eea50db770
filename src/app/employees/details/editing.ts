import { afterRenderEffect, computed, inject, signal, untracked } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import type { Observable } from 'rxjs';
import type { ReplyMessage } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { clashTeller } from '../../core/ui/field/clashes';
import { askBeforeLeaving, ownPlace, UnsavedWork } from '../../core/unsaved-work/unsaved-work';
import { followActions } from './shown-employee';

/**
 * A tab's record that the user changes in its place, from `app-edit-button-link` to "Save":
 *
 *     protected readonly form = form(this.employment.draft(changeable));
 *     protected readonly editing = editingOf(this.employment, changeable, this.form, () =>
 *       this.form.clockNumber(),
 *     );
 */
export function editingOf<Data, Model>(
  record: {
    data: () => Data | undefined;
    known: () => Data | undefined;
    message: () => ReplyMessage | undefined;
    reload: () => Promise<void>;
  },
  read: (data: Data | undefined) => Model,
  form: FieldTree<unknown> & (() => { reset: (value: Model) => void }),
  firstField: () => { focusBoundControl: () => void },
) {
  const message = inject(DisplayAlertMessageService);
  const unsavedWork = inject(UnsavedWork);
  const place = ownPlace();
  const saving = saver(record.reload);
  const clashes = clashTeller(() => form);
  const isOn = signal(false);
  const end = () => {
    form().reset(read(record.known()));
    // Nothing is left to tell.
    clashes.tell();
    isOn.set(false);
  };
  message.resetGlobalMessage();
  askBeforeLeaving(() => form().dirty());
  followActions(record);
  afterRenderEffect(() => {
    if (isOn()) untracked(() => firstField().focusBoundControl());
  });

  return {
    isOn: isOn.asReadonly(),
    /** What is being typed stays in view when the record can't be read again; a former record doesn't. */
    shown: {
      data: computed(() => (isOn() ? record.known() : record.data())),
      message: record.message,
    },
    isSaving: saving.isSaving,
    /** Why the latest change wasn't saved; that one was is told above the record. */
    message: clashes.beside(saving.message),
    start(): void {
      saving.clearMessage();
      message.resetGlobalMessage();
      isOn.set(true);
    },
    async cancel(): Promise<void> {
      if (!(await unsavedWork.canLeave(place))) return;
      end();
      record.reload();
    },
    async save(change: Observable<unknown>): Promise<void> {
      if (form().invalid()) {
        form().markAsTouched();
        form().errorSummary()[0]?.fieldTree().focusBoundControl();
        return;
      }
      if (clashes.tell()) {
        saving.clearMessage();
        return;
      }
      const saved = await saving.send(change);
      if (saved) saving.clearMessage();
      // Somebody else may have changed the record; the next try sends its new checksums.
      if (saved || saving.message()?.outcome === 'refused') await record.reload();
      if (!saved) {
        clashes.tell();
        return;
      }
      end();
      message.showSaved(saved);
    },
  };
}
