import { inject, signal } from '@angular/core';
import { defer, firstValueFrom } from 'rxjs';
import type { ReplyMessages } from '../../core/back-office/back-office';
import { accepted, bodyOf, messageOf, textsOf } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { base64 } from '../../core/files/base64';
import { AuthService } from '../../core/session/auth-service';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { approvalTypes } from '../change-dialog/approvals';
import { ClientEmployeeService } from '../client-employee-service';
import { ClientSharedEmployeeService } from './client-shared-employee-service';
import { caseReport, caseRequest } from './share-case';
import { needsStaff, requestOf, type ShareChange } from './share-change';

type WriteReply = ReplyMessages & { supportCaseReport?: { supportCaseFlag?: boolean }[] };

interface OpenedCase {
  caseNumber: string;
  rowGUID: string;
  change: ShareChange;
  reason: string;
}

/**
 * Makes the change, or asks our staff for it in a support case with all details. What was begun runs to
 * its end though the dialog is closed meanwhile.
 */
export class ShareSubmission {
  private readonly service = inject(ClientSharedEmployeeService);
  private readonly employees = inject(ClientEmployeeService);
  private readonly authService = inject(AuthService);
  private readonly printingReportService = inject(PrintingReportService);

  readonly saving = saver();
  /** It is done, or may be: a second try could do it twice. */
  readonly isOver = signal(false);
  /** A case that was opened, but lacks the details. */
  readonly bareCase = signal<OpenedCase | undefined>(undefined);
  private isCaseAsked = false;

  async send(change: ShareChange): Promise<void> {
    this.isCaseAsked = false;
    const saved = await this.saving.send(defer(() => this.make(change)));
    const isUnanswered = this.saving.message()?.outcome === 'unanswered';
    this.isOver.set(!!saved || (this.isCaseAsked && isUnanswered));
  }

  async sendDetails(): Promise<void> {
    this.isOver.set(!!(await this.saving.send(defer(() => this.attachDetails(this.bareCase()!)))));
  }

  private async make(change: ShareChange): Promise<object> {
    if (needsStaff(change)) return this.openCase(change, '');
    const written = await this.write(change);
    const [report] = written.supportCaseReport ?? [];
    if (report?.supportCaseFlag) {
      return this.openCase(change, textsOf(written.errorMessage)[0] ?? '');
    }
    this.refreshSearch(change);
    return written;
  }

  private async write(change: ShareChange): Promise<WriteReply> {
    try {
      return bodyOf(
        await firstValueFrom(this.service.updateEmployeeShareDetails(requestOf(change))),
      );
    } catch (error) {
      if (!(await this.isEmployedThere(change))) throw error;
      const { firstName, lastName } = change.employee;
      const text = `There was no answer, but ${firstName} ${lastName} works for ${change.employment.toClientId} now.`;
      return { recordUpdateStatus: [text] };
    }
  }

  /** A transfer that waits for approval can't be found: nobody knows then whether it arrived. */
  private async isEmployedThere({ employee, employment }: ShareChange): Promise<boolean> {
    try {
      const { employeeId } = employee;
      const found = this.employees.getEmployeeFilterData(employeeId, employment.toClientId!);
      const { employeesList = [] } = accepted(await firstValueFrom(found));
      return employeesList.some(({ statusCode }) => statusCode !== 'TM');
    } catch {
      return false;
    }
  }

  private refreshSearch({ action, employee, employment }: ShareChange): void {
    const { employeeId, clientId } = employee;
    const isTransfer = action === 'Transfer';
    // It waits for approval, and shows nowhere yet.
    if (isTransfer && approvalTypes(this.authService, employee).includes('TE')) return;
    this.employees.refreshEmployee({ employeeId, clientId: employment.toClientId! });
    if (isTransfer) this.employees.refreshEmployee({ employeeId, clientId });
  }

  private async openCase(change: ShareChange, reason: string): Promise<object> {
    this.isCaseAsked = true;
    const opened = await firstValueFrom(
      this.service.createClientSpaceSupportCase(caseRequest(change)),
    );
    if (messageOf(opened)) return opened;
    return this.attachDetails({ ...opened, change, reason });
  }

  private async attachDetails(opened: OpenedCase): Promise<object> {
    const { caseNumber, rowGUID, change, reason } = opened;
    if (!(await this.upload(rowGUID, change, reason))) {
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

  private async upload(rowGUID: string, change: ShareChange, reason: string): Promise<boolean> {
    try {
      const report = await this.printingReportService.printShareEmployeeCaseCreationPDF(
        caseReport(change, reason),
      );
      const { success, errors } = await firstValueFrom(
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
      return success;
    } catch (error) {
      console.error(error);
      return false;
    }
  }
}
