/*
 * Provides the calls that read and store an employee's loans, and the fixed lists of loan states
 * and payment frequencies that the loans screen works with.
 */
import { Service } from '@angular/core';
import { getter, setter } from '../../change-dialog/change-calls';

@Service()
export class ClientEmployeePayrollLoansService {
  readonly getEmployeePayrollLoanGetList = getter('clientEmployeeGetLoans');
  readonly setEmployeePayrollLoansData = setter('clientEmployeeSetLoans');

  /**
   * Loans looks up id 1 for an active loan and id 2 for any other, without a fallback, so both ids
   * must stay.
   */
  getEmployeePayrollLoanStatusList() {
    return [
      { id: 1, name: 'ACTIVE' },
      { id: 2, name: 'INACTIVE' },
    ];
  }

  getEmployeePayrollLoanPaymentFrequencyList() {
    return [
      { id: 1, name: 'PERIOD' },
      { id: 2, name: 'MONTHLY' },
    ];
  }
}
