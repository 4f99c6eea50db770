import { signal } from '@angular/core';
import type { LayoutPayCode } from '../../run-state/layout-pay-codes';
import { ColumnMapping } from './column-mapping';

const payCodes = [
  ['REG', 'Hours'],
  ['MIL', 'Units'],
  ['BON', 'Amount'],
  ['ODD', undefined],
].map(([ID, Category]) => ({ ID, Name: `${ID} pay`, disabled: false, Category }) as LayoutPayCode);

/** "HOURSPOS REG" is a field with its pay code. */
function mapping(...columns: string[]): ColumnMapping {
  const mapping = new ColumnMapping(columns.length, signal(payCodes));
  columns.forEach((column, index) => {
    const [field, payCode] = column.split(' ');
    mapping.chooseField(index, field);
    if (payCode) mapping.choosePayCode(index, payCode);
  });
  return mapping;
}

describe('ColumnMapping', () => {
  it.each<[string[], string]>([
    [
      ['EMPID', 'CODEPOS', 'HOURSPOS', 'VARPOS', 'Loc'],
      '1 EMPID, 2 CODEPOS, 3 HOURSPOS, 4 VARPOS, 5 Loc',
    ],
    [['SSN', 'HOURSPOS REG', 'AMOUNTPOS'], '1 SSN, 2 HOURSPOS REG, 3 AMOUNTPOS -'],
    [
      ['SSN', 'VARPOS REG', 'VARPOS MIL', 'VARPOS BON', 'VARPOS ODD'],
      '1 SSN, 2 HOURSPOS REG, 3 HOURSPOS MIL, 4 AMOUNTPOS BON, 5 AMOUNTPOS ODD',
    ],
    // The pay code of a column returns when no column names them any more, and isn't sent before.
    [['SSN', 'HOURSPOS REG', 'CODEPOS'], '1 SSN, 2 HOURSPOS, 3 CODEPOS'],
  ])('saves %j as %s', (columns, expected) => {
    const saved = mapping(...columns).layout();
    const entries = saved.map(({ position, selectedValue, payCode }) =>
      [position, selectedValue, ...(payCode === undefined ? [] : [payCode || '-'])].join(' '),
    );
    expect(entries.join(', ')).toBe(expected);
  });

  const uniqueIdentifier = 'Unique Identifier (SSN / Employee ID / Clock Number)';
  it.each<[string[], string | boolean]>([
    [['EMPID', ''], false],
    [['SSN', 'DATE', 'HOURSPOS', 'AMOUNTPOS'], false],
    [['SSN', 'DATE', 'HOURSPOS REG', 'AMOUNTPOS'], true],
    [['SSN', 'HOURSPOS'], false],
    [['EMPID', 'CODEPOS', 'HOURSPOS'], true],
    [['DATE', 'HOURSPOS REG'], `Please select either one ${uniqueIdentifier}`],
    [['SSN', 'CLOCKNO', 'HOURSPOS REG'], `Please select ONLY ONE ${uniqueIdentifier}`],
    [['SSN', 'CODEPOS'], 'Please select Hours/Units, Hours/Units/Amount or Amount/Rate'],
    [['SSN', 'CODEPOS', 'HOURSPOS', 'HOURSPOS'], 'Multiple Hours/Units columns are selected'],
    [['SSN', 'CODEPOS', 'AMOUNTPOS', 'AMOUNTPOS'], 'Multiple Amount/Rate columns are selected'],
    [['SSN', 'CODEPOS', 'VARPOS', 'VARPOS'], 'Multiple Hours/Units/Amount columns are selected'],
  ])('judges %j: %s', (columns, expected) => {
    const { isComplete, fault } = mapping(...columns);
    expect(isComplete() && (fault() ?? true)).toBe(expected);
  });

  it('offers what no other column holds', () => {
    const columns = mapping('EMPID', 'HOURSPOS REG', 'HOURSPOS', 'AMOUNTPOS', 'VARPOS');
    const free = (options: { value: string; disabled?: boolean }[]) =>
      options.filter(({ disabled }) => !disabled).map(({ value }) => value);
    expect(free(columns.fieldOptions(0))).toContain('EMPID');
    expect(free(columns.fieldOptions(1))).not.toContain('EMPID');
    expect([2, 3, 4].map((index) => free(columns.payCodeOptions(index)))).toEqual([
      ['MIL'],
      ['REG', 'MIL', 'BON', 'ODD'],
      ['MIL', 'BON', 'ODD'],
    ]);
    columns.chooseField(0, 'SKIP');
    columns.chooseField(1, 'DATE');
    expect(free(columns.fieldOptions(2))).toContain('EMPID');
    expect(free(columns.payCodeOptions(4))).toContain('REG');
  });
});
