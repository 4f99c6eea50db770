/*
 * Shows up to four employees in onboarding on a dashboard card, with buttons for the managers'
 * site and for the whole list. The card reads through the list kept by the onboarding service, so
 * a refresh has to clear that list as well as reload the reply. The dialog behind See All makes
 * its own request and does not depend on the four rows shown here.
 */
import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { Card } from '../../core/ui/card/card';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { Dialog } from '../../core/ui/dialog/dialog';
import { ActiveOnboarding } from './active-onboarding';
import { EmployeeOnboarding } from './employee-onboarding';
import { OnboardingList } from './onboarding-list';

/** The dashboard's card of employees in onboarding. */
@Component({
  selector: 'app-dashboard-active-onboarding',
  imports: [Card, NothingHere, OnboardingList],
  template: `
    <app-card
      heading="Active Onboarding"
      [isInWidgetReorderMode]="isInWidgetReorderMode()"
      [isLoading]="reply.isLoading()"
      [message]="reply.message()"
      [refresh]="service.refresh"
      (refreshed)="fetchAgain()"
    >
      <button
        cardAction
        type="button"
        class="btn btn-sm btn-outline-primary"
        (click)="service.openManagerOnboarding()"
      >
        Manager Onboarding
      </button>
      @if (employees(); as rows) {
        @if (rows.length) {
          <app-onboarding-list [employees]="rows.slice(0, 4)" />
        } @else {
          <app-nothing-here text="Nobody is in onboarding at the moment." />
        }
      }
      @if (employees()?.length) {
        <button cardButton type="button" class="btn btn-sm btn-outline-primary" (click)="openAll()">
          See All
        </button>
      }
    </app-card>
  `,
})
export class DashboardActiveOnboarding {
  private readonly dialog = inject(Dialog);
  protected readonly service = inject(EmployeeOnboarding);

  readonly isInWidgetReorderMode = input(false);

  /**
   * The request takes nothing from this component, as the service reads the session itself, so a
   * constant serves as the source.
   */
  protected readonly reply = replyTo(
    () => true,
    () => this.service.list.get(),
  );
  /** While they are fetched again, and after a failure, those of before. */
  protected readonly employees = computed(() => {
    const reply = this.reply.known();
    // Undefined means no reply yet, and the card shows neither rows nor notice. A reply without
    // the list becomes an empty array, which brings up the notice.
    return reply && (reply.OnboardingEmployees ?? []);
  });

  protected fetchAgain(): void {
    // Must come before the reload, which would otherwise be answered from the kept list.
    this.service.list.forget();
    this.reply.reload();
  }

  protected openAll(): void {
    this.dialog.open(ActiveOnboarding, { size: 'lg' });
  }
}
