import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { fullName, peopleOf } from '../employees/find.ts';
import { employeeStatuses, employeeTypes } from '../lookups/codes.ts';
import type { Employee } from '../model.ts';
import type { Operations } from '../operation.ts';
import { report } from './report.ts';
import { withTotals } from './subtotals.ts';

interface Dates {
  dateStart: string;
  dateEnd: string;
}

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

  /** Everybody who worked in this time; a group ends with the share that has left since. */
  clientReportTurnOver: report<Dates & { reportType: 'LOCATION' | 'DEPARTMENT' }>(
    'turnOverReport',
    ({ input, world, client }) => {
      const [start, end] = [readDay(input.dateStart), readDay(input.dateEnd)];
      const leavingDay = ({ employment }: Employee) =>
        employment.statusCode === 'TM' ? employment.statusDate : '';
      const hasLeft = (employee: Employee) => {
        const day = leavingDay(employee);
        return !!day && readDay(day) <= end;
      };
      const people = peopleOf(world, client).filter((employee) => {
        const day = leavingDay(employee);
        return readDay(employee.employment.lastHireDate) <= end && (!day || readDay(day) >= start);
      });
      return withTotals(
        people,
        { sort1: input.reportType, subTotal1: true },
        {
          sorts: {
            LOCATION: {
              name: 'Location',
              of: ({ employment }) => describe(client.worksites, employment.worksiteCode),
            },
            DEPARTMENT: {
              name: 'Department',
              of: ({ employment }) => describe(client.departments, employment.departmentCode),
            },
          },
          line: (employee) => ({
            department: describe(client.departments, employee.employment.departmentCode),
            location: describe(client.worksites, employee.employment.worksiteCode),
            division: describe(client.divisions, employee.employment.divisionCode),
            jobCode: employee.employment.jobCode,
            employeeName: fullName(employee),
            payRate: employee.compensation.payRate.toFixed(2),
            lastHireDate: employee.employment.lastHireDate,
            terminationDate: hasLeft(employee) ? leavingDay(employee) : '',
            partOfYearWorked: '1',
            terminationCount: hasLeft(employee) ? '1' : '0',
          }),
          totals: (caption, group) => {
            const left = group.filter(hasLeft).length;
            return {
              employeeName: caption,
              partOfYearWorked: String(group.length),
              terminationCount: String(left),
              subTotalTermPercent: String((left / group.length) * 100),
            };
          },
        },
      );
    },
  ),
};
