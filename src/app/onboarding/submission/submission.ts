import { inject, Service } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { SupportClientSpaceCase } from '../../support/case/support-client-space-case';
import { fateIn } from '../../core/back-office/fate';
import { filled, type Sparse } from '../../core/back-office/filled';
import { isRefused, messageOf, type BodyOf } from '../../core/back-office/reply';
import type { SaveMessage } from '../../core/back-office/save';
import { Sequences } from '../../core/back-office/sequences';
import { base64 } from '../../core/files/base64';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { ofCompany } from '../../core/session/memory';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { OnboardingForm } from '../onboarding-form';
import { noCase, OnboardingService, type OnboardingReport } from '../onboarding-service';
import { contactsToSend } from './contacts';

interface OpenedCase {
  caseNumber: string;
  rowGUID: string;
}

const subject = 'New Client';
const caseFailed = 'Error while creating a case.';
const unknownCase =
  'There was no answer, so we do not know whether your support case was created. Please contact Support before you submit again.';

/** Answers with the reply's body; with nothing when the answer was lost. */
type Replied = <Reply>(call: Observable<Reply>) => Promise<BodyOf<Reply> | undefined>;

/** Ends the onboarding: from then on a case with all that the client has entered is worked on. */
@Service()
export class Submission {
  private readonly onboarding = inject(OnboardingForm);
  private readonly service = inject(OnboardingService);
  private readonly cases = inject(SupportClientSpaceCase);
  private readonly printingReportService = inject(PrintingReportService);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly authService = inject(AuthService);
  private readonly sequences = inject(Sequences);

  readonly isRunning = ofCompany(false);
  /** Why the onboarding is still open. */
  readonly failure = ofCompany<SaveMessage | undefined>(undefined);
  readonly caseNumber = ofCompany('');
  readonly lacksContacts = ofCompany(false);

  /** Answers whether the case is there. */
  async submit(): Promise<boolean> {
    if (this.isRunning()) return false;
    this.isRunning.set(true);
    this.failure.set(undefined);
    this.lacksContacts.set(false);
    const submission = this.sequences.of(async (answered) => {
      const replied: Replied = (call) =>
        answered(call).catch((error): undefined => void console.error(error));
      const [, opened] = await Promise.all([this.sendContacts(replied), this.openCase(replied)]);
      if (!opened) return false;
      this.caseNumber.set(opened.caseNumber);
      this.localStorageService.setLocalStorage('isOnboardingDone', 'done');
      return true;
    });
    try {
      return await firstValueFrom(submission, { defaultValue: false });
    } finally {
      this.isRunning.set(false);
    }
  }

  private async sendContacts(replied: Replied): Promise<void> {
    const contacts = contactsToSend(this.onboarding.valueOf);
    const reply = await replied(this.service.updateClientSpaceClientContactsData(contacts));
    if (!reply || isRefused(reply)) this.lacksContacts.set(true);
  }

  private async openCase(replied: Replied): Promise<OpenedCase | undefined> {
    const report = await replied(this.service.setOrientationService('COMPLETE'));
    if (!report) return this.reopen(defaultText, replied);
    if (isRefused(report)) return this.fail(messageOf(report)!.text);

    const lines = report.orientation?.[0]?.reportData ?? [];
    const caseInfo = lines.map((line) => `${line.replaceAll('&', ' and ')}\n`).join('');
    const reply = await replied(
      this.cases.createClientSpaceSupportCase({
        caseInfo,
        caseType: '590',
        category: 'Implementation',
        priority: 'Medium',
        subject,
      }),
    );
    if (isRefused(reply)) return this.reopen(caseFailed, replied);
    const opened = reply?.rowGUID ? reply : await this.findCase(replied);
    if (!opened) return undefined;
    await this.attach(opened, report, caseInfo, replied);
    await replied(this.service.orientationDataMove(opened.rowGUID));
    return opened;
  }

  /** The case may be there though its answer was lost. */
  private async findCase(replied: Replied): Promise<OpenedCase | undefined> {
    const { fate, found } = await fateIn(replied(this.service.getCases()), 'Table', (cases) =>
      cases.find(({ Subject }) => Subject === subject),
    );
    if (found) {
      const { CaseNumber, CaseGUID } = filled(found, noCase);
      return { caseNumber: String(CaseNumber), rowGUID: CaseGUID };
    }
    return this.reopen(fate === 'not done' ? caseFailed : unknownCase, replied);
  }

  /** Lets the client in again, who could neither change anything nor submit it. */
  private async reopen(reason: string, replied: Replied): Promise<undefined> {
    const reply = await replied(this.service.setOrientationService('INPROCESS'));
    const isOpen = reply && !isRefused(reply);
    return this.fail(
      isOpen
        ? reason
        : `${reason}\nYour onboarding could not be opened again. Please contact Support before you try again.`,
    );
  }

  private fail(text: string): undefined {
    this.failure.set({ type: 'warning', outcome: 'refused', text });
  }

  /** The case can be worked on without the file. */
  private async attach(
    { rowGUID }: OpenedCase,
    { reportDataFormat }: Sparse<OnboardingReport>,
    caseInfo: string,
    replied: Replied,
  ): Promise<void> {
    try {
      const pdf = await this.printingReportService.printGSWCaseCreationPDF({
        title: 'GSW',
        rows: reportDataFormat ?? [],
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
      const reply = await replied(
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
      console.error(error);
    }
  }
}
