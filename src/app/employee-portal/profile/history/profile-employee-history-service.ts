import { inject, Service } from '@angular/core';
import { BackOffice } from '../../../core/back-office/back-office';
import { AuthService } from '../../../core/session/auth-service';
import type { StatusChange } from './status-columns';

export interface Job {
  date: string;
  jobTitle: string;
  jobCode: string;
  compensationHistory?: PayChange[];
  statusHistory?: StatusChange[];
}

export type PayChange = Record<
  | 'compEffectiveDate'
  | 'payRate'
  | 'payPeriod'
  | 'standardHours'
  | 'changePercent'
  | 'changeAmount',
  string | number | null
>;

@Service()
export class ProfileEmployeeHistoryService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);

  getProfileEmployeeHistory() {
    return this.backOffice.envelope<{ employeeWorkHistory?: Job[] }>('profileGetEmployeeHistory', {
      employeeId: this.authService.getEmployeeID(),
    });
  }
}
