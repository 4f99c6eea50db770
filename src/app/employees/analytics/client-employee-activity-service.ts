/*
 * Asks the back office for a company's employees, grouped by activity, by status or by direct
 * deposit. The methods return the reply's envelope, while `types` holds the status counts for
 * reuse until they are forgotten, which a change of employees brings about.
 */
import { inject, Service } from '@angular/core';
import { askedOnce } from '../../core/back-office/asked-once';
import { BackOffice } from '../../core/back-office/back-office';
import { RefreshWindow } from '../../core/session/refresh-window';
import { SvSessionService } from '../../core/session/sv-session-service';

/**
 * Serves as a blank employee and, through `typeof`, as the source of the `CountedEmployee` type,
 * so a field added here is added there.
 */
export const noEmployee = {
  employeeId: '',
  employeeName: '',
  /** Birthdays tell these as well; dates are "MM/DD/YYYY". */
  birthDate: '',
  lastHire: '',
  gender: '',
};
export type CountedEmployee = typeof noEmployee;

/**
 * One entry may be `{ activeEmployees: 3 }`: the field name says what is counted.
 */
export interface Totals {
  /** Each names itself by its field. */
  grandTotals: Record<string, string | number>[];
}

/** Counts a company's employees. */
@Service()
export class ClientEmployeeActivityService {
  private readonly backOffice = inject(BackOffice);

  /** The category is "All", "Human Resources", "Benefits" or "Payroll". */
  getEmployeeActivityDetails(category: string) {
    return this.backOffice.envelope<{
      activities: {
        activityName: string;
        activityShortName: string;
        employees: CountedEmployee[];
      }[];
    }>('clientGetEmployeeActivityDetails', { category });
  }

  /** For the dashboard. */
  readonly refresh = new RefreshWindow();
  /**
   * Callers that need a fresh count use `getEmployeeStatusDetails` itself.
   */
  readonly types = askedOnce(() => this.getEmployeeStatusDetails(), this.refresh);

  constructor() {
    inject(SvSessionService).employeesChanged.subscribe(() => this.types.forget());
  }

  getEmployeeStatusDetails() {
    return this.backOffice.envelope<
      Totals & {
        stats: { statName: string; statShortName: string; employees: CountedEmployee[] }[];
      }
    >('clientGetEmployeeStatusDetails');
  }

  getEmployeeDirectDepositDetails() {
    return this.backOffice.envelope<
      Totals & {
        employeesEnrolled: CountedEmployee[];
        employeesNotEnrolled: CountedEmployee[];
      }
    >('clientGetEmployeeDirectDepositDetails');
  }
}
