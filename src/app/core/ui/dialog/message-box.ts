/*
 * Shows a text with its buttons and closes the dialog with the entry of the pressed one. `say` is
 * applied for display alone, so the opener gets back the very string it passed in. The buttons are
 * drawn in reverse: ['OK', 'Cancel'] gives Cancel, then OK, which as the last is the primary one
 * and takes the focus.
 */
import { afterNextRender, Component, computed, inject, input } from '@angular/core';
import { Unread } from '../unread';
import { SAY } from '../words';
import { DialogFrame } from './dialog-frame';
import { DialogHandle } from './dialog-handle';
import { ReadFirst } from './read-first';

/** A short text and its buttons; closes with the text of the pressed one. */
@Component({
  selector: 'app-message-box',
  hostDirectives: [Unread],
  imports: [DialogFrame, ReadFirst],
  template: `
    <app-dialog-frame [title]="say(title())" [closable]="closable()">
      <p
        appReadFirst
        class="mb-0"
        [class.pe-5]="closable() && !title()"
        [id]="title() ? textId : dialog.titleId"
        [textContent]="say(message())"
      ></p>
      <ng-container dialogFooter>
        @for (button of inLine(); track button) {
          @if ($last) {
            <button
              type="button"
              class="btn btn-primary"
              ngbAutofocus
              (click)="dialog.close(button)"
            >
              {{ say(button) }}
            </button>
          } @else {
            <button type="button" class="btn btn-outline-primary" (click)="dialog.close(button)">
              {{ say(button) }}
            </button>
          }
        }
      </ng-container>
    </app-dialog-frame>
  `,
  styles: `
    p {
      overflow-wrap: anywhere;
      white-space: pre-line;
    }
  `,
})
export class MessageBox {
  readonly title = input.required<string>();
  readonly message = input.required<string>();
  readonly buttons = input.required<readonly string[]>();
  readonly closable = input(false);

  protected readonly dialog = inject(DialogHandle);
  protected readonly say = inject(SAY);
  /**
   * The id of the text when there is a title. Without one the text takes `dialog.titleId` itself,
   * in place of the title.
   */
  protected readonly textId = `${this.dialog.titleId}-text`;
  /** As in every dialog, the main one stands at the end. */
  protected readonly inLine = computed(() => [...this.buttons()].reverse());

  constructor() {
    // Waits for the first render, as a required input can't be read yet while the constructor
    // runs. An empty title adds no description.
    afterNextRender(() => this.title() && this.dialog.describeBy(this.textId));
  }
}
