import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

/** Dates are "MM/DD/YYYY". */
export interface PayPeriod {
  payDate: string;
  payDay: string;
  payPeriodStart: string;
  payPeriodEnd: string;
  /** When the payroll has to be submitted */
  callInDate: string;
  deliverOnDate: string;
}

@Service()
export class ClientPayrollCalendarService {
  private readonly backOffice = inject(BackOffice);

  getPayrollCalendarData(clientId: string | null, payGroup: string) {
    return this.backOffice.envelope<{ payrollSchedule?: PayPeriod[] }>(
      'clientPayrollGetCalendarList',
      { clientId, payGroup },
    );
  }
}
