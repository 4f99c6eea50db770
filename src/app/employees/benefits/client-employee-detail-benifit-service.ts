import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

/** A plan in which an employee is enrolled; amounts are texts. */
export const noPlan = {
  planName: '',
  planType: '',
  planStatus: '',
  section125: false as boolean | string,
  effectiveDate: '',
  coverageStartDate: '',
  coverageEndDate: '',
  employeeContribution: '',
  employerContribution: '',
  totalPremium: '',
  /** Whether the employer's share may be shown. */
  showEmployerContribution: false,
};
export type BenefitPlan = typeof noPlan;

@Service()
export class ClientEmployeeDetailBenifitService {
  private readonly backOffice = inject(BackOffice);

  getEmployeeBenefitsData(employeeId: string, clientId: string) {
    const request = { employeeId, clientId };
    return this.backOffice.envelope<{ employeeBenefitsSummary: BenefitPlan[] }>(
      'clientEmployeeBenefitDetail',
      request,
    );
  }
}
