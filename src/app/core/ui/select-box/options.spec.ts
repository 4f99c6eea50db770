import { toldApart } from './options';

it('leaves alone what has no name or code of its own, and an entry that comes twice', () => {
  const record = { id: 1 };
  const options = [
    { value: '', text: 'All' },
    { value: 'ALL', text: 'All' },
    { value: 'A', text: '' },
    { value: 'B', text: '' },
    { value: record, text: 'Ann' },
    { value: { id: 2 }, text: 'Ann' },
    { value: 'REG', text: 'Regular' },
    { value: 'REG', text: 'Regular' },
  ];
  expect(toldApart<(typeof options)[number]>(options)).toEqual(options);
});

it('tells people of the same name apart', () => {
  const people = ['Wendy Brandt', 'Ann Reed', 'Wendy Brandt'];
  const options = toldApart(people.map((text, index) => ({ value: `E${index}`, text })));
  expect(options.map(({ text }) => text)).toEqual([
    'Wendy Brandt (E0)',
    'Ann Reed',
    'Wendy Brandt (E2)',
  ]);
});
