/*
 * Shows the people in onboarding in a scrolling list on a card, with a button that opens a larger
 * dialog and one that calls openManagerOnboarding. The list comes from EmployeeOnboarding through
 * replyTo, whose loading state and message go straight to the card. The notice for an empty list
 * waits for data, so a pending request isn't mistaken for one without results.
 */
import { Component, inject } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { Card } from '../../core/ui/card/card';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { Dialog } from '../../core/ui/dialog/dialog';
import { ActiveOnboarding } from '../../employees/onboarding/active-onboarding';
import { EmployeeOnboarding } from '../../employees/onboarding/employee-onboarding';
import { OnboardingList } from '../../employees/onboarding/onboarding-list';

/** Who is in onboarding. */
@Component({
  selector: 'app-hr-onboarding',
  imports: [Card, NothingHere, OnboardingList],
  template: `
    <app-card
      heading="Active Onboarding"
      [isLoading]="reply.isLoading()"
      [message]="reply.message()"
    >
      @let employees = reply.data()?.OnboardingEmployees ?? [];
      @if (employees.length) {
        <div class="list" tabindex="0"><app-onboarding-list [employees]="employees" /></div>
      } @else if (reply.data()) {
        <app-nothing-here text="No Active Onboarding data." />
      }
      <ng-container ngProjectAs="[cardButton]">
        @if (employees.length) {
          <button type="button" class="btn btn-outline-primary" (click)="openAll()">See All</button>
        }
        <button
          type="button"
          class="btn btn-outline-primary"
          (click)="onboarding.openManagerOnboarding()"
        >
          Manager Onboarding
        </button>
      </ng-container>
    </app-card>
  `,
  styles: `
    :host,
    app-card {
      display: block;
      height: 100%;
    }
    .list {
      max-height: 16rem;
      overflow-y: auto;
      background: var(--scrolls);
    }
  `,
})
export class ActiveOnboardingCard {
  private readonly dialog = inject(Dialog);
  /**
   * Protected and not private, because the template calls it directly.
   */
  protected readonly onboarding = inject(EmployeeOnboarding);

  /**
   * The request takes no company id or other value, so its condition is a constant and no signal
   * read there can start it again.
   */
  protected readonly reply = replyTo(
    () => true,
    () => this.onboarding.getList(),
  );

  protected openAll(): void {
    // No inputs are passed, so the dialog doesn't receive the list that this card has loaded.
    this.dialog.open(ActiveOnboarding, { size: 'lg' });
  }
}
