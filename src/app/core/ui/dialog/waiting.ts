import { Component, inject, input, Service } from '@angular/core';
import { TelvaroLoader } from '../../messages/telvaro-loader';
import { Dialog, DialogHandle } from './dialog';

/** Blocks the page while the back office works, unless it answers at once. */
@Service()
export class Waiting {
  private readonly dialog = inject(Dialog);

  /** The text tells what for, where that isn't plain. */
  async during<T>(task: Promise<T>, text = ''): Promise<T> {
    let popUp: DialogHandle | undefined;
    const timer = setTimeout(() => {
      popUp = this.dialog.open(PleaseWait, { size: 'sm', escape: false, inputs: { text } });
    }, 400);
    try {
      return await task;
    } finally {
      clearTimeout(timer);
      popUp?.close();
      await popUp?.closed;
    }
  }
}

@Component({
  selector: 'app-please-wait',
  imports: [TelvaroLoader],
  template: `
    <h1
      class="h3 px-3 pt-4 mb-0 text-center"
      [class.visually-hidden]="!text()"
      [id]="dialog.titleId"
    >
      {{ text() || 'Please wait' }}
    </h1>
    <app-telvaro-loader [isLoading]="true" />
  `,
})
class PleaseWait {
  readonly text = input('');
  protected readonly dialog = inject(DialogHandle);
}
