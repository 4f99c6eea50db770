import { Component, inject, input, type WritableSignal } from '@angular/core';
import { SvSessionService } from '../../core/session/sv-session-service';
import { Card } from '../../core/ui/card/card';
import { keptRows } from '../../core/ui/card/kept-rows';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { ActiveOnboarding } from './active-onboarding';
import { EmployeeOnboarding, type OnboardingEmployee } from './employee-onboarding';
import { OnboardingList } from './onboarding-list';

/** The dashboard's card of employees in onboarding. */
@Component({
  selector: 'app-dashboard-active-onboarding',
  imports: [Card, Icon, NothingHere, OnboardingList],
  template: `
    <app-card
      heading="Active Onboarding"
      [isInWidgetReorderMode]="isInWidgetReorderMode()"
      [isLoading]="employees.isLoading()"
      [message]="employees.message()"
      [refresh]="refresh"
      (refreshed)="employees.fetchAgain()"
    >
      <button
        cardAction
        type="button"
        class="btn btn-sm btn-outline-primary"
        (click)="service.openManagerOnboarding()"
      >
        Manager Onboarding
      </button>
      @if (employees.rows(); as rows) {
        @if (rows.length) {
          <app-onboarding-list [employees]="rows.slice(0, 4)" />
        } @else {
          <app-nothing-here text="Nobody is in onboarding at the moment." />
        }
      }
      @if (employees.rows()?.length) {
        <button cardButton type="button" class="btn btn-sm btn-link px-0" (click)="openAll()">
          See All <app-icon name="arrow-right" />
        </button>
      }
    </app-card>
  `,
})
export class DashboardActiveOnboarding {
  private readonly dialog = inject(Dialog);
  private readonly svSessionService = inject(SvSessionService);
  protected readonly service = inject(EmployeeOnboarding);

  readonly isInWidgetReorderMode = input(false);

  protected readonly refresh = this.svSessionService.activeOnboardingRefresh;
  protected readonly employees = keptRows({
    kept: this.svSessionService.dashboardActiveOnboardingList as WritableSignal<
      OnboardingEmployee[]
    >,
    refresh: this.refresh,
    ask: () => this.service.getList(),
    read: ({ OnboardingEmployees }) => OnboardingEmployees,
  });

  protected openAll(): void {
    this.dialog.open(ActiveOnboarding, { size: 'lg' });
  }
}
