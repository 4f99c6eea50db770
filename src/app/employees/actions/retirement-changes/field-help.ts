import { Component, inject, input } from '@angular/core';
import { Dialog, DialogFrame } from '../../../core/ui/dialog/dialog';
import { Icon } from '../../../core/ui/icon/icon';

export interface FieldMeaning {
  label: string;
  /** Begins the text, in bold. */
  term?: string;
  text: string;
}

/** A button beside the title of a dialog, which tells what its fields mean. */
@Component({
  selector: 'app-field-help',
  imports: [DialogFrame, Icon],
  template: `
    <button
      type="button"
      class="btn btn-link p-0 fs-4"
      [title]="heading()"
      [attr.aria-label]="heading()"
      (click)="dialog.open(table, { size: 'lg' })"
    >
      <app-icon name="question-circle" />
    </button>
    <ng-template #table>
      <app-dialog-frame [title]="heading()">
        <table class="table mb-0" tabindex="0">
          <tbody>
            @for (field of fields(); track field.label) {
              <tr>
                <th scope="row">{{ field.label }}</th>
                <td>
                  @if (field.term) {
                    The <strong>{{ field.term }}</strong>
                  }
                  {{ field.text }}
                </td>
              </tr>
            }
          </tbody>
        </table>
      </app-dialog-frame>
    </ng-template>
  `,
  host: { class: 'ms-auto' },
})
export class FieldHelp {
  readonly heading = input.required<string>();
  readonly fields = input.required<readonly FieldMeaning[]>();

  protected readonly dialog = inject(Dialog);
}
