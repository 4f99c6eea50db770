/*
 * Asks the back office for one employee's time off: the balances by kind, or the single entries
 * behind them. Both calls send the same two IDs and differ in the service they name and in the key
 * that holds the rows.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

/** One employee's balance of one kind of time off; hours are texts. */
export interface TimeOffRegister {
  carryOver: string;
  carryOverExpiresDate: string;
  hoursAccrued: string;
  hoursTaken: string;
  hoursAvailable: string;
  maxUseAvailable: string;
  accruedThruDate: string;
  yearEndDate: string;
  ptoType: string;
  ptoDescription: string;
}

export interface TimeOffTransaction {
  referenceNumber: string;
  effectiveDate: string;
  absenceCode: string;
  absenceDescription: string;
  hoursAbsent: string;
  hoursAccrued: string;
  hoursCarriedOver: string;
  comment: string;
}

@Service()
export class ClientEmployeePTOService {
  private readonly backOffice = inject(BackOffice);

  /**
   * The type argument informs the compiler only; nothing here checks the reply at run time.
   * Callers therefore allow for a missing list.
   */
  getEmployeePTOData(employeeId: string, clientId: string) {
    const request = { employeeId, clientId };
    return this.backOffice.envelope<{ employeePtoSummary: TimeOffRegister[] }>(
      'clientEmployeePTO',
      request,
    );
  }

  getEmployeePTOViewDetail(employeeId: string, clientId: string) {
    const request = { employeeId, clientId };
    return this.backOffice.envelope<{ employeePtoDetails: TimeOffTransaction[] }>(
      'clientEmployeePTOViewDetail',
      request,
    );
  }
}
