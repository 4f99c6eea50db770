/*
 * Answers who a client's employees are, whose review is due, who holds which skills and who has
 * left. Each handler starts from `peopleOf`, filters by the input and shapes what remains into
 * rows. Three of them go through `report`, which puts a message in place of an empty list;
 * terminations build their answer themselves, because a footer of totals goes with the rows. Days
 * are compared through `readDay`, except in the census, which matches the beginning of the written
 * date.
 */
import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { payHistory } from '../employees/change-log.ts';
import { fullName, maskedSsn, peopleOf } from '../employees/find.ts';
import { skills } from '../employees/skills.ts';
import { garnishmentsOf } from '../ledger/garnishments.ts';
import { amountText, cents, sum } from '../ledger/money.ts';
import { annualPay } from '../ledger/pay-periods.ts';
import { employeeStatuses, payMethods } from '../lookups/codes.ts';
import type { Operations } from '../operation.ts';
import { report } from './report.ts';

/** An empty code stands for all. */
interface CensusFilters {
  /**
   * `INACTIVE` takes in every status other than `A`, not just `TM`. `ALL` or nothing lets
   * everybody through.
   */
  employeeStatus?: 'ALL' | 'ACTIVE' | 'INACTIVE';
  /**
   * Two digits, such as `03`, because they are matched with the start of a date that is written
   * month first.
   */
  employeeBirthMonth?: string;
  employeeLastHireMonth?: string;
  employeeGender?: 'M' | 'F';
  /**
   * Holds a job code, which is compared whole; matching just its beginning would let in longer
   * codes as well.
   */
  employeeJobTitle?: string;
  employeePayMethod?: string;
}

interface ReviewFilters {
  /**
   * Counted from 1, as in `06` for June. There is no `ALL` here, unlike in the report of
   * terminations.
   */
  month: string;
  year: string;
  employeeType: string;
  division: string;
  department: string;
  reviewType: string;
  /**
   * Drops the lower limit of the month, so reviews due in earlier months are listed too. Those due
   * after the month stay out.
   */
  openReview: boolean;
  /**
   * Compared with the yearly pay from `annualPay`, not with the pay rate. Pay equal to either
   * limit is included.
   */
  lowAnnual: number;
  /** 0 for no limit. */
  highAnnual: number;
}

/** Who the employees of a company are, one by one. */
export const staffReports: Operations = {
  clientReportsGetCensusReport: report<CensusFilters>(
    'employeeCensus',
    ({ input, world, client }) =>
      peopleOf(world, client)
        .filter(({ employment, compensation, personal }) => {
          const isActive = employment.statusCode === 'A';
          // A missing or empty code passes. Any other must be the beginning of the value, so `03`
          // finds 03/15/1980 and `F` finds Female.
          const isAsked = (code = '', own: string) => !code || own.startsWith(code);
          return (
            (input.employeeStatus !== 'ACTIVE' || isActive) &&
            (input.employeeStatus !== 'INACTIVE' || !isActive) &&
            isAsked(input.employeeBirthMonth, personal.birthDate) &&
            isAsked(input.employeeLastHireMonth, employment.lastHireDate) &&
            isAsked(input.employeeGender, personal.gender) &&
            (!input.employeeJobTitle || input.employeeJobTitle === employment.jobCode) &&
            isAsked(input.employeePayMethod, compensation.payMethodCode)
          );
        })
        .map((employee) => {
          const { employment, compensation, personal } = employee;
          return {
            employeeId: employee.employeeId,
            employeeName: fullName(employee),
            ssn: maskedSsn(employee),
            birthDate: personal.birthDate,
            gender: personal.gender,
            maritalStatus: personal.maritalStatus,
            state: employee.homeAddress.stateCode,
            lastHire: employment.lastHireDate,
            jobTitle: describe(client.jobs, employment.jobCode),
            payRate: compensation.payRate.toFixed(2),
            annualPayRate: amountText(annualPay(compensation)),
            payMethod: describe(payMethods, compensation.payMethodCode),
          };
        }),
  ),

  /** The first review ends the probation; later ones come every year. */
  clientReportsReviews: report<ReviewFilters>(
    'employeeReviewsReport',
    ({ input, world, client }) => {
      // Kept unfiltered, because the supervisors are looked up in it below, and they may not pass
      // the filters themselves.
      const people = peopleOf(world, client);
      const month = new Date(Number(input.year), Number(input.month) - 1);
      // `Date` counts months from 0, so the number as given already means the following month:
      // `12` of 2026 leads to 1 January 2027. The comparison excludes that day, which keeps the
      // whole last day of the month in.
      const monthAfter = new Date(Number(input.year), Number(input.month));
      return people
        .filter(({ employment, compensation }) => {
          // Here `ALL` is what lets everybody through; an empty code would match only an empty
          // value.
          const isAsked = (code: string, own: string) => ['ALL', own].includes(code);
          // The type is not stored but follows from whether a review has been held: `PROB` finds
          // those without a last review date, `ANNUAL` those with one.
          const type = compensation.lastReviewDate ? 'ANNUAL' : 'PROB';
          const due = readDay(compensation.nextPerformanceReview);
          const pay = annualPay(compensation);
          return (
            employment.statusCode !== 'TM' &&
            (due >= month || input.openReview) &&
            due < monthAfter &&
            isAsked(input.employeeType, employment.typeCode) &&
            isAsked(input.division, employment.divisionCode) &&
            isAsked(input.department, employment.departmentCode) &&
            isAsked(input.reviewType, type) &&
            pay >= input.lowAnnual &&
            (!input.highAnnual || pay <= input.highAnnual)
          );
        })
        .map((employee) => {
          const { employment, compensation } = employee;
          // An empty id, or one that is not among this client's people, finds nobody, and the name
          // is then left empty.
          const supervisor = people.find(
            ({ employeeId }) => employeeId === employment.supervisorId,
          );
          // Just the first entry is used, and it is reported as the last change, so the history
          // has to begin with the latest. Without any entry both fields of the change are empty.
          const [raise] = payHistory(world, employee);
          return {
            dateDue: compensation.nextPerformanceReview,
            dept: employment.departmentCode,
            employeeName: fullName(employee),
            jobTitle: describe(client.jobs, employment.jobCode),
            currentPay: compensation.payRate.toFixed(2),
            payMethod: describe(payMethods, compensation.payMethodCode),
            supervisor: supervisor ? fullName(supervisor) : '',
            exempt: compensation.payMethodCode === 'S' ? 'Y' : 'N',
            lastChangeAmount: raise?.changeAmount ?? '',
            lastChangePercent: raise?.changePercent ?? '',
            lastPerformanceReview: compensation.lastReviewDate,
            nextPerformanceReview: compensation.nextPerformanceReview,
            nextPayReview: compensation.nextPayReview,
          };
        });
    },
  ),

  clientReportsSkillsTracking: report<{
    skillCode: string;
    /**
     * An empty list lets every status in; otherwise one match is enough.
     */
    employeeStatus: { status: string }[];
    /**
     * Empty for no limit at all, in which case `dateEnd` is not looked at. When it is filled,
     * `dateEnd` is read as well and must hold a date.
     */
    dateStart: string;
    dateEnd: string;
  }>('skillTracking', ({ input, world, client }) =>
    peopleOf(world, client)
      .filter(
        ({ employment }) =>
          !input.employeeStatus.length ||
          input.employeeStatus.some(({ status }) => status === employment.statusCode),
      )
      .flatMap((employee) =>
        skills(world, employee)
          .filter(({ employeeSkillCode, employeeSkillDateCertified }) => {
            // Skills are filtered within each employee, so somebody with two that fit gets two
            // rows and somebody with none gets no row.
            const day = readDay(employeeSkillDateCertified);
            return (
              ['ALL', employeeSkillCode].includes(input.skillCode) &&
              (!input.dateStart ||
                (day >= readDay(input.dateStart) && day <= readDay(input.dateEnd)))
            );
          })
          .map((line) => ({
            skillCode: line.employeeSkillCode,
            skillDescription: describe(client.skills, line.employeeSkillCode),
            employeeId: employee.employeeId,
            employeeName: fullName(employee),
            status: describe(employeeStatuses, employee.employment.statusCode),
            level: String(line.employeeSkillCompetencyLevel ?? ''),
            comment: line.employeeSkillComment,
            certDate: line.employeeSkillDateCertified,
            renewalDate: line.employeeSkillDateRenew,
          })),
      ),
  ),

  clientReportsHRTermination: clientEnvelope<
    { dateStart: string; dateEnd: string } | { year: string; month: string }
  >(({ input, world, client }) => {
    // The presence of `dateStart` tells the two forms of input apart, whatever its value. Both
    // lead to a first and a last day, and both of these count.
    const [start, end] =
      'dateStart' in input
        ? [readDay(input.dateStart), readDay(input.dateEnd)]
        : monthOf(Number(input.year), input.month);
    // The date of the status serves as the date of termination, which holds only because the
    // status must be `TM`.
    const people = peopleOf(world, client).filter(({ employment: { statusCode, statusDate } }) => {
      const day = readDay(statusDate);
      return statusCode === 'TM' && day >= start && day <= end;
    });
    // Has to come before the footer, where the average divides by the number of people.
    if (!people.length) return { responseInfo: 'No records found.' };
    // Stays a number in the footer, whereas the rows carry their pay as text.
    const total = sum(people, ({ compensation }) => annualPay(compensation));
    return {
      employeeTerminations: people.map((employee) => {
        const { employment, compensation } = employee;
        // Holds milliseconds; the division by 86,400,000 below makes them days. A span of 1,461
        // days divided by 365.25 gives 4.00 years.
        const days =
          readDay(employment.statusDate).getTime() - readDay(employment.lastHireDate).getTime();
        return {
          terminationDate: employment.statusDate,
          name: fullName(employee),
          title: describe(client.jobs, employment.jobCode),
          department: describe(client.departments, employment.departmentCode),
          location: describe(client.worksites, employment.worksiteCode),
          division: describe(client.divisions, employment.divisionCode),
          terminationReason: employment.terminationReason,
          HireDate: employment.lastHireDate,
          yearsOfService: (days / 86_400_000 / 365.25).toFixed(2),
          annualPay: amountText(annualPay(compensation)),
          status: describe(employeeStatuses, employment.statusCode),
          reHire: employment.rehireOkay === 'Y',
          garnFlag: garnishmentsOf(world, employee).length > 0,
          clientId: employee.clientId,
          employeeId: employee.employeeId,
        };
      }),
      employeeTerminationsfooter: [
        {
          totalAnnualPay: total,
          avgAnnualPay: cents(total / people.length),
          totalTerminated: people.length,
        },
      ],
    };
  }),
};

/** Its first and last day; "ALL" is the whole year. */
function monthOf(year: number, month: string): [Date, Date] {
  // Day 0 of a month is the last day of the one before, so no table of lengths is needed: 2024
  // with `02` gives 1 to 29 February.
  return month === 'ALL'
    ? [new Date(year, 0), new Date(year, 11, 31)]
    : [new Date(year, Number(month) - 1), new Date(year, Number(month), 0)];
}
