/*
 * Sends `compensationPaySummaryYears` for one employee with `employeeYears` off and
 * `employeeFinFit` on, and hands the answer on without looking into it.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';

@Service()
export class PartnerProductService {
  private readonly backOffice = inject(BackOffice);

  /** Whether an employee may use the partner's financial-wellness product. */
  checkFinFit(clientId: string, employeeId: string) {
    return this.backOffice.envelope('compensationPaySummaryYears', {
      clientId,
      employeeId,
      employeeYears: false,
      employeeFinFit: true,
    });
  }
}
