/*
 * Shows the first four support cases in the order the service gives them, and opens one in a
 * dialog when its number is pressed. Rows, loading state and message all come from
 * `SupportTicketsService`, on which `SupportCase` calls `loadAgain` when its form is done. Until
 * the list is known the card has no table, and an empty list shows a notice instead.
 */
import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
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
      [refresh]="tickets.refresh"
      (refreshed)="tickets.loadAgain()"
    >
      @if (tickets.supportListOfCases(); as cases) {
        @if (cases.length) {
          <table class="table mb-0">
            <thead>
              <tr>
                <th scope="col">Case Number</th>
                <th scope="col" class="d-none d-lg-table-cell">Status</th>
                <th scope="col" class="d-none d-lg-table-cell">Severity</th>
                <th scope="col">Subject</th>
              </tr>
            </thead>
            <tbody>
              @for (row of cases.slice(0, 4); track row.caseNumber) {
                <tr>
                  <td>
                    @if (mayOpen) {
                      <button type="button" class="btn btn-link p-0" (click)="open(row)">
                        {{ row.caseNumber }}
                      </button>
                    } @else {
                      {{ row.caseNumber }}
                    }
                  </td>
                  <td class="d-none d-lg-table-cell">{{ row.status }}</td>
                  <td class="d-none d-lg-table-cell">{{ row.priority }}</td>
                  <td class="text-break">{{ row.subject }}</td>
                </tr>
              }
            </tbody>
          </table>
        } @else {
          <app-nothing-here icon="sun" text="No support cases are available." />
        }
      }
      @if (hasSupport) {
        <a cardButton class="btn btn-sm btn-outline-primary" routerLink="/client/support"
          >Open Support</a
        >
      }
    </app-card>
  `,
})
export class DashboardSupport {
  private readonly dialog = inject(Dialog);
  /**
   * The template reads the signals of the service directly, so the card keeps no copy of the rows
   * that could fall behind.
   */
  protected readonly tickets = inject(SupportTicketsService);

  readonly isInWidgetReorderMode = input(false);

  /**
   * Has to stand above the two rights below, because fields are set in the order they are written.
   */
  private readonly menuAccess = inject(MenuAccess);
  /**
   * Read once, when the card is built, so a right that changes later does not show on a card
   * already drawn.
   */
  protected readonly hasSupport = this.menuAccess.isAllowAccessPrimary('SUPPORTHDR');
  /**
   * Without this right the case number is plain text, and nothing else in the card calls `open`.
   */
  protected readonly mayOpen = this.menuAccess.isAllowAccessSecondary(
    'SUPPORTHDR',
    'DOTNETGETCASEDETAILS',
  );

  constructor() {
    // The template asks for the list only when the card is refreshed, so the first load has to
    // start here.
    this.tickets.load();
  }

  protected open({ caseNumber, caseGUID }: SupportCaseRow): void {
    // `OpenTicket` requires both inputs: the number goes into its title, and the GUID is what it
    // loads the details by. The row itself is not handed over, so the dialog shows what its own
    // request brings.
    this.dialog.open(OpenTicket, { size: 'lg', inputs: { caseNumber, caseGUID } });
  }
}
