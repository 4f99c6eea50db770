/*
 * Carries a share or transfer to its end, either by a direct write or by a support case with a PDF
 * of the details. A direct write can still turn into a case when the back office asks for it, and
 * one without an answer is followed by a lookup of what became of it. Requests go through the
 * answered function of one sequence, which ties the steps of a submission together. The signals
 * tell the dialog whether to offer another submit or just the sending of the details.
 */
import { inject, signal } from '@angular/core';
import type { ReplyMessages } from '../../core/back-office/back-office';
import type { Sparse } from '../../core/back-office/filled';
import { isUnanswered, fateIn, LostChange, replyFor, type Fate } from '../../core/back-office/fate';
import { isRefused, messageOf, textsOf } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { Sequences, type Answered } from '../../core/back-office/sequences';
import { base64 } from '../../core/files/base64';
import { unansweredText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { caseRefused } from '../../support/case/support-client-space-case';
import { approvalTypes } from '../change-dialog/approvals';
import { nameOf } from '../change-dialog/title';
import { ClientEmployeeService } from '../client-employee-service';
import { ClientSharedEmployeeService } from './client-shared-employee-service';
import { caseReport, caseRequest } from './share-case';
import { needsStaff, requestOf, type ShareChange } from './share-change';

type WriteReply = ReplyMessages & Sparse<{ supportCaseReport: { supportCaseFlag: boolean }[] }>;

const lostCase =
  'There was no answer, so we do not know whether the support case for this change was created. Please look for it on the Support page before you submit again.';

/**
 * Keeps the change and the reason beside the case, so that sendDetails can build the same report
 * again without the form.
 */
interface OpenedCase {
  caseNumber: string;
  rowGUID: string;
  change: ShareChange;
  reason: string;
}

/** Makes the change, or asks our staff for it in a support case with all details. */
export class ShareSubmission {
  private readonly service = inject(ClientSharedEmployeeService);
  private readonly employees = inject(ClientEmployeeService);
  private readonly authService = inject(AuthService);
  private readonly printingReportService = inject(PrintingReportService);
  private readonly sequences = inject(Sequences);

  readonly saving = saver();
  /** It is done, or may be: a second try could do it twice. */
  readonly isOver = signal(false);
  /** A case that was opened, but lacks the details. */
  readonly bareCase = signal<OpenedCase | undefined>(undefined);
  /**
   * Tells send which request went unanswered: the write, whose fate can be looked up, or the case,
   * whose fate cannot.
   */
  private isCaseAsked = false;

  async send(change: ShareChange): Promise<void> {
    // A double click asks nothing again.
    if (this.saving.isSaving()) return;
    this.isCaseAsked = false;
    const saved = await this.saving.send(
      this.sequences.of((answered) => this.make(change, answered)),
    );
    const isUnanswered = this.saving.message()?.outcome === 'unanswered';
    // A case without an answer ends the dialog although nothing was saved, since it may exist. A
    // write without an answer does not: isCaseAsked is still false, so the user may submit again.
    this.isOver.set(!!saved || (this.isCaseAsked && isUnanswered));
  }

  /**
   * Needs bareCase to be set. It repeats the report and the upload but opens no case, so the case
   * number stays the same.
   */
  async sendDetails(): Promise<void> {
    const details = this.sequences.of((answered) => this.attachDetails(this.bareCase()!, answered));
    this.isOver.set(!!(await this.saving.send(details)));
  }

  /**
   * A change that needs staff is never written first. Otherwise the write goes out, and a
   * supportCaseFlag in its first report leads to a case with the first error text as the reason,
   * or an empty one if there is none.
   */
  private async make(change: ShareChange, answered: Answered): Promise<object> {
    if (needsStaff(change)) return this.openCase(change, '', answered);
    const written = await this.write(change, answered);
    const [report] = written.supportCaseReport ?? [];
    if (report?.supportCaseFlag) {
      return this.openCase(change, textsOf(written.errorMessage)[0] ?? '', answered);
    }
    this.refreshSearch(change);
    return written;
  }

  /**
   * A failed write is not reported at once. The lookup first decides between three texts, because
   * the change may have been made although its answer was lost.
   */
  private write(change: ShareChange, answered: Answered): Promise<WriteReply> {
    return answered(this.service.updateEmployeeShareDetails(requestOf(change))).catch(async () => {
      const [name, company] = [nameOf(change.employee), change.employment.toClientId];
      return replyFor(await this.fateOf(change, answered), {
        done: `There was no answer, but ${name} works for ${company} now.`,
        'not done': `Nothing was changed: ${name} does not work for ${company}. Please submit it again.`,
        unknown: unansweredText,
      });
    });
  }

  /**
   * Looks for the employee in the new company, where one row with a status other than TM is
   * enough. An empty list or nothing but TM rows means not done.
   */
  private async fateOf(change: ShareChange, answered: Answered): Promise<Fate> {
    const { employee, employment } = change;
    const { fate } = await fateIn(
      answered(this.employees.getEmployeeFilterData(employee.employeeId, employment.toClientId!)),
      'employeesList',
      (employees) => employees.some(({ statusCode }) => statusCode !== 'TM'),
    );
    // A transfer that waits for approval cannot be found by the lookup, so its absence proves
    // nothing. A result of done or unknown stays as it is.
    return fate === 'not done' && this.waitsForApproval(change) ? 'unknown' : fate;
  }

  /** It shows nowhere yet. */
  private waitsForApproval({ action, employee }: ShareChange): boolean {
    return action === 'Transfer' && approvalTypes(this.authService, employee).includes('TE');
  }

  /**
   * Nothing has changed for the search while an approval is pending. Sharing touches the row of
   * the new company; a transfer also touches the row of the old one. The renewals are not awaited,
   * so they do not hold up the message.
   */
  private refreshSearch(change: ShareChange): void {
    if (this.waitsForApproval(change)) return;
    const { action, employee, employment } = change;
    const { employeeId, clientId } = employee;
    this.employees.refreshEmployee({ employeeId, clientId: employment.toClientId! });
    if (action === 'Transfer') this.employees.refreshEmployee({ employeeId, clientId });
  }

  private async openCase(change: ShareChange, reason: string, answered: Answered): Promise<object> {
    // Set before the request, so that send still sees it when the request fails.
    this.isCaseAsked = true;
    const asked = this.service.createClientSpaceSupportCase(caseRequest(change));
    const opened = await answered(asked).catch((error: unknown) => {
      // A lost answer gets its own text, which sends the user to look for the case first. Other
      // errors pass through unchanged.
      throw isUnanswered(error) ? new LostChange(lostCase, 'unanswered') : error;
    });
    // The general first line is cut from the text, so the user reads just the reasons for the
    // refusal.
    if (isRefused(opened)) {
      return { errorMessage: messageOf(opened)!.text.replace(`${caseRefused}\n`, '') };
    }
    return this.attachDetails({ ...opened, change, reason }, answered);
  }

  /**
   * The case exists by now, so a failed upload must not lead to a new one. It is remembered in
   * bareCase for sendDetails, and a later success clears it.
   */
  private async attachDetails(opened: OpenedCase, answered: Answered): Promise<object> {
    const { caseNumber, change } = opened;
    if (!(await this.upload(opened, answered))) {
      this.bareCase.set(opened);
      return {
        errorMessage: `Support case ${caseNumber} has been created, but the details that you provided are missing in it. Please send them again.`,
      };
    }
    this.bareCase.set(undefined);
    return {
      successMsg: `The request to ${change.action.toLowerCase()} this employee will require additional assistance. Support case ${caseNumber} has been created and includes all of the details you provided. Your representative will be reaching out to you.`,
    };
  }

  /**
   * Turns a failure of the report, the upload or its reply into false instead of throwing, so that
   * attachDetails can still tell the user the case number.
   */
  private async upload(
    { rowGUID, change, reason }: OpenedCase,
    answered: Answered,
  ): Promise<boolean> {
    try {
      const report = await this.printingReportService.printShareEmployeeCaseCreationPDF(
        caseReport(change, reason),
      );
      // The length is that of the PDF's bytes, not of the base64 text: four bytes are stated as 4
      // although they are sent as eight characters.
      const { success, errors } = await answered(
        this.service.uploadFileToClientSpaceSupportCase({
          clientId: this.authService.getClientID(),
          entityRowGUID: rowGUID,
          fileName: `${change.action}Employee-${Date.now()}-report.pdf`,
          contentLength: report.size,
          contentType: 'application/pdf',
          content: base64(new Uint8Array(await report.arrayBuffer())),
        }),
      );
      if (!success) console.error(errors);
      return !!success;
    } catch (error) {
      console.error(error);
      return false;
    }
  }
}
