/*
 * Checks how rows of totals are gathered into named shares, which are compared as one short text
 * of names and counts.
 */
import { categoryShares, statusShares, type Share } from './case-totals';

const read = (shares: Share[]) => shares.map(({ name, count }) => `${name} ${count}`).join(', ');

// `Closed` 1 and `Waiting For Client` 2 match no known status and make `Other` 3.
it.each([
  [{}, 'New 0, Open 0, Complete 0, In Progress 0, Other 0'],
  [{ PENDING: 2, Resolved: 3, new: 1 }, 'New 1, Open 2, Complete 3, In Progress 0, Other 0'],
  [
    { Closed: 1, 'In Progress': 4, 'Waiting For Client': 2 },
    'New 0, Open 0, Complete 0, In Progress 4, Other 3',
  ],
])('draws cases with the status %j as %s', (totals, shares) => {
  const rows = Object.entries(totals).map(([luStatus, total]) => ({ luStatus, total }));
  expect(read(statusShares(rows))).toBe(shares);
});

// Both spellings of Human Resources add up, 1 + 5 = 6, while `Benefits` 3 and `Portal` 6 make
// `Other` 9.
it.each([
  [{}, 'Human Resources 0, Other 0'],
  [
    {
      HumanResources: 1,
      'WSE Support': 2,
      Benefits: 3,
      Payroll: 4,
      'Human Resources': 5,
      Portal: 6,
    },
    'WSE Support 2, Payroll 4, Human Resources 6, Other 9',
  ],
])('draws cases of the category %j as %s', (totals, shares) => {
  const rows = Object.entries(totals).map(([crCategory, total]) => ({ crCategory, total }));
  expect(read(categoryShares(rows))).toBe(shares);
});
