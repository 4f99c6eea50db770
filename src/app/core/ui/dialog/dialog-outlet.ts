import { NgComponentOutlet, NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  ElementRef,
  inject,
  InjectionToken,
  Injector,
  type Signal,
  TemplateRef,
  Type,
  ViewEncapsulation,
} from '@angular/core';
import { mark } from '../field/focus-first';
import { WORDS } from '../words';
import { DialogFrame } from './dialog-frame';
import { DialogHandle } from './dialog-handle';

export interface DialogContent {
  component?: Type<unknown>;
  inputs?: Record<string, unknown>;
  template?: TemplateRef<{ $implicit: DialogHandle }>;
}

export const DIALOG_CONTENT = new InjectionToken<DialogContent & { hasFailed: Signal<boolean> }>(
  'dialog content',
);

/** In place of a dialog that can't be drawn: without a button, it would lock the whole portal. */
@Component({
  selector: 'app-broken-dialog',
  imports: [DialogFrame],
  template: `
    <app-dialog-frame [title]="words().txt_notice">{{ words().txt_failed }}</app-dialog-frame>
  `,
})
export class BrokenDialog {
  protected readonly words = inject(WORDS);

  constructor() {
    inject(DialogHandle).canLeave = undefined;
  }
}

/** Draws a dialog's component or template inside the window, and styles every dialog. */
@Component({
  selector: 'app-dialog-outlet',
  imports: [BrokenDialog, NgComponentOutlet, NgTemplateOutlet],
  template: `
    @if (content.hasFailed()) {
      <app-broken-dialog />
    } @else {
      @boundary {
        @if (content.template; as template) {
          <ng-container *ngTemplateOutlet="template; context: context; injector: injector" />
        } @else if (content.component; as component) {
          <ng-container
            *ngComponentOutlet="component; inputs: content.inputs; injector: injector"
          />
        }
      } @error {}
    }
  `,
  styleUrl: './dialog-outlet.scss',
  encapsulation: ViewEncapsulation.None,
  host: {
    '(document:keydown)': 'takeFocusBack($event)',
    '(document:focusin)': 'takeFocusBack($event)',
  },
})
export class DialogOutlet {
  private readonly element = inject<ElementRef<Element>>(ElementRef).nativeElement;
  protected readonly injector = inject(Injector);
  protected readonly content = inject(DIALOG_CONTENT);
  protected readonly context = { $implicit: inject(DialogHandle) };

  constructor() {
    afterNextRender({ read: () => this.takeFocus() });
  }

  /** The window gives it to the first field, whose text is typed over, and which may be hidden on a phone. */
  private takeFocus(): void {
    const modal = this.element.closest<HTMLElement>('ngb-modal-window');
    const { activeElement: focused } = this.element.ownerDocument;
    if (modal?.contains(focused)) mark(focused!);
    else modal?.focus();
  }

  /**
   * A button that rests while its request runs loses the focus to the page behind the dialog; a dialog below
   * that closes gives it to the button that had opened it.
   */
  protected takeFocusBack({ target }: Event): void {
    const { ownerDocument: document } = this.element;
    const modal = this.element.closest<HTMLElement>('ngb-modal-window');
    // One that fades away is no longer shown.
    const isOnTop = modal === [...document.querySelectorAll('ngb-modal-window.show')].at(-1);
    const isBehind =
      target === document.body ||
      (!modal?.contains(target as Element) && !!(target as Element).closest('[aria-hidden=true]'));
    if (isBehind && isOnTop) modal?.focus();
  }
}
