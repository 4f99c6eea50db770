/*
 * Asks the back office for the open enrollment report and describes its answer, a list of
 * employees' enrollments beside a list of totals.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

export interface OpenEnrollments {
  openEnrollments: Record<
    | 'workflowTemplate'
    | 'firstName'
    | 'lastName'
    | 'employeeId'
    | 'email'
    | 'employeeStatus'
    | 'employeeType'
    | 'startDate'
    | 'endDate'
    | 'effectiveDate'
    | 'statusDesc',
    string
  >[];
  /**
   * Counts may come as numbers or as text; the report reads the first entry and turns its counts
   * into text.
   */
  openEnrollmentTotals: Record<
    'notStartedCount' | 'inProgressCount' | 'completedCount' | 'totalCount',
    number | string
  >[];
}

@Service()
export class BenefitsOpenEnrollmentService {
  private readonly backOffice = inject(BackOffice);

  /** The back office knows which period is meant. */
  getOpenEnrollmentData() {
    return this.backOffice.envelope<OpenEnrollments>('benefitsOpenEnrollmentReport', {
      dateStart: '',
      dateEnd: '',
      effectiveDate: '',
      workflowType: 'enrollment',
    });
  }
}
