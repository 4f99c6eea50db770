/*
 * Asks the back office for the list of dockets, and for the terms and the payments of one docket.
 * The service keeps no replies itself. A docket from the list is passed whole to the other two
 * methods, which take from it the number and the employee ID they send.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

/**
 * A value and not just a type, because garnishments.ts also hands it to allFilled along with the
 * listed dockets. A field added here joins the Docket type as well.
 */
export const noDocket = { docket: '', employeeName: '', employeeId: '' };
export type Docket = typeof noDocket;

/** The terms of a docket, as the back office writes them. */
export type DocketTerms = Record<
  | 'docketNumber'
  | 'receiptDate'
  | 'issuingAuthority'
  | 'category'
  | 'garnishmentLimit'
  | 'garnishmentType'
  | 'garnishmentTypeAmount'
  | 'startDate'
  | 'stopDate'
  | 'payPeriodLimit'
  | 'payeeId'
  | 'deductionCode'
  | 'garnishmentFee'
  | 'maximumGarnishment'
  | 'maximumBasis'
  | 'suppressPayTypes'
  | 'annotation1'
  | 'annotation2'
  | 'overrideAmount'
  | 'overrideStartDate'
  | 'overrideStopDate',
  string
>;

export type DocketPayment = Record<
  'voucherNumber' | 'voucherDate' | 'voucherDue' | 'checkDate' | 'checkNumber' | 'checkAmount',
  string
>;

/** What is withheld from the pay of the employee who is signed in. */
@Service()
export class GarnishmentsDocketReportService {
  private readonly backOffice = inject(BackOffice);

  getDocketDropdownData() {
    return this.backOffice.envelope<{ availableDockets: Docket[] }>(
      'compensationGarnishmentDropdown',
    );
  }

  /**
   * The request calls the number docketNumber, hence the renaming. The employee's name is not
   * sent.
   */
  getEmployeeGarnishmentDocketInfo({ docket: docketNumber, employeeId }: Docket) {
    return this.backOffice.envelope<{ DocketInformation: DocketTerms[] }>(
      'compensationGarnishmentInformation',
      { docketNumber, employeeId },
    );
  }

  /**
   * Sends the same two parameters as the request for the terms, so one docket object serves both.
   */
  getEmployeeGarnishmentHistoryInfo({ docket: docketNumber, employeeId }: Docket) {
    return this.backOffice.envelope<{ garnishmentHistory: DocketPayment[] }>(
      'compensationGarnishmentHistory',
      { docketNumber, employeeId },
    );
  }
}
