import { Location } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { AlertBox } from '../../core/messages/alert-box';
import { pageTitle } from '../../core/page/page-title';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';

/** Takes the place of a page that doesn't exist or that the user may not open. */
@Component({
  selector: 'app-page-not-found',
  imports: [AlertBox],
  template: `
    <main class="container py-5">
      <button
        type="button"
        class="btn btn-link d-none d-sm-inline-block p-0 mb-4"
        (click)="navigateToDashboard()"
      >
        <img src="/assets/images/brand/telvaro_logo.png" alt="Telvaro Logo" height="40" />
      </button>
      <div class="card card-body p-4">
        <h1 class="mb-3">{{ texts().title }}</h1>
        <app-alert-box type="danger" [text]="errorMessage()" />
        <div>
          <button type="button" class="btn btn-primary" (click)="goToBack()">
            {{ texts().txt_back }}
          </button>
        </div>
      </div>
    </main>
  `,
  styles: `
    main {
      max-width: 48rem;
    }
  `,
})
export class PageNotFound {
  private readonly authService = inject(AuthService);
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  private readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_not_found;
  protected readonly errorMessage = computed(() => `${this.texts().txt_sorry}${this.advice()}`);

  constructor() {
    pageTitle(() => this.texts().title);
    // Opened by its address, the page comes before the portal that knows the employee's language.
    if (this.authService.getUserType() === 'E') this.i18.load_Login_Language('lang_emp');
  }

  navigateToDashboard(): void {
    const pages = { C: '/client/dashboard', E: '/employee/dashboard', I: '/login' };
    this.router.navigateByUrl(pages[this.authService.getUserType() ?? 'I']);
  }

  goToBack(): void {
    // Opened in a tab of its own, the page has nothing behind it.
    if (history.length > 1) this.location.back();
    else this.navigateToDashboard();
  }

  private advice(): string {
    const { txt_call, txt_help, txt_later } = this.texts();
    const { clientSupportPhone, serviceCenterPhone } = settings;
    switch (this.authService.getUserType()) {
      case 'C':
        return this.authService.getIsGswClient() === 'Yes'
          ? `\u2002\u2002Please try again or contact your Implementation Specialist at ${clientSupportPhone} for assistance.`
          : ` Please try again or contact your Payroll Account Manager or Relationship Manager, Human Resources at ${clientSupportPhone} for assistance.`;
      case 'E':
        return ` ${txt_call} ${serviceCenterPhone} ${txt_help}`;
      default:
        return ` ${txt_later}`;
    }
  }
}
