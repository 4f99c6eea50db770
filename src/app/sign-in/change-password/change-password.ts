/*
 * Collects the old and the new password, checks them and sends the change to the portal the user
 * is in. What is typed lives in one signal, from which the rule checks and the state of the submit
 * button are derived. `submitPasswordChange` validates, sends and, on success, calls `finish`. How
 * the dialog ends depends on `pageSource`: a portal switch goes on at once, while otherwise the
 * dialog stays for a moment and then closes itself.
 */
import { Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { saver } from '../../core/back-office/save';
import { AlertBox } from '../../core/messages/alert-box';
import { ReplyBox } from '../../core/messages/reply-box';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { PortalToggleService } from '../portal-toggle-service';
import { LoadingPopup } from '../shared/loading-popup';
import { PasswordChecklist } from '../shared/password-checklist';
import { checkPasswordConditions, passwordRules } from '../shared/password-conditions';
import { passwordIn } from '../shared/password-in';
import { ChangePasswordService } from './change-password-service';

/** Replaces the signed-in user's password. Opens as a small dialog. */
@Component({
  selector: 'app-dashboard-change-password',
  imports: [AlertBox, DialogFrame, LoadingPopup, PasswordChecklist, ReplyBox, TranslatePipe],
  templateUrl: './change-password.html',
})
export class ChangePassword {
  /** Who demands the change: a portal switch or the sign-in; empty when the user asked for it. */
  readonly pageSource = input<'' | 'togglePortal' | 'login'>('');
  readonly passwordChangeCompleted = output<true>();

  private readonly authService = inject(AuthService);
  private readonly changePasswordService = inject(ChangePasswordService);
  private readonly dialog = inject(DialogHandle);
  private readonly portalToggleService = inject(PortalToggleService);

  /**
   * Type and name are read once, at creation, so the session and `loginModel` must be those of the
   * account concerned before the dialog opens.
   */
  protected readonly userType = this.authService.getUserType();
  protected readonly userName = this.portalToggleService.loginModel.email;

  protected readonly passwordIn = passwordIn;
  protected readonly typed = signal({ oldPassword: '', newPassword: '', confirmPassword: '' });

  protected readonly fields = computed(
    () =>
      [
        {
          name: 'oldPassword',
          label: this.pageSource() ? 'txt_c_t_pwd' : 'txt_c_pwd',
          rules: null,
        },
        { name: 'newPassword', label: 'txt_n_pwd', rules: passwordRules },
        { name: 'confirmPassword', label: 'txt_cnf_pwd', rules: passwordRules },
      ] as const,
  );

  protected readonly checkPasswordConditions = computed(() =>
    checkPasswordConditions(this.typed().newPassword),
  );
  protected readonly errorText = signal('');
  protected readonly saving = saver();
  protected readonly isChanged = signal(false);
  /**
   * Differing new passwords don't disable the button. With all rules met and something in the
   * confirmation field, it can be pressed, and `checkFields` then reports the mismatch.
   */
  protected readonly isDisableSubmitButton = computed(
    () =>
      this.saving.isSaving() ||
      this.isChanged() ||
      !this.typed().confirmPassword ||
      !Object.values(this.checkPasswordConditions()).every(Boolean),
  );

  private closing?: ReturnType<typeof setTimeout>;

  constructor() {
    // The dialog may go before the delay of `finish` is over; the timer would otherwise close it a
    // second time.
    inject(DestroyRef).onDestroy(() => clearTimeout(this.closing));
  }

  /** A method, since a listener that answers `false` keeps a touch from leading into the field. */
  protected unlock(box: HTMLInputElement): void {
    box.readOnly = false;
  }

  protected type(field: keyof ReturnType<typeof this.typed>, text: string): void {
    // Makes a new object each time, as the signal wouldn't notice a change inside the old one.
    this.typed.update((typed) => ({ ...typed, [field]: text }));
  }

  protected async submitPasswordChange(): Promise<void> {
    this.errorText.set(this.checkFields());
    // An error text stops the sending, and so does a change already made, for which the old
    // password no longer holds.
    if (this.errorText() || this.isChanged()) return;

    const { oldPassword, newPassword } = this.typed();
    const change = this.userType === 'E' ? 'goESWChangePassword' : 'goCSWChangePassword';
    const request = this.changePasswordService[change](oldPassword, newPassword);
    // `finish` runs just when `send` reports success; otherwise the dialog stays open with what
    // was typed.
    if (await this.saving.send(request)) this.finish();
  }

  protected closePopup() {
    // Asks first.
    if (this.saving.isSaving()) return this.dialog.dismiss();
    // The result tells the opener whether the password was changed. In a portal switch this way
    // out means it wasn't, and the session ends.
    this.dialog.close(this.isChanged() ? 'changed' : undefined);
    if (this.pageSource() === 'togglePortal') {
      this.authService.logout('Portal Toggle - Password modal closed');
    }
  }

  private checkFields(): string {
    // Reports the first problem in the order of the fields; an empty text means that all is well.
    const { oldPassword, newPassword, confirmPassword } = this.typed();
    if (!oldPassword) return 'Please enter your old password.';
    if (!newPassword) return 'Please enter your new password.';
    if (!confirmPassword) return 'Please confirm your new password.';
    return newPassword === confirmPassword
      ? ''
      : 'The new password and the confirm password fields do not match.';
  }

  private finish() {
    this.isChanged.set(true);
    if (this.pageSource() === 'togglePortal') {
      this.passwordChangeCompleted.emit(true);
      // Closes directly and not through `closePopup`, which would log the user out in a portal
      // switch.
      this.dialog.close();
      // `Switching` awaits the closing and resumes after this method has run to its end, so its
      // next request already finds the password blank.
      this.portalToggleService.loginModel.password = '';
    } else {
      // Leaves time to read the success message. The user may close earlier, and either way
      // `closePopup` hands over `changed`.
      this.closing = setTimeout(() => this.closePopup(), settings.setTimeSuccessMsg);
    }
  }
}
