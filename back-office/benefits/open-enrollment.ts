/*
 * Answers the client report of who has chosen benefits for a plan year, and tells callers which
 * year that is. The handler gets the year from `openEnrollment`, derives the dates of the rows
 * from it, narrows the company's people down to those who may choose, and counts the finished rows
 * by state. `withoutEnrollment` and `openEnrollment` are exported because the welcome texts must
 * agree with this report.
 */
import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { benefitsOf } from '../employees/benefits.ts';
import { peopleOf } from '../employees/find.ts';
import { employeeStatuses, employeeTypes } from '../lookups/codes.ts';
import type { Operations } from '../operation.ts';

/**
 * The order matters: the report takes its three counts from this list by position.
 */
const states = ['Not Started', 'In Progress', 'Completed'];

/** Company 1003 has none. */
export const withoutEnrollment = ['1003'];

/** In November and December for the next year; until then, the last one can be looked up. */
export function openEnrollment(today: Date) {
  // Months count from 0, so 10 is November. On 11/15/2024 this gives 2025 and open; on 3/1/2025 it
  // gives 2025 again, but closed.
  const isOpen = today.getMonth() >= 10;
  return { isOpen, year: today.getFullYear() + (isOpen ? 1 : 0) };
}

export const openEnrollmentOperations: Operations = {
  benefitsOpenEnrollmentReport: clientEnvelope(({ world, client }) => {
    // Leaves before any rows are built, so this reply has neither the list nor the totals.
    if (withoutEnrollment.includes(client.clientId)) {
      return { responseInfo: 'Your company has no open enrollment at this time.' };
    }
    const { year } = openEnrollment(world.today);
    // For 2025 this is 12/31/2024. Whoever was hired later could not take part and is left out
    // below, as are those with status TM. Of the rest, people outside group FT stay if they have a
    // benefit already.
    const endDate = `12/31/${year - 1}`;
    const openEnrollments = peopleOf(world, client)
      .filter(
        ({ employment: { statusCode, lastHireDate } }) =>
          statusCode !== 'TM' && readDay(lastHireDate) <= readDay(endDate),
      )
      .filter(
        (employee) =>
          employee.employment.benefitGroupCode === 'FT' || benefitsOf(world, employee).length,
      )
      .map(({ employeeId, personal, employment }) => ({
        workflowTemplate: `${year} Open Enrollment`,
        firstName: personal.firstName,
        lastName: personal.lastName,
        employeeId,
        email: personal.workEmail,
        employeeStatus: describe(employeeStatuses, employment.statusCode),
        employeeType: describe(employeeTypes, employment.typeCode),
        startDate: `11/01/${year - 1}`,
        endDate,
        effectiveDate: `01/01/${year}`,
        statusDesc: world.dice(employeeId, 'open enrollment').pick([...states, 'Completed']),
      }));
    // Counts the states that the rows got above. Picking again here could give totals that don't
    // fit the list.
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
