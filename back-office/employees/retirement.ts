import { payTotals, type Voucher } from '../ledger/batch.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import { contributions, retirementLoanCode } from '../ledger/retirement.ts';
import type { Employee } from '../model.ts';
import { envelope, type Operations } from '../operation.ts';
import type { World } from '../world.ts';
import { employeeOf, fullName } from './find.ts';

export const retirementOperations: Operations = {
  clientEmployee401KSummary: envelope<{ employeeId: string; clientId: string; year: string }>(
    (call) => ({
      employee401kSummary: savedIn(call.world, employeeOf(call), call.input.year),
    }),
  ),
};

export function savedIn(world: World, employee: Employee, year: string): object[] {
  const vouchers = paymentsTo(world, employee, Number(year))
    .filter(({ batch }) => batch.payDate.endsWith(year))
    .map(({ voucher }) => voucher);
  return savedBy(employee, vouchers);
}

/** One row, or none for who saved nothing. */
export function savedBy(employee: Employee, vouchers: Voucher[]): object[] {
  const codes: string[] = [retirementLoanCode, ...contributions.map(({ code }) => code)];
  const saved = vouchers
    .flatMap(({ deductions }) => deductions)
    .filter(({ deductionCode }) => codes.includes(deductionCode));
  if (!saved.length) return [];
  const total = (code: string) =>
    amountText(sum(saved, (line) => (line.deductionCode === code ? line.amount : 0)));
  return [
    {
      employeeId: employee.employeeId,
      employeeName: fullName(employee),
      baseEarnings: amountText(sum(vouchers, (voucher) => payTotals(voucher).earnings)),
      eePreTaxContribution: total('401K'),
      eeCatchUpContribution: total('401C'),
      eeRothContribution: total('ROTH'),
      eeRothCatchUpContribution: total('ROTC'),
      eePostTaxContribution: total('401P'),
      ee401kLoanPayments: total(retirementLoanCode),
      er401kMatch: amountText(sum(saved, ({ employerAmount }) => employerAmount)),
      erNonElectiveMatch: '0.00',
      erSafeHarborMatch: '0.00',
      erSafeHarborNonElectiveContribution: '0.00',
    },
  ];
}
