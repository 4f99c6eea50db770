import { inject, Service } from '@angular/core';
import { AuthService } from '../../../core/session/auth-service';
import { PrintingReportService } from '../../../reporting/export/printing-report-service';
import type {
  CaptionedTable,
  DownloadOption,
  ReportColumn,
  SheetFormat,
} from '../../../reporting/export/report';
import type { ImportExceptionLine } from '../import-replies';
import { byType } from './import-exceptions';
import type { ImportReview } from './import-review';

export type ReportFormat = DownloadOption | 'print';

/** Exceptions and reviews of an import, printed or as a file. */
@Service()
export class ImportReports {
  private readonly printingReportService = inject(PrintingReportService);
  private readonly authService = inject(AuthService);

  writeReview(review: ImportReview, title: string, format: ReportFormat): Promise<void> {
    const rows = review.lines();
    const columns: ReportColumn[] = [
      { title: 'Employee', dataKey: 'employee' },
      { title: 'Name', dataKey: 'employeeName' },
      { title: 'Pay Code', dataKey: 'payCode' },
      { title: 'HRS-UNITS', dataKey: 'hoursUnits', valueType: 'number' },
      { title: 'HRS-WRKD', dataKey: 'hoursWorked', valueType: 'number' },
      {
        title: 'Pay Rate',
        dataKey: 'payRate',
        valueType: 'rate',
        hideColumn: !this.authService.getShowPayRate(),
      },
      { title: 'Date', dataKey: 'chargeDate' },
      { title: 'Division', dataKey: 'division' },
      { title: 'Department', dataKey: 'department' },
    ];
    const heading = { title, filterText: headingOf(review), filterLineCount: 5 };
    if (format === 'print' || format.bookType === 'pdf') {
      const print = format === 'print';
      return this.printingReportService.printOrDownloadPDF({ ...heading, print, rows, columns });
    }
    const data = this.printingReportService.updateDataProvider(rows, columns);
    return this.printingReportService.onDownload({ ...heading, format, data });
  }

  /** `word` is what the columns call an exception. */
  async writeExceptions(
    review: ImportReview,
    title: string,
    word: string,
    format: ReportFormat,
  ): Promise<void> {
    const tables = exceptionTables(review, word);
    if (!tables.length) return;
    if (format !== 'print' && format.bookType !== 'pdf') {
      return this.downloadExceptions(review, title, tables, format);
    }
    const options = { title, print: format === 'print', filterText: headingOf(review) };
    return tables.length > 1
      ? this.printingReportService.printOrDownloadTSImportErrorReportPDF({
          ...options,
          filterLineCount: 5,
          tables,
        })
      : this.printingReportService.printOrDownloadTSImportErrorReportSingleGridPDF({
          ...options,
          filterLineCount: 7,
          ...tables[0],
        });
  }

  /** One sheet: the employees follow under headings of their own. */
  private downloadExceptions(
    review: ImportReview,
    title: string,
    [first, second]: ExceptionTable[],
    format: SheetFormat,
  ): Promise<void> {
    const employees = second?.rows.map((row) => ({
      ...row,
      impactedEmployees: row.lineNumber && Number(row.lineNumber),
    }));
    const rows = [...first.rows, ...(employees ? [...employeeHeadings, ...employees] : [])];
    return this.printingReportService.onDownload({
      title,
      format,
      data: this.printingReportService.updateDataProvider(rows, first.columns),
      filterText: `${headingOf(review)} \n\n\n\n${first.caption}\n`,
      filterLineCount: 7,
      columnWidths: Array.from({ length: 4 }, () => ({ wch: 20 })),
    });
  }
}

interface ExceptionTable extends CaptionedTable {
  rows: readonly ExceptionRow[];
}

interface ExceptionRow extends Pick<
  ImportExceptionLine,
  'employeeName' | 'lineNumber' | 'errorMessage' | 'importValue'
> {
  /** The export shades groups. */
  rowType?: 'GROUP-HEADER';
  impactedEmployees?: number | '';
}

const employeeHeadings = [
  {},
  {},
  { employeeName: 'Employees' },
  {},
  {
    employeeName: 'EXCEPTION TYPE',
    impactedEmployees: 'LINE NUMBER',
    errorMessage: 'EXCEPTION MESSAGE',
    importValue: 'IMPORT VALUE',
  },
];

function headingOf(review: ImportReview): string {
  const { importDefinition, recordCount, errorCount } = review.status()!;
  return [
    `Batch Number: ${review.batchNumbers()}`,
    `Current Import Layout: ${importDefinition}`,
    `Total Records without Exceptions: ${recordCount}`,
    `Total Records with Exceptions: ${errorCount}`,
    `Total Records: ${review.recordCount()}`,
  ]
    .map((line) => `${line} \n`)
    .join('');
}

function exceptionTables(review: ImportReview, word: string): ExceptionTable[] {
  const columns = (second: ReportColumn): ReportColumn[] => [
    { title: `${word} Type`, dataKey: 'employeeName' },
    second,
    { title: `${word} Message`, dataKey: 'errorMessage' },
    { title: 'Import Value', dataKey: 'importValue' },
  ];
  return [
    {
      caption: 'Client Codes',
      columns: columns({ title: 'Impacted Employees', dataKey: 'impactedEmployees' }),
      rows: review
        .clientCodes()
        .flatMap(({ key, lines }) => [groupRow(key, lines.length), ...lines]),
    },
    {
      caption: 'Employees',
      columns: columns({ title: 'Line Number', dataKey: 'lineNumber' }),
      rows: byType(review.employees()).flatMap(([type, exceptions]) => [
        groupRow(type),
        ...exceptions.flatMap(({ lines }) => lines),
      ]),
    },
  ].filter(({ rows }) => rows.length);
}

function groupRow(employeeName: string, impactedEmployees: number | '' = ''): ExceptionRow {
  const empty = { lineNumber: '', errorMessage: '', importValue: '' };
  return { rowType: 'GROUP-HEADER', employeeName, impactedEmployees, ...empty };
}
