/*
 * Takes an employee's details, checks them with `checkRegistration`, sends them to the back office
 * and tells the outcome in a notice dialog. What is typed lives in the signal
 * `userRegistrationModal`, around which the form is built, while `fieldMessages` holds what the
 * last check found wrong. After a success the form is emptied and `redirectToRelatedPortal` may
 * load the next page; if the reply asks for it, a device is paired before that. Half an hour
 * without a change empties the form too.
 */
import { Location } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  signal,
  TemplateRef,
  viewChild,
} from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { Router } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { isUnanswered } from '../../core/back-office/fate';
import type { Sparse } from '../../core/back-office/filled';
import { I18 } from '../../core/i18n/i18';
import { pageTitle } from '../../core/page/page-title';
import { isWebAddress } from '../../core/phone/web-address';
import { LOAD_PAGE } from '../../core/session/load-page';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { EnterGoesOn } from '../../core/ui/field/enter-goes-on';
import { focusFirst } from '../../core/ui/field/focus-first';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { MultiFactor } from '../multi-factor/multi-factor';
import { afterHalfHour } from '../shared/half-hour';
import { LoadingPopup } from '../shared/loading-popup';
import { PasswordChecklist } from '../shared/password-checklist';
import { checkPasswordConditions } from '../shared/password-conditions';
import {
  EswNewUserRegistrationService,
  RegistrationReply,
} from './esw-new-user-registration-service';
import { RegistrationField } from './registration-field';
import { checkRegistration, FieldMessages, UserRegistration } from './user-registration';

/**
 * With `closable` the notice is small and Escape closes it; otherwise it is large and Escape does
 * nothing.
 */
interface Notice {
  title: string;
  text: string;
  closable?: boolean;
}

/**
 * The same object is the starting value and what each reset puts back, so nothing may write into
 * it.
 */
const blank: UserRegistration = {
  userId: '',
  last4Ssn: '',
  dateOfBirth: '',
  emailAddress: '',
  employeeId: '',
  password1: '',
  password2: '',
  unsubscribe: '',
  securityQuestion: '',
  securityAnswer1: '',
  securityAnswer2: '',
};

/** Where an employee without a portal account creates one. */
@Component({
  selector: 'app-esw-user-registration',
  imports: [
    DialogFrame,
    EnterGoesOn,
    FormField,
    LoadingPopup,
    PasswordChecklist,
    RegistrationField,
    TranslatePipe,
  ],
  templateUrl: './registration.html',
  styleUrl: './registration.scss',
})
export class Registration {
  private readonly dialog = inject(Dialog);
  private readonly eswNewUserRegistrationService = inject(EswNewUserRegistrationService);
  private readonly i18 = inject(I18);
  private readonly loadPage = inject(LOAD_PAGE);
  private readonly location = inject(Location);
  private readonly multiFactor = inject(MultiFactor);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly router = inject(Router);
  private readonly translate = inject(TranslateService);

  /** As the back office knows them; the page shows them in its own language. */
  protected readonly securityQuestions = [
    "What is your Mother's maiden name?",
    'What are the last four digits of your SS#?',
    "What is your pet's name?",
    'What is your favorite color?',
    'What year were you born?',
    'What town did you go to high school in?',
  ];

  private readonly userRegistrationModal = signal(blank);
  protected readonly form = form(this.userRegistrationModal);
  protected readonly checkPasswordConditions = computed(() =>
    checkPasswordConditions(this.userRegistrationModal().password1),
  );
  /**
   * Keyed by field; an empty object means that nothing is known to be wrong.
   */
  protected readonly fieldMessages = signal<FieldMessages>({});

  protected readonly isLoading = signal(false);
  /**
   * The content of the one notice template, which every call of `show` uses again.
   */
  protected readonly notice = signal<Notice>({ title: '', text: '' });
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');
  private readonly noticeDialog =
    viewChild.required<TemplateRef<{ $implicit: DialogHandle }>>('noticeDialog');

  constructor() {
    pageTitle(() => this.i18.comp_register().txt_title);
    // The link that led here is gone.
    afterNextRender(() => this.heading().nativeElement.focus({ preventScroll: true }));
    askBeforeLeaving(() => this.form().dirty());
    // Each change of the model starts the half hour anew. The messages go with the values, as they
    // would otherwise stand at fields that are now blank.
    afterHalfHour(this.userRegistrationModal, () => {
      this.form().reset(blank);
      this.fieldMessages.set({});
    });
  }

  /**
   * Replaces all messages at once, so those of an earlier check don't linger. True means that no
   * rule is broken.
   */
  protected checkFields(): boolean {
    this.fieldMessages.set(checkRegistration(this.userRegistrationModal()));
    return !Object.keys(this.fieldMessages()).length;
  }

  /** What is typed anew is no longer wrong. Either of the two numbers will do, so one clears both. */
  protected clearMessage({ target }: Event) {
    // Works only while the id of each input is the name of its field.
    const typed = (target as HTMLElement).id as keyof UserRegistration;
    const answered = ['employeeId', 'last4Ssn'].includes(typed)
      ? ['employeeId', 'last4Ssn']
      : [typed];
    // Typing in `last4Ssn` turns { employeeId: 'txt_emp_ssn', dateOfBirth: 'txt_dob' } into {
    // dateOfBirth: 'txt_dob' }.
    this.fieldMessages.update((messages) =>
      Object.fromEntries(Object.entries(messages).filter(([field]) => !answered.includes(field))),
    );
  }

  /**
   * A reply without `telvaroresponse` counts as a failure and leaves the form filled, so that the
   * user can correct it and send again. The other two outcomes empty it.
   */
  protected async finalRegistrationSubmit() {
    // A second submit while the request runs would register the same employee twice.
    if (this.isLoading()) return;
    if (!this.checkFields()) {
      // The notice gives the focus back to where it was.
      const [firstField] = Object.keys(this.fieldMessages());
      // The keys stand in the order of the rules in `checkRegistration`, so a wrong date of birth
      // gets the focus before a wrong user id, whichever was typed last.
      focusFirst([...this.page.nativeElement.querySelectorAll<HTMLElement>(`#${firstField}`)]);
      await this.show({
        title: this.text('txt_war'),
        text: this.text('txt_val_err'),
        closable: true,
      });
      return;
    }
    this.isLoading.set(true);
    // A failed request becomes a reply without `telvaroresponse`, so it ends in the same branch as
    // a refusal. One that went unanswered has its own text; any other falls back to `txt_wrong`.
    const reply = await firstValueFrom(
      this.eswNewUserRegistrationService.registerNewEswUser(this.userRegistrationModal()),
    ).catch((error): Sparse<RegistrationReply> =>
      isUnanswered(error) ? { errorMessage: this.text('txt_unanswered') } : {},
    );
    this.isLoading.set(false);

    if (!reply.telvaroresponse) {
      await this.show({
        title: this.text('txt_war'),
        text: reply.errorMessage || this.text('txt_wrong'),
      });
    } else if (reply.mfauser && reply.pingresponse) {
      // Pairing reads the user id and the e-mail address from the form, so it has to come before
      // the reset.
      await this.pairDevice();
      const text = `${reply.telvaroresponse}\n${this.text('txt_reg_mfa')}`;
      const answer = await this.show({ title: '', text, closable: true });
      this.form().reset(blank);
      // Nothing comes back when the user took the ×: the page then stays, with an empty form.
      if (answer) this.redirectToRelatedPortal(reply);
    } else {
      await this.show({ title: this.text('txt_succ'), text: reply.telvaroresponse });
      // The reset also clears `dirty`, which `askBeforeLeaving` reads, so it comes before the
      // redirect.
      this.form().reset(blank);
      this.redirectToRelatedPortal(reply);
    }
  }

  protected goToBack() {
    // Opened from an e-mail, the page has none before it.
    if (history.length > 1) this.location.back();
    else this.router.navigateByUrl('/');
  }

  private pairDevice() {
    const { userId, emailAddress } = this.userRegistrationModal();
    return this.multiFactor.pairDevice({
      userId,
      userType: 'E',
      kind: 'Email',
      deviceValue: emailAddress,
      closable: false,
    });
  }

  /**
   * Stays on the page when the reply has no `successMessage`, or announces another site without
   * giving its address. Without `siteRedirect`, or with an address that `isWebAddress` turns down,
   * it loads '/'.
   */
  private redirectToRelatedPortal({ responseBody }: Sparse<RegistrationReply>) {
    const { successMessage, siteRedirect, siteRedirectUrl } = responseBody?.JSONOUT ?? {};
    if (!successMessage) return;
    if (siteRedirect && !siteRedirectUrl) return;
    // Our own sign-in page isn't one.
    this.loadPage(siteRedirect && isWebAddress(siteRedirectUrl) ? siteRedirectUrl : '/');
  }

  /** Resolves with "Close", or with nothing when the user took the ×. */
  private show(notice: Notice): Promise<unknown> {
    // Set before the dialog opens, as the template takes its texts from this signal.
    this.notice.set(notice);
    return this.dialog.open(this.noticeDialog(), {
      size: notice.closable ? 'sm' : 'lg',
      escape: !!notice.closable,
    }).result;
  }

  /**
   * `instant` doesn't wait for texts to load; the route resolves those of the registration before
   * it shows the page.
   */
  private text(name: string): string {
    return this.translate.instant(`Shared.Register.regTitlesErrorMessages.${name}`);
  }
}
