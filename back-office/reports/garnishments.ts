/*
 * Lists garnishment dockets and shows the terms and the payments of one of them, to client users
 * and to employees. Both sides share `docket`, `terms` and `history` and differ in the envelope
 * around them. A caller first gets the list, then sends an employee id and docket number back,
 * which `garnishmentOf` turns into the garnishment or a refusal.
 */
import { clientEnvelope } from '../client-users.ts';
import { employeeOf, fullName, type Named } from '../employees/find.ts';
import {
  garnishmentCode,
  garnishments,
  garnishmentsOf,
  type Garnishment,
} from '../ledger/garnishments.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import { amountText } from '../ledger/money.ts';
import { envelope, Refusal, type Call, type Operations } from '../operation.ts';

/**
 * A docket is looked up by employee and number together, so both have to be in the input.
 */
type DocketCall = Call<Named & { docketNumber: string }>;

/** What is withheld from pay for somebody else, and how it reached them. */
export const garnishmentReports: Operations = {
  clientGetGarnishmentDropdown: clientEnvelope<Partial<Named>>((call) => {
    // With an employee only that person's dockets are listed, otherwise those of everybody at the
    // client of the call.
    const one = call.input.employeeId ? employeeOf(call) : undefined;
    return {
      availableDockets: garnishments(call.world)
        .filter(({ employee }) =>
          one ? employee === one : employee.clientId === call.client.clientId,
        )
        .map(docket),
    };
  }),

  clientReportsGarnishmentsDocketInfo: clientEnvelope(terms),
  clientReportsGarnishmentsHistoryInfo: clientEnvelope(history),

  /** Employees see their own. */
  compensationGarnishmentDropdown: envelope((call) => {
    const { account, clientId } = call.session;
    // The input is replaced, not extended: the employee id is the one that the account holds for
    // the client of the session, whatever the request contained.
    const own = { ...call, input: { employeeId: account.employeeIds[clientId], clientId } };
    return { availableDockets: garnishmentsOf(call.world, employeeOf(own)).map(docket) };
  }),
  compensationGarnishmentInformation: envelope(terms),
  compensationGarnishmentHistory: envelope(history),
};

/**
 * The employee id goes along because the number alone does not lead back to the garnishment.
 */
function docket({ employee, docketNumber }: Garnishment) {
  return {
    employeeName: fullName(employee),
    docket: docketNumber,
    employeeId: employee.employeeId,
  };
}

function terms(call: DocketCall) {
  const garnishment = garnishmentOf(call);
  // A limit that is absent or zero shows as empty, while the amount is always written out. Members
  // without a value here are still sent, as empty text.
  return {
    DocketInformation: [
      {
        docketNumber: garnishment.docketNumber,
        receiptDate: garnishment.receiptDate,
        issuingAuthority: garnishment.issuingAuthority,
        category: garnishment.category,
        garnishmentLimit: garnishment.limit ? amountText(garnishment.limit) : '',
        garnishmentType: 'FLAT AMOUNT',
        garnishmentTypeAmount: amountText(garnishment.amount),
        startDate: garnishment.startDate,
        stopDate: garnishment.stopDate,
        payPeriodLimit: '',
        payeeId: garnishment.payeeId,
        deductionCode: garnishmentCode,
        garnishmentFee: '',
        maximumGarnishment: '',
        maximumBasis: '',
        suppressPayTypes: '',
        annotation1: '',
        annotation2: '',
        overrideAmount: '',
        overrideStartDate: '',
        overrideStopDate: '',
      },
    ],
  };
}

/** The payee gets a check for every pay from which something was withheld. Newest first. */
function history(call: DocketCall) {
  const { employee, docketNumber } = garnishmentOf(call);
  // `reverse` works in place, so `paymentsTo` has to return a list, oldest first, that nobody else
  // holds. Returning an empty list from the inner step drops a deduction: if a voucher withheld 50
  // for this docket and 75 for another, only the 50 appears. Deductions without a docket drop out
  // the same way.
  return {
    garnishmentHistory: paymentsTo(call.world, employee)
      .reverse()
      .flatMap(({ batch, voucher }) =>
        voucher.deductions.flatMap(({ docket, amount }) =>
          docket?.docketNumber === docketNumber
            ? {
                voucherNumber: voucher.voucherNumber,
                voucherDate: batch.payDate,
                voucherDue: amountText(amount),
                payeeId: docket.payeeId,
                checkDate: batch.payDate,
                checkNumber: docket.checkNumber,
                checkAmount: amountText(amount),
              }
            : [],
        ),
      ),
  };
}

function garnishmentOf(call: DocketCall): Garnishment {
  const employee = employeeOf(call);
  // Matching the employee too keeps a number that occurs for two people from finding the wrong
  // one.
  const found = garnishments(call.world).find(
    (garnishment) =>
      garnishment.employee === employee && garnishment.docketNumber === call.input.docketNumber,
  );
  // Thrown before any reply is built, so `terms` and `history` can rely on a garnishment.
  if (!found) throw new Refusal('We could not find this docket.');
  return found;
}
