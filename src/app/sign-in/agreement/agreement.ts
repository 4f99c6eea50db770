/*
 * Shows the agreement text in a dialog that offers just two ways out, accepting or declining.
 * Accepting records the consent, completes the sign-in, closes the dialog and then leads either to
 * the news or straight to `redirect`. Declining closes it and logs the user out. The sign-in isn't
 * completed before the user has agreed, so the order inside `clickedAgree` matters.
 */
import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AuthService } from '../../core/session/auth-service';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { Unread } from '../../core/ui/unread';
import { LoginService } from '../login/login-service';
import { News } from '../news/news';
import { NewsService } from '../../client-portal/news-service';
import { AgreementContent, AgreementService } from './agreement-service';

/** What a client user or an employee accepts before the portal opens. Needs a large dialog. */
@Component({
  selector: 'app-agreement',
  hostDirectives: [Unread],
  imports: [DialogFrame, TranslatePipe],
  template: `
    <app-dialog-frame [title]="'Shared.Agreement.txt_title' | translate" [closable]="false">
      <!-- It is there to be read, and whoever presses Enter once more must not cancel. -->
      <div ngbAutofocus tabindex="-1" [innerHTML]="agreementContent().content"></div>
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="clickedCancel()">
          {{ 'Shared.CommonData.txt_can' | translate }}
        </button>
        <button type="button" class="btn btn-primary" (click)="clickedAgree()">
          {{ 'Shared.Agreement.txt_agree' | translate }}
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class Agreement {
  readonly agreementContent = input.required<AgreementContent>();
  /** Where the user goes after accepting. */
  readonly redirect = input.required<string>();
  /** Runs once the user has arrived there; not when news come first. */
  readonly callbackFunc = input<() => void>();

  private readonly agreementService = inject(AgreementService);
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly handle = inject(DialogHandle);
  private readonly loginService = inject(LoginService);
  private readonly router = inject(Router);
  private readonly newsService = inject(NewsService);

  protected async clickedAgree() {
    // Another tab may have a user of its own by now, who has agreed to nothing.
    if (this.authService.askToReload()) return;
    // The consent is stored under the user whom `AuthService` names at this moment, which is why
    // the check for another tab's user has to come first.
    this.agreementService.storeUserConsent();
    this.authService.completeSignIn();
    const { result: closed } = this.handle;
    this.handle.close();
    // Waits until this dialog has closed, so the news dialog or the navigation doesn't start while
    // it is still there.
    await closed;
    const newsModalData = this.newsService.newsModalData();
    if (newsModalData?.length) {
      // The news dialog takes over `redirect`, so no navigation happens here. A missing or empty
      // list goes to the other branch.
      this.dialog.open(News, {
        size: 'lg',
        escape: false,
        inputs: { newsModalData, redirect: this.redirect() },
      });
    } else {
      this.loginService.isLoginLoading.set(true);
      // `replaceUrl` puts the target in place of the current history entry, so the Back button
      // doesn't lead to the page where the agreement was shown.
      this.router
        .navigateByUrl(this.redirect(), { replaceUrl: true })
        .then(() => this.callbackFunc()?.());
    }
  }

  protected clickedCancel() {
    this.handle.close();
    // Tells the sign-in side that the typed password is used up, before the session itself ends.
    this.loginService.passwordSpent.next();
    this.authService.logout('agreementDeclined');
  }
}
