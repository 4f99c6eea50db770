import { blankRoster, type Roster } from './batches';
import {
  deductionPeriods,
  deductionTypes,
  type DeductionPeriod,
  type DeductionType,
} from './timesheet';
import { getTotalDeductions, type DeductionEntry } from './totals';

/** An employee who can get a manual check. */
export interface ManualCheckEmployee {
  id: string;
  employeeName: string;
  title: string;
  rate: string;
  hours: string;
  total: string;
  selectedDeductionPeriodValue: DeductionPeriod;
  selectedDeductionType: DeductionType;
  isJobCostEnabled: boolean;
  jobCostDetails: unknown[];
}

/** A manual check as the back office calculated it. */
export interface ManualCheckReport extends Voucher {
  grossPay: string | number;
  taxes: string | number;
  deductions: string | number;
  netPay: string | number;
  payDataTable: ReportPay[];
  taxTable: ReportTax[];
  deductionDataTable: DeductionEntry[];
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
    payCodes: report.payDataTable.map(({ payCode, payHoursUnits, payRate, payAmount }, id) => ({
      id,
      payCode,
      units: payHoursUnits,
      payRate,
      payAmonut: payAmount,
    })),
    taxCodes: report.taxTable.map(({ taxDescription, ...tax }, id) => ({
      id,
      ...tax,
      description: taxDescription,
    })),
    deductions: deductionRows(report.deductionDataTable),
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
    { ID: '', PayCode: 'TOTAL', Amount: getTotalDeductions(deductions) },
  ];
}

export function manualCheckEmployee({
  employeeId,
  employeeName,
  jobTitleDescription,
}: {
  employeeId: string;
  employeeName: string;
  jobTitleDescription: string;
}): ManualCheckEmployee {
  return {
    id: employeeId,
    employeeName,
    title: jobTitleDescription,
    rate: '0',
    hours: '0',
    total: '0.0000',
    selectedDeductionPeriodValue: deductionPeriods[0],
    selectedDeductionType: deductionTypes[0],
    isJobCostEnabled: false,
    jobCostDetails: [],
  };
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
