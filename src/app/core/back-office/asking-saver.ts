import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { Dialog, type Question } from '../ui/dialog/dialog';
import { saver } from './save';

/**
 * A `saver` for changes that have no form, such as a deletion. It asks the user, and reads again what the
 * screen shows, whatever became of the change. The page's message tells its success, as after a dialog.
 *
 *     protected readonly removing = askingSaver(() => this.codes.reload());
 *
 *     protected remove(code: string) {
 *       return this.removing.ask({ message: `Delete ${code}?` }, this.service.remove(code));
 *     }
 */
export function askingSaver(readAgain: () => unknown) {
  const dialog = inject(Dialog);
  const alert = inject(DisplayAlertMessageService);
  const saving = saver(readAgain, { isTyped: false });

  async function send(change: Observable<unknown>) {
    const saved = await saving.send(change);
    if (saved) {
      saving.clearMessage();
      alert.showSaved(saved);
    }
    return saved;
  }

  return {
    ...saving,
    send,
    /** The first button sends the change. */
    async ask<Button extends string>(
      question: Question<Button>,
      change: Observable<unknown>,
    ): Promise<void> {
      saving.clearMessage();
      alert.resetGlobalMessage();
      const answer = await dialog.confirm(question);
      if (!answer || answer !== (question.buttons?.[0] ?? 'Yes')) return;
      const saved = await send(change);
      // After a failure it has been read already.
      if (saved || saving.message()?.outcome === 'refused') await readAgain();
    },
  };
}
