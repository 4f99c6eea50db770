/*
 * Sends the typed address to the back office, together with the user id when a password is wanted,
 * and shows the outcome as an alert. submit() blocks a repeat through submitted and passes answers
 * and failures alike to show(). An accepted request locks the form; after anything else the user
 * may try again, at once or after a change, depending on what was asked and how it failed.
 */
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { disabled, form, FormField, pattern } from '@angular/forms/signals';
import { Router } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom, from } from 'rxjs';
import { isUnanswered } from '../../core/back-office/fate';
import { filled } from '../../core/back-office/filled';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { storedEmailPattern } from '../../core/ui/field/email-pattern';
import { TextField } from '../../core/ui/field/text-field';
import { ForgotUsernamePasswordService, noAnswer } from './forgot-username-password-service';

export type ForgotWhat = 'Forgot Username' | 'Forgot Password';

/** Has the back office send a user name or a new password; offers registration to who has neither. */
@Component({
  selector: 'app-forgot-dialog',
  imports: [DialogFrame, FormField, GlobalDisplayMessage, TextField, TranslatePipe],
  templateUrl: './forgot-dialog.html',
  styleUrl: './forgot-dialog.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ForgotDialog {
  readonly forgotWhat = input.required<ForgotWhat>();
  readonly passcodeExpired = input(false);

  protected readonly alert = inject(DisplayAlertMessageService);
  protected readonly handle = inject(DialogHandle);
  private readonly forgotUsernamePasswordService = inject(ForgotUsernamePasswordService);
  private readonly router = inject(Router);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);

  private readonly close = viewChild.required<ElementRef<HTMLElement>>('close');
  /**
   * Goes to true once and is not taken back while the dialog lives.
   */
  protected readonly accepted = signal(false);
  private readonly typed = signal({ userId: '', emailAddress: '' });
  /**
   * The pattern concerns the address alone, whereas disabled is set on the root path and so rests
   * both fields.
   */
  protected readonly form = form(this.typed, (path) => {
    pattern(path.emailAddress, storedEmailPattern);
    disabled(path, { when: () => this.accepted() });
  });

  protected readonly forPassword = computed(() => this.forgotWhat() === 'Forgot Password');
  protected readonly showEswRegistrationOption = signal(false);
  /**
   * An offer to register outweighs what was forgotten, so the title changes once such an answer
   * has come.
   */
  protected readonly title = computed(() => {
    if (this.showEswRegistrationOption()) return 'Shared.ForgotUsername.title_user_reg';
    return this.forPassword()
      ? 'Shared.ForgotPassword.title'
      : 'Shared.ForgotUsername.title_username';
  });
  protected readonly instruction = computed(() => {
    if (!this.forPassword()) return 'Shared.ForgotUsername.txt_prvd_email';
    return `Shared.ForgotPassword.${this.passcodeExpired() ? 'txt_expired' : 'txt_instr'}`;
  });
  /** What was sent is sent again only after a change. */
  private readonly submitted = linkedSignal({ source: this.typed, computation: () => false });
  /**
   * An empty address is ruled out by a test of its own, so this doesn't depend on how the pattern
   * treats an empty field.
   */
  protected readonly submitDisabled = computed(
    () => this.submitted() || !this.typed().emailAddress || !this.form().valid(),
  );

  constructor() {
    // The message lives in a service and would outlast the dialog if it were not cleared here.
    this.destroyRef.onDestroy(() => this.alert.resetGlobalMessage());
  }

  protected submit() {
    if (this.submitDisabled()) return;
    const { userId, emailAddress } = this.typed();
    const request = this.forPassword()
      ? this.forgotUsernamePasswordService.forgotPasswordNoSession(userId, emailAddress)
      : this.forgotUsernamePasswordService.forgetUsernameNoSession(emailAddress);
    // Set before the answer arrives, so that a second submit of the same values stops at the guard
    // above.
    this.submitted.set(true);
    // Who closes the dialog still gets the mail.
    from(firstValueFrom(request))
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        // Destroying the dialog ends only this listening, since the promise holds the request. No
        // late answer then sets an alert for a dialog that is gone.
        next: ({ JSONOUT }) => this.show(filled(JSONOUT, noAnswer)),
        error: (error) => {
          // The new password may be on its way, and the next one would replace it.
          const isLost = this.forPassword() && isUnanswered(error);
          const text = this.translate.instant('Shared.ForgotPassword.txt_lost');
          // The empty successMessage of noAnswer takes show() down its failure path.
          this.show({ ...noAnswer, errorMessage: isLost ? [text] : [] });
          // For a password show() leaves the block in place; after a failed request it is lifted
          // here, so the same values may be sent again.
          this.submitted.set(false);
        },
      });
  }

  protected openEswUserRegistrationPage() {
    this.handle.close();
    this.router.navigateByUrl('/esw-user-registration');
  }

  private show({ successMessage, errorMessage, showEswRegistrationOption }: typeof noAnswer) {
    this.showEswRegistrationOption.set(showEswRegistrationOption);
    if (successMessage) {
      // Accepted, yet a warning if the person has no portal user: there is still something to do.
      const type = showEswRegistrationOption ? 'warning' : 'success';
      this.alert.setGlobalMessage(true, type, successMessage);
      this.accepted.set(true);
      // The fields and their button rest from now on.
      afterNextRender(() => this.close().nativeElement.focus(), { injector: this.injector });
      return;
    }
    // A new password is asked for again only after a change; the user name at once.
    if (!this.forPassword()) this.submitted.set(false);
    // From the messages A and B, a password request shows "A, B" and a user name request only "A".
    const text = this.forPassword() ? errorMessage.join(', ') : errorMessage[0];
    this.alert.setGlobalMessage(true, 'warning', text);
  }
}
