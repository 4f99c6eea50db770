import { shortText } from './hr-compliance';

it.each([
  ['a'.repeat(59), 'a'.repeat(59)],
  ['a'.repeat(60), `${'a'.repeat(60)}...`],
  [`Pay &amp; leave<br title="${'x'.repeat(60)}">`, 'Pay & leave...'],
])('shortens the law alert %s', (markup, text) => expect(shortText(markup)).toBe(text));
