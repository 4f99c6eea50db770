import { blankRoster, type Roster } from './batches';
import { amountOf, sum, type DeductionEntry } from './totals';

/** "MM/DD/YYYY" */
export interface ManualCheckDates {
  manualCheckDate: string;
  periodStartDate: string;
  periodEndDate: string;
}

/** A manual check as the back office calculated it. */
export interface ManualCheckReport extends Voucher {
  grossPay: string | number;
  taxes: string | number;
  deductions: string | number;
  netPay: string | number;
  payDataTable?: ReportPay[] | null;
  taxTable?: ReportTax[] | null;
  deductionDataTable?: DeductionEntry[] | null;
}

export interface Voucher {
  voucherNumber: string;
  payCheckReference: string;
  voucherType: string;
}

interface ReportPay {
  payCode: string;
  payHoursUnits: string | number;
  payRate: string | number;
  payAmount: string | number;
}

interface ReportTax {
  taxCode: string;
  taxDescription: string;
  taxableAmount: string | number;
  amountWithheld: string | number;
}

export interface GrossPayRow {
  id: '001';
  grossPay: string | number;
  taxes: string | number;
  deductions: string | number;
  netPay: string | number;
}

export interface PayCodeRow {
  id: number;
  payCode: string;
  units: string | number;
  payRate: string | number;
  payAmonut: string | number;
}

export interface TaxCodeRow {
  id: number;
  taxCode: string;
  description: string;
  taxableAmount: string | number;
  amountWithheld: string | number;
}

export interface DeductionRow {
  /** Empty in the closing row "TOTAL" */
  ID: number | '';
  PayCode: string;
  Amount: string | number;
}

export interface ManualCheckSummary {
  grossPay: GrossPayRow[];
  payCodes: PayCodeRow[];
  taxCodes: TaxCodeRow[];
  deductions: DeductionRow[];
}

export function manualCheckSummary(report: ManualCheckReport): ManualCheckSummary {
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

function deductionRows(deductions: DeductionEntry[]): DeductionRow[] {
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
  return {
    ...blankRoster(),
    id: '033',
    batchNumber: 'Manual',
    frequency: 'Manual',
    payRateShow: true,
    isManual: true,
  };
}
