import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

export interface CountedEmployee {
  employeeId: string;
  employeeName: string;
  /** Birthdays tell these as well; dates are "MM/DD/YYYY". */
  birthDate?: string;
  lastHire?: string;
  gender?: string;
}

export interface Totals {
  /** Each names itself by its field. */
  grandTotals?: Record<string, string | number>[];
}

/** Counts a company's employees. */
@Service()
export class ClientEmployeeActivityService {
  private readonly backOffice = inject(BackOffice);

  /** The category is "All", "Human Resources", "Benefits" or "Payroll". */
  getEmployeeActivityDetails(category: string) {
    return this.backOffice.envelope<{
      activities?: {
        activityName: string;
        activityShortName: string;
        employees?: CountedEmployee[];
      }[];
    }>('clientGetEmployeeActivityDetails', { category });
  }

  getEmployeeStatusDetails() {
    return this.backOffice.envelope<
      Totals & {
        stats?: { statName: string; statShortName: string; employees?: CountedEmployee[] }[];
      }
    >('clientGetEmployeeStatusDetails');
  }

  getEmployeeDirectDepositDetails() {
    return this.backOffice.envelope<
      Totals & {
        employeesEnrolled?: CountedEmployee[];
        employeesNotEnrolled?: CountedEmployee[];
      }
    >('clientGetEmployeeDirectDepositDetails');
  }
}
