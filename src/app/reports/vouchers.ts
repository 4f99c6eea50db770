/*
 * Holds what the voucher reports share: the shape of a voucher as received, its conversion to a
 * table row, and the matching columns. `voucherRow` produces the keys that `voucherColumns` names
 * in `dataKey`, so the two must change together.
 */
import type { Sparse } from '../core/back-office/filled';
import { readMoney } from '../core/money/money';
import type { ReportColumn } from '../reporting/export/report';

/**
 * Amounts, hours and dates alike are text here; `voucherRow` decides which of them become numbers.
 */
export type Voucher = Record<
  | 'employeeName'
  | 'employeeSsn'
  | 'payDate'
  | 'periodBeginDate'
  | 'periodEndDate'
  | 'regularHours'
  | 'premiumHours'
  | 'grossPay'
  | 'federalTax'
  | 'ficaTax'
  | 'stateTax'
  | 'otherTaxes'
  | 'payrollDeductions'
  | 'netPay'
  | 'weeksWorked',
  string
>;

/** What a batch paid, or what one employee was paid. */
export interface Vouchers {
  voucherDetailReport: Voucher[];
}

/**
 * Gives undefined when the reply has no list, rather than an empty table.
 */
export function voucherRows({ voucherDetailReport }: Sparse<Vouchers>) {
  return voucherDetailReport?.map(voucherRow);
}

/**
 * The seven pay and tax amounts are read into numbers, while hours and weeks worked stay text. A
 * caller that needs those as numbers must replace them after spreading this row.
 */
export function voucherRow(voucher: Sparse<Voucher>) {
  return {
    empName: voucher.employeeName,
    empSsn: voucher.employeeSsn,
    payDate: voucher.payDate,
    periodBegin: voucher.periodBeginDate,
    periodEnd: voucher.periodEndDate,
    regHours: voucher.regularHours,
    premHours: voucher.premiumHours,
    grossPay: readMoney(voucher.grossPay),
    fedIncTax: readMoney(voucher.federalTax),
    fica: readMoney(voucher.ficaTax),
    stateIncTax: readMoney(voucher.stateTax),
    otherTaxes: readMoney(voucher.otherTaxes),
    payrollDeducts: readMoney(voucher.payrollDeductions),
    netPay: readMoney(voucher.netPay),
    weeksWorked: voucher.weeksWorked,
  };
}

/** `hours` is for all columns that hold some. */
export function voucherColumns(showsPay: boolean, hours: Pick<ReportColumn, 'dataType'> = {}) {
  // Shared by gross pay, the taxes, deductions and net pay, so without permission they vanish
  // together while hours and weeks stay visible.
  const amount = { valueType: 'amount', hideColumn: !showsPay } as const;
  // `hours` comes last, so a caller can add a `dataType`; by default it adds nothing.
  const number = { valueType: 'number', ...hours } as const;
  // `as const` keeps each `dataKey` as a literal type and lets callers tell columns with a
  // `valueType` from those without.
  return [
    { title: 'Employee Name', dataKey: 'empName' },
    { title: 'SSN', dataKey: 'empSsn' },
    { title: 'Pay Date', dataKey: 'payDate' },
    { title: 'Period Begin', dataKey: 'periodBegin' },
    { title: 'Period End', dataKey: 'periodEnd' },
    { title: 'Reg Hours', dataKey: 'regHours', ...number },
    { title: 'Premium Hours', dataKey: 'premHours', ...number },
    { title: 'Gross Pay', dataKey: 'grossPay', ...amount },
    { title: 'Fed Inc. Tax', dataKey: 'fedIncTax', ...amount },
    { title: 'FICA', dataKey: 'fica', ...amount },
    { title: 'State Inc. Tax', dataKey: 'stateIncTax', ...amount },
    { title: 'Other Taxes', dataKey: 'otherTaxes', ...amount },
    { title: 'Payroll Deducts', dataKey: 'payrollDeducts', ...amount },
    { title: 'Net Pay', dataKey: 'netPay', ...amount },
    { title: 'Weeks Worked', dataKey: 'weeksWorked', ...number },
  ] as const;
}
