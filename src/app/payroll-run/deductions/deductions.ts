/*
 * Shows one row per employee and one editable column per deduction code in use, and passes each
 * typed amount to the sheet. The sheet holds the rows; `rows` is only a view of them, in which a
 * check that takes the deductions of a period shows 0 for every code. Edits therefore go back by
 * row id, as a function applied to the sheet's own row, and never as the row on display. The code
 * chooser changes which columns there are.
 */
import { Component, computed, inject } from '@angular/core';
import { formatMoney } from '../../core/money/money';
import { NothingHere } from '../../core/ui/card/nothing-here';
import type { GridColumn, GridEdit } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { Dialog } from '../../core/ui/dialog/dialog';
import { decimalsOf, withDeduction, type TimesheetRow } from '../run-state/timesheet';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import { editRows } from '../sheet/roster-sheet';
import { CodeChooser } from '../steps/code-chooser';
import { SheetTools } from '../steps/sheet-tools';

/** Step 2: what is taken from this pay only. */
@Component({
  selector: 'app-payroll-deductions',
  imports: [DataGrid, NothingHere, SheetTools],
  templateUrl: './deductions.html',
  styles: `
    /* On a phone held sideways the rows come first. */
    @media (max-height: 479.98px) and (orientation: landscape) {
      :host {
        display: flex;
        flex-direction: column;
      }

      p {
        order: 1;
      }
    }
  `,
})
export class Deductions {
  private readonly timesheetColumns = inject(TimesheetColumns);
  private readonly dialog = inject(Dialog);
  protected readonly sheet = editRows();

  protected readonly deductionCodes = this.timesheetColumns.deductionCodes;
  /** What was typed isn't taken beside the deductions of a period, but stays for whoever goes back to "Manual". */
  protected readonly rows = computed(() =>
    this.sheet
      .shownRows()
      .map((row) =>
        row.selectedDeductionType === 'Deduction Period'
          ? this.deductionCodes().reduce((shown, code) => withDeduction(shown, code, 0), row)
          : row,
      ),
  );
  /**
   * Infinity puts all rows on one page.
   */
  protected readonly pageSizes = [10, 20, 50, 100, Infinity];
  /**
   * Computed from the deduction codes, so the columns follow at once when codes are added. Only
   * codes with `isDefault` get one, though `rows` blanks the amounts of all codes.
   */
  protected readonly columns = computed<GridColumn<TimesheetRow>[]>(() => {
    // Gives false for a cell that may be edited, or else the sentence that explains why it may
    // not.
    const locked = ({ selectedDeductionType }: TimesheetRow) =>
      selectedDeductionType === 'Deduction Period' &&
      'This check takes the deductions of a period: see "Deduction Type" above the list.';
    return [
      {
        field: 'employeeName',
        caption: 'Employee',
        width: 200,
        pinned: true,
        link: true,
        total: 'Total:',
      },
      ...this.deductionCodes()
        .filter(({ isDefault }) => isDefault)
        .map((deductionCode): GridColumn<TimesheetRow> => ({
          field: deductionCode.columnMapping,
          caption: deductionCode.name,
          format: 'currency',
          width: 110,
          edit: 'number',
          decimals: decimalsOf(deductionCode),
          locked,
          total: true,
        })),
      { field: 'totalDed', caption: 'Total', format: 'currency', width: 110, total: true },
    ];
  });

  /**
   * Handles one edited cell, whose column is named by the `columnMapping` of its code.
   */
  protected take({ row, seen, column, value }: GridEdit<TimesheetRow>): void {
    // An emptied cell counts as 0, since `Number('')` is 0.
    const amount = Number(value);
    // The lookup finds a code because the editable columns are built from this same list.
    const deductionCode = this.deductionCodes().find(
      ({ columnMapping }) => columnMapping === column,
    )!;
    // The inner `row` is the one the sheet passes in, not the displayed one, whose amounts may
    // have been blanked.
    this.sheet.edit(row.id, (row) => withDeduction(row, deductionCode, amount), seen);
    // Only a negative entry goes on to the notice: after -25 it names 25 as the amount to be
    // taken.
    if (amount >= 0) return;
    // The cell that follows takes the focus first, and gets it back from the notice.
    setTimeout(() =>
      this.dialog.notice(
        `Deductions have no minus sign: ${formatMoney(-amount)} will be taken from the pay of ${row.employeeName}.`,
      ),
    );
  }

  /**
   * Closing the chooser without a choice leaves the columns alone. A choice of no codes at all is
   * still a set, so it is passed on.
   */
  protected async chooseCodes(): Promise<void> {
    const chosen = await this.dialog.open<ReadonlySet<string>>(CodeChooser, {
      size: 'lg',
      inputs: { title: 'Add Deduction Codes', codes: this.deductionCodes },
    }).result;
    if (chosen) this.timesheetColumns.showDeductions(chosen);
  }
}
