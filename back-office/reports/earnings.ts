/*
 * Builds three reports from payments, each of which pairs a voucher with its batch. Two of them
 * narrow the payments, spread them into one record per earning and sum those by group; the third
 * takes the checks of a single batch and leaves sorting and subtotals to `withTotals`. The client
 * is settled first, since the input may name another one and the descriptions of codes depend on
 * it. Sums are made on numbers, and text comes last.
 */
import { describe } from '../codes.ts';
import { employeeOf, fullName, maskedSsn, type Named } from '../employees/find.ts';
import { payTotals, type Earning, type Voucher } from '../ledger/batch.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import { byPlace, paymentsBetween, paymentsOf, type Payment } from '../ledger/payments.ts';
import type { Client } from '../model.ts';
import type { Call, Operations } from '../operation.ts';
import { batchToReport } from '../payroll/runs.ts';
import { byName } from './payroll.ts';
import { report } from './report.ts';
import { withTotals, type Layout, type SortFields } from './subtotals.ts';

/**
 * An empty member narrows nothing. The employee and the client are optional as well: without an
 * employee everybody counts, and without a client that of the call is used.
 */
interface Narrowed extends Partial<Named> {
  payCode: string;
  location: string;
  division: string;
  department: string;
  dateStart: string;
  dateEnd: string;
}

/**
 * One earning next to the payment it came from. The voucher inside still holds all its earnings,
 * so sums have to read `earning`; adding up `voucher.earnings` over these records would count the
 * same money repeatedly.
 */
interface Earned extends Payment {
  earning: Earning;
}

/** What was earned, for the company or for one employee. */
export const earningsReports: Operations = {
  /** A line for each pay code of an employee; in detail one for each pay. */
  clientReportsEarningsSummary: report<Narrowed & { batchNumber?: string; detailSummary: boolean }>(
    'deductionSummary',
    (call) => {
      const { batchNumber, detailSummary } = call.input;
      const client = clientOf(call);
      // A batch number takes the place of the dates, which only `paymentsIn` reads. Place and pay
      // code still narrow the lines of either source.
      const earned = earnedIn(
        call,
        batchNumber ? paymentsOf([batchToReport(call, batchNumber)]) : paymentsIn(call),
      );
      // In detail the index is the key, so every earning forms a group of its own and both modes
      // share the code below. Otherwise employee, place and pay code make the key: 40 and 38 units
      // under one code become a line of 78, but work at two locations stays on two lines.
      const groups = Map.groupBy(earned, ({ voucher, earning }, index) => {
        const { employeeId } = voucher.employee;
        const { worksiteCode, divisionCode, departmentCode } = voucher.employment;
        return detailSummary
          ? index
          : [employeeId, worksiteCode, divisionCode, departmentCode, earning.payCode].join();
      });
      // Any line can speak for its group, because all that is described here is part of the key.
      // Groups come in the order of their first line, which keeps the order by name from
      // `earnedIn`.
      return [...groups.values()].map((lines) => {
        const [{ voucher, earning }] = lines;
        return {
          locationCode: describe(client.worksites, voucher.employment.worksiteCode),
          department: describe(client.departments, voucher.employment.departmentCode),
          division: describe(client.divisions, voucher.employment.divisionCode),
          employeeName: fullName(voucher.employee),
          ssn: maskedSsn(voucher.employee),
          payCode: earning.payCode,
          payCodeDescription: describe(client.payCodes, earning.payCode),
          hoursUnits: amountText(sum(lines, (line) => line.earning.units)),
          amountPaid: amountText(sum(lines, (line) => line.earning.amount)),
        };
      });
    },
  ),

  /** Every pay, then the totals of the pay codes, then that of all. */
  sharedReportsWagesAndEarnings: report<Narrowed & { totalsOnly: boolean }>(
    'wagesAndEarningsReport',
    (call) => {
      const { payCodes } = clientOf(call);
      const earned = earnedIn(call, paymentsIn(call));
      // Without this a period with no earnings would still return a grand total row.
      if (!earned.length) return [];
      // Serves a single pay, a pay code and the whole report alike, so that all three are summed
      // and written the same way.
      const total = (lines: Earned[]) => ({
        grossEarnings: amountText(sum(lines, ({ earning }) => earning.amount)),
        hoursUnits: amountText(sum(lines, ({ earning }) => earning.units)),
      });
      // The rate is shown with four decimals: 18.5 becomes '18.5000'.
      const pays = earned.map((line) => ({
        rowType: '1',
        rowTypeDescription: 'Pay',
        rowDescription: fullName(line.voucher.employee),
        payCode: line.earning.payCode,
        payCodeDescription: describe(payCodes, line.earning.payCode),
        ...total([line]),
        payDate: line.batch.payDate,
        payRate: line.earning.rate.toFixed(4),
      }));
      // The row types follow each other as 1, 2 and 3. Three earnings under two pay codes give 3 +
      // 2 + 1 = 6 rows, or 3 rows with `totalsOnly`. Pay codes appear in the order in which they
      // are first met.
      return [
        ...(call.input.totalsOnly ? [] : pays),
        ...[...Map.groupBy(earned, ({ earning }) => earning.payCode)].map(([payCode, lines]) => ({
          rowType: '2',
          rowTypeDescription: 'Total of a pay code',
          rowDescription: 'Total',
          payCode,
          payCodeDescription: describe(payCodes, payCode),
          ...total(lines),
        })),
        {
          rowType: '3',
          rowTypeDescription: 'Total',
          rowDescription: 'Grand Total',
          // Hours and miles have no sum.
          grossEarnings: total(earned).grossEarnings,
        },
      ];
    },
  ),

  /** A line for each code of a check; the first one also holds the totals of the check. */
  clientReportsGrossToNetSortOptions: report<
    SortFields & Partial<Named> & { batchNumber: string; zeroPay: boolean }
  >('grossToNetWithSortOptionsReport', (call) => {
    const { input } = call;
    const client = clientOf(call);
    const one = input.employeeId ? employeeOf(call) : undefined;
    // The settled client replaces that of the call, so the batch is looked up in the right
    // company. Employees are compared as objects, not by id. With `zeroPay` set, checks whose
    // gross pay is zero are left out.
    const payments = paymentsOf([batchToReport({ ...call, client }, input.batchNumber)])
      .filter(({ voucher }) => !one || voucher.employee === one)
      .filter(({ voucher }) => !input.zeroPay || payTotals(voucher).grossPay)
      .sort((a, b) => byName(a.voucher.employee, b.voucher.employee));
    return withTotals(payments, input, {
      sorts: sortsOf(client),
      // A check with two earnings, three deductions and two taxes gives seven lines, and only the
      // first holds the totals. Repeating them would make the columns of totals add up to seven
      // times the check.
      line: ({ batch, voucher }) =>
        codeLines(voucher, client).map((line, index) => ({
          location: describe(client.worksites, voucher.employment.worksiteCode),
          division: describe(client.divisions, voucher.employment.divisionCode),
          department: describe(client.departments, voucher.employment.departmentCode),
          clockNumber: voucher.employment.clockNumber,
          project: voucher.employment.projectCode,
          socialSecurityNumber: maskedSsn(voucher.employee),
          employeeName: fullName(voucher.employee),
          voucherNumber: voucher.voucherNumber,
          checkDate: batch.payDate,
          ...line,
          checkType: batch.payrollType,
          ...(index === 0 && totalsOf([voucher])),
        })),
      // Gets the payments of a group rather than their lines, so each check counts once however
      // many codes it has. The caption goes into the voucher number column.
      totals: (caption, group) => ({
        voucherNumber: caption,
        ...totalsOf(group.map(({ voucher }) => voucher)),
      }),
    });
  }),
};

/** An employee may be one of a joined company. */
function clientOf({ input, world, client }: Call<Partial<Named>>): Client {
  return input.clientId ? world.client(input.clientId) : client;
}

/** Without dates everything that was ever paid. */
function paymentsIn(call: Call<Narrowed>): Payment[] {
  // Only the employee, the client and the dates are applied here; place and pay code wait for
  // `earnedIn`.
  const { dateStart, dateEnd, employeeId } = call.input;
  const one = employeeId ? employeeOf(call) : undefined;
  const batches = clientBatches(call.world, clientOf(call));
  // One date is enough to ask for a period; the other is then passed on as it came.
  const payments =
    dateStart || dateEnd ? paymentsBetween(batches, dateStart, dateEnd) : paymentsOf(batches);
  return one ? payments.filter(({ voucher }) => voucher.employee === one) : payments;
}

/** Each earning that the filters let through, by employee. */
function earnedIn({ input }: Call<Narrowed>, payments: Payment[]): Earned[] {
  // An exact match, or no filter at all when the wanted code is empty.
  const isWanted = (wanted: string, code: string) => !wanted || wanted === code;
  // `byPlace` has to come before the filters, as they read the employment of the payments it
  // returns. Sorting happens before the earnings are spread out, so those of one voucher stay
  // together in their own order.
  return payments
    .flatMap(byPlace)
    .filter(
      ({ voucher: { employment } }) =>
        isWanted(input.location, employment.worksiteCode) &&
        isWanted(input.division, employment.divisionCode) &&
        isWanted(input.department, employment.departmentCode),
    )
    .sort((a, b) => byName(a.voucher.employee, b.voucher.employee))
    .flatMap((payment) =>
      payment.voucher.earnings
        .filter(({ payCode }) => isWanted(input.payCode, payCode))
        .map((earning) => ({ ...payment, earning })),
    );
}

/**
 * Depends on the client because most groups are named by the descriptions in its lists. The keys
 * are the sort codes a request may choose from.
 */
function sortsOf(client: Client): Layout<Payment>['sorts'] {
  // Lets each entry below deal with the employment alone, although `withTotals` works with whole
  // payments.
  const sort = (name: string, of: (employment: Voucher['employment']) => string) => ({
    name,
    of: ({ voucher }: Payment) => of(voucher.employment),
  });
  return {
    'HOME.LOCATION': sort('Location', (home) => describe(client.worksites, home.worksiteCode)),
    'HOME.DIVISION': sort('Division', (home) => describe(client.divisions, home.divisionCode)),
    'HOME.DEPARTMENT': sort('Department', (home) =>
      describe(client.departments, home.departmentCode),
    ),
    'CLOCK #': sort('Clock No.', (home) => home.clockNumber),
    'HOME.PROJECT': sort('Project No.', (home) => home.projectCode),
  };
}

/**
 * Earnings come first, then deductions, then taxes; the caller puts the check totals on whichever
 * line ends up first. Deductions of zero are dropped, while earnings and taxes of zero stay. Only
 * earnings have units and a rate, and a tax brings its description along on the voucher.
 */
function codeLines({ earnings, deductions, taxes }: Voucher, client: Client) {
  return [
    ...earnings.map(({ payCode, units, rate, amount }) => ({
      code: payCode,
      codeDescription: describe(client.payCodes, payCode),
      codeType: 'E',
      unit: amountText(units),
      unitRate: amountText(rate),
      amount: amountText(amount),
    })),
    ...deductions
      .filter(({ amount }) => amount)
      .map(({ deductionCode, amount }) => ({
        code: deductionCode,
        codeDescription: describe(client.deductionCodes, deductionCode),
        codeType: 'D',
        amount: amountText(amount),
      })),
    ...taxes.map(({ taxCode, description, amount }) => ({
      code: taxCode,
      codeDescription: description,
      codeType: 'T',
      amount: amountText(amount),
    })),
  ];
}

/**
 * Works for one check as well as for a group: each voucher is totalled by `payTotals`, then each
 * part is added up, so gross pays of 1200 and 800 give 2000.
 */
function totalsOf(vouchers: Voucher[]) {
  const totals = vouchers.map(payTotals);
  // The type ties the part names to what `payTotals` returns, so a part renamed there no longer
  // compiles here.
  const total = (part: keyof (typeof totals)[number]) =>
    amountText(sum(totals, (total) => total[part]));
  return {
    totalGrossPay: total('grossPay'),
    totalExpenses: total('expenses'),
    totalEarnings: total('earnings'),
    totalDeductions: total('deductions'),
    totalTaxes: total('taxes'),
    totalNetPay: total('netPay'),
  };
}
