/*
 * Corrects the hours of an employee's time off. Reading offers the kinds of time off in which the
 * employee is enrolled, along with the end of the current year. Saving tests the sent kind and
 * date against the same enrollments and the same year end, then adds a new entry to the list of
 * adjustments and leaves the earlier ones alone.
 */
import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { dayText, readDay } from '../dates.ts';
import { timeOffAdjustments, timeOffEnrollments } from '../ledger/time-off.ts';
import { absenceTypes } from '../lookups/codes.ts';
import { Refusal, type Operations } from '../operation.ts';
import type { World } from '../world.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

interface SentAdjustment extends Named {
  effectiveDate: string;
  ptoRegisterType: string;
  accruedHours: number;
  /** "" or null when there are none. */
  carryOverHours: number | '' | null;
  accruedThruDate: string;
  comment: string;
}

export const timeOffAdjustmentOperations: Operations = {
  clientEmployeeGetPTORegisterAdjustments: clientEnvelope<Named>((call) => {
    const enrollments = timeOffEnrollments(call.world, employeeOf(call));
    // Without an enrollment the answer is a message in place of the list, not an empty list.
    if (!enrollments.length) {
      return { responseInfo: 'This employee is not enrolled in a time-off plan yet.' };
    }
    return {
      availablePtoRegisterTypes: enrollments.map(({ absenceCode }) => ({
        ptoRegisterType: absenceCode,
        ptoRegisterDescription: describe(absenceTypes, absenceCode),
        currentRegisterYearEndDate: yearEnd(call.world),
      })),
    };
  }),

  clientEmployeeSetPTORegisterAdjustments: clientEnvelope<SentAdjustment>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    const { ptoRegisterType, effectiveDate, accruedHours, accruedThruDate, comment } = input;
    const isKnown = timeOffEnrollments(world, employee).some(
      ({ absenceCode }) => absenceCode === ptoRegisterType,
    );
    // The hours are tested by type, not by truth, so that 0 is accepted; this allows an adjustment
    // of the carry-over alone.
    if (!isKnown || !effectiveDate || typeof accruedHours !== 'number') {
      throw new Refusal('Please enter the register type, the date and the hours.');
    }
    // Both sides are turned into dates, since texts that begin with the month don't sort by year.
    // In 2026, 12/31/2026 still passes and 01/01/2027 is refused.
    if (readDay(effectiveDate) > readDay(yearEnd(world))) {
      throw new Refusal('The effective date lies after the year of the register.');
    }
    const adjustments = timeOffAdjustments(world, employee);
    // Number turns both "" and null into 0, so a missing carry-over counts as none. The hours used
    // are 0 because this form changes only what was accrued or carried over.
    const adjustment = {
      absenceCode: ptoRegisterType,
      effectiveDate,
      accrued: accruedHours,
      used: 0,
      carryOver: Number(input.carryOverHours),
      accruedThruDate,
      comment,
      madeOn: dayText(world.today),
    };
    changeEmployee(call, employee, () => adjustments.push(adjustment), {
      effectiveDate,
      reason: comment,
      kept: { timeOffAdjustments: adjustments },
    });
    return { recordUpdateStatus: ['The time off has been adjusted.'] };
  }),
};

/**
 * The text has the same form as the dates that are sent, so it can go to the form as it is and
 * through readDay for the comparison.
 */
function yearEnd({ today }: World): string {
  return `12/31/${today.getFullYear()}`;
}
