/*
 * Loads the onboarding list afresh and shows it, or a notice if it is empty, below a button to the
 * managers' site. It brings no heading or frame, so that a dialog and a page can both hold it.
 */
import { Component, inject } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { AuthService } from '../../core/session/auth-service';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { EmployeeOnboarding } from './employee-onboarding';
import { OnboardingList } from './onboarding-list';

/** Who is in onboarding and how far, with the way to the site where managers see to it. */
@Component({
  selector: 'app-onboarding-employees',
  imports: [Loaded, NothingHere, OnboardingList],
  template: `
    <button type="button" class="btn btn-primary mb-3" (click)="service.openManagerOnboarding()">
      Manager Onboarding
    </button>
    <ng-container *appLoaded="onboarding; let reply">
      @if (reply.OnboardingEmployees?.length) {
        <app-onboarding-list [employees]="reply.OnboardingEmployees!" />
      } @else {
        <app-nothing-here text="No active onboarding details are available." />
      }
    </ng-container>
  `,
})
export class OnboardingEmployees {
  private readonly authService = inject(AuthService);
  protected readonly service = inject(EmployeeOnboarding);

  /**
   * The client id serves just as the source of the request, with null turned into undefined;
   * getList ignores it and reads the session again.
   */
  protected readonly onboarding = replyTo(
    () => this.authService.getClientID() ?? undefined,
    () => this.service.getList(),
  );
}
