import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

/** Dates are "MM/DD/YYYY". */
export const noPeriod = {
  payDate: '',
  payDay: '',
  payPeriodStart: '',
  payPeriodEnd: '',
  /** When the payroll has to be submitted */
  callInDate: '',
  deliverOnDate: '',
};
export type PayPeriod = typeof noPeriod;

@Service()
export class ClientPayrollCalendarService {
  private readonly backOffice = inject(BackOffice);

  getPayrollCalendarData(clientId: string | null, payGroup: string) {
    return this.backOffice.envelope<{ payrollSchedule: PayPeriod[] }>(
      'clientPayrollGetCalendarList',
      { clientId, payGroup },
    );
  }
}
