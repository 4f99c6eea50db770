/*
 * Makes a change that brings an employee to a second company, or asks for it in a support case.
 * Control runs from `send` through `follow` to `make`, which either writes the change or goes on
 * to `openCase`, `attachDetails` and `upload`. One `answered` is handed down that whole path, so
 * the calls belong to one sequence. A case whose upload failed waits in `bareCase` until
 * `sendDetails` delivers the report. `follow` guards each start and sets `isOver` at its end.
 */
import { computed, inject, signal } from '@angular/core';
import type { ReplyMessages } from '../../../core/back-office/back-office';
import type { Sparse } from '../../../core/back-office/filled';
import { listIn, LostChange, proven } from '../../../core/back-office/fate';
import { isRefused, messageOf, textsOf } from '../../../core/back-office/reply';
import { offersLook, saver, type Change } from '../../../core/back-office/save';
import { Sequences, type Answered } from '../../../core/back-office/sequences';
import { base64 } from '../../../core/files/base64';
import { unansweredText } from '../../../core/messages/display-alert-message-service';
import { AuthService } from '../../../core/session/auth-service';
import { PrintingReportService } from '../../../reporting/export/printing-report-service';
import {
  caseRefused,
  SupportClientSpaceCase,
  type OpenedCase,
} from '../../../support/case/support-client-space-case';
import { approvalTypes } from '../../change-dialog/approvals';
import { nameOf } from '../../change-dialog/title';
import { ClientEmployeeService } from '../../client-employee-service';
import { ClientSharedEmployeeService } from './client-shared-employee-service';
import { caseReport, caseRequest } from './share-case';
import { needsStaff, requestOf, type ShareChange } from './share-change';

/**
 * A true flag in the first report means that the write has to continue as a support case.
 */
type WriteReply = ReplyMessages & Sparse<{ supportCaseReport: { supportCaseFlag: boolean }[] }>;

/**
 * Keeps the change and its reason beside the case, so that the report can be built again without
 * opening a second case.
 */
interface BareCase extends OpenedCase {
  change: ShareChange;
  reason: string;
}

/** Makes the change, or asks our staff for it in a support case with all details. */
export class ShareSubmission {
  private readonly service = inject(ClientSharedEmployeeService);
  private readonly supportCases = inject(SupportClientSpaceCase);
  private readonly employees = inject(ClientEmployeeService);
  private readonly authService = inject(AuthService);
  private readonly printingReportService = inject(PrintingReportService);
  private readonly sequences = inject(Sequences);

  readonly saving = saver();
  /**
   * An offered look also runs through `follow`, so it obeys the same guard and updates `isOver`.
   */
  readonly message = computed(() => offersLook(this.saving.message(), (look) => this.follow(look)));
  /** It is done, or may be: a second try could do it twice. */
  readonly isOver = signal(false);
  /** A case that was opened, but may lack the details. */
  readonly bareCase = signal<BareCase | undefined>(undefined);

  /** `look` gives nothing where the user has something to see first. */
  send(look: () => Promise<ShareChange | undefined>): Promise<void> {
    return this.follow(async () => {
      const change = await look();
      // Without a change no sequence is started and nothing is sent.
      return change && this.sequences.of((answered) => this.make(change, answered));
    });
  }

  sendDetails(): Promise<void> {
    // Needs `bareCase` to be set. It repeats the upload for that case and leaves the change itself
    // alone.
    return this.follow(
      this.sequences.of((answered) => this.attachDetails(this.bareCase()!, answered)),
    );
  }

  private async follow(request: Change<object>): Promise<void> {
    // A double click asks nothing again.
    if (this.saving.isSaving()) return;
    const saved = await this.saving.send(request);
    // The message is read after the wait, because it tells how this very request ended. An
    // unanswered one counts as over, although nothing came back.
    this.isOver.set(!!saved || this.saving.message()?.outcome === 'unanswered');
  }

  private async make(change: ShareChange, answered: Answered): Promise<object> {
    // No write is tried here, so there is no reason from a reply to put into the report.
    if (needsStaff(change)) return this.openCase(change, '', answered);
    const write = () => answered(this.service.updateEmployeeShareDetails(requestOf(change)));
    const next = (written: WriteReply) => {
      // The first error text of the reply becomes the reason in the report. The search is not
      // refreshed on this path.
      if (written.supportCaseReport?.[0]?.supportCaseFlag) {
        return this.openCase(change, textsOf(written.errorMessage)[0] ?? '', answered);
      }
      this.refreshSearch(change);
      return written;
    };
    // A transfer that waits for approval would not show among the employments, so reading them
    // proves nothing. A failed write is therefore reported as unanswered, which makes `follow` set
    // `isOver`.
    if (this.waitsForApproval(change)) {
      const written = await write().catch(() => {
        throw new LostChange(unansweredText, 'unanswered');
      });
      return next(written);
    }
    const { employee, employment } = change;
    const isDone = `${nameOf(employee)} works for ${employment.toClientId} now.`;
    // `companyReached` has already picked the right company, so `isIt` accepts whatever entry
    // there is: one entry stands for done, an empty list for not done.
    const evidence = {
      entries: () => this.companyReached(change, answered),
      key: (company: string) => company,
      isIt: () => true,
      texts: {
        done: `There was no answer, but ${isDone}`,
        'not done': 'Nothing was changed. Please submit it again.',
      },
    };
    return proven(write, evidence, next);
  }

  /** The second company, once the employee works there; a transfer also ends the work for the first. */
  private async companyReached(
    { action, employee, employment }: ShareChange,
    answered: Answered,
  ): Promise<string[] | undefined> {
    const reading = answered(this.employees.getEmployeeFilterData(employee.employeeId));
    const employments = await listIn(reading, 'employeesList');
    // Both sides are compared as text, so a `clientId` of 12 matches "12". A row with the status
    // "TM" does not count as working there.
    const worksFor = (company: string | null) =>
      !!employments?.some(
        // Some ids come as numbers.
        ({ clientId, statusCode }) => `${clientId}` === company && statusCode !== 'TM',
      );
    const { toClientId } = employment;
    // For a transfer from "9" to "12", working for both or for neither settles nothing. Only "12"
    // gives ["12"], and only "9" gives an empty list.
    const isHalfDone =
      action === 'Transfer' && worksFor(toClientId) === worksFor(employee.clientId);
    // Undefined means undecided, unlike the empty list, which says that the change did not happen.
    if (!employments || isHalfDone) return undefined;
    return worksFor(toClientId) ? [toClientId!] : [];
  }

  /** It shows nowhere yet. */
  private waitsForApproval({ action, employee }: ShareChange): boolean {
    return action === 'Transfer' && approvalTypes(this.authService, employee).includes('TE');
  }

  private refreshSearch(change: ShareChange): void {
    if (this.waitsForApproval(change)) return;
    const { action, employee, employment } = change;
    const { employeeId, clientId } = employee;
    this.employees.refreshEmployee({ employeeId, clientId: employment.toClientId! });
    // A transfer alters the entry at the first company too; any other action refreshes just the
    // new one.
    if (action === 'Transfer') this.employees.refreshEmployee({ employeeId, clientId });
  }

  private openCase(change: ShareChange, reason: string, answered: Answered): Promise<object> {
    // A refusal comes back as an error without the general `caseRefused` line, which leaves the
    // particular reason. Otherwise the upload follows at once, since it needs the `rowGUID` of the
    // opened case.
    return this.supportCases.open(caseRequest(change), answered, (opened) =>
      isRefused(opened)
        ? { errorMessage: messageOf(opened)!.text.replace(`${caseRefused}\n`, '') }
        : this.attachDetails({ ...opened, change, reason }, answered),
    );
  }

  private async attachDetails(opened: BareCase, answered: Answered): Promise<object> {
    const { caseNumber, change } = opened;
    if (!(await this.upload(opened, answered))) {
      // The case exists by now, so it is kept for another upload, and the user gets its number
      // with the error.
      this.bareCase.set(opened);
      return {
        errorMessage: `Support case ${caseNumber} has been created, but the details that you provided may be missing in it. Please send them again.`,
      };
    }
    this.bareCase.set(undefined);
    return {
      successMsg: `The request to ${change.action.toLowerCase()} this employee will require additional assistance. Support case ${caseNumber} has been created and includes all of the details you provided. Your representative will be reaching out to you.`,
    };
  }

  private async upload(
    { rowGUID, change, reason }: BareCase,
    answered: Answered,
  ): Promise<boolean> {
    // Building the PDF, reading its bytes and uploading them all fail the same way, as false. An
    // exception would skip the step that keeps the case in `bareCase`.
    try {
      const report = await this.printingReportService.printShareEmployeeCaseCreationPDF(
        caseReport(change, reason),
      );
      // `contentLength` counts the bytes of the PDF, not the longer base64 text: 300 bytes become
      // 400 characters.
      const { success, errors } = await answered(
        this.supportCases.uploadFileToClientSpaceSupportCase({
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
