/*
 * Turns check journal records, whose lists stand side by side, into flat table lines, and
 * describes the columns for them. separatedRows walks the lists and hands over one entry of each
 * together with the whole record. The columns are typed by what checkLines returns, so a field
 * renamed there no longer compiles here until its dataKey follows.
 */
import type { Sparse } from '../core/back-office/filled';
import { readMoney } from '../core/money/money';
import type { ScreenColumn } from '../reporting/report-screen/report';
import { separatedRows } from '../reporting/separated-rows';

/** A check, a subtotal or the grand total: lists that stand side by side. Amounts are texts. */
export interface CheckRecord {
  sortByDetail: { sortBy: string }[];
  /**
   * The hours go to the table as the text that came, while the rate and the amount pass through
   * readMoney first.
   */
  payDetail: Record<'payDescription' | 'payHours' | 'payRate' | 'payAmount', string>[];
  deductionDetail: Record<'deductionDescription' | 'deductionAmount', string>[];
  contributionDetail: Record<'contributionDescription' | 'contributionAmount', string>[];
}

type CheckLine = ReturnType<typeof checkLines>[number];

/**
 * A list may have no entry for a line, and then its cells stay undefined: with two pays and one
 * deduction, the second line has a pay but no deduction. The searched text joins the sort texts of
 * the whole record, so "A" and "B" give "A\nB" on both lines.
 */
export function checkLines(records: readonly Sparse<CheckRecord>[] | undefined) {
  return separatedRows(
    records,
    (
      {
        sortByDetail: sort,
        payDetail: pay,
        deductionDetail: deduction,
        contributionDetail: contribution,
      },
      { sortByDetail },
    ) => ({
      // Whose check it is stands in its first lines only.
      searched: (sortByDetail ?? []).map((sort) => sort?.sortBy).join('\n'),
      sortByCriteria: sort?.sortBy,
      payDesc: pay?.payDescription,
      payHoursUnit: pay?.payHours,
      payRate: readMoney(pay?.payRate),
      payAmount: readMoney(pay?.payAmount),
      deductionDesc: deduction?.deductionDescription,
      deductionAmount: readMoney(deduction?.deductionAmount),
      contributionDesc: contribution?.contributionDescription,
      contributionAmount: readMoney(contribution?.contributionAmount),
    }),
  );
}

/**
 * A hidden column stays in the list and is merely flagged. Called with 'payRate' and 'payAmount',
 * this still returns nine columns, two of them with hideColumn true; called with nothing, it hides
 * none.
 */
export function checkColumns(...hidden: (keyof CheckLine)[]): ScreenColumn<CheckLine>[] {
  const columns: ScreenColumn<CheckLine>[] = [
    {
      title: 'Sort-By Criteria',
      dataKey: 'sortByCriteria',
      grid: { pinned: true, searchBy: ({ searched }) => searched },
    },
    { title: 'Pay Description', dataKey: 'payDesc' },
    { title: 'Hours / Units', dataKey: 'payHoursUnit', valueType: 'align', dataType: 'number' },
    { title: 'PAY RATE', dataKey: 'payRate', valueType: 'rate', grid: { caption: 'Pay Rate' } },
    { title: 'Amount', dataKey: 'payAmount', valueType: 'amount' },
    { title: 'Deduction Description', dataKey: 'deductionDesc' },
    { title: 'Deduction Amount', dataKey: 'deductionAmount', valueType: 'amount' },
    { title: 'Contribution Description', dataKey: 'contributionDesc' },
    { title: 'Contribution Amount', dataKey: 'contributionAmount', valueType: 'amount' },
  ];
  return columns.map((column) => ({ ...column, hideColumn: hidden.includes(column.dataKey) }));
}
