import { TestBed } from '@angular/core/testing';
import { PrintingReportService } from '../../../reporting/export/printing-report-service';
import { ImportReports } from './import-reports';
import { ImportReview } from './import-review';

it('names every line of an unknown clock number in the exception report', async () => {
  const print = vi
    .spyOn(TestBed.inject(PrintingReportService), 'printOrDownloadTSImportErrorReportSingleGridPDF')
    .mockResolvedValue();
  const review = new ImportReview();
  review.takeExceptions({
    timeSheetImportStatus: [{ batchNumber: '7' }],
    employeeErrors: ['40', '7', '19'].map((lineNumber) => ({
      lineNumber,
      errorType: 'Employee',
      errorMessage: 'Clock # Not Found',
      importValue: '99001',
    })),
  });
  await TestBed.inject(ImportReports).writeExceptions(review, 'Exceptions', 'Exception', 'print');
  const rows = print.mock.calls[0][0].rows as { lineNumber: string }[];
  expect(rows.map(({ lineNumber }) => lineNumber)).toEqual(['', '40', '7', '19']);
});
