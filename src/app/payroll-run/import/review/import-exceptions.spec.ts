/*
 * Checks how lines of an import become exceptions: which correction each gets, how lines with the
 * same code are joined, and in what order codes and types come. Codes of the client are judged by
 * errorType, lines of employees by errorMessage.
 */
import type { ImportExceptionLine } from '../import-replies';
import { byType, clientCodeExceptions, employeeExceptions } from './import-exceptions';

/**
 * The given fields come last and replace the defaults. The cast allows a test to name only what it
 * needs.
 */
const line = (fields: Partial<ImportExceptionLine>) =>
  ({ priority: '1', importValue: '', errorMessage: '', ...fields }) as ImportExceptionLine;

describe('exceptions of an import', () => {
  it.each([
    ['Location', 'locationCodes'],
    ['Department', 'departmentCodes'],
    ['Division', 'divisionCodes'],
    ['Job Code', 'jobCodes'],
    ['Project', 'projectCodes'],
    ['PROJECT PHASE', 'text'],
    ['Shift', 'shiftCodes'],
    // What the file says has no say in it.
    ['PAY CODE', 'payCodes'],
    ['Union', 'otherCodes'],
  ])('corrects a %s by %s', (errorType, fix) => {
    // The value names a shift in every case, so a fix that looked at it would fail for the other
    // types.
    expect(clientCodeExceptions([line({ errorType, importValue: 'SHIFT1' })])[0].fix).toBe(fix);
  });

  it.each([
    ['Clock # Not Found', 'employees'],
    ['Department Required', 'departmentCodes'],
    ['Pay Code Missing', 'payCodes'],
    ['Invalid Date', 'dates'],
    ['Invalid Hours Worked', 'number'],
    ['Invalid Hours', undefined],
  ])('corrects an employee’s "%s" by %s', (errorMessage, fix) => {
    // 'Invalid Hours Worked' takes a number, while 'Invalid Hours' alone has no correction.
    expect(employeeExceptions([line({ errorMessage })])[0].fix).toBe(fix);
  });

  it('orders codes by priority, then by name without regard to case', () => {
    const codes = [
      ['2', 'Shift', 'A'],
      ['1', 'Project', 'b'],
      ['1', 'PROJECT', 'C'],
      ['1', 'Project', 'A'],
      ['2', 'Shift', 'A'],
    ].map(([priority, errorType, importValue]) => line({ priority, errorType, importValue }));
    // The two lines of shift A become one exception with two lines. An order by case would put
    // 'PROJECT - C' before both 'Project' keys; here it comes after A and b, and the keys keep
    // their spelling.
    expect(clientCodeExceptions(codes).map(({ key, lines }) => [key, lines.length])).toEqual([
      ['Project - A', 1],
      ['Project - b', 1],
      ['PROJECT - C', 1],
      ['Shift - A', 2],
    ]);
  });

  it('lists employees under their types', () => {
    const lines = [
      ['2', 'Hours', '1'],
      ['1', 'Pay', '2'],
      ['2', 'Hours', '3'],
      ['1', 'Date', '4'],
    ].map(([priority, errorType, lineNumber]) => line({ priority, errorType, lineNumber }));
    expect(
      byType(employeeExceptions(lines)).map(([type, exceptions]) => [
        type,
        exceptions.map(({ lines: [{ lineNumber }] }) => lineNumber).join(),
      ]),
    ).toEqual([
      ['Date', '4'],
      ['Pay', '2'],
      ['Hours', '1,3'],
    ]);
  });
});
