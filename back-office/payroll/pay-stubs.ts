import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { employeeOf, fullName } from '../employees/find.ts';
import { payTotals, workOf, type Voucher } from '../ledger/batch.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import { amountText, cents, sum } from '../ledger/money.ts';
import { linesBy, type Payment } from '../ledger/payments.ts';
import { registersOf, timeOffBalances } from '../ledger/time-off.ts';
import { bankAccountTypes, filingStatuses } from '../lookups/codes.ts';
import type { Client } from '../model.ts';
import { envelope, plain, Refusal, type Call, type Operations } from '../operation.ts';
import { pdf } from '../pdf.ts';
import { payCodeRule } from './pay-codes.ts';

interface Named {
  employeeId: string;
  clientId?: string;
}

/** One operation, three questions: the flag that is set tells which one is asked. */
const stubs = envelope<
  Named & {
    payStubYears?: true;
    payStubInfo?: true;
    payStubDetail?: true;
    year?: string;
    voucherNumber?: string;
  }
>((call) => {
  const { input, world } = call;
  const client = world.client(employeeOf(call).clientId);
  if (input.payStubYears) {
    return { payStubYears: yearsOf(payments(call)).map((year) => ({ year })) };
  }
  if (input.payStubInfo) {
    const ofYear = payments(call).filter(({ batch }) => batch.payDate.endsWith(input.year ?? ''));
    return { payStubInfo: ofYear.reverse().map(payStubInfo) };
  }
  const { batch, voucher } = payment(call, input.voucherNumber);
  const [worksite] = client.worksites;
  return {
    payStubDetail: voucher.earnings.map((line) => {
      const work = workOf(voucher, line);
      return {
        chargeDate: line.chargeDate ?? batch.periodEnd,
        payCodeDesc: describe(client.payCodes, line.payCode),
        hoursUnits: line.units.toFixed(2),
        hoursWorked: line.hoursWorked.toFixed(2),
        payRate: line.rate.toFixed(4),
        payAmount: line.amount.toFixed(2),
        shift: describe(client.shifts, work.shiftCode),
        job: describe(client.jobs, work.jobCode),
        department: describe(client.departments, work.departmentCode),
        division: describe(client.divisions, work.divisionCode),
        location: describe(client.worksites, work.worksiteCode),
        project: describe(client.projects, work.projectCode),
      };
    }),
    clientDetail: [
      {
        clientName: client.dbaName,
        clientAddress1: worksite.address1,
        clientAddress2: worksite.address2,
        clientCity: worksite.city,
        clientState: worksite.stateCode,
        clientZipCode: worksite.zip,
        clientTeamPhone: '(602) 555-0152',
      },
    ],
  };
});

export const payStubOperations: Operations = {
  employeeReportsPayStubs: stubs,
  compensationEEPayStubData: stubs,

  employeeReportsPayStubSummary: envelope<Named & { voucherNumber: string }>((call) => {
    const employee = employeeOf(call);
    const client = call.world.client(employee.clientId);
    const { batch, voucher } = payment(call, call.input.voucherNumber);
    const year = readDay(batch.payDate).getFullYear();
    const soFar = payments(call).filter(
      (other) => readDay(other.batch.payDate) <= readDay(batch.payDate),
    );
    const ofYear = soFar.filter((other) => other.batch.payDate.endsWith(String(year)));
    const totals = payTotals(voucher);
    /** Sums lines of the year under what they have in common. */
    const yearToDate = <Line>(lines: (voucher: Voucher) => Line[], name: (line: Line) => string) =>
      linesBy(ofYear, lines, name);
    return {
      stubHeader: [
        {
          clientName: client.dbaName,
          payStubAvailable: true,
          showYtd: true,
          showHoursWorked: true,
        },
      ],
      stubDetails: [
        {
          checkNumber: voucher.checkNumber ?? voucher.voucherNumber,
          payDate: batch.payDate,
          periodStart: batch.periodStart,
          periodEnd: batch.periodEnd,
          earningsTotal: totals.grossPay.toFixed(2),
          deductionsTotal: totals.deductions.toFixed(2),
          taxesTotal: totals.taxes.toFixed(2),
          netPay: totals.netPay.toFixed(2),
          showErContributions: true,
          showPto: true,
          showYtdEarnings: true,
          showYtdDeductions: true,
          showYtdTaxes: true,
          showYtdErContributions: true,
        },
      ],
      stubDirectDeposit: directDeposit(voucher, totals.netPay),
      stubTaxWithholding: [
        {
          taxAuthority: 'Federal',
          additionalAmount: '',
          withholdingStatus: describe(filingStatuses, employee.tax.federal.filingStatusCode),
          allowances: String(employee.tax.federal.exemptions),
        },
        ...employee.tax.states.map((state) => ({
          taxAuthority: state.stateCode,
          additionalAmount: '',
          withholdingStatus: describe(filingStatuses, state.filingStatusCode),
          allowances: String(state.allowance),
        })),
      ],
      stubEarnings: voucher.earnings.map((line) => ({
        earningDescription: describe(client.payCodes, line.payCode),
        earningRate: line.rate.toFixed(4),
        earningHours: payCodeRule(line.payCode).isHourly ? line.units.toFixed(2) : '',
        earningHoursWorked: line.hoursWorked.toFixed(2),
        earningAmount: line.amount.toFixed(2),
        earningJobDescription: describe(client.jobs, workOf(voucher, line).jobCode),
      })),
      stubDeductions: voucher.deductions.map((line) => ({
        deductionDescription: describe(client.deductionCodes, line.deductionCode),
        deductionAmount: line.amount.toFixed(2),
      })),
      stubTaxes: voucher.taxes.map((line) => ({
        taxDescription: line.description,
        taxAmount: line.amount.toFixed(2),
      })),
      stubEmployerContributions: contributions(voucher, client).map((line) => ({
        erDescription: line.description,
        erAmount: line.amount.toFixed(2),
      })),
      stubPaidTimeOff: timeOffBalances(
        soFar,
        readDay(batch.periodEnd).getFullYear(),
        registersOf(call.world, employee, readDay(batch.payDate)),
      ).map((plan) => ({
        ptoDescription: plan.description,
        ptoCarryOver: plan.carryOver.toFixed(2),
        ptoAccrued: plan.accrued.toFixed(2),
        ptoUsed: plan.used.toFixed(2),
        ptoAvailable: plan.available.toFixed(2),
      })),
      stubYtdEarnings: yearToDate(
        ({ earnings }) => earnings,
        ({ payCode }) => describe(client.payCodes, payCode),
      ).map(([description, lines]) => ({
        ytdEarningDescription: description,
        ytdEarningHours: sum(lines, ({ units }) => units).toFixed(2),
        ytdEarningHoursWorked: sum(lines, ({ hoursWorked }) => hoursWorked).toFixed(2),
        ytdEarningAmount: sum(lines, ({ amount }) => amount).toFixed(2),
      })),
      stubYtdDeductions: yearToDate(
        ({ deductions }) => deductions,
        ({ deductionCode }) => describe(client.deductionCodes, deductionCode),
      ).map(([description, lines]) => ({
        ytdDeductionDescription: description,
        ytdDeductionAmount: sum(lines, ({ amount }) => amount).toFixed(2),
      })),
      stubYtdTaxes: yearToDate(
        ({ taxes }) => taxes,
        ({ description }) => description,
      ).map(([description, lines]) => ({
        ytdTaxDescription: description,
        ytdTaxAmount: sum(lines, ({ amount }) => amount).toFixed(2),
      })),
      stubYtdEmployerContributions: yearToDate(
        (voucher) => contributions(voucher, client),
        ({ description }) => description,
      ).map(([description, lines]) => ({
        ytdErDescription: description,
        ytdErAmount: sum(lines, ({ amount }) => amount).toFixed(2),
      })),
    };
  }),

  getElectronicPayStubPDF: plain<Named & { voucherNumber: string }>(async (call) => {
    const { batch, voucher } = payment(call, call.input.voucherNumber);
    const { grossPay, deductions, taxes, netPay } = payTotals(voucher);
    return {
      response: await pdf([
        `Pay Statement ${voucher.voucherNumber}`,
        fullName(voucher.employee),
        `Pay Date: ${batch.payDate}`,
        `Gross Pay: $${amountText(grossPay)}`,
        `Deductions: $${amountText(deductions)}`,
        `Taxes: $${amountText(taxes)}`,
        `Net Pay: $${amountText(netPay)}`,
      ]),
    };
  }),
};

/** Latest first. */
export function yearsOf(payments: Payment[]): string[] {
  return [...new Set(payments.map(({ batch }) => batch.payDate.slice(6)))].reverse();
}

export function payStubInfo({ batch, voucher }: Payment) {
  return {
    checkNumber: voucher.checkNumber ?? voucher.voucherNumber,
    payDate: batch.payDate,
    netPay: payTotals(voucher).netPay.toFixed(2),
    voucherNumber: voucher.voucherNumber,
  };
}

/** Everything that the employee of the call was paid, oldest first. */
function payments(call: Call<Named>): Payment[] {
  return paymentsTo(call.world, employeeOf(call));
}

function payment(call: Call<Named>, voucherNumber: string | undefined): Payment {
  const found = payments(call).find(({ voucher }) => voucher.voucherNumber === voucherNumber);
  if (!found) throw new Refusal('We could not find this pay stub.');
  return found;
}

function contributions({ employerTaxes, deductions }: Voucher, client: Client) {
  return [
    ...employerTaxes.map(({ description, amount }) => ({ description, amount })),
    ...deductions
      .filter(({ employerAmount }) => employerAmount)
      .map(({ deductionCode, employerAmount }) => ({
        description: describe(client.deductionCodes, deductionCode),
        amount: employerAmount,
      })),
  ];
}

/**
 * Where the net pay went, in the order of the deposit lines; what was left came as a check. Nothing is
 * told of who got it all as a check.
 */
function directDeposit({ checkNumber, deposits }: Voucher, netPay: number) {
  if (checkNumber || !deposits.length) return [];
  let left = netPay;
  const lines = deposits.map(
    ({ accountNumber, bankAccountTypeCode, depositMethodCode, depositAmount }) => {
      const wanted = {
        F: Number(depositAmount),
        P: (netPay * Number(depositAmount)) / 100,
        B: left,
      }[depositMethodCode];
      const amount = cents(Math.min(left, wanted ?? 0));
      left = cents(left - amount);
      return {
        depositType: describe(bankAccountTypes, bankAccountTypeCode),
        depositAccount: `XXXX${accountNumber.slice(-4)}`,
        depositAmount: amount.toFixed(2),
      };
    },
  );
  return left
    ? [...lines, { depositType: 'Check', depositAccount: '', depositAmount: left.toFixed(2) }]
    : lines;
}
