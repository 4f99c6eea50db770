/*
 * Shapes the report of a calculated check into the rows of its summary, and supplies the roster
 * that a manual check starts with. Lists absent from the report become empty ones, while figures
 * pass through as they came, text or number.
 */
import type { Sparse } from '../../core/back-office/filled';
import { blankRoster, type Roster } from './batches';
import { amountOf, sum, type DeductionEntry } from './totals';

/** "MM/DD/YYYY" */
export interface ManualCheckDates {
  manualCheckDate: string;
  periodStartDate: string;
  periodEndDate: string;
}

/** A manual check as the back office calculated it. */
export type ManualCheckReport = Sparse<{
  voucherNumber: string;
  payCheckReference: string;
  voucherType: string;
  grossPay: string | number;
  taxes: string | number;
  deductions: string | number;
  netPay: string | number;
  payDataTable: {
    payCode: string;
    payHoursUnits: string | number;
    payRate: string | number;
    payAmount: string | number;
  }[];
  taxTable: {
    taxCode: string;
    taxDescription: string;
    taxableAmount: string | number;
    amountWithheld: string | number;
  }[];
  deductionDataTable: DeductionEntry[];
}>;

/**
 * Follows from what the function returns, so a changed row also changes what ManualCheckState
 * stores and resets.
 */
export type ManualCheckFigures = ReturnType<typeof manualCheckSummary>;

/**
 * Gross pay is one row even if the report has no figures; the net pay in ManualCheckState is read
 * from it. The other ids are positions in their lists.
 */
export function manualCheckSummary(report: ManualCheckReport) {
  const { grossPay, taxes, deductions, netPay } = report;
  return {
    grossPay: [{ id: '001', grossPay, taxes, deductions, netPay }],
    payCodes: (report.payDataTable ?? []).map(
      ({ payCode, payHoursUnits, payRate, payAmount }, id) => ({
        id,
        payCode,
        units: payHoursUnits,
        payRate,
        payAmonut: payAmount,
      }),
    ),
    taxCodes: (report.taxTable ?? []).map(({ taxDescription, ...tax }, id) => ({
      id,
      ...tax,
      description: taxDescription,
    })),
    deductions: deductionRows(report.deductionDataTable ?? []),
  };
}

/**
 * Deductions of "10.00" and "5.50" give three rows, the last a total of 15.5 with an empty ID.
 * Without deductions there is no total either.
 */
function deductionRows(deductions: Sparse<DeductionEntry>[]) {
  if (!deductions.length) return [];
  return [
    ...deductions.map(({ deductionCode, deductionAmount }, ID) => ({
      ID,
      PayCode: deductionCode,
      Amount: deductionAmount,
    })),
    {
      ID: '',
      PayCode: 'TOTAL',
      Amount: sum(deductions.map(({ deductionAmount }) => amountOf(deductionAmount))),
    },
  ];
}

/** Each manual check starts with a blank one. */
export function manualRoster(): Roster {
  // The blank roster is spread first, so the values after it win.
  return {
    ...blankRoster(),
    id: '033',
    batchNumber: 'Manual',
    frequency: 'Manual',
    payRateShow: true,
    isManual: true,
  };
}
