/*
 * Draws one count of the company's people as a bar chart, with a box to choose another view. The
 * chosen view in `shown` drives `count`, whose reply gives the total and the bars. The employee
 * types come from a reply kept in the shared service, so this card has to forget that reply before
 * it can count anew. Changes to employees trigger the same fresh count as the card's own refresh.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { replyTo } from '../../core/back-office/reply';
import { SvSessionService } from '../../core/session/sv-session-service';
import { Card } from '../../core/ui/card/card';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { BarChart } from '../../core/ui/chart/bar-chart';
import { ClientEmployeeActivityService } from './client-employee-activity-service';
import { totalsText } from './totals-text';
import { workforceViews } from './workforce-views';

/** The dashboard's card that counts the company's people. */
@Component({
  selector: 'app-dashboard-employee-activity',
  imports: [BarChart, Card, NothingHere, RouterLink],
  template: `
    <app-card
      heading="Employee Activity"
      [isInWidgetReorderMode]="isInWidgetReorderMode()"
      [isLoading]="count.isLoading()"
      [message]="count.message()"
      [refresh]="isKept() ? refresh : undefined"
      (refreshed)="fetchAgain()"
    >
      <select
        #choice
        cardAction
        class="form-select form-select-sm w-auto"
        aria-label="View"
        (change)="show(choice.value)"
      >
        @for (view of views; track view.route) {
          <option [value]="view.route" [selected]="view === shown()">{{ view.name }}</option>
        }
      </select>
      @if (count.data(); as data) {
        <p class="small fw-semibold text-end">{{ totalsText(data) }}</p>
        @if (bars().length) {
          @defer (on immediate) {
            <app-bar-chart
              [label]="shown()!.name"
              [height]="200"
              [dataSource]="bars()"
              [isModalNeeded]="!!shown()!.open"
              (barClick)="shown()!.open?.($event)"
            />
          } @placeholder {
            <div style="height: 200px"></div>
          }
        } @else {
          <app-nothing-here text="There are no employees to count here." />
        }
      }
      @if (mayViewAll) {
        <a
          cardButton
          class="btn btn-sm btn-outline-primary"
          routerLink="/client/employees/analytics"
          [queryParams]="{ navigateTo: shown()?.route }"
          >View All</a
        >
      }
    </app-card>
  `,
})
export class DashboardEmployeeActivity {
  readonly isInWidgetReorderMode = input(false);

  protected readonly views = workforceViews('DASHBOARDHDR');
  /**
   * The link leads to the analytics page, so it depends on the views under that menu and not on
   * those of the dashboard.
   */
  protected readonly mayViewAll = workforceViews('EMPLOYEESHDR').length > 0;
  /**
   * Undefined when the user may see no view, which is why the template and `isKept` read it with
   * care.
   */
  protected readonly shown = signal(this.views.at(0));
  protected readonly totalsText = totalsText;

  private readonly activities = inject(ClientEmployeeActivityService);
  protected readonly refresh = this.activities.refresh;
  /** The employee types outlive the card. */
  private readonly types = this.activities.types;
  /**
   * Just this view shows a kept reply, so just here does the card get a refresh window.
   */
  protected readonly isKept = computed(() => this.shown()?.route === 'emp-listings');

  protected readonly count = replyTo(this.shown, (view) => view.count('All'));
  /**
   * Bars of zero are left out. If every bar is zero the list is empty, and the template shows a
   * text in place of the chart.
   */
  protected readonly bars = computed(() => this.count.data()?.bars.filter(({ val }) => val) ?? []);

  constructor() {
    // The session service can outlive the card, so the subscription has to end with it.
    // `takeUntilDestroyed` without an argument works here because a constructor is an injection
    // context.
    const changes = inject(SvSessionService).employeesChanged.pipe(takeUntilDestroyed());
    changes.subscribe(() => this.fetchAgain());
  }

  protected show(route: string): void {
    // Choosing a view also drops the kept types, so coming back to them asks again.
    this.types.forget();
    this.shown.set(this.views.find((view) => view.route === route));
  }

  protected fetchAgain(): void {
    // This must come before the reload, which would otherwise be answered from the kept reply.
    this.types.forget();
    this.count.reload();
  }
}
