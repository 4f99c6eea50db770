/*
 * Deals letters into two columns, moves one and compares the resulting reading order. For example,
 * moving B in ABCD below C makes the left column too long, so B returns below D: ADCB.
 */
import { inColumns, inOrder, moved, type Place } from './card-columns';

const at = (column: number, index: number): Place => ({ column, index });

describe('the columns of a dashboard', () => {
  it.each([
    ['ABCDE', at(0, 0), at(0, 2), 'CBEDA'],
    ['ABCD', at(1, 0), at(0, 2), 'ADCB'],
    ['ABCD', at(1, 0), at(0, 0), 'BDAC'],
    ['ABCDE', at(0, 1), at(1, 0), 'ACEBD'],
    ['ABCD', at(0, 0), at(1, 2), 'CBAD'],
  ])('%s with a card moved from %j to %j reads %s', (cards, from, to, order) => {
    expect(inOrder(moved(inColumns([...cards]), from, to)).join('')).toBe(order);
  });
});
