import { Component, inject, input } from '@angular/core';
import { DialogFrame, DialogHandle } from '../dialog/dialog';

const allowed = /^[A-Za-z0-9.,#$%&*\-+=:"'/?<>() \r\t\n]*$/;
const names = [
  'Period (.)',
  'Comma (,)',
  'Pound (#)',
  'Dollar ($)',
  'Percent (%)',
  'Ampersand (&)',
  'Star (*)',
  'Dash (-)',
  'Plus (+)',
  'Equal (=)',
  'Colon (:)',
  'Quote ("")',
  "Apostrophe (')",
  'Forward Slash (/)',
  'Question Mark (?)',
  'Angle Brackets (<>)',
  'Round Brackets ()',
  'Blank Space',
];

/** Whether the back office takes every character of a text. */
export function isAllowed(text: string | null): boolean {
  return allowed.test(text ?? '');
}

/** Tells which characters a field takes besides letters and digits. */
@Component({
  selector: 'app-character-warning',
  imports: [DialogFrame],
  template: `
    <app-dialog-frame title="Warning">
      <p>Invalid character(s) used{{ field() ? ' in ' + field() + ' field' : '' }}.</p>
      <p class="mb-1">Allowed characters include:</p>
      <ul class="mb-0">
        @for (name of names; track name) {
          <li>{{ name }}</li>
        }
      </ul>
      <button dialogFooter type="button" class="btn btn-primary" (click)="dialog.close()">
        Close
      </button>
    </app-dialog-frame>
  `,
  styles: `
    ul {
      columns: 2;
    }
  `,
})
export class CharacterWarning {
  readonly field = input('');

  protected readonly dialog = inject(DialogHandle);
  protected readonly names = names;
}
