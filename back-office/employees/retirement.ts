import { payTotals, type Deduction } from '../ledger/batch.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import { envelope, type Operations } from '../operation.ts';
import { employeeOf, fullName } from './find.ts';

export const retirementOperations: Operations = {
  /** One row, or none for who saved nothing in that year. */
  clientEmployee401KSummary: envelope<{ employeeId: string; clientId: string; year: string }>(
    (call) => {
      const { year } = call.input;
      const employee = employeeOf(call);
      const vouchers = paymentsTo(call.world, employee, Number(year))
        .filter(({ batch }) => batch.payDate.endsWith(year))
        .map(({ voucher }) => voucher);
      const saved = vouchers
        .flatMap(({ deductions }) => deductions)
        .filter(({ deductionCode }) => deductionCode === '401K');
      const total = (amount: (line: Deduction) => number) => amountText(sum(saved, amount));
      const row = {
        employeeId: employee.employeeId,
        employeeName: fullName(employee),
        baseEarnings: amountText(sum(vouchers, (voucher) => payTotals(voucher).earnings)),
        eePreTaxContribution: total(({ amount }) => amount),
        eeCatchUpContribution: '0.00',
        eeRothContribution: '0.00',
        eeRothCatchUpContribution: '0.00',
        eePostTaxContribution: '0.00',
        ee401kLoanPayments: '0.00',
        er401kMatch: total(({ employerAmount }) => employerAmount),
        erNonElectiveMatch: '0.00',
        erSafeHarborMatch: '0.00',
        erSafeHarborNonElectiveContribution: '0.00',
      };
      return { employee401kSummary: saved.length ? [row] : [] };
    },
  ),
};
