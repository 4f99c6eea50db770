/*
 * Fetches the data of payroll reports and timesheet exports from the back office. Each service
 * names one operation, passes the request to BackOffice.envelope and returns its result as it is;
 * nothing is cached or converted here. The type given to each call describes the expected reply
 * for the compiler and checks nothing at run time.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';
import type { Sparse } from '../core/back-office/filled';
import type { DeductionEntry } from './run-state/totals';

/** Rows of an export have the columns of the chosen layout. */
export type ExportRow = Sparse<Record<string, string | number | boolean>>;

/**
 * Serves as a value with empty texts and, through typeof, as the base of the ExportColumn type. A
 * field added here becomes part of both.
 */
export const noColumn = {
  /** Names the value in each row */
  columnId: '',
  /** A number */
  columnOrder: '',
};

/**
 * The name is optional, so whoever prints a heading has to cope with a column without one.
 */
export type ExportColumn = typeof noColumn & { columnName?: string };

/** Timesheets of a batch; an empty code stands for all of them. */
export interface TimesheetSelection {
  batchNumber: string;
  breakTypeValueCode: string;
  payGroupCode: string;
}

/**
 * One employee with a nested list of deductions. The other fields are flat texts, while an entry
 * is tied to its description only by its deduction code.
 */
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
    // The codes come beside the rows, not inside them, so a description has to be looked up by
    // code.
    return this.backOffice.envelope<{
      clientAvailableDeductionCodes: {
        deductionCode: string;
        deductionCodeDescription: string;
      }[];
      oneTimeDeductions: OneTimeDeductionsRow[];
    }>('clientPayrollGetOneTimeDeductionsReport', request);
  }
}

/**
 * Units, hours and amounts are typed as text and have to be converted before anyone adds them up.
 */
interface PayCodeSummary {
  payCode: string;
  payCodeDescription: string;
  paidUnits: string;
  paidHours: string;
  paidHoursWorked: string;
  paidAmount: string;
}

@Service()
export class PayrollRunTimesheetPaycodeDetailSummaryService {
  private readonly backOffice = inject(BackOffice);

  /**
   * The selection is sent whole, so its property names are also the names in the request.
   */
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
   * A narrower entrance to the method below for callers that have only the two dates; both end in
   * the same operation.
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

/**
 * clientId may be null and is then passed on as null, unlike an empty sortBy, which is left out of
 * the request.
 */
interface CustomExportRequest {
  clientId: string | null;
  payGroup: string;
  timeSheetLayout: string;
  sortBy: string;
  payCodes: readonly string[];
  includeDefaultHours: boolean;
  batchNumber: string;
}

@Service()
export class PayrollTimesheetCustomExportService {
  private readonly backOffice = inject(BackOffice);

  /** Of the pay codes, the first four are sent. */
  getTimeseetCustomExport({ payCodes, sortBy, ...request }: CustomExportRequest) {
    // Paired with the codes by position: ["REG", "OT"] is sent as payCodeOne "REG" and payCodeTwo
    // "OT", and the other two names do not appear at all. Of five codes the last is dropped.
    const names = ['payCodeOne', 'payCodeTwo', 'payCodeThree', 'payCodeFour'];
    // columnNameList describes the columns of the rows: its columnId is the key under which a row
    // holds the value.
    return this.backOffice.envelope<{
      customTimeSheetExport: ExportRow[];
      columnNameList: ExportColumn[];
    }>('clientPayrollTimesheetCustomExport', {
      ...request,
      ...(sortBy && { sortBy }),
      ...Object.fromEntries(payCodes.slice(0, 4).map((code, index) => [names[index], code])),
    });
  }
}

@Service()
export class PayrollTimesheetExportPaygroupService {
  private readonly backOffice = inject(BackOffice);

  /**
   * Needs only the batch number. The reply is built like that of the custom export, but its rows
   * come under another name.
   */
  getTimeseetExportByPayGroup(batchNumber: string) {
    return this.backOffice.envelope<{
      timeSheetExportByPayGroup: ExportRow[];
      columnNameList: ExportColumn[];
    }>('clientPayrollTimesheetExportPayGroup', { batchNumber });
  }
}
