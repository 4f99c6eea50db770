/*
 * Carries one year's list of health coverage entries to and from the back office. The read returns
 * the header of the set along with its entries; changing, deleting and submitting send a
 * `SetVersion` back, so a caller has to read first.
 */
import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../core/back-office/back-office';
import { informationRefuses } from '../core/back-office/reply';
import type { SetHeader, SetVersion } from './year-end-service';

export interface HealthCoverage {
  hcIndex: string;
  employeeId: string;
  employeeName: string;
  /**
   * May be a string, and is empty in `noHealthCoverage`, so convert and check it before
   * calculating.
   */
  benefitAmount: number | string;
  numberOfBenefitMonths: number | string;
  updateDate: string;
  updateTime: string;
}

export const noHealthCoverage: HealthCoverage = {
  hcIndex: '',
  employeeId: '',
  employeeName: '',
  benefitAmount: '',
  numberOfBenefitMonths: '',
  updateDate: '',
  updateTime: '',
};

/** Premiums of a health plan that the company has elsewhere; they belong on the W-2s. */
@Service()
export class ClientYearEndEmployerHealthCoverageService {
  private readonly backOffice = inject(BackOffice);

  getEmployerHealthCoverage(year: number) {
    return this.backOffice.envelope<{
      EmployerSponsoredHealthCareHeader: SetHeader[];
      EmployerSponsoredHealthCare: HealthCoverage[];
    }>('getEmployerHealthCoverage', { year });
  }

  /**
   * The one call here whose reply passes through `informationRefuses` before the caller gets it.
   */
  updateEmployerHealthCoverage(entry: SetVersion & Partial<HealthCoverage>) {
    return this.backOffice
      .envelope('updateEmployerHealthCoverage', entry)
      .pipe(map(informationRefuses));
  }

  deleteEmployerHealthCoverage(entry: SetVersion & Partial<HealthCoverage>) {
    return this.backOffice.envelope('deleteEmployerHealthCoverage', entry);
  }

  submitEmployerHealthCoverage(set: SetVersion) {
    return this.backOffice.envelope('submitEmployerHealthCoverage', set);
  }
}
