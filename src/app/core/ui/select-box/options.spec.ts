import { toldApart } from './options';

it('tells people of the same name apart', () => {
  const people = ['Wendy Brandt', 'Ann Reed', 'Wendy Brandt'];
  const options = toldApart(people.map((text, index) => ({ value: `E${index}`, text })));
  expect(options.map(({ text }) => text)).toEqual([
    'Wendy Brandt (E0)',
    'Ann Reed',
    'Wendy Brandt (E2)',
  ]);
});
