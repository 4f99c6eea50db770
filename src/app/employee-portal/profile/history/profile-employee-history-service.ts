/*
 * Asks the back office for the jobs of the signed-in employee and describes their shape, with the
 * changes of pay and status nested in each job.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../../core/back-office/back-office';
import type { Sparse } from '../../../core/back-office/filled';
import { AuthService } from '../../../core/session/auth-service';
import type { StatusChange } from './status-columns';

/**
 * `Sparse` lets fields be absent, so readers must cope with a job without, say, `statusHistory`.
 */
export type Job = Sparse<{
  date: string;
  jobTitle: string;
  jobCode: string;
  compensationHistory: PayChange[];
  statusHistory: StatusChange[];
}>;

export type PayChange = Sparse<{
  compEffectiveDate: string;
  payRate: string | number;
  payPeriod: string;
  standardHours: string | number;
  changePercent: string | number;
  changeAmount: string | number;
}>;

@Service()
export class ProfileEmployeeHistoryService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);

  /**
   * The employee's number is read at each call, not kept from when the service was created.
   */
  getProfileEmployeeHistory() {
    return this.backOffice.envelope<{ employeeWorkHistory: Job[] }>('profileGetEmployeeHistory', {
      employeeId: this.authService.getEmployeeID(),
    });
  }
}
