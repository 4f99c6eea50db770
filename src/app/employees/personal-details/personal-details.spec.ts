/*
 * Opens the personal details page on a made-up record and checks what it sends when saving and
 * what it tells the user. One function replaces the service's reading and saving, creates the page
 * for a client user or an employee and leaves it in editing. The tests then type and press buttons
 * as a user would, and look at the arguments of the save. The stored record is shared with the
 * fake reading, so a test can change it behind the page's back and the page learns of it with the
 * next reading. Every fake save is refused.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { of, Subject } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { ClientEmployeeService } from '../client-employee-service';
import { PersonalDetails } from './personal-details';

const home = {
  address1: '12 Mill Road',
  address2: '',
  unitNumber: '4',
  zip: '85281',
  zip4: '1234',
  city: 'Tempe',
  state: 'Arizona',
  stateCode: 'AZ',
  geoCode: '0401',
};

/**
 * Comes with the answer to a save and from nowhere else, so finding it on the page shows that a
 * save was sent.
 */
const refusal = 'Changed by someone else.';

/** What both portals read and write. */
function record() {
  // The mailing address differs from home in geoCode and has no flag, yet has to count as the same
  // as home. The W-2 one lives in unit 5 instead of 4. smoker and maxGarnishment are both read as
  // 1: the first has to go back as YES, the second as it came.
  return {
    employeePersonalDetails: [
      { phone1: '6025550142', phone2: '', email: 'a@b.example', readOnlyEmailAddress: false },
    ],
    employeeHomeAddress: [{ ...home, county: 'Maricopa', paperlessW2: false }],
    employeeMailingAddress: [{ ...home, geoCode: '' }],
    employeeW2Address: [{ ...home, unitNumber: '5', zip4: undefined }],
    employeeEmergencyContact: [{ name: 'Ann', relationship: 'Aunt', phone: '' }],
    employeeOtherDetails: [{ smoker: 1, officer: false, maxGarnishment: 1, clockNumber: '1' }],
    employeeUnsubscribe: [{ unsubscribeFlag: false }],
    somethingNew: 'stays',
  };
}

async function open(userType: 'C' | 'E' = 'C', readOnlyEmailAddress = false, changes = {}) {
  const stored = record();
  stored.employeePersonalDetails[0].readOnlyEmailAddress = readOnlyEmailAddress;
  let reading = 0;
  const read = () => {
    reading++;
    // The clone keeps the page's copy apart from stored, which tests alter later. The number of
    // the reading serves as checksum, so a save shows which reading its sections came from.
    const sections = Object.entries(structuredClone(stored)).map(([name, section]) => [
      name,
      Array.isArray(section) ? [{ ...section[0], recordChecksum: `${reading}` }] : section,
    ]);
    // Sections in changes come in after the checksums were added, so they have one just when the
    // test writes it, and later changes to stored don't show in them.
    const responseBody = { ...Object.fromEntries(sections), ...changes };
    return of({ JSONOUT: { responseBody } });
  };
  const save = vi.fn((_: ReturnType<typeof record>) =>
    of({ JSONOUT: { responseBody: { errorMessage: [refusal] } } }),
  );
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideHttpClient(),
      provideEnglishTexts(),
      {
        provide: MenuAccess,
        useValue: { isAllowAccessSecondary: () => true, isAllowAccessESWSecondary: () => true },
      },
    ],
  });
  // Has to come before the component is created, which reads the user type once, while its fields
  // are set up.
  TestBed.inject(AuthService).setUserType(userType);
  const service = TestBed.inject(ClientEmployeeService);
  for (const name of ['getEmployeeDetailData', 'getESWEmployeeDetailData'] as const) {
    vi.spyOn(service, name).mockImplementation(read as never);
  }
  for (const name of ['setCSWEmployeeUpdateData', 'setESWEmployeeUpdateData'] as const) {
    vi.spyOn(service, name).mockImplementation(save as never);
  }
  const fixture = TestBed.createComponent(PersonalDetails);
  fixture.componentRef.setInput('employeeId', 'E1');
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const press = async (name: string) => {
    const button = [...page.querySelectorAll('button')].find(
      ({ textContent }) => textContent.trim() === name,
    )!;
    await vi.waitFor(() => expect(button.disabled).toBe(false));
    button.click();
    await fixture.whenStable();
  };
  const fields = () =>
    [...page.querySelectorAll('label')].map((label) => ({
      name: label.textContent.trim(),
      control: label.control as HTMLInputElement,
    }));
  /** The addresses have the same fields, home first. */
  const type = async (name: string, entry: string | boolean, place = 0) => {
    // place counts the fields of the same name: Unit Number at 0 is that of home, at 1 that of the
    // next address whose fields are shown.
    const { control } = fields().filter((field) => field.name === name)[place];
    if (typeof entry === 'string') control.value = entry;
    else control.checked = entry;
    // Setting value or checked from code raises no event; without this one the form would not hear
    // of the entry.
    control.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  };
  await press('Edit');
  return { stored, save, press, fields, type, fixture };
}

it.each<['C' | 'E', boolean, string[]]>([
  ['C', false, ['Not enrolled in paperless W-2']],
  ['C', true, ['Personal Email', 'Not enrolled in paperless W-2']],
  ['E', false, ['Work Email']],
  ['E', true, ['Personal Email', 'Work Email']],
])(
  'user type %s, e-mail address read-only: %s; locked are %s',
  async (userType, readOnlyEmailAddress, expected) => {
    const { fields } = await open(userType, readOnlyEmailAddress);
    const locked = fields().filter(({ control }) => control.disabled);
    expect(locked.map(({ name }) => name)).toEqual(expected);
  },
);

it('after a refusal sends what was typed, with what somebody else has changed meanwhile', async () => {
  const { stored, save, press, type } = await open();
  await type('Mobile Phone', '6025550199');
  // The page has read the record already, so the first save still sends the old phone1 with
  // checksum 1. After the refusal the record is read again, and the second save has the new phone1
  // beside the typed phone2.
  stored.employeePersonalDetails[0].phone1 = '(602) 555-0111';
  for (const { 0: address } of [stored.employeeHomeAddress, stored.employeeMailingAddress]) {
    address.address1 = '1 Alder Street';
  }
  await press('Save');
  await press('Save');

  expect(save).toHaveBeenCalledTimes(2);
  const [[first], [second]] = save.mock.calls;
  expect(first.employeePersonalDetails[0]).toMatchObject({
    phone1: '6025550142',
    phone2: '(602) 555-0199',
    recordChecksum: '1',
  });
  expect(second).toMatchObject({
    employeePersonalDetails: [{ phone1: '(602) 555-0111', phone2: '(602) 555-0199' }],
    employeeHomeAddress: [{ address1: '1 Alder Street', county: 'Maricopa' }],
    // The same as home, its tax area too; the other one lives in another unit.
    employeeMailingAddress: [{ ...home, address1: '1 Alder Street', isSameAsHomeAddress: true }],
    employeeW2Address: [{ ...home, unitNumber: '5', zip4: undefined, isSameAsHomeAddress: false }],
    employeeOtherDetails: [{ smoker: 'YES', officer: 'NO', maxGarnishment: 1, clockNumber: '1' }],
    somethingNew: 'stays',
  });
  // Seven sections are lists; the IDs and somethingNew are texts and are skipped. A 1 here would
  // mean that a section of the former reading was sent again.
  const checksums = Object.values(second).flatMap((section) =>
    Array.isArray(section) ? [(section[0] as { recordChecksum?: string }).recordChecksum] : [],
  );
  expect(checksums).toEqual(Array(7).fill('2'));
});

// The user and somebody else change different fields of one member, which is compared as a whole.
// The expected text is the other one's version: who typed unit 7 is told of unit 4 and the new
// city.
it.each<[string, [string, string | boolean], (stored: ReturnType<typeof record>) => void, string]>([
  [
    'half an address',
    ['Unit Number', '7'],
    ({ employeeHomeAddress: [address] }) => (address.city = 'Mesa'),
    'Home Address: 12 Mill Road, 4, Mesa, Arizona 85281',
  ],
  [
    'an address that follows home no more',
    ['Same as home address', false],
    ({ employeeMailingAddress: [address] }) => (address.unitNumber = '6'),
    'Mailing Address: 12 Mill Road, 6, Tempe, Arizona 85281',
  ],
  [
    'the name beside a phone number',
    ['Phone', '6025550199'],
    ({ employeeEmergencyContact: [contact] }) => (contact.name = 'Bea'),
    'Emergency Contact: Bea, Aunt',
  ],
])('replaces %s only once the user has heard of it', async (_, entry, change, told) => {
  const { stored, press, type, fixture } = await open();
  const page = fixture.nativeElement as HTMLElement;
  await type(...entry);
  change(stored);
  // Makes the page read the record again before anything is saved, so it knows of the clash
  // without a refusal. The first press then tells and sends nothing; the second sends.
  TestBed.inject(ClientEmployeeService).actionEnded.next();
  await fixture.whenStable();
  await press('Save');
  expect(page.textContent).toContain(told);
  expect(page.textContent).not.toContain(refusal);
  await press('Save');
  expect(page.textContent).toContain(refusal);
});

it('a ZIP code that is still looked up when the user cancels changes nothing', async () => {
  const { press, fields, type, fixture } = await open();
  const answer = new Subject();
  const lookUp = vi
    .spyOn(TestBed.inject(ClientEmployeeService), 'getEmployeeZipcodeData')
    .mockReturnValue(answer as never);
  const dialog = TestBed.inject(Dialog);
  vi.spyOn(dialog, 'confirm').mockResolvedValue('Exit without saving');
  const question = vi.spyOn(dialog, 'open').mockReturnValue({ result: undefined } as never);
  // The page is busy until the answer is there.
  type('ZIP Code', '85283');
  await vi.waitFor(() => expect(lookUp).toHaveBeenCalled());
  press('Cancel');
  await vi.waitFor(() => expect(fields().map(({ name }) => name)).not.toContain('ZIP Code'));

  // Arrives when the fields are gone already. If it were still heeded, its recommended address
  // would open the dialog.
  answer.next({ JSONOUT: { responseBody: { recommendedAddress: [{ geoCode: '06' }] } } });
  await fixture.whenStable();
  expect(question).not.toHaveBeenCalled();
});

it('stores no empty section in place of one that did not come', async () => {
  const { save, press, type } = await open('C', false, { employeeW2Address: null });
  await type('Mobile Phone', '6025550199');
  await press('Save');
  expect(save.mock.lastCall![0]).toMatchObject({ employeeMailingAddress: [home] });
  expect(save.mock.lastCall![0]).not.toHaveProperty('employeeW2Address');
});

it.each([
  ['without its street', [{ ...home, address1: null, stateCode: null, recordChecksum: '1' }]],
  ['not at all', null],
])('erases nothing in other addresses when home comes %s', async (_, employeeHomeAddress) => {
  // Both addresses are complete and flagged as the same as home. Home comes with a null for the
  // street or not at all, so copying it as it is would erase theirs; the gaps have to be filled
  // from what they have stored.
  const same = [{ ...home, isSameAsHomeAddress: true, recordChecksum: '1' }];
  const { save, press, type } = await open('C', false, {
    employeeHomeAddress,
    employeeMailingAddress: same,
    employeeW2Address: same,
    employeePersonalDetails: null,
  });
  await type('Mobile Phone', '6025550199');
  await press('Save');
  const { employeePersonalDetails, ...sent } = save.mock.lastCall![0];
  expect(sent).toMatchObject({ employeeMailingAddress: same, employeeW2Address: same });
  // Home goes back with the nulls it came with, or stays out altogether.
  expect(sent.employeeHomeAddress).toEqual(employeeHomeAddress ?? undefined);
  expect(employeePersonalDetails).toEqual([{ phone2: '(602) 555-0199' }]);
});

it('mixes no other address into one that becomes the same as home', async () => {
  // This address was not the same as home before. Home's missing unit and ZIP+4 have to go out as
  // empty texts; filling the gaps from the former mailing address would send unit 9 and 5678 with
  // home's street.
  const other = { ...home, address1: '1 Alder Street', unitNumber: '9', zip4: '5678' };
  const { save, press, type } = await open('C', false, {
    employeeHomeAddress: [{ ...home, unitNumber: null, zip4: null }],
    employeeMailingAddress: [other],
  });
  await type('Same as home address', true);
  await press('Save');
  expect(save.mock.lastCall![0].employeeMailingAddress).toEqual([
    { ...home, unitNumber: '', zip4: '', isSameAsHomeAddress: true },
  ]);
});

it('mixes nothing typed into an address that is the same as home again', async () => {
  const stored = { ...home, unitNumber: null };
  const { save, press, type } = await open('C', false, {
    employeeHomeAddress: [stored],
    employeeMailingAddress: [stored],
  });
  // The 5 goes into the mailing address's own fields. Once it follows home again, the null that
  // was read has to go back, as neither home nor the stored address is another one now.
  await type('Same as home address', false);
  await type('Unit Number', '5', 1);
  await type('Same as home address', true);
  await press('Save');
  expect(save.mock.lastCall![0].employeeMailingAddress).toEqual([
    { ...stored, isSameAsHomeAddress: true },
  ]);
});

// Home starts with ZIP+4 1234, which must not outlive its ZIP code. A single place brings its 9999
// at once. Of two places, the picked one gives city and county but no ZIP+4, which leaves it empty
// or as the typed 1111.
it.each([
  ['the only place of the ZIP code brings', 1, '', '9999'],
  ['a chosen place brings no', 2, '', ''],
  ['a chosen place leaves the typed', 2, '1111', '1111'],
])('for a street without a suggestion, %s ZIP+4', async (_, count, typed, sent) => {
  const { fixture, save, press, type } = await open();
  const [city, county] = ['Mesa', 'Maricopa'];
  const place = { zipCodeLow: '85201', city, county, stateName: 'Arizona', zip4: '9999' };
  const geoCodeList = Array.from({ length: count }, () => place);
  vi.spyOn(TestBed.inject(ClientEmployeeService), 'getEmployeeZipcodeData').mockImplementation(
    (_, street) => {
      // With a street the look-up has no suggestion; without one it lists the places of the ZIP
      // code.
      const responseBody = street ? { recommendedAddress: [] } : { geoCodeList };
      return of({ JSONOUT: { responseBody } }) as never;
    },
  );
  await type('ZIP Code', '85201');
  if (typed) await type('ZIP+4', typed);
  fixture.debugElement.query(By.css('.choice'))?.triggerEventHandler('picked', place);
  await press('Save');
  expect(save.mock.lastCall![0].employeeHomeAddress).toMatchObject([{ city, county, zip4: sent }]);
});

it('suggests an address only with what was typed while it was looked up', async () => {
  const { type } = await open();
  const answers: Subject<object>[] = [];
  // The assignment also returns the new Subject, so each look-up gets its own and the test decides
  // when it is answered.
  const lookUp = vi
    .spyOn(TestBed.inject(ClientEmployeeService), 'getEmployeeZipcodeData')
    .mockImplementation(() => (answers[answers.length] = new Subject()) as never);
  const question = vi.spyOn(TestBed.inject(Dialog), 'open');
  question.mockReturnValue({ result: undefined } as never);
  const suggestion = { JSONOUT: { responseBody: { recommendedAddress: [{ geoCode: '06' }] } } };
  // The page is busy until the answers are there.
  type('ZIP Code', '85283');
  await vi.waitFor(() => expect(lookUp).toHaveBeenCalledOnce());
  // Up to its first await, type runs at once, so the entry is in the form before the first answer
  // arrives. That answer no longer fits the address and leads to a second look-up instead of a
  // question.
  type('Address Line 2', 'Rear house');
  answers[0].next(suggestion);
  await vi.waitFor(() => expect(lookUp).toHaveBeenCalledTimes(2));
  expect(lookUp).toHaveBeenLastCalledWith('85283', '12 Mill Road', 'Rear house');
  expect(question).not.toHaveBeenCalled();
  answers[1].next(suggestion);
  await vi.waitFor(() => expect(question).toHaveBeenCalledOnce());
  expect(question.mock.lastCall![1]).toMatchObject({
    inputs: { provided: { address2: 'Rear house' } },
  });
});

it('sends the spelling of the post office with that address only', async () => {
  const { save, press, type } = await open();
  vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue({ result: undefined } as never);
  const place = { zipCodeLow: '85201', city: 'Mesa', stateName: 'Arizona', stateCode: 'AZ' };
  // The first ZIP code brings a recommended address, the second a place without one. What was kept
  // of the first must be gone by the time of the save.
  const answers = [{ recommendedAddress: [{ geoCode: '06' }] }, { geoCodeList: [place] }];
  const lookUp = vi.spyOn(TestBed.inject(ClientEmployeeService), 'getEmployeeZipcodeData');
  for (const [index, responseBody] of answers.entries()) {
    lookUp.mockReturnValue(of({ JSONOUT: { responseBody } }) as never);
    await type('ZIP Code', ['85283', '85201'][index]);
  }
  await press('Save');
  expect(save.mock.lastCall![0]).toMatchObject({ employeeHomeAddress: [{ city: 'Mesa' }] });
  // The name has to be spelled as in changed(); with another spelling this check would pass
  // whatever is sent.
  expect(save.mock.lastCall![0]).not.toHaveProperty('employeeRecomendedAddress');
});
