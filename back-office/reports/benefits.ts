/*
 * Builds benefit reports from two sources: standing deductions, which hold premiums per week, and
 * the deductions on vouchers, which show what was taken and billed. The billing report and the
 * payroll register send payments through perEmployee, which makes one row per employee and
 * deduction code. The summary and the employee register start from the plans of benefitsOf instead
 * and need no payments. Amounts remain numbers until amountText writes them, so sums are never
 * made from formatted text.
 */
import { coverageOf } from '../benefits/own-plans.ts';
import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { benefitsOf, insuredAmounts, planNames } from '../employees/benefits.ts';
import { fullName, maskedSsn, peopleOf, visibleClients } from '../employees/find.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { amountText, cents, sum } from '../ledger/money.ts';
import { weeksPerPay } from '../ledger/pay-periods.ts';
import { paymentsBetween, type Payment } from '../ledger/payments.ts';
import type { StandingDeduction } from '../ledger/voucher.ts';
import { employeeStatuses } from '../lookups/codes.ts';
import type { Client, Employee } from '../model.ts';
import type { Operations } from '../operation.ts';
import { batchesToReport } from '../payroll/runs.ts';
import { report } from './report.ts';
import { withTotals } from './subtotals.ts';

interface Dates {
  dateStart: string;
  dateEnd: string;
}

/** What benefit plans cost, who is in them, and what payroll has taken for them. */
export const benefitReports: Operations = {
  /** The net amounts of a batch add up to the benefits on its invoice. */
  clientReportsBenefitsBilling: clientEnvelope<Dates>((call) => {
    const { dateStart, dateEnd } = call.input;
    // Answered with a message before any payments are looked up, since the lookup needs both days.
    if (!dateStart || !dateEnd) {
      return { responseInfo: 'Choose a start and an end date to see what was billed.' };
    }
    // The rows arrive in order of employee names, and as sort is stable, they keep that order
    // within a plan. A code without a plan name is a company match on savings: its taken is 0, so
    // with 25 billed the premium and the net amount are both 25.
    const rows = perEmployee(paymentsBetween(batchesToReport(call), dateStart, dateEnd))
      .map(({ employee, deductionCode, taken, billed }) => ({
        benefitPlan:
          planNames[deductionCode] ??
          `Company Match, ${describe(call.client.deductionCodes, deductionCode)}`,
        employeeName: fullName(employee),
        ssn: maskedSsn(employee),
        premiumAmount: amountText(taken + billed),
        employeeContribution: amountText(taken),
        netAmountBilled: amountText(billed),
      }))
      .sort((a, b) => a.benefitPlan.localeCompare(b.benefitPlan));
    // The portal gets either rows or a message, never an empty list.
    return rows.length
      ? { benefitsBillingInfo: rows }
      : { responseInfo: 'No benefits were billed between these dates.' };
  }),

  clientReportsGetBenifitSummary: report<{ effectivdate: string }>(
    'clientBenefitSummaryReport',
    ({ input: { effectivdate }, world, client }) =>
      peopleOf(world, client).flatMap((employee) => {
        const { employment, personal, compensation } = employee;
        // Premiums are kept per week and a check covers one or more weeks. With two weeks per pay,
        // 30 a week is 60 a check, while the monthly amount is 30 * 52 / 12 = 130.
        const weeks = weeksPerPay(compensation.payGroup);
        return benefitsOf(world, employee)
          .filter((plan) => isCovered(employee, plan, readDay(effectivdate)))
          .map((plan) => ({
            reportDate: effectivdate,
            employeeLocation: describe(client.worksites, employment.worksiteCode),
            employeeId: employee.employeeId,
            employeeName: fullName(employee),
            serviceDate: employment.lastHireDate,
            employeeStatus: employment.statusCode,
            fullTimePartTime: employment.typeCode,
            employeeBirthDate: personal.birthDate,
            employeeClass: employment.benefitGroupCode,
            ...planOf(client, plan),
            ...coverageOf(employee, plan.deductionCode),
            coverageDate: plan.startDate || employment.lastHireDate,
            checkEmployeePremium: amountText(plan.perWeek * weeks),
            checkEmployerPremium: amountText(plan.employerPerWeek * weeks),
            checkTotalPremium: amountText((plan.perWeek + plan.employerPerWeek) * weeks),
            monthlyEmployeePremium: amountText(monthly(plan).employee),
            monthlyEmployerPremium: amountText(monthly(plan).employer),
            monthlyTotalPremium: amountText(monthly(plan).total),
          }));
      }),
  ),

  clientReportsGetEmployeeBenifitRegister: report(
    'employeeBenefitsRegisterReport',
    ({ world, client }) =>
      peopleOf(world, client).flatMap((employee) => {
        const { employment, homeAddress, other } = employee;
        // No day is asked for, so plans of people who have left are listed too, as "Ended".
        // Spreading false adds no members, which is why the insured amounts appear for LIFE only.
        return benefitsOf(world, employee).map((plan) => ({
          employeeName: fullName(employee),
          jobTitle: describe(client.jobs, employment.jobCode),
          benefitGroup: employment.benefitGroupCode,
          planId: plan.deductionCode,
          status: employment.statusCode === 'TM' ? 'Ended' : 'Active',
          coverageEffective: plan.startDate || employment.lastHireDate,
          planType: describe(client.deductionCodes, plan.deductionCode),
          ...(plan.deductionCode === 'LIFE' && insuredAmounts(employee)),
          amountBilled: amountText(monthly(plan).total),
          companyContribution: amountText(monthly(plan).employer),
          employeeContribution: amountText(monthly(plan).employee),
          hawaiiMedical:
            plan.deductionCode === 'MED' &&
            homeAddress.stateCode === 'HI' &&
            other['hawaiiMedicalWaiver'] !== 'Y',
        }));
      }),
  ),

  clientReportsGetBenefitsPayrollRegisterReport: report<
    Dates & { sortType: string; showSubTotals: boolean; clientJoin?: boolean }
  >('benefitsPayrollRegisterReport', ({ input, world, session, client }) => {
    // With clientJoin the report spans the companies that this session may see, otherwise only the
    // current one.
    const clients = input.clientJoin ? visibleClients(world, session) : [client];
    const rows = clients.flatMap((client) =>
      perEmployee(paymentsBetween(clientBatches(world, client), input.dateStart, input.dateEnd))
        .filter(({ deductionCode }) => deductionCode in planNames)
        .map((row) => {
          // Vouchers tell what was taken in the period, the standing deduction what the plan costs
          // per month. Someone may have paid for a plan that is no longer found here; monthly then
          // gives zeros and the row stays.
          const plan = benefitsOf(world, row.employee).find(
            ({ deductionCode }) => deductionCode === row.deductionCode,
          );
          // The company goes along with its row, because codes of a joined report must be
          // described from the lists of their own company.
          return { ...row, client, costs: monthly(plan) };
        }),
    );
    // Serves a single line, as a group of one, and the groups of the totals, so both are worked
    // out the same way.
    const amounts = (group: typeof rows) => ({
      totalTakenEmployee: amountText(sum(group, ({ taken }) => taken)),
      totalTakenClient: amountText(sum(group, ({ billed }) => billed)),
      totalTaken: amountText(sum(group, ({ taken, billed }) => taken + billed)),
      perMonthEmployee: amountText(sum(group, ({ costs }) => costs.employee)),
      perMonthClient: amountText(sum(group, ({ costs }) => costs.employer)),
      monthlyTotal: amountText(sum(group, ({ costs }) => costs.total)),
    });
    const places = ({ client, employee: { employment } }: (typeof rows)[number]) => ({
      location: describe(client.worksites, employment.worksiteCode),
      division: describe(client.divisions, employment.divisionCode),
      job: describe(client.jobs, employment.jobCode),
      department: describe(client.departments, employment.departmentCode),
    });
    // Rows are sorted by the description that the reader sees, not by the code behind it.
    const sortBy = (name: string, place: keyof ReturnType<typeof places>) => ({
      name,
      of: (row: (typeof rows)[number]) => places(row)[place],
    });
    // The portal's sortType has to match a key of sorts exactly, capital letter included.
    return withTotals(
      rows,
      { sort1: input.sortType, subTotal1: input.showSubTotals },
      {
        sorts: {
          Location: sortBy('Location', 'location'),
          Division: sortBy('Division', 'division'),
          Job: sortBy('Job', 'job'),
          Department: sortBy('Department', 'department'),
        },
        line: (row) => ({
          ...places(row),
          employeeName: fullName(row.employee),
          clientId: row.client.clientId,
          employeeLastHire: row.employee.employment.lastHireDate,
          payStatus: describe(employeeStatuses, row.employee.employment.statusCode),
          payPeriod: describe(row.client.payGroups, row.employee.compensation.payGroup),
          planDescription: planNames[row.deductionCode],
          ...amounts([row]),
        }),
        // The caption of a total stands in the column of employee names, and it is there that
        // readers of the rows tell totals from lines.
        totals: (caption, group) => ({ employeeName: caption, ...amounts(group) }),
      },
    );
  }),
};

/** What was taken from each employee and billed to the company for each plan, and for savings that it adds to. */
function perEmployee(payments: Payment[]) {
  // Groups by the employee object itself, not by its id, so vouchers of one person fall together
  // only if they refer to the same object.
  return [...Map.groupBy(payments, ({ voucher }) => voucher.employee)]
    .sort(([a], [b]) => fullName(a).localeCompare(fullName(b)))
    .flatMap(([employee, paid]) => {
      // Deductions of all the person's vouchers are pooled before they are grouped by code: two
      // vouchers with 40 each for one plan give one row with 80 taken. Savings that the company
      // does not match have neither amount and are dropped by the last filter.
      const lines = paid.flatMap(({ voucher }) => voucher.deductions);
      return [...Map.groupBy(lines, ({ deductionCode }) => deductionCode)].map(
        ([deductionCode, group]) => ({
          employee,
          deductionCode,
          // What employees save for themselves is no premium.
          taken: deductionCode in planNames ? sum(group, ({ amount }) => amount) : 0,
          billed: sum(group, ({ employerAmount }) => employerAmount),
        }),
      );
    })
    .filter(({ taken, billed }) => taken || billed);
}

/**
 * Both the first and the last day count as covered. A plan that starts on 05/31/2026 is in a
 * report for that day.
 */
function isCovered({ employment }: Employee, plan: StandingDeduction, day: Date): boolean {
  const { lastHireDate, statusCode, statusDate } = employment;
  // For someone who has left, the day of the status takes the place of the plan's own stop date.
  // Without a last day the cover is open-ended.
  const last = statusCode === 'TM' ? statusDate : plan.stopDate;
  return readDay(plan.startDate || lastHireDate) <= day && (!last || readDay(last) >= day);
}

/**
 * The type is the company's own wording for the code, the description comes from the common plan
 * names.
 */
function planOf({ deductionCodes }: Client, { deductionCode }: StandingDeduction) {
  return {
    planType: describe(deductionCodes, deductionCode),
    benefitPlan: deductionCode,
    benefitDescription: planNames[deductionCode],
  };
}

/** Nothing for someone who has left the plan. */
function monthly(plan: StandingDeduction | undefined) {
  // The default of 0 stands in when there is no plan. A year's 52 weeks are spread over 12 months.
  const month = (perWeek = 0) => cents((perWeek * 52) / 12);
  const [employee, employer] = [month(plan?.perWeek), month(plan?.employerPerWeek)];
  // Added from the two monthly amounts rather than from the weekly ones, so that the three columns
  // agree: 30 and 60 a week give 130, 260 and 390.
  return { employee, employer, total: cents(employee + employer) };
}
