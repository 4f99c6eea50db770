import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { addDays, dayText } from '../dates.ts';
import { benefitsOf } from '../employees/benefits.ts';
import { peopleOf } from '../employees/find.ts';
import { employeeStatuses, employeeTypes } from '../lookups/codes.ts';
import type { Operations } from '../operation.ts';

const states = ['Not Started', 'In Progress', 'Completed'];

/** Company 1003 buys its benefits elsewhere. */
export const withoutEnrollment = ['1003'];

export const openEnrollmentOperations: Operations = {
  benefitsOpenEnrollmentReport: clientEnvelope(({ world, client }) => {
    if (withoutEnrollment.includes(client.clientId)) {
      return { responseInfo: 'Your company has no open enrollment at this time.' };
    }
    const { today } = world;
    const nextYear = today.getFullYear() + 1;
    const openEnrollments = peopleOf(world, client)
      .filter(({ employment }) => employment.statusCode !== 'TM')
      .filter(
        (employee) =>
          employee.employment.benefitGroupCode === 'FT' || benefitsOf(world, employee).length,
      )
      .map(({ employeeId, personal, employment }) => ({
        workflowTemplate: `${nextYear} Open Enrollment`,
        firstName: personal.firstName,
        lastName: personal.lastName,
        employeeId,
        email: personal.workEmail,
        employeeStatus: describe(employeeStatuses, employment.statusCode),
        employeeType: describe(employeeTypes, employment.typeCode),
        startDate: dayText(addDays(today, -10)),
        endDate: dayText(new Date(today.getFullYear(), today.getMonth() + 1, 0)),
        effectiveDate: `01/01/${nextYear}`,
        statusDesc: world.dice(employeeId, 'open enrollment').pick([...states, 'Completed']),
      }));
    const countOf = (state: string) =>
      openEnrollments.filter(({ statusDesc }) => statusDesc === state).length;
    const [notStartedCount, inProgressCount, completedCount] = states.map(countOf);
    return {
      openEnrollments,
      openEnrollmentTotals: [
        {
          notStartedCount,
          inProgressCount,
          completedCount,
          totalCount: openEnrollments.length,
        },
      ],
    };
  }),
};
