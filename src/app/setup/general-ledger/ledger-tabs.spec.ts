/*
 * Checks how `ledgerTabs` turns a reply into lines and codes, and a line back into what a change
 * sends. All cases read one constant reply, and no request is made.
 */
import { ledgerTabs, type LedgerRead } from './ledger-tabs';

/**
 * Holds the edge cases: two earnings of the same name, deductions with a DEFAULT of their own, no
 * taxes at all, a fee without description, and just two of the lists of codes.
 */
const reply: LedgerRead = {
  companyGeneralLedgerCodes: [
    {
      recordChecksum: 'c1',
      accountingSystemDescription: 'Generic',
      companyOffsetAccount: 'EEDP.CASH',
      earningCodeFormats: [
        { earningCode: 'BON', earningCodeDescription: 'Bonus', earningCodeFormat: '61' },
        { earningCode: 'BONS', earningCodeDescription: 'Bonus', earningCodeFormat: '62' },
      ],
      deductionCodeFormats: [
        { deductionCode: 'DEFAULT', deductionCodeDescription: 'Others', deductionCodeFormat: '23' },
      ],
      taxCodeFormats: [],
      otherBillingCodeFormats: [
        { otherBillingCode: 'FEE', otherBillingCodeDescription: '', otherBillingCodeFormat: '69' },
      ],
    },
  ],
  availableAccountingSystems: [
    { accountingSystemCode: 'GE', accountingSystemDescription: 'Generic' },
  ],
  availableBillingCodes: [{ billingCode: 'FEE', billingCodeDescription: '' }],
};

describe('the lines of the general ledger', () => {
  // Each row has a tab's name, its lines as "name: format", and the change for its first line.
  it.each([
    [
      'Accounting System Details',
      ['Generic: EEDP.CASH'],
      { ID: 0, accountingSystemCode: 'GE', companyOffsetAccount: 'EEDP.CASH' },
    ],
    [
      'Earning Account Format',
      ['Bonus (BON): 61', 'Bonus (BONS): 62', 'DEFAULT: '],
      { earningCodeFormats: [{ ID: 0, earningCode: 'BON', earningCodeFormat: '61' }] },
    ],
    [
      'Deduction Account Format',
      ['Others: 23'],
      { deductionCodeFormats: [{ ID: 0, deductionCode: 'DEFAULT', deductionCodeFormat: '23' }] },
    ],
    [
      'Tax Account Format',
      ['DEFAULT: '],
      { taxCodeFormats: [{ ID: 0, taxCode: 'DEFAULT', taxCodeFormat: '' }] },
    ],
    [
      'Other Billing Account Format',
      ['FEE: 69', 'DEFAULT: '],
      {
        otherBillingCodeFormats: [{ ID: 0, otherBillingCode: 'FEE', otherBillingCodeFormat: '69' }],
      },
    ],
  ])('of "%s" go back with the code they came with', (name, shown, change) => {
    const tab = ledgerTabs.find((tab) => tab.name === name)!;
    const lines = tab.lines(reply);
    // The two lines named Bonus are told apart by their codes, and DEFAULT comes last where the
    // reply has none.
    expect(lines.map(({ name, format }) => `${name}: ${format}`)).toEqual(shown);
    // The first tax line is the added DEFAULT, hence the empty format.
    expect(tab.change(lines[0], 0)).toEqual(change);
  });

  it('offer the codes that the reply brings, by name or else by code', () => {
    // Undefined, unlike an empty list, makes the dialog read the codes separately.
    expect(ledgerTabs.map(({ codes }) => codes(reply))).toEqual([
      [{ code: 'GE', name: 'Generic' }],
      undefined,
      undefined,
      undefined,
      [{ code: 'FEE', name: 'FEE' }],
    ]);
  });
});
