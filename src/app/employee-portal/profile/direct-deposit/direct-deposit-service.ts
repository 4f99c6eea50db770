/*
 * Wraps the back office calls by which employees read and change their own deposits, ask for the
 * payroll card and leave paperless statements. Each request starts from the employee id of the
 * session, so callers never pass one.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../../core/back-office/back-office';
import { AuthService } from '../../../core/session/auth-service';
import type { DepositReply } from '../../../employees/direct-deposit/deposits';

/** Employees' own direct deposits, payroll debit card and paperless pay statements. */
@Service()
export class DirectDepositService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);

  getEEDirectDepositsData() {
    return this.backOffice.envelope<DepositReply>(
      'profileGetEEDirectDepositDetails',
      this.employee(),
    );
  }

  setDepositsData(record: object) {
    // The record adds its fields beside the employee id. EmployeeDirectDeposit sends
    // recordChecksum and depositLineItems, neither of which clashes with it.
    const request = { ...this.employee(), ...record };
    return this.backOffice.envelope('profileUpdEEDirectDepositDetails', request);
  }

  deleteDepositsData(record: object) {
    const request = { ...this.employee(), ...record };
    return this.backOffice.envelope('profileDelEEDirectDepositDetails', request);
  }

  empUpdPayrollDebitCardProgram() {
    return this.backOffice.envelope('profileUpdDebitCardProgram', this.employee());
  }

  /**
   * Unlike the other calls, this one also sends the client id. The checksum may be missing or null
   * and is passed on as it is.
   */
  empUnenrollPaperlessStubs(unEnrollDirectDeposit: boolean, recordChecksum?: string | null) {
    return this.backOffice.envelope('profileUpdUnenrollPayperlessStubs', {
      ...this.employee(),
      clientId: this.authService.getClientID(),
      unEnrollDirectDeposit,
      recordChecksum,
    });
  }

  /**
   * Builds a new object with the current id for each request, so nothing is kept between calls.
   */
  private employee() {
    return { employeeId: this.authService.getEmployeeID() };
  }
}
