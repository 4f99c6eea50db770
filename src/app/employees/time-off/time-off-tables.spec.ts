/*
 * Checks how tablesOf groups the same four rows by description and by type, and how it names the
 * tables.
 */
import { tablesOf } from './time-off-tables';

it('prints a table for each description, and for each type that has none', () => {
  const rows = [
    { ptoType: 'VAC', ptoDescription: 'Vacation' },
    { ptoType: 'VAC2', ptoDescription: 'Vacation' },
    { ptoType: 'SICK', ptoDescription: null },
    { ptoType: 'JURY' },
  ];
  const tables = tablesOf(rows, 'ptoDescription', []);
  expect(tables.map(({ name, rows }) => [name, rows.length])).toEqual([
    ['Vacation', 2],
    ['SICK', 1],
    ['JURY', 1],
  ]);
  // By type the two vacations stay apart, and their equal names get the type added.
  const shown = tablesOf(rows, 'ptoType', []);
  expect(shown.map(({ name }) => name)).toEqual([
    'Vacation (VAC)',
    'Vacation (VAC2)',
    'SICK',
    'JURY',
  ]);
});
