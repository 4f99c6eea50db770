import { billing, type Voucher } from '../ledger/batch.ts';
import { sum } from '../ledger/money.ts';
import type { Client, Employment } from '../model.ts';
import type { Call } from '../operation.ts';
import { accountFormat, generalLedger, type Kind } from '../setup/general-ledger.ts';

/** One line of the client's own books. */
export interface Posting {
  /** Up to three parts */
  account: string[];
  text: string;
  /** Above zero a debit, below a credit */
  amount: number;
}

/** The costs of a voucher, and against them what the client pays for it. */
export function postings({ world, client }: Call<unknown>, voucher: Voucher): Posting[] {
  const ledger = generalLedger(world, client);
  const post = (format: string, text: string, amount: number) => ({
    account: account(format, voucher.employment, client),
    text,
    amount,
  });
  const cost = (kind: Kind, code: string, text: string, amount: number) =>
    post(accountFormat(ledger, kind, code), text, amount);
  return together([
    ...voucher.earnings.map(({ payCode, amount }) => cost('earningCode', payCode, 'Wages', amount)),
    ...voucher.deductions.map(({ deductionCode, amount, employerAmount, isCredited }) =>
      cost('deductionCode', deductionCode, 'Benefits', employerAmount - (isCredited ? amount : 0)),
    ),
    ...voucher.employerTaxes.map(({ taxCode, amount }) =>
      cost('taxCode', taxCode, 'Payroll Taxes', amount),
    ),
    cost('otherBillingCode', 'ADMIN', 'Administration Fee', voucher.administrationFee),
    cost('otherBillingCode', 'WC', "Workers' Compensation", voucher.workersComp.amount),
    post(ledger?.companyOffsetAccount ?? '1000', 'Payroll Invoice', -billing(voucher).totalInvoice),
  ]);
}

/** One line for what goes to the same account for the same reason. */
export function together(lines: Posting[]): Posting[] {
  return [...Map.groupBy(lines, ({ account, text }) => `${text} ${account}`).values()]
    .map((same) => ({ ...same[0], amount: sum(same, ({ amount }) => amount) }))
    .filter(({ amount }) => amount);
}

/** Fills in where the employee works: "EEDP.WAGES" is 10 and WAGES for the first department. */
function account(format: string, employment: Employment, client: Client): string[] {
  const department = client.departments.find(({ code }) => code === employment.departmentCode);
  const division = client.divisions.find(({ code }) => code === employment.divisionCode);
  const parts: Record<string, string | undefined> = {
    EELC: employment.worksiteCode,
    EEDP: department?.glSegmentCode1,
    EEDP2: department?.glSegmentCode2,
    EEDV: division?.glSegmentCode1,
    EEPR: employment.projectCode,
    EEJB: employment.jobCode,
  };
  return format.split('.').map((part) => parts[part] ?? part);
}
