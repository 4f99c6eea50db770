import { newRecord, type Envelope } from '../../core/back-office/back-office';
import type { Sparse } from '../../core/back-office/filled';
import type { BodyOf } from '../../core/back-office/reply';
import type { PageTab } from '../../core/page/tab-bar';
import { toldApart } from '../../core/ui/select-box/options';
import { requestTypes, type RequestType } from './request-types';

type Entry = Record<string, string>;

interface LedgerRecord {
  recordChecksum: string;
  accountingSystemDescription: string;
  companyOffsetAccount: string;
  [formats: `${string}Formats`]: Entry[];
}

export interface LedgerReply {
  /** One record, or none while the company has no general ledger. */
  companyGeneralLedgerCodes: LedgerRecord[];
  [codes: `available${string}`]: Entry[];
}

export type LedgerRead = BodyOf<Envelope<LedgerReply>>;

interface LedgerCode {
  code: string;
  name: string;
}

/** Which account a code goes to; of the accounting system, the company's offset account. */
export interface LedgerLine extends LedgerCode {
  format: string;
}

export interface LedgerTab extends PageTab {
  codeLabel: string;
  formatLabel: string;
  requestType: RequestType;
  /** Absent when the reply doesn't bring them. */
  codes: (reply: LedgerRead) => LedgerCode[] | undefined;
  lines: (reply: LedgerRead) => LedgerLine[];
  /** What a change sends of a line. The back office knows it by its place. */
  change: (line: Pick<LedgerLine, 'code' | 'format'>, ID: number) => object;
}

/** Stands for all codes without a line of their own. */
export const defaultCode = 'DEFAULT';

export const accountingSystem: LedgerTab = {
  name: 'Accounting System Details',
  route: 'accountingSystem',
  codeLabel: 'Accounting System',
  formatLabel: 'Offset Account',
  requestType: requestTypes.accountingSystems,
  codes: ({ availableAccountingSystems: systems }) =>
    systems?.map((system) => codeOf(system, 'accountingSystemCode', 'accountingSystemDescription')),
  lines: (reply) =>
    (reply.companyGeneralLedgerCodes ?? []).slice(0, 1).map((ledger) => {
      const name = ledger.accountingSystemDescription ?? '';
      // The record has no code of the system.
      const code = accountingSystem.codes(reply)?.find((system) => system.name === name)?.code;
      return { code: code ?? '', name, format: ledger.companyOffsetAccount ?? '' };
    }),
  change: ({ code, format }, ID) => ({
    ID,
    accountingSystemCode: code,
    companyOffsetAccount: format,
  }),
};

export const ledgerTabs: readonly LedgerTab[] = [
  accountingSystem,
  formatTab('Earning', 'earningCode', 'availableEarningCodes', requestTypes.earnings),
  formatTab('Deduction', 'deductionCode', 'availableDeductionCodes', requestTypes.deductions),
  formatTab('Tax', 'taxCode', 'availableTaxCodes', requestTypes.taxes),
  formatTab(
    'Other Billing',
    'otherBillingCode',
    'availableBillingCodes',
    requestTypes.otherBilling,
    'billingCode',
  ),
];

/** `field` names the fields of a format, `listField` those of the list to choose a code from. */
function formatTab(
  kind: string,
  field: string,
  list: `available${string}`,
  requestType: RequestType,
  listField = field,
): LedgerTab {
  const formats = `${field}Formats` as const;
  return {
    name: `${kind} Account Format`,
    route: field,
    codeLabel: `${kind} Code`,
    formatLabel: `${kind} Format`,
    requestType,
    codes: (reply) =>
      reply[list] &&
      toldApart(
        reply[list].map((entry) => codeOf(entry, listField)),
        'name',
        'code',
      ),
    lines: ({ companyGeneralLedgerCodes: [ledger] = [] }) => {
      const lines = (ledger?.[formats] ?? []).map((entry) => ({
        ...codeOf(entry, field),
        format: entry[`${field}Format`] ?? '',
      }));
      if (!lines.some(({ code }) => code === defaultCode)) {
        lines.push({ code: defaultCode, name: defaultCode, format: '' });
      }
      return toldApart(lines, 'name', 'code');
    },
    change: ({ code, format }, ID) => ({
      [formats]: [{ ID, [field]: code, [`${field}Format`]: format }],
    }),
  };
}

function codeOf(
  entry: Sparse<Entry>,
  field: string,
  description = `${field}Description`,
): LedgerCode {
  const code = entry[field] ?? '';
  return { code, name: entry[description] || code };
}

export function checksumOf({ companyGeneralLedgerCodes: [ledger] = [] }: LedgerRead) {
  return ledger ? ledger.recordChecksum : newRecord;
}
