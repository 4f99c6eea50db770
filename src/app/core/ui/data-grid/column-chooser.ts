import { Component, inject, input, model } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { WORDS } from '../words';

/** Shows and hides columns. */
@Component({
  selector: 'app-column-chooser',
  imports: [NgbDropdownModule],
  template: `
    <div ngbDropdown autoClose="outside" placement="bottom-end">
      <button type="button" class="btn btn-sm btn-outline-primary" ngbDropdownToggle>
        {{ words().txt_cols }}
      </button>
      <div ngbDropdownMenu>
        @for (column of columns(); track column.id) {
          <label class="form-check">
            <input
              type="checkbox"
              class="form-check-input"
              [checked]="!hidden().includes(column.id)"
              (change)="toggle(column.id)"
            />
            {{ column.caption }}
          </label>
        }
      </div>
    </div>
  `,
  styles: `
    [ngbDropdownMenu] {
      max-height: min(24rem, 60dvh);
      padding: 0.75rem 1rem;
      overflow-y: auto;
    }

    label {
      white-space: nowrap;
    }
  `,
})
export class ColumnChooser {
  readonly columns = input.required<readonly { id: string; caption: string }[]>();
  readonly hidden = model.required<readonly string[]>();

  protected readonly words = inject(WORDS);

  protected toggle(id: string) {
    this.hidden.update((hidden) =>
      hidden.includes(id) ? hidden.filter((one) => one !== id) : [...hidden, id],
    );
  }
}
