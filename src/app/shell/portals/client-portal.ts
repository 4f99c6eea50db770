import { Component, inject } from '@angular/core';
import { PageConfigService } from '../../core/page/page-config-service';
import { AuthService } from '../../core/session/auth-service';
import { PortalFrame } from './portal-frame';
import { SurveyDetails } from './survey-details';
import { signOnToTimeVendor } from './time-vendor-sign-on';

/** What the screens of an open payroll run keep in session storage. */
const payrollRunKeys = [
  'batches',
  'paycodes',
  'deductions',
  'rosterInfo',
  'summaryPayCodeManualCheck',
  'summaryTaxCodeManualCheck',
  'summaryDeductionsManualCheck',
  'grossPayManualCheck',
];

export const widePages =
  /^\/client\/(payroll\/run\/(?!payroll-approval)|payroll\/analytics\/|reports\/reports-listing\/|benefits\/open-enrollment-report)|\/details\/employeeReports\//;

@Component({
  selector: 'app-client',
  imports: [PortalFrame, SurveyDetails],
  template: `
    <app-portal-frame [widePages]="widePages" (navigated)="tidyUp($event)">
      <ng-template #pageTop><app-survey-details /></ng-template>
    </app-portal-frame>
  `,
  host: { '(window:pagehide)': 'authService.call_removeEmpSearchServiceFlag()' },
})
export class ClientPortal {
  protected readonly authService = inject(AuthService);
  private readonly pageConfigService = inject(PageConfigService);

  protected readonly widePages = widePages;

  constructor() {
    signOnToTimeVendor();
  }

  /** Forgets what belongs to pages that the user has left. */
  protected tidyUp(url: string): void {
    if (!url.startsWith('/client/payroll/run/')) {
      for (const key of payrollRunKeys) sessionStorage.removeItem(key);
    }
    if (!url.startsWith('/client/employees/employee/')) {
      this.authService.setEmployeeNameandId(null);
      this.authService.setEmployeeClientId(null);
    }
    this.pageConfigService.getPageConfig().alerts.set([]);
  }
}
