/*
 * Turns each request about an employee's deposits into one named `BackOffice` operation and hands
 * back the resulting stream untouched. It keeps no state and subscribes to nothing, so callers
 * handle replies and failures themselves.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';

/** An employee's direct deposits, payroll debit card and paperless pay statements. */
@Service()
export class DirectDepositService {
  private readonly backOffice = inject(BackOffice);

  /**
   * `T` is the caller's word for the shape of the reply; nothing checks it at run time.
   */
  getEEDirectDepositsData<T>(employeeId: string) {
    const request = { employeeId };
    return this.backOffice.envelope<T>('profileGetEEDirectDepositDetails', request);
  }

  /**
   * The record is sent as given, so the caller must have put the ids and checksum in it.
   */
  setDepositsData(record: object) {
    return this.backOffice.envelope('profileUpdEEDirectDepositDetails', record);
  }

  deleteDepositsData(record: object) {
    return this.backOffice.envelope('profileDelEEDirectDepositDetails', record);
  }

  empUpdPayrollDebitCardProgram(employeeId: string) {
    const request = { employeeId };
    return this.backOffice.envelope('profileUpdDebitCardProgram', request);
  }

  empUnenrollPaperlessStubs(
    employeeId: string,
    clientId: string,
    unEnrollDirectDeposit: boolean,
    recordChecksum: string,
  ) {
    return this.backOffice.envelope('profileUpdUnenrollPayperlessStubs', {
      employeeId,
      clientId,
      unEnrollDirectDeposit,
      recordChecksum,
    });
  }
}
