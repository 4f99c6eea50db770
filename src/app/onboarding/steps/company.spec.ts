/*
 * Tests the client information and contacts pages, mostly without drawing them: begin starts an
 * onboarding form on stored answers, enter changes an answer, and asked, missing and save show
 * what follows from it. The tables of cases call the rules of a list row or a column directly,
 * with entries made up here. What goes to the back office is observed by a spy on
 * BackOffice.envelope. Only the tests about filling in contacts create the Contacts component,
 * since the behaviour they check lies there.
 */
import { TestBed } from '@angular/core/testing';
import sample from '../../../../back-office/onboarding/sample-sections.json';
import { BackOffice } from '../../core/back-office/back-office';
import { WORDS } from '../../core/ui/words';
import type { Choices, FieldRow, ListRow, Page, ValueOf } from '../definition';
import { neededOf } from '../typed-lists';
import { authorizedContacts } from '../sections/authorized-contacts';
import { businessStructure } from '../sections/business-structure';
import { clientDetails } from '../sections/client-details';
import type { Entry } from '../sections/rules';
import { worksiteLocations } from '../sections/worksite-locations';
import { clientInformation } from './client-information';
import { Contacts } from './contacts/contacts';
import { gettingStarted } from './getting-started';
import { asked, begin, enter } from './test-wizard';

/**
 * Taken by position, so a page that is added or moved in the step must be followed here.
 */
const [structure, jobCosting] = clientInformation.pages;
const [, , contacts] = gettingStarted.pages;
const { achInfo, businessType, locations, paymentMethod } = businessStructure;

// A row holds the page, the answer's name, its value and the labels that must appear because of
// it, in page order. An empty list means that the answer must open nothing. A trailing star
// belongs to the label of a question that still needs an answer.
it.each<[Page, keyof typeof businessStructure, string, string[]]>([
  [structure, 'businessType', 'CCORP', []],
  [structure, 'businessType', 'SCORP', ['Ownership *']],
  [structure, 'businessType', 'PARTERNSHIP', ['Ownership *']],
  [structure, 'businessType', 'LLC', ['Tax Classification *', 'Ownership *']],
  [structure, 'k1EmployeesGroup', 'N', []],
  [structure, 'k1EmployeesGroup', 'Y', ['Do they receive guaranteed distributions?']],
  [
    structure,
    'relatedToTelvaroGroup',
    'Y',
    [
      'Client IDs of the Related Companies',
      'Primary Company',
      'Should your company join the account of the primary company?',
      'Do the companies share employees, whose overtime is calculated together?',
    ],
  ],
  [structure, 'paymentMethod', 'WIRE TRANSFER', []],
  [structure, 'paymentMethod', 'ACH DEBIT', ['Bank Accounts *']],
  [jobCosting, 'jobCostingGroup', 'N', []],
  [jobCosting, 'jobCostingGroup', 'Y', ['Divisions', 'Departments', 'Projects', 'Shifts']],
])('$title: $1 "$2" opens $3', async (page, name, answer, opened) => {
  const onboarding = await begin();
  // The star is dropped on both sides of the comparison, because a question loses it once it is
  // answered. Otherwise the answered question itself could pass for a new one.
  const before = new Set(asked(onboarding, page).map((label) => label.replace(' *', '')));
  enter(onboarding, businessStructure[name], answer);
  const follows = asked(onboarding, page).filter((label) => !before.has(label.replace(' *', '')));
  expect(follows).toEqual(opened);
});

it('asks for the business type, and then for owners, when the stored one is none of ours', async () => {
  const { section } = businessType;
  // Starts from the section's blank answers and lets the section write them in its stored form, so
  // the test needs to know no other field of the record.
  const stored = section.write({ ...section.blank, businessType: 'Sole Propietor' });
  const onboarding = await begin({ [section.get]: stored });
  expect(onboarding.missing(structure)).toContain('Business Type');
  const sent = vi.spyOn(TestBed.inject(BackOffice), 'envelope');
  enter(onboarding, businessStructure.k1EmployeesGroup, 'Y');
  await onboarding.save(structure);
  // Another answer is saved first, to show that the unknown business type goes back as it came and
  // isn't emptied. Searching the calls as text spares the test from knowing where the field is
  // nested.
  expect(JSON.stringify(sent.mock.calls)).toContain('"busStructureType":"Sole Propietor"');
  enter(onboarding, businessType, 'SOLE PROPRIETOR');
  await onboarding.save(structure);
  expect(JSON.stringify(sent.mock.calls)).toContain('"busStructureType":"SOLE PROPRIETOR"');
  // Ownership depends on the business type, so it is missing only after a type from the list has
  // been chosen.
  expect(onboarding.missing(structure)).toContain('Ownership');
});

it('asks about New York while there is a worksite', async () => {
  const onboarding = await begin();
  // The question is matched by a part of its text. Such a matcher works with toContainEqual but
  // not with toContain, which compares by identity; the carrier question is a full string and can
  // use either.
  const question = expect.stringContaining('work in New York') as string;
  const carrier = 'Who is your current carrier?';
  enter(onboarding, locations, [{ workSiteLocationSt: 'AZ' }, { workSiteLocationSt: 'NY' }]);
  expect(onboarding.missing(structure)).toContainEqual(question);
  enter(onboarding, businessStructure.employeeSDIandPFLGroup, 'Y');
  expect(asked(onboarding, structure)).toContain(carrier);
  // Only the worksite list changes here, from AZ and NY to AZ, yet the question and the carrier
  // question that its answer opened must both go.
  enter(onboarding, locations, [{ workSiteLocationSt: 'AZ' }]);
  expect(asked(onboarding, structure)).not.toContainEqual(question);
  expect(asked(onboarding, structure)).not.toContain(carrier);
});

it('takes the contacts as complete after one answer about the payroll review', async () => {
  const onboarding = await begin();
  // Before the answer, eight entries are missing. A single N in the secondary contact's review
  // column must clear them all, with the other contacts passed back untouched.
  expect(onboarding.missing(contacts)).toHaveLength(8);
  const [secondary, ...others] = onboarding.valueOf(authorizedContacts.list);
  enter(onboarding, authorizedContacts.list, [{ ...secondary, contactWebReview: 'N' }, ...others]);
  expect(onboarding.missing(contacts)).toEqual([]);
});

it('locks no open question about the payroll review for who is also the decision maker', async () => {
  // TestBed accepts no more providers once it has created something, so this comes before begin
  // and createComponent.
  TestBed.configureTestingModule({ providers: [{ provide: WORDS, useValue: () => ({}) }] });
  const onboarding = await begin();
  // With N here, ticking a contact as the primary decision maker must also fill its empty review
  // column with N. The tick locks that column, so a question left open could no longer be answered
  // and would stay missing.
  enter(onboarding, clientDetails.payrollReviewGroup, 'N');
  const page = TestBed.createComponent(Contacts);
  await page.whenStable();
  (page.nativeElement as HTMLElement).querySelector<HTMLElement>('[type=checkbox]')!.click();
  expect(onboarding.missing(contacts)).toEqual([]);
});

it('keeps all of a contact that the browser fills in at once', async () => {
  TestBed.configureTestingModule({ providers: [{ provide: WORDS, useValue: () => ({}) }] });
  const onboarding = await begin();
  const page = TestBed.createComponent(Contacts);
  await page.whenStable();
  const [first, last] = (page.nativeElement as HTMLElement).querySelectorAll<HTMLInputElement>(
    'app-text-field input',
  );
  // Both events are sent without waiting in between, so the page isn't drawn again after the
  // first. The second handler may still hold the contact without Lena, and the first name survives
  // only because the component reads the current contact before it changes a column.
  for (const [field, name] of [
    [first, 'Lena'],
    [last, 'Fox'],
  ] as const) {
    field.value = name;
    field.dispatchEvent(new Event('input'));
  }
  expect(onboarding.valueOf(authorizedContacts.list)[0]).toMatchObject({
    firstName: 'Lena',
    lastName: 'Fox',
  });
});

/**
 * Finds a list row by its label on any page of the step. The label must exist: with a misspelt one
 * the result is undefined, and the test fails only where it uses the row.
 */
function listOf(label: string): ListRow {
  const rows = clientInformation.pages.flatMap((page) => page.rows);
  return rows.find((row): row is ListRow => 'list' in row && row.label === label)!;
}

const owner = { owType: 'OWNER', owName: 'Ann', owPercent: '60' };
const blankOwner = { owType: '', owName: '', owPercent: '' };
/**
 * The two allocation columns are empty on purpose: the account counts as complete below, so they
 * must not be needed. The confirmations repeat their numbers, which the column checks rely on.
 */
const account = {
  achBankName: 'Saguaro Bank',
  achRoutingNumber: '122100024',
  achConfirmRoutingNumber: '122100024',
  achAccountNumber: '44',
  achConfirmAccountNumber: '44',
  achAllocationCode: '',
  achAllocationDescription: '',
};
const worksite = {
  wslName: 'Shop',
  wslCode: 'S',
  wslAddr1: '1 Elm St',
  wslCity: 'Troy',
  wslState: 'NY',
  wslZipCode: '12180',
  wslContactName: '',
};
/**
 * Made from the columns of the list itself, so a column that is added later is filled here too.
 * YES is no sensible state or code, but completeness asks only whether a column is filled.
 */
const job = Object.fromEntries(listOf('Job Titles').columns.map(({ field }) => [field, 'YES']));

// Ownership needs a complete row: an unfinished one before it is passed over, an unfinished one
// after it is not. With Ann's half row, the full row and a blank one, counting starts at the
// second and succeeds. Physical worksites may be left out altogether, but not half filled. A job
// without its title has eight of nine needed columns and fails.
it.each<[string, boolean, Entry[]]>([
  ['Ownership', false, []],
  ['Ownership', true, [{ ...blankOwner, owName: 'Ann' }, owner, blankOwner]],
  ['Ownership', false, [owner, { ...blankOwner, owName: 'Ben' }]],
  ['Worksite Location States', false, [{ workSiteLocationSt: '' }]],
  ['Worksite Location States', true, [{ workSiteLocationSt: '' }, { workSiteLocationSt: 'AZ' }]],
  ['Physical Worksite Locations', true, []],
  ['Physical Worksite Locations', true, [worksite]],
  ['Physical Worksite Locations', false, [worksite, { ...worksite, wslZipCode: '' }]],
  ['Bank Accounts', true, [account, account]],
  ['Bank Accounts', false, [account, { ...account, achConfirmAccountNumber: '' }]],
  ['Job Titles', true, [job]],
  ['Job Titles', false, [job, { ...job, jcTitle: '' }]],
])('%s, complete: %s, with %j', (label, isComplete, entries) => {
  const row = listOf(label);
  expect(row.isComplete!(entries, neededOf(row))).toBe(isComplete);
});

/**
 * The expected text is spelled out here instead of being taken from codeFault, so a change of its
 * wording shows up as a failing test.
 */
const codes = (kind: string) =>
  `${kind} Code cannot contain spaces or special characters (' - ' is allowed), please re-enter.`;

// Holds, for a column, a value that it takes, a similar one that it refuses and the exact message.
// The good values also mark the limits: a state may be in lower case, a phone number may have
// hyphens but no brackets, and sixteen characters are still allowed in the unit number.
it.each([
  ['Physical Worksite Locations', 'wslCode', 'N-1', 'N 1', codes('Worksite Location')],
  [
    'Physical Worksite Locations',
    'wslState',
    'ny',
    'N1',
    'Please enter a valid 2 character State Abbreviation',
  ],
  ['Physical Worksite Locations', 'wslZipCode', '12180', '1218', 'Please enter a 5 digit Zip Code'],
  [
    'Physical Worksite Locations',
    'wslContactPhone',
    '518-555-0142',
    '(518) 555-0142',
    'Please enter Contact Number in format 1234567890 or 123-456-7890',
  ],
  [
    'Physical Worksite Locations',
    'wslEeoUnitNumber',
    'ABCDEFGH12345678',
    'ABCDEFGH123456789',
    'Please enter maximum length of 16 alpha numeric characters',
  ],
  [
    'Bank Accounts',
    'achRoutingNumber',
    '122100024',
    '12210002',
    'Please enter a 9 digit ACH Routing Number (numeric only)',
  ],
  [
    'Bank Accounts',
    'achConfirmRoutingNumber',
    '122100024',
    '122100025',
    'The Routing Number entered does not match, please re-enter.',
  ],
  [
    'Bank Accounts',
    'achConfirmAccountNumber',
    '44',
    '45',
    'The Account Number entered does not match, please re-enter.',
  ],
  ['Shifts', 'groupCodesCode', 'A-1', 'A/1', codes('Shift')],
  ['Shifts', 'groupCodesCode', 'day', 'DAY', 'Duplicate Shift Code entered, please re-enter.'],
  ['Job Titles', 'jcWcCode', '8017', '80 17', codes('W/C')],
  ['Job Titles', 'jcCode', 'COOK', 'COOK!', codes('Job')],
])('%s, %s: takes "%s" and refuses "%s"', (list, field, good, bad, text) => {
  const { fault } = listOf(list).columns.find((column) => column.field === field)!;
  // The shift codes are compared with these other rows by exact case, so day is taken next to DAY
  // while a second DAY is refused. The account is passed as the row itself, since the confirmation
  // columns compare with the number in it.
  const others = [{ groupCodesCode: 'DAY' }];
  expect(fault!(good, account, others)).toBeUndefined();
  expect(fault!(bad, account, others)).toBe(text);
});

it.each([
  ['a second row of the same code', [{ code: 'A' }, { code: 'A' }], 'Duplicate Division Code'],
  ['a code without a name', [{ code: 'A', name: '' }], 'Please complete'],
  ['blank rows', [{ code: 'A' }, { code: '', name: '' }, { code: ' ', name: '' }], undefined],
])('lets job costing be left, or says why not, with %s', async (_, rows, text) => {
  const onboarding = await begin();
  enter(onboarding, businessStructure.jobCostingGroup, 'Y');
  // A case without a name gets the default Name, whereas an empty string stays empty, which is
  // what makes a row partial. The last blank row has a space as its code and must count as blank
  // too, or it would be a row without a name.
  enter(
    onboarding,
    businessStructure.jcDivisions,
    rows.map(({ code, name = 'Name' }: { code: string; name?: string }) => ({
      groupCodesCode: code,
      groupCodesDesc: name,
    })),
  );
  const isSaved = await onboarding.save(jobCosting);
  // For the case that is allowed, text is undefined, so the same line then expects no fault at
  // all.
  expect(onboarding.fault()?.text).toEqual(text && expect.stringContaining(text));
  expect(isSaved).toBe(!text);
});

it('lets job costing be left with a code that came without a name, but not with it twice', async () => {
  // Comes from the back office without a name, which a row typed by the user could not be saved
  // with.
  const stored = { groupCodesType: 'DIVISIONS', groupCodesCode: 'A', groupCodesDesc: null };
  const onboarding = await begin({
    [businessStructure.jcDivisions.section.get]: {
      clientBusinessStructure: { busStructureGrouping: 'Y' },
      busStructureGroupCodes: [stored],
    },
  });
  const code = (groupCodesCode: string) => ({ groupCodesCode, groupCodesDesc: 'Name' });
  const [known] = onboarding.valueOf(businessStructure.jcDivisions);
  // The stored row is passed back unchanged, so its missing name doesn't count. Its code does: the
  // new A is the second one and is refused, while B can be saved next to it.
  enter(onboarding, businessStructure.jcDivisions, [known, code('A')]);
  expect(await onboarding.save(jobCosting)).toBe(false);
  enter(onboarding, businessStructure.jcDivisions, [known, code('B')]);
  expect(await onboarding.save(jobCosting)).toBe(true);
});

it('takes back what a column refuses before a save, but nothing that we have filled in', async () => {
  const { addresses } = worksiteLocations;
  // The brackets in this phone number are a format that the column refuses when it is typed, yet
  // they must not keep the user here, because the number was stored that way.
  const stored = { ...worksite, wslContactPhone: '(480) 555-0100' };
  const onboarding = await begin({
    [addresses.section.get]: { clientWorksiteLocations: [stored] },
  });
  const [known] = onboarding.valueOf(addresses);
  enter(onboarding, addresses, [known, { ...known, wslCode: 'GRN X' }]);
  expect(await onboarding.save(structure)).toBe(false);
  expect(onboarding.fault()?.text).toBe(codes('Worksite Location'));
  // The refused save has already emptied the faulty code in the second row, while the first row
  // keeps S. That is why the next save succeeds without another entry.
  expect(onboarding.valueOf(addresses).map(({ wslCode }) => wslCode)).toEqual(['S', '']);
  expect(await onboarding.save(structure)).toBe(true);
});

it('keeps the user with bank accounts whose numbers nobody has confirmed', async () => {
  const onboarding = await begin();
  enter(onboarding, paymentMethod, 'ACH DEBIT');
  // The list counts only while ACH DEBIT is the payment method. With the confirmation empty the
  // save is refused; the same account with both confirmations goes through.
  enter(onboarding, achInfo, [{ ...account, achConfirmAccountNumber: '' }]);
  expect(await onboarding.save(structure)).toBe(false);
  enter(onboarding, achInfo, [account]);
  expect(await onboarding.save(structure)).toBe(true);
});

it('leaves what an answer hides as it is stored, also after a change that nobody has confirmed', async () => {
  const key = 'gswStep2aNsClImpGetBusinessStructure';
  const onboarding = await begin({ [key]: sample[key] });
  const { currentCarrier, employeeSDIandPFLGroup } = businessStructure;
  const [first, second] = onboarding.valueOf(achInfo);
  const changed = { ...first, achAccountNumber: '45', achConfirmAccountNumber: '' };
  // The edit is made while the bank accounts are open and is left unconfirmed. Then the next two
  // answers hide the accounts and the carrier, so the save must neither stop at the edit nor send
  // it.
  enter(onboarding, achInfo, [changed, second]);
  enter(onboarding, paymentMethod, 'WIRE TRANSFER');
  enter(onboarding, employeeSDIandPFLGroup, 'N');
  const sent = vi.spyOn(TestBed.inject(BackOffice), 'envelope');
  expect(await onboarding.save(structure)).toBe(true);
  // The expected accounts are read from the sample, which is what was stored, and not from the
  // form, which held the edit.
  const { busStructureAchPaymentMethod } = sample[key].clientBusinessStructure[0];
  expect(sent).toHaveBeenCalledWith(
    'gswStep2aNsClImpUpdBusinessStructure',
    expect.objectContaining({ busStructureAchPaymentMethod }),
  );

  // Opening the hidden questions again shows the stored accounts, so the unconfirmed 45 is gone,
  // and the carrier is back without being typed.
  enter(onboarding, paymentMethod, 'ACH DEBIT');
  enter(onboarding, employeeSDIandPFLGroup, 'Y');
  expect(onboarding.valueOf(achInfo)).toEqual([first, second]);
  expect(onboarding.valueOf(currentCarrier)).toBe('Hudson Mutual');
});

it('offers the ownership types of the business', async () => {
  const onboarding = await begin();
  const { options } = listOf('Ownership').columns[0];
  // The offer is worked out from the current business type, so it is asked for again after each
  // change. The empty string stands for an owner row in which nothing is chosen yet.
  const offered = (type: string) => {
    enter(onboarding, businessType, type);
    return onboarding.optionsOf(options!, '').map(({ value }) => value);
  };
  expect(offered('SCORP')).toEqual(['OWNER', 'SHAREHOLDER']);
  expect(offered('LLC')).toEqual(['OWNER', 'PARTNER']);
  expect(offered('SOLE PROPRIETOR')).toEqual(['OWNER']);
});

it('finds a state that is stored by its name', () => {
  const row = gettingStarted.pages[0].rows.find((row) => 'label' in row && row.label === 'State');
  const { options } = row as FieldRow;
  const states = [
    { value: 'AZ', text: 'Arizona' },
    { value: 'NY', text: 'New York' },
  ];
  const offered = (options as Extract<Choices, (...all: never[]) => unknown>)(
    (() => 'ARIZONA') as ValueOf,
    states,
  );
  // The match goes by the state's name and ignores case. The option takes over the stored value in
  // place of AZ, so the select box can find its current value, and New York stays as it was.
  expect(offered).toEqual([{ value: 'ARIZONA', text: 'Arizona' }, states[1]]);
});
