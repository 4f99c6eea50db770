/*
 * Shows the totals of support cases by status and by category above a searchable list, each part
 * only where the user's rights allow it. The totals belong to this component and are asked for
 * through `replyTo`, while the list lives in the shared service and outlasts the page. Both hang
 * on the service's `changes`: raising it renews the totals, and `loadAgain` raises it along with
 * reading the list. Creating a case ends by resetting the list's search, so that the new case
 * isn't hidden by an old filter.
 */
import { Component, computed, inject, viewChild } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { Card } from '../../core/ui/card/card';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { PieChart } from '../../core/ui/chart/pie-chart';
import { SupportCase } from '../case/support-case';
import {
  categoryShares,
  noCategoryTotal,
  noStatusTotal,
  statusShares,
  type Share,
} from './case-totals';
import { StatusBar } from './status-bar';
import { SupportTicketsService } from './support-tickets-service';
import { TicketsList } from './tickets-list';

/** What became of the company's support cases, and the way to a new one. */
@Component({
  selector: 'app-support',
  imports: [
    Card,
    Loaded,
    NothingHere,
    PageHeading,
    PieChart,
    ReplyBox,
    StatusBar,
    TelvaroLoader,
    TicketsList,
  ],
  template: `
    <app-page-heading text="Support">
      @if (may.createCase) {
        <button type="button" class="btn btn-primary" (click)="createCase()">Create Case</button>
      }
    </app-page-heading>
    @if (may.caseStatus || may.caseCategory) {
      <div class="row row-cols-1 row-cols-xl-2 g-3 mb-3">
        @if (may.caseStatus) {
          <div class="col">
            <app-card class="h-100" heading="Case Status">
              <ng-container *appLoaded="totals">
                @if (isCounted(statuses())) {
                  <app-status-bar [shares]="statuses()" />
                } @else {
                  <app-nothing-here [text]="noCases" />
                }
              </ng-container>
            </app-card>
          </div>
        }
        @if (may.caseCategory) {
          <div class="col">
            <app-card class="h-100" heading="Case Category">
              <ng-container *appLoaded="categoryTotals">
                @if (!isCounted(categories())) {
                  <app-nothing-here [text]="noCases" />
                } @else {
                  @defer (on immediate) {
                    <app-pie-chart [dataSource]="categories()" />
                  } @placeholder {
                    <div style="height: 188px"></div>
                  }
                }
              </ng-container>
            </app-card>
          </div>
        }
      </div>
    }
    @if (may.caseList) {
      <app-card heading="Case Search">
        <app-reply-box [of]="tickets.list.message()" />
        @if (tickets.supportListOfCases(); as cases) {
          <app-support-tickets-list [listOfCases]="cases" />
        } @else {
          <app-telvaro-loader [isLoading]="tickets.list.isLoading()" />
        }
      </app-card>
    }
  `,
})
export class Support {
  private readonly authService = inject(AuthService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly supportCase = inject(SupportCase);
  protected readonly tickets = inject(SupportTicketsService);

  /** A restricted user sees only their own cases, so the totals of all say nothing to them. */
  private readonly seesAll = !this.authService.getRestrictedUser();
  /**
   * Worked out once, when the component is created, so rights that change later don't reach an
   * open page. It has to stand below `seesAll` and `menuAccess`, since fields are set from top to
   * bottom.
   */
  protected readonly may = {
    caseStatus: this.seesAll && this.has('DOTNETGETCASETOTALS'),
    caseCategory: this.seesAll && this.has('DOTNETGETCASECATTOTALS'),
    caseList: this.has('DOTNETGETCASEDETAILS'),
    createCase: this.has('DOTNETCREATECASE'),
  };

  /** A new question after each new case, whichever part of the page opened it. */
  private readonly company = computed(() => {
    // Read only to depend on it. The result is a new object each time, because a computed tells
    // its readers nothing when its value is equal to the last: the bare client ID would stay
    // "1001" after a new case and the totals would stay old.
    this.tickets.changes();
    return { clientId: this.authService.getClientID() ?? '' };
  });
  /**
   * Gives undefined in place of a question to a user without this card, and then doesn't read
   * `company` either, so new cases don't stir it.
   */
  protected readonly totals = replyTo(
    () => (this.may.caseStatus ? this.company() : undefined),
    ({ clientId }) => this.tickets.getSupportCasesTotals(clientId),
  );
  /**
   * There may be no data yet, hence the `?.`; the shares are then made from whatever `allFilled`
   * gives for a missing table.
   */
  protected readonly statuses = computed(() =>
    statusShares(allFilled(this.totals.data()?.Table, noStatusTotal)),
  );
  protected readonly categoryTotals = replyTo(
    () => (this.may.caseCategory ? this.company() : undefined),
    ({ clientId }) => this.tickets.getSupportCasesCatTotals(clientId),
  );
  protected readonly categories = computed(() =>
    categoryShares(allFilled(this.categoryTotals.data()?.Table, noCategoryTotal)),
  );

  protected readonly noCases = 'No support cases are available.';
  /**
   * Shares that are all zero count as no cases: 0 and 0 give the text of `noCases`, 0 and 2 give
   * the chart.
   */
  protected readonly isCounted = (shares: readonly Share[]) => shares.some(({ count }) => count);

  /**
   * Undefined while the list isn't drawn, be it for want of the right or because no cases have
   * arrived yet.
   */
  private readonly list = viewChild(TicketsList);

  /**
   * The order matters. On a first visit the list isn't wanted yet, so `loadAgain` merely raises
   * `changes` and `load` then sets off the one reading. The other way round, `load` would mark it
   * as wanted and `loadAgain` would ask for a second reading at once. On a later visit `loadAgain`
   * does the reading itself.
   */
  constructor() {
    if (!this.may.caseList) return;
    this.tickets.loadAgain();
    this.tickets.load();
  }

  protected async createCase(): Promise<void> {
    // A falsy result leaves search and order as the user set them.
    if (await this.supportCase.open({ fileLimit: 10 })) this.list()?.restart();
  }

  private has(code: string): boolean {
    return this.menuAccess.isAllowAccessSecondary('SUPPORTHDR', code);
  }
}
