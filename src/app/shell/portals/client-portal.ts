/*
 * Frames the client pages and clears stored data that belongs to pages the user has left. After
 * each navigation the frame hands the new address to tidyUp, which compares it with two path
 * prefixes. The rail is offered when hasRail holds; the frame then still hides it on wide pages
 * and in narrow windows.
 */
import { Component, computed, inject } from '@angular/core';
import { Rail } from '../../client-portal/rail/rail';
import { railRights } from '../../client-portal/rail/rail-rights';
import { AuthService } from '../../core/session/auth-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import { PortalFrame } from './portal-frame';
import { SurveyDetails } from './survey-details';
import { signOnToTimeVendor } from './time-vendor-sign-on';

/** What the screens of an open payroll run keep in session storage. */
const payrollRunKeys = [
  'paycodes',
  'deductions',
  'rosterInfo',
  'summaryPayCodeManualCheck',
  'summaryTaxCodeManualCheck',
  'summaryDeductionsManualCheck',
  'grossPayManualCheck',
  'manualCheckReviewSubmitData',
  'selectedManualCheckDate',
  'selectedPeriodStartDate',
  'selectedPeriodEndDate',
  'unansweredCheck',
];

/** Beside the rail, the employee search would hide its Actions, and cut days of birth. */
export const widePages =
  /^\/client\/(payroll\/run\/(?!payroll-approval)|payroll\/analytics\/|reports\/reports-listing\/|benefits\/open-enrollment-report|employees\/employeeSearch)|\/employeeReports\//;

@Component({
  selector: 'app-client',
  imports: [PortalFrame, Rail, SurveyDetails],
  template: `
    <app-portal-frame [widePages]="widePages" (navigated)="tidyUp($event)">
      <ng-template #pageTop>
        <app-survey-details />
      </ng-template>
      @if (hasRail()) {
        <ng-template #leftRail>
          @defer (on immediate) {
            <app-rail />
          }
        </ng-template>
      }
    </app-portal-frame>
  `,
})
export class ClientPortal {
  private readonly authService = inject(AuthService);
  private readonly svSessionService = inject(SvSessionService);

  protected readonly widePages = widePages;
  private readonly railWidgets = Object.values(railRights());
  /**
   * One widget that may show is enough for a rail. When this is false, the template leaves out
   * leftRail and the frame finds nothing to place.
   */
  protected readonly hasRail = computed(
    () => this.authService.getIsGswClient() !== 'Yes' && this.railWidgets.some((shows) => shows()),
  );

  constructor() {
    signOnToTimeVendor();
  }

  /** Forgets what belongs to pages that the user has left. */
  protected tidyUp(url: string): void {
    // The slash at the end counts: /client/payroll/run/batch/8 keeps the keys, while
    // /client/payroll/run itself removes them.
    if (!url.startsWith('/client/payroll/run/')) {
      for (const key of payrollRunKeys) sessionStorage.removeItem(key);
    }
    // Runs after every navigation outside an employee's pages, not just the one that leaves them,
    // so these resets have to bear repeating.
    if (!url.startsWith('/client/employees/employee/')) {
      this.authService.setEmployeeNameandId(null);
      this.authService.setEmployeeClientId(null);
      this.svSessionService.zivDocumentsList.set([]);
    }
  }
}
