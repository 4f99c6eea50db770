import { NgbModalRef } from '@ng-bootstrap/ng-bootstrap/modal';
import { joined } from '../text/texts';

export type DialogSize = 'xs' | 'sm' | 'md' | 'lg' | 'llg' | 'xl' | 'xxl' | '95-width';

let opened = 0;

/** An open dialog. Its opener gets it from `Dialog.open`, its content through `inject(DialogHandle)`. */
export class DialogHandle<R = unknown> {
  /** Names the dialog for screen readers; `app-dialog-frame` puts it on the title. */
  readonly titleId = `dialog-title-${++opened}`;

  /** Asks whether unsaved content may go; `askBeforeLeaving` sets it. */
  canLeave?: () => Promise<boolean>;
  /** Presses the ×; answers whether the dialog shows one. */
  cross?: () => boolean;

  /** What `app-dialog-frame` shows as its title. */
  title?: () => string;
  /** The dialog from which it was opened. */
  below?: Pick<DialogHandle, 'title' | 'below'>;

  /** It has opened while the user types; `appReadFirst` keeps their keys from answering it. */
  isAmidTyping = false;

  /** Nobody reads any more what it says, though its window may still fade. */
  isOver = false;

  private modal?: NgbModalRef;

  /** `answers` waits for what was sent since the dialog opened. */
  constructor(private readonly answers: () => Promise<unknown> = () => Promise.resolve()) {}

  /**
   * What the dialog was closed with; `undefined` when it was dismissed. Who left it while it was sending
   * waits for the answer: only then does the back office show what became of the change.
   */
  get result(): Promise<R | undefined> {
    return this.closed.then(async (result) => {
      if (result === undefined) await this.answers();
      return result;
    });
  }

  /** The same as soon as the dialog is gone, for an opener that has something to put back. */
  get closed(): Promise<R | undefined> {
    return this.modal!.result.then(
      (result: R) => focusReturned(result),
      () => focusReturned(undefined),
    );
  }

  /** For what is saved or needs no saving: asks nobody. */
  readonly close = (result?: R) => this.modal?.close(result);

  /** Leaves without a result, as Escape, × and Cancel do. Asks first when something is unsaved. */
  readonly dismiss = (reason?: unknown) => this.modal?.dismiss(reason);

  /** Has the text of a short dialog read together with its title. */
  describeBy(textId: string): void {
    this.modal?.update({ ariaDescribedBy: textId });
  }

  /** For `Dialog` alone: the content needs its handle before the window exists. */
  attach(modal: NgbModalRef) {
    this.modal = modal;
    const end = () => (this.isOver = true);
    modal.result.then(end, end);
  }
}

/** What a dialog is about, for a text elsewhere: that of a line alone doesn't name whose line it is. */
export function subjectOf(dialog?: Pick<DialogHandle, 'title' | 'below'> | null): string {
  return dialog ? joined(' · ', subjectOf(dialog.below), dialog.title?.()) : '';
}

/** A dialog that opened earlier would lose the focus to the page behind it. */
function focusReturned<T>(result: T): Promise<T> {
  return new Promise((done) => setTimeout(() => done(result)));
}
