import { encodeContent, checkTimesheetFiles, readTimesheetFile } from './timesheet-file';

const decoded = (base64: string) =>
  Array.from(atob(base64), (character) => character.charCodeAt(0));

describe('timesheet files', () => {
  it.each([
    ['hours.CSV', true],
    ['hours.csv.xlsx', true],
    ['template.xlsm', true],
    ['notes.pdf', false],
    ['hours.xlsx.zip', false],
    ['hours', false],
  ])('are known by their last ending: %s', (name, expected) => {
    expect(checkTimesheetFiles([new File(['x'], name)]).accepted.length === 1).toBe(expected);
  });

  it('are refused without content', () => {
    const { accepted, refusal } = checkTimesheetFiles([new File([], 'hours.csv')]);
    expect([accepted, refusal]).toEqual([[], expect.stringContaining('empty: hours.csv')]);
  });

  it('send a workbook as its own bytes, and text in as few as it needs', async () => {
    const bytes = Uint8Array.from({ length: 256 }, (_, byte) => byte);
    const renamed = Uint8Array.of(0x50, 0x4b, 3, 4, ...bytes);
    for (const [file, name] of [
      [bytes, 'hours.csv.xlsx'],
      [renamed, 'hours.csv'],
    ] as const) {
      const workbook = await readTimesheetFile(new File([file], name));
      expect(decoded(encodeContent(workbook))).toEqual([...file]);
    }
    const windows = Uint8Array.of(0x5a, 0x6f, 0xeb);
    const unicode = Uint8Array.of(0xff, 0xfe, 0x5a, 0, 0x6f, 0, 0xeb, 0);
    const otherOrder = Uint8Array.of(0xfe, 0xff, 0, 0x5a, 0, 0x6f, 0, 0xeb);
    for (const [written, name] of [
      ['Zoë', 'hours.txt'],
      [windows, 'hours.txt'],
      [unicode, 'hours.txt'],
      [otherOrder, 'hours.txt'],
      [unicode, 'report.xls'],
    ] as const) {
      const text = await readTimesheetFile(new File([written], name));
      expect(decoded(encodeContent(text))).toEqual([0x5a, 0x6f, 0xeb]);
    }
    expect(decoded(encodeContent('Жë'))).toEqual([0xd0, 0x96, 0xc3, 0xab]);
  });
});
