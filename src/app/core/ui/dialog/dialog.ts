import {
  DOCUMENT,
  ErrorHandler,
  inject,
  Injector,
  Service,
  Signal,
  signal,
  TemplateRef,
  Type,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { NgbModal, NgbModalOptions } from '@ng-bootstrap/ng-bootstrap/modal';
import { fromEvent } from 'rxjs';
import { Sending } from '../../back-office/sending';
import {
  DisplayAlertMessageService,
  translated,
} from '../../messages/display-alert-message-service';
import { Typing } from '../../page/typing';
import { Entries } from '../field/entries';
import { WORDS } from '../words';
import { DialogHandle, DialogSize } from './dialog-handle';
import { DIALOG_CONTENT, DialogContent, DialogOutlet } from './dialog-outlet';
import { FocusReturn } from './focus-return';
import { MessageBox } from './message-box';
import { holdSecondPress } from './second-press';

export { DialogFrame } from './dialog-frame';
export { DialogHandle, type DialogSize } from './dialog-handle';
export { ReadFirst } from './read-first';

/** The inputs of a component with the types that they take. */
type InputsOf<C> = { [K in keyof C]?: C[K] extends Signal<infer Value> ? Value : never };

interface DialogOptions {
  size?: DialogSize;
  /** Whether Escape dismisses the dialog; a click beside it never does. */
  escape?: boolean;
}

export interface Question<Button extends string> {
  title?: string;
  /** Plain text; line breaks are kept. */
  message: string;
  /** The first one stands out, at the end of the line, and has the focus unless the user types. */
  buttons?: readonly Button[];
  size?: DialogSize;
  /** Adds a ×, which answers like Escape. */
  closable?: boolean;
  /** What it is about, such as a dialog: once that has closed, nobody has to answer any more. */
  about?: Pick<DialogHandle, 'closed'>;
}

/**
 * Opens dialogs, one above the other when need be. The focus returns when they close.
 *
 * ```ts
 * const division = await this.dialog.open<Division>(DivisionForm, { size: 'lg', inputs: { code } }).result;
 *
 * if ((await this.dialog.confirm({ message: 'Delete this record?' })) === 'Yes') …
 * ```
 *
 * The browser's "back" leaves the uppermost dialog, not the page below. Unsaved content is asked about
 * when it says so with `askBeforeLeaving`; `app-form-dialog` does.
 *
 * The content closes itself by its handle: a component injects `DialogHandle`, a template, for content
 * that listens to outputs, is given it: `<ng-template #box let-dialog>`.
 */
@Service()
export class Dialog {
  private readonly modals = inject(NgbModal);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly sending = inject(Sending);
  private readonly words = inject(WORDS);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly document = inject(DOCUMENT);
  private readonly typing = inject(Typing);
  /** The open dialogs, the uppermost last, and whether Escape dismisses each. */
  private readonly shown = new Map<
    Pick<DialogHandle, 'dismiss' | 'cross' | 'title' | 'below'>,
    boolean
  >();
  private readonly focus = new FocusReturn(this.document);
  private backWatcher?: CloseWatcher;
  /** Who taps twice while the file of a dialog loads asks for it twice in one moment. */
  private opening?: { content: unknown; inputs: Record<string, unknown>; handle: DialogHandle };

  constructor() {
    inject(DisplayAlertMessageService).dialog = this;
    followKeyboard(this.document);
    holdSecondPress(this.document);
    // After all that take the key for themselves; the dialogs' own windows would miss a quick second one.
    const keys = fromEvent<KeyboardEvent>(this.document.defaultView!, 'keydown');
    keys.pipe(takeUntilDestroyed()).subscribe((event) => {
      const [, escape] = [...this.shown].at(-1) ?? [];
      if (event.key !== 'Escape' || event.defaultPrevented || !escape || hearsBack) return;
      event.preventDefault();
      this.leaveUppermost();
    });
    this.router.events.subscribe((event) => {
      const goesBack = event instanceof NavigationStart && event.navigationTrigger === 'popstate';
      if (!this.shown.size || !goesBack) return;
      this.router.currentNavigation()?.abort();
      this.leaveUppermost();
    });
  }

  open<R = unknown, C = unknown>(
    component: Type<C>,
    options?: DialogOptions & { inputs?: InputsOf<C> },
  ): DialogHandle<R>;
  open<R = unknown>(
    template: TemplateRef<{ $implicit: DialogHandle }>,
    options?: DialogOptions,
  ): DialogHandle<R>;
  open<R>(
    content: Type<unknown> | TemplateRef<{ $implicit: DialogHandle }>,
    options: DialogOptions & { inputs?: Record<string, unknown> } = {},
  ): DialogHandle<R> {
    const { inputs = {} } = options;
    if (this.opening?.content === content) {
      if (areSame(this.opening.inputs, inputs)) return this.opening.handle as DialogHandle<R>;
      // The last press counts: nobody has seen yet what the former one opens.
      this.opening.handle.close();
    }
    const before = new Set(this.sending.changes);
    const handle = new DialogHandle<R>(() =>
      Promise.all([...this.sending.changes].filter((change) => !before.has(change))),
    );
    this.opening = { content, inputs, handle: handle as DialogHandle };
    setTimeout(() => (this.opening = undefined));
    return this.show(
      handle,
      content instanceof TemplateRef ? { template: content } : { component: content, inputs },
      options,
    );
  }

  /** Answers with the text of the pressed button, or `undefined` after Escape. */
  confirm<Button extends string = 'Yes' | 'No'>(
    question: Question<Button>,
  ): Promise<Button | undefined> {
    const { title = '', message, buttons = ['Yes', 'No'], size = 'sm' } = question;
    const inputs = { title, message, buttons, closable: question.closable };
    const handle = this.showMessage<Button>(inputs, size);
    question.about?.closed.then(() => handle.close());
    return handle.result;
  }

  /** The "Notice" pop-up. Resolves when it is closed. */
  async notice(text: string): Promise<void> {
    const { txt_notice: title, txt_cls } = this.words();
    const message = translated(text, this.words());
    await this.showMessage({ title, message, buttons: [txt_cls], closable: true }, 'md').result;
  }

  private showMessage<R>(inputs: InputsOf<MessageBox>, size: DialogSize) {
    const content = { component: MessageBox, inputs };
    return this.show(
      new DialogHandle<R>(),
      content,
      { size },
      { role: 'alertdialog', centered: true },
    );
  }

  private show<R>(
    handle: DialogHandle<R>,
    content: DialogContent,
    { size = 'md', escape = true }: DialogOptions,
    more?: NgbModalOptions,
  ) {
    handle.isAmidTyping = this.typing.isGoingOn();
    const returnFocus = this.focus.begin();
    const hasFailed = signal(false);
    const handleError = (error: unknown) => {
      this.errorHandler.handleError(error);
      // What fails along with it may end this very round of drawing.
      setTimeout(() => hasFailed.set(true));
    };
    const modal = this.modals.open(DialogOutlet, {
      backdrop: 'static',
      keyboard: escape && !hearsBack,
      size,
      scrollable: true,
      ariaLabelledBy: handle.titleId,
      // It may have closed by itself while the user was asked.
      beforeDismiss: () =>
        handle.canLeave?.().then((isGivenUp) => isGivenUp && this.shown.has(handle)) ?? true,
      injector: Injector.create({
        parent: this.injector,
        providers: [
          { provide: DialogHandle, useValue: handle },
          { provide: DIALOG_CONTENT, useValue: { ...content, hasFailed } },
          { provide: ErrorHandler, useValue: { handleError } },
          Entries,
        ],
      }),
      ...more,
    });
    handle.attach(modal);
    handle.below = [...this.shown.keys()].at(-1);
    this.shown.set(handle, escape);
    this.watchBack();
    const forget = () => {
      this.shown.delete(handle);
      this.watchBack();
      this.reveal();
      // The window gives the focus back first.
      setTimeout(returnFocus);
    };
    modal.result.then(forget, forget);
    return handle;
  }

  /**
   * For what opens by an answer: it would cut a number in two, and 3 in place of 38 hours would be paid. Answers
   * whether something was typed until then.
   */
  afterEntry(): Promise<boolean> {
    return this.typing.endOfEntry();
  }

  /** What "back" and Escape do, and whether there was a dialog to leave. */
  leaveUppermost(): boolean {
    const [dialog, escape] = [...this.shown].at(-1) ?? [];
    if (!dialog?.cross?.() && escape) dialog?.dismiss();
    return !!dialog;
  }

  /** What a dialog leaves behind; else screen readers would miss a message that comes while it fades. */
  private reveal(): void {
    const { body } = this.document;
    const windows = [...body.querySelectorAll('ngb-modal-window.show')];
    const parts = windows.length ? windows.slice(-1) : body.children;
    for (const part of parts) part.removeAttribute('aria-hidden');
  }

  /** The router hears of "back" only where it leads to another page of the portal. */
  private watchBack(): void {
    if (!hearsBack) return;
    if (!this.shown.size) {
      this.backWatcher?.destroy();
      this.backWatcher = undefined;
    } else if (!this.backWatcher) {
      this.backWatcher = new CloseWatcher();
      this.backWatcher.onclose = () => {
        this.backWatcher = undefined;
        // The dialog may stay, or another one below it.
        this.watchBack();
        this.leaveUppermost();
      };
    }
  }
}

/** Whether two dialogs are about the same records. */
function areSame(one: Record<string, unknown>, other: Record<string, unknown>): boolean {
  return Object.keys({ ...one, ...other }).every((key) => one[key] === other[key]);
}

/** Hears once of Android's "back", which then leads nowhere, or of Escape. Not in every browser. */
declare class CloseWatcher {
  onclose: () => void;
  destroy(): void;
}

const hearsBack = 'CloseWatcher' in globalThis && navigator.userAgent.includes('Android');

/** Some phones lay their keyboard over the page; a form then takes only what stays in view. */
function followKeyboard({ defaultView, documentElement: { style } }: Document) {
  const seen = defaultView?.visualViewport;
  const follow = () => {
    // A page that was zoomed in stays as it is.
    if (!seen || seen.scale > 1) return;
    style.setProperty('--seen-top', `${seen.offsetTop}px`);
    style.setProperty('--seen-height', `${seen.height}px`);
  };
  for (const event of ['resize', 'scroll']) seen?.addEventListener(event, follow);
}
