/*
 * Enrolls an employee in a plan for time off, in steps. The reading operation is called
 * repeatedly, and what is filled in already decides whether it answers with kinds, plans or dates.
 * Saving checks the plan, the dates, the hours and earlier enrollments, in that order. It then
 * adds an enrollment and an adjustment with the opening hours, tied together by the same absence
 * code.
 */
import { clientEnvelope } from '../client-users.ts';
import { addDays, dayText, readDay } from '../dates.ts';
import { timeOffAdjustments, timeOffEnrollments } from '../ledger/time-off.ts';
import { absenceTypes } from '../lookups/codes.ts';
import { Refusal, type Operations } from '../operation.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

/** The portal always sends every member, "" for what isn't known yet. */
interface Enrollment extends Named {
  registerType: string;
  benefitPlan: string;
  benefitStartDate: string;
  yearEndDate: string;
  carryOverHours: string;
  ytdHoursAccrued: string;
  ytdHoursTaken: string;
  accruedThroughDate: string;
  carryOverExpiresOn: string;
}

/**
 * The register type is the absence code of the enrollments, and one type can have several plans.
 * Saving finds a plan by benefitPlan alone, so that code has to be unique across the types.
 */
const plans = [
  { registerType: 'VAC', benefitPlan: 'VACSTD', benefitPlanDesc: 'Standard Vacation' },
  { registerType: 'VAC', benefitPlan: 'VACFLEX', benefitPlanDesc: 'Flexible Vacation' },
  { registerType: 'SICK', benefitPlan: 'SICKSTD', benefitPlanDesc: 'Sick Leave' },
  { registerType: 'PERS', benefitPlan: 'PERSSTD', benefitPlanDesc: 'Personal Days' },
];
/** It starts whenever the client says. */
const planWithoutDates = 'VACFLEX';

export const timeOffEnrollmentOperations: Operations = {
  /** The kinds of time off that the employee lacks, then the plans of one, then the dates of a plan. */
  clientEmployeeGetPtoEnrollment: clientEnvelope<Enrollment>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    const { registerType, benefitPlan } = input;
    // The plan has to be tested before the type: a request that names a plan names its type as
    // well, and would otherwise get the list of plans again.
    if (benefitPlan) {
      // The proposed start is 60 days after the last hire, and the year end follows the start, not
      // the hire. Hired on 12/01/2025, the employee starts on 01/30/2026 with a year end of
      // 12/31/2026.
      const start = addDays(readDay(employee.employment.lastHireDate), 60);
      const dates = {
        benefitStartDate: dayText(start),
        yearEndDate: `12/31/${start.getFullYear()}`,
      };
      return { ptoEnrollment: benefitPlan === planWithoutDates ? [] : [dates] };
    }
    if (registerType) {
      const offered = plans.filter((plan) => plan.registerType === registerType);
      return {
        benefitplans: offered.map(({ benefitPlan, benefitPlanDesc }) => ({
          benefitPlan,
          benefitPlanDesc,
        })),
      };
    }
    const enrolled = timeOffEnrollments(world, employee).map(({ absenceCode }) => absenceCode);
    // Only kinds without an enrollment are offered; saving refuses a second enrollment of the same
    // kind too.
    const missing = absenceTypes.filter(({ code }) => !enrolled.includes(code));
    if (!missing.length) {
      return { responseInfo: 'This employee is enrolled in every kind of time off already.' };
    }
    return {
      registerTypes: missing.map(({ code, description }) => ({
        registerType: code,
        registerDescription: description,
      })),
    };
  }),

  clientEmployeeSetPtoEnrollment: clientEnvelope<Enrollment>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    const enrollments = timeOffEnrollments(world, employee);
    const adjustments = timeOffAdjustments(world, employee);
    const { registerType, benefitPlan, benefitStartDate, yearEndDate, accruedThroughDate } = input;
    const plan = plans.find((plan) => plan.benefitPlan === benefitPlan);
    // An unknown plan yields undefined here, which equals no type that is sent, so one comparison
    // refuses both an unknown plan and one of another type, such as SICKSTD with VAC.
    if (plan?.registerType !== registerType) throw new Refusal('There is no such time-off plan.');
    if (!benefitStartDate || !yearEndDate || !accruedThroughDate) {
      throw new Refusal('Please enter the dates of the enrollment.');
    }
    // Number would read "" as 0, so an empty entry is made NaN instead, while "0" is a text with
    // content and stays 0. One NaN spoils the sum, so the test below catches a gap in any of the
    // three: "8", "" and "0" are refused.
    const [carryOver, accrued, used] = [
      input.carryOverHours,
      input.ytdHoursAccrued,
      input.ytdHoursTaken,
    ].map((hours) => (hours ? Number(hours) : NaN));
    if (Number.isNaN(carryOver + accrued + used)) throw new Refusal('Please enter the hours.');
    if (enrollments.some(({ absenceCode }) => absenceCode === registerType)) {
      throw new Refusal('This employee is enrolled already.');
    }
    const today = dayText(world.today);
    // Both entries are added in one function, so they form a single change. The enrollment holds
    // no hours; these go into the adjustment, dated today and with the name of the plan as its
    // comment.
    const enroll = () => {
      enrollments.push({
        absenceCode: registerType,
        accruedThruDate: accruedThroughDate,
        carryOverExpiresOn: input.carryOverExpiresOn,
        yearEndDate,
        madeOn: today,
      });
      adjustments.push({
        absenceCode: registerType,
        effectiveDate: today,
        accrued,
        used,
        carryOver,
        accruedThruDate: accruedThroughDate,
        comment: plan.benefitPlanDesc,
        madeOn: today,
      });
    };
    // The start of the benefit is passed on as the effective date of the change, and both lists
    // are named because both have grown.
    changeEmployee(call, employee, enroll, {
      effectiveDate: benefitStartDate,
      kept: { timeOffEnrollments: enrollments, timeOffAdjustments: adjustments },
    });
    return { recordUpdateStatus: ['The employee has been enrolled.'] };
  }),
};
