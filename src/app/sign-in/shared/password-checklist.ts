/*
 * Lists the password rules and marks those that are met. It never sees the password: the parent
 * passes the result of `checkPasswordConditions`, and each entry of `rows` looks up its own
 * condition there. The class `met` changes the colours, while the label of the icon tells a screen
 * reader the same.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PasswordConditions } from './password-conditions';

/** The password rules with a mark for each: `<app-password-checklist [conditions]="conditions()" />`. */
@Component({
  selector: 'app-password-checklist',
  imports: [TranslatePipe],
  template: `
    <p class="fw-semibold mb-2">{{ texts + 'txt_incl_msg' | translate }}</p>
    <ul class="list-unstyled mb-2">
      @for (row of rows; track row.condition) {
        @let met = conditions()[row.condition];
        <li class="d-flex gap-2 mb-1" [class.met]="met" [attr.data-condition]="row.condition">
          <svg
            viewBox="0 0 16 16"
            width="16"
            height="16"
            role="img"
            [attr.aria-label]="texts + (met ? 'txt_met' : 'txt_not_met') | translate"
          >
            <circle cx="8" cy="8" r="7.25" stroke="currentColor" stroke-width="1.5" />
            <path d="m4.75 8.25 2.25 2.25 4.25-4.75" fill="none" stroke-width="1.75" />
          </svg>
          <span>{{ texts + row.text | translate }}</span>
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: block;
    }
    svg {
      flex: none;
      margin-top: 0.2em;
      color: var(--bs-secondary);
      fill: none;
    }
    path {
      stroke: currentColor;
    }
    .met svg {
      color: var(--bs-success);
      fill: currentColor;
    }
    .met path {
      stroke: var(--bs-white);
    }
  `,
})
export class PasswordChecklist {
  /**
   * For "Abcdefg1" every row but `oneSpecial` is marked as met.
   */
  readonly conditions = input.required<PasswordConditions>();

  protected readonly texts = 'Shared.ChangePassword.validation.';
  /**
   * Shown in this order. The type checks the names but not that all are there: a condition added
   * to `PasswordConditions` needs a row here to be seen. Each may appear once, as the loop tracks
   * rows by it.
   */
  protected readonly rows: { condition: keyof PasswordConditions; text: string }[] = [
    { condition: 'oneUpperLower', text: 'txt_u_l' },
    { condition: 'oneNumber', text: 'txt_num' },
    { condition: 'oneSpecial', text: 'txt_spl' },
    { condition: 'minMaxLength', text: 'txt_max' },
  ];
}
