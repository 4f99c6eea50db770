/*
 * Tests three helpers for signed-out users and time limits: the e-mail pattern, the password
 * conditions and the text of a countdown.
 */
import { countdownText } from '../../core/dates/countdown-text';
import { emailPattern } from '../../core/ui/field/email-pattern';
import { checkPasswordConditions } from './password-conditions';

it.each([
  ['ann.o-neil@mail.example.com', true],
  ['ann@example.co', true],
  ['ann@example', false],
  ['ann@example.c', false],
  ['ann lee@example.com', false],
])('tells whether %s is an e-mail address', (text, expected) => {
  expect(emailPattern.test(text)).toBe(expected);
});

// Both "_" and "é" count as special characters. The last two rows have 16 and 17 characters,
// either side of the upper limit.
it.each([
  ['', ''],
  ['Abcdefg1_', 'oneUpperLower oneNumber oneSpecial minMaxLength'],
  ['Abcdefg1h', 'oneUpperLower oneNumber minMaxLength'],
  ['abcdefg1!', 'oneNumber oneSpecial minMaxLength'],
  ['Abcde1!', 'oneUpperLower oneNumber oneSpecial'],
  ['Abcdefghijklm1!é', 'oneUpperLower oneNumber oneSpecial minMaxLength'],
  ['Abcdefghijklmn1!é', 'oneUpperLower oneNumber oneSpecial'],
])('names the rules that the password "%s" meets', (password, met) => {
  // The names come in the order in which the function returns them, so the expected text must keep
  // that order.
  const conditions = Object.entries(checkPasswordConditions(password));
  expect(conditions.flatMap(([rule, holds]) => (holds ? [rule] : [])).join(' ')).toBe(met);
});

// Part of a second is dropped, and so are the minutes when there are none.
it.each([
  [90_000, '1 minutes 30 second(s). '],
  [59_999, '59 second(s). '],
])('writes %i ms as "%s"', (ms, text) => expect(countdownText(ms)).toBe(text));
