/** What a reading of the general ledger brings: its record with all lists of codes, or one of the lists. */
export const requestTypes = {
  all: 'ALL',
  accountingSystems: 'ACCOUNTING.SYSTEMS',
  earnings: 'EARNINGS',
  deductions: 'DEDUCTIONS',
  taxes: 'TAXES',
  otherBilling: 'OTHER.BILLING',
} as const;

export type RequestType = (typeof requestTypes)[keyof typeof requestTypes];
