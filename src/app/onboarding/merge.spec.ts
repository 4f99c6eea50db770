import { merge } from './merge';

const rows = (...names: string[]) => names.map((name) => ({ name }));

it.each([
  ['a row added at each', rows('A', 'B'), rows('A', 'C'), rows('A', 'B', 'C')],
  ['a row removed here, and one added there', rows('A', 'B'), rows(), rows('B')],
  ['a row changed here, and one added there', rows('A', 'C'), rows('A2'), rows('C', 'A2')],
  ['the same row added at both', rows('A', 'B'), rows('A', 'B'), rows('A', 'B')],
  ['nothing changed here', rows('B'), rows('A'), rows('B')],
])('merges a list with %s', (_, stored, entered, merged) => {
  expect(merge({ read: rows('A'), entered, stored }, [])).toEqual(merged);
});

it('merges each row by itself where there are always the same', () => {
  const versions = {
    read: rows('A', 'B', 'C'),
    entered: rows('A2', 'B', 'C2'),
    stored: rows('A', 'B1', 'C1'),
  };
  expect(merge(versions, rows('', '', ''))).toEqual(rows('A2', 'B1', 'C2'));
});
