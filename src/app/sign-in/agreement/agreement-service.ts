import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { AuthService } from '../../core/session/auth-service';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { Dialog } from '../../core/ui/dialog/dialog';

export interface AgreementContent {
  /** HTML */
  content: string;
}

/** Consents by user id: a browser may be shared, and each of its users is asked. */
type UserConsents = Record<string, 'agreed'>;

@Service()
export class AgreementService {
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly translate = inject(TranslateService);

  /** Whether the signed-in user must accept an agreement before going on. */
  getCheckForAgreement(): boolean {
    return this.userConsents()[this.userId()] !== 'agreed';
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
    this.localStorageService.setJSONLocalStorage('userConsent', {
      ...this.userConsents(),
      [this.userId()]: 'agreed',
    });
  }

  private userConsents(): UserConsents {
    return this.localStorageService.getJSONLocalStorage<UserConsents>('userConsent') ?? {};
  }

  /** Staff who act for a user answer in that user's name. */
  private userId(): string {
    return this.authService.getExternalLoggedInUser() ?? '';
  }
}
