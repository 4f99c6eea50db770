import { inject, Service } from '@angular/core';
import { askedOnce } from '../../core/back-office/asked-once';
import { BackOffice } from '../../core/back-office/back-office';
import { AuthService } from '../../core/session/auth-service';
import { ofCompany } from '../../core/session/memory';

export interface PaidMonth {
  month: string;
  year: string;
  grossWages: number | string;
  invoiceAmount: number | string;
}

export const noMonth: PaidMonth = { month: '', year: '', grossWages: '', invoiceAmount: '' };

interface PayrollHistory {
  payrollCostByMonth: PaidMonth[];
  /** The same months of the year before. */
  payrollCostByMonthPrevious: PaidMonth[];
}

/** What payroll cost month by month; kept until another period is chosen. */
@Service()
export class PayrollChartsService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);

  /** How many months the cost chart shows; "" for the current year. */
  readonly selectedFilterOption = ofCompany('6');

  readonly history = askedOnce((batchMonths: string, includePreviousYear?: boolean) =>
    this.backOffice.envelope<PayrollHistory>('dashboardGetCostHistoryData', {
      clientID: this.authService.getClientID(),
      batchMonths,
      ...(includePreviousYear && { includePreviousYear }),
    }),
  );
}
