import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { AuthService } from '../../core/session/auth-service';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { userMark } from '../../core/storage/user-mark';
import { Dialog } from '../../core/ui/dialog/dialog';

export interface AgreementContent {
  /** HTML */
  content: string;
}

@Service()
export class AgreementService {
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly translate = inject(TranslateService);

  /** Whether the signed-in user must accept an agreement before going on. */
  getCheckForAgreement(): boolean {
    return !this.userConsents().includes(this.user());
  }

  /** Shows it; who accepts goes on to `redirect`, and who declines is signed out. */
  async open(redirect: string, callbackFunc?: () => void): Promise<void> {
    const { Agreement } = await import('./agreement');
    const agreementContent =
      this.authService.getUserType() === 'C'
        ? this.getCSWAgreementContent()
        : this.getESWAgreementContent();
    this.dialog.open(Agreement, {
      size: 'lg',
      escape: false,
      inputs: { agreementContent, redirect, callbackFunc },
    });
  }

  getCSWAgreementContent(): AgreementContent {
    return { content: this.translate.instant('Shared.Agreement.txt_csw') };
  }

  getESWAgreementContent(): AgreementContent {
    return { content: this.translate.instant('Shared.Agreement.txt_esw') };
  }

  storeUserConsent(): void {
    const users = [...this.userConsents(), this.user()];
    this.localStorageService.setJSONLocalStorage('userConsent', users);
  }

  /** A browser may be shared, and each of its users is asked. */
  private userConsents(): string[] {
    const users = this.localStorageService.getJSONLocalStorage<unknown>('userConsent');
    // Once it named them in a readable way: they are asked again.
    return Array.isArray(users) ? users : [];
  }

  /** Staff who act for a user answer in that user's name. */
  private user(): string {
    return userMark(this.authService.getExternalLoggedInUser());
  }
}
