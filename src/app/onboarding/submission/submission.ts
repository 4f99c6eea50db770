import { computed, inject, Service } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { SupportClientSpaceCase } from '../../support/case/support-client-space-case';
import { bodyOf, messageOf } from '../../core/back-office/reply';
import type { SaveMessage } from '../../core/back-office/save';
import { base64 } from '../../core/files/base64';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { ofCompany } from '../../core/session/memory';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { OnboardingForm } from '../onboarding-form';
import { OnboardingService, type OnboardingReport } from '../onboarding-service';
import { contactsToSend } from './contacts';

interface OpenedCase {
  caseNumber: string;
  rowGUID: string;
}

const subject = 'New Client';

/** Another company has taken over: nothing more may be sent. */
class CompanyLeft extends Error {}

/** Ends the onboarding: from then on a case with all that the client has entered is worked on. */
@Service()
export class Submission {
  private readonly onboarding = inject(OnboardingForm);
  private readonly service = inject(OnboardingService);
  private readonly cases = inject(SupportClientSpaceCase);
  private readonly printingReportService = inject(PrintingReportService);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly authService = inject(AuthService);

  /** The submission that runs. */
  private readonly current = ofCompany<object | undefined>(undefined);
  readonly isRunning = computed(() => !!this.current());
  /** Why the onboarding is still open. */
  readonly failure = ofCompany<SaveMessage | undefined>(undefined);
  readonly caseNumber = ofCompany('');
  readonly lacksContacts = ofCompany(false);

  /** Answers whether the case is there. */
  async submit(): Promise<boolean> {
    if (this.isRunning()) return false;
    const submission = {};
    this.current.set(submission);
    this.failure.set(undefined);
    this.lacksContacts.set(false);
    try {
      const [, opened] = await Promise.all([this.sendContacts(), this.openCase()]);
      if (!opened) return false;
      this.caseNumber.set(opened.caseNumber);
      this.localStorageService.setLocalStorage('isOnboardingDone', 'done');
      return true;
    } catch (error) {
      if (error instanceof CompanyLeft) return false;
      throw error;
    } finally {
      if (this.current() === submission) this.current.set(undefined);
    }
  }

  private async sendContacts(): Promise<void> {
    const contacts = contactsToSend(this.onboarding.valueOf);
    const reply = await this.answered(this.service.updateClientSpaceClientContactsData(contacts));
    if (!reply || messageOf(reply)?.type === 'warning') this.lacksContacts.set(true);
  }

  private async openCase(): Promise<OpenedCase | undefined> {
    const report = await this.answered(this.service.setOrientationService('COMPLETE'));
    const refusal = report && messageOf(report);
    if (refusal) return this.fail(refusal.text);
    if (!report) return this.reopen(defaultText);

    const lines = report.orientation?.[0]?.reportData ?? [];
    const caseInfo = lines.map((line) => `${line.replaceAll('&', ' and ')}\n`).join('');
    const reply = await this.answered(
      this.cases.createClientSpaceSupportCase({
        caseInfo,
        caseType: '590',
        category: 'Implementation',
        priority: 'Medium',
        subject,
      }),
    );
    // The case may be there though its answer was lost.
    const opened = reply ? (messageOf(reply) ? undefined : reply) : await this.findCase();
    if (!opened) return this.reopen('Error while creating a case.');
    await this.attach(opened, report, caseInfo);
    await this.answered(this.service.orientationDataMove(opened.rowGUID));
    return opened;
  }

  private async findCase(): Promise<OpenedCase | undefined> {
    const reply = await this.answered(this.service.getCases());
    const found = reply?.Table?.find(({ Subject }) => Subject === subject);
    return found && { caseNumber: String(found.CaseNumber), rowGUID: found.CaseGUID };
  }

  /** Lets the client in again, who could neither change anything nor submit it. */
  private async reopen(reason: string): Promise<undefined> {
    const reply = await this.answered(this.service.setOrientationService('INPROCESS'));
    const isOpen = reply && !messageOf(reply);
    return this.fail(
      isOpen
        ? reason
        : `${reason}\nYour onboarding could not be opened again. Please contact Support before you try once more.`,
    );
  }

  private fail(text: string): undefined {
    this.failure.set({ type: 'warning', outcome: 'refused', text });
  }

  /** The case can be worked on without the file. */
  private async attach(
    { rowGUID }: OpenedCase,
    { reportDataFormat = [] }: OnboardingReport,
    caseInfo: string,
  ): Promise<void> {
    try {
      const pdf = await this.printingReportService.printGSWCaseCreationPDF({
        title: 'GSW',
        rows: reportDataFormat,
        columns: [
          { title: 'Field Name', dataKey: 'fieldName' },
          { title: 'Proposal Value', dataKey: 'proposalValue' },
          { title: 'Implementation Value', dataKey: 'implementationValue' },
        ],
        fontSize: 10,
        orientation: 'p',
        filterLineCount: 5,
        filterText: `${caseInfo.split('Client Space Data:')[0]}\n`,
      });
      const reply = await this.answered(
        this.cases.uploadFileToClientSpaceSupportCase({
          clientId: this.authService.getClientID(),
          entityRowGUID: rowGUID,
          fileName: `GSW-${Date.now()}-report.pdf`,
          contentLength: pdf.size,
          contentType: 'application/pdf',
          content: base64(new Uint8Array(await pdf.arrayBuffer())),
        }),
      );
      if (!reply?.success) console.error(reply?.errors);
    } catch (error) {
      if (error instanceof CompanyLeft) throw error;
      console.error(error);
    }
  }

  /** The reply's body; none when the answer was lost. */
  private async answered<Reply>(call: Observable<Reply>) {
    const submission = this.current();
    if (!submission) throw new CompanyLeft();
    const reply = await firstValueFrom(call).catch((error) => console.error(error));
    if (this.current() !== submission) throw new CompanyLeft();
    return reply && bodyOf(reply);
  }
}
