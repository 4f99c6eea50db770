/*
 * Gathers the borrower's details in a dialog, stores them and saves the filled-in application as a
 * PDF. Before storing, the record is read once more to find clashes with what is stored by now;
 * then the application is requested from the form's values and the figures passed in. Both
 * requests go through one saver, whose message decides how to go on after a failure. The form
 * counts as unsaved until the details are stored and the PDF is handed over.
 */
import { Component, inject, input, signal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { filled, type Sparse } from '../../core/back-office/filled';
import { saver } from '../../core/back-office/save';
import { replyTo } from '../../core/back-office/reply';
import { inTime } from '../../core/back-office/sending';
import { DateFormatter } from '../../core/dates/date-formatter';
import { isPdf } from '../../core/files/base64';
import { AlertBox } from '../../core/messages/alert-box';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { Helpers } from '../../core/phone/helpers';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { DateField } from '../../core/ui/date-field/date-field';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { clashTeller } from '../../core/ui/field/clashes';
import { TextField } from '../../core/ui/field/text-field';
import { Icon } from '../../core/ui/icon/icon';
import { joined } from '../../core/ui/text/texts';
import { WebLink } from '../../core/ui/text/web-link';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { asPrinted, type Application, type ApplicationType } from './application';
import type { Day, FormType } from './loan';
import {
  noBorrower,
  PppLoanEstimatorService,
  type Borrower,
  type Companies,
} from './ppp-loan-estimator-service';
import { tell } from './tell';

/** Collects what the application says about the borrower, and has it filled in. */
@Component({
  selector: 'app-ppp-print-application',
  imports: [
    AlertBox,
    DateField,
    DialogFrame,
    FormField,
    Icon,
    ReplyBox,
    TelvaroLoader,
    TextField,
    WebLink,
  ],
  templateUrl: './print-application.html',
  styleUrl: './print-application.scss',
})
export class PrintApplication {
  private readonly service = inject(PppLoanEstimatorService);
  private readonly authService = inject(AuthService);
  private readonly dates = inject(DateFormatter);
  private readonly dialogs = inject(Dialog);
  private readonly helpers = inject(Helpers);
  protected readonly dialog = inject(DialogHandle);

  readonly companies = input.required<Companies>();
  readonly userName = input.required<string | null>();
  readonly formType = input.required<FormType>();
  /** Then nothing can be printed. */
  readonly hasSeveralFeins = input.required<boolean>();
  readonly application = input.required<Application>();

  protected readonly instructionsUrl = settings.pppForgivenessInstructionsUrl;
  /**
   * Starts empty, and printing takes it as a chosen type without asking again, so a choice must
   * come before.
   */
  protected readonly applicationType = signal<ApplicationType | ''>('');
  /**
   * The constant assertion keeps each type as its literal, so that it fits the signal above.
   */
  protected readonly applicationTypes = [
    { type: 'Standard', name: 'Standard form', text: 'PPP Loan Forgiveness Application' },
    { type: 'EZ', name: 'EZ form', text: 'PPP Loan Forgiveness Application Form 3508EZ' },
  ] as const;

  protected readonly details = replyTo(
    () => (this.hasSeveralFeins() ? undefined : this.companies()),
    (companies) => this.service.getBorrowerDetails(companies, this.userName()!),
  );
  /** What the user saved here before goes before the company's own record. */
  protected readonly form = form(
    this.details.draft((details) => {
      const { userSavedBorrowerInfo, telvaroBorrowerInfo } = details?.content ?? {};
      // One record is taken as a whole: the company's own is used only if no saved one exists, and
      // empty fields of a saved record aren't completed from it.
      const borrower = borrowerIn(userSavedBorrowerInfo?.[0] ?? telvaroBorrowerInfo?.[0]);
      const { addressLine1, addressLine2, city, state, zipCode, ...others } = borrower;
      const address = { addressLine1, addressLine2, city, state, zipCode };
      // The address is nested for the form only and flattened again before saving. The contact
      // fields are no part of a borrower, so they begin empty here and aren't stored with the
      // details.
      return { ...others, address, ...contact };
    }),
  );
  protected readonly saving = saver();
  private readonly clashes = clashTeller(() => this.form);
  /** What somebody else has stored since, where it is otherwise here. */
  protected readonly news = this.clashes.beside(() => undefined);

  constructor() {
    askBeforeLeaving(() => this.form().dirty());
  }

  /**
   * Goes on by the outcome of saving. Saved details lead to printing; refused ones are reported,
   * but printing follows all the same; after another failure it is reported and nothing is
   * printed. Without any outcome it ends quietly.
   */
  protected async saveBorrowerDetailsAndPrintApplication(): Promise<void> {
    const saved = await this.saving.send(async () => {
      // A record that never comes must not keep the user from printing.
      await inTime(this.details.reload());
      // Needs the reload before it, since a clash shows only against the record as it is stored
      // now. If there is one, nothing is sent, and the user gets to see it first.
      return this.clashes.tell() ? undefined : this.saveBorrowerDetails();
    });
    // Brings success and failure into one value: a reply gives "saved", a failure the outcome of
    // its message, and neither of them undefined.
    const outcome = saved ? 'saved' : this.saving.message()?.outcome;
    // The user has left, or has something to see first.
    if (!outcome) return;
    if (!saved) {
      await tell(this.dialogs, 'Error saving borrower data. Please try again.', 'Close');
      // The application needs no saved details, but a back office that answers.
      if (outcome !== 'refused') return;
    }
    // The outcome above is read before this call, because printing uses the same saver and may
    // leave a message of its own.
    const isPrinted = await this.printPPPApplication();
    // What was refused is still unsaved.
    if (isPrinted && outcome !== 'refused') this.form().reset();
  }

  private saveBorrowerDetails() {
    const { id, clientIds } = this.companies();
    // Takes the address apart from the rest so that both can be spread into the flat record that
    // the back office stores.
    const { address, ...entered } = this.form().value();
    const borrowerInfo = {
      id: '',
      userName: this.userName(),
      dataSource: 'Solvane',
      dateUpdated: '',
      ...borrowerIn({ ...entered, ...address }),
      clientIdOrFein: id,
      clientIds: clientIds.join(', '),
    };
    // The company ids go out twice: as one text within the record, such as "12, 34", and as a list
    // beside it.
    return this.service.saveBorrowerDetails(borrowerInfo, clientIds);
  }

  /**
   * True only after the file has been handed over for saving; the caller resets the form on the
   * strength of it.
   */
  private async printPPPApplication(): Promise<boolean> {
    const applicationType = this.applicationType() as ApplicationType;
    // Address and phone are taken out of the borrower because the request carries them under other
    // names, the address as a single text.
    const { address, phone, ...borrower } = this.form().value();
    const { addressLine1, city, state, zipCode } = address;
    const request = {
      userName: this.userName(),
      applicationType,
      appData: {
        borrowerInfo: {
          ...borrower,
          businessAddress: joined(', ', addressLine1, city, state, zipCode),
          businessPhone: phone,
          loanIncreaseDate: this.dates.format(borrower.loanIncreaseDate),
        },
        ...asPrinted(this.application(), applicationType),
      },
    };
    // Read before the wait for the reply, so the file is named after the client of the moment when
    // printing was asked for.
    const clientId = this.authService.getClientID();
    const printed = await this.saving.send(
      this.service.printApplication(this.companies(), request, this.formType()),
    );
    // No reply and no message means that there is nothing to report, so no dialog opens.
    if (!printed && !this.saving.message()) return false;
    // A reply may arrive and still be no PDF. Without this check its content would be saved under
    // a PDF's name. The reply itself is tested first, as there is no data to look at without it.
    if (!printed || !(await isPdf(printed.data))) {
      await tell(this.dialogs, 'Error saving loan estimator data. Please try again.', 'Close');
      return false;
    }
    // The last part of the name is the milliseconds of the current second, 0 to 999, as in "123 -
    // EZ - 457.pdf".
    await this.helpers.saveFile(
      `${clientId} - ${applicationType} - ${new Date().getMilliseconds()}.pdf`,
      new Blob([printed.data], { type: 'application/pdf' }),
    );
    return true;
  }
}

/** What the user enters for each application. */
const contact = {
  primaryContact: '',
  phone: '',
  emailAddress: '',
  loanIncreaseAmount: '',
  loanIncreaseDate: null as Day,
  eeLoanApplication: '',
  eeForgivenessApplication: '',
};

/** What the back office knows of the borrower, or stores: nothing else of the record. */
function borrowerIn(record?: Sparse<Borrower>): Borrower {
  // The names come from noBorrower and not from the record, so further fields of a reply or of the
  // form are left behind.
  const names = Object.keys(noBorrower) as (keyof Borrower)[];
  const known = filled(record, noBorrower);
  return Object.fromEntries(names.map((name) => [name, known[name]])) as Borrower;
}
