/*
 * Runs sampleTable over a table of texts and compares columns and rows in one go. In the expected
 * rows null stands for an empty field and [] for an empty line.
 */
import { sampleTable } from './sample-table';

describe('sampleTable', () => {
  // Of the four entries only the first, the label, goes into the test's name through %s.
  it.each<[string, string, string[], (string | null)[][]]>([
    [
      'lines of either end, and the empty one after the last',
      'Emp ID,Hours,Date\r\n123,8,01/02/2024\n124,7,01/03/2024\n',
      ['EmpID', 'Hours', 'Date'],
      [['123', '8', '01/02/2024'], ['124', '7', '01/03/2024'], []],
    ],
    ['columns without a name', ',No.,\na,b,c', ['Column0', 'No', 'Column2'], [['a', 'b', 'c']]],
    [
      'quoted fields, and empty ones',
      '"Last, First",Note\n"Lee, Ann" , \n"""x"" y",',
      ['"Last,First"', 'Note'],
      [
        ['Lee, Ann', null],
        ['""x"" y', null],
      ],
    ],
    [
      'headings of two lines, and a stray mark',
      'Emp ID,"Regular\r\nHours","Over\n""time"""\r\n"12,8,4\r\n"13",7,"a\nb"',
      ['EmpID', '"RegularHours"', '"Over""time"""'],
      [
        ['"12', '8', '4'],
        ['13', '7', 'a b'],
      ],
    ],
  ])('reads %s', (_, text, columns, rows) => {
    // Columns and rows are compared together, so a field too many at a line's end fails as well.
    expect(sampleTable(text)).toEqual({ columns, rows });
  });
});
