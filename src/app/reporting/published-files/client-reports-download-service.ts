/*
 * Wraps the back office endpoints for published files: listing, fetching and deleting them,
 * fetching several as a ZIP, and a separate pair for benefit cost sheets. The methods hold no
 * state and hand back what BackOffice returns, so callers deal with messages and failures
 * themselves. Bytes arrive as arrays of numbers and have to be turned into a Blob before saving.
 */
import { inject, Service } from '@angular/core';
import { BackOffice, type ReplyMessages } from '../../core/back-office/back-office';

/**
 * Serves twice: its shape is the type PublishedFile, and ReportsTelvaro passes it to allFilled as
 * the pattern for listed files. A field added here therefore changes both.
 */
export const noFile = {
  id: '',
  name: '',
  /** "MM/DD/YYYY" */
  runDate: '',
};
export type PublishedFile = typeof noFile;

interface FileContent extends ReplyMessages {
  id: string;
  name: string;
  /** Bytes, some of them as negative numbers. */
  data: number[];
}

interface FileRequest {
  clientId: string | null;
  reportId: string;
}

interface ZipRequest {
  clientId: string | null;
  reportRefs: string[];
  reqBenCostSheets?: boolean;
}

/** Report files that the provider published for a client. */
@Service()
export class ClientReportsDownloadService {
  private readonly backOffice = inject(BackOffice);

  getReports(request: { clientId: string | null; startDate: string; endDate: string }) {
    return this.backOffice.query<PublishedFile[]>('clientReportsDownloadGetReports', request);
  }

  getReport({ clientId, reportId }: FileRequest) {
    return this.backOffice.query<FileContent>('clientReportsDownloadGetReport', {
      clientId,
      reportId,
    });
  }

  deleteReport({ clientId, reportId }: FileRequest) {
    return this.backOffice.query<{ successMsg: string } & ReplyMessages>(
      'clientReportsDownloadDeleteReport',
      { clientId, reportId },
    );
  }

  /** A ZIP of several files; here an error is an object, not a text. */
  getReportsDownloadZip(request: ZipRequest) {
    // Unlike the query calls, this one wraps its argument in dataIn itself and gets the reply
    // inside d, so the caller has to unwrap it with bodyOf.
    return this.backOffice.plain<{ d: { errors: { description: string }[]; content: number[] } }>(
      'clientReportsDownloadGetReportsZip',
      { dataIn: request },
    );
  }

  getClientBenCostSheetsReports(request: { clientId: string | null }) {
    return this.backOffice.query<PublishedFile[]>(
      'clientBenReportDownloadsGetCostSheetsReports',
      request,
    );
  }

  getClientBenCostSheetReportData({ clientId, reportId }: FileRequest) {
    return this.backOffice.query<FileContent>('clientBenReportDownloadsGetCostSheetsReportData', {
      clientId,
      reportId,
    });
  }
}
