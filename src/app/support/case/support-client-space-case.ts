/*
 * Sends new support cases and their files to the back office, and reads the categories a case may
 * have. `open` wraps the plain request for use in a sequence: it goes through `proven`, which
 * turns to the list of cases when an answer is lost. Either way `next` gets an `OpenedCase`,
 * whether the number came with the reply or from the list.
 */
import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { listIn, proven } from '../../core/back-office/fate';
import { filled } from '../../core/back-office/filled';
import type { Answered } from '../../core/back-office/sequences';
import { AuthService } from '../../core/session/auth-service';
import { isSameText } from '../../core/ui/text/texts';
import { SupportTicketsService } from '../tickets/support-tickets-service';

export interface SupportCaseRequest {
  /** The description; null when none was ever typed. */
  caseInfo: string | null;
  /**
   * `TypeID` of the chosen type, sent on as the form holds it, number or text.
   */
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

export interface OpenedCase {
  caseNumber: string;
  rowGUID: string;
  /**
   * Becomes a list when the reply has no number: the general text first, then the reason from the
   * reply, which may be undefined.
   */
  errorMessage?: unknown;
}

const noCase: OpenedCase = { caseNumber: '', rowGUID: '' };

/** Stands before the reason, if there is one. */
export const caseRefused = 'Error in creating a case. Please try again after some time.';

/**
 * For the outcome that stays open, when neither the reply nor the list shows whether the case is
 * there.
 */
const lostCase =
  'There was no answer, so we do not know whether your support case was created. Please look for it on the Support page before you submit again.';

interface SupportCaseFile {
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
  private readonly tickets = inject(SupportTicketsService);

  getSupportCaseCatTypesList() {
    return this.backOffice.form<{ Categories: SupportCaseCategory[] }>('getSupportCaseCategories');
  }

  /** Opens the case in the name of the user. */
  createClientSpaceSupportCase(request: SupportCaseRequest) {
    const { caseInfo, caseType, category, priority, subject } = request;
    const { authService } = this;
    // The name, address and ids of the user come from the session, so a request holds nothing but
    // answers from the form.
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

  /** Opens the case in a sequence, and finds it when the answer is lost. `next` is what follows from it. */
  open<Result extends object>(
    request: SupportCaseRequest,
    answered: Answered,
    next: (opened: OpenedCase) => Result | Promise<Result>,
  ): Promise<Result> {
    // Ignores spaces around both texts, so a listed `Late Check ` fits a sent `Late check`.
    const isSame = (listed: string | null | undefined, sent: string) =>
      isSameText(listed?.trim(), sent.trim());
    // A row that is found takes the shape of a reply before it goes to `next`: the case number 9
    // becomes the text `9`, and `CaseGUID` becomes `rowGUID`.
    return proven(
      () => answered(this.createClientSpaceSupportCase(request)),
      {
        entries: () => listIn(answered(this.tickets.getSupportCasesList()), 'Table'),
        // Tells new rows from old ones: with 8 listed before the sending, and 8 and 9 after it, 9
        // is the one that can be the lost case.
        key: ({ CaseNumber }) => CaseNumber,
        // Both must fit: a new case with the priority `High` is not taken for one sent with `Low`.
        // Category and type play no part.
        isIt: ({ Subject, CasePriority }) =>
          isSame(Subject, request.subject) && isSame(CasePriority, request.priority),
        texts: { done: '', 'not done': caseRefused, unknown: lostCase },
      },
      (opened) =>
        next(
          'found' in opened
            ? { caseNumber: `${opened.found.CaseNumber}`, rowGUID: opened.found.CaseGUID ?? '' }
            : opened,
        ),
    );
  }

  /**
   * Takes a single file, so several files need a call each, and the case has to be open before the
   * first.
   */
  uploadFileToClientSpaceSupportCase(file: SupportCaseFile) {
    return this.backOffice.plain<{ success: boolean; errors?: unknown }>(
      'uploadFileClientSpaceSupportCase',
      file,
    );
  }
}
