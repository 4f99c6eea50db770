export interface Share {
  name: string;
  colour: string;
  count: number;
}

const statuses = [
  { name: 'New', status: 'new', colour: '#9D006B' },
  { name: 'Open', status: 'pending', colour: '#1a52ce' },
  { name: 'Complete', status: 'resolved', colour: '#33bf96' },
  { name: 'In Progress', status: 'in progress', colour: '#cacdd3' },
  { name: 'Other', status: undefined, colour: '#f5cc84' },
];

/** How many cases are how far. */
export function statusShares(rows: { luStatus: string; total: number }[]): Share[] {
  const nameOf = (status: string) =>
    statuses.find((known) => known.status === status.toLowerCase())?.name ?? 'Other';
  return statuses.map(({ name, colour }) => ({
    name,
    colour,
    count: total(rows.filter(({ luStatus }) => nameOf(luStatus) === name)),
  }));
}

const colours = ['#9D006B', '#1a52ce', '#33bf96', '#cacdd3'];
const people = ['Human Resources', 'HumanResources'];

/** What the cases are about: payroll and staff support when there are any, then all else. */
export function categoryShares(rows: { crCategory: string; total: number }[]): Share[] {
  const own = rows.filter(({ crCategory }) => ['Payroll', 'WSE Support'].includes(crCategory));
  const others = rows.filter((row) => !own.includes(row));
  const isPeople = ({ crCategory }: { crCategory: string }) => people.includes(crCategory);
  return [
    ...own.map(({ crCategory, total }) => ({ name: crCategory, count: Number(total) })),
    { name: 'Human Resources', count: total(others.filter(isPeople)) },
    { name: 'Other', count: total(others.filter((row) => !isPeople(row))) },
  ].map((share, index) => ({ ...share, colour: colours[index] }));
}

function total(rows: { total: number }[]): number {
  return rows.reduce((sum, { total }) => sum + Number(total), 0);
}
