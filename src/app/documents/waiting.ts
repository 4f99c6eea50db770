/*
 * Waits for a task and opens a dialog with a loader if it takes longer than 400 milliseconds.
 */
import { Component, inject, Service } from '@angular/core';
import { TelvaroLoader } from '../core/messages/telvaro-loader';
import { Dialog, DialogHandle } from '../core/ui/dialog/dialog';

/** Blocks the page while the back office works, unless it answers at once. */
@Service()
export class Waiting {
  private readonly dialog = inject(Dialog);

  async during<T>(task: Promise<T>): Promise<T> {
    let popUp: DialogHandle | undefined;
    const timer = setTimeout(() => {
      popUp = this.dialog.open(PleaseWait, { size: 'sm', escape: false });
    }, 400);
    try {
      // The `await` keeps the `finally` block back until the task has settled, whether it
      // succeeded or failed.
      return await task;
    } finally {
      clearTimeout(timer);
      popUp?.close();
      // The caller goes on only when the dialog has ended.
      await popUp?.result;
    }
  }
}

@Component({
  selector: 'app-please-wait',
  imports: [TelvaroLoader],
  template: `
    <h1 class="visually-hidden" [id]="dialog.titleId">Please wait</h1>
    <app-telvaro-loader [isLoading]="true" />
  `,
})
export class PleaseWait {
  protected readonly dialog = inject(DialogHandle);
}
