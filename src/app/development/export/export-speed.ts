import { Component, inject, signal } from '@angular/core';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import type { ReportColumn } from '../../reporting/export/report';

interface Measured {
  file: string;
  /** Milliseconds of the writing library alone, on the page. */
  library: number;
  /** Milliseconds of the export service, from the call to the saved file. */
  service: number;
  /** The longest time in milliseconds that the page did not answer meanwhile. */
  blocked: number;
}

const columns: ReportColumn[] = Array.from({ length: 20 }, (_, index) => ({
  title: `Column ${index + 1}`,
  dataKey: `value${index}`,
  ...(index % 2 && { valueType: 'amount', dataType: 'number' }),
}));

function sampleRows(count: number): Record<string, string>[] {
  return Array.from({ length: count }, (_, row) =>
    Object.fromEntries(
      columns.map(({ dataKey }, index) => [
        dataKey,
        index % 2 ? ((row * 37 + index * 1.25) % 5000).toFixed(2) : `Text ${(row * index) % 997}`,
      ]),
    ),
  );
}

/** The export service beside the libraries that it uses, with the same rows; `npm run bench` reads it. */
@Component({
  selector: 'app-export-speed',
  template: `
    <h1>Export speed</h1>
    <p>20,000 rows of 20 columns, in milliseconds.</p>
    <button type="button" class="btn btn-primary" [disabled]="measuring()" (click)="measure()">
      Measure
    </button>
    <table class="table bg-white w-auto mt-3" [attr.aria-busy]="measuring()">
      <thead>
        <tr>
          <th>File</th>
          <th class="text-end">Library alone</th>
          <th class="text-end">Export service</th>
          <th class="text-end">Ratio</th>
          <th class="text-end">Page blocked</th>
        </tr>
      </thead>
      <tbody>
        @for (each of measured(); track each.file) {
          <tr>
            <td>{{ each.file }}</td>
            <td class="text-end">{{ each.library.toFixed() }}</td>
            <td class="text-end">{{ each.service.toFixed() }}</td>
            <td class="text-end">{{ (each.service / each.library).toFixed(2) }}</td>
            <td class="text-end">{{ each.blocked.toFixed() }}</td>
          </tr>
        }
      </tbody>
    </table>
  `,
})
export class ExportSpeed {
  private readonly printingReportService = inject(PrintingReportService);

  protected readonly measuring = signal(false);
  protected readonly measured = signal<Measured[]>([]);

  protected async measure() {
    this.measuring.set(true);
    this.measured.set([]);
    const rows = sampleRows(20_000);
    const service = this.printingReportService;
    const sheet = (bookType: 'xlsx' | 'csv') => () =>
      service.onDownload({
        format: { bookType, extension: `.${bookType}` },
        title: 'Speed',
        data: service.updateDataProvider(rows, columns),
      });
    await this.compare('XLSX', () => writeBook(rows, 'xlsx'), sheet('xlsx'));
    await this.compare('CSV', () => writeBook(rows, 'csv'), sheet('csv'));
    await this.compare(
      'PDF',
      () => writePdf(rows),
      () =>
        service.printOrDownloadPDF({ title: 'Speed', print: false, rows, columns, fontSize: 6 }),
    );
    this.measuring.set(false);
  }

  private async compare(
    file: string,
    library: () => Promise<() => unknown>,
    service: () => Promise<void>,
  ) {
    const write = await library();
    const alone = await time(async () => write());
    const { blocked, stop } = watchPage();
    const whole = await time(service);
    stop();
    this.measured.update((all) => [
      ...all,
      { file, library: alone, service: whole, blocked: blocked() },
    ]);
  }
}

async function time(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

/** Notices how long the page takes to come back to a waiting task. */
function watchPage() {
  let last = performance.now();
  let longest = 0;
  const timer = setInterval(() => {
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
  });
  return { blocked: () => longest, stop: () => clearInterval(timer) };
}

async function writeBook(rows: object[], bookType: 'xlsx' | 'csv') {
  const { utils, write } = await import('@e965/xlsx');
  return () => {
    const book = utils.book_new();
    utils.book_append_sheet(book, utils.json_to_sheet(rows));
    return write(book, { type: 'array', bookType });
  };
}

async function writePdf(rows: Record<string, string>[]) {
  const [{ jsPDF }, { autoTable }] = await Promise.all([
    import('jspdf'),
    import('jspdf-autotable'),
  ]);
  return () => {
    const pdf = new jsPDF({ orientation: 'l', unit: 'pt', format: 'a4' });
    autoTable(pdf, {
      columns: columns.map(({ title, dataKey }) => ({ header: title, dataKey })),
      body: rows,
      styles: { fontSize: 6 },
    });
    return pdf.output('arraybuffer');
  };
}
