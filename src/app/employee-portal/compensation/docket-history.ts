/*
 * Lists the payments made for one docket in a searchable grid and prints the same rows as a PDF.
 * The payment records come in as an input and go through rowOf, and both the grid and print() read
 * the resulting rows. One column list serves both as well: gridColumn adapts it for the screen,
 * while the print call takes it as it stands. The docket itself plays no part in the grid; it
 * supplies the lines above the printed table.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { I18 } from '../../core/i18n/i18';
import { readMoney } from '../../core/money/money';
import { SvSessionService } from '../../core/session/sv-session-service';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { joined } from '../../core/ui/text/texts';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { ExportBar } from '../../reporting/report-screen/export-bar';
import { gridColumn, type ScreenColumn } from '../../reporting/report-screen/report';
import type { Docket, DocketPayment } from './garnishments-docket-report-service';

/**
 * Follows whatever rowOf returns, so the shape of a row is declared in one place.
 */
type Row = ReturnType<typeof rowOf>;

/** What was withheld for a docket and paid to the payee. */
@Component({
  selector: 'app-compensation-garnishments-docket-history',
  imports: [DataGrid, ExportBar],
  template: `
    <app-data-grid
      search
      cards="narrow"
      [label]="texts().tab_his"
      [emptyText]="texts().TabHistory.txt_none"
      [rows]="rows()"
      [columns]="gridColumns()"
    >
      @if (canPrint) {
        <app-export-bar gridTools formats="print" [rowCount]="rows().length" (printed)="print()" />
      }
    </app-data-grid>
  `,
})
export class DocketHistory {
  readonly selectedDocket = input.required<Docket>();
  readonly historyData = input.required<readonly Sparse<DocketPayment>[]>();

  private readonly printingReportService = inject(PrintingReportService);
  protected readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_garnishment;
  /**
   * Read once when the component is created, so the print bar does not come or go while it is
   * open.
   */
  protected readonly canPrint = !inject(SvSessionService).isMobileOrTablet();

  protected readonly rows = computed(() => this.historyData().map(rowOf));
  /**
   * Each dataKey names a key that rowOf returns. The texts signal is read inside, so the captions
   * follow a change of texts.
   */
  private readonly columns = computed((): ScreenColumn<Row>[] => {
    const texts = this.texts().TabHistory;
    return [
      { title: texts.txt_vchr_num, dataKey: 'voucher_number' },
      { title: texts.txt_vchr_dt, dataKey: 'voucher_date' },
      { title: texts.txt_amt_due, dataKey: 'amount_due', valueType: 'amount' },
      { title: texts.txt_paid_on, dataKey: 'paid_on' },
      { title: texts.txt_paid_chk, dataKey: 'paid_check' },
      { title: texts.txt_chk_amt, dataKey: 'check_amount', valueType: 'amount' },
    ];
  });
  protected readonly gridColumns = computed(() => this.columns().map(gridColumn));

  /**
   * The filterText holds two lines, matching filterLineCount: the employee's name and ID, then the
   * docket number. A line added to the text has to be counted there too.
   */
  protected print(): void {
    const { TabHistory, TabReport } = this.texts();
    const { employeeName, employeeId, docket } = this.selectedDocket();
    this.printingReportService.printOrDownloadPDF({
      title: TabHistory.txt_print_fl_name,
      print: true,
      rows: this.rows(),
      columns: this.columns(),
      fontSize: 8,
      filterLineCount: 2,
      filterText: `${joined(' - ', employeeName, employeeId)}\n${TabReport.txt_doc_num}: ${docket}\n`,
    });
  }
}

/**
 * Both amounts go through readMoney because their columns have the value type 'amount'. The other
 * fields, dates included, pass through unchanged.
 */
function rowOf(payment: Sparse<DocketPayment>) {
  return {
    voucher_number: payment.voucherNumber,
    voucher_date: payment.voucherDate,
    amount_due: readMoney(payment.voucherDue),
    paid_on: payment.checkDate,
    paid_check: payment.checkNumber,
    check_amount: readMoney(payment.checkAmount),
  };
}
