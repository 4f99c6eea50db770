/*
 * Lists the cells in which a typed and a stored value disagree, and lets the user pick those where
 * the typed one wins. The clashes come in as the rows of a grid, whose selection is bound to kept
 * in both directions. Apply closes the dialog with kept, while Cancel dismisses it without a list.
 * The columns work out their texts from the cell and the two rows of each clash.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { DialogFrame, DialogHandle, ReadFirst } from '../../core/ui/dialog/dialog';
import { Unread } from '../../core/ui/unread';
import type { TimesheetRow } from '../run-state/timesheet';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import { amountText } from '../run-state/totals';
import type { Cell } from './versions';

/** What the user has typed, and somebody else has stored otherwise */
export interface Clash {
  /**
   * Names the member in which the two rows are compared; its prefix, pc_ or dc_, tells hours and
   * pay from deductions.
   */
  cell: Cell;
  typed: TimesheetRow;
  stored: TimesheetRow;
}

/** Asks whose hours and amounts hold. Closes with those that the user keeps as typed. */
@Component({
  selector: 'app-clash-list',
  imports: [DataGrid, DialogFrame, ReadFirst, Unread],
  template: `
    <app-dialog-frame title="Changed in the Meantime">
      <p appReadFirst>
        Someone else has changed the same hours or amounts since you opened this timesheet. Select
        the ones where your value should replace the saved one. All others stay as saved.
      </p>
      <app-data-grid
        label="Changed in the Meantime"
        selection="many"
        cards="narrow"
        [rows]="clashes()"
        [columns]="columns"
        [(selected)]="kept"
      />
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
          Cancel
        </button>
        <button type="button" class="btn btn-primary" appUnread (click)="dialog.close(kept())">
          Apply
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class ClashList {
  private readonly timesheetColumns = inject(TimesheetColumns);
  protected readonly dialog = inject<DialogHandle<readonly Clash[]>>(DialogHandle);

  readonly clashes = input.required<readonly Clash[]>();

  /**
   * Starts with all clashes, so Apply without a click keeps everything as typed; another list of
   * clashes starts the selection anew. It is computed on first reading, when the required input
   * has been set.
   */
  protected readonly kept = linkedSignal(() => this.clashes());
  protected readonly columns: GridColumn<Clash>[] = [
    { id: 'employee', caption: 'Employee', value: ({ typed }) => typed.employeeName },
    { id: 'code', caption: 'Code', value: ({ cell }) => this.nameOf(cell) },
    {
      id: 'typed',
      caption: 'Yours',
      align: 'right',
      value: ({ typed, cell }) => valueIn(typed, cell),
    },
    {
      id: 'stored',
      caption: 'Saved',
      align: 'right',
      // The hours may be the same, but on other days or in another place.
      value: ({ typed, stored, cell }) =>
        valueIn(stored, cell) + (stored[cell] === typed[cell] ? ', charged otherwise' : ''),
    },
  ];

  /**
   * Falls back to the cell without its prefix: pc_OLD becomes OLD. Cutting by the length of pc_
   * suits dc_ too, as both have three characters.
   */
  private nameOf(cell: Cell): string {
    const { payCodes, deductionCodes } = this.timesheetColumns;
    const column = [...payCodes(), ...deductionCodes()].find((code) => code.columnMapping === cell);
    // What the client no longer offers has no column.
    return column?.name ?? cell.slice('pc_'.length);
  }
}

/**
 * Only deductions get the dollar sign, and a cell without a value counts as 0. The cast merely
 * satisfies the type; the cell is looked up by its real name.
 */
function valueIn(row: TimesheetRow, cell: Cell): string {
  return (cell.startsWith('dc_') ? '$' : '') + amountText(row[cell as 'pc_'] ?? 0);
}
