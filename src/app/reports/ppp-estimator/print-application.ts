import { Component, inject, input, signal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { saver } from '../../core/back-office/save';
import { replyTo } from '../../core/back-office/reply';
import { DateFormatter } from '../../core/dates/date-formatter';
import { AlertBox } from '../../core/messages/alert-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { Helpers } from '../../core/phone/helpers';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { DateField } from '../../core/ui/date-field/date-field';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { TextField } from '../../core/ui/field/text-field';
import { Icon } from '../../core/ui/icon/icon';
import { WebLink } from '../../core/ui/text/web-link';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { linesOf, type Application, type ApplicationType } from './application';
import type { Day, FormType } from './loan';
import {
  PppLoanEstimatorService,
  type BorrowerRecord,
  type Companies,
} from './ppp-loan-estimator-service';

/** Collects what the application says about the borrower, and has it filled in. */
@Component({
  selector: 'app-ppp-print-application',
  imports: [AlertBox, DateField, DialogFrame, FormField, Icon, TelvaroLoader, TextField, WebLink],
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
  protected readonly applicationType = signal<ApplicationType | ''>('');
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
      return borrower(userSavedBorrowerInfo?.[0] ?? telvaroBorrowerInfo?.[0]);
    }),
  );
  protected readonly saving = saver();

  constructor() {
    askBeforeLeaving(() => this.form().dirty());
  }

  protected async saveBorrowerDetailsAndPrintApplication(): Promise<void> {
    const { id, clientIds } = this.companies();
    const { businessTin, naicsCode, payPeriods, legalName, dbaName, ...others } =
      this.form().value();
    const { addressLine1, addressLine2, city, state, zipCode } = others;
    const borrowerInfo = {
      id: '',
      userName: this.userName(),
      dataSource: 'Solvane',
      dateUpdated: '',
      legalName,
      dbaName,
      addressLine1,
      addressLine2,
      city,
      state,
      zipCode,
      businessTin,
      naicsCode,
      payPeriods,
      clientIdOrFein: id,
      clientIds: clientIds.join(', '),
    };
    await this.saving.send(this.service.saveBorrowerDetails(borrowerInfo, clientIds));
    const outcome = this.saving.message()?.outcome;
    if (outcome && outcome !== 'saved' && outcome !== 'information') {
      await this.tell('Error saving borrower data. Please try again.');
      // The application needs no saved details, but a back office that answers.
      if (outcome !== 'refused') return;
    }
    await this.printPPPApplication();
  }

  private async printPPPApplication(): Promise<void> {
    const applicationType = this.applicationType() as ApplicationType;
    const borrower = this.form().value();
    const request = {
      userName: this.userName(),
      applicationType,
      appData: {
        borrowerInfo: {
          legalName: borrower.legalName,
          dbaName: borrower.dbaName,
          businessAddress: [borrower.addressLine1, borrower.city, borrower.state, borrower.zipCode]
            .filter(Boolean)
            .join(', '),
          businessTin: borrower.businessTin,
          naicsCode: borrower.naicsCode,
          businessPhone: borrower.phone,
          primaryContact: borrower.primaryContact,
          emailAddress: borrower.emailAddress,
          loanIncreaseAmount: borrower.loanIncreaseAmount,
          loanIncreaseDate: this.dates.format(borrower.loanIncreaseDate),
          eeLoanApplication: borrower.eeLoanApplication,
          eeForgivenessApplication: borrower.eeForgivenessApplication,
          payPeriods: borrower.payPeriods,
        },
        ...linesOf(this.application(), applicationType),
      },
    };
    const printed = await this.saving.send(
      this.service.printApplication(this.companies(), request, this.formType()),
    );
    // A refusal comes as JSON in place of the file.
    if (!printed || printed.data.type.startsWith('application/json')) {
      await this.tell('Error saving loan estimator data. Please try again.');
      return;
    }
    const clientId = this.authService.getClientID();
    await this.helpers.saveFile(
      `${clientId} - ${applicationType} - ${new Date().getMilliseconds()}.pdf`,
      new Blob([printed.data], { type: 'application/pdf' }),
    );
    this.form().reset();
  }

  private tell(message: string): Promise<unknown> {
    return this.dialogs.confirm({
      title: 'PPP Loan Forgiveness Estimator',
      message,
      buttons: ['Close'],
      size: 'md',
      closable: true,
    });
  }
}

function borrower(record?: BorrowerRecord) {
  return {
    legalName: record?.legalName ?? '',
    dbaName: record?.dbaName ?? '',
    addressLine1: record?.addressLine1 ?? '',
    addressLine2: record?.addressLine2 ?? '',
    city: record?.city ?? '',
    state: record?.state ?? '',
    zipCode: record?.zipCode ?? '',
    businessTin: record?.businessTin ?? '',
    naicsCode: record?.naicsCode ?? '',
    payPeriods: record?.payPeriods ?? null,
    primaryContact: '',
    phone: '',
    emailAddress: '',
    loanIncreaseAmount: '',
    loanIncreaseDate: null as Day,
    eeLoanApplication: '',
    eeForgivenessApplication: '',
  };
}
