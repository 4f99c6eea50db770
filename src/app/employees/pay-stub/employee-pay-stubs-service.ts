import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { PayStubReply } from './pay-stub';

type Id = string | null;

/** One pay stub as the list of a year shows it. */
export const noStubInfo = {
  checkNumber: '',
  payDate: '',
  netPay: '',
  /** Names the pay stub in every other call */
  voucherNumber: '',
};
export type PayStubInfo = typeof noStubInfo;

/** A line of the earnings, one for each charge. Codes come as their descriptions. */
export interface PayStubCharge {
  chargeDate: string;
  payCodeDesc: string;
  hoursUnits: string;
  hoursWorked: string;
  payRate: string;
  payAmount: string;
  shift: string;
  job: string;
  department: string;
  division: string;
  location: string;
  project: string;
}

interface PayStubCompany {
  clientName: string;
  clientAddress1: string;
  clientAddress2: string;
  clientCity: string;
  clientState: string;
  clientZipCode: string;
  clientTeamPhone: string;
}

export interface PayStubEarningsReply {
  payStubDetail: PayStubCharge[];
  /** One record */
  clientDetail: PayStubCompany[];
}

/** The pay stubs of one employee, for client users. */
@Service()
export class EmployeePayStubsService {
  private readonly backOffice = inject(BackOffice);

  getPayStubYears(employeeId: string, clientId: Id) {
    return this.backOffice.envelope<{ payStubYears: { year: string }[] }>(
      'employeeReportsPayStubs',
      { payStubYears: true, employeeId, clientId },
    );
  }

  getPayStubInformation(year: string, employeeId: string, clientId: Id) {
    return this.backOffice.envelope<{ payStubInfo: PayStubInfo[] }>('employeeReportsPayStubs', {
      year,
      payStubInfo: true,
      employeeId,
      clientId,
    });
  }

  getPayStubEarnings(voucherNumber: string, employeeId: string, clientId: Id) {
    return this.backOffice.envelope<PayStubEarningsReply>('employeeReportsPayStubs', {
      payStubDetail: true,
      voucherNumber,
      employeeId,
      clientId,
    });
  }

  getPayStubSummary(voucherNumber: string, employeeId: string, clientId: Id) {
    return this.backOffice.envelope<PayStubReply>('employeeReportsPayStubSummary', {
      payStubDetail: true,
      voucherNumber,
      employeeId,
      clientId,
    });
  }
}
