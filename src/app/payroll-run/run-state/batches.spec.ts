/*
 * Checks how back-office rows become batches, rosters and approval rows, and when a roster is past
 * due. The `row` helper builds a full reply row from three codes, so that each case shows just
 * what decides the grouping: batch, break and pay group. Expected ids follow from the position of
 * a row within its batch, which makes the order of the rows in a case part of the test.
 */
import { approvalBatchesFrom, type ApprovalReplyRow } from './approval-batches';
import {
  batchesFrom,
  isPastDue,
  withFormerIds,
  type OpenBatchRow,
  type PayrollBatch,
} from './batches';

type Codes = [batchNumber: string, breakCode: string, payGroup: string];

/**
 * An empty break code leaves the break's description empty too and `breakTypeBatch` false, as for
 * a batch without breaks. The status carries break and pay group, so a roster can be traced to its
 * row.
 */
function row([batchNumber, breakCode, payGroup]: Codes): OpenBatchRow {
  return {
    batchNumber,
    breakTypeValueCode: breakCode,
    breakTypeValueDescription: breakCode && `Site ${breakCode}`,
    payGroupCode: payGroup,
    payGroupDescription: `Group ${payGroup}`,
    payDate: '01/31/2027',
    payFrequency: 'Weekly',
    cutoffDate: '01/29/2027',
    cutoffTime: '17:00',
    breakTypeDescription: 'Location',
    breakTypeBatch: !!breakCode,
    payrollStatusDescription: `Status of ${breakCode}${payGroup}`,
    payrollStatusCode: 'TS.NEW',
    periodStartDate: '01/18/2027',
    periodEndDate: '01/24/2027',
    payrollType: 'REGULAR',
  };
}

describe('batchesFrom', () => {
  // Each expected roster lists batch, id, location, the single pay group's code and the codes of
  // several. With one pay group the id is "001" and the row's index. With several it is "00", the
  // index plus one and the index: B in the third case is the row at index 1, so "0021".
  it.each<[string, Codes[], unknown[]]>([
    [
      'one roster a break when there is one pay group',
      [
        ['7', 'A', '1'],
        ['7', 'B', '1'],
        ['7', 'C', '1'],
      ],
      [
        ['7', '0010', 'A - Site A', '1', []],
        ['7', '0011', 'B - Site B', '1', []],
        ['7', '0012', 'C - Site C', '1', []],
      ],
    ],
    [
      'one roster for several pay groups without a break',
      [
        ['7', '', '1'],
        ['7', '', '2'],
      ],
      [['7', '0010', '', '', ['1', '2']]],
    ],
    [
      'one roster a break with the pay groups of that break',
      [
        ['7', 'A', '1'],
        ['7', 'B', '1'],
        ['7', 'A', '2'],
      ],
      [
        ['7', '0010', 'A - Site A', '', ['1', '2']],
        ['7', '0021', 'B - Site B', '', ['1']],
      ],
    ],
    [
      'batches in the order in which they first appear, also when their rows are mixed',
      [
        ['9', '', '1'],
        ['7', 'A', '1'],
        ['9', '', '2'],
        ['7', 'B', '1'],
      ],
      [
        ['9', '0010', '', '', ['1', '2']],
        ['7', '0010', 'A - Site A', '1', []],
        ['7', '0011', 'B - Site B', '1', []],
      ],
    ],
  ])('gives %s', (_name, codes, expected) => {
    const rosters = batchesFrom(codes.map(row)).flatMap(({ rosters }) => rosters);
    expect(
      rosters.map((roster) => [
        roster.batchNumber,
        roster.id,
        roster.location,
        roster.payGroup.code,
        roster.multiplePayGroupCodes,
      ]),
    ).toEqual(expected);
  });

  it('leaves each roster its id when another one has been submitted, or comes back', () => {
    const listed = (...breaks: string[]) =>
      batchesFrom(breaks.map((code) => row(['7', code, '1'])));
    const ids = (batches: PayrollBatch[]) =>
      batches[0].rosters.map(({ id, breakTypeValueCode }) => [breakTypeValueCode, id]);
    // On its own the new list would number B "0010" and C "0011", the ids that A and B had before.
    // Matching by batch, break and pay group gives them back "0011" and "0012".
    const submitted = withFormerIds(listed('B', 'C'), listed('A', 'B', 'C'));
    expect(ids(submitted)).toEqual([
      ['B', '0011'],
      ['C', '0012'],
    ]);
    // A comes third in the new list and would get "0012", which C still holds, so "-1" is appended
    // until the id is free.
    const [, , [, id]] = ids(withFormerIds(listed('B', 'C', 'A'), submitted));
    expect(['0011', '0012']).not.toContain(id);
  });

  it('gives each roster its own day, status and employees', () => {
    const [{ rosters }] = batchesFrom([
      { ...row(['7', 'A', '1']), vendorImportedFlag: false },
      row(['7', 'B', '1']),
    ]);
    expect(rosters[0]).toMatchObject({
      checkDate: new Date(2027, 0, 31),
      status: 'Status of A1',
      vendorImportedFlag: false,
    });
    // A missing flag has to stay undefined and not turn into false, since the two mean different
    // things.
    expect(rosters[1].vendorImportedFlag).toBeUndefined();
    expect(rosters[0].employees).not.toBe(rosters[1].employees);
  });

  it('gives no batches without rows', () => {
    expect(batchesFrom(undefined)).toEqual([]);
  });
});

// `now` is 01/29/2027 at 17:00 local time. The first case has a cut-off a day ahead, so only its
// status can make it past due. In "17:01:00" the seconds are ignored.
it.each([
  ['its status says so', 'Past Due', '01/30/2027', '17:00', true],
  ['the cut-off was a minute ago', 'New', '01/29/2027', '16:59', true],
  ['the cut-off is in a minute', 'New', '01/29/2027', '17:01:00', false],
  ['there is no cut-off', 'New', '', '', false],
])('knows whether a roster is past due when %s', (_name, status, cutoffDate, cutoffTime, is) => {
  const now = new Date(2027, 0, 29, 17);
  expect(isPastDue({ status, cutoffDate, cutoffTime }, now)).toBe(is);
});

it('makes one row of an approval batch with several pay groups', () => {
  // The cast lets the rows leave out fields. All three share batch number 5, which is what merges
  // them.
  const reply = ['Weekly', 'Biweekly', 'Monthly'].map((payGroupDescription) => ({
    batchNumber: '5',
    payGroupDescription,
    status: 'Client approval complete',
    payDate: '12/18/2026',
  })) as ApprovalReplyRow[];
  expect(approvalBatchesFrom(reply)).toMatchObject([
    {
      payGroupName: 'Weekly , Biweekly , Monthly',
      status: 'Payroll Completed',
      payDate: new Date(2026, 11, 18),
    },
  ]);
});
