/*
 * Lists, saves and deletes the deductions taken from an employee's pay again and again, or just
 * once. Reading hands out two kinds of checksum, one for the whole list and one for each line, and
 * writing expects them back to notice changes made in between. Saving checks the input, builds a
 * complete line and leaves the write to changeEmployee, as deleting does too. Lines are addressed
 * by their place in the list, counted from 1.
 */
import { readMoney } from '../../src/app/core/money/money.ts';
import { clientEnvelope } from '../client-users.ts';
import { codes, describe } from '../codes.ts';
import { garnishmentCode } from '../ledger/garnishments.ts';
import { contributions, retirementLoanCode } from '../ledger/retirement.ts';
import { recurringDeductions, type RecurringDeduction } from '../ledger/deductions.ts';
import { Refusal, type Operations } from '../operation.ts';
import { checksum, checkUnchanged, deleteLine, saveLine } from '../records.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

interface SentLine extends Named {
  recordChecksum: string;
  /** Its place in the list, counted from 1; "" for a new line. */
  deductionCodePosition: string;
  deductionCode: string;
  /**
   * Compared only when an existing line is saved; a new line has nothing to compare with.
   */
  checksumLine?: string;
}

export const bases = codes('AMT Fixed Amount', 'GRS Gross Pay', 'NET Net Pay');
/** These have lists of their own. */
const keptElsewhere = [
  ...contributions.map(({ code }) => code),
  retirementLoanCode,
  garnishmentCode,
  'LOAN',
];

export const recurringDeductionOperations: Operations = {
  clientEmployeeGetPayrollRecurringDeductions: clientEnvelope<Named>((call) => {
    const employee = employeeOf(call);
    const lines = recurringDeductions(call.world, employee);
    const { deductionCodes } = call.world.client(employee.clientId);
    // Codes with a list of their own and codes the employee already has are not offered again:
    // with PARK on the list, PARK is missing from the choice.
    const taken = [...keptElsewhere, ...lines.map(({ deductionCode }) => deductionCode)];
    return {
      availableDeductionCodes: deductionCodes
        .filter(({ code }) => !taken.includes(code))
        .map(({ code, description }) => ({
          deductionCode: code,
          deductionDescription: description,
        })),
      availableBasisCodes: bases.map(({ code, description }) => ({
        basisCode: code,
        basisDescription: description,
      })),
      availableDeductionPeriods: ['1', '2', '3', '4', '5'].map((period) => ({
        deductionPeriodCode: period,
        deductionPeriodDescription: `Pay ${period} of the Month`,
      })),
      employeeDeductions: [
        {
          recordChecksum: checksum(lines),
          deductionLineItems: lines.map((line, index) => ({
            ...line,
            checksumLine: checksum(line),
            deductionCodePosition: String(index + 1),
            deductionDescription: describe(deductionCodes, line.deductionCode),
            basisDescription: describe(bases, line.basisCode),
          })),
        },
      ],
    };
  }),

  clientEmployeeSetPayrollRecurringDeductions: clientEnvelope<
    SentLine & Partial<Omit<RecurringDeduction, 'deductionAmount'>> & { deductionAmount: string }
  >((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    const lines = recurringDeductions(world, employee);
    const { deductionCodePosition: place, deductionCode, deductionPeriods = '' } = input;
    const isOnce = input.oneTimeDeductionType ?? false;
    // An amount that cannot be read becomes NaN. The check below is written as !(amount >= 0)
    // because NaN fails every comparison, so amount < 0 would let it through; 0 is accepted.
    const amount = readMoney(input.deductionAmount) ?? NaN;
    // A one-time deduction needs no periods. Any other must name the pays of the month it is taken
    // from, as '12345' does for all five.
    if (!deductionCode || !(amount >= 0) || !(deductionPeriods || isOnce)) {
      throw new Refusal('Please enter the deduction, its amount and its periods.');
    }
    // Place '2' compares lines[1]. A place beyond the end is compared as an empty record, so the
    // check still has something to work on.
    if (place) checkUnchanged(lines[Number(place) - 1] ?? {}, input.checksumLine);
    // Replaces the stored line as a whole, so a field left out of the request falls back to its
    // default here. No limit or maximum is null, which keeps it apart from 0.
    const line: RecurringDeduction = {
      deductionCode,
      deductionAmount: amount,
      deductionPeriods,
      oneTimeDeductionType: isOnce,
      deductionDetailFlag: input.deductionDetailFlag ?? false,
      limit: input.limit ?? null,
      maximum: input.maximum ?? null,
      basisCode: input.basisCode ?? '',
      trackArrears: input.trackArrears ?? false,
      startDate: input.startDate ?? '',
      stopDate: input.stopDate ?? '',
      glOverrideAccount: input.glOverrideAccount ?? '',
    };
    // The start date counts as the effective date only when deductionDetailFlag is set; otherwise
    // the change is passed on without one.
    changeEmployee(call, employee, () => saveLine(lines, place, line, input.recordChecksum), {
      effectiveDate: line.deductionDetailFlag ? line.startDate : '',
      kept: { deductions: lines },
    });
    return { recordUpdateStatus: ['The recurring deduction has been saved.'] };
  }),

  clientEmployeeDeletePayrollRecurringDeductions: clientEnvelope<SentLine>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    const lines = recurringDeductions(world, employee);
    const { deductionCodePosition: place, recordChecksum } = input;
    // Deleting relies on the checksum of the whole list, because removing a line shifts the places
    // of those after it.
    changeEmployee(call, employee, () => deleteLine(lines, place, recordChecksum), {
      kept: { deductions: lines },
    });
    return { recordUpdateStatus: ['The recurring deduction has been deleted.'] };
  }),
};
