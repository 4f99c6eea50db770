import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { fullName } from '../employees/find.ts';
import { billing, type Voucher } from '../ledger/batch.ts';
import { amountText, sum } from '../ledger/money.ts';
import { byPlace, paymentsBetween, paymentsOf, type Payment } from '../ledger/payments.ts';
import { payMethods } from '../lookups/codes.ts';
import type { Client, Code } from '../model.ts';
import type { Call, Operations } from '../operation.ts';
import { batchesToReport, batchToReport } from '../payroll/runs.ts';
import { byName } from './payroll.ts';
import { report } from './report.ts';
import { withTotals, type Layout, type SortFields } from './subtotals.ts';

interface Options extends SortFields {
  dateStart?: string;
  dateEnd?: string;
  reportType: 'detail' | 'summary';
  /** Leaves out the administration fee. */
  suppressMiscBilling: boolean;
}

/** Payrolls, grouped and totalled as the client's books need it. */
export const allocationReports: Operations = {
  clientReportsCheckJournal: report<SortFields & { batchNumber: string }>(
    'checkJournal',
    (call) => {
      const { input, client } = call;
      const sorts = sortsBy(client, (name) => name.toUpperCase());
      const chosen = [1, 2, 3, 4, 5, 6].flatMap(
        (level) => sorts[input[`sort${level}`] ?? ''] ?? [],
      );
      return withTotals(paymentsIn(call, input), input, {
        sorts,
        line: (payment) =>
          record(
            [
              fullName(payment.voucher.employee),
              `Check ${payment.voucher.voucherNumber}`,
              ...chosen.map(({ name, of }) => `${name}: ${of(payment)}`),
            ],
            linesOf(payment.voucher, client),
          ),
        totals: (caption, group) => totals(caption, group, client),
      });
    },
  ),

  clientReportsPayrollAllocation: report<Options & { batch?: string }>(
    'payrollAllocation',
    (call) => {
      const { input, client } = call;
      const payments = paymentsIn(call, { ...input, batchNumber: input.batch });
      return withTotals(payments.flatMap(byPlace), input, {
        sorts: sortsBy(client, (name) => name),
        line:
          input.reportType === 'summary'
            ? undefined
            : ({ batch, voucher }) =>
                record(
                  [fullName(voucher.employee), batch.payDate],
                  linesOf(voucher, client, !input.suppressMiscBilling),
                ),
        totals: (caption, group) => totals(caption, group, client, !input.suppressMiscBilling),
      });
    },
  ),

  clientReportsClientAllocation: clientEnvelope<
    Options & { batchNumber?: string; columnHeaderFormat: string; allocationFormat: string }
  >((call) => {
    const { input, client } = call;
    const sorts = sortsBy(client, (name) => name.toUpperCase());
    const amounts = amountColumns(input, client);
    const rows = withTotals(paymentsIn(call, input).flatMap(byPlace), input, {
      sorts,
      line:
        input.reportType === 'summary'
          ? undefined
          : (payment) => ({
              ...Object.fromEntries(
                Object.values(sorts).map(({ name, of }) => [columnId(name), of(payment)]),
              ),
              EmployeeName: fullName(payment.voucher.employee),
              CheckNumber: payment.voucher.voucherNumber,
              PayDate: payment.batch.payDate,
              ...amountsOf([payment], amounts),
            }),
      totals: (caption, group) => ({ EmployeeName: caption, ...amountsOf(group, amounts) }),
    });
    if (!rows.length) return { responseInfo: 'No records found.' };
    const texts = [
      ...Object.values(sorts).map(({ name }) => ({ id: columnId(name), description: name })),
      { id: 'EmployeeName', description: 'Employee Name' },
      { id: 'CheckNumber', description: 'Check Number' },
      { id: 'PayDate', description: 'Pay Date' },
    ];
    const heading = { C: 'code', D: 'description' }[input.columnHeaderFormat];
    return {
      clientAllocationReport: rows,
      columnNameList: [
        ...texts.map(({ id, description }) => ({
          columnId: id,
          columnName: description,
          columnFormat: id === 'PayDate' ? 'Date' : 'Text',
        })),
        ...amounts.map(({ id, code, description }) => ({
          columnId: id,
          columnName: heading === 'code' ? code : heading ? description : `${code} ${description}`,
          columnFormat: id === 'Hours' ? 'Decimal' : 'Dollars',
        })),
      ].map((column, index) => ({ ...column, columnOrder: String(index + 1) })),
    };
  }),
};

/** The pays of a batch, or of all days from one to another. */
function paymentsIn(
  call: Call<unknown>,
  {
    batchNumber,
    dateStart = '',
    dateEnd = '',
  }: Partial<Record<'batchNumber' | 'dateStart' | 'dateEnd', string>>,
): Payment[] {
  const payments = batchNumber
    ? paymentsOf([batchToReport(call, batchNumber)])
    : paymentsBetween(batchesToReport(call), dateStart, dateEnd);
  return payments.sort((a, b) => byName(a.voucher.employee, b.voucher.employee));
}

/** Each call has its own way to write the names. */
function sortsBy(client: Client, nameOf: (name: string) => string): Layout<Payment>['sorts'] {
  const fields: Record<string, (voucher: Voucher) => string> = {
    Division: ({ employment }) => describe(client.divisions, employment.divisionCode),
    Department: ({ employment }) => describe(client.departments, employment.departmentCode),
    Location: ({ employment }) => describe(client.worksites, employment.worksiteCode),
    Project: ({ employment }) => describe(client.projects, employment.projectCode),
    'Pay method': ({ compensation }) => describe(payMethods, compensation.payMethodCode),
    'Job code': ({ employment }) => employment.jobCode,
    Shift: ({ employment }) => describe(client.shifts, employment.shiftCode),
  };
  return Object.fromEntries(
    Object.entries(fields).map(([name, of]) => [
      nameOf(name),
      { name, of: ({ voucher }: Payment) => of(voucher) },
    ]),
  );
}

interface Line {
  text: string;
  amount: number;
  units?: number;
  rate?: number;
}

type Lines = Record<'pay' | 'deductions' | 'contributions', Line[]>;

/** What an employee earned, what was taken from it, and what the employer paid besides. */
function linesOf(voucher: Voucher, client: Client, hasFees = false): Lines {
  const deduction = (code: string) => describe(client.deductionCodes, code);
  return {
    pay: voucher.earnings.map(({ payCode, units, rate, amount }) => ({
      text: describe(client.payCodes, payCode),
      units,
      rate,
      amount,
    })),
    deductions: [
      ...voucher.deductions.map(({ deductionCode, amount }) => ({
        text: deduction(deductionCode),
        amount,
      })),
      ...voucher.taxes.map(({ description, amount }) => ({ text: description, amount })),
    ].filter(({ amount }) => amount),
    contributions: [
      ...voucher.deductions.map(({ deductionCode, employerAmount }) => ({
        text: deduction(deductionCode),
        amount: employerAmount,
      })),
      ...voucher.employerTaxes.map(({ description, amount }) => ({ text: description, amount })),
      ...(hasFees ? [{ text: 'Administration Fee', amount: voucher.administrationFee }] : []),
    ].filter(({ amount }) => amount),
  };
}

function totals(caption: string, group: Payment[], client: Client, hasFees?: boolean) {
  const all = group.map(({ voucher }) => linesOf(voucher, client, hasFees));
  const added = (part: keyof Lines): Line[] => {
    const lines = all.flatMap((lines) => lines[part]);
    return [
      ...[...Map.groupBy(lines, ({ text }) => text)].map(([text, same]) => ({
        text,
        units: part === 'pay' ? sum(same, ({ units = 0 }) => units) : undefined,
        amount: sum(same, ({ amount }) => amount),
      })),
      { text: 'Total', amount: sum(lines, ({ amount }) => amount) },
    ];
  };
  return record([caption], {
    pay: added('pay'),
    deductions: added('deductions'),
    contributions: added('contributions'),
  });
}

function record(captions: string[], { pay, deductions, contributions }: Lines) {
  return {
    sortByDetail: captions.map((sortBy) => ({ sortBy })),
    payDetail: pay.map(({ text, units, rate, amount }) => ({
      payDescription: text,
      payHours: units === undefined ? '' : amountText(units),
      payRate: rate === undefined ? '' : amountText(rate),
      payAmount: amountText(amount),
    })),
    deductionDetail: deductions.map(({ text, amount }) => ({
      deductionDescription: text,
      deductionAmount: amountText(amount),
    })),
    contributionDetail: contributions.map(({ text, amount }) => ({
      contributionDescription: text,
      contributionAmount: amountText(amount),
    })),
  };
}

/** "Pay method" has the column PayMethod. */
function columnId(name: string): string {
  return name.replace(/ (.)/, (_, letter) => letter.toUpperCase());
}

interface AmountColumn extends Code {
  id: string;
  of: (voucher: Voucher) => number;
}

export const allocationFormats = ['STANDARD', 'BY CODE'];

/** One format sums up what the invoice bills, the other has a column for each code. */
function amountColumns(
  {
    allocationFormat,
    suppressMiscBilling,
  }: Pick<Options, 'suppressMiscBilling'> & { allocationFormat: string },
  { payCodes, deductionCodes }: Client,
): AmountColumn[] {
  const column = (
    id: string,
    code: string,
    description: string,
    of: AmountColumn['of'],
  ): AmountColumn => ({ id, code, description, of });
  const fee = (voucher: Voucher) => (suppressMiscBilling ? 0 : voucher.administrationFee);
  const gross = column(
    'GrossPay',
    'GROSS',
    'Gross Pay',
    (voucher) => billing(voucher).grossPayroll,
  );
  const benefits = column('Benefits', 'BEN', 'Benefits', (voucher) => billing(voucher).netBenefits);
  return [
    column('Hours', 'HRS', 'Hours', ({ earnings }) => sum(earnings, (line) => line.hoursWorked)),
    ...(allocationFormat === 'BY CODE'
      ? [
          ...payCodes.map(({ code, description }) =>
            column(`Pay_${code}`, code, description, ({ earnings }) =>
              sum(earnings, ({ payCode, amount }) => (payCode === code ? amount : 0)),
            ),
          ),
          gross,
          ...deductionCodes.map(({ code, description }) =>
            column(`Ded_${code}`, code, description, ({ deductions }) =>
              sum(deductions, (line) => (line.deductionCode === code ? line.employerAmount : 0)),
            ),
          ),
        ]
      : [gross, benefits]),
    column('Credits', 'CRED', 'Deductions Credited', (voucher) => billing(voucher).deductions),
    column('Taxes', 'TAX', 'Employer Taxes', (voucher) => billing(voucher).comTaxes),
    column('WorkersComp', 'WC', "Workers' Compensation", ({ workersComp }) => workersComp.amount),
    ...(suppressMiscBilling ? [] : [column('AdminFee', 'ADMIN', 'Administration Fee', fee)]),
    column('TotalCost', 'TOTAL', 'Total Cost', (voucher) => {
      const { totalInvoice, administrationFee } = billing(voucher);
      return totalInvoice - administrationFee + fee(voucher);
    }),
  ];
}

function amountsOf(group: Payment[], columns: AmountColumn[]): Record<string, string> {
  return Object.fromEntries(
    columns.map(({ id, of }) => [id, amountText(sum(group, ({ voucher }) => of(voucher)))]),
  );
}
