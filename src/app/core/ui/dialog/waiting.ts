import { Component, inject, input, Service } from '@angular/core';
import { TelvaroLoader } from '../../messages/telvaro-loader';
import { WORDS } from '../words';
import { Dialog, DialogHandle } from './dialog';

/** Blocks the page while the back office looks something up, unless it answers at once. */
@Service()
export class Waiting {
  private readonly dialog = inject(Dialog);

  /** The text tells what for, where that isn't plain. Comes to nothing when the user waits no longer. */
  async during<T>(task: Promise<T>, text = ''): Promise<T | undefined> {
    let popUp: DialogHandle | undefined;
    let timer: ReturnType<typeof setTimeout>;
    const givenUp = new Promise<undefined>((giveUp) => {
      timer = setTimeout(() => {
        popUp = this.dialog.open(PleaseWait, { size: 'sm', inputs: { text } });
        popUp.closed.then(() => giveUp(undefined));
      }, 400);
    });
    try {
      return await Promise.race([task, givenUp]);
    } finally {
      clearTimeout(timer!);
      popUp?.close();
      await popUp?.closed;
    }
  }
}

@Component({
  selector: 'app-please-wait',
  imports: [TelvaroLoader],
  template: `
    <!-- Whoever presses Enter once more must not cancel. -->
    <h1
      ngbAutofocus
      tabindex="-1"
      class="h3 px-3 pt-4 mb-0 text-center"
      [class.visually-hidden]="!text()"
      [id]="dialog.titleId"
    >
      {{ text() || words().txt_load }}
    </h1>
    <app-telvaro-loader [isLoading]="true" />
    <div class="modal-footer">
      <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
        {{ words().txt_can }}
      </button>
    </div>
  `,
  styles: `
    h1 {
      text-wrap: balance;
    }
  `,
})
export class PleaseWait {
  readonly text = input('');
  protected readonly dialog = inject(DialogHandle);
  protected readonly words = inject(WORDS);
}
