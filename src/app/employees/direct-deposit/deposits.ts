import type { Observable } from 'rxjs';
import type { Envelope } from '../../core/back-office/back-office';
import type { Sparse } from '../../core/back-office/filled';
import { formatMoney, readMoney } from '../../core/money/money';

/** An account that gets a part of the pay, as it comes. */
export type DepositLine = Sparse<{
  bankAccountTypeCode: string;
  accountNumber: string;
  /** Dollars for the method "F", a percentage for "P", nothing for "B", the balance. */
  depositAmount: string | number;
  depositLineStatusDescription: string;
  bankAccountTypeDescription: string;
  depositLineStatusCode: string;
  bankName: string;
  depositLimit: string | number;
  depositMethodCode: string;
  depositMethodDescription: string;
  /** Counts from 1. */
  lineItemIndex: string | number;
  transitNumber: string;
}>;

export const newLine: DepositLine = {
  bankAccountTypeCode: '',
  accountNumber: '',
  depositAmount: '',
  depositLineStatusDescription: '',
  bankAccountTypeDescription: '',
  depositLineStatusCode: '',
  bankName: '',
  depositLimit: '',
  depositMethodCode: '',
  depositMethodDescription: '',
  lineItemIndex: '',
  transitNumber: '',
};

type DepositRecord = Sparse<{
  depositLineItems: DepositLine[];
  /** Of the lines */
  recordChecksum: string;
  /** Whether pay stubs come on paper. */
  unEnrollDirectDeposit: boolean;
  unEnrollRecordChecksum: string;
  /** For client users only */
  mfaSessionOtp: boolean;
  ogMfaUser: string;
}>;

/** Those of an employee, each line with its place. */
export type Deposits = DepositRecord & { lines: readonly DepositLine[] };

/** What a reply without a record stands for. */
const noDeposits: DepositRecord = { recordChecksum: '', unEnrollRecordChecksum: '' };

export interface DepositReply {
  employeeDirectDeposit: DepositRecord[];
  availableBankAccountTypes: {
    depositBankAccountTypeCode: string;
    depositBankAccountTypeDescription: string;
  }[];
  availableDepositMethods: {
    depositMethodCode: string;
    depositMethodDescription: string;
  }[];
}

type Checksum = DepositRecord['recordChecksum'];

/** How a portal reads and changes the deposits of one employee. */
export interface DepositCalls {
  read(): Observable<Envelope<DepositReply>>;
  /** Emits when a change may be sent; ends without a value when the user gives up. */
  prove(record: Deposits): Observable<unknown>;
  save(line: DepositLine, recordChecksum: Checksum): Observable<object>;
  remove(lineItemIndex: DepositLine['lineItemIndex'], recordChecksum: Checksum): Observable<object>;
  setPaperless(unEnrollDirectDeposit: boolean, recordChecksum: Checksum): Observable<object>;
}

/** "$25.00" or "10 %"; nothing where the balance goes. */
export function amountDisplayText({ depositAmount, depositMethodCode }: DepositLine): string {
  const amount = readMoney(depositAmount);
  if (!amount) return '';
  if (depositMethodCode?.includes('F')) return formatMoney(amount);
  return depositMethodCode?.includes('P') ? `${amount} %` : `${amount}`;
}

/** By their last digit, numbers of banks tell nearly every slip of the finger. */
export function isBankNumber(transitNumber: string): boolean {
  const weights = [3, 7, 1];
  const parts = [...transitNumber].map((digit, index) => Number(digit) * weights[index % 3]);
  return parts.reduce((sum, part) => sum + part, 0) % 10 === 0;
}

/** A change names a line by its place, which the line may not know. */
export function depositsIn({
  employeeDirectDeposit,
}: Sparse<Pick<DepositReply, 'employeeDirectDeposit'>>): Deposits {
  const record = employeeDirectDeposit?.[0] ?? noDeposits;
  const lines = (record.depositLineItems ?? []).map((line, index) => ({
    ...line,
    lineItemIndex: line.lineItemIndex ?? index + 1,
  }));
  return { ...record, lines };
}

/** Tells an account, which several lines may pay into. */
export function accountIn(line: DepositLine | undefined) {
  return { transitNumber: line?.transitNumber ?? '', accountNumber: line?.accountNumber ?? '' };
}

export const byAccount = { code: accountIn, place: 'lineItemIndex' } as const;

/** How many lines pay the same into the same account. */
export function countAlike({ lines }: Deposits, line: DepositLine): number {
  const termsOf = (each: DepositLine) =>
    [
      each.transitNumber,
      each.accountNumber,
      each.bankAccountTypeCode,
      each.depositMethodCode,
      readMoney(each.depositAmount) || '',
      readMoney(each.depositLimit) || '',
    ].join();
  const terms = termsOf(line);
  return lines.filter((other) => termsOf(other) === terms).length;
}

export function getMaskedWithLast4Characters(text: string | null | undefined): string {
  return (text ?? '').replace(/.(?=.{4})/g, 'X');
}
