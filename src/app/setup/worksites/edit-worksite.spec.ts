import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { endpointUrl } from '../../core/settings';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { worksiteList } from './client-setup-work-site-service';
import { EditContact } from './edit-contact';
import { EditWorksite } from './edit-worksite';

const contact = { contactIndex: '1', contactName: 'Ann', contactFax: '555' };
const worksite = {
  locationCode: 'W1',
  county: 'Pima',
  faxNumber: '1',
  glSegmentCode1: 'old',
  recordChecksum: 'old',
  availableContacts: [contact],
  displayEeoUnitNumber: false,
  eeoUnitNumber: '',
  eeoOverrideLocationCode: 'w2',
};
const units = [
  { eeoLocationCode: 'W2', eeoUnitNumber: '7', eeoLocationDescription: 'Tucson' },
  { eeoLocationCode: 'W3', eeoUnitNumber: '8', eeoLocationDescription: 'Mesa' },
];

let http: HttpTestingController;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DialogHandle, useValue: { titleId: 'title', close: vi.fn() } },
    ],
  });
  http = TestBed.inject(HttpTestingController);
});

async function open(
  component: typeof EditWorksite | typeof EditContact,
  inputs: object,
  changes = {},
) {
  const worksites = TestBed.runInInjectionContext(worksiteList);
  const fixture = TestBed.createComponent<unknown>(component);
  Object.entries({ worksites, code: 'W1', ...inputs }).forEach(([name, value]) =>
    fixture.componentRef.setInput(name, value),
  );
  fixture.detectChanges();
  const element = fixture.nativeElement as HTMLElement;
  const field = (label: string) =>
    [...element.querySelectorAll('label')].find((one) => one.textContent.trim().startsWith(label))!
      .control as HTMLInputElement;
  const answer = async (key: EndpointKey, responseBody: object) => {
    const call = await vi.waitFor(() => http.expectOne(endpointUrl(key)));
    call.flush({ JSONOUT: { responseBody } });
    return call.request.body.JSONIN;
  };
  const read = async (changes: object) => {
    await answer('clientSetupGetWorkSite', {
      companyLocations: [{ ...worksite, ...changes }],
      availableEeoOverrideLocations: units,
    });
    await fixture.whenStable();
  };
  await read(changes);
  return {
    field,
    answer,
    read,
    type: (label: string, value: string) => {
      field(label).value = value;
      field(label).dispatchEvent(new Event('input'));
      return fixture.whenStable();
    },
    element,
    tick: (label: string) => {
      field(label).click();
      return fixture.whenStable();
    },
    send: () => element.querySelector<HTMLButtonElement>('[type=submit]')!.click(),
  };
}

const refusal = { errorMessage: ['Changed by someone else.'] };

it('shows a unit that is no longer offered, and sends it as it came', async () => {
  const retired = { eeoOverrideLocationCode: 'W9' };
  const { send, answer, field } = await open(EditWorksite, { tab: 'worksite' }, retired);
  expect(field('HQ/Establishment').value).toBe('W9');
  send();
  expect(await answer('clientSetupSetWorkSite', {})).toMatchObject({
    displayEeoUnitNumber: false,
    ...retired,
  });
});

it('keeps what was typed after a refusal, and sends it with what somebody else has changed', async () => {
  const { type, send, answer, read, field } = await open(EditWorksite, { tab: 'worksite' });
  expect(field('HQ/Establishment').value).toBe('7 - W2 - Tucson');
  await type('Fax Number', '2');
  send();
  await answer('clientSetupSetWorkSite', refusal);
  await read({ glSegmentCode1: 'new', recordChecksum: 'new' });
  send();
  expect(await answer('clientSetupSetWorkSite', {})).toMatchObject({
    locationCode: 'W1',
    faxNumber: '(2',
    glSegmentCode1: 'new',
    recordChecksum: 'new',
    displayEeoUnitNumber: false,
    eeoOverrideLocationCode: 'W2',
  });
});

it('reports under a unit of its own, or under that of another worksite', async () => {
  const { type, tick, send, answer } = await open(EditWorksite, { tab: 'worksite' });
  await tick('Resident Worksite Establishment');
  await type('HQ/Establishment', '9');
  send();
  expect(await answer('clientSetupSetWorkSite', {})).toMatchObject({
    displayEeoUnitNumber: true,
    eeoUnitNumber: '9',
    eeoOverrideLocationCode: '',
  });

  await tick('Resident Worksite Establishment');
  await type('HQ/Establishment', 'Mesa');
  document.querySelector<HTMLElement>('[role=option]')!.click();
  send();
  expect(await answer('clientSetupSetWorkSite', {})).toMatchObject({
    displayEeoUnitNumber: false,
    eeoUnitNumber: '',
    eeoOverrideLocationCode: 'W3',
  });
});

it('keeps its own unit where the back office does not say whether it holds', async () => {
  const { read, send, answer } = await open(EditWorksite, { tab: 'worksite' });
  send();
  await answer('clientSetupSetWorkSite', refusal);
  await read({ displayEeoUnitNumber: null, eeoUnitNumber: '9', eeoOverrideLocationCode: null });
  send();
  const unit = { eeoUnitNumber: '9', eeoOverrideLocationCode: null };
  expect(await answer('clientSetupSetWorkSite', {})).toMatchObject(unit);
});

it.each([
  [
    'an added contact',
    undefined,
    [contact, { contactIndex: '', contactName: 'Bo', contactFax: '' }],
  ],
  ['a changed one, which keeps its fax number', '1', [{ ...contact, contactName: 'Bo' }]],
])('sends the worksite as it was read with %s', async (_, contactIndex, availableContacts) => {
  const { type, send, answer } = await open(EditContact, { contactIndex });
  await type('Contact Name', 'Bo');
  send();
  const sent = await answer('clientSetupSetWorkSiteContacts', {});
  expect(sent).toMatchObject({ ...worksite, availableContacts });
});

it('never mixes a person whom somebody else has entered with the user’s number', async () => {
  const { element, type, send, answer, read } = await open(EditContact, { contactIndex: '1' });
  await type('Contact Phone', '5');
  send();
  await answer('clientSetupSetWorkSiteContacts', refusal);
  await read({ availableContacts: [{ ...contact, contactName: 'Bo', contactFax: '666' }] });
  await vi.waitFor(() => expect(element.textContent).toContain('Contact Name: Bo'));
  send();
  const sent = await answer('clientSetupSetWorkSiteContacts', {});
  expect(sent).toMatchObject({ availableContacts: [{ ...contact, contactPhone: '5' }] });
});
