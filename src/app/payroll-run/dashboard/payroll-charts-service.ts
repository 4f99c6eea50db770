import { inject, Service } from '@angular/core';
import { map, of, tap, type Observable } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { bodyOf, messageOf } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import { ofCompany } from '../../core/session/memory';

export interface PaidMonth {
  month: string;
  year: string;
  grossWages?: number | string;
  invoiceAmount?: number | string;
}

interface PayrollHistory {
  payrollCostByMonth?: PaidMonth[];
  /** The same months of the year before. */
  payrollCostByMonthPrevious?: PaidMonth[];
}

/** What payroll cost month by month; asked once for each period. */
@Service()
export class PayrollChartsService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);

  private readonly kept = ofCompany<Record<string, PayrollHistory>>({});
  /** How many months the cost chart shows; "" for the current year. */
  readonly selectedFilterOption = ofCompany('6');

  getDashboardPayrollHistoryDetails(
    batchMonths: string,
    includePreviousYear?: boolean,
  ): Observable<PayrollHistory> {
    const key = `${batchMonths} ${includePreviousYear ?? ''}`;
    const kept = this.kept()[key];
    if (kept) return of(kept);
    return this.backOffice
      .envelope<PayrollHistory>('dashboardGetCostHistoryData', {
        clientID: this.authService.getClientID(),
        batchMonths,
        ...(includePreviousYear && { includePreviousYear }),
      })
      .pipe(
        map(bodyOf),
        tap((history) => {
          if (!messageOf(history)) this.kept.update((all) => ({ ...all, [key]: history }));
        }),
      );
  }
}
