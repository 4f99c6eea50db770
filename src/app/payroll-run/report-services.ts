import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';
import type { DeductionEntry } from './run-state/totals';

/** Rows of an export have the columns of the chosen layout. */
export type ExportRow = Record<string, string | number | boolean | null>;

export interface ExportColumn {
  /** Names the value in each row */
  columnId: string;
  columnName: string;
  /** A number, often as text */
  columnOrder: string | number;
}

@Service()
export class PayrollRunOnetimeDeductionsService {
  private readonly backOffice = inject(BackOffice);

  /** Takes the whole request, with how to sort. */
  getOneTimeDeductionsReport<Row extends { detailDeductions: DeductionEntry[] }>(request: object) {
    return this.backOffice.envelope<{
      clientAvailableDeductionCodes?: {
        availDeductionCode: string;
        availDeductionCodeDescription: string;
      }[];
      oneTimeDeductions?: Row[];
    }>('clientPayrollGetOneTimeDeductionsReport', request);
  }
}

export interface PayCodeSummary {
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

  getTimesheetPaycodeDetailSummary(
    batchNumber: string,
    breakTypeValueCode: string,
    payGroupCode: string,
  ) {
    return this.backOffice.envelope<{ payCodeSummaryDetail?: PayCodeSummary[] }>(
      'clientPayrollGetPayCodeDetailSummary',
      { batchNumber, breakTypeValueCode, payGroupCode },
    );
  }
}

export interface CustomExportRequest {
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
    const names = ['payCodeOne', 'payCodeTwo', 'payCodeThree', 'payCodeFour'];
    return this.backOffice.envelope<{
      customTimeSheetExport?: ExportRow[];
      columnNameList?: ExportColumn[];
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

  getTimeseetExportByPayGroup(batchNumber: string) {
    return this.backOffice.envelope<{
      timeSheetExportByPayGroup?: ExportRow[];
      columnNameList?: ExportColumn[];
    }>('clientPayrollTimesheetExportPayGroup', { batchNumber });
  }
}
