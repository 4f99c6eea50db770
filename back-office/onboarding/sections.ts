import type { EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import { Refusal } from '../refusal.ts';
import sampleSections from './sample-sections.json' with { type: 'json' };

/** How a section of the onboarding data is read and saved. */
interface Section {
  get: EndpointKey;
  set: EndpointKey;
  /** Saved as a record, read as the only record of a list. */
  record?: string;
  /** Saved beside the record and read inside it, by the names under which they are saved. */
  inner?: Record<string, string>;
  /** Saved and read side by side with the record. */
  lists?: string[];
}

const alike = (...names: string[]) => Object.fromEntries(names.map((name) => [name, name]));

export const sections: Section[] = [
  {
    get: 'gswStep1NsClImpGetClientDetails',
    set: 'gswSetStep1NsClImpGetClientDetails',
    record: 'clientDetailsSection',
  },
  {
    get: 'gswStep1NsClImpGetAuthContacts',
    set: 'gswSetStep1NsClImpGetAuthContacts',
    lists: ['clientAuthContacts'],
  },
  {
    get: 'gswStep2aNsClImpGetSicNaics',
    set: 'gswStep2aNsClImpUpdSicNaics',
    record: 'clientSicNaics',
  },
  {
    get: 'gswStep2aNsClImpGetBusinessStructure',
    set: 'gswStep2aNsClImpUpdBusinessStructure',
    record: 'clientBusinessStructure',
    inner: alike(
      'busStructureGroupCodes',
      'busStructureEntities',
      'busStructureOwnerShip',
      'busStructureLegalEntities',
      'busStructureStates',
      'busStructureJobCodes',
      'busStructureAchPaymentMethod',
    ),
  },
  {
    get: 'gswStep2aNsClImpGetWorksiteLocations',
    set: 'gswStep2aNsClImpUpdWorksiteLocations',
    lists: ['clientWorksiteLocations'],
  },
  {
    get: 'gswStep3NsClImpGetEmployeeInformation',
    set: 'gswSetStep3NsClImpGetEmployeeInformation',
    record: 'clientEmployeeInfo',
    inner: alike('empInfoTermInactiveEEs'),
  },
  {
    get: 'gswStep4abNsClImpGetPayrollInformation',
    set: 'getStep4abNsClImpUpdPayrollTaxes',
    record: 'clientPayrollTaxesS4',
    lists: ['clientPayrollTaxesS4PayCycle'],
  },
  {
    get: 'gswStep4cdNsClImpGetPayrollInformation',
    set: 'getStep4cdNsClImpUpdPayrollTaxes',
    record: 'clientPayrollTaxesS5',
    inner: { schedDedMisc: 'schedDedMiscInfo' },
  },
  {
    get: 'gswStep5NsClImpGetBenefitsInfo',
    set: 'gswStep5NsClImpSetBenefitsInfo',
    record: 'clientBenefitsInfo',
    inner: alike('schedDed', 'cobra', 'retireDed'),
  },
];

export type Row = Record<string, unknown>;
/** What a section holds, as it is read. */
export type Body = Record<string, Row[]>;

/** Texts behind a question: a save lacks them while nobody is asked for them. */
const followUps = [
  'busTaxClassificationType',
  'busStructureClientIds',
  'busStructurePrimaryAccount',
  'busStructureCurrentCarrier',
  'busStructureCurrentPremiumRate',
  'empInfoUEINbr',
  'empInfoEEsWorkOutsideResStDesc',
  'prInfo2ProductName',
  'prInfo2OutOfCycleDesc',
  'prStructurePcOtherDesc',
  'prStructureTaxableReimbursementDesc',
  'prStructureTaxableAllowancesDesc',
  'reportsInvoiceSortOrderDesc',
  'reportsReportSortOrderDesc',
  'reportsStubsDeliveredTo',
  'reportsLiveChecksSortOrderDesc',
  'biLingualLanguage',
];
/** What is known of a new client never holds these; its people and its company come one by one. */
const neverKnown = [
  'busStructureCurrentCarrier',
  'busStructureCurrentPremiumRate',
  ...Object.keys(sampleSections.gswStep1NsClImpGetClientDetails.clientDetailsSection[0]),
];

/** A first save has to hold the whole section; later ones may lack what they were told was missing. */
export function checkWhole({ get, record, inner = {}, lists = [] }: Section, sent: Row): void {
  const whole = (sampleSections as unknown as Record<string, Body>)[get];
  const isPrefill = (sent['changeRec'] as Row)['sourceOfData'] === 'CLIENTSPACE';
  const mayLack = [...(isPrefill ? neverKnown : followUps), ...Object.values(inner)];
  const fields = record
    ? Object.keys(whole[record][0]).filter((name) => !mayLack.includes(name))
    : [];
  const missing = [
    ...fields.filter((name) => !(name in ((sent[record!] ?? {}) as Row))),
    ...[...Object.keys(inner), ...lists].filter((list) => !sent[list]),
  ];
  if (missing.length) throw new Refusal(`The section came without ${missing.join(', ')}.`);
}

/** Fields that aren't sent keep their value; lists are replaced. */
export function saveSection({ record, inner = {}, lists = [] }: Section, body: Body, sent: Row) {
  if (record) {
    const [stored] = (body[record] ??= [{}]);
    Object.assign(stored, sent[record]);
    for (const [savedAs, readAs] of Object.entries(inner)) {
      if (sent[savedAs]) stored[readAs] = sent[savedAs];
    }
  }
  for (const list of lists) {
    if (!sent[list]) continue;
    body[list] = (sent[list] as Row[]).map((row) =>
      row['contactType'] ? { ...row, contactType: String(row['contactType']).toUpperCase() } : row,
    );
  }
}

/** The same for what we knew before the client entered anything: it only fills what is empty. */
export function prefillSection(section: Section, body: Body, sent: Row) {
  const before = structuredClone(body);
  saveSection(section, body, sent);
  for (const [member, rows] of Object.entries(before)) {
    if (section.record !== member) {
      if (rows.length) body[member] = rows;
      continue;
    }
    const kept = Object.entries(rows[0]).filter(([, value]) =>
      Array.isArray(value) ? value.length : value,
    );
    Object.assign(body[member][0], Object.fromEntries(kept));
  }
}
