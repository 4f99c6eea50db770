import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { informationRefuses } from '../../core/back-office/reply';
import { fourSortLevels, type SortLevel } from '../../reporting/data/sort-levels';
import type { ManualCheckDates, ManualCheckReport } from '../run-state/manual-check';
import type { TimesheetSelection } from '../run-state/payroll-requests';

export interface EarningsSummary {
  payCodeDescription: string;
  hours: string;
  hoursWorked: string;
  fixedRateUnit: string;
  fixedRateAmount: string;
  amount: string;
}

interface DeductionsSummary {
  deductionCode: string;
  deductionCodeDescription: string;
  amount: string;
}

/** Empty texts when there is nothing */
export interface QuickSummaryReply {
  earningsSummary: EarningsSummary[] | '';
  deductionsSummary: DeductionsSummary[] | '';
}

export interface TimeOffOverLimitRow {
  employeeId: string;
  employeeName: string;
  regType: string;
  currAvail: string;
  amtEntered: string;
  amtOver: string;
  division: string;
  location: string;
  department: string;
}

interface TimesheetDetail {
  employeeId: string;
  employeeName: string;
  timesheetSource: string;
  periodEndDate: string;
  hours: string | number;
  hoursWorked: string | number;
  hoursOrAmount: string | number;
  payRate: string | number;
  totalPay: string | number;
  payCode: string;
  department: string;
  location: string;
  division: string;
  jobCode: string;
  projectCode: string;
}

/** Reports on timesheets that are still open, and hands them over to be processed. */
@Service()
export class ClientReviewSubmitSummaryService {
  private readonly backOffice = inject(BackOffice);

  getTimeSheetPTOReportData(selection: TimesheetSelection) {
    return this.backOffice.envelope<{ ptoOverLimitData: TimeOffOverLimitRow[] }>(
      'clientPayrollGetTimeSheetPtoOverLimitReport',
      selection,
    );
  }

  /** Of one category, such as a department; of everything when both texts are empty. */
  getTimeSheetQuickSummaryData(
    selection: TimesheetSelection,
    sort: { sortType: string; sortValue: string },
  ) {
    return this.backOffice.envelope<QuickSummaryReply>(
      'clientPayrollGetTimeSheetQuickSummaryReport',
      { ...selection, ...sort },
    );
  }

  /** Codes that don't narrow it are left out. */
  getDetailTotalsEEDefaultsReportsData(
    selection: Partial<TimesheetSelection>,
    sorts: readonly SortLevel[],
  ) {
    return this.backOffice.envelope<{ timeSheetDetailsByEmployeeDefaults: TimesheetDetail[] }>(
      'clientPayrollDetailTotalsEEDefaults',
      { ...selection, ...fourSortLevels(sorts, ['1', '2', '3', '4']) },
    );
  }

  /** "SUBMITALL" in place of a code stands for all breaks, or all pay groups, of the batch. */
  getTimeSheetSubmitBatchData(
    batchNumber: string,
    breakTypeValueCode: string,
    payGroupCode: string,
  ) {
    return this.backOffice
      .envelope('clientPayrollGetTimeSheetSubmitBatch', {
        batchNumber,
        breakTypeValueCode,
        payGroupCode,
      })
      .pipe(map(informationRefuses));
  }

  /** Records a check as it was calculated. A number can be used once. */
  setManualCheckSubmitData(
    check: ManualCheckDates & ManualCheckReport & { manualCheckNumber: string },
  ) {
    return this.backOffice.envelope('clientPayrollSetManualCheckSubmit', check);
  }
}
