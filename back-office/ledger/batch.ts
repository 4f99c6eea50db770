import type { Compensation, Deposit, Employee, Employment } from '../model.ts';
import { sum } from './money.ts';

/** One payroll that was paid. All figures of the back office are sums over vouchers. */
export interface Batch {
  clientId: string;
  batchNumber: string;
  description: string;
  /** A void batch takes vouchers of an earlier one back: the same lines, with the opposite sign. */
  payrollType: 'Regular' | 'Off-Cycle' | 'Manual Check' | 'Void';
  /** Descriptions of the pay groups that were paid */
  payGroups: string[];
  periodStart: string;
  periodEnd: string;
  payDate: string;
  /** The user who approved it */
  approvedBy: string;
  readonly vouchers: readonly Voucher[];
}

/** What one employee was paid in a batch. */
export interface Voucher {
  voucherNumber: string;
  /** Of a check that the client wrote on paper */
  checkNumber?: string;
  employee: Employee;
  /** Where the employee worked, and for what pay, at that time. */
  employment: Employment;
  compensation: Compensation;
  /** Where the net pay went, unless a check was written on paper. */
  deposits: Deposit[];
  earnings: Earning[];
  deductions: Deduction[];
  /** Withheld from the employee */
  taxes: Tax[];
  employerTaxes: Tax[];
  workersComp: { classCode: string; wages: number; amount: number };
  administrationFee: number;
}

/** Where hours and amounts are charged to */
export type Place = Pick<
  Employment,
  'jobCode' | 'divisionCode' | 'departmentCode' | 'worksiteCode' | 'projectCode' | 'shiftCode'
>;

export interface Earning {
  payCode: string;
  /** Day and place of a line of a timesheet; else the last day of the period, and the employee's home. */
  chargeDate?: string;
  place?: Place;
  /** Hours, or miles of an expense */
  units: number;
  hoursWorked: number;
  rate: number;
  amount: number;
  /** Paid back to the employee, so neither wage nor taxed */
  isExpense?: boolean;
  /** The kind of time off that was taken */
  absenceCode?: string;
}

export interface Deduction {
  deductionCode: string;
  amount: number;
  employerAmount: number;
  /** Kept for the client, who gets it back on the invoice. */
  isCredited?: boolean;
  /** The loan that it repays. */
  loanId?: string;
  /** The garnishment that it is for, and the check by which the payee gets it. */
  docket?: { docketNumber: string; payeeId: string; checkNumber: string };
  /** What the pay was too small for. */
  arrears?: number;
}

export interface Tax {
  taxCode: string;
  description: string;
  wages: number;
  amount: number;
}

/** Three years of payroll take a moment to write, so a batch writes its vouchers when they are read. */
export function batch(facts: Omit<Batch, 'vouchers'>, write: () => Voucher[]): Batch {
  let vouchers: Voucher[] | undefined;
  return {
    ...facts,
    get vouchers() {
      return (vouchers ??= write());
    },
  };
}

/** Where the employee worked for an earning. */
export function workOf({ employment }: Voucher, { place }: Earning): Employment {
  return { ...employment, ...place };
}

/** From everything paid to what reached the employee. */
export function payTotals(voucher: Voucher) {
  const grossPay = sum(voucher.earnings, ({ amount }) => amount);
  const expenses = sum(voucher.earnings, ({ amount, isExpense }) => (isExpense ? amount : 0));
  const deductions = sum(voucher.deductions, ({ amount }) => amount);
  const taxes = sum(voucher.taxes, ({ amount }) => amount);
  return {
    grossPay,
    expenses,
    earnings: sum([grossPay, -expenses], Number),
    deductions,
    taxes,
    netPay: sum([grossPay, -deductions, -taxes], Number),
  };
}

/** What the client is billed for a voucher. */
export function billing(voucher: Voucher) {
  const parts = {
    grossPayroll: payTotals(voucher).grossPay,
    administrationFee: voucher.administrationFee,
    netBenefits: sum(voucher.deductions, ({ employerAmount }) => employerAmount),
    deductions: -sum(voucher.deductions, ({ amount, isCredited }) => (isCredited ? amount : 0)),
    workersCompensation: voucher.workersComp.amount,
    comTaxes: sum(voucher.employerTaxes, ({ amount }) => amount),
  };
  return { ...parts, totalInvoice: sum(Object.values(parts), Number) };
}
