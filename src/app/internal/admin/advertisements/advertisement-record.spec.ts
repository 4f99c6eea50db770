/*
 * Checks what an advertisement may link to, which depends on its portal, and which pictures it
 * takes, which depends on their type alone.
 */
import { checkPicture, linkKind, type PortalCode } from './advertisement-record';

it.each<[string, PortalCode, ReturnType<typeof linkKind>]>([
  ['', 'C', 'none'],
  ['/client/benefits', 'C', 'own'],
  ['/client/benefits', 'E', 'wrong'],
  ['/employee/time-off', 'E', 'own'],
  ['https://telvaro.example', 'E', 'outside'],
  ['http://telvaro.example', 'C', 'wrong'],
  ['javascript:alert(1)', 'C', 'wrong'],
])('the link "%s" in portal %s: %s', (url, portal, kind) => {
  expect(linkKind(url, portal)).toBe(kind);
});

// Names and sizes vary to show that they don't count: two million bytes pass, while "logo.png"
// without a type is refused.
it.each([
  ['Año nuevo #2', 'image/png', 2_000_000, 1],
  ['logo.jpg', 'image/jpeg', 1, 1],
  ['logo.svg', 'image/svg+xml', 1, 0],
  ['logo.png', '', 1, 0],
])('the picture "%s" of the type "%s" and %d bytes is taken: %d', (name, type, size, taken) => {
  const picture = new File([new Uint8Array(size)], name, { type });
  expect(checkPicture([picture]).accepted).toHaveLength(taken);
});
