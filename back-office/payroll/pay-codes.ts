/** How a pay code is entered and paid. */
interface PayCodeRule {
  /** Entered in hours and paid by the employee's rate; else a unit or an amount with its own rate. */
  isHourly: boolean;
  factor: number;
  rate: number;
  /** "H" hours, "F" a fixed amount, "P" pieces */
  method: 'H' | 'F' | 'P';
  isProductive: boolean;
  isExpense: boolean;
}

const hourly: PayCodeRule = {
  isHourly: true,
  factor: 1,
  rate: 0,
  method: 'H',
  isProductive: true,
  isExpense: false,
};
const pieces: PayCodeRule = {
  ...hourly,
  isHourly: false,
  rate: 2.5,
  method: 'P',
  isProductive: false,
};
const rules: Record<string, PayCodeRule> = {
  REG: hourly,
  OT: { ...hourly, factor: 1.5 },
  DT: { ...hourly, factor: 2 },
  PTO: { ...hourly, isProductive: false },
  HOL: { ...hourly, isProductive: false },
  CALL: hourly,
  BON: { ...pieces, rate: 1, method: 'F' },
  MIL: { ...pieces, rate: 0.7, isExpense: true },
};

/** Codes that a client has of its own are piece work. */
export function payCodeRule(payCode: string): PayCodeRule {
  return rules[payCode] ?? pieces;
}

/** What an hour pays from a base rate, with the digits that are shown: else the pay would be a cent off. */
export function hourlyRate(payCode: string, base: number): number {
  return Number((base * payCodeRule(payCode).factor).toFixed(4));
}
