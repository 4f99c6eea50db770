/*
 * Builds the rows of reports on a client's people: headcounts, turnover, supervisors, recorded
 * changes, events, I-9 renewals and W-2 addresses that differ from home. Each entry hands `report`
 * a name and a function that starts from `peopleOf(world, client)`, filters, and maps what is left
 * to flat rows. Records keep their dates as text, so `readDay` turns both sides into days before
 * they are compared. Only the turnover report goes through `withTotals`, which gets callbacks for
 * grouping, lines and totals. The functions here read the records and build new rows; they assign
 * nothing back.
 */
import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { events } from '../employees/events.ts';
import { fullName, maskedSsn, peopleOf, rateText } from '../employees/find.ts';
import { employeeStatuses, employeeTypes } from '../lookups/codes.ts';
import type { Employee } from '../model.ts';
import type { Operations } from '../operation.ts';
import { residentCard } from '../sample/employees.ts';
import { changesOf } from './changes.ts';
import type { Dates } from './people-asked.ts';
import { report } from './report.ts';
import { withTotals } from './subtotals.ts';

/** Who works for a company, and what became of them. */
export const workforceReports: Operations = {
  clientReportsEmployeeStatistics: report('employeeStatistics', ({ world, client }) => {
    const people = peopleOf(world, client);
    // Rows follow the order of the two lookup lists, statuses outside and types inside. Three
    // active full-time people and one active part-time person give two rows, '3' and '1'; pairs
    // that nobody has are dropped while the count is still a number, because the text '0' would
    // pass the filter.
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
      // The status date is a leaving day only under status 'TM'; for others it tells when another
      // status began, so they get an empty text.
      const leavingDay = ({ employment }: Employee) =>
        employment.statusCode === 'TM' ? employment.statusDate : '';
      // Leaving after the end of the range does not count: with a range up to 30 June, someone who
      // left on 15 July is shown as still employed. The empty text is tested first, so `readDay`
      // gets real days only.
      const hasLeft = (employee: Employee) => {
        const day = leavingDay(employee);
        return !!day && readDay(day) <= end;
      };
      // Keeps whoever was employed on at least one day of the range, both ends included. For
      // January to March, a hire on 31 March and a leaver of 1 January are in, while a leaver of
      // 31 December before it is out.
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
          // The '1' in each line is what the group's length sums up in `totals`, and a termination
          // shows only where `hasLeft` holds, so lines and totals agree.
          line: (employee) => ({
            department: describe(client.departments, employee.employment.departmentCode),
            location: describe(client.worksites, employee.employment.worksiteCode),
            division: describe(client.divisions, employee.employment.divisionCode),
            jobCode: employee.employment.jobCode,
            employeeName: fullName(employee),
            payRate: rateText(employee.compensation.payRate),
            lastHireDate: employee.employment.lastHireDate,
            terminationDate: hasLeft(employee) ? leavingDay(employee) : '',
            partOfYearWorked: '1',
            terminationCount: hasLeft(employee) ? '1' : '',
          }),
          // Counts the employees again, since the lines hold text. A group of 8 with 2 leavers
          // gives '8', '2' and '25'; the percentage is not rounded. The division needs a group of
          // at least one person.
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

  clientReportsGetSupervisorDeptReport: report('supervisorByDepartment', ({ world, client }) => {
    // Kept whole, with those who left, so that a supervisor who is gone can still be found and
    // named below.
    const people = peopleOf(world, client);
    // The sort works on the new array from `map`, so the list from `peopleOf` keeps its order.
    // Sorting is stable: within a department people stay in that order.
    return people
      .filter(({ employment }) => employment.statusCode !== 'TM')
      .map((employee) => {
        const { departmentCode, statusCode, supervisorId } = employee.employment;
        // If no one has this id, the supervisor's name and position stay empty, but the employee
        // keeps a row.
        const supervisor = people.find(({ employeeId }) => employeeId === supervisorId);
        return {
          departmentId: departmentCode,
          departmentName: describe(client.departments, departmentCode),
          status: describe(employeeStatuses, statusCode),
          employeeId: employee.employeeId,
          employeeName: fullName(employee),
          supervisorId,
          supervisorName: supervisor ? fullName(supervisor) : '',
          supervisorPosition: supervisor
            ? describe(client.jobs, supervisor.employment.jobCode)
            : '',
        };
      })
      .sort((a, b) => a.departmentName.localeCompare(b.departmentName));
  }),

  clientReportsGetEmployeeChange: report<Dates & { dateType: boolean }>(
    'employeeChanges',
    (call) => {
      const { dateStart, dateEnd, dateType } = call.input;
      return changesOf(call, peopleOf(call.world, call.client))
        .filter(({ effectiveDate, entryDate }) => {
          // True compares the day a change takes effect, false the day it was entered. Both ends
          // of the range count.
          const day = readDay(dateType ? effectiveDate : entryDate);
          return day >= readDay(dateStart) && day <= readDay(dateEnd);
        })
        .map(({ employee, changeType, effectiveDate, entryDate, valueBefore, valueAfter }) => ({
          employeeId: employee.employeeId,
          employeeName: fullName(employee),
          lastHireDate: employee.employment.lastHireDate,
          changeType,
          effectiveDate,
          entryDate,
          valueBefore,
          valueAfter,
        }));
    },
  ),

  clientReportsEventTracking: report<Dates & { eventCode: string }>(
    'eventTracking',
    ({ input, world, client }) => {
      const [start, end] = [readDay(input.dateStart), readDay(input.dateEnd)];
      // Rows stay together by employee, not by date, and someone without a matching event adds
      // none.
      return peopleOf(world, client).flatMap((employee) =>
        events(world, employee)
          .filter(({ eventCode, eventEffectiveDate }) => {
            // The effective date decides, though the row also shows the action date. 'All' lets
            // every event code through.
            const day = readDay(eventEffectiveDate);
            return ['All', eventCode].includes(input.eventCode) && day >= start && day <= end;
          })
          .map((event) => ({
            actionDate: event.eventActionDate,
            employeeId: employee.employeeId,
            employeeName: fullName(employee),
            eventDate: event.eventEffectiveDate,
            eventDescription: event.eventDescription,
            comments: event.eventComments,
          })),
      );
    },
  ),

  clientReportsI9VerificationStatus: report<{
    /**
     * Either 'All' or a worksite code; the description goes only into the row.
     */
    location: string;
    department: string;
    /**
     * The last renewal day to list. There is no earliest day, so forms that ran out long ago are
     * listed too.
     */
    dateRenewal: string;
  }>('employeeI9VerificationStatus', ({ input, world, client }) =>
    peopleOf(world, client)
      .filter(
        ({ employment, tax }) =>
          employment.statusCode !== 'TM' &&
          ['All', employment.worksiteCode].includes(input.location) &&
          ['All', employment.departmentCode].includes(input.department) &&
          readDay(tax.i9.renewDate) <= readDay(input.dateRenewal),
      )
      .map((employee) => {
        // A resident card numbered 123456789 gives 'A123456789'; other documents leave the field
        // empty. The test compares the whole text of `residentCard`, so records must use that same
        // constant.
        const { employment, tax } = employee;
        return {
          location: describe(client.worksites, employment.worksiteCode),
          department: describe(client.departments, employment.departmentCode),
          employeeName: fullName(employee),
          ssn: maskedSsn(employee),
          lastHireDate: employment.lastHireDate,
          renewDate: tax.i9.renewDate,
          i9Form: tax.i9.document,
          alienRegNo: tax.i9.document === residentCard ? `A${tax.i9.documentNumber}` : '',
        };
      }),
  ),

  /** Those whose form goes elsewhere. */
  clientReportsW2AddressChange: report('employeeAddresses', ({ world, client }) =>
    peopleOf(world, client)
      .filter(({ w2Address }) => !w2Address.isSameAsHomeAddress)
      .map((employee) => {
        // The flag alone decides who is listed; the two addresses are not compared.
        const { homeAddress: home, w2Address: w2 } = employee;
        return {
          employeeId: employee.employeeId,
          employeeName: fullName(employee),
          address1: home.address1,
          address2: home.address2,
          city: home.city,
          state: home.stateCode,
          zip: home.zip,
          w2Address1: w2.address1,
          w2Address2: w2.address2,
          w2City: w2.city,
          w2State: w2.stateCode,
          w2Zip: w2.zip,
        };
      }),
  ),
};
