/*
 * Checks both ways of breaking a name, with the separators and spaces left at the end.
 */
import { wrapData } from './wrap-data';

it('breaks names for report cells', () => {
  expect(wrapData('Ana Maria Lopez', 2, '\n')).toBe('Ana Maria\nLopez ');
  expect(wrapData('Ana Maria', 1, '<br/>')).toBe('Ana<br/>Maria<br/>');
});
