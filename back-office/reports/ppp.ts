/*
 * Answers the calls about Paycheck Protection Program loans: a monthly report, the forgiveness
 * estimator with its worksheet, the printed application, and the forms and borrower details that
 * users save. All cost figures come from costsBetween; estimator and worksheet reach it through
 * costsOf with the same choice of dates, which is why they agree, while the report asks month by
 * month. Saved forms and details are kept per world in Maps, and the order of the saved forms
 * carries meaning. Calls that name companies pass clientsOf first, so one that isn't visible stops
 * the call before anything is computed or stored.
 */
import { addDays, dayText, readDay } from '../dates.ts';
import { fullName, maskedSsn } from '../employees/find.ts';
import { describe } from '../codes.ts';
import { cents, sum } from '../ledger/money.ts';
import { annualPay, payPeriods } from '../ledger/pay-periods.ts';
import { employeeTypes, payMethods } from '../lookups/codes.ts';
import { dataIn, shape, type Call, type Operations } from '../operation.ts';
import { pdf } from '../pdf.ts';
import { keep } from '../world.ts';
import { clientsOf } from './pay-data.ts';
import { costsBetween, type Costs } from './ppp-costs.ts';

interface Companies {
  clientIds: string[];
}

interface Period extends Companies {
  loanStartDate: string;
  loanEndDate: string;
  /** Payroll after it doesn't count. */
  loanDesiredEndDate: string;
}

/** Of a user with several federal numbers the chosen one, else the first client's id. */
interface Scope extends Companies {
  clientIdOrFein: string;
}

/**
 * The fields of the form are kept as they come. Only the loan type must be there, because it
 * becomes part of the key.
 */
type Estimate = Record<string, string | number> & { s0_loanType: string };

interface Borrower {
  legalName: string;
  dbaName: string;
  addressLine1: string;
  addressLine2: string;
  city: string;
  state: string;
  zipCode: string;
  businessTin: string;
  naicsCode?: string;
  payPeriods: string;
}

/** Saved estimates by user, scope, loan and mode, in the order in which they were saved. */
const estimates = keep(() => new Map<string, Estimate & { formMode: string }>());
/** What users made of their companies' details, by scope. */
const borrowers = keep(() => new Map<string, Borrower>());

/** Answered by a JSON text in `d`. */
const textInD = shape({
  // The request is wrapped as usual, but the answer is JSON inside JSON: whoever reads it has to
  // parse `d` a second time. Refusals go the same way, with their texts joined under Error.
  read: async (request) => ((await request.json()) as { dataIn: Record<string, unknown> }).dataIn,
  reply: (result) => ({ d: JSON.stringify(result) }),
  information: (text) => ({ Error: text }),
  refuse: (texts) => ({ d: JSON.stringify({ Error: texts.join(' ') }) }),
  write: (reply) => Response.json(reply),
});

const figures = dataIn<Period>((call) => {
  const { clientIds, loanStartDate, loanEndDate, loanDesiredEndDate } = call.input;
  // The desired end wins, and the loan's end serves only when it is empty. The worksheet makes the
  // same choice; the two must change together.
  const costs = costsOf(call, loanStartDate, loanDesiredEndDate || loanEndDate);
  // The order of the two flags decides the names: those over the limit come first. The flag
  // follows usual yearly pay, so a pay cut doesn't move anybody to the other group.
  const [over, under] = [true, false].map((isOver) =>
    costs.filter(({ over100K }) => over100K === isOver),
  );
  const wageReduction = sum(costs, (each) => each.wageReduction);
  // The two FTE periods at the end have fixed dates in 2019 and 2020 and don't depend on the loan;
  // each needs costs of its own.
  return {
    content: [
      {
        eligibleCosts: [
          {
            ...soFar('EEEarningCostsUnder100', under, ({ counted }) => counted),
            ...soFar('EEEarningCostsOver100', over, ({ counted }) => counted),
            ...soFar('StateAndLocal', costs, ({ stateAndLocal }) => stateAndLocal),
            ...soFar('MedicalCosts', costs, ({ health }) => health),
            ...soFar('FourKCosts', costs, ({ retirement }) => retirement),
            clientIds,
          },
        ],
        wageReduction: [{ incurredWageReduction: wageReduction, projectedWageReduction: 0 }],
        fteCount: [
          {
            fteUnder100: fte(under),
            fteOver100: fte(over),
            fteTotal: cents(fte(under) + fte(over)),
            period1FTE: fte(costsOf(call, '02/15/2019', '06/30/2019')),
            period2FTE: fte(costsOf(call, '01/01/2020', '02/29/2020')),
          },
        ],
      },
    ],
  };
});

const worksheet = dataIn<Period>((call) => {
  const { loanStartDate, loanEndDate, loanDesiredEndDate } = call.input;
  return {
    content: [
      {
        worksheetData: costsOf(call, loanStartDate, loanDesiredEndDate || loanEndDate).map(
          (costs) => {
            // Two measures of working time go out below: somebody with 30 hours a week for the
            // whole period has 0.75 as the exact share, but 0.5 as the estimate, which knows only
            // half and full.
            const { employee, counted, hoursPerWeek } = costs;
            // A quarter of today's yearly pay, 13,000 for 52,000, fills both quarter columns. They
            // never differ, so the wage reduction can't be derived from them; it comes from the
            // costs.
            const quarter = cents(annualPay(employee.compensation) / 4);
            return {
              clientId: employee.clientId,
              employeeName: fullName(employee),
              employeeIdentifier: maskedSsn(employee).slice(-4),
              cashCompensation: counted,
              emplyrStateLocalTaxesAssessed: costs.stateAndLocal,
              emplyrRetirementBenefitCosts: costs.retirement,
              emplyrHealthCareCosts: costs.health,
              employeePayType: describe(payMethods, employee.compensation.payMethodCode),
              employeeFtORPtStatus: describe(employeeTypes, employee.employment.typeCode),
              avgPayHoursPerWeekEnteredInPayroll: hoursPerWeek,
              fteInformational: cents(costs.fte),
              avgFTEEstimated: hoursPerWeek < 40 ? 0.5 : 1,
              over100KIn2019PayPeriod: costs.over100K ? 'Yes' : 'No',
              wageReduction: costs.wageReduction,
              q12020Wages: quarter,
              referenceQuarterWages: quarter,
              coveredPeriodWagesFFCRA: cents(counted + costs.excess),
            };
          },
        ),
      },
    ],
  };
});

/** The application shows what it was sent. */
const application = dataIn<{ applicationType: string; appData: object }>(async ({ input }) => {
  // Each group of fields becomes a blank line, its name and one line per field. A group that is
  // null prints its name alone instead of failing.
  const lines = Object.entries(input.appData).flatMap(([name, fields]) => [
    '',
    name,
    ...Object.entries((fields ?? {}) as object).map(([field, value]) => `${field}: ${value}`),
  ]);
  const title = `Paycheck Protection Program, Loan Forgiveness Application (${input.applicationType})`;
  const bytes = Buffer.from(await pdf([title, ...lines]), 'base64');
  return new File([bytes], 'application.pdf', { type: 'application/pdf' });
});

/** The tools of the Paycheck Protection Program: the lender's report and the forgiveness estimator. */
export const pppReports: Operations = {
  clientCovidWhsePppRpt: textInD<Companies & { startDate: string; endDate: string }>((call) => {
    const { startDate, endDate } = call.input;
    // Whole calendar months, whatever the days: January 15 to March 10 reports all of January,
    // February and March.
    const months = monthsBetween(readDay(startDate), readDay(endDate));
    const rows = clientsOf(call, call.input.clientIds).flatMap((client) =>
      months.map((month) => {
        // Each month is rounded by itself, so the rows can differ by some cents from costs worked
        // out over the whole period at once.
        const costs = costsBetween(call.world, client, month, endOf(month));
        const abroad = costs.filter(({ livesAbroad }) => livesAbroad);
        const stateLocalTaxes = sum(costs, ({ stateAndLocal }) => stateAndLocal);
        const employerBenefitsCost = sum(costs, ({ health, retirement }) => health + retirement);
        const counted = sum(costs, (each) => each.counted);
        // Pay of those living abroad stays in the earnings but is taken off the payroll cost:
        // 10,000 counted, 120 taxes, 500 benefits and 1,000 abroad leave 9,620.
        const compAbroad = sum(abroad, (each) => each.counted);
        // The head count travels beside the row because it goes only into the average, not into
        // the report's data.
        return {
          employees: costs.length,
          row: {
            clientId: client.clientId,
            clientNameWrapped: client.legalName,
            clientNameForPrint: client.legalName,
            monthYear: month.toLocaleDateString('en-US', { month: 'long', year: 'numeric' }),
            earnings: sum(costs, ({ excess }) => excess) + counted,
            stateLocalTaxes,
            employerBenefitsCost,
            totalExcessCompDeductedLoanAmount: sum(costs, ({ excess }) => excess),
            noOfEmployeesNonUsPrincipleResidences: abroad.length,
            totalCompEmployeesNonUsPrincipleResidences: compAbroad,
            payrollCost: cents(counted + stateLocalTaxes + employerBenefitsCost - compAbroad),
          },
        };
      }),
    );
    // Divided by months, not by rows, so companies add up: two with 10,000 in each of two months
    // average 20,000.
    return {
      reportData: rows.map(({ row }) => row),
      avgMonthlyPayroll: sum(rows, ({ row }) => row.payrollCost) / months.length,
      avgMonthlyEmployeeCount: sum(rows, ({ employees }) => employees) / months.length,
    };
  }),

  clientCovidGetClientFeins: dataIn<Companies>((call) => {
    // Companies with the same fein become one entry that lists all their ids.
    const companies = Map.groupBy(clientsOf(call, call.input.clientIds), ({ fein }) => fein);
    const clientFeinList = [...companies].map(([fein, clients]) => ({
      fein,
      clientIds: clients.map(({ clientId }) => clientId),
    }));
    return { content: [{ clientFeinList }] };
  }),

  clientCovidLoanEstimatorData: figures,
  clientCovidLoanEstimatorDataV2: figures,
  clientCovidWorksheet: worksheet,
  clientCovidWorksheetV2: worksheet,
  clientCovidPrintApplicationForm: application,
  clientCovidPrintApplicationFormV2: application,

  /**
   * From the first day after the loan on which all pay groups begin a period: up to two weeks later where
   * some are paid biweekly. Not for companies that only have their administration done here.
   */
  clientCovidGetAlternateEligibility: dataIn<Companies & { loanStartDate: string }>((call) => {
    const loanStart = readDay(call.input.loanStartDate);
    const clients = clientsOf(call, call.input.clientIds);
    const starts = clients.flatMap(({ payGroups }) =>
      payGroups.map(({ code }) => nextPeriod(code, loanStart)),
    );
    // The latest of the groups' next starts counts: if a weekly group begins on April 6 and a
    // biweekly one on April 13, it is April 13.
    const start = new Date(Math.max(...starts.map(Number)));
    // One company of another type makes the whole selection ineligible.
    const isEligible = clients.every(({ type }) => type === 'PEO');
    // With both ends included, 55 days later makes 56 days, or eight weeks: April 13 to June 7.
    const alternateEligibleData = isEligible
      ? {
          alternateEligible: true,
          alternateStartDate: dayText(start),
          alternateEndDate: dayText(addDays(start, 55)),
        }
      : { alternateEligible: false, alternateStartDate: '', alternateEndDate: '' };
    return { content: [{ alternateEligibleData: [alternateEligibleData] }] };
  }),

  clientCovidGetLoanEstimatorUserFormData: dataIn<Scope>((call) => ({
    content: [...estimates(call.world)]
      .filter(([key]) => key.startsWith(keyOf(call, call.input)))
      .map(([, estimate]) => estimate),
  })),
  clientCovidSaveLoanEstimatorData: saved('ESTIMATOR'),
  clientCovidSaveLoanApplicationData: saved('APPLICATION'),

  clientCovidGetBorrowerDetails: dataIn<Scope>((call) => {
    // Only the first company and its first worksite describe the borrower, so the call needs at
    // least one company, and that one a worksite.
    const [client] = clientsOf(call, call.input.clientIds);
    const [worksite] = client.worksites;
    const own: Borrower = {
      legalName: client.legalName,
      dbaName: client.dbaName,
      addressLine1: worksite.address1,
      addressLine2: worksite.address2,
      city: worksite.city,
      state: worksite.stateCode,
      zipCode: worksite.zip,
      businessTin: client.fein,
      payPeriods: client.payGroups.map(({ description }) => description).join(', '),
    };
    // What was saved is sent beside the company's own details and not merged into them; an empty
    // list means that nothing was saved.
    const stored = borrowers(call.world).get(call.input.clientIdOrFein);
    return {
      content: { telvaroBorrowerInfo: [own], userSavedBorrowerInfo: stored ? [stored] : [] },
    };
  }),

  clientCovidSaveBorrowerDetails: dataIn<{
    borrowerInfo: Borrower & { clientIdOrFein: string };
    clientIds: string[];
  }>((call) => {
    // Called only for its refusal, which has to come before the details are stored.
    clientsOf(call, call.input.clientIds);
    // The scope becomes the key and is left out of the stored details.
    const { clientIdOrFein, ...borrower } = call.input.borrowerInfo;
    borrowers(call.world).set(clientIdOrFein, borrower);
    return { content: ['User data saved.'] };
  }),
};

/**
 * Makes the operation for one mode. An estimate and an application for the same loan are separate
 * entries, so saving one leaves the other alone.
 */
function saved(formMode: 'ESTIMATOR' | 'APPLICATION') {
  return dataIn<Companies & { formData: Estimate & { clientIdOrFein: string } }>((call) => {
    const { formData, clientIds } = call.input;
    clientsOf(call, clientIds);
    const stored = estimates(call.world);
    const key = `${keyOf(call, formData)}${formData.s0_loanType} ${formMode}`;
    // The latest stands last.
    const wasKnown = stored.delete(key);
    // Setting a key that a Map already holds would leave it in its old place; having deleted it
    // first moves it to the end. The mode is written after the form's fields, so a field of that
    // name can't replace it.
    stored.set(key, { ...formData, dateUpdated: dayText(call.world.today), formMode });
    return { content: [wasKnown ? 'User data updated.' : 'User data saved.'] };
  });
}

/**
 * The start of every key of an estimate, and all that loading looks for. The space at the end
 * closes the scope: without it, scope 100 would also find the estimates of 1001.
 */
function keyOf({ session }: Call<unknown>, { clientIdOrFein }: { clientIdOrFein: string }) {
  return `${session.account.person} ${clientIdOrFein} `;
}

/**
 * Costs of all the call's companies in one list, in the order of their ids. Both days count.
 */
function costsOf(call: Call<Companies>, from: string, to: string): Costs[] {
  return clientsOf(call, call.input.clientIds).flatMap((client) =>
    costsBetween(call.world, client, readDay(from), readDay(to)),
  );
}

/** All of it was paid long ago. */
function soFar(name: string, costs: Costs[], amount: (costs: Costs) => number) {
  // For "FourKCosts" this makes totalFourKCosts, incurredFourKCosts and projectedFourKCosts, so
  // the names passed in are part of the reply's format.
  const total = sum(costs, amount);
  return { [`total${name}`]: total, [`incurred${name}`]: total, [`projected${name}`]: 0 };
}

/** When the first pay period after a day begins. */
function nextPeriod(payGroup: string, day: Date): Date {
  // A period that begins on the day itself is passed over. The 35 days outlast the longest month,
  // so that a next start lies within them; the exclamation mark relies on it.
  return payPeriods(payGroup, day, addDays(day, 35)).find(({ start }) => start > day)!.start;
}

function fte(costs: Costs[]): number {
  // Adds up shares of the period: two people with full hours for half of it make 1.
  return sum(costs, (each) => each.fte);
}

function monthsBetween(from: Date, to: Date): Date[] {
  // Counts both end months: November 2020 to February 2021 is 12 + 1 - 10 + 1 = 4. An end in an
  // earlier month than the start gives an empty list.
  const months = (to.getFullYear() - from.getFullYear()) * 12 + to.getMonth() - from.getMonth() + 1;
  // A month number past December rolls over into the next year, so the index can simply be added.
  return Array.from(
    { length: Math.max(months, 0) },
    (_, index) => new Date(from.getFullYear(), from.getMonth() + index, 1),
  );
}

function endOf(month: Date): Date {
  // Day 0 of the following month is the last day of this one, leap years included.
  return new Date(month.getFullYear(), month.getMonth() + 1, 0);
}
