import { cellText, sortValue } from './cell-text';
import { GridColumn, captionOf } from './column';

interface Cell {
  held: unknown;
}

describe('cell texts', () => {
  it.each<[Partial<GridColumn<Cell>>, unknown, string]>([
    [{ format: 'currency' }, 1234.5, '$1,234.50'],
    [{ format: 'currency', decimals: 4 }, '18.3125', '$18.3125'],
    [{ format: 'currency' }, '-0.00', '$0.00'],
    [{ format: 'currency' }, 'per hour', 'per hour'],
    [{ format: 'currency' }, '', ''],
    [{ format: 'fixedPoint' }, '$1,250', '1,250.00'],
    [{ format: 'percent', decimals: 0 }, 0.13, '13%'],
    [{ format: 'date' }, '2026-03-07T00:00:00Z', '03/07/2026'],
    [{ format: 'date' }, '3/7/2026', '03/07/2026'],
    [{ edit: 'number', decimals: 4 }, 1250.12345, '1,250.1235'],
    [{ edit: 'number' }, 0, '0'],
    [{}, '007', '007'],
    [{}, null, ''],
  ])('%o shows %o as "%s"', (column, held, text) => {
    expect(cellText({ field: 'held', ...column } as GridColumn<Cell>, { held })).toBe(text);
  });

  it('orders amounts by size and dates by day', () => {
    const value = (held: unknown, format?: 'date') =>
      sortValue<Cell>({ field: 'held', format }, { held });
    expect(value('$1,000.00')).toBeGreaterThan(value('99') as number);
    expect(value('01/02/2026', 'date')! > value('12/31/2025', 'date')!).toBe(true);
  });

  it.each([
    ['lastHire', 'Last Hire'],
    ['clientID', 'Client ID'],
    ['ssn', 'Ssn'],
    ['sort1', 'Sort 1'],
  ])('makes a caption of %s', (field, caption) => expect(captionOf(field)).toBe(caption));
});
