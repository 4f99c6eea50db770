/*
 * Turns rows of totals into a short list of coloured shares, by status or by category. Rows that
 * fit none of the known names are added up under `Other`, so no row is left out.
 */
import { readMoney } from '../../core/money/money';
import { isSameText } from '../../core/ui/text/texts';

export interface Share {
  name: string;
  colour: string;
  count: number;
}

export interface StatusTotal {
  luStatus: string;
  total: number | string;
}

export interface CategoryTotal {
  crCategory: string;
  total: number | string;
}

export const noStatusTotal: StatusTotal = { luStatus: '', total: 0 };
export const noCategoryTotal: CategoryTotal = { crCategory: '', total: 0 };

/**
 * This is also the order of the shares, and all five appear even with a count of 0. `Other` has no
 * status to match and takes what the rest leave over.
 */
const statuses = [
  { name: 'New', status: 'new', colour: '#9D006B' },
  { name: 'Open', status: 'pending', colour: '#1a52ce' },
  { name: 'Complete', status: 'resolved', colour: '#33bf96' },
  { name: 'In Progress', status: 'in progress', colour: '#cacdd3' },
  { name: 'Other', status: undefined, colour: '#f5cc84' },
];

/** How many cases are how far. */
export function statusShares(rows: readonly StatusTotal[]): Share[] {
  // Capitals don't matter: `PENDING` counts as `Open`.
  const nameOf = (status: string) =>
    statuses.find((known) => known.status && isSameText(known.status, status))?.name ?? 'Other';
  return statuses.map(({ name, colour }) => ({
    name,
    colour,
    count: total(rows.filter(({ luStatus }) => nameOf(luStatus) === name)),
  }));
}

/**
 * Given out by position, so Human Resources gets the first colour when no row of `own` stands
 * before it. Four are enough as long as `Payroll` and `WSE Support` come in one row each at most.
 */
const colours = ['#9D006B', '#1a52ce', '#33bf96', '#cacdd3'];
const people = ['Human Resources', 'HumanResources'];

/** What the cases are about: payroll and staff support when there are any, then all else. */
export function categoryShares(rows: readonly CategoryTotal[]): Share[] {
  // Compared exactly, unlike the statuses, and kept in the order of the rows.
  const own = rows.filter(({ crCategory }) => ['Payroll', 'WSE Support'].includes(crCategory));
  const others = rows.filter((row) => !own.includes(row));
  const isPeople = ({ crCategory }: CategoryTotal) => people.includes(crCategory);
  return [
    ...own.map((row) => ({ name: row.crCategory, count: total([row]) })),
    { name: 'Human Resources', count: total(others.filter(isPeople)) },
    { name: 'Other', count: total(others.filter((row) => !isPeople(row))) },
  ].map((share, index) => ({ ...share, colour: colours[index] }));
}

function total(rows: readonly { total: number | string }[]): number {
  // A total for which `readMoney` gives no number counts as 0.
  return rows.reduce((sum, { total }) => sum + (readMoney(total) ?? 0), 0);
}
