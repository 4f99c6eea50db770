/*
 * Checks separatedRows with uneven lists, a null and a record without lists: the shorter list is
 * filled up with empty texts, the null adds no row, and the empty record still gets its grey row.
 */
import { separatedRows } from './separated-rows';

interface Check {
  pays?: { code: string }[];
  taxes?: { tax: string }[];
}

it('lays the lists of a record side by side and closes it with a grey row', () => {
  const checks: (Check | null)[] = [
    { pays: [{ code: 'REG' }], taxes: [{ tax: 'FIT' }, { tax: 'SIT' }] },
    null,
    {},
  ];
  expect(
    separatedRows(checks, ({ pays, taxes }) => ({ pay: pays?.code ?? '', tax: taxes?.tax ?? '' })),
  ).toEqual([
    { pay: 'REG', tax: 'FIT', rowBackgroupColor: 'WHITE' },
    { pay: '', tax: 'SIT', rowBackgroupColor: 'WHITE' },
    { pay: '', tax: '', rowBackgroupColor: 'GREY' },
    { pay: '', tax: '', rowBackgroupColor: 'GREY' },
  ]);
});
