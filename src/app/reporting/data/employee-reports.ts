/*
 * Offers the back office reports about a single employee as functions held in fields. Each service
 * passes an operation name and the names of its parameters to `report`, inherited from
 * `ReportData`, and adds no logic of its own.
 */
import { Service } from '@angular/core';
import { ReportData } from './report-data';

/*
 * Reports that run for one employee only. Those that run for the whole client too are in history-reports.ts.
 */

@Service()
export class EmployeeReportPayHistoryService extends ReportData {
  /**
   * The field can call `this.report` because the base class is constructed before the fields of a
   * subclass are set.
   */
  readonly getPayHistoryReports = this.report(
    'employeeReportsPayHistory',
    'employeeId',
    'clientId',
  );
}

@Service()
export class EmployeeReportJobHistoryService extends ReportData {
  readonly getJobHistoryReports = this.report(
    'employeeReportsJobHistory',
    'employeeId',
    'clientId',
  );
}

@Service()
export class EmployeeReportStatusInquiryService extends ReportData {
  readonly getStatusInquiryReports = this.report(
    'employeeReportsStatusInquiry',
    'employeeId',
    'clientId',
  );
  /** For employees: their own. */
  readonly getProfileStatus = this.report('profileGetEEStatusDetails', 'employeeId');
}

@Service()
export class EmployeeReportScheduledDeductionService extends ReportData {
  readonly getEmployeeReportScheduledDeductions = this.report(
    'employeeScheduledDeductions',
    'employeeId',
    'clientId',
  );
}

@Service()
export class ReportPayrollInquiryService extends ReportData {
  /**
   * Names `clientId` before `employeeId`, the reverse of the other reports here that name both.
   */
  readonly getPayrollInquiryData = this.report(
    'employeeReportsPayrollInquiry',
    'clientId',
    'employeeId',
    'year',
    'period',
  );
}
