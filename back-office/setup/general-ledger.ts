/*
 * Keeps one ledger for each client that has set one up, and answers the requests that read and
 * change it. A reply holds the whole ledger plus the lists to choose from, while a change concerns
 * either the accounting system or a single format. Format changes pass through `changeFormats`,
 * which finds the line and checks it before a callback decides what the new list is. Formats are
 * addressed by their place in the list as well as their code, so the order of a list matters.
 * `accountFormat` gives other code the account for one item.
 */
import {
  requestTypes,
  type RequestType,
} from '../../src/app/setup/general-ledger/request-types.ts';
import { clientEnvelope } from '../client-users.ts';
import { codes, describe } from '../codes.ts';
import type { Client, Code } from '../model.ts';
import { Refusal, type Call, type Operations } from '../operation.ts';
import { change, checksum, checkUnchanged, saveRecord } from '../records.ts';
import { keep, type World } from '../world.ts';

/** Which account of a client's own books each earning, deduction, tax and fee goes to. */
export interface GeneralLedger extends Record<Kind, AccountFormat[]> {
  clientId: string;
  accountingSystemCode: string;
  companyOffsetAccount: string;
}

interface AccountFormat {
  /** "DEFAULT" stands for every code that has no format of its own. */
  code: string;
  format: string;
}

/**
 * These names do double duty: they are the ledger's own fields and the stems of the fields that
 * travel, such as `taxCodeFormats` and `taxCodeDescription`. Renaming one changes the messages.
 */
export type Kind = 'earningCode' | 'deductionCode' | 'taxCode' | 'otherBillingCode';

interface KindOfCode {
  requestType: RequestType;
  /** The list to choose a code from, and how it names the codes. */
  list: string;
  /**
   * Can differ from the kind: other billing codes are listed under `billingCode`, but their
   * formats use `otherBillingCode`.
   */
  listCode: string;
  codes: (client: Client) => Code[];
  /**
   * What "DEFAULT" is called in a reply; without it the word itself is shown.
   */
  defaultName?: string;
}

/** The fields of a format are named after its kind. */
const kinds: Record<Kind, KindOfCode> = {
  earningCode: {
    requestType: requestTypes.earnings,
    list: 'availableEarningCodes',
    listCode: 'earningCode',
    // The second bonus is paid by hand, so no timesheet has it.
    codes: ({ payCodes }) => [...payCodes, ...codes('BONS Bonus')],
  },
  deductionCode: {
    requestType: requestTypes.deductions,
    list: 'availableDeductionCodes',
    listCode: 'deductionCode',
    codes: ({ deductionCodes }) => deductionCodes,
    defaultName: 'All Other Deductions',
  },
  taxCode: {
    requestType: requestTypes.taxes,
    list: 'availableTaxCodes',
    listCode: 'taxCode',
    // The set names each state once, so two worksites in AZ still give one SIT-AZ and one SUTA-AZ.
    codes: ({ worksites }) => [
      ...codes('FIT Federal Income Tax', 'SS Social Security', 'MDCR Medicare'),
      ...codes('FUTA Federal Unemployment'),
      ...[...new Set(worksites.map(({ stateCode }) => stateCode))].flatMap((state) =>
        codes(`SIT-${state} ${state} Income Tax`, `SUTA-${state} ${state} Unemployment`),
      ),
    ],
  },
  otherBillingCode: {
    requestType: requestTypes.otherBilling,
    list: 'availableBillingCodes',
    listCode: 'billingCode',
    // DELIVERY comes without a description, which `nameOf` makes up for by showing the code.
    codes: () => codes('ADMIN Administration Fee', "WC Workers' Compensation", 'DELIVERY'),
  },
};
const kindNames = Object.keys(kinds) as Kind[];

const accountingSystems = codes(
  'GE Generic',
  'PT Peachtree',
  'QB QuickBooks',
  'GP Great Plains',
  'CUST Custom Template',
);

const sampleSystems: Record<string, string> = { '1002': 'PT', '1003': 'QB', '1006': 'CUST' };

/** Copperline Studios has yet to set up its own. */
const generalLedgers = keep((world) =>
  world.clients
    .filter(({ clientId }) => clientId !== '1004')
    .map(({ clientId }): GeneralLedger => ({
      clientId,
      accountingSystemCode: sampleSystems[clientId] ?? 'GE',
      companyOffsetAccount: 'EEDP.CASH',
      earningCode: formats({ DEFAULT: 'EEDP.WAGES', OT: '6110', BON: '6150', BONS: '6155' }),
      deductionCode: formats({ DEFAULT: 'EEDP.DEDUCT', MED: 'EEDP.BENEFITS', '401K': '2310' }),
      taxCode: formats({ FIT: '2210', SS: 'EEDP.TAX', MDCR: 'EEDP.TAX' }),
      otherBillingCode: formats({ DEFAULT: 'EEDV.EEDP.ADMIN', DELIVERY: '6900' }),
    })),
);

/**
 * Keeps the order in which the accounts are written, which becomes the place of each line. A key
 * that is a plain whole number would jump to the front, as JavaScript sorts such keys first.
 */
function formats(accounts: Record<string, string>): AccountFormat[] {
  return Object.entries(accounts).map(([code, format]) => ({ code, format }));
}

/**
 * Gives undefined for a client that has not set up its accounting system, which callers must allow
 * for.
 */
export function generalLedger(world: World, { clientId }: Client): GeneralLedger | undefined {
  return generalLedgers(world).find((ledger) => ledger.clientId === clientId);
}

/** Where no format is set, everything of a kind goes to one account. */
const usualAccounts: Record<Kind, string> = {
  earningCode: '6000',
  deductionCode: '6200',
  taxCode: '6300',
  otherBillingCode: '6400',
};

/**
 * Looks for the code's own format, then the DEFAULT of its kind, then the usual account. With the
 * sample formats, an unlisted deduction goes to EEDP.DEDUCT, but an unlisted tax to 6300, since
 * taxes have no DEFAULT line. Without a ledger, earnings go to 6000.
 */
export function accountFormat(ledger: GeneralLedger | undefined, kind: Kind, code: string): string {
  const formatOf = (code: string) => ledger?.[kind].find((entry) => entry.code === code)?.format;
  return formatOf(code) ?? formatOf('DEFAULT') ?? usualAccounts[kind];
}

/**
 * `ID` is the zero-based place of the line in its list, not a lasting key: it shifts when an
 * earlier line is deleted.
 */
type Line = Record<string, string> & { ID: number };

/** The accounting system, or one format in the list of its kind. */
interface Change extends Partial<Record<`${Kind}Formats`, Line[]>> {
  recordChecksum: string;
  accountingSystemCode?: string;
  companyOffsetAccount?: string;
}

export const generalLedgerOperations: Operations = {
  clientSetupGetGLAccSysDetails: clientEnvelope<{ requestType?: RequestType }>(
    ({ input: { requestType = requestTypes.all }, world, client }) => {
      // A list is sent when its own type or all types are asked for; a request that names no type
      // gets everything.
      const isAsked = (type: RequestType) => [requestTypes.all, type].includes(requestType);
      const ledger = generalLedger(world, client);
      return {
        companyGeneralLedgerCodes: ledger ? [recordOf(ledger, client)] : [],
        ...(isAsked(requestTypes.accountingSystems) && {
          availableAccountingSystems: named(
            accountingSystems,
            'accountingSystemCode',
            'accountingSystemDescription',
          ),
        }),
        ...Object.fromEntries(
          Object.values(kinds)
            .filter(({ requestType }) => isAsked(requestType))
            .map(({ list, listCode, codes }) => [list, named(codes(client), listCode)]),
        ),
      };
    },
  ),

  clientSetupSetGLAccSysDetails: clientEnvelope<Change>((call) => {
    const { recordChecksum, accountingSystemCode, companyOffsetAccount } = call.input;
    // The presence of the field tells the two kinds of change apart. An empty accounting system is
    // still present, so it goes to the other branch and is refused there.
    if (accountingSystemCode === undefined) {
      changeFormats(call, (formats, { code, format }, place) => {
        if (!format) throw new Refusal('Please enter an account format.');
        // Same place and same code means a change of the account. Any other place means a new
        // line, which is appended if the code has none yet, whatever place was sent.
        if (formats[place]?.code === code) return formats.with(place, { code, format });
        if (!formats.some((other) => other.code === code)) return [...formats, { code, format }];
        throw new Refusal(`There is already an account format for ${code}.`);
      });
    } else {
      if (!describe(accountingSystems, accountingSystemCode)) {
        throw new Refusal('Please choose an accounting system.');
      }
      // Must be asked before the save, which adds the record. Only a first save brings empty lists
      // of formats, since the other functions expect a list for each kind; sending them later
      // would put empty lists in place of the formats already kept.
      const isFirst = !generalLedger(call.world, call.client);
      saveRecord(generalLedgers(call.world), 'clientId', {
        ...(isFirst && Object.fromEntries(kindNames.map((kind) => [kind, []]))),
        clientId: call.client.clientId,
        accountingSystemCode,
        companyOffsetAccount,
        recordChecksum,
      });
    }
    return { recordUpdateStatus: ['The general ledger has been saved.'] };
  }),

  clientSetupDeleteGLAccSysDetails: clientEnvelope<Change>((call) => {
    changeFormats(call, (formats, { code }, place) => {
      if (code === 'DEFAULT') throw new Refusal('The default format can only be changed.');
      // Place and code must agree, so a request with a shifted place cannot remove a neighbouring
      // line.
      if (formats[place]?.code !== code) throw new Refusal('There is no such line.');
      return formats.toSpliced(place, 1);
    });
    return { recordUpdateStatus: ['The account format has been deleted.'] };
  }),
};

/**
 * Applies `changed` to one list of the ledger. Just the first kind found in the input, and the
 * first line of its list, are taken. The callback must return a new list and leave the given one
 * alone, so that a refusal leaves the ledger as it was.
 */
function changeFormats(
  { input, world, client }: Call<Change>,
  changed: (formats: AccountFormat[], sent: AccountFormat, place: number) => AccountFormat[],
): void {
  const ledger = generalLedger(world, client);
  const kind = kindNames.find((kind) => input[`${kind}Formats`]);
  if (!ledger || !kind) throw new Refusal('Please set up the accounting system first.');
  const { recordChecksum } = input;
  // Comes before the line is looked at, because a place only means something in the list that the
  // sender has seen.
  checkUnchanged(ledger, recordChecksum);
  const [{ ID, [kind]: code, [`${kind}Format`]: format }] = input[`${kind}Formats`]!;
  if (!nameOf(kind, code, client)) throw new Refusal('Please choose a code.');
  change(ledger, { recordChecksum, [kind]: changed(ledger[kind], { code, format }, ID) });
}

/** The record as it travels. */
function recordOf(ledger: GeneralLedger, client: Client) {
  // The checksum covers the whole ledger, so a change to a tax format also makes a copy stale for
  // someone who is editing earnings.
  return {
    recordChecksum: checksum(ledger),
    accountingSystemDescription: describe(accountingSystems, ledger.accountingSystemCode),
    companyOffsetAccount: ledger.companyOffsetAccount,
    ...Object.fromEntries(
      kindNames.map((kind) => [
        `${kind}Formats`,
        ledger[kind].map(({ code, format }) => ({
          [kind]: code,
          [`${kind}Description`]: nameOf(kind, code, client),
          [`${kind}Format`]: format,
        })),
      ]),
    ),
  };
}

/**
 * Doubles as the check of a code: an empty result means that the client has no such code, and
 * `changeFormats` refuses it. DEFAULT passes for every kind, even one that has no such line yet.
 */
function nameOf(kind: Kind, code: string, client: Client): string {
  const { codes, defaultName = 'DEFAULT' } = kinds[kind];
  if (code === 'DEFAULT') return defaultName;
  const found = codes(client).find((entry) => entry.code === code);
  return found ? found.description || code : '';
}

/**
 * The description field is normally the code field plus "Description"; accounting systems pass
 * their own name because theirs does not follow that pattern.
 */
function named(
  list: Code[],
  codeField: string,
  descriptionField = `${codeField}Description`,
): Record<string, string>[] {
  return list.map(({ code, description }) => ({
    [codeField]: code,
    [descriptionField]: description,
  }));
}
