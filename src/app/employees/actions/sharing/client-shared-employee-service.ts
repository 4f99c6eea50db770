import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../../core/back-office/back-office';
import type { Sparse } from '../../../core/back-office/filled';
import { informationAlone } from '../../../core/back-office/reply';

/** Its members are named in `fields.ts`. */
export type ShareRecord = Sparse<Record<string, string | boolean>>;

/** What the employee has today, and what the second company offers and asks for. */
export interface ShareDetails {
  employeeCurrentDetails?: ShareRecord[];
  employmentCurrentDetails?: ShareRecord[];
  deductionsCurrentDetails?: ShareRecord[];
  employmentSecondCompanyDetails?: ShareRecord[];
  deductionsSecondCompanyDetails?: ShareRecord[];
  availableClientJoins?: ShareRecord[];
  availableEmployeeTypes?: ShareRecord[];
  availableSupervisors?: ShareRecord[];
  availableCompanyJobCodes?: ShareRecord[];
  availableCompanyLocations?: ShareRecord[];
  availableCompanyDepartments?: ShareRecord[];
  availableCompanyDivisions?: ShareRecord[];
  availableCompanyProjects?: ShareRecord[];
  availableCompanyUnionCodes?: ShareRecord[];
  availableCompanyPayGroups?: ShareRecord[];
  availablePayMethods?: ShareRecord[];
  availableBenefitGroups?: ShareRecord[];
}

/** Shares an employee with a second company of the same owner, or transfers them to it. */
@Service()
export class ClientSharedEmployeeService {
  private readonly backOffice = inject(BackOffice);

  getEmployeeShareDetails(employeeId: string, clientId: string, toClientId?: string | null) {
    return this.backOffice
      .envelope<ShareDetails>('clientGetEmployeeShareDetail', {
        employeeId,
        clientId,
        ...(toClientId && { toClientId }),
      })
      .pipe(map(informationAlone));
  }

  updateEmployeeShareDetails(change: object) {
    return this.backOffice.envelope<{ supportCaseReport: { supportCaseFlag: boolean }[] }>(
      'clientUpdEmployeeShareDetail',
      change,
    );
  }
}
