import {
  afterRenderEffect,
  Component,
  ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { Bilingual } from '../core/i18n/bilingual';
import { I18 } from '../core/i18n/i18';
import { Icon } from '../core/ui/icon/icon';

/** Stands beside what a page shows, and asks it to let the user change that. It rests meanwhile. */
@Component({
  selector: 'app-edit-button-link',
  hostDirectives: [Bilingual],
  imports: [Icon],
  template: `
    <button
      #button
      type="button"
      class="btn btn-sm btn-outline-primary"
      [disabled]="isEnabled()"
      (click)="clickEvent.emit({ isDisabled: false })"
    >
      <app-icon name="pencil" /> {{ common().txt_edit }}
    </button>
  `,
})
export class EditButtonLink {
  /** The page is being edited. */
  readonly isEnabled = input.required<boolean>();
  readonly clickEvent = output<{ isDisabled: boolean }>();

  protected readonly common = inject(I18).comp_common;
  private readonly button = viewChild.required<ElementRef<HTMLElement>>('button');

  constructor() {
    let wasEnabled = false;
    afterRenderEffect(() => {
      // The buttons that ended the editing are gone.
      if (wasEnabled && !this.isEnabled()) this.button().nativeElement.focus();
      wasEnabled = this.isEnabled();
    });
  }
}
