/*
 * Ties the client's entities, owners, states, job codes, accounts and single answers to their
 * stored fields. Plain lists and answers are left to the rules from `./rules`; three rules here
 * adapt them. One accepts answers spelled as words, one splits a single stored list into four by
 * the type of its rows and joins them again on saving, and one adds the confirmations of bank
 * numbers, which exist in the wizard but aren't stored. Each adapted `read` has to fit its
 * `write`, because `asStored` runs both on stored rows to find out which are unchanged.
 */
import {
  always,
  answer,
  asStored,
  list,
  record,
  text,
  yesNo,
  type Entry,
  type ListRule,
  type Rule,
} from './rules';
import { section } from './section';

/** Read as "Yes" or "No" too. */
function yesNoWord<Name extends string>(name: Name): Rule<Record<Name, string>> {
  const rule = yesNo(name);
  return {
    ...rule,
    // Without this a stored "Yes" would be none of the known codes and the question would look
    // unanswered. Writing stays that of `yesNo`, so an open question read from "Yes" is saved as
    // "Y".
    read: (stored) => rule.read(stored === 'Yes' ? 'Y' : stored === 'No' ? 'N' : stored),
  };
}

const codes = list(
  'codes',
  { groupCodesDesc: 'groupCodesDesc', groupCodesCode: 'groupCodesCode' },
  { key: ['groupCodesCode'] },
);
type Code = Entry<'groupCodesCode' | 'groupCodesDesc'>;
interface StoredCode {
  groupCodesType?: string | null;
}

/**
 * The control of each list, with the type that its stored rows bear. The order here is also the
 * order in which the lists are saved.
 */
const codeLists = {
  jcDivisions: 'DIVISIONS',
  jcDepartments: 'DEPARTMENTS',
  jcProjects: 'PROJECTS',
  jcShifts: 'SHIFTS',
};

/** Stored as one list, whose rows tell where they belong. */
const groupCodes: Rule<Record<keyof typeof codeLists, readonly Code[]>> = {
  keys: Object.fromEntries(Object.keys(codeLists).map((name) => [name, ['groupCodesCode']])),
  blank: { jcDivisions: [], jcDepartments: [], jcProjects: [], jcShifts: [] },
  // The type is compared exactly and isn't part of the entries; `write` puts it back from
  // `codeLists`. A list without rows is still given, as an empty one, and so replaces what its
  // control held.
  read: (stored) => {
    const rows = (stored || []) as StoredCode[];
    return Object.fromEntries(
      Object.entries(codeLists).map(([name, type]) => [
        name,
        codes.read(rows.filter((row) => row.groupCodesType === type)).codes,
      ]),
    );
  },
  write: (open, stored) => {
    const rows = (stored || []) as StoredCode[];
    // `asStored` matches entered rows with stored ones only for rules that have `columns`. This
    // rule has none, so the matching is done here, list by list: a division with code "10" is
    // compared with stored divisions and not with a department "10".
    const rowsOf = (name: string, type: string) =>
      asStored(
        codes,
        { codes: open[name] },
        rows.filter(({ groupCodesType }) => groupCodesType === type),
      ) as object[];
    return [
      ...Object.entries(codeLists).flatMap(([name, groupCodesType]) =>
        rowsOf(name, groupCodesType).map((row) => ({ groupCodesType, ...row })),
      ),
      // Nobody knows where they belong, but they are the client's.
      ...rows.filter((row) => !row.groupCodesType),
    ];
  },
};

/**
 * The five fields that are stored, without the confirmations. No column is needed, so an account
 * whose number was emptied for a wrong confirmation can still be saved with its other cells.
 */
const storedAccounts = list(
  'achInfo',
  {
    achAccountNumber: 'achAccountNumber',
    achAllocationCode: 'achAllocationCode',
    achAllocationDescription: 'achAllocationDescription',
    achBankName: 'achBankName',
    achRoutingNumber: 'achRoutingNumber',
  },
  { key: ['achAccountNumber'] },
);
type StoredAccount = Entry<(typeof storedAccounts.columns)[number]>;
type Account = StoredAccount & Entry<'achConfirmRoutingNumber' | 'achConfirmAccountNumber'>;

/** Both numbers are typed twice; one that differs is never saved. */
const accounts: ListRule<'achInfo', keyof Account> = {
  ...storedAccounts,
  columns: [...storedAccounts.columns, 'achConfirmRoutingNumber', 'achConfirmAccountNumber'],
  blank: { achInfo: [] },
  // Stored numbers count as confirmed. `asStored` depends on this too: it puts each stored row
  // through `read` and `write`, and without the copies `write` would empty both numbers, so an
  // account that nobody touched would look changed.
  read: (stored) => ({
    achInfo: storedAccounts.read(stored).achInfo!.map((account) => ({
      ...account,
      achConfirmRoutingNumber: account.achRoutingNumber,
      achConfirmAccountNumber: account.achAccountNumber,
    })),
  }),
  // Each number is checked on its own: a routing number "123" confirmed as "124" is passed on as
  // empty, while an account number that matches is kept. The confirmations end here, because
  // `storedAccounts` writes just its own fields.
  write: ({ achInfo }) =>
    storedAccounts.write({
      achInfo: ((achInfo ?? []) as readonly Account[]).map((account) => ({
        ...account,
        achRoutingNumber:
          account.achRoutingNumber === account.achConfirmRoutingNumber
            ? account.achRoutingNumber
            : '',
        achAccountNumber:
          account.achAccountNumber === account.achConfirmAccountNumber
            ? account.achAccountNumber
            : '',
      })),
    }),
};

/** With a star, its owners are asked for; stored as spelled here and there. */
export const businessTypes = [
  { text: 'S-Corp*', value: 'SCORP' },
  { text: 'LLC*', value: 'LLC' },
  { text: 'Partnership*', value: 'PARTERNSHIP' },
  { text: 'Sole Proprietor*', value: 'SOLE PROPRIETOR' },
  { text: 'C-Corp', value: 'CCORP' },
  { text: 'Church', value: 'CHURCHORGANIZATION' },
  { text: 'Government Entity', value: 'GOVERNMENTENTITY' },
  { text: 'Tax Exempt Organization', value: 'TAXEXEMPT' },
  { text: 'Other', value: 'OTHER' },
];

/**
 * The `always('Y')` fields have no control, so they are written as "Y" whatever is stored. An
 * entity needs both its number and its name to be saved, and a job code its state; an incomplete
 * row still passes if it equals a stored one.
 */
export const businessStructure = section({
  get: 'gswStep2aNsClImpGetBusinessStructure',
  set: 'gswStep2aNsClImpUpdBusinessStructure',
  stored: {
    busStructureGroupCodes: groupCodes,
    busStructureEntities: list(
      'fein',
      { busStructureEntityFein: 'fein', busStructureEntityName: 'entityName' },
      { key: ['fein'], needed: ['fein', 'entityName'] },
    ),
    busStructureOwnerShip: list(
      'ownerShip',
      {
        busStructureOwnershipType: 'owType',
        busStructureOwnerName: 'owName',
        busStructureOwnerPercentage: 'owPercent',
      },
      { key: ['owName'] },
    ),
    busStructureLegalEntities: list(
      'feinLegal',
      { busStructureLegalEntityFein: 'fein', busStructureLegalEntityName: 'entityName' },
      { key: ['fein'], needed: ['fein', 'entityName'] },
    ),
    busStructureStates: list(
      'locations',
      { busStructureSt: 'workSiteLocationSt' },
      { key: ['workSiteLocationSt'] },
    ),
    busStructureJobCodes: list(
      'jobTitles',
      {
        jcState: 'jcState',
        jcWcCode: 'jcWcCode',
        jcCode: 'jcCode',
        jcTitle: 'jcTitle',
        jcDescription: 'jcDescription',
        jcExempt: 'jcExempt',
        jcSupervisory: 'jcSupervisory',
        jcSales: 'jcSales',
        jcTipped: 'jcTipped',
      },
      { key: ['jcState', 'jcCode'], needed: ['jcState'] },
    ),
    busStructureAchPaymentMethod: accounts,
    clientBusinessStructure: record({
      busStructureGrouping: yesNo('jobCostingGroup'),
      busStructureGroupDepartments: always('Y'),
      busStructureSharedEEs: yesNo('overtimeCalculationGroup', ''),
      busStructureJoinPrimary: yesNo('joinEntityPrimaryCompanyGroup', ''),
      busStructureSdiPflCoverage: yesNoWord('employeeSDIandPFLGroup'),
      busStructureCurrentCarrier: text('currentCarrier'),
      busStructureCurrentPremiumRate: text('premiumRateCoverage'),
      busStructureGroupProjects: always('Y'),
      busStructureK1: yesNoWord('k1EmployeesGroup'),
      busStructureK1Response: yesNoWord('k1GuaranteedDistGroup'),
      busStructureOtherClient: yesNo('relatedToTelvaroGroup'),
      busStructurePaymentMethod: answer(
        'paymentMethod',
        ['ACH DEBIT', 'WIRE TRANSFER'],
        'WIRE TRANSFER',
      ),
      // One that we knew by another name stays stored until the client has chosen.
      busStructureType: answer(
        'businessType',
        businessTypes.map(({ value }) => value),
        '',
      ),
      busStructureGroupShifts: always('Y'),
      busStructureClientIds: text('entityId'),
      busStructureJointEmployer: answer('jointEmployerGroup', ['Y', 'N', 'IDK'], 'IDK'),
      busTaxClassificationType: text('taxClassification'),
      busStructurePrimaryAccount: text('primaryCompany'),
      busStructureGroupDivisions: always('Y'),
    }),
  },
});
