/*
 * Wraps three back-office requests of the review panels. Each service hands its argument unchanged
 * to BackOffice.envelope under a fixed endpoint key and states the shape of the reply as a type
 * argument. Nothing is parsed or checked on the way, so turning text into numbers is left to the
 * panels.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { TimesheetSelection } from '../run-state/payroll-requests';
import type { DeductionEntry } from '../run-state/totals';

interface OneTimeDeductionsRow {
  employeeId: string;
  employeeName: string;
  location: string;
  division: string;
  department: string;
  job: string;
  project: string;
  detailDeductions: DeductionEntry[];
}

@Service()
export class PayrollRunOnetimeDeductionsService {
  private readonly backOffice = inject(BackOffice);

  /** Takes the whole request, with how to sort. */
  getOneTimeDeductionsReport(request: object) {
    return this.backOffice.envelope<{
      clientAvailableDeductionCodes: {
        deductionCode: string;
        deductionCodeDescription: string;
      }[];
      oneTimeDeductions: OneTimeDeductionsRow[];
    }>('clientPayrollGetOneTimeDeductionsReport', request);
  }
}

interface PayCodeSummary {
  payCode: string;
  payCodeDescription: string;
  /**
   * The paid figures come as text with separators, such as '1,234.50', so they have to be parsed
   * before they are shown as numbers.
   */
  paidUnits: string;
  paidHours: string;
  paidHoursWorked: string;
  paidAmount: string;
}

@Service()
export class PayrollRunTimesheetPaycodeDetailSummaryService {
  private readonly backOffice = inject(BackOffice);

  getTimesheetPaycodeDetailSummary(selection: TimesheetSelection) {
    return this.backOffice.envelope<{ payCodeSummaryDetail: PayCodeSummary[] }>(
      'clientPayrollGetPayCodeDetailSummary',
      selection,
    );
  }
}

export interface UnpaidEmployee {
  employeeId: string;
  employeeName: string;
  homeDepartment: string;
  homeDivision: string;
  homeLocation: string;
  status: string;
  checkDate: string;
  haveBenefits: string;
}

@Service()
export class ReportsUnpaidEmployeesReportService {
  private readonly backOffice = inject(BackOffice);

  /**
   * For callers that have only the two dates. It passes them on to the method below, so both ways
   * end at the same endpoint and a change there reaches both.
   */
  getUnpaidEmployeesData(dates: { dateStart: string; dateEnd: string }) {
    return this.getUnpaidEmployeesPayrollReportData(dates);
  }

  /** Takes the whole request, with how to sort. */
  getUnpaidEmployeesPayrollReportData(request: object) {
    return this.backOffice.envelope<{ unpaidEmployees: UnpaidEmployee[] }>(
      'clientReportsUnpaidEmployees',
      request,
    );
  }
}
