import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { filled } from '../../core/back-office/filled';
import { AuthService } from '../../core/session/auth-service';

export interface SupportCaseRequest {
  /** The description; null when none was ever typed. */
  caseInfo: string | null;
  caseType: string | number;
  category: string;
  priority: string;
  subject: string;
}

interface SupportCaseCategory {
  Category: string;
  CaseTypes: { Title: string; TypeID: string | number }[];
}

export const noCategory: SupportCaseCategory = { Category: '', CaseTypes: [] };

interface OpenedCase {
  caseNumber: string;
  rowGUID: string;
  errorMessage?: unknown;
}

const noCase: OpenedCase = { caseNumber: '', rowGUID: '' };

/** Stands before the reason, if there is one. */
export const caseRefused = 'Error in creating a case. Please try again after some time.';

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
  private readonly authService = inject(AuthService);

  getSupportCaseCatTypesList() {
    return this.backOffice.form<{ Categories: SupportCaseCategory[] }>('getSupportCaseCategories');
  }

  /** Opens the case in the name of the user. */
  createClientSpaceSupportCase(request: SupportCaseRequest) {
    const { caseInfo, caseType, category, priority, subject } = request;
    const { authService } = this;
    return this.backOffice
      .plain<OpenedCase>('createClientSpaceSupportCase', {
        clientID: authService.getClientID(),
        callerName: authService.getUserFullName(),
        caseInfo,
        caseType,
        category,
        emailAddress: authService.getUserEmailAddress(),
        priority,
        subject,
        userId: authService.getExternalLoggedInUser(),
      })
      .pipe(
        map((reply) => filled(reply, noCase)),
        // A case without a number wasn't created.
        map((opened) =>
          opened.caseNumber
            ? opened
            : { ...opened, errorMessage: [caseRefused, opened.errorMessage] },
        ),
      );
  }

  uploadFileToClientSpaceSupportCase(file: SupportCaseFile) {
    return this.backOffice.plain<{ success: boolean; errors?: unknown }>(
      'uploadFileClientSpaceSupportCase',
      file,
    );
  }
}
