import { peopleOf } from '../employees/find.ts';
import { employeeStatuses, employeeTypes } from '../lookups/codes.ts';
import type { Operations } from '../operation.ts';
import { report } from './report.ts';

/** Who works for a company, and what became of them. */
export const workforceReports: Operations = {
  clientReportsEmployeeStatistics: report('employeeStatistics', ({ world, client }) => {
    const people = peopleOf(world, client);
    return employeeStatuses.flatMap((status) =>
      employeeTypes
        .map((type) => ({
          employeeStatus: status.description,
          employeeType: type.description,
          count: people.filter(
            ({ employment }) =>
              employment.statusCode === status.code && employment.typeCode === type.code,
          ).length,
        }))
        .filter(({ count }) => count)
        .map((line) => ({ ...line, count: String(line.count) })),
    );
  }),
};
