import { NgTemplateOutlet } from '@angular/common';
import {
  booleanAttribute,
  Component,
  computed,
  input,
  output,
  type TemplateRef,
} from '@angular/core';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell, type GridCellContext } from '../../core/ui/data-grid/templates';

export type LineContext<Line> = Pick<GridCellContext<Line>, '$implicit' | 'name'>;

/** Lines to read, with the buttons that add, change and delete one. */
@Component({
  selector: 'app-line-list',
  imports: [DataGrid, GridCell, NgTemplateOutlet],
  template: `
    @if (addText()) {
      <div class="text-end mb-2">
        <button
          type="button"
          class="btn btn-sm btn-primary"
          [disabled]="isBusy()"
          (click)="edited.emit(undefined)"
        >
          {{ addText() }}
        </button>
      </div>
    }
    <app-data-grid
      cards="narrow"
      emptyText="No records found."
      [label]="label()"
      [rows]="lines()"
      [columns]="allColumns()"
      [rowKey]="rowKey()"
      [rowClass]="rowClass()"
      [pageSize]="pageSize()"
    >
      <div
        class="d-flex justify-content-end gap-2"
        *appGridCell="let line of lines(); column: 'actions'; let name = name"
      >
        <button
          type="button"
          class="btn btn-sm btn-outline-primary"
          [attr.aria-label]="'Edit ' + name"
          [disabled]="isBusy() || isLocked()(line)"
          (click)="edited.emit(line)"
        >
          Edit
        </button>
        @if (canRemove()) {
          <button
            type="button"
            class="btn btn-sm btn-outline-danger"
            [attr.aria-label]="'Delete ' + name"
            [disabled]="isBusy() || isLocked()(line)"
            (click)="removed.emit(line)"
          >
            Delete
          </button>
        }
        <ng-container *ngTemplateOutlet="more(); context: { $implicit: line, name }" />
      </div>
    </app-data-grid>
  `,
})
export class LineList<Line> {
  /** Names the list for those who hear it. */
  readonly label = input.required<string>();
  /** None where nothing may be added. */
  readonly addText = input.required<string>();
  readonly lines = input.required<readonly Line[] | undefined>();
  readonly columns = input.required<readonly GridColumn<Line>[]>();
  readonly isBusy = input(false, { transform: booleanAttribute });
  readonly isLocked = input<(line: Line) => boolean>(() => false);
  readonly canRemove = input(true, { transform: booleanAttribute });
  readonly rowClass = input<(line: Line) => string>();
  /** For a list that may grow long. */
  readonly pageSize = input<number>();
  /** Keeps the page when the list is read again. */
  readonly rowKey = input<keyof Line & string>();
  /** Draws what else can be done with a line. */
  readonly more = input<TemplateRef<LineContext<Line>>>();
  /** Without a line, one is to be added. */
  readonly edited = output<Line | undefined>();
  readonly removed = output<Line>();

  protected readonly allColumns = computed((): GridColumn<Line>[] => [
    // Where no other column names the line, the first does.
    ...this.columns().map((column, index) => (index ? column : { names: true, ...column })),
    { id: 'actions', caption: '', align: 'right' },
  ]);
}
