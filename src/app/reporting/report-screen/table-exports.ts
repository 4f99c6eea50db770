import { Component, computed, inject, input } from '@angular/core';
import { SAY } from '../../core/ui/words';
import { PrintingReportService } from '../export/printing-report-service';
import type { DownloadOption, PdfReport } from '../export/report';
import { ExportBar } from './export-bar';

export interface TableExport extends Omit<PdfReport, 'print'> {
  /** Where spreadsheets go by another name. */
  sheetTitle?: string;
}

/**
 * PRINT and the download menu for one table of a screen that is no report.
 *
 * ```html
 * <app-table-exports [table]="{ title: 'Benefits Summary', rows: plans(), columns }" />
 * ```
 */
@Component({
  selector: 'app-table-exports',
  imports: [ExportBar],
  template: `
    <app-export-bar
      [rowCount]="table()?.rows?.length"
      (printed)="writePdf(true)"
      (downloaded)="onDownload($event)"
    />
  `,
})
export class TableExports {
  /** Absent until there are rows; then nothing can be pressed. */
  readonly table = input.required<TableExport | undefined>();

  private readonly printingReportService = inject(PrintingReportService);
  private readonly say = inject(SAY);
  /** In the language of the page. */
  private readonly worded = computed(() => {
    const { title, sheetTitle, columns, ...table } = this.table()!;
    return {
      ...table,
      title: this.say(title),
      sheetTitle: sheetTitle && this.say(sheetTitle),
      columns: columns.map((column) => ({ ...column, title: this.say(column.title) })),
    };
  });
  /** Titles that stand on several lines in a PDF stand on one in a spreadsheet. */
  private readonly sheetColumns = computed(() =>
    this.worded().columns.map((column) => ({
      ...column,
      title: column.title.replace(/\s+/g, ' ').trim(),
    })),
  );

  protected writePdf(print: boolean): void {
    this.printingReportService.printOrDownloadPDF({ ...this.worded(), print });
  }

  protected onDownload(format: DownloadOption): void {
    if (format.bookType === 'pdf') {
      this.writePdf(false);
      return;
    }
    const { rows, title, sheetTitle = title, ...settings } = this.worded();
    const data = this.printingReportService.updateDataProvider(rows, this.sheetColumns());
    this.printingReportService.onDownload({ ...settings, title: sheetTitle, format, data });
  }
}
