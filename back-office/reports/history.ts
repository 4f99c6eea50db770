/*
 * Turns payments and employee records into flat rows of text for the history reports. Each entry
 * gives report() the name of the answer's list and a function from the call to its rows. The
 * reports on money take employees with their payments from paidToEach, group the voucher lines by
 * code and add them up, while those on terms of work start from peopleAsked and read the employee
 * record. Both 401(k) reports end in savings(), so a year and the same span of dates are worked
 * out alike. Nothing here changes the world.
 */
import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { fullName, maskedSsn } from '../employees/find.ts';
import { savedBy } from '../employees/retirement.ts';
import { payTotals } from '../ledger/batch.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import { annualPay } from '../ledger/pay-periods.ts';
import { jobRates, payCodeOverrides } from '../ledger/pay-rates.ts';
import { paymentsOf } from '../ledger/payments.ts';
import { absenceTypes, employeeStatuses, employeeTypes, payMethods } from '../lookups/codes.ts';
import type { Call, Operations } from '../operation.ts';
import { paidToEach, peopleAsked, type About, type Dates } from './people-asked.ts';
import { report } from './report.ts';

/** "" leaves an end open. */
interface HireDates {
  /**
   * The two ranges are tested separately, and an employee must fit both to be listed.
   */
  originalHireBeginDate: string;
  originalHireEndDate: string;
  lastHireBeginDate: string;
  lastHireEndDate: string;
}

/** What employees earned, saved and took off, and on which terms they work. */
export const historyReports: Operations = {
  clientReportsUnemployementWages: report<About & Dates & { taxCode: string }>(
    'unemploymentWages',
    (call) =>
      paidToEach(call).flatMap(([employee, paid]) => {
        // Gross pay is copied onto each tax line here because the lines are about to be regrouped
        // by tax code, which loses the voucher they came from. A voucher with lines for two codes
        // therefore counts its earnings once under each. "All" keeps each code that starts with
        // SUTA-, any other value must match exactly.
        const taxed = paid.flatMap(({ voucher }) =>
          voucher.employerTaxes
            .filter(({ taxCode }) => taxCode.startsWith('SUTA-'))
            .filter(({ taxCode }) => ['All', taxCode].includes(call.input.taxCode))
            .map((tax) => ({ ...tax, gross: payTotals(voucher).earnings })),
        );
        // One row per employee and tax code. A group has at least one line, so lines[0] exists,
        // and an employee without matching lines adds no row.
        return [...Map.groupBy(taxed, ({ taxCode }) => taxCode)].map(([taxCode, lines]) => {
          // Two vouchers of 5000.00 gross with 5000.00 and 2000.00 of taxable wages give 10000.00
          // gross, 7000.00 sutaWages and 3000.00 overLimit, so the last two always add up to the
          // first.
          const grossWages = sum(lines, ({ gross }) => gross);
          const sutaWages = sum(lines, ({ wages }) => wages);
          return {
            taxCode,
            taxDesc: lines[0].description,
            ssn: maskedSsn(employee),
            employeeId: employee.employeeId,
            employeeName: fullName(employee),
            grossWages: amountText(grossWages),
            overLimit: amountText(grossWages - sutaWages),
            sutaWages: amountText(sutaWages),
          };
        });
      }),
  ),

  clientReportsDeductionCodeSummary: report<About & Dates & { deductionCode: string }>(
    'deductionSummary',
    (call) =>
      paidToEach(call)
        .flatMap(([employee, paid]) => {
          // Descriptions come from the employee's own client, as the rows may span several clients
          // with code lists of their own.
          const { deductionCodes } = call.world.client(employee.clientId);
          // The word for no filter is "ALL" in capitals here, whereas the tax and absence reports
          // compare with "All". The match is case-sensitive.
          const taken = paid
            .flatMap(({ voucher }) => voucher.deductions)
            .filter(({ deductionCode }) =>
              ['ALL', deductionCode].includes(call.input.deductionCode),
            );
          // Lines are added up per employee and code. The sort that follows is stable, so within
          // one code people keep the order that paidToEach gave them.
          return [...Map.groupBy(taken, (line) => line.deductionCode)].map(([code, lines]) => ({
            deductionCode: code,
            deductionDescription: describe(deductionCodes, code),
            clientId: employee.clientId,
            ssn: maskedSsn(employee),
            employeeName: fullName(employee),
            deductionAmount: amountText(sum(lines, ({ amount }) => amount)),
          }));
        })
        .sort((a, b) => a.deductionCode.localeCompare(b.deductionCode)),
  ),

  clientReportsGet401KSummary: report<About & { requestYear: string }>(
    'employees401kSummaryReport',
    (call) => {
      // The year is taken out of the input and replaced by its first and last day: "2025" becomes
      // 01/01/2025 to 12/31/2025.
      const { requestYear: year, ...about } = call.input;
      const dates = { dateStart: `01/01/${year}`, dateEnd: `12/31/${year}` };
      // The call is copied with a new input rather than altered, so the caller's object stays as
      // it was.
      return savings({ ...call, input: { ...about, ...dates } });
    },
  ),

  clientReportsGet401KSummaryByDate: report<About & Dates>(
    'employees401kSummaryReportByDate',
    savings,
  ),

  /** Each absence stands on the first day of the pay period in which it was taken. */
  sharedReportsPtoHoursTaken: report<About & Dates & { absenceCode: string }>(
    'ptoHoursTaken',
    (call) => {
      const { world, input } = call;
      const [start, end] = [readDay(input.dateStart), readDay(input.dateEnd)];
      const people = peopleAsked(call);
      // The batches are those of one client: that of the first person found, or the caller's own
      // when nobody matches.
      const batches = clientBatches(
        world,
        world.client(people[0]?.clientId ?? call.client.clientId),
      );
      // The employee object itself is the key, so the lookup below works only while peopleAsked
      // and the vouchers refer to the same objects. A copied employee would find no payments.
      const taken = Map.groupBy(
        paymentsOf(
          batches.filter(({ periodStart }) => {
            // Only the first day of the period decides, and both ends count. A period that starts
            // on 12/29/2024 is left out of 2025 even if it runs into January.
            const day = readDay(periodStart);
            return day >= start && day <= end;
          }),
        ),
        ({ voucher }) => voucher.employee,
      );
      // Rows follow the order of people, and someone without payments in the range adds none.
      // Earnings without an absence code are ordinary work and have to be dropped explicitly,
      // because "All" would otherwise let them through.
      return people.flatMap((employee) =>
        (taken.get(employee) ?? []).flatMap(({ batch, voucher }) =>
          voucher.earnings
            .filter(
              ({ absenceCode }) => absenceCode && ['All', absenceCode].includes(input.absenceCode),
            )
            .map(({ absenceCode = '', units }) => ({
              absenceCode,
              employeeID: employee.employeeId,
              employeeName: fullName(employee),
              absenceDate: batch.periodStart,
              reason: describe(absenceTypes, absenceCode),
              hours: units.toFixed(2),
            })),
        ),
      );
    },
  ),

  /** Pay that isn't the usual one, for a pay code or in another job. */
  sharedReportsPayJobOverrides: report<About>('payJobCodeOverrides', (call) =>
    peopleAsked(call)
      .filter(({ employment }) => employment.statusCode !== 'TM')
      .flatMap((employee) => {
        const { clientId, employeeId, employment, compensation } = employee;
        const { jobs, payCodes } = call.world.client(clientId);
        // Builds both kinds of row, so they share their columns. Without an override the pay code
        // and both rates stay empty, and a null payRate also becomes "". Rates carry four
        // decimals: 18.5 is written as "18.5000".
        const line = (
          type: string,
          jobCode: string,
          standardPayRate: number,
          override?: { payCode: string; payRate: number | null; billRate?: string },
        ) => ({
          type,
          clientId,
          employeeId,
          employeeName: fullName(employee),
          jobCode,
          jobTitle: describe(jobs, jobCode),
          standardPayRate: standardPayRate.toFixed(4),
          payCode: override?.payCode ?? '',
          payDescription: describe(payCodes, override?.payCode ?? ''),
          payRate: override?.payRate?.toFixed(4) ?? '',
          billRate: override?.billRate ?? '',
        });
        // Pay code rows come first and set the override beside the employee's usual rate in the
        // current job. Then each job from jobRates gives one row per rate, or a single row with
        // just its standard rate when it has none. flatMap takes a lone row as well as a list.
        return [
          ...payCodeOverrides(call.world, employee).map((override) =>
            line('Pay Code', employment.jobCode, compensation.payRate, override),
          ),
          ...jobRates(call.world, employee).flatMap(({ jobCode, standardRate, lines }) =>
            lines.length
              ? lines.map((rate) => line('Job Code', jobCode, standardRate, rate))
              : line('Job Code', jobCode, standardRate),
          ),
        ];
      }),
  ),

  sharedReportsStatusDownload: report<About & HireDates & { employeeStatus: string }>(
    'employeeStatusReport',
    (call) => {
      const { input } = call;
      // Both ends are inclusive. An empty end is tested first, so readDay is never given an empty
      // string for it.
      const isWithin = (day: string, start: string, end: string) =>
        (!start || readDay(day) >= readDay(start)) && (!end || readDay(day) <= readDay(end));
      // An empty employeeStatus matches everybody, since "" is in the list for each person.
      // Otherwise the code must be equal.
      return peopleAsked(call)
        .filter(
          ({ employment: { statusCode, originalHireDate, lastHireDate } }) =>
            ['', statusCode].includes(input.employeeStatus) &&
            isWithin(originalHireDate, input.originalHireBeginDate, input.originalHireEndDate) &&
            isWithin(lastHireDate, input.lastHireBeginDate, input.lastHireEndDate),
        )
        .map((employee) => {
          const { personal, employment, compensation } = employee;
          const { jobs } = call.world.client(employee.clientId);
          // The job is looked up once for both its title and its workers' compensation class. An
          // unknown job code leaves the two empty.
          const job = jobs.find(({ code }) => code === employment.jobCode);
          // statusDate is the day of the latest status whatever that is, so it serves as termDate
          // only under TM. Exempt follows from the pay method alone: S gives "Y", other methods
          // give "N".
          return {
            clientId: employee.clientId,
            employeeId: employee.employeeId,
            employeeNumber: employment.employeeNumber,
            lastName: personal.lastName,
            firstName: personal.firstName,
            gender: personal.gender,
            birthDate: personal.birthDate,
            ssn: maskedSsn(employee),
            location: employment.worksiteCode,
            homeDivision: employment.divisionCode,
            homeDepartment: employment.departmentCode,
            projCostCenter: employment.projectCode,
            origHireDate: employment.originalHireDate,
            lastHireDate: employment.lastHireDate,
            employmentStatus: describe(employeeStatuses, employment.statusCode),
            termDate: employment.statusCode === 'TM' ? employment.statusDate : '',
            currentJob: employment.jobCode,
            jobTitle: job?.description ?? '',
            exempt: compensation.payMethodCode === 'S' ? 'Y' : 'N',
            payMethod: describe(payMethods, compensation.payMethodCode),
            payGroup: compensation.payGroup,
            annualPay: amountText(annualPay(compensation)),
            hourlyRate: amountText(compensation.payRate),
            employmentType: describe(employeeTypes, employment.typeCode),
            workersCompensationClass: job?.workersCompClass ?? '',
          };
        });
    },
  ),
};

/**
 * Strips each payment down to its voucher, which is what savedBy works on, and joins the results
 * for the employees into one list.
 */
function savings(call: Call<About & Dates>): object[] {
  return paidToEach(call).flatMap(([employee, paid]) =>
    savedBy(
      employee,
      paid.map(({ voucher }) => voucher),
    ),
  );
}
