/*
 * Checks how rows of the back office become claims, which statuses count as open, and how claims
 * are sorted. The claims are made by readClaim from one full row with a few changes, so reading is
 * tested along with the rest.
 */
import type { CompClaim } from '../hr-resources-service';
import { isStatusOpen, readClaim, sorted, type ClaimOrder } from './claim';

const row: CompClaim = {
  FirstName: 'Ana',
  LastName: 'Walsh',
  z_EmployeeOccupation: 'PACKER',
  SystemClaimNumber: '1',
  luClaimStatus: 'Open',
  datereported: '2021-03-07T00:00:00',
  DateUpdated: '2021-10-20T00:00:00',
  luClaimType: 'Lost Time',
  z_luClaimSubStatus: '',
  injuryaccidentdetails: '',
};
const claim = (changes: Partial<CompClaim>) => readClaim({ ...row, ...changes }, 'Bluebird');

// The whole status must match, in whatever case: 'Reopened' and 'Open - Pending' merely contain
// the word. The cast lets a null through, which the type forbids.
it.each([
  ['Open', true],
  ['REOPEN', true],
  ['reOpen', true],
  ['Reopened', false],
  ['Open - Pending', false],
  ['Closed', false],
  [null as unknown as string, false],
])('a claim with the status %s is open: %s', (luClaimStatus, isOpen) => {
  expect(isStatusOpen(claim({ luClaimStatus }))).toBe(isOpen);
});

it('writes days without leading zeros', () => {
  expect(claim({})).toMatchObject({ injury: '3/7/2021', updated: '10/20/2021' });
});

it.each<[ClaimOrder | undefined, string]>([
  [undefined, '1234'],
  ['Name', '3124'],
  ['Status', '2413'],
  ['Type', '2134'],
  ['InjuryDate', '3142'],
  ['UpdatedDate', '1234'],
])('sorts claims by %s', (order, claims) => {
  // Numbered 1 to 4 in list order, so that a result reads as a string of digits. By injury date,
  // 3/7/2021, 9/30/2021, 10/1/2021 and 1/2/2022 give 3142; compared as text, 1/2/2022 would come
  // first. All share one updated date and so stay at 1234.
  const rows = [
    { luClaimStatus: 'Open', datereported: '2021-09-30' },
    { luClaimStatus: 'Reopen', datereported: '2022-01-02', luClaimType: 'Dispute' },
    { luClaimStatus: 'Closed', datereported: '2021-03-07', FirstName: 'Abe' },
    { luClaimStatus: 'Reopen', datereported: '2021-10-01', FirstName: 'ana' },
  ].map((changes, index) => claim({ ...changes, SystemClaimNumber: String(index + 1) }));
  expect(
    sorted(rows, order)
      .map(({ claim }) => claim)
      .join(''),
  ).toBe(claims);
});
