/*
 * Spies take the place of both export methods before anything is pressed, so their real code
 * doesn't run and the arguments can be read afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { PrintingReportService } from './app/reporting/export/printing-report-service';
import type { OpenReport } from './app/reporting/report-screen/test-report';

/** What an open report hands over to PRINT and to a spreadsheet. */
export async function exportsOf(report: OpenReport<unknown>) {
  const service = TestBed.inject(PrintingReportService);
  const pdf = vi.spyOn(service, 'printOrDownloadPDF').mockResolvedValue();
  const sheet = vi.spyOn(service, 'onDownload').mockResolvedValue();
  await report.press('PRINT');
  await report.press('Download XLSX');
  // Takes the first argument of the latest call; a press that reached no spy leaves `lastCall`
  // undefined, and this throws.
  return { pdf: pdf.mock.lastCall![0], sheet: sheet.mock.lastCall![0] };
}
