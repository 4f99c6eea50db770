/*
 * Sends the requests of the timesheet import to the back office and hands back their replies as
 * observables. Most go through `envelope` and return its reply as it comes. The file reader and
 * the time vendor go through `plain`, and their replies are brought here into the form that
 * callers get. The service keeps no state of an import: callers pass the layout, the file or the
 * reference with each call.
 */
import { inject, Service } from '@angular/core';
import { catchError, map, of } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { filled } from '../../core/back-office/filled';
import { informationRefuses } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import type {
  ImportAnswer,
  ImportCorrections,
  ImportExceptionsReply,
  ImportReference,
  ImportReviewReply,
  NewImportLayout,
  SingleImport,
  SingleImportReply,
  VendorHours,
} from './import-replies';
import { encodeContent } from './timesheet-file';

/** The calls of the timesheet import. A layout is named by its code. */
@Service()
export class PayrollRunTimesheetImportService {
  private readonly backOffice = inject(BackOffice);
  /**
   * The client's ID is asked for at each call and not kept, so a later call follows a change of
   * client.
   */
  private readonly authService = inject(AuthService);

  tsImportPrecheckWarning(importFileLayout: string) {
    return this.backOffice.envelope<{ timeSheetPrecheckWarning: { precheckWarning: string }[] }>(
      'clientPayrollTSImportPreCheckWarning',
      { clientId: this.authService.getClientID(), importFileLayout },
    );
  }

  /** Makes comma-separated text of a file's content. A new layout has no code yet. */
  readFile(content: string, importFileLayout = '') {
    // A failed request doesn't reach the subscriber as an error. catchError stands before map, so
    // its substitute passes the same check as a real reply and comes out as success false with
    // 'Invalid Service Error'.
    return this.backOffice
      .plain<FileReply>('clientPayrollTimesheetImportFilereader', {
        clientId: this.authService.getClientID(),
        importFileLayout,
        importFile: encodeContent(content),
      })
      .pipe(
        catchError(() => of({ success: false, message: 'Invalid Service Error', data: null })),
        map((reply) => {
          // Data can be null, as in the substitute above, so noContent is given along for header
          // and content.
          const { header, content } = filled(reply?.data, noContent);
          // The header goes first, as the text's first line names the columns. The ↵ signs are
          // taken out before the check below, so a text of nothing else counts as empty.
          const text = (header + content).replaceAll('\u21B5', '');
          // Empty text is a failure even if the reply reports success. A reply that lacks
          // `success` passes as long as it has text, since only an explicit false refuses it.
          return text && reply?.success !== false
            ? { text }
            : { success: false, errorMessage: reply?.message };
        }),
      );
  }

  // --- The steps of an import -------------------------------------------------------------------

  getExceptions(importFileLayout: string, importFile: string) {
    // Unlike the precheck and the file reader, this request carries no client ID of its own.
    return this.backOffice.envelope<ImportExceptionsReply>('clientPayrollGetTimesheetImport', {
      importFileLayout,
      importFile,
    });
  }

  /** The first step of a vendor's hours. The vendor's own words come without an envelope. */
  getPayrollDataFromTimeVendor(hours: VendorHours) {
    // `hours` is spread last, so a field of the same name in it would replace the clientID. Errors
    // of the request reach the subscriber, as nothing catches them here.
    return this.backOffice
      .plain<{ JSONOUT: { responseBody: ImportExceptionsReply }; message: string }>(
        'timeAttendanceGetPayrollData',
        { clientID: this.authService.getClientID(), ...hours },
      )
      .pipe(
        map(({ JSONOUT, message }): ImportAnswer => {
          // A message wins over a body that came with it. With neither, the body is an empty
          // object, so callers can read its fields without a check for null.
          const responseBody = message ? { message } : (JSONOUT?.responseBody ?? {});
          return { JSONOUT: { responseBody } };
        }),
      );
  }

  correct(corrections: ImportCorrections) {
    return this.backOffice.envelope<ImportExceptionsReply>(
      'clientPayrollTimesheetImportErrorFix',
      corrections,
    );
  }

  getReview(reference: ImportReference) {
    return this.backOffice.envelope<ImportReviewReply>(
      'clientPayrollTimesheetImportReview',
      reference,
    );
  }

  submit(reference: ImportReference) {
    return this.backOffice.envelope('clientPayrollTimesheetImportSubmit', reference);
  }

  // --- Beside the steps -------------------------------------------------------------------------

  /** Imports what can be placed, and tells the rest. */
  postTimesheetImportData({
    importFileLayout,
    importFile,
    reloadFile,
    responseReload,
  }: SingleImport) {
    // The precheck is always skipped here; its warnings come from tsImportPrecheckWarning, a
    // request of its own.
    return this.backOffice.envelope<SingleImportReply>('clientPayrollTimesheetImport', {
      clientId: this.authService.getClientID(),
      importFileLayout,
      importFile,
      importPrecheckSkip: true,
      reloadFile,
      responseReload,
    });
  }

  postNewTimeSheetImportLayoutData(layout: NewImportLayout) {
    // Each reply passes through informationRefuses before the caller sees it, which no other call
    // here does.
    return this.backOffice
      .envelope<{
        timeSheetImportLayoutStatus: {
          importFileLayout: string;
          importFileLayoutDescription: string;
        }[];
      }>('clientPayrollNewTimeSheetLayoutUpdTemplate', {
        clientId: this.authService.getClientID(),
        ...layout,
      })
      .pipe(map(informationRefuses));
  }
}

/**
 * Serves both as the fallback for missing data and, through typeof, as the type of `data` in
 * FileReply.
 */
const noContent = { header: '', content: '' };

interface FileReply {
  success: boolean;
  data: typeof noContent;
  /** Why there is none */
  message: string;
}
