import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { emailPattern } from '../shared/email-pattern';
import { ForgotReply, ForgotUsernamePasswordService } from './forgot-username-password-service';

export type ForgotWhat = 'Forgot Username' | 'Forgot Password';

/** Has the back office send a user name or a new password; offers registration to who has neither. */
@Component({
  selector: 'app-forgot-dialog',
  imports: [DialogFrame, GlobalDisplayMessage, ReactiveFormsModule, TranslatePipe],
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
  private readonly destroyRef = inject(DestroyRef);

  protected readonly form = inject(NonNullableFormBuilder).group({
    userId: '',
    emailAddress: ['', [Validators.required, Validators.pattern(emailPattern)]],
  });
  private readonly formStatus = toSignal(this.form.statusChanges, {
    initialValue: this.form.status,
  });

  protected readonly forPassword = computed(() => this.forgotWhat() === 'Forgot Password');
  protected readonly showEswRegistrationOption = signal(false);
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
  protected readonly accepted = computed(() => this.formStatus() === 'DISABLED');
  private readonly submitted = signal(false);
  protected readonly submitDisabled = computed(
    () => this.submitted() || this.formStatus() !== 'VALID',
  );

  constructor() {
    this.form.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => this.submitted.set(false));
    this.destroyRef.onDestroy(() => this.alert.resetGlobalMessage());
  }

  protected submit() {
    const { userId, emailAddress } = this.form.getRawValue();
    const request = this.forPassword()
      ? this.forgotUsernamePasswordService.forgotPasswordNoSession(userId, emailAddress)
      : this.forgotUsernamePasswordService.forgetUsernameNoSession(emailAddress);
    this.submitted.set(true);
    request.pipe(takeUntilDestroyed(this.destroyRef)).subscribe({
      next: ({ JSONOUT }) => this.show(JSONOUT),
      error: () => this.show({}),
    });
  }

  protected openEswUserRegistrationPage() {
    this.handle.close();
    this.router.navigateByUrl('/esw-user-registration');
  }

  private show({
    successMessage,
    errorMessage,
    showEswRegistrationOption,
  }: ForgotReply['JSONOUT']) {
    this.showEswRegistrationOption.set(!!showEswRegistrationOption);
    if (successMessage) {
      const type = showEswRegistrationOption ? 'warning' : 'success';
      this.alert.setGlobalMessage(true, type, successMessage);
      this.form.disable();
      return;
    }
    // A new password is asked for again only after a change; the user name at once.
    if (!this.forPassword()) this.submitted.set(false);
    const text = this.forPassword() ? errorMessage?.join(', ') : errorMessage?.[0];
    this.alert.setGlobalMessage(true, 'warning', text);
  }
}
