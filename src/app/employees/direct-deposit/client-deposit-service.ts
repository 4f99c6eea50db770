/*
 * Reads and changes an employee's deposits for client users through `BackOffice`. Changes pass
 * straight through, while the reply to a read is rebuilt so that it has account types to choose
 * from even if the back office sent none.
 */
import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { bodyOf, dataOf } from '../../core/back-office/reply';
import type { DepositReply } from './deposits';

/** Offered when the back office names none. */
const accountTypes = [
  { depositBankAccountTypeCode: 'C', depositBankAccountTypeDescription: 'Checking' },
  { depositBankAccountTypeCode: 'S', depositBankAccountTypeDescription: 'Saving' },
];

/** An employee's direct deposits and paperless pay stubs, for client users. */
@Service()
export class ClientDepositService {
  private readonly backOffice = inject(BackOffice);

  getDepositsData(employeeId: string, clientId: string) {
    const request = { employeeId, clientId };
    return this.backOffice.envelope<DepositReply>('clientEmployeeGetDeposit', request).pipe(
      map((reply) => {
        const body = bodyOf(reply);
        // They are no data beside an information.
        const availableBankAccountTypes = dataOf(body) ? accountTypes : [];
        // The body is spread last, so a list of its own replaces the default, even an empty one.
        const responseBody = { availableBankAccountTypes, ...body };
        // The body goes back into the same nesting, so readers of an envelope need not know that
        // it was altered. Only the body is carried over.
        return { JSONOUT: { responseBody } } as typeof reply;
      }),
    );
  }

  setDepositsData(record: object) {
    return this.backOffice.envelope('clientEmployeeSetDeposit', record);
  }

  setEnrollDepositData(record: object) {
    return this.backOffice.envelope('clientEmployeeUnenrollDeposit', record);
  }

  deleteDepositsData(record: object) {
    return this.backOffice.envelope('clientEmployeeDeleteDeposit', record);
  }
}
