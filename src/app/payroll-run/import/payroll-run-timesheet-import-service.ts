import { inject, Service } from '@angular/core';
import { catchError, map, of } from 'rxjs';
import { BackOffice, type Envelope } from '../../core/back-office/back-office';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { informationRefuses } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import type {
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
  private readonly authService = inject(AuthService);

  tsImportPrecheckWarning(importFileLayout: string) {
    return this.backOffice.envelope<{ timeSheetPrecheckWarning?: { precheckWarning: string }[] }>(
      'clientPayrollTSImportPreCheckWarning',
      { clientId: this.authService.getClientID(), importFileLayout },
    );
  }

  /** Makes comma-separated text of a file's content. A new layout has no code yet. */
  readFile(content: string, importFileLayout = '') {
    return this.backOffice
      .plain<{
        success?: boolean;
        data?: { header: string; content: string };
        message?: string;
      } | null>('clientPayrollTimesheetImportFilereader', {
        clientId: this.authService.getClientID(),
        importFileLayout,
        importFile: encodeContent(content),
      })
      .pipe(
        catchError(() => of({ success: false, data: undefined, message: 'Invalid Service Error' })),
        map((reply) => {
          const { success, data, message } = reply ?? {};
          if (!success || !data) return { success: false, errorMessage: message };
          return { text: `${data.header}${data.content}`.replaceAll('\u21B5', '') };
        }),
      );
  }

  // --- The steps of an import -------------------------------------------------------------------

  getExceptions(importFileLayout: string, importFile: string) {
    return this.import<ImportExceptionsReply>('clientPayrollGetTimesheetImport', {
      importFileLayout,
      importFile,
    });
  }

  /** The first step of a vendor's hours. The vendor's own words come without an envelope. */
  getPayrollDataFromTimeVendor(hours: VendorHours) {
    return this.backOffice
      .plain<Partial<Envelope<ImportExceptionsReply>> & { message?: string }>(
        'timeAttendanceGetPayrollData',
        { clientID: this.authService.getClientID(), ...hours },
      )
      .pipe(
        map(({ JSONOUT, message }): Envelope<ImportExceptionsReply> => {
          const responseBody = message ? { message } : JSONOUT?.responseBody;
          return { JSONOUT: { responseBody: responseBody ?? {} } };
        }),
        map(informationRefuses),
      );
  }

  correct(corrections: ImportCorrections) {
    return this.import<ImportExceptionsReply>('clientPayrollTimesheetImportErrorFix', corrections);
  }

  getReview(reference: ImportReference) {
    return this.import<ImportReviewReply>('clientPayrollTimesheetImportReview', reference);
  }

  submit(reference: ImportReference) {
    return this.import('clientPayrollTimesheetImportSubmit', reference);
  }

  // --- Beside the steps -------------------------------------------------------------------------

  /** Imports what can be placed, and tells the rest. */
  postTimesheetImportData({
    importFileLayout,
    importFile,
    reloadFile,
    responseReload,
  }: SingleImport) {
    return this.import<SingleImportReply>('clientPayrollTimesheetImport', {
      clientId: this.authService.getClientID(),
      importFileLayout,
      importFile,
      importPrecheckSkip: true,
      reloadFile,
      responseReload,
    });
  }

  postNewTimeSheetImportLayoutData(layout: NewImportLayout) {
    return this.import<{
      timeSheetImportLayoutStatus?: {
        importFileLayout: string;
        importFileLayoutDescription: string;
      }[];
    }>('clientPayrollNewTimeSheetLayoutUpdTemplate', {
      clientId: this.authService.getClientID(),
      ...layout,
    });
  }

  /** With an information alone nothing was imported. */
  private import<Reply>(key: EndpointKey, fields: object) {
    return this.backOffice.envelope<Reply>(key, fields).pipe(map(informationRefuses));
  }
}
