/*
 * Puts together what is withheld from the pay of an employee for federal and state taxes. It only
 * reads the tax record, and one handler serves both operations. Numbers are sent as text and most
 * flags as YES or NO. The checksum covers the whole tax record, including the I-9 data that only
 * some accounts get to see.
 */
import { describe } from '../codes.ts';
import { filingStatuses } from '../lookups/codes.ts';
import { envelope, type Operations } from '../operation.ts';
import { checksum } from '../records.ts';
import { stateName } from '../sample/places.ts';
import { employeeOf } from './find.ts';

const withholding = envelope<{ employeeId: string; clientId?: string }>((call) => {
  const { tax } = employeeOf(call);
  const { federal, states, i9 } = tax;
  // The first state in the record counts as the one of residence, so "NO" stands there and "YES"
  // for the others. The W-4 values come from the federal part and are therefore the same for each
  // state.
  const stateTax = states.map((state) => ({
    state: stateName(state.stateCode).toUpperCase(),
    filingStatusDescription: describe(filingStatuses, state.filingStatusCode),
    altCalc: 'NO',
    allowance: String(state.allowance),
    secAllowance: '0',
    exemption: '0',
    suppExempt: '0',
    nonResCert: state === states[0] ? 'NO' : 'YES',
    overrideType: '',
    overrideAmount: '',
    stateW4MultiJob: federal.multiJob ? 'YES' : 'NO',
    stateW4Dependants: String(federal.dependants),
    stateW4OtherIncome: String(federal.otherIncome),
    stateW4Deductions: String(federal.deductions),
  }));
  // The first two states are sent again as lists of their own; with a single state, stateTax2 is
  // empty. For a user type other than "C" the spread adds nothing, so i9Form is missing altogether
  // rather than empty.
  return {
    responseProfile: { recordChecksum: checksum(tax) },
    federalTax: [
      {
        fedFilingStatusCode: federal.filingStatusCode,
        fedFilingStatusDescription: describe(filingStatuses, federal.filingStatusCode),
        withholding: String(federal.exemptions),
        overrideType: '',
        overrideAmount: '',
        eicFileStatus: '',
        w4FiledYear: federal.w4FiledYear,
        w5FiledYear: '',
        ficaExempt: federal.ficaExempt,
        federalW4MultiJob: federal.multiJob ? 'YES' : 'NO',
        federalW4Dependants: String(federal.dependants),
        federalW4OtherIncome: String(federal.otherIncome),
        federalW4Deductions: String(federal.deductions),
      },
    ],
    stateTax,
    stateTax1: stateTax.slice(0, 1),
    stateTax2: stateTax.slice(1, 2),
    ...(call.session.account.userType === 'C' && {
      i9Form: [
        {
          i9Completed: i9.completed,
          i9IrcaIdNr: i9.documentNumber,
          i9EligDoc: i9.document,
          i9AlienRegistration: '',
          i9RenewDate: i9.renewDate,
        },
      ],
    }),
  };
});

export const taxOperations: Operations = {
  clientEmployeeTaxWithHolding: withholding,
  employeeTaxWithholding: withholding,
};
