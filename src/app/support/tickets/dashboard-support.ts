import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { SvSessionService } from '../../core/session/sv-session-service';
import { Card } from '../../core/ui/card/card';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { Dialog } from '../../core/ui/dialog/dialog';
import { OpenTicket } from './open-ticket';
import { SupportTicketsService, type SupportCaseRow } from './support-tickets-service';

/** The dashboard's card of support cases. */
@Component({
  selector: 'app-dashbaord-projects-and-services',
  imports: [Card, NothingHere, RouterLink],
  template: `
    <app-card
      heading="Support"
      [isInWidgetReorderMode]="isInWidgetReorderMode()"
      [isLoading]="tickets.list.isLoading()"
      [message]="tickets.list.message()"
      [refresh]="refresh"
      (refreshed)="tickets.loadAgain()"
    >
      @if (tickets.supportListOfCases(); as cases) {
        <ul class="list-group list-group-flush">
          @for (row of cases.slice(0, 4); track row.caseGUID) {
            <li class="list-group-item px-0">
              <div class="d-flex gap-2">
                @if (mayOpen) {
                  <button type="button" class="btn btn-link p-0" (click)="open(row)">
                    {{ row.caseNumber }}
                  </button>
                } @else {
                  <span>{{ row.caseNumber }}</span>
                }
                <span class="ms-auto small text-secondary">
                  {{ row.priority }} · {{ row.status }}
                </span>
              </div>
              <div class="text-truncate">{{ row.subject }}</div>
            </li>
          }
        </ul>
        @if (!cases.length) {
          <app-nothing-here icon="sun" text="No support cases are available." />
        }
      }
      <a cardButton class="btn btn-sm btn-primary" routerLink="/client/support">Open Support</a>
    </app-card>
  `,
})
export class DashboardSupport {
  private readonly dialog = inject(Dialog);
  protected readonly tickets = inject(SupportTicketsService);

  readonly isInWidgetReorderMode = input(false);

  protected readonly refresh = inject(SvSessionService).supportRefresh;
  protected readonly mayOpen = inject(MenuAccess).isAllowAccessSecondary(
    'SUPPORTHDR',
    'DOTNETGETCASEDETAILS',
  );

  constructor() {
    this.tickets.load();
  }

  protected open({ caseNumber, caseGUID }: SupportCaseRow): void {
    this.dialog.open(OpenTicket, { size: 'lg', inputs: { caseNumber, caseGUID } });
  }
}
