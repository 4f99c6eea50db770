import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';

export interface SupportCaseRequest {
  clientID: string | null;
  callerName: string | null;
  /** The description; null when none was given. */
  caseInfo: string | null;
  caseType: string | number;
  category: string;
  emailAddress: string | null;
  priority: string;
  subject: string;
  /** Absent where staff act for nobody in particular. */
  userId?: string | null;
}

export interface SupportCaseFile {
  clientId: string | null;
  /** `rowGUID` of the case. */
  entityRowGUID: string;
  fileName: string;
  contentLength: number;
  contentType: string;
  /** Base64 */
  content: string;
}

/** Opens support cases and attaches files to them; for a form and all that follows see `SupportCase`. */
@Service()
export class SupportClientSpaceCase {
  private readonly backOffice = inject(BackOffice);

  /** A case without a number wasn't created. */
  createClientSpaceSupportCase(request: SupportCaseRequest) {
    return this.backOffice
      .plain<{ caseNumber: string; rowGUID: string }>('createClientSpaceSupportCase', request)
      .pipe(map((reply) => ({ ...reply, success: !!reply?.caseNumber })));
  }

  uploadFileToClientSpaceSupportCase(file: SupportCaseFile) {
    return this.backOffice.plain<{ success: boolean; errors?: unknown }>(
      'uploadFileClientSpaceSupportCase',
      file,
    );
  }
}
