import { linkKind, type PortalCode } from './advertisement-record';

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
