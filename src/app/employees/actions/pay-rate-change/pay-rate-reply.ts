import type { Sparse } from '../../../core/back-office/filled';
import { readMoney } from '../../../core/money/money';
import type { GridColumn } from '../../../core/ui/data-grid/column';

export interface PayRateReply {
  compensationDetailsSection: {
    employeeStatusDescription: string;
    employeeTypeDescription: string;
    currentPayPeriodCode: string;
    currentPayPeriodDescription: string;
    currentPayRatePer: string;
    currentPerCode: string;
    currentPerDescription: string;
    currentStandardHours: string;
    currentDefaultTimeSheetHours: string;
    currentAnnualPayRate: string;
    currentPayMethodCode: string;
    currentPayMethodDescription: string;
    currentSupervisorId: string;
    currentSupervisorName: string;
    currentNextPayReview: string;
    currentLastPerformanceReview: string;
    currentNextPerformanceReview: string;
    currentJobCode: string;
    currentJobStartDate: string;
    employeeComRecordChecksum: string;
    employeePayRecordChecksum: string;
  }[];
  availablePayPers: { payPerCode: string; payPerDescription: string }[];
  availableReasonCodes: { reasonCode: string; reasonDescription: string }[];
  availablePayMethods: { payMethodCode: string; payMethodDescription: string }[];
  availableJobCodes: { jobCode: string; jobCodeDescription: string }[];
  employeePayHistory: PaidBefore[];
  employeePendingJobs: PendingJob[];
}

interface PaidBefore {
  reason: string;
  effectiveDate: string;
  rateOfPayBefore: string;
  payPerBefore: string;
  rateOfPay: string;
  payPer: string;
  standardHoursBefore: string;
  standardHours: string;
  changePercent: string;
  changeAmount: string;
}

interface PendingJob {
  pendingJobCode: string;
  pendingJobDescription: string;
  pendingJobEffectiveDate: string;
}

export function historyRow(change: Sparse<PaidBefore>) {
  return {
    ...change,
    rateOfPayBefore: readMoney(change.rateOfPayBefore),
    rateOfPay: readMoney(change.rateOfPay),
    changeAmount: readMoney(change.changeAmount),
  };
}

export const historyColumns: GridColumn<ReturnType<typeof historyRow>>[] = [
  { field: 'effectiveDate', caption: 'Effective Date' },
  { field: 'reason', caption: 'Reason' },
  { field: 'rateOfPayBefore', caption: 'Rate Before', format: 'currency', decimals: 4 },
  { field: 'payPerBefore', caption: 'Per' },
  { field: 'rateOfPay', caption: 'New Rate', format: 'currency', decimals: 4 },
  { field: 'payPer', caption: 'Per' },
  { field: 'standardHoursBefore', caption: 'Hours Before', align: 'right' },
  { field: 'standardHours', caption: 'New Hours', align: 'right' },
  { field: 'changePercent', caption: 'Change %', align: 'right' },
  { field: 'changeAmount', caption: 'Change', format: 'currency', decimals: 4 },
];

export const jobColumns: GridColumn<Sparse<PendingJob>>[] = [
  { field: 'pendingJobCode', caption: 'Job Code' },
  { field: 'pendingJobDescription', caption: 'Job' },
  { field: 'pendingJobEffectiveDate', caption: 'Effective Date' },
];
