/*
 * Sends the back-office requests that read and change an employee's pay rate and list the
 * employees to choose from, each call going straight to `BackOffice.envelope` with nothing kept
 * here.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';

/** An employee to choose: a supervisor, or someone to pay outside the batch. */
export interface AvailableEmployee {
  employeeId: string;
  employeeName: string;
  jobTitleDescription: string;
}

@Service()
export class ClientEmployeePayrateService {
  private readonly backOffice = inject(BackOffice);

  getEmployeePayRateChange<T>(employeeId: string, clientId: string) {
    const request = { employeeId, clientId };
    return this.backOffice.envelope<T>('clientEmployeeGetPayRateChange', request);
  }

  setEmployeePayRateChange(record: object) {
    return this.backOffice.envelope('clientEmployeeSetPayRateChange', record);
  }

  /**
   * A filter that is null, undefined or empty is left out of the request, so a call without
   * arguments sends an empty object.
   */
  getEmployeeListDetails(filterEmployeeStatus?: string | null, clientId?: string | null) {
    return this.backOffice.envelope<{ availableEmployees?: AvailableEmployee[] }>(
      'clientEmployeeGetSupervisorDetails',
      {
        ...(filterEmployeeStatus && { filterEmployeeStatus }),
        ...(clientId && { clientId }),
      },
    );
  }
}
