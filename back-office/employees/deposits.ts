import { codes, describe } from '../codes.ts';
import { bankAccountTypes } from '../lookups/codes.ts';
import type { Deposit, Employee } from '../model.ts';
import { envelope, plain, Refusal, type Call, type Operations } from '../operation.ts';
import { change, checksum, checkUnchanged, deleteLine, saveLine } from '../records.ts';
import { banks } from '../sample/banks.ts';
import { startPasscodeStep } from '../sign-in/multi-factor.ts';
import type { Session } from '../world.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf } from './find.ts';

interface Named {
  employeeId: string;
  clientId?: string;
}

type Line = Deposit & { lineItemIndex: string | number };

const methods = codes('F Fixed Amount', 'P Percentage', 'B Balance');
const lineStatuses = codes('ST-001 Deposit Active', 'ST-002 Deposit Inactive');

const read = envelope<Named>((call) => {
  const { deposits, stubs } = employeeOf(call);
  return {
    employeeDirectDeposit: [
      {
        depositLineItems: deposits.map((line, index) => ({
          ...line,
          lineItemIndex: index + 1,
          bankName: banks[line.transitNumber] ?? '',
          bankAccountTypeDescription: describe(bankAccountTypes, line.bankAccountTypeCode),
          depositMethodDescription: describe(methods, line.depositMethodCode),
          depositLineStatusDescription: describe(lineStatuses, line.depositLineStatusCode),
        })),
        recordChecksum: checksum(deposits),
        ...stubs,
        unEnrollRecordChecksum: checksum(stubs),
        mfaSessionOtp: mayChange(call.session),
        ogMfaUser: '',
      },
    ],
    availableBankAccountTypes: bankAccountTypes
      .filter(({ code }) => code !== 'D')
      .map(({ code, description }) => ({
        depositBankAccountTypeCode: code,
        depositBankAccountTypeDescription: description,
      })),
    availableDepositMethods: methods.map(({ code, description }) => ({
      depositMethodCode: code,
      depositMethodDescription: description,
    })),
    availableDepositDetailStatus: lineStatuses.map(({ code, description }) => ({
      depositLineStatusCode: code,
      depositLineStatusDescription: description,
    })),
  };
});

const save = envelope<Named & { recordChecksum: string; depositLineItems: Line[] }>((call) => {
  const employee = changeable(call);
  const [{ lineItemIndex, ...sent }] = call.input.depositLineItems;
  checkUnchanged(employee.deposits, call.input.recordChecksum);
  const line: Deposit = {
    transitNumber: sent.transitNumber,
    accountNumber: sent.accountNumber,
    bankAccountTypeCode: sent.bankAccountTypeCode,
    depositMethodCode: sent.depositMethodCode,
    depositAmount: String(sent.depositAmount ?? ''),
    depositLimit: String(sent.depositLimit ?? ''),
    depositLineStatusCode: sent.depositLineStatusCode || 'ST-001',
  };
  if (!/^[0-46-9]\d{8}$/.test(line.transitNumber)) {
    throw new Refusal('The routing number must have 9 digits and cannot start with a 5.');
  }
  if (!line.accountNumber || !line.bankAccountTypeCode || !line.depositMethodCode) {
    throw new Refusal('Please enter the account number, its type and the deposit method.');
  }
  if (!line.depositAmount && line.depositMethodCode !== 'B') {
    throw new Refusal('Please enter the amount of the deposit.');
  }
  const percentage = employee.deposits
    .toSpliced(lineItemIndex ? Number(lineItemIndex) - 1 : Infinity, 1, line)
    .filter((deposit) => deposit.depositMethodCode === 'P')
    .reduce((sum, deposit) => sum + Number(deposit.depositAmount), 0);
  if (percentage > 100) {
    throw new Refusal(
      'The total of the Percentage Amounts must be less than or equal to 100%. Please correct.',
    );
  }
  changeEmployee(call, employee, () =>
    saveLine(employee.deposits, lineItemIndex, line, call.input.recordChecksum),
  );
  return { recordUpdateStatus: ['The direct deposit has been saved.'] };
});

const remove = envelope<
  Named & { recordChecksum: string; depositLineItems: { lineItemIndex: number | string }[] }
>((call) => {
  const employee = changeable(call);
  const [{ lineItemIndex }] = call.input.depositLineItems;
  changeEmployee(call, employee, () =>
    deleteLine(employee.deposits, lineItemIndex, call.input.recordChecksum),
  );
  return { recordUpdateStatus: ['The direct deposit has been deleted.'] };
});

const electStubs = envelope<Named & { recordChecksum: string; unEnrollDirectDeposit: boolean }>(
  (call) => {
    const { recordChecksum, unEnrollDirectDeposit } = call.input;
    const employee = changeable(call);
    changeEmployee(call, employee, () =>
      change(employee.stubs, { recordChecksum, unEnrollDirectDeposit }),
    );
    return { recordUpdateStatus: ['The choice of pay stubs has been saved.'] };
  },
);

export const depositOperations: Operations = {
  clientEmployeeGetDeposit: read,
  clientEmployeeSetDeposit: save,
  clientEmployeeDeleteDeposit: remove,
  clientEmployeeUnenrollDeposit: electStubs,
  profileGetEEDirectDepositDetails: read,
  profileUpdEEDirectDepositDetails: save,
  profileDelEEDirectDepositDetails: remove,
  profileUpdUnenrollPayperlessStubs: electStubs,
  profileUpdDebitCardProgram: envelope<Named>((call) => {
    employeeOf(call);
    return { recordUpdateStatus: ['Your payroll debit card has been ordered.'] };
  }),

  /** The passcode that a client user needs before changing someone's deposits. */
  getUserMFAOTP: plain(({ world, session }) => ({
    results: startPasscodeStep(world, session.account, false),
  })),
};

function changeable(call: Call<Named>): Employee {
  if (!mayChange(call.session)) throw new Refusal('Please enter a one-time passcode first.');
  return employeeOf(call);
}

function mayChange({ account, passcodeChecked }: Session): boolean {
  return account.userType === 'E' || (account.multiFactor && passcodeChecked === true);
}
