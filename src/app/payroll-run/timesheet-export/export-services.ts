/*
 * Requests the rows and columns of a timesheet export, either in a chosen layout or for a whole
 * batch by its number. Both services pass through the back office's envelope and name the members
 * they expect in the reply. The row and column types are shared with the code that writes the CSV
 * text.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { Sparse } from '../../core/back-office/filled';

/** Rows of an export have the columns of the chosen layout. */
export type ExportRow = Sparse<Record<string, string | number | boolean>>;

export const noColumn = {
  /** Names the value in each row */
  columnId: '',
  /** A number */
  columnOrder: '',
};

/**
 * The name isn't among the defaults above, so that timesheetCsv can tell an absent name, replaced
 * by the id, from an empty one, which stays empty.
 */
export type ExportColumn = typeof noColumn & { columnName?: string };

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
    // Matched to the codes by position: A and B become payCodeOne and payCodeTwo. Without the
    // slice below, a fifth code would be sent under the key "undefined".
    const names = ['payCodeOne', 'payCodeTwo', 'payCodeThree', 'payCodeFour'];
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

  getTimeseetExportByPayGroup(batchNumber: string) {
    return this.backOffice.envelope<{
      timeSheetExportByPayGroup: ExportRow[];
      columnNameList: ExportColumn[];
    }>('clientPayrollTimesheetExportPayGroup', { batchNumber });
  }
}
