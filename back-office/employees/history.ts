import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { employeeStatuses, employeeTypes } from '../lookups/codes.ts';
import type { Employee } from '../model.ts';
import { envelope, type Operations } from '../operation.ts';
import type { World } from '../world.ts';
import { changeLog, payHistory } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

/** What employees read about themselves; client users have reports of the same. */
export const historyOperations: Operations = {
  profileGetEmployeeHistory: envelope<Named>((call) => {
    const { world } = call;
    const employee = employeeOf(call);
    const raises = payHistory(world, employee);
    const statuses = statusHistory(world, employee);
    let end = Infinity;
    return {
      employeeWorkHistory: jobHistory(world, employee).map((job) => {
        const [start, next] = [readDay(job.date).getTime(), end];
        end = start;
        const isDuring = (date: string) => {
          const day = readDay(date).getTime();
          return day >= start && day < next;
        };
        return {
          ...job,
          compensationHistory: raises
            .filter(({ effectiveDate }) => isDuring(effectiveDate))
            .map((change) => ({
              compEffectiveDate: change.effectiveDate,
              payRate: change.rateOfPay,
              payPeriod: change.payPer,
              standardHours: change.standardHours,
              changePercent: change.changePercent,
              changeAmount: change.changeAmount,
            })),
          statusHistory: statuses
            .filter(({ date }) => isDuring(date))
            .map(({ date, ...status }) => ({ statusDate: date, ...status })),
        };
      }),
    };
  }),

  profileGetEEStatusDetails: envelope<Named>((call) => ({
    StatusInquiryData: statusHistory(call.world, employeeOf(call)),
  })),
};

/** The newest first. */
export function jobHistory(world: World, employee: Employee) {
  const { jobs } = world.client(employee.clientId);
  return changeLog(world, employee).flatMap(({ fields, effectiveDate }) =>
    fields
      .filter(({ field }) => field === 'employment.jobCode')
      .map(({ after }) => ({
        date: effectiveDate,
        jobCode: String(after),
        jobTitle: describe(jobs, String(after)),
      })),
  );
}

/** The newest first, without what is only planned. */
export function statusHistory(world: World, employee: Employee) {
  const now = { statusCode: '', typeCode: '' };
  return changeLog(world, employee)
    .toReversed()
    .flatMap(({ fields, effectiveDate }) => {
      const changed = fields.filter(({ field, after }) =>
        (['statusCode', 'typeCode'] as const).some((name) => {
          if (field !== `employment.${name}`) return false;
          now[name] = String(after);
          return true;
        }),
      );
      if (!changed.length || readDay(effectiveDate) > world.today) return [];
      return {
        date: effectiveDate,
        statusCode: now.statusCode,
        statusDescription: describe(employeeStatuses, now.statusCode),
        typeCode: now.typeCode,
        typeCodeDescription: describe(employeeTypes, now.typeCode),
      };
    })
    .reverse();
}
