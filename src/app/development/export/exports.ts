import { Component, inject, signal } from '@angular/core';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import type { PdfOptions, SheetFormat } from '../../reporting/export/report';
import { sampleColumns as columns, sampleRows, sampleSections as sections } from './sample-report';

const formats: SheetFormat[] = [
  { bookType: 'xlsx', extension: '.xlsx' },
  { bookType: 'biff8', extension: '.xls' },
  { bookType: 'csv', extension: '.csv' },
];

@Component({
  selector: 'app-exports',
  template: `
    <h1>Exports</h1>
    <div class="d-flex flex-wrap gap-2 align-items-end my-3">
      <div class="me-3">
        <label class="form-label" for="rows">Rows</label>
        <select id="rows" class="form-select" #count (change)="rowCount.set(+count.value)">
          @for (option of [30, 300, 5000, 20000]; track option) {
            <option [value]="option">{{ option }}</option>
          }
        </select>
      </div>
      @for (format of formats; track format.extension) {
        <button type="button" class="btn btn-outline-primary" (click)="download(format)">
          Save {{ format.extension }}
        </button>
      }
    </div>
    <div class="row g-4">
      <div class="col-lg-5 col-xl-4">
        <ul class="list-group">
          @for (layout of layouts; track layout.title) {
            <li class="list-group-item d-flex align-items-center gap-2">
              <span class="me-auto">{{ layout.title }}</span>
              @for (output of outputs; track output.name) {
                <button
                  type="button"
                  class="btn btn-sm btn-outline-primary"
                  [attr.aria-label]="output.name + ' ' + layout.title"
                  (click)="layout.write({ title: layout.title, print: output.print, filterText })"
                >
                  {{ output.name }}
                </button>
              }
            </li>
          }
        </ul>
      </div>
      <div class="col-lg-7 col-xl-8">
        <div class="card card-body table-responsive" id="contentToRender">
          <h2>Gross To Net</h2>
          <table class="table mb-0">
            <thead>
              <tr>
                @for (column of columns; track column.dataKey) {
                  <th [class.text-end]="column.valueType">{{ column.title }}</th>
                }
              </tr>
            </thead>
            <tbody>
              @for (row of shownRows; track $index) {
                <tr [style.--bs-table-bg]="row['rowBackgroupColor'] && 'var(--bs-secondary-bg)'">
                  @for (column of columns; track column.dataKey) {
                    <td [class.text-end]="column.valueType">{{ row[column.dataKey] }}</td>
                  }
                </tr>
              }
            </tbody>
          </table>
        </div>
      </div>
    </div>
  `,
})
export class Exports {
  private readonly printingReportService = inject(PrintingReportService);

  protected readonly rowCount = signal(30);
  protected readonly formats = formats;
  protected readonly outputs = [
    { name: 'Print', print: true },
    { name: 'Save', print: false },
  ];
  protected readonly columns = columns.filter((column) => !column.hideColumn);
  protected readonly shownRows = sampleRows(30);
  protected readonly filterText = 'Batch : 1042\nPeriod : 12/01/2026 - 12/14/2026\n';

  protected readonly layouts: { title: string; write: (options: PdfOptions) => unknown }[] = [
    {
      title: 'One table',
      write: (options) =>
        this.printingReportService.printOrDownloadPDF({
          ...options,
          filterLineCount: 2,
          footnote: 'Amounts include retroactive pay.',
          rows: this.rows(),
          columns,
        }),
    },
    {
      title: 'A page for each subtotal',
      write: (options) =>
        this.printingReportService.printOrDownloadPDFMultiplePageBreak({
          ...options,
          filterLineCount: 2,
          pageBreaks: ['Department'],
          rows: this.rows(),
          columns,
        }),
    },
    {
      title: 'Lists',
      write: (options) =>
        this.printingReportService.printOrDownloadPDFMultiDataProvider({
          ...options,
          filterLineCount: 2,
          sections,
        }),
    },
    {
      title: 'Sections',
      write: (options) =>
        this.printingReportService.printOrDownloadPDFMultiTable({
          ...options,
          filterLineCount: 2,
          sections,
        }),
    },
    {
      title: 'Manual Check',
      write: (options) =>
        this.printingReportService.printManualCheckPDF({
          ...options,
          filterLineCount: 1,
          tables: sections.map(({ name, ...table }) => ({ caption: name, ...table })),
        }),
    },
    {
      title: 'Picture of the table',
      write: (options) =>
        this.printingReportService.printAsMultiImage({ ...options, elementId: 'contentToRender' }),
    },
  ];

  protected download(format: SheetFormat) {
    const data = this.printingReportService.updateDataProvider(this.rows(), columns);
    const { filterText } = this;
    this.printingReportService.onDownload({
      format,
      title: 'Gross To Net',
      data,
      filterText,
      filterLineCount: 2,
    });
  }

  private rows() {
    return sampleRows(this.rowCount());
  }
}
