/*
 * Checks which decisions may be sent, what is sent for them, and how a stored note is turned back
 * into lines. In the table, a pattern as outcome stands for a fault and an object for the decision
 * that goes out.
 */
import { decisionOn, faultOf, linesOfNote } from './decision';
import type { ApprovalBatch } from './payroll-approval-service';

/**
 * Has just the fields that decisionOn reads, hence the cast.
 */
const batch = { batchNumber: '7', recordChecksum: 'abc' } as ApprovalBatch;
const known = { batchNumber: '7', recordChecksum: 'abc' };

it.each<[string, boolean | null, string, object | RegExp]>([
  ['approves', true, '', { ...known, approvePayroll: true }],
  [
    'denies in two lines',
    false,
    'Ask Sara (50% < $5),\r\nor Tom',
    { ...known, approvePayroll: false, denyComment: 'Ask Sara (50% < $5),<br>or Tom' },
  ],
  ['has not chosen', null, 'Looks good', /^Please choose first/],
  ['gives blanks', false, '  ', { ...known, approvePayroll: false, denyComment: '  ' }],
  ['denies without a word', false, '', /^A note is mandatory/],
  ['writes a semicolon', false, 'No; wait', /^Invalid character/],
  ['writes an accent', false, 'Señor', /^Invalid character/],
])('who %s', (_, approves, note, outcome) => {
  // Two blanks count as a note and go out unchanged, while an empty text is refused.
  const fault = faultOf(approves, note);
  if (outcome instanceof RegExp) expect(fault).toMatch(outcome);
  else {
    expect(fault).toBeUndefined();
    expect(decisionOn(batch, approves!, note)).toEqual(outcome);
  }
});

it('shows what was written as text, in its lines', () => {
  // A single "<" is text and stays; "<br>" and "<BR/>" both end a line.
  expect(linesOfNote('a < b<br>c<BR/>d')).toBe('a < b\nc\nd');
});
