/*
 * Lists the property held by a client's employees, one row for each item, ordered by the
 * description of a chosen code. The status filter drops employees before their property is read,
 * while the code and date filters work on the single items. Each row carries its sort text in
 * `sortedBy`, which the last step compares.
 */
import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { fullName, peopleOf } from '../employees/find.ts';
import { property } from '../employees/property.ts';
import { employeeStatuses } from '../lookups/codes.ts';
import type { Client, Employee } from '../model.ts';
import type { Operations } from '../operation.ts';
import { report } from './report.ts';

/** An empty code stands for all; dates are of the issue or of the return. */
interface PropertyFilters {
  status?: string;
  propertyCode?: string;
  /**
   * With an empty string `sortedBy` is empty in each row, and the stable sort then keeps the order
   * that `peopleOf` gave.
   */
  sort: '' | keyof typeof sorts;
  issueBeginDate?: string;
  issueEndDate?: string;
  returnBeginDate?: string;
  returnEndDate?: string;
}

/**
 * The keys are the values that `sort` may take. Rows are compared by the described text, so the
 * order follows what is shown and not the code behind it.
 */
const sorts = {
  DEPT: ({ departments }: Client, { employment }: Employee) =>
    describe(departments, employment.departmentCode),
  DIV: ({ divisions }: Client, { employment }: Employee) =>
    describe(divisions, employment.divisionCode),
  LOC: ({ worksites }: Client, { employment }: Employee) =>
    describe(worksites, employment.worksiteCode),
  JOB: ({ jobs }: Client, { employment }: Employee) => describe(jobs, employment.jobCode),
  SHIFT: ({ shifts }: Client, { employment }: Employee) => describe(shifts, employment.shiftCode),
};

export const propertyReports: Operations = {
  clientPropertyTrackingRpt: report<PropertyFilters>(
    'employeePropertyAssignmentReport',
    ({ input, world, client }) =>
      peopleOf(world, client)
        .filter(({ employment }) => !input.status || employment.statusCode === input.status)
        .flatMap((employee) =>
          property(world, employee)
            .filter(
              ({ propertyCode, issueDate, returnDate }) =>
                (!input.propertyCode || propertyCode === input.propertyCode) &&
                isBetween(issueDate, input.issueBeginDate, input.issueEndDate) &&
                isBetween(returnDate, input.returnBeginDate, input.returnEndDate),
            )
            .map((line) => ({
              sortedBy: input.sort ? sorts[input.sort](client, employee) : '',
              employeeId: employee.employeeId,
              employeeName: fullName(employee),
              status: describe(employeeStatuses, employee.employment.statusCode),
              propertyCode: line.propertyCode,
              propertyDesc: describe(client.properties, line.propertyCode),
              serialNumber: line.serialNumber,
              propertyValue: line.propertyValue,
              issueDate: line.issueDate,
              returnedDate: line.returnDate,
              propComments: line.propComments,
            })),
        )
        .sort((a, b) => a.sortedBy.localeCompare(b.sortedBy)),
  ),
};

/**
 * Both ends count. The range applies only when `first` and `last` are both given; otherwise each
 * day passes, an empty one too. Once it applies, an empty day fails, so a range of return dates
 * leaves out items without a return date.
 */
function isBetween(day: string, first?: string, last?: string): boolean {
  return (
    !first || !last || (!!day && readDay(day) >= readDay(first) && readDay(day) <= readDay(last))
  );
}
