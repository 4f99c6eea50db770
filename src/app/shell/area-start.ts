import { Component, inject, input } from '@angular/core';
import { AuthService } from '../core/session/auth-service';
import { SessionTimeoutService } from '../core/session/session-timeout-service';

/** Start page of an area whose screens don't exist yet. */
@Component({
  selector: 'app-area-start',
  template: `
    <main class="container py-5">
      <div class="card card-body p-4">
        <p class="text-body-secondary mb-1">{{ area() }}</p>
        <h1>Welcome, {{ name }}</h1>
        <p>
          {{ client }}
        </p>
        <div>
          <button type="button" class="btn btn-outline-primary" (click)="logOut()">Log out</button>
        </div>
      </div>
    </main>
  `,
})
export class AreaStart {
  private readonly authService = inject(AuthService);
  private readonly sessionTimeoutService = inject(SessionTimeoutService);

  readonly area = input.required<string>();
  protected readonly name = this.authService.getLoggedInName();
  protected readonly client = this.authService.getClientDbaName();

  protected logOut(): void {
    this.sessionTimeoutService.logoutSession('navbar - logout');
  }
}
