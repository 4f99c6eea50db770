/*
 * Checks the markup made from statement marks, and the order of an offer's cells, by plain
 * function calls.
 */
import { offerCells, statementHtml } from './statement-text';

// The first text has five marks, so the last one opens a tag that stays open.
it.each([
  ['**a** b **c** **d', '<strong>a</strong> b <strong>c</strong> <strong>d'],
  ['one\\rtwo', 'one<br/>two'],
  [
    '#### Benefit Enrollment Terms and Conditions\\rFor print only.\\r**1.** I agree.',
    '<strong>1.</strong> I agree.',
  ],
  [undefined, ''],
])('shows %j as %j', (text, html) => expect(statementHtml(text)).toBe(html));

it('puts the cells of an offer in the order of their names', () => {
  const offer = { data2: ['b', 'c'], header1: 'Plan', data1: 'a', data10: 'x' };
  expect(offerCells(offer, 'header')).toEqual(['Plan']);
  expect(offerCells(offer, 'data')).toEqual(['a', 'x', 'b<br/>c']);
});
