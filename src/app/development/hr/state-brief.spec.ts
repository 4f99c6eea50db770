import { stateBriefAddress } from './state-brief';

it.each([
  ['North Carolina', 'NC', 'NORTHCAROLINAStateBrief.pdf'],
  ['Ohio', 'OH', 'OHIO_StateBrief.pdf'],
  ['District of Columbia', 'DC', 'DCStateBrief.pdf'],
  ['Rhode Island', 'RI', 'RHODEISLAND_StateBrief.pdf'],
])('finds the brief of %s', (State, ClientLocationStateCode, file) => {
  expect(stateBriefAddress({ State, ClientLocationStateCode })).toContain(`/statebriefs/${file}`);
});
