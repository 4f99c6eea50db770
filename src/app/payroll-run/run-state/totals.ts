import type { Sparse } from '../../core/back-office/filled';
import { readMoney } from '../../core/money/money';
import type { PayCodeColumn } from './timesheet';

/** To the back office, an empty text and none at all are the same in it. */
export const noEntry = {
  chargeDate: '',
  payCode: '',
  payCodeDescription: '',
  hoursOrAmount: '',
  hoursWorked: '',
  /** "1.0000" for units and amounts with a rate of their own; empty when the employee's rate holds */
  payRate: '',
  effectivePayRate: '',
  disableBasePayRate: false,
  effectivePayRateOverrideFlag: false,
  suppressAllocationFlag: false,
  positionCode: '',
  positionDescription: '',
  payDivisionCode: '',
  payDivisionDescription: '',
  payDepartmentCode: '',
  payDepartmentDescription: '',
  payLocationCode: '',
  payLocationDescription: '',
  payProjectCode: '',
  payProjectDescription: '',
  payShiftCode: '',
  payShiftDescription: '',
};

/** Hours or an amount of one pay code, as the back office keeps it; numbers are texts. */
export type TimesheetEntry = typeof noEntry;

export interface DeductionEntry {
  deductionCode: string;
  deductionAmount: string | number;
}

type TotalKind = 'hours' | 'dollarAmounts' | 'units';

/** Hours that a pay code counts as worked for a job, whatever was paid. */
export type EquivalentHours = Sparse<{
  jobCode: string;
  payCodes: { payCode: string; equivalentHours: string | number }[];
}>;

type Amount = Pick<TimesheetEntry, 'payCode' | 'hoursOrAmount'>;

export function calculateTotals(
  payCodes: readonly PayCodeColumn[],
  entries: readonly Amount[],
  kind: TotalKind,
): string {
  const counted = entries.filter(({ payCode }) => kindOf(columnOf(payCodes, payCode)) === kind);
  return twoDecimals(counted.map(({ hoursOrAmount }) => amountOf(hoursOrAmount)));
}

export function getTotalDeductions(entries: readonly DeductionEntry[]): number {
  return sum(entries.map(({ deductionAmount }) => amountOf(deductionAmount)));
}

/** The hours worked that stand behind a paid value. */
export function hoursWorked(
  payCode: PayCodeColumn,
  paid: string | number,
  jobCode: string,
  equivalents: readonly EquivalentHours[],
): number {
  const equivalent = equivalents
    .find((entry) => entry.jobCode === jobCode)
    ?.payCodes?.find((entry) => entry.payCode === payCode.code);
  const reason = payCode.availPayReasonCode.toLowerCase();
  const isWork = payCode.productivePayFlag && !!reason && reason !== 'u';
  // The back office wants hours worked without a sign, also when hours are taken back.
  return Math.abs(amountOf(equivalent?.equivalentHours ?? (isWork ? paid : 0)));
}

function columnOf(payCodes: readonly PayCodeColumn[], code: string): PayCodeColumn | undefined {
  return payCodes.find((payCode) => payCode.code === code);
}

/** Which total a pay code counts for; some amounts, such as those paid by another rate, count for none. */
export function kindOf(payCode: PayCodeColumn | undefined): TotalKind | undefined {
  if (payCode?.type !== 'Fixed') return 'hours';
  if (payCode.availPayReasonCode.toLowerCase() !== 'u') return undefined;
  return payCode.availPayMethodCode.toLowerCase() === 'f' ? 'dollarAmounts' : 'units';
}

/** The back office sends numbers as texts, such as "1,250.0000"; a missing one counts as none. */
export function amountOf(value: string | number | null | undefined): number {
  return readMoney(value) ?? 0;
}

const amounts = new Intl.NumberFormat('en-US', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 4,
});

/** "1,250.00", with the further digits that were entered */
export function amountText(amount: number): string {
  return amounts.format(amount);
}

/** Half a cent counts up, as on the pay check, though its binary fraction may be a little less. */
function twoDecimals(amounts: number[]): string {
  const cents = Number((sum(amounts) * 100).toFixed(4));
  return ((Math.round(cents) || 0) / 100).toFixed(2);
}

/** What follows the sixth decimal comes from adding binary fractions. */
export function sum(amounts: number[]): number {
  return Number(amounts.reduce((total, amount) => total + amount, 0).toFixed(6));
}
