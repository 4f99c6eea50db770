import { Component, inject, input, OnInit, output } from '@angular/core';
import { WORDS } from '../words';
import { DialogHandle } from './dialog-handle';

/**
 * Gives every dialog the same look: title, ×, body, and a footer for the buttons: Close, when it brings
 * none. What is marked `dialogMark` stands beside the title; `dialog` is `inject(DialogHandle)`.
 *
 * ```html
 * <app-dialog-frame title="Add Division">
 *   <label for="code" class="form-label">Code</label>
 *   <input id="code" class="form-control" />
 *   <ng-container dialogFooter>
 *     <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">Cancel</button>
 *     <button type="button" class="btn btn-primary" (click)="save()">Save</button>
 *   </ng-container>
 * </app-dialog-frame>
 * ```
 */
@Component({
  selector: 'app-dialog-frame',
  template: `
    @if (title()) {
      <div class="modal-header">
        <h1 class="modal-title h3 text-break" [id]="dialog.titleId">{{ title() }}</h1>
        <ng-content select="[dialogMark]" />
      </div>
    }
    <div class="modal-body"><ng-content /></div>
    <div class="modal-footer">
      <ng-content select="[dialogFooter]">
        @if (closable()) {
          <button type="button" class="btn btn-outline-primary" (click)="leave()">
            {{ words().txt_cls }}
          </button>
        }
      </ng-content>
    </div>
    <!-- Last in order, so that the first field gets the focus when the dialog opens. -->
    @if (closable()) {
      <button
        type="button"
        class="btn-close"
        [attr.aria-label]="words().txt_cls"
        (click)="leave()"
      ></button>
    }
  `,
})
export class DialogFrame implements OnInit {
  readonly title = input.required<string>();
  readonly closable = input(true);
  /** The × was pressed; the dialog is dismissed right after. */
  readonly crossClick = output();

  protected readonly dialog = inject(DialogHandle);
  protected readonly words = inject(WORDS);

  constructor() {
    this.dialog.cross = () => {
      if (this.closable()) this.leave();
      return this.closable();
    };
  }

  ngOnInit(): void {
    // What a dialog sends as it opens goes out before its title is known.
    this.dialog.title = this.title;
  }

  protected leave() {
    this.crossClick.emit();
    this.dialog.dismiss('Cross click');
  }
}
