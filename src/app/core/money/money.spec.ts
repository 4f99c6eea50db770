import { formatMoney, plainMoney, readMoney } from './money';

it.each([
  ['$1,234.50', 1234.5],
  [' 12 ', 12],
  ['.5', 0.5],
  ['-$3.00', -3],
  ['$-3.00', -3],
  ['($1,200.25)', -1200.25],
  [0, 0],
  ['1,234,567', 1234567],
  ['40,5', null],
  ['0,125', null],
  ['12345,678', null],
  ['8$5', null],
  ['1001,1002', null],
  ['12 13', null],
  ['99999999999999999999999', null],
  ['12 hours', null],
  ['1.2.3', null],
  ['(12', null],
  ['12)', null],
  ['', null],
  [null, null],
])('reads %s as %s', (text, amount) => {
  expect(readMoney(text)).toBe(amount);
});

it.each([
  [1234.5, '1234.50'],
  [45.125, '45.125'],
  [0, '0.00'],
  [null, ''],
])('sends %s as "%s"', (amount, text) => expect(plainMoney(amount)).toBe(text));

it('writes dollars with two or four decimals', () => {
  expect(formatMoney(1234.5)).toBe('$1,234.50');
  expect(formatMoney(-0.1234, 4)).toBe('-$0.1234');
  expect(formatMoney(-0.001)).toBe('$0.00');
  expect(formatMoney('1,250.0000')).toBe('$1,250.00');
  expect(formatMoney(null)).toBe('');
});
