import { inject, Service } from '@angular/core';
import { Dialog } from '../../core/ui/dialog/dialog';
import { SupportTicketsService } from '../tickets/support-tickets-service';

/** What the form holds when it opens. */
export interface CasePresets {
  selectedCaseCategory?: string;
  selectedCaseType?: string | number;
  /** Title of the type, for when its id finds none. */
  selectedCaseTypeDesc?: string;
  selectedCasePriority?: string;
  prePopSubject?: string;
  prePopHaveFilesToUpload?: 'Yes' | 'No';
}

interface CaseOptions extends CasePresets {
  /** The largest size of a file in megabytes. */
  fileLimit?: number;
}

/**
 * Lets the user open a support case, and attach files to it, from any screen:
 *
 *     this.supportCase.open({ selectedCaseCategory: 'Client Reporting' });
 *
 * Offer it to users who hold `DOTNETCREATECASE` under `SUPPORTHDR`.
 */
@Service()
export class SupportCase {
  private readonly dialog = inject(Dialog);
  private readonly supportTickets = inject(SupportTicketsService);
  private isLoading = false;

  /** Resolves with the number of the new case when the user is done, or nothing without one. */
  async open({ fileLimit = 5, ...presets }: CaseOptions = {}): Promise<string | undefined> {
    // A second click while the form is on its way would open another one.
    if (this.isLoading) return undefined;
    this.isLoading = true;
    const { SupportCaseDialog } = await import('./support-case-dialog').finally(
      () => (this.isLoading = false),
    );
    const dialog = this.dialog.open<string, InstanceType<typeof SupportCaseDialog>>(
      SupportCaseDialog,
      { inputs: { presets, fileLimit } },
    );
    const caseNumber = await dialog.result;
    // An answer may have been lost, so the case may be there without a number.
    this.supportTickets.loadAgain();
    return caseNumber;
  }
}
