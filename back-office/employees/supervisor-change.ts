/*
 * Shows and saves the supervisor of an employee together with the dates of the reviews. The
 * supervisor lies in the employment record and the dates in the compensation record, so reading
 * sends a checksum for each. Saving compares both, then writes the two records one after the
 * other, without a date or a reason.
 */
import { clientEnvelope } from '../client-users.ts';
import { Refusal, type Operations } from '../operation.ts';
import { checksum, checkUnchanged } from '../records.ts';
import { changeRecord } from './change-log.ts';
import { activeAt, employeeOf, type Named } from './find.ts';

/**
 * Each part pairs the checksum of one record with the values that belong to it. They are sent as
 * single objects, although reading wraps each part in a list.
 */
interface SupervisorChange extends Named {
  employeePerformanceReview: {
    recordChecksum: string;
    nextPayReviewDate: string;
    lastPerformanceReviewDate: string;
    nextPerformanceReviewDate: string;
  };
  employeeSupervisory: { recordChecksum: string; currentSupervisorEmployeeId: string };
}

/** Supervisor and reviews belong to the records that a change of pay writes too. */
export const supervisorChangeOperations: Operations = {
  clientEmployeeGetSupervisorChange: clientEnvelope<Named>((call) => {
    const employee = employeeOf(call);
    const { employment, compensation } = employee;
    // The employee is left out of the possible supervisors. Inside the map, employment is that of
    // the other person, not the one taken from the employee above.
    return {
      availableEmployeesList: activeAt(call.world, call.world.client(employee.clientId))
        .filter((other) => other !== employee)
        .map(({ employeeId, clientId, personal, employment }) => ({
          employeeId,
          clientId,
          lastName: personal.lastName,
          firstName: personal.firstName,
          titleCode: employment.jobCode,
        })),
      employeeSupervisory: [
        {
          currentSupervisorEmployeeId: employment.supervisorId,
          recordChecksum: checksum(employment),
        },
      ],
      employeePerformanceReview: [
        {
          lastPerformanceReviewDate: compensation.lastReviewDate,
          nextPerformanceReviewDate: compensation.nextPerformanceReview,
          nextPayReviewDate: compensation.nextPayReview,
          recordChecksum: checksum(compensation),
        },
      ],
    };
  }),

  clientEmployeeSetSupervisorChange: clientEnvelope<SupervisorChange>((call) => {
    const employee = employeeOf(call);
    const { employment, compensation } = employee;
    const { employeeSupervisory, employeePerformanceReview: reviews } = call.input;
    const supervisorId = employeeSupervisory.currentSupervisorEmployeeId;
    // Both comparisons come before the first write; otherwise an outdated compensation record
    // could be noticed only after the supervisor had been changed.
    checkUnchanged(employment, employeeSupervisory.recordChecksum);
    checkUnchanged(compensation, reviews.recordChecksum);
    if (supervisorId === employee.employeeId) {
      throw new Refusal('Nobody can be their own supervisor.');
    }
    changeRecord(call, employee, employment, { supervisorId });
    // The names differ between form and record: lastPerformanceReviewDate is kept as
    // lastReviewDate, for example. All three dates are passed on, whether or not the user touched
    // them.
    changeRecord(call, employee, compensation, {
      lastReviewDate: reviews.lastPerformanceReviewDate,
      nextPerformanceReview: reviews.nextPerformanceReviewDate,
      nextPayReview: reviews.nextPayReviewDate,
    });
    return { recordUpdateStatus: ['The supervisor and the reviews have been saved.'] };
  }),
};
