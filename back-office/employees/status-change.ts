/*
 * Shows the status and type of an employment and changes its type from a given date. Reading sends
 * a checksum of the employment record, and saving compares it before it looks at the input. The
 * change is then wrapped in a function for makeOrRequest, whose result is the message for the
 * user. Within that function the date decides between planning the change and writing it now.
 */
import { clientEnvelope } from '../client-users.ts';
import { codes, describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { employeeStatuses, employeeTypes } from '../lookups/codes.ts';
import { Refusal, type Operations } from '../operation.ts';
import { checksum, checkUnchanged } from '../records.ts';
import { makeOrRequest } from '../tasks/requests.ts';
import { changeRecord, planChange } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

interface StatusChange extends Named {
  employmentTypeCode: string;
  reasonCode: string;
  effectiveDate: string;
  recordChecksum: string;
}

const reasons = codes('HOURS Other Working Hours', 'SEASON Season', 'WISH Wish of the Employee');

export const statusChangeOperations: Operations = {
  clientEmployeeGetStatusChange: clientEnvelope<Named>((call) => {
    const { employment } = employeeOf(call);
    return {
      availableEmployeeTypes: employeeTypes.map(({ code, description }) => ({
        typeCode: code,
        typeDescription: description,
      })),
      availableReasonCodes: reasons.map(({ code, description }) => ({
        reasonCode: code,
        reasonDescription: description,
      })),
      employeeEmploymentStatus: [
        {
          employmentStatusDescription: describe(employeeStatuses, employment.statusCode),
          employmentStatusDate: employment.statusDate,
          employmentTypeDescription: describe(employeeTypes, employment.typeCode),
          employmentTypeDate: employment.typeDate,
          recordChecksum: checksum(employment),
        },
      ],
    };
  }),

  clientEmployeeSetStatusChange: clientEnvelope<StatusChange>((call) => {
    const employee = employeeOf(call);
    const { employment } = employee;
    const { employmentTypeCode: typeCode, reasonCode, effectiveDate, recordChecksum } = call.input;
    checkUnchanged(employment, recordChecksum);
    if (!typeCode || !reasonCode || !effectiveDate) {
      throw new Refusal('Please enter the employment type, the reason and the date.');
    }
    // The reason is kept as its description, not as its code, and goes along with both the planned
    // and the immediate change.
    const about = { effectiveDate, reason: describe(reasons, reasonCode) };
    // These texts are worked out before the change is made, so the current type is still the one
    // from before it.
    const details = {
      currentTypeDescription: describe(employeeTypes, employment.typeCode),
      newTypeDescription: describe(employeeTypes, typeCode),
      effectiveDate,
      reasonDescription: about.reason,
    };
    const made = makeOrRequest(call, employee, 'ST', details, () => {
      const changed = { typeCode, typeDate: effectiveDate };
      // If today is 06/15/2026, a change for 06/16/2026 is planned, while one for 06/15/2026 or
      // any earlier day is written at once.
      if (readDay(effectiveDate) > call.world.today) {
        planChange(call, employee, 'employment', changed, about);
      } else changeRecord(call, employee, employment, changed, about);
    });
    return { recordUpdateStatus: [made] };
  }),
};
