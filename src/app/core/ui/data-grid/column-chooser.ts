import { Component, computed, inject, input, model } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { WORDS } from '../words';
import { captionOf, columnId, type GridColumn } from './column';

/**
 * Shows and hides columns of a grid, but not those that stay in view.
 *
 * ```html
 * <app-column-chooser [columns]="columns()" [(hidden)]="hidden" />
 * <app-data-grid [columns]="columns()" [hiddenColumns]="hidden()" />
 * ```
 */
@Component({
  selector: 'app-column-chooser',
  imports: [NgbDropdownModule],
  template: `
    <div ngbDropdown autoClose="outside" placement="bottom-end top-end">
      <button type="button" class="btn btn-sm btn-outline-primary" ngbDropdownToggle>
        {{ words().txt_cols }}
      </button>
      <div ngbDropdownMenu>
        @for (column of choosable(); track column.id) {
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
export class ColumnChooser<Row> {
  readonly columns = input.required<readonly GridColumn<Row>[]>();
  readonly hidden = model.required<readonly string[]>();

  protected readonly words = inject(WORDS);
  protected readonly choosable = computed(() =>
    this.columns()
      .filter(({ pinned, visible }) => !pinned && visible !== false)
      .map((column) => ({
        id: columnId(column),
        caption: column.caption ?? captionOf(columnId(column)),
      }))
      .filter(({ caption }) => caption),
  );

  protected toggle(id: string) {
    this.hidden.update((hidden) =>
      hidden.includes(id) ? hidden.filter((one) => one !== id) : [...hidden, id],
    );
  }
}
