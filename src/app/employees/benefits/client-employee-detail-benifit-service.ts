import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

/** A plan in which an employee is enrolled; amounts are texts. */
export interface BenefitPlan {
  planName: string;
  planType: string;
  planStatus: string;
  section125: boolean | string;
  effectiveDate: string;
  coverageStartDate: string;
  coverageEndDate: string;
  employeeContribution: string;
  employerContribution: string;
  totalPremium: string;
  /** Whether the employer's share may be shown. */
  showEmployerContribution: boolean;
}

@Service()
export class ClientEmployeeDetailBenifitService {
  private readonly backOffice = inject(BackOffice);

  getEmployeeBenefitsData(employeeId: string, clientId: string) {
    const request = { employeeId, clientId };
    return this.backOffice.envelope<{ employeeBenefitsSummary?: BenefitPlan[] }>(
      'clientEmployeeBenefitDetail',
      request,
    );
  }
}
