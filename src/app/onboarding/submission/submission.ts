/*
 * Submits the onboarding as a chain of calls. Setting the status to COMPLETE brings the report,
 * the report becomes the text of a support case, and the contacts, the PDF and the data move
 * follow once the case is there. If no case can be confirmed, the status goes back to INPROCESS
 * and the client learns why. Calls whose loss can be borne or is handled on the spot go through
 * `replied`, while opening the case gets `answered`, which lets errors through.
 */
import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { SupportClientSpaceCase } from '../../support/case/support-client-space-case';
import { LostChange } from '../../core/back-office/fate';
import type { Sparse } from '../../core/back-office/filled';
import { isRefused, type BodyOf } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { Sequences, type Answered } from '../../core/back-office/sequences';
import { base64 } from '../../core/files/base64';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { ofCompany } from '../../core/session/memory';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import type { ValueOf } from '../definition';
import { OnboardingService, type OnboardingReport } from '../onboarding-service';
import { authorizedContacts } from '../sections/authorized-contacts';
import { clientDetails } from '../sections/client-details';
import { contactsToSend } from './contacts';

const caseFailed = 'Error while creating a case.';

/** Answers with the reply's body; with nothing when the answer was lost. */
type Replied = <Reply>(call: Observable<Reply>) => Promise<BodyOf<Reply> | undefined>;

/** Ends the onboarding: from then on a case with all that the client has entered is worked on. */
@Service()
export class Submission {
  private readonly service = inject(OnboardingService);
  private readonly cases = inject(SupportClientSpaceCase);
  private readonly printingReportService = inject(PrintingReportService);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly authService = inject(AuthService);
  private readonly sequences = inject(Sequences);
  private readonly saving = saver();

  readonly isRunning = this.saving.isSaving;
  /** Why the onboarding is still open. */
  readonly failure = this.saving.message;
  readonly caseNumber = ofCompany('');
  readonly lacksContacts = ofCompany(false);

  /** Answers whether the case is there; `look` looks again for one without an answer. */
  async submit(look?: Observable<object>): Promise<boolean> {
    // With a `look` this sequence isn't the one handed to the saver; the look brings its own way
    // on to the steps after the case.
    const submission = this.sequences.of((answered) => {
      // Logs the error and gives undefined, so one lost answer doesn't break off the chain; each
      // caller decides what undefined means.
      const replied: Replied = (call) =>
        answered(call).catch((error): undefined => void console.error(error));
      return this.openCase(answered, replied);
    });
    // openCase() ends with {}, which counts as true though it is empty.
    return !!(await this.saving.send(look ?? submission));
  }

  /** They replace those that our staff know: others may have corrected them since this tab has read them. */
  private async sendContacts(replied: Replied): Promise<void> {
    const sections = [clientDetails.email.section, authorizedContacts.list.section];
    // The bodies keep the order of `sections`, by which valueOf finds the right one.
    const bodies = await Promise.all(
      sections.map((section) => replied(this.service.read(section))),
    );
    // May be called only once isRead holds, since it takes the body for granted. contactsToSend()
    // asks for fields of just these two sections; blank values fill in what a body doesn't give.
    const valueOf: ValueOf = ({ section, name }) => {
      const body = bodies[sections.indexOf(section)]!;
      return { ...section.blank, ...section.read(body) }[name] as never;
    };
    // The list sent replaces the stored one, so a section that is lost or incomplete stops the
    // sending; otherwise known contacts could be overwritten with blanks.
    const isRead = bodies.every(
      (body, at) => body && !Object.keys(sections[at].lackingIn(body)).length,
    );
    const sent =
      isRead &&
      (await replied(this.service.updateClientSpaceClientContactsData(contactsToSend(valueOf))));
    // True in three cases: the sections weren't fully read, the answer was lost, or the contacts
    // were refused. None of them fails the submission.
    this.lacksContacts.set(!sent || isRefused(sent));
  }

  private async openCase(answered: Answered, replied: Replied): Promise<object> {
    const report = await replied(this.service.setOrientationService('COMPLETE'));
    // The status may have changed although the answer was lost, so it is set back before the
    // failure is reported.
    if (!report) throw await this.reopened(defaultText, replied);
    // Ends here before a case is asked for, and the status isn't set back.
    if (isRefused(report)) return report;

    // An empty text may stand in place of the list, and null in place of a line.
    const lines: (string | null)[] = report.orientation?.[0]?.reportData || [];
    // ['R&D', null, 'End'] becomes 'R and D\n\nEnd\n'.
    const caseInfo = lines.map((line) => `${line ?? ''}\n`.replaceAll('&', ' and ')).join('');
    const request = {
      caseInfo,
      caseType: '590',
      category: 'Implementation',
      priority: 'Medium',
      subject: 'New Client',
    };
    // Shared by the callback and the catch block: the callback may run again long after this
    // method has failed, when `lookAgain` finds the case.
    let isOpenAgain = false;
    try {
      return await this.cases.open(request, answered, async (opened) => {
        if (isRefused(opened)) throw new LostChange(caseFailed, 'failed');
        // By then reopened() has asked for INPROCESS; on the first pass the flag is false and the
        // status is not sent twice.
        if (isOpenAgain) await replied(this.service.setOrientationService('COMPLETE'));
        // Runs alongside the file and the data move and is awaited at the end, so lacksContacts is
        // settled before the completed page shows.
        const contacts = this.sendContacts(replied);
        await this.attach(opened.rowGUID, report, caseInfo, replied);
        await replied(this.service.orientationDataMove(opened.rowGUID));
        await contacts;
        this.caseNumber.set(opened.caseNumber);
        this.localStorageService.setLocalStorage('isOnboardingDone', 'done');
        return {};
      });
    } catch (error) {
      isOpenAgain = true;
      const { message, outcome, lookAgain } = error as LostChange;
      // A certain failure gets the plain text; any other outcome keeps its own message and,
      // through `lookAgain`, the chance to find the case later.
      const reason = outcome === 'failed' ? caseFailed : message;
      throw await this.reopened(reason, replied, outcome, lookAgain);
    }
  }

  /** Lets the client in again, who could neither change anything nor submit it. */
  private async reopened(
    reason: string,
    replied: Replied,
    outcome: LostChange['outcome'] = 'failed',
    lookAgain?: Observable<object>,
  ): Promise<LostChange> {
    // The error is returned, not thrown, so callers write `throw await`. If this call is lost or
    // refused too, the text tells the client to turn to Support.
    const reply = await replied(this.service.setOrientationService('INPROCESS'));
    const isOpen = reply && !isRefused(reply);
    const text = isOpen
      ? reason
      : `${reason}\nYour onboarding could not be opened again. Please contact Support before you try again.`;
    return new LostChange(text, outcome, lookAgain);
  }

  /** The case can be worked on without the file. */
  private async attach(
    rowGUID: string,
    { reportDataFormat }: Sparse<OnboardingReport>,
    caseInfo: string,
    replied: Replied,
  ): Promise<void> {
    // Errors in printing are caught below, and a lost upload comes back as undefined from
    // `replied`; both are just logged, and openCase() goes on.
    try {
      // The format may be an empty text or hold null, and both leave no rows. The heading text
      // ends before 'Client Space Data:', or is the whole text if that isn't in it.
      const pdf = await this.printingReportService.printGSWCaseCreationPDF({
        title: 'GSW',
        rows: (reportDataFormat || []).filter(Boolean),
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
