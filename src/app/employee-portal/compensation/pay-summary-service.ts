import { inject, Service } from '@angular/core';
import { map, tap } from 'rxjs';
import { askedOnce } from '../../core/back-office/asked-once';
import { BackOffice } from '../../core/back-office/back-office';
import { withoutInformation } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import type { PayStubInfo } from '../../employees/pay-stub/employee-pay-stubs-service';

/** What the dashboard tells of the latest pay. Amounts come as texts. */
interface LatestPay {
  /** One record, like the next; none before the first pay */
  employeeMyPayTotals: {
    employeeNetEarnings: string;
    employeeDeductionTotal: string;
    employeeTaxTotal: string;
    employeeGrossEarnings: string;
    employeePayDate: string;
  }[];
  employeeMyPaySummary: {
    checkDirectDepositFlag: string;
    /** How the pay was paid */
    checkDirectDepositDesc: string;
  }[];
}

@Service()
export class PaySummaryService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);

  private readonly recentPayStubs = askedOnce(() =>
    this.backOffice.envelope<{ payStubInfo: PayStubInfo[] }>('dashboardPayStubs', {
      employeeId: this.authService.getEmployeeID(),
    }),
  );
  private readonly latestPay = askedOnce(() =>
    this.backOffice
      .envelope<LatestPay>('dashboardMyPaySummary', {
        clientId: this.authService.getClientID(),
        employeeId: this.authService.getEmployeeID(),
      })
      .pipe(map(withoutInformation)),
  );

  /** Asked once; again while there is none, as the first pay may come at any time. */
  getPaySummary() {
    return this.recentPayStubs
      .get()
      .pipe(tap(({ payStubInfo }) => payStubInfo?.length || this.recentPayStubs.forget()));
  }

  /** The same. */
  getMyPaySummary() {
    return this.latestPay
      .get()
      .pipe(
        tap(({ employeeMyPayTotals }) => employeeMyPayTotals?.length || this.latestPay.forget()),
      );
  }
}
