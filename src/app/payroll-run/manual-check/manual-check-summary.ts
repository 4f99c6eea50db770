/*
 * Shows the figures of a calculated manual check as captioned grids and hands the same tables to
 * the PDF export. The rows come from the shared check state, and a computed builds both the screen
 * and the export data from them, so the two can't drift apart. Whether the user may see pay
 * decides which tables and columns are in it. Amounts arrive as texts and are turned into numbers
 * on the way.
 */
import { Component, computed, inject, input } from '@angular/core';
import { readMoney } from '../../core/money/money';
import { AuthService } from '../../core/session/auth-service';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { ExportBar } from '../../reporting/report-screen/export-bar';
import { gridColumn, type ScreenColumn } from '../../reporting/report-screen/report';
import { ManualCheckState } from '../run-state/manual-check-state';

/** The figures of a calculated manual check, on the screen and as a PDF. */
@Component({
  selector: 'app-payroll-run-manual-review-submit-summary',
  imports: [DataGrid, ExportBar],
  template: `
    <app-export-bar
      formats="pdf"
      [rowCount]="manualCheck.manualPayrollSummaryGrossPayRows().length"
      (printed)="requestedFunction('print')"
      (downloaded)="requestedFunction('download')"
    />
    <div class="tables">
      @for (table of tables(); track table.caption) {
        <section>
          <h2 class="h3">{{ table.caption }}</h2>
          <app-data-grid
            emptyText="No data"
            cards="narrow"
            [label]="table.caption"
            [rows]="table.rows"
            [columns]="table.gridColumns"
          />
        </section>
      }
    </div>
  `,
  styles: `
    .tables {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 28rem), 1fr));
      gap: 1.5rem 2rem;
      margin-top: 1rem;
    }

    section {
      min-width: 0;
    }
  `,
})
export class ManualCheckSummary {
  /**
   * Angular throws if a required input is read before it is set, so it is read only when an export
   * is asked for.
   */
  readonly tabTitle = input.required<string>();

  private readonly printingReportService = inject(PrintingReportService);
  /**
   * Read once per instance: a right that changes later takes effect only when the component is
   * created again.
   */
  private readonly showsPay = inject(AuthService).getShowPayRate();
  protected readonly manualCheck = inject(ManualCheckState);

  /**
   * Has to stand below showsPay, since fields are initialised in order. A column that spreads this
   * and needs another valueType must set it after the spread, as Effective Rate does with 'rate'.
   */
  private readonly pay = { valueType: 'number', hideColumn: !this.showsPay } as const;
  /**
   * Without the right to see pay, the Gross Pay table is left out, while Pay Code and Tax Code
   * stay with their pay columns marked hidden. The template tracks tables by caption, so captions
   * have to be unique.
   */
  protected readonly tables = computed(() => [
    ...(this.showsPay
      ? [
          table('Gross Pay', this.manualCheck.manualPayrollSummaryGrossPayRows(), [
            { title: 'Gross Pay', dataKey: 'grossPay', valueType: 'number' },
            { title: 'Taxes', dataKey: 'taxes', valueType: 'number' },
            { title: 'Deductions', dataKey: 'deductions', valueType: 'number' },
            { title: 'Net Pay', dataKey: 'netPay', valueType: 'number' },
          ]),
        ]
      : []),
    table('Pay Code', this.manualCheck.manualPayrollSummaryPayCodeRows(), [
      { title: 'Pay Code', dataKey: 'payCode' },
      { title: 'Hours/Units', dataKey: 'units', valueType: 'number' },
      { title: 'Effective Rate', dataKey: 'payRate', ...this.pay, valueType: 'rate' },
      { title: 'Pay Amount', dataKey: 'payAmonut', ...this.pay },
    ]),
    table('Deductions', this.manualCheck.deductionDataRows(), [
      { title: 'Deduction Code', dataKey: 'PayCode' },
      { title: 'Amount', dataKey: 'Amount', valueType: 'number' },
    ]),
    table('Tax Code', this.manualCheck.manualPayrollSummaryTaxCodeRows(), [
      { title: 'Tax Code', dataKey: 'taxCode' },
      { title: 'Description', dataKey: 'description' },
      { title: 'Taxable Amount', dataKey: 'taxableAmount', ...this.pay },
      { title: 'Amount Withheld', dataKey: 'amountWithheld', ...this.pay },
    ]),
  ]);

  protected requestedFunction(action: 'print' | 'download'): void {
    this.printingReportService.printManualCheckPDF({
      title: 'Manual Check',
      print: action === 'print',
      filterLineCount: 1,
      filterText: this.tabTitle(),
      tables: this.tables(),
    });
  }
}

/**
 * Any string is a valid key here, so the compiler doesn't catch a dataKey that differs from the
 * field name in the rows of the state.
 */
type Figures = Record<string, string | number | null>;

/** Numbers come as texts, with or without commas. */
function table(
  caption: string,
  rows: readonly object[],
  columns: readonly ScreenColumn<Figures>[],
) {
  // Any valueType counts, 'rate' as well as 'number'. Columns without one, such as Pay Code, keep
  // their text.
  const numbers = columns.filter(({ valueType }) => valueType).map(({ dataKey }) => dataKey);
  return {
    caption,
    columns,
    rows: rows.map((row) => {
      // A copy, because the loop below overwrites fields and the rows belong to the shared state.
      const figures: Figures = { ...row };
      for (const name of numbers) figures[name] = readMoney(figures[name]);
      return figures;
    }),
    gridColumns: columns.map(gridColumn),
  };
}
