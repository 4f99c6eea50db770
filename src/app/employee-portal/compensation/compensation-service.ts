/*
 * Asks the back office for the pay stubs of the signed-in employee: the years that have any, the
 * stubs of a year, and a single stub by its voucher number. The calls build on each other, as a
 * year comes from the first and a voucher from the second.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import { AuthService } from '../../core/session/auth-service';
import type {
  PayStubEarningsReply,
  PayStubInfo,
} from '../../employees/pay-stub/employee-pay-stubs-service';
import type { PayStubReply } from '../../employees/pay-stub/pay-stub';

/** The pay stubs of the employee who is signed in. */
@Service()
export class CompensationService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);

  /**
   * This request and the next two share one key; the flag set to true tells which part of the data
   * is wanted.
   */
  getEEPayStubYears() {
    return this.backOffice.envelope<{ payStubYears: { year: string }[] }>(
      'compensationEEPayStubData',
      { payStubYears: true, ...this.employee() },
    );
  }

  getPayStubInfo(year: string) {
    return this.backOffice.envelope<{ payStubInfo: PayStubInfo[] }>('compensationEEPayStubData', {
      year,
      payStubInfo: true,
      ...this.employee(),
    });
  }

  getPayStubDetails(voucherNumber: string) {
    return this.backOffice.envelope<PayStubEarningsReply>('compensationEEPayStubData', {
      payStubDetail: true,
      ...this.employee(),
      voucherNumber,
    });
  }

  /**
   * Sends the same flag as getPayStubDetails but under another key, and gets a reply of another
   * shape.
   */
  getEmpPayStubSummary(voucherNumber: string) {
    return this.backOffice.envelope<PayStubReply>('employeeReportsPayStubSummary', {
      payStubDetail: true,
      voucherNumber,
      ...this.employee(),
    });
  }

  /**
   * Just the employee, without the clientId that AnnualPayService sends.
   */
  private employee() {
    return { employeeId: this.authService.getEmployeeID() };
  }
}
