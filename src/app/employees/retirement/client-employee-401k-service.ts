/*
 * Fetches the 401(k) summary of an employee for one year from the back office; the list in the
 * reply may be absent.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { SavingsSummary } from './savings';

@Service()
export class ClientEmployee401kService {
  private readonly backOffice = inject(BackOffice);

  getEmployee401kSummary(request: { year: string; employeeId: string; clientId: string }) {
    return this.backOffice.envelope<{ employee401kSummary?: SavingsSummary[] }>(
      'clientEmployee401KSummary',
      request,
    );
  }
}
