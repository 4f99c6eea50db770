import { addDays, readDay } from '../dates.ts';
import type { Client, Compensation, Deposit, Employee, Employment } from '../model.ts';
import { payTotals, type Earning, type Tax, type Voucher } from './batch.ts';
import { cents, sum } from './money.ts';
import { payOfMonth, payPeriods, paysBefore, paysPerYear, weeksPerPay } from './pay-periods.ts';
import type { PayRates } from './pay-rates.ts';

/** An employee as the payroll knows them; later changes of the record don't rewrite what was paid. */
export interface Payee {
  employee: Employee;
  employment: Employment;
  compensation: Compensation;
  rates: PayRates;
  deposits: Deposit[];
  deductions: StandingDeduction[];
}

/** Taken from every pay, a fixed amount a week or a percentage of the wages. */
export interface StandingDeduction {
  deductionCode: string;
  perWeek: number;
  employerPerWeek: number;
  percent?: number;
  employerPercent?: number;
  isCredited?: boolean;
  /** The pays of a month that it is taken from: "24" for the second and the fourth. */
  periods?: string;
  startDate?: string;
  stopDate?: string;
  /** Of a loan or a garnishment: it ends when this much was taken since the start. */
  total?: number;
  loanId?: string;
  /** Of a garnishment. */
  docket?: { docketNumber: string; payeeId: string };
}

export function activeDeposits({ deposits }: Employee): Deposit[] {
  return deposits.filter(({ depositLineStatusCode }) => depositLineStatusCode === 'ST-001');
}

/** Dollars for each hundred of wages, by workers' compensation class. */
const workersCompRates: Record<string, number> = {
  '2003': 3.1,
  '7219': 8.4,
  '7380': 6.25,
  '8017': 1.4,
  '8292': 4.9,
  '8810': 0.25,
  '9083': 1.65,
};
const stateTaxRates: Record<string, number> = {
  AZ: 0.025,
  CA: 0.04,
  CO: 0.044,
  HI: 0.07,
  NJ: 0.035,
  NY: 0.05,
};

export function voucherNumber(batchNumber: string, index: number): string {
  return `${batchNumber}${String(index + 1).padStart(4, '0')}`;
}

/** Works out everything that follows from the earnings of one pay. */
export function writeVoucher(
  voucherNumber: string,
  { employee, employment, compensation, deposits, deductions: standing }: Payee,
  client: Client,
  { start, payDate }: { start: Date; payDate: Date },
  earnings: Earning[],
): Voucher {
  const weeks = weeksPerPay(compensation.payGroup);
  const wages = sum(earnings, ({ amount, isExpense }) => (isExpense ? 0 : amount));
  const deductions = standing
    .filter((line) => isDue(line, payDate, compensation))
    .map((line, index) => ({
      deductionCode: line.deductionCode,
      amount: cents(
        Math.min(
          line.perWeek * weeks + (wages * (line.percent ?? 0)) / 100,
          left(line, payDate, compensation),
        ),
      ),
      employerAmount: cents(
        line.employerPerWeek * weeks + (wages * (line.employerPercent ?? 0)) / 100,
      ),
      isCredited: line.isCredited,
      loanId: line.loanId,
      docket: line.docket && { ...line.docket, checkNumber: `${voucherNumber}${index + 1}` },
    }))
    .filter(({ loanId, docket, amount }) => !(loanId || docket) || amount);

  const worksite = client.worksites.find(({ code }) => code === employment.worksiteCode);
  const [home] = employee.tax.states;
  const unemploymentWages = Math.min(
    wages,
    unemploymentShare(compensation, employment, payDate, start),
  );
  const tax = (taxCode: string, description: string, rate: number, taxed = wages): Tax => ({
    taxCode,
    description,
    wages: taxed,
    amount: cents(taxed * rate),
  });
  const shared = [tax('SS', 'Social Security', 0.062), tax('MDCR', 'Medicare', 0.0145)];

  const job = client.jobs.find(({ code }) => code === employment.jobCode);
  const classCode = job?.workersCompClass ?? '';
  // Insurance is paid on the plain hour, also when it was paid one and a half times.
  const insured = sum(earnings, ({ payCode, amount, isExpense }) =>
    isExpense ? 0 : payCode === 'OT' ? amount / 1.5 : amount,
  );
  return {
    voucherNumber,
    employee,
    employment,
    compensation,
    deposits,
    earnings,
    deductions,
    taxes: [
      tax('FIT', 'Federal Income Tax', incomeTaxRate((wages / weeks) * 52)),
      ...shared,
      ...(home && stateTaxRates[home.stateCode]
        ? [
            tax(
              `SIT-${home.stateCode}`,
              `${home.stateCode} Income Tax`,
              stateTaxRates[home.stateCode],
            ),
          ]
        : []),
    ],
    employerTaxes: [
      ...shared,
      tax('FUTA', 'Federal Unemployment', 0.006, unemploymentWages),
      tax(
        `SUTA-${worksite?.stateCode}`,
        `${worksite?.stateCode} Unemployment`,
        0.02,
        unemploymentWages,
      ),
    ],
    workersComp: {
      classCode,
      wages: insured,
      amount: cents((insured * (workersCompRates[classCode] ?? 1)) / 100),
    },
    administrationFee: cents(wages * 0.03),
  };
}

/** Deductions are taken in their order while there is pay left; the rest is in arrears. */
export function withinPay(voucher: Voucher): Voucher {
  const { grossPay, taxes } = payTotals(voucher);
  let left = Math.max(0, grossPay - taxes);
  const deductions = voucher.deductions.map((line) => {
    const amount = cents(Math.min(line.amount, left));
    left -= amount;
    return amount < line.amount ? { ...line, amount, arrears: cents(line.amount - amount) } : line;
  });
  return { ...voucher, deductions };
}

function isDue(
  { periods, startDate, stopDate }: StandingDeduction,
  payDate: Date,
  { payGroup }: Compensation,
): boolean {
  return (
    (!periods || periods.includes(`${payOfMonth(payGroup, payDate)}`)) &&
    (!startDate || readDay(startDate) <= payDate) &&
    (!stopDate || readDay(stopDate) >= payDate)
  );
}

/** What remains of a total. The pays before are counted, not read: they may not be written yet. */
function left(line: StandingDeduction, payDate: Date, compensation: Compensation): number {
  const { total, startDate, perWeek } = line;
  if (!total || !startDate) return Infinity;
  const { payGroup } = compensation;
  const before = payPeriods(payGroup, readDay(startDate), addDays(payDate, -1)).filter((period) =>
    isDue(line, period.payDate, compensation),
  );
  return Math.max(0, total - before.length * perWeek * weeksPerPay(payGroup));
}

/**
 * Unemployment taxes end with the first 7,000 dollars of a year. They are shared out over the first
 * pays by the usual wage, so that a voucher can be written without the ones before it.
 */
function unemploymentShare(
  { payRate, standardHours, payGroup }: Compensation,
  { lastHireDate }: Employment,
  payDate: Date,
  start: Date,
): number {
  const daysEmployed = Math.round((start.getTime() - readDay(lastHireDate).getTime()) / 86_400_000);
  // The first one may be for a part of its days.
  const sinceHired = Math.ceil((daysEmployed * paysPerYear(payGroup)) / 364);
  const before = Math.max(0, Math.min(paysBefore(payGroup, payDate), sinceHired));
  const taxedAfter = (count: number) => Math.min(7000, count * payRate * standardHours);
  return cents(taxedAfter(before + 1) - taxedAfter(before));
}

/** What a year's wages are taxed with on average. */
function incomeTaxRate(wages: number): number {
  const taxed = Math.max(0, wages - 15_000);
  return wages > 0 ? (taxed * 0.12 + Math.max(0, taxed - 48_000) * 0.1) / wages : 0;
}

/** Takes a voucher back: every figure turns its sign. */
export function reverse(voucher: Voucher, voucherNumber: string): Voucher {
  const taxes = (lines: Tax[]) =>
    lines.map((line) => ({ ...line, wages: -line.wages, amount: -line.amount }));
  return {
    ...voucher,
    voucherNumber,
    earnings: voucher.earnings.map((line) => ({
      ...line,
      units: -line.units,
      hoursWorked: -line.hoursWorked,
      amount: -line.amount,
    })),
    deductions: voucher.deductions.map((line) => ({
      ...line,
      amount: -line.amount,
      employerAmount: -line.employerAmount,
      ...(line.arrears && { arrears: -line.arrears }),
    })),
    taxes: taxes(voucher.taxes),
    employerTaxes: taxes(voucher.employerTaxes),
    workersComp: {
      ...voucher.workersComp,
      wages: -voucher.workersComp.wages,
      amount: -voucher.workersComp.amount,
    },
    administrationFee: -voucher.administrationFee,
  };
}
