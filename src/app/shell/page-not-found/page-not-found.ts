import { Location } from '@angular/common';
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { AlertBox } from '../../core/messages/alert-box';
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
        <h1 class="mb-3">An Error Has Occurred</h1>
        <app-alert-box type="danger" [text]="errorMessage" />
        <div>
          <button type="button" class="btn btn-primary" (click)="goToBack()">BACK</button>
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

  protected readonly errorMessage = `We apologize, but your request cannot be processed at this time.${this.advice()}`;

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
    const { clientSupportPhone, serviceCenterPhone } = settings;
    switch (this.authService.getUserType()) {
      case 'C':
        return this.authService.getIsGswClient() === 'Yes'
          ? `\u2002\u2002Please try again or contact your Implementation Specialist at ${clientSupportPhone} for assistance.`
          : ` Please try again or contact your Payroll Account Manager or Relationship Manager, Human Resources at ${clientSupportPhone} for assistance.`;
      case 'E':
        return ` Please try again or contact the Employee Service Center at ${serviceCenterPhone} for assistance.`;
      default:
        return ' Please try again after some time.';
    }
  }
}
