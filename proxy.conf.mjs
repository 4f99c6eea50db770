/**
 * Forwards these paths of the development server to one back office, local unless BACK_OFFICE_URL
 * is set.
 */
const target = process.env.BACK_OFFICE_URL ?? 'http://localhost:4300';

export default Object.fromEntries(
  [
    '/settings.js',
    '/KALDUVO',
    '/SVServices',
    '/RESTfulWebServices',
    '/webAuth',
    '/SVMS',
    '/partner',
  ].map((path) => [path, { target }]),
);
