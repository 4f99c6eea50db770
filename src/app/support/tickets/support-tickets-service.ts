import { computed, inject, Service } from '@angular/core';
import { tap } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import { ofCompany } from '../../core/session/memory';
import { RefreshWindow } from '../../core/session/refresh-window';
import type { CategoryTotal, StatusTotal } from './case-totals';

export interface SupportCaseRow {
  caseNumber: string;
  status: string;
  subject: string;
  priority: string;
  caseGUID: string;
  assignedTo: string;
}

interface ListedCase {
  CaseNumber: string | number;
  luStatus: string;
  Subject: string;
  CasePriority: string;
  CaseGUID: string;
  AssignedTo: string;
}

const noCase: ListedCase = {
  CaseNumber: '',
  luStatus: '',
  Subject: '',
  CasePriority: '',
  CaseGUID: '',
  AssignedTo: '',
};

/** One case as the back office tells it; dates may carry a time. */
export interface CaseDetails {
  CaseNumber: string | number;
  luStatus: string;
  Subject: string;
  crCategory: string;
  /** Of the type */
  Title: string;
  priority: string;
  details: string;
  discussion: string;
  resolution: string;
  AssignedTo: string;
  CreateDate: string;
  CreatedBy: string;
  DateUpdated: string;
  UpdatedBy: string;
  EmailAddress: string;
  /** "Yes" when the client may read the discussion. */
  CSWDisplayYN: string;
}

/**
 * The company's support cases: one list for all screens, read when the first one asks and again after
 * each new case.
 */
@Service()
export class SupportTicketsService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);
  readonly refresh = new RefreshWindow();

  private readonly isWanted = ofCompany(false);
  readonly list = replyTo(
    () => {
      const clientId = this.authService.getClientID();
      // Staff may act for one of its users after the other, and each sees other cases.
      const user = this.authService.getExternalLoggedInUser();
      return this.isWanted() && clientId ? `${clientId} ${user}` : undefined;
    },
    () => this.getSupportCasesList().pipe(tap(() => this.refresh.start())),
  );
  readonly supportListOfCases = computed(() => {
    const reply = this.list.known();
    return (
      reply &&
      allFilled(reply.Table, noCase).map((row): SupportCaseRow => ({
        caseNumber: String(row.CaseNumber),
        status: row.luStatus,
        subject: row.Subject,
        priority: row.CasePriority,
        caseGUID: row.CaseGUID,
        assignedTo: row.AssignedTo,
      }))
    );
  });

  /** Reads the list unless it is there. */
  load(): void {
    if (this.list.message()?.type === 'warning') this.list.reload();
    this.isWanted.set(true);
  }

  /** Grows whenever the cases may have changed. */
  readonly changes = ofCompany(0);

  /** Reads it again, for whoever shows it. */
  loadAgain(): void {
    this.changes.update((count) => count + 1);
    if (this.isWanted()) this.list.reload();
  }

  getSupportCasesList() {
    return this.backOffice.form<{ Table: ListedCase[] }>('clientSOAPSupportGetCasesList', {
      ClientID: this.authService.getClientID(),
      IsUserCaseList: this.authService.getRestrictedUser(),
      UserId: this.authService.getExternalLoggedInUser(),
    });
  }

  getSupportCasesTotals(ClientID: string) {
    return this.backOffice.form<{ Table: StatusTotal[] }>('getSupportCaseStatusTotals', {
      ClientID,
    });
  }

  getSupportCasesCatTotals(ClientID: string) {
    return this.backOffice.form<{ Table: CategoryTotal[] }>('getSupportCaseCategoryTotals', {
      ClientID,
    });
  }

  getSupportCasesDetails(caseGUID: string) {
    return this.backOffice.form<{ Table: CaseDetails[] }>('getSupportCasesDetails', { caseGUID });
  }
}
