/*
 * Compares whole files as text, from the mark at the start to the last line break, so that order,
 * quoting and empty cells are all covered.
 */
import type { ExportColumn, ExportRow } from './export-services';
import { timesheetCsv } from './timesheet-csv';

const column = (columnId: string, columnName: string, columnOrder: string) => ({
  columnId,
  columnName,
  columnOrder,
});

// In the first case 9 comes before 10, as the orders are compared as numbers, and Hours stays
// before Job because equal orders keep their sequence. A member without a column is left out, and
// a column without a value leaves an empty cell. In the second case a member with an empty name
// gets no column.
it.each<[string, ExportRow[], ExportColumn[], string]>([
  [
    'in the order of the columns',
    [{ hours: 8, name: 'Ann', extra: 'x', paid: true }],
    [
      column('hours', 'Hours', '10'),
      column('name', 'Name', '9'),
      column('job', 'Job', '10'),
      column('paid', 'Paid', '11'),
    ],
    'Name,Hours,Job,Paid\r\nAnn,8,,true\r\n',
  ],
  [
    'under the members of the rows when no columns are named',
    [
      { name: 'Ann', REG: 8 },
      { OT: 2.5, name: 'Bob', '': 'x' },
    ],
    [],
    'name,REG,OT\r\nAnn,8,\r\nBob,,2.5\r\n',
  ],
  [
    'with what would break a line in quotes',
    [{ name: 'Lee, "Ann"', note: 'a\nb', empty: null }],
    [],
    'name,note,empty\r\n"Lee, ""Ann""","a\nb",\r\n',
  ],
  [
    'with nothing that a spreadsheet would run, and numbers as they are',
    [{ name: '=HYPERLINK("x")', note: '@SUM(A1)', hours: '-8.00', more: -4 }],
    [],
    `name,note,hours,more\r\n"'=HYPERLINK(""x"")",'@SUM(A1),-8.00,-4\r\n`,
  ],
  ['as an empty line when there is nothing', [], [], '\r\n'],
])('writes a timesheet %s', (_, rows, columns, text) =>
  expect(timesheetCsv(rows, columns)).toBe(`\uFEFF${text}`),
);
