/*
 * Answers requests with lists of a company's employees, grouped by employment type, by recent
 * event or by direct deposit, and with a list of people in onboarding. The first three pick
 * employees with activeAt or peopleOf, test them, and reduce those who pass to ID and name through
 * counted. The onboarding list is drawn from fixed names with dice made for the client.
 */
import { readDay } from '../dates.ts';
import { employeeTypes } from '../lookups/codes.ts';
import type { Employee } from '../model.ts';
import { envelope, form, type Operations } from '../operation.ts';
import { benefitsOf } from './benefits.ts';
import { payHistory } from './change-log.ts';
import { activeAt, fullName, peopleOf } from './find.ts';

/** Counts of a company's people, with the people behind each count. */
export const workforceOperations: Operations = {
  clientGetEmployeeStatusDetails: envelope(({ world, client }) => {
    // An active employee whose type code isn't in employeeTypes appears in no group, but still
    // counts in the grand total.
    const active = activeAt(world, client);
    return {
      stats: employeeTypes.map(({ code, description }) => ({
        statName: `ACTIVE ${description.toUpperCase()}`,
        statShortName: description,
        employees: active.filter(({ employment }) => employment.typeCode === code).map(counted),
      })),
      grandTotals: [{ activeEmployees: active.length }],
    };
  }),

  /** What happened to people within a year. */
  clientGetEmployeeActivityDetails: envelope<{ category: string }>(
    ({ input: { category }, world, client }) => {
      const { today } = world;
      // Made from year, month and day, so the time of day drops out. On February 29 it becomes
      // March 1 of the year before.
      const yearAgo = new Date(today.getFullYear() - 1, today.getMonth(), today.getDate());
      // An empty day isn't recent. There is no upper limit, so a day in the future counts as
      // recent.
      const isRecent = (day: string) => !!day && readDay(day) >= yearAgo;
      // Each entry holds the group that the category is compared with, the two names for the
      // reply, and the test for an employee. One employee can pass several tests.
      const activities: [string, string, string, (employee: Employee) => boolean][] = [
        [
          'Human Resources',
          'New Hires',
          'Hires',
          ({ employment }) => isRecent(employment.lastHireDate),
        ],
        [
          'Human Resources',
          'Terminations',
          'Left',
          ({ employment }) => employment.statusCode === 'TM' && isRecent(employment.statusDate),
        ],
        [
          'Benefits',
          'New in a Benefit Plan',
          'Benefits',
          (employee) =>
            isRecent(employee.employment.lastHireDate) && benefitsOf(world, employee).length > 0,
        ],
        [
          'Payroll',
          'Pay Rate Changes',
          'Pay Rates',
          (employee) =>
            payHistory(world, employee).some(({ effectiveDate }) => isRecent(effectiveDate)),
        ],
      ];
      // Starts from peopleOf and not from activeAt, as one of the tests looks for people who have
      // left.
      const people = peopleOf(world, client);
      return {
        activities: activities
          .filter(([group]) => category === 'All' || category === group)
          .map(([, activityName, activityShortName, includes]) => ({
            activityName,
            activityShortName,
            employees: people.filter(includes).map(counted),
          })),
      };
    },
  ),

  clientGetEmployeeDirectDepositDetails: envelope(({ world, client }) => {
    // The two lists split the active employees by whether they have a deposit, so their lengths
    // add up to the grand total.
    const active = activeAt(world, client);
    return {
      employeesEnrolled: active.filter(({ deposits }) => deposits.length).map(counted),
      employeesNotEnrolled: active.filter(({ deposits }) => !deposits.length).map(counted),
      grandTotals: [{ activeEmployees: active.length }],
    };
  }),

  /** People who were offered a job fill in their papers. */
  getEmployeeOnboardingList: form(({ world, client }) => {
    // The names are taken from the front of the list: a draw of 3 shows the first three, each with
    // a status drawn for it.
    const dice = world.dice(client.clientId, 'onboarding');
    const statuses = ['INVITED', 'IN PROGRESS', 'WAITING FOR FORM I-9', 'READY TO HIRE'];
    return {
      OnboardingEmployees: ['JORDAN ASHWORTH', 'MEI-LING CHOW', 'PRIYA RAMAN', 'TOMAS LINDGREN']
        .slice(0, dice.between(2, 4))
        .map((Name) => ({ Name, Status: dice.pick(statuses) })),
    };
  }),
};

function counted(employee: Employee) {
  return { employeeId: employee.employeeId, employeeName: fullName(employee) };
}
