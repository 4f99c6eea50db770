import type { Sparse } from '../../core/back-office/filled';
import { readMoney } from '../../core/money/money';
import type { ScreenColumn } from '../../reporting/report-screen/report';

/** In the order of the table; a newline starts another heading line. */
export const savingsCaptions = {
  employeeId: 'Employee\nID',
  employeeName: 'Employee\nName',
  baseEarnings: 'Qualified\nEarnings',
  eePreTaxContribution: 'Pre-Tax\nContribution',
  eeCatchUpContribution: 'Pre-Tax\nCatchup',
  eeRothContribution: 'ROTH\nContribution',
  eeRothCatchUpContribution: 'ROTH\nCatchup',
  eePostTaxContribution: 'Post-Tax\nContribution',
  ee401kLoanPayments: '401(k) Loan\nPayments',
  er401kMatch: 'Employer\nElective\nMatch',
  erNonElectiveMatch: 'Employer\nNon-Elective\nContribution',
  erSafeHarborMatch: 'Employer\nSafe Harbor\nMatch',
  erSafeHarborNonElectiveContribution: 'Employer\nSafe Harbor\nNon-Elective\nContribution',
};

type SavingsField = keyof typeof savingsCaptions;

/** What an employee and the employer put into the 401(k) plan in a year; amounts are texts. */
export type SavingsSummary = Record<SavingsField, string>;

type SavingsRow = Sparse<Record<SavingsField, string | number>>;

export function savingsRow({
  employeeId,
  employeeName,
  ...amounts
}: Sparse<SavingsSummary>): SavingsRow {
  const numbers = Object.entries(amounts).map(([name, text]) => [name, readMoney(text)]);
  return { employeeId, employeeName, ...Object.fromEntries(numbers) };
}

/**
 * The columns, captioned in the language of the portal. Whether the employer's match is told, the
 * client decides.
 */
export function savingsColumns(
  showsMatch: boolean,
  captions: typeof savingsCaptions = savingsCaptions,
): ScreenColumn<SavingsRow>[] {
  const fields = Object.entries(captions) as [SavingsField, string][];
  return fields.map(([dataKey, caption]) => ({
    // Printed headings end on the same line; a spreadsheet has only the blanks between the words.
    title:
      '\n'.repeat(Math.max(0, 4 - caption.split('\n').length)) + caption.replaceAll('\n', ' \n'),
    grid: { caption },
    dataKey,
    ...(!/^employee/.test(dataKey) && { valueType: 'amount' }),
    hideColumn: !showsMatch && /^(er401kMatch|erNonElectiveMatch)$/.test(dataKey),
  }));
}
