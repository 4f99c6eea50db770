/*
 * Puts two grids with the same timesheet on one page, each shown by its own button. The buttons
 * appear only after the other library has been loaded and registered, so loading it is no part of
 * what follows a click. The portal's grid is a component behind a flag; the other is created by
 * hand in a plain element.
 */
import { Component, ElementRef, afterNextRender, signal, viewChild } from '@angular/core';
import type * as OtherGrid from 'ag-grid-community';
import { EditingGrid } from './editing-grid';
import { payCodes, timesheet } from './timesheet';

/** `npm run bench` measures the portal's grid here beside the one that it would use instead. */
@Component({
  selector: 'app-comparison',
  imports: [EditingGrid],
  template: `
    @if (ready()) {
      <button type="button" (click)="shown.set(true)">Portal</button>
      <button type="button" (click)="showOther()">Other</button>
    }
    @if (shown()) {
      <app-editing-grid [hasDetails]="false" />
    }
    <div #other style="height: 70vh"></div>
  `,
})
export class Comparison {
  protected readonly shown = signal(false);
  protected readonly ready = signal(false);
  private readonly other = viewChild.required<ElementRef<HTMLElement>>('other');
  private library?: typeof OtherGrid;

  constructor() {
    // Waits for the first render, then loads the library on demand, which keeps it out of the code
    // of other pages.
    afterNextRender(async () => {
      this.library = await import('ag-grid-community');
      this.library.ModuleRegistry.registerModules([this.library.AllCommunityModule]);
      this.ready.set(true);
    });
  }

  protected showOther() {
    // Adds up one column over all 5,000 rows; Number is needed because a cell may be typed as a
    // string.
    const total = (field: string) => timesheet.reduce((all, row) => all + Number(row[field]), 0);
    const totals = Object.fromEntries(payCodes.map((field) => [field, total(field)]));
    this.library?.createGrid(this.other().nativeElement, {
      rowData: timesheet,
      rowHeight: 40,
      singleClickEdit: true,
      pinnedBottomRowData: [totals],
      onCellValueChanged: ({ api, column }) => {
        // Only the edited column is added up again. The grid writes edits into the row objects of
        // timesheet, so the sum sees the new value.
        totals[column.getColId()] = total(column.getColId());
        // A fresh copy gives the grid a new row object to show.
        api.setGridOption('pinnedBottomRowData', [{ ...totals }]);
      },
      columnDefs: [
        { field: 'name', width: 160, pinned: 'left' },
        ...payCodes.map((field) => ({ field, width: 110, editable: true })),
      ],
    });
  }
}
