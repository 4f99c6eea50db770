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

it.each([
  ['once when it was changed at both', ['Ann 55', 'Bob 40'], ['Ann 60', 'Bob 40']],
  ['beside another that has taken its place', ['Cy 5', 'Bob 40'], ['Cy 5', 'Bob 40', 'Ann 60']],
  ['beside one that moved up and was changed', ['Bob 45'], ['Bob 45', 'Ann 60']],
])('keeps a row %s', (_, stored, merged) => {
  const owners = (...texts: string[]) =>
    texts.map((text) => ({ name: text.split(' ')[0], percent: text.split(' ')[1] }));
  const read = owners('Ann 50', 'Bob 40');
  const versions = { read, entered: owners('Ann 60', 'Bob 40'), stored: owners(...stored) };
  expect(merge(versions, [])).toEqual(owners(...merged));
});

it('merges each row by itself where there are always the same', () => {
  const versions = {
    read: rows('A', 'B', 'C'),
    entered: rows('A2', 'B', 'C2'),
    stored: rows('A', 'B1', 'C1'),
  };
  expect(merge(versions, rows('', '', ''))).toEqual(rows('A2', 'B1', 'C2'));
});
