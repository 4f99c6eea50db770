import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { changeLog, payHistory } from '../employees/change-log.ts';
import { employeeOf, type Named } from '../employees/find.ts';
import { employeeStatuses, employeeTypes } from '../lookups/codes.ts';
import type { Operations } from '../operation.ts';
import { report } from './report.ts';

/** What became of one employee, newest first. */
export const employeeReports: Operations = {
  employeeReportsPayHistory: report<Named>('compensationHistory', (call) =>
    payHistory(call.world, employeeOf(call)).map((change) => ({
      reason: change.reason,
      effectiveDate: change.effectiveDate,
      payRateBefore: change.rateOfPayBefore,
      payPeriodBefore: change.payPerBefore,
      payRate: change.rateOfPay,
      payPeriod: change.payPer,
      standardHoursBefore: change.standardHoursBefore,
      standardHours: change.standardHours,
      changePercent: change.changePercent,
      changeAmount: change.changeAmount,
    })),
  ),

  employeeReportsJobHistory: report<Named>('jobHistory', (call) => {
    const employee = employeeOf(call);
    const { jobs } = call.world.client(employee.clientId);
    return changeLog(call.world, employee).flatMap(({ fields, effectiveDate }) =>
      fields
        .filter(({ field }) => field === 'employment.jobCode')
        .map(({ after }) => ({
          date: effectiveDate,
          jobCode: after,
          jobTitle: describe(jobs, String(after)),
        })),
    );
  }),

  employeeReportsStatusInquiry: report<Named>('StatusInquiryData', (call) => {
    const employee = employeeOf(call);
    const now = { statusCode: '', typeCode: '' };
    return changeLog(call.world, employee)
      .toReversed()
      .flatMap(({ fields, effectiveDate }) => {
        const changed = fields.filter(({ field, after }) =>
          (['statusCode', 'typeCode'] as const).some((name) => {
            if (field !== `employment.${name}`) return false;
            now[name] = String(after);
            return true;
          }),
        );
        if (!changed.length || readDay(effectiveDate) > call.world.today) return [];
        return {
          date: effectiveDate,
          statusCode: now.statusCode,
          statusDescription: describe(employeeStatuses, now.statusCode),
          typeCode: now.typeCode,
          typeCodeDescription: describe(employeeTypes, now.typeCode),
        };
      })
      .reverse();
  }),
};
