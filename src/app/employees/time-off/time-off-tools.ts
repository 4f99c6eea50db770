/*
 * Offers the exports of an employee's time-off balances and a button for the entries behind them.
 * Printing and saving as PDF share writePdf, which lays out one table for each description. Other
 * formats go through onDownload as a single list, where a column for the description does the work
 * of the table names. The parent supplies the rows and columns; the dialog gets just the
 * employee's ID and loads its own data.
 */
import { Component, inject, input } from '@angular/core';
import { Dialog } from '../../core/ui/dialog/dialog';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import type { BookType, DownloadOption } from '../../reporting/export/report';
import { ExportBar } from '../../reporting/report-screen/export-bar';
import type { ScreenColumn } from '../../reporting/report-screen/report';
import { TimeOffDetails } from './time-off-details';
import { tablesOf, type Register } from './time-off-tables';

/** Prints and saves an employee's balances, and opens the entries behind them. */
@Component({
  selector: 'app-time-off-tools',
  imports: [ExportBar],
  template: `
    <app-export-bar
      [rowCount]="rows()?.length"
      (printed)="writePdf(true)"
      (downloaded)="onDownload($event)"
    />
    <button type="button" class="btn btn-sm btn-outline-primary" (click)="openDetails()">
      VIEW DETAILS
    </button>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      justify-content: end;
      gap: 0.5rem;
    }
  `,
})
export class TimeOffTools<Row extends Register> {
  readonly employeeId = input.required<string>();
  /** Absent until they have arrived. The PDF prints their fields in the order in which they stand. */
  readonly rows = input.required<readonly Row[] | undefined>();
  readonly columns = input.required<readonly ScreenColumn<Row>[]>();
  readonly sheets = input.required<{ title: string; xls: BookType }>();

  private readonly printingReportService = inject(PrintingReportService);
  private readonly dialog = inject(Dialog);

  /**
   * The ID is read at the click and passed on as a plain text. The key must match the name of the
   * input in TimeOffDetails.
   */
  protected openDetails(): void {
    this.dialog.open(TimeOffDetails, {
      size: 'xl',
      inputs: { selectedEmployeeId: this.employeeId() },
    });
  }

  /** A table for each description: kinds that read alike share one. */
  protected writePdf(print: boolean): void {
    // Needs rows that have arrived, since tablesOf maps over them at once. `print` tells printing
    // (true) from saving (false).
    this.printingReportService.printOrDownloadPDFMultiTable({
      title: 'Time Off',
      print,
      fontSize: 6,
      sections: tablesOf(this.rows()!, 'ptoDescription', this.columns()),
    });
  }

  protected onDownload(format: DownloadOption): void {
    // A PDF consists of several tables, so it leaves here, before the rows are prepared as one
    // list.
    if (format.bookType === 'pdf') {
      this.writePdf(false);
      return;
    }
    // Only 'biff8' is exchanged for the parent's `xls`; another book type passes unchanged. The
    // exchange is made on a copy, so the option that came with the event isn't altered.
    const { title, xls } = this.sheets();
    this.printingReportService.onDownload({
      title,
      format: format.bookType === 'biff8' ? { ...format, bookType: xls } : format,
      data: this.printingReportService.updateDataProvider(this.rows()!, [
        { title: 'PTO Description', dataKey: 'ptoDescription' },
        ...this.columns(),
      ]),
    });
  }
}
