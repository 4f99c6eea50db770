import type { Observable } from 'rxjs';
import type { Envelope } from '../../core/back-office/back-office';
import { formatMoney, readMoney } from '../../core/money/money';

/** An account that gets a part of the pay. */
export interface DepositLine {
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
}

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

export interface DepositRecord {
  depositLineItems: DepositLine[];
  /** Of the lines */
  recordChecksum: string;
  /** Whether pay stubs come on paper. */
  unEnrollDirectDeposit: boolean;
  unEnrollRecordChecksum: string;
  /** For client users only */
  mfaSessionOtp?: boolean;
  ogMfaUser?: string;
}

/** What a reply without a record stands for. */
export const noDeposits: DepositRecord = {
  depositLineItems: [],
  recordChecksum: '',
  unEnrollDirectDeposit: false,
  unEnrollRecordChecksum: '',
};

export interface DepositReply {
  employeeDirectDeposit?: DepositRecord[];
  availableBankAccountTypes?: {
    depositBankAccountTypeCode: string;
    depositBankAccountTypeDescription: string;
  }[];
  availableDepositMethods?: {
    depositMethodCode: string;
    depositMethodDescription: string;
  }[];
}

/** How a portal reads and changes the deposits of one employee. */
export interface DepositCalls {
  read(): Observable<Envelope<DepositReply>>;
  /** Emits when a change may be sent; ends without a value when the user gives up. */
  prove(record: DepositRecord): Observable<unknown>;
  save(line: DepositLine, recordChecksum: string): Observable<unknown>;
  remove(lineItemIndex: DepositLine['lineItemIndex'], recordChecksum: string): Observable<unknown>;
  setPaperless(unEnrollDirectDeposit: boolean, recordChecksum: string): Observable<unknown>;
}

/** The words of the client portal; another portal or language brings its own. */
export const depositTexts = {
  title: 'Direct Deposit',
  txt_type: 'Type',
  txt_transit: 'Transit No',
  txt_bank_name: 'Bank Name',
  txt_acc_num: 'Account No',
  txt_meth: 'Method',
  txt_amt_per: 'Amount/\nPercentage',
  txt_lmt: 'Limit',
  txt_stat: 'Status',
  txt_none: 'There are no direct deposits: the pay comes by check.',
  txt_sel_opt: 'Please select an Option',
  txt_transit_num: 'Transit No',
  txt_acc_no: 'Account No',
  txt_amt_percentage: 'Amount/Percentage',
  txt_chk_img: 'Check Image',
  txt_bad_transit: "Routing numbers have 9 digits and don't start with a 5.",
  buttons: {
    txt_add_dep: 'Add Direct Deposit',
    txt_paperless: 'Paperless',
    txt_show: 'Show account numbers',
    txt_hide: 'Hide account numbers',
    txt_edit: 'Edit',
    txt_del: 'Delete',
    txt_view: 'View',
  },
  popup: {
    txt_add: 'Add Deposit',
    txt_edit: 'Edit Deposit',
    txt_del: 'Delete Deposit',
    txt_view: 'Direct Deposit Details',
    txt_paperless: 'Un-Enroll from Paperless',
    txt_un_enroll: 'Un-enroll in paperless pay stubs',
    txt_are_you: 'Are you sure you want to delete this direct deposit?',
    txt_btn_conf: 'Confirm',
    txt_tot_per:
      'The total of the Percentage Amounts must be less than or equal to 100%. Please correct.',
  },
  Info: {
    msg1: "Enter your financial institution's Routing and Account Numbers for each account you are setting up or changing.",
    msg2: "These numbers can be found at the bottom of your personal checks. ACH Routing Numbers cannot start with a '5' and must be 9 digits in length.",
    msg3: 'All new accounts are subject to a 3 day pre-note process which means that your next check may be a live check rather than a direct deposit.',
    msg4: 'By adding my banking information I hereby agree that in the event that Telvaro deposits funds erroneously into my account they can debit my account for any amount up to but not to exceed the full amount deposited. Should the funds no longer be available and were not rightfully mine I agree to return the amount of the erroneous deposit in full upon demand.',
    msg5: 'I understand that any changes including stopping my direct deposit must be completed at least 72 hours (3 business days) prior to my next check date.',
  },
};

export type DepositTexts = typeof depositTexts;

/** "$25.00" or "10 %"; nothing where the balance goes. */
export function amountDisplayText({ depositAmount, depositMethodCode }: DepositLine): string {
  const amount = readMoney(depositAmount);
  if (!amount) return '';
  if (depositMethodCode.includes('F')) return formatMoney(amount);
  return depositMethodCode.includes('P') ? `${amount} %` : `${amount}`;
}

export function getMaskedWithLast4Characters(text: string): string {
  return text.replace(/.(?=.{4})/g, 'X');
}
