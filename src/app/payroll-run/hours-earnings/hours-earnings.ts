/*
 * Shows the roster with one editable column per pay code in use and turns what is typed, or chosen
 * in dialogs, into edits of the sheet. The sheet owns the rows and says which are locked; the
 * column service owns the pay codes and which of them are shown. Each edit is a function from row
 * to row, handed over with the row's id, so it is applied to the sheet's row and not to the copy
 * on screen. Columns are computed again when the codes, the roster or the opened rows change.
 */
import { Component, computed, inject } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import type { Saved } from '../../core/back-office/save';
import type { GridColumn, GridEdit } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell, GridDetail } from '../../core/ui/data-grid/templates';
import { Dialog } from '../../core/ui/dialog/dialog';
import { AutoFillButton } from '../auto-fill/auto-fill';
import { OneTimeDeductions } from '../deductions/one-time-deductions';
import { withValue } from '../run-state/job-cost-lines';
import { decimalsOf, type TimesheetRow } from '../run-state/timesheet';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import type { RowChange } from '../sheet/roster-edits';
import { editRows } from '../sheet/roster-sheet';
import { CodeChooser } from '../steps/code-chooser';
import { SheetTools } from '../steps/sheet-tools';
import { JobCostEditor } from './job-cost-editor';

/** Step 1: hours and amounts of each pay code for every employee of the roster. */
@Component({
  selector: 'app-payroll-hours-earnings',
  imports: [
    AutoFillButton,
    DataGrid,
    GridCell,
    GridDetail,
    JobCostEditor,
    NgbDropdownModule,
    SheetTools,
  ],
  templateUrl: './hours-earnings.html',
})
export class HoursEarnings {
  private readonly timesheetColumns = inject(TimesheetColumns);
  private readonly dialog = inject(Dialog);
  protected readonly sheet = editRows();

  protected readonly pageSizes = [10, 20, 50, 100, Infinity];
  /**
   * `filter` returns a new array, so the sort that follows, which works in place, leaves the order
   * of the service's own list alone. Only codes of type 'Fixed' accept a minus sign.
   */
  protected readonly columns = computed<GridColumn<TimesheetRow>[]>(() => {
    const { payRateShow } = this.sheet.roster();
    // A set, because `locked` looks a row up for cell after cell.
    const opened = new Set(this.sheet.opened().map(({ id }) => id));
    // Gives a sentence when the cell is closed to typing and false when it is open. An opened row
    // is tested first, so its message points to the lines on view and not to the menu that opens
    // them.
    const locked = (row: TimesheetRow) =>
      opened.has(row.id)
        ? 'These hours are entered in the lines below the row.'
        : this.sheet.isLocked(row) &&
          'These hours are entered line by line: see "View/Edit Employee Details" below "ACTIONS".';
    return [
      { field: 'employeeName', caption: 'Employee', width: 200, pinned: true, link: true },
      ...this.timesheetColumns
        .payCodes()
        .filter(({ isDefault }) => isDefault)
        .sort((a, b) => a.userPayCodePriority - b.userPayCodePriority)
        .map((payCode): GridColumn<TimesheetRow> => ({
          field: payCode.columnMapping,
          caption: payCode.name,
          width: 100,
          edit: 'number',
          takesMinus: payCode.type === 'Fixed',
          decimals: decimalsOf(payCode),
          locked,
          total: true,
        })),
      {
        field: 'rate',
        caption: 'Rate',
        format: 'currency',
        width: 84,
        visible: !!payRateShow,
      },
      { id: 'actions', caption: '', width: 90 },
      { field: 'hours', caption: 'Hours', format: 'fixedPoint', width: 82 },
      { field: 'units', caption: 'Units', format: 'fixedPoint', width: 86 },
      { field: 'dollarAmounts', caption: 'Amounts', format: 'fixedPoint', width: 110 },
    ];
  });

  /**
   * Takes one edited cell, with the column named by the `columnMapping` of its pay code.
   */
  protected take({ row, seen, column, value }: GridEdit<TimesheetRow>): void {
    // Read once, so the pay code and the calculation come from the same set of rules.
    const rules = this.sheet.rules();
    const payCode = rules.payCodes.find(({ columnMapping }) => columnMapping === column)!;
    // The inner `row` is the sheet's current one. An empty string becomes 0 here.
    this.sheet.edit(row.id, (row) => withValue(row, payCode, Number(value), rules), seen);
  }

  /**
   * The dialog closes with a function and not with a finished row. It is applied through the sheet
   * like a typed value, and the employee as shown when the dialog opened goes along as the third
   * argument, where `take` passes `seen`. Without a result nothing is edited.
   */
  protected async addDeductions(employee: TimesheetRow): Promise<void> {
    const change = await this.dialog.open<Saved<RowChange>>(OneTimeDeductions, {
      inputs: { employee, isManual: !!this.sheet.roster().isManual },
    }).result;
    if (change) this.sheet.edit(employee.id, change.data, employee);
  }

  protected async choosePayCodes(): Promise<void> {
    // The codes are handed over as the signal itself, so the chooser can follow a reset made while
    // it is open.
    const chosen = await this.dialog.open<ReadonlySet<string>>(CodeChooser, {
      size: 'xl',
      inputs: {
        title: 'Add Pay Codes',
        codes: this.timesheetColumns.payCodes,
        // Wrapped in a function so that `this` is still the component when the chooser calls it.
        reset: () => this.resetDefaults(),
      },
    }).result;
    // An empty set still counts as a choice; only closing without one is ignored.
    if (chosen) this.timesheetColumns.show(chosen);
  }

  /**
   * Runs while the chooser is open, so the defaults return even if it is then closed without a
   * choice. The view is saved after the reset, and not at all for a manual roster.
   */
  private resetDefaults(): void {
    this.timesheetColumns.resetDefaults();
    if (!this.sheet.roster().isManual) this.sheet.saveView();
  }
}
