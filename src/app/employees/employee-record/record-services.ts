/*
 * Fetches an employee's record from the back office, whole for the inquiry or one section at a
 * time. The six section calls share one operation and differ only in the flag that they set.
 */
import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { emptyRefuses } from '../../core/back-office/reply';
import type { RecordReply } from './record-blocks';

/** An employee's record in six sections. */
@Service()
export class ReportsEmployeeInformationService {
  private readonly backOffice = inject(BackOffice);

  readonly getEmployeeEEInformation = this.section('employeeInfo');
  readonly getEmployeeEmployementInfo = this.section('employmentInfo');
  readonly getEmployeeAddressInfo = this.section('addressInfo');
  readonly getEmployeeCompensationInfo = this.section('compensationInfo');
  readonly getEmployeeTaxInfo = this.section('taxInfo');
  readonly getEmployeeOtherInfo = this.section('otherInfo');

  /**
   * Gives back a function that remembers its flag: `section('taxInfo')` sends `taxInfo: true`
   * beside the two ids. Being an arrow function, it keeps `this` however it is called.
   */
  private section(flag: string) {
    return (clientId: string, employeeId: string) =>
      this.backOffice
        .envelope<RecordReply>('employeePersonalInformation', {
          employeeId,
          clientId,
          [flag]: true,
        })
        .pipe(map(emptyRefuses));
  }
}

@Service()
export class EmployeeReportsEmployeeInformationInquiryService {
  private readonly backOffice = inject(BackOffice);

  /**
   * The reply goes on as it comes, without the `emptyRefuses` step that the sections have.
   */
  getEmployeeInformationInquiry(clientId: string, employeeId: string) {
    const request = { employeeId, clientId };
    return this.backOffice.envelope<RecordReply>('employeeReportsInfoInquiry', request);
  }
}
