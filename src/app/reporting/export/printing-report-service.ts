import { inject, Service } from '@angular/core';
import { OwnWindows } from '../../core/page/own-windows';
import { Helpers } from '../../core/phone/helpers';
import { Phone } from '../../core/phone/phone';
import { AuthService } from '../../core/session/auth-service';
import { SAY } from '../../core/ui/words';
import { writeInBackground } from './background';
import { captureSlices } from './capture';
import { ExportProgress } from './export-progress';
import { reportHeading, type Heading, type HeadingOptions } from './heading';
import type { PdfDocument } from './pdf-document';
import {
  caseLayout,
  checkJournalLayout,
  importErrorLayout,
  importErrorsLayout,
  listsLayout,
  manualCheckLayout,
  pageBreakLayout,
  payrollAllocationLayout,
  pppLayout,
  quickSummaryLayout,
  sectionsLayout,
  tableLayout,
} from './pdf-layouts';
import { openPreview, printPreview } from './preview';
import type {
  CellsReport,
  PdfCaptionedReport,
  PdfCaseReport,
  PdfImportErrorReport,
  PdfOptions,
  PdfPageBreakReport,
  PdfQuickSummary,
  PdfReport,
  PdfSectionsReport,
  PictureReport,
  PreSessionReport,
  ReportColumn,
  ReportRows,
  ReportSection,
  SheetReport,
  SheetRows,
  SheetSectionsReport,
} from './report';
import {
  below,
  getOriginPoistion,
  refuseTooLarge,
  reportCells,
  sectionCells,
  sheetRows,
  sheetSection,
} from './sheet';
import type { FileJob } from './write-file';

/**
 * Turns the rows of any screen into a file: a PDF that is saved or opened for printing, a
 * spreadsheet, or a picture of a part of the page.
 *
 *     print() {
 *       this.printingReportService.printOrDownloadPDF({ title, rows, columns, print: true });
 *     }
 *     download(format: SheetFormat) {
 *       const data = this.printingReportService.updateDataProvider(rows, columns);
 *       this.printingReportService.onDownload({ format, title, data });
 *     }
 *
 * An operation shows by itself that it is under way or has failed; its promise ends with it.
 */
@Service()
export class PrintingReportService {
  private readonly authService = inject(AuthService);
  private readonly helpers = inject(Helpers);
  private readonly ownWindows = inject(OwnWindows);
  private readonly phone = inject(Phone);
  private readonly progress = inject(ExportProgress);
  private readonly say = inject(SAY);

  printOrDownloadPDF(report: PdfReport): Promise<void> {
    return this.pdf(report, tableLayout);
  }

  /** Several lists, each directly below the one before. */
  printOrDownloadPDFMultiDataProvider(report: PdfSectionsReport): Promise<void> {
    return this.pdf(report, listsLayout);
  }

  /** A captioned table for each section; all fields of its rows are printed. */
  printOrDownloadPDFMultiTable(report: PdfSectionsReport): Promise<void> {
    return this.pdf(report, sectionsLayout);
  }

  /** A new page after each subtotal of the chosen sorts. */
  printOrDownloadPDFMultiplePageBreak(report: PdfPageBreakReport): Promise<void> {
    return this.pdf(report, pageBreakLayout);
  }

  printOrDownloadPayrollAllocationPDFMultiplePageBreak(report: PdfPageBreakReport): Promise<void> {
    return this.pdf(report, payrollAllocationLayout);
  }

  printOrDownloadCheckJournalPDFMultiplePageBreak(report: PdfPageBreakReport): Promise<void> {
    return this.pdf(report, checkJournalLayout);
  }

  printOrDownloadQuickSummaryPDF(report: PdfQuickSummary): Promise<void> {
    return this.pdf(report, quickSummaryLayout);
  }

  printManualCheckPDF(report: PdfCaptionedReport): Promise<void> {
    return this.pdf(report, manualCheckLayout);
  }

  printOrDownloadTSImportErrorReportPDF(report: PdfCaptionedReport): Promise<void> {
    return this.pdf(report, importErrorsLayout);
  }

  printOrDownloadTSImportErrorReportSingleGridPDF(report: PdfImportErrorReport): Promise<void> {
    return this.pdf(report, importErrorLayout);
  }

  printOrDownloadPPPReport_PDF(report: PdfReport): Promise<void> {
    return this.pdf(report, pppLayout);
  }

  /** Shows and saves nothing: the caller attaches the file to the support case. */
  printGSWCaseCreationPDF(report: PdfCaseReport): Promise<Blob> {
    return this.casePdf(report);
  }

  printShareEmployeeCaseCreationPDF(report: PdfCaseReport): Promise<Blob> {
    return this.casePdf(report);
  }

  printAsImage(report: PictureReport): Promise<void> {
    return this.picture(report, 1900);
  }

  printAsMultiImage(report: PictureReport): Promise<void> {
    return this.picture(report, 1660);
  }

  /** The shown columns' values, in their order, for `onDownload`. */
  updateDataProvider(rows: ReportRows, columns: readonly ReportColumn[]): SheetRows {
    return sheetRows(rows, columns);
  }

  /** The sections for `onDownloadMulti`, with all their columns. */
  updateMultiDataProvider(sections: readonly ReportSection[]): SheetRows[] {
    return sections.map(sheetSection);
  }

  onDownload(report: SheetReport): Promise<void> {
    return this.headed(report, (heading) => {
      const cells = reportCells(heading, report);
      return this.saveAsExcelFile({ ...report, cells, formats: report.data.formats });
    });
  }

  onDownloadMulti(report: SheetSectionsReport): Promise<void> {
    return this.headed(report, (heading) => {
      const cells = sectionCells(heading, report);
      return this.saveAsExcelFile({ ...report, cells, formats: report.sections[0]?.formats });
    });
  }

  /** The caller's own rows take the place of the heading. */
  onDownloadPreSession({ data, headerRows = [], ...options }: PreSessionReport): Promise<void> {
    return this.headed(options, (heading) => {
      const cells = below(headerRows, getOriginPoistion(heading), data);
      return this.saveAsExcelFile({ ...options, cells });
    });
  }

  /** Saves any cells as a file of one worksheet, for screens whose files have no heading. */
  saveAsExcelFile({
    title,
    format,
    cells,
    formats,
    columnWidths,
    isForPrograms,
  }: CellsReport): Promise<void> {
    const { bookType, extension } = format;
    return this.progress.follow(title, async () => {
      refuseTooLarge(cells, bookType);
      const file = await writeInBackground({
        sheet: { cells, bookType, formats, columnWidths, isForPrograms },
      });
      await this.helpers.saveFile(`${title}_export_${Date.now()}${extension}`, new Blob([file]));
    });
  }

  private pdf<Report extends PdfOptions>(
    report: Report,
    layout: (report: Report, heading: Heading) => PdfDocument,
  ): Promise<void> {
    return this.headed(report, (heading) =>
      this.showOrSave(report, async () => ({ pdf: layout(report, heading) })),
    );
  }

  private async casePdf(report: PdfCaseReport): Promise<Blob> {
    const pdf = caseLayout(report, this.heading(report));
    return pdfFile(await writeInBackground({ pdf }));
  }

  private picture(report: PictureReport, usualWidth: number): Promise<void> {
    return this.headed(report, (heading) =>
      this.showOrSave(report, async () => {
        const { caption, elementId } = report;
        const width = report.width || usualWidth;
        const slices = await captureSlices(elementId, width, heading, caption ? 55 : 50);
        return { picture: { heading, caption, slices } };
      }),
    );
  }

  private showOrSave(
    { title, print }: Pick<PdfOptions, 'title' | 'print'>,
    describe: () => Promise<FileJob>,
  ): Promise<void> {
    // The phone has no second window: there the saved file opens, and can be printed.
    const preview = print && !this.phone.isNative ? openPreview(this.ownWindows, this.say) : null;
    return this.progress.follow(title, async () => {
      try {
        const file = pdfFile(await writeInBackground(await describe()));
        if (preview) printPreview(this.ownWindows, preview, file, this.say);
        else await this.helpers.saveFile(`${title}-${Date.now()}-report.pdf`, file);
      } catch (error) {
        preview?.close();
        throw error;
      }
    });
  }

  /** Another tab may have changed the company: its name belongs to other rows. */
  private async headed(
    report: HeadingOptions,
    write: (heading: Heading) => Promise<void>,
  ): Promise<void> {
    if (!this.authService.askToReload()) await write(this.heading(report));
  }

  private heading(report: HeadingOptions): Heading {
    return reportHeading(this.authService, this.say, report);
  }
}

function pdfFile(file: ArrayBuffer): Blob {
  return new Blob([file], { type: 'application/pdf' });
}
