import { NgbModalRef } from '@ng-bootstrap/ng-bootstrap/modal';

export type DialogSize = 'xs' | 'sm' | 'md' | 'lg' | 'xl' | 'xxl';

let opened = 0;

/** An open dialog. Its opener gets it from `Dialog.open`, its content through `inject(DialogHandle)`. */
export class DialogHandle<R = unknown> {
  /** Names the dialog for screen readers; `app-dialog-frame` puts it on the title. */
  readonly titleId = `dialog-title-${++opened}`;

  private modal?: NgbModalRef;

  /** What the dialog was closed with; `undefined` when it was dismissed. */
  get result(): Promise<R | undefined> {
    return this.modal!.result.then(
      (result: R) => focusReturned(result),
      () => focusReturned(undefined),
    );
  }

  readonly close = (result?: R) => this.modal?.close(result);

  /** Leaves without a result; the dialog's `canLeave` may refuse. */
  readonly dismiss = (reason?: unknown) => this.modal?.dismiss(reason);

  /** For `Dialog` alone: the content needs its handle before the window exists. */
  attach(modal: NgbModalRef) {
    this.modal = modal;
  }
}

/** A dialog that opened earlier would lose the focus to the page behind it. */
function focusReturned<T>(result: T): Promise<T> {
  return new Promise((done) => setTimeout(() => done(result)));
}
