/*
 * Plays a user who opens a support case, from the form through the sending to the upload of files
 * and the case number, with HTTP requests answered by hand. The functions at the top find fields
 * and buttons by their text and answer the two lists. Order matters: a submit first asks for the
 * list of cases, and the request that creates the case follows once that list is answered. When
 * the answer to that request is lost, the list is asked for once more to tell whether the case is
 * there.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { endpointUrl } from '../../core/settings';
import { SupportCase } from './support-case';

let http: HttpTestingController;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  // Must come before the form opens, as the form reads this right once, when it is built.
  vi.spyOn(TestBed.inject(MenuAccess), 'isAllowAccessSecondary').mockReturnValue(true);
  vi.spyOn(console, 'error').mockReturnValue();
  http = TestBed.inject(HttpTestingController);
});

/**
 * `expectOne` throws until the request is there, so it is tried again until it passes. A match is
 * taken off the open requests, so a later call with the same key finds the next request.
 */
const call = (key: EndpointKey) => vi.waitFor(() => http.expectOne(endpointUrl(key)));
/**
 * Labels are matched by their beginning, so marks after the name do no harm.
 */
function field(label: string) {
  const labels = [...document.querySelectorAll('label')];
  return labels.find((one) => one.textContent.trim().startsWith(label))!
    .control as HTMLInputElement;
}

/**
 * Draws pending changes first, or a button could still show its former state. Gives undefined when
 * there is no such button, despite the `!`, and the first test relies on that.
 */
function button(text: string) {
  TestBed.tick();
  const buttons = [...document.querySelectorAll('button')];
  return buttons.find((button) => button.textContent.trim() === text)!;
}

async function answerCategories() {
  // The first `Reports` has no types and must not use up the name: the form has to show the second
  // one, with types 7 and 8.
  const categories = {
    Categories: [
      { Category: 'Reports', CaseTypes: [] },
      {
        Category: 'Reports',
        CaseTypes: [
          { Title: 'Old', TypeID: 7 },
          { Title: 'New', TypeID: 8 },
        ],
      },
      { Category: 'Payroll', CaseTypes: [{ Title: 'Checks', TypeID: 9 }] },
    ],
  };
  const reply = `<string>${JSON.stringify(categories)}</string>`;
  (await call('getSupportCaseCategories')).flush(reply);
  await TestBed.inject(ApplicationRef).whenStable();
}

/**
 * The rest parameter is called `Table` so that the shorthand gives the reply its key. Without
 * arguments the list is empty.
 */
async function answerCases(...Table: object[]) {
  (await call('clientSOAPSupportGetCasesList')).flush(
    `<string>${JSON.stringify({ Table })}</string>`,
  );
}

function fill(label: string, value: string) {
  const element = field(label);
  // Setting the value alone tells the form nothing; it takes the `input` event.
  element.value = value;
  element.dispatchEvent(new Event('input'));
}

it('keeps what was typed until the case is there, then takes the files', async () => {
  // Not awaited here: the promise settles when the user is done, so awaiting it now would hang the
  // test.
  const number = TestBed.inject(SupportCase).open({
    selectedCaseCategory: 'Reports',
    selectedCaseType: '7',
    selectedCaseTypeDesc: 'New',
    selectedCasePriority: 'High',
    prePopHaveFilesToUpload: 'Yes',
  });
  await answerCategories();
  // The text `'7'` is not the number 7, so the id finds nothing and the title `New` decides. That
  // is why type 8 is sent below.
  expect(field('Type').value).toBe('New');
  fill('Subject', 'Old W-2s');
  button('Next').click();
  button('Submit').click();
  await answerCases();
  const first = await call('createClientSpaceSupportCase');
  expect(first.request.body).toMatchObject({
    subject: 'Old W-2s',
    category: 'Reports',
    caseType: 8,
    priority: 'High',
    caseInfo: null,
  });
  first.flush({ Errors: ['no'] });
  await vi.waitFor(() => expect(button('Submit').disabled).toBe(false));
  expect(document.body.textContent).toContain('Error in creating a case.');

  // A refusal with a reason shows that reason, one without falls back to the general text. The
  // form stays open, and each press of Submit asks for the list of cases anew.
  for (const refusal of [{ errors: ['Closed today.'] }, {}]) {
    button('Submit').click();
    await answerCases();
    (await call('createClientSpaceSupportCase')).flush(refusal);
    await vi.waitFor(() => expect(button('Submit').disabled).toBe(false));
    expect(document.body.textContent).toContain(refusal.errors?.[0] ?? 'Error in creating a case.');
  }

  // Once something was typed, clearing the field does not bring back the null of the first
  // request.
  fill('Details', 'Lost');
  fill('Details', '');
  button('Submit').click();
  await answerCases();
  const second = await call('createClientSpaceSupportCase');
  expect(second.request.body).toMatchObject({ subject: 'Old W-2s', caseInfo: '' });
  second.flush({ caseNumber: '240001', rowGUID: 'guid' });
  await vi.waitFor(() => expect(button('UPLOAD')).toBeDefined());
  expect(document.body.textContent).toContain('Case: 240001 - File Upload');
  expect(document.body.textContent).toContain('Max File Size: 5MB');
  const chooser = document.querySelector<HTMLInputElement>('input[type=file]')!;
  // `files` accepts nothing but a `FileList`, so the property is replaced on this element to hold
  // a plain array.
  Object.defineProperty(chooser, 'files', { value: [new File(['a'], 'w2.pdf')] });
  chooser.dispatchEvent(new Event('change'));
  // `Cancel` stays with the upload, so Close can be pressed a second time. `Exit without saving`
  // gives up the chosen file and leads on to the number.
  for (const answer of ['Cancel', 'Exit without saving']) {
    await vi.waitFor(() => {
      button('Close').click();
      expect(button(answer)).toBeDefined();
    });
    expect(button('OK')).toBeUndefined();
    button(answer).click();
    await vi.waitFor(() => expect(button(answer)).toBeUndefined());
  }
  await vi.waitFor(() => expect(button('OK')).toBeDefined());
  // Nobody leaves by mistake before they know the number.
  const escape = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true });
  document.body.dispatchEvent(escape);
  await TestBed.inject(ApplicationRef).whenStable();
  // Had Escape closed the dialog, there would be no such button and this click would throw.
  button('OK').click();
  expect(await number).toBe('240001');
});

/**
 * The subject differs from the `Late check` that is sent in a capital and a space at the end, and
 * still counts as the same.
 */
const listed = { CaseNumber: 8, CaseGUID: 'b', Subject: 'Late Check ', CasePriority: 'Low' };

// Case 8 is listed before and after the sending, so it proves nothing. In the first row a new case
// 9 fits and its number is shown. In the second nothing is new, and in the third the new case 9
// has the priority `High` while `Low` was sent.
it.each([
  ['is listed', [{ ...listed, CaseNumber: 9 }], 'Case Number: 9'],
  ['is not, but an older one with this subject', [], 'do not know whether your support case'],
  ['is not, but a more urgent one', [{ CaseNumber: 9, CasePriority: 'High' }], 'do not know'],
])('a case without an answer %s', async (_, added, text) => {
  TestBed.inject(SupportCase).open({
    selectedCaseCategory: 'Payroll',
    selectedCaseType: 9,
    selectedCasePriority: 'Low',
    prePopSubject: 'Late check',
  });
  await answerCategories();
  button('Next').click();
  button('Submit').click();
  await answerCases(listed);
  const lost = new ProgressEvent('error');
  (await call('createClientSpaceSupportCase')).error(lost, { status: 504 });
  await answerCases(...added.map((one) => ({ ...listed, ...one })), listed);
  await vi.waitFor(() => expect(document.body.textContent).toContain(text));
  // The case that was found ends here. The other two stay in doubt, so Submit is blocked and the
  // user can look again.
  if (!text.includes('know')) return;
  await vi.waitFor(() => expect(button('Look again')).toBeDefined());
  expect(button('Submit').disabled).toBe(true);
});

it('tells what Submit waits for', async () => {
  TestBed.inject(SupportCase).open({ selectedCaseCategory: 'Reports', selectedCaseType: 7 });
  await answerCategories();
  fill('Subject', 'Old W-2s');
  button('Next').click();
  expect(button('Submit').disabled).toBe(true);
  expect(document.querySelector('.modal-footer')!.textContent).toContain('Summary: Priority');
});

it('asks for a type again when another category is chosen', async () => {
  TestBed.inject(SupportCase).open({ selectedCaseCategory: 'Reports', selectedCaseType: 7 });
  // Pressed twice.
  expect(await TestBed.inject(SupportCase).open()).toBeUndefined();
  await answerCategories();
  expect(field('Type').value).toBe('Old');
  fill('Category', 'Payroll');
  field('Category').dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  TestBed.tick();
  expect(field('Category').value).toBe('Payroll');
  // Types 7 and 8 belong to `Reports`, so neither may stay chosen under `Payroll`.
  expect(field('Type').value).toBe('');
  // As the Enter key does.
  document.querySelector('form')!.requestSubmit();
  http.expectNone(endpointUrl('createClientSpaceSupportCase'));
});

it('asks for no files from those who may not send any', async () => {
  // With this right gone before the form is built, the `Yes` in the presets has no effect, and the
  // number follows without an upload.
  vi.mocked(TestBed.inject(MenuAccess).isAllowAccessSecondary).mockReturnValue(false);
  TestBed.inject(SupportCase).open({
    selectedCaseCategory: 'Payroll',
    selectedCaseType: 9,
    selectedCasePriority: 'Low',
    prePopSubject: 'Late check',
    prePopHaveFilesToUpload: 'Yes',
  });
  await answerCategories();
  button('Next').click();
  button('Submit').click();
  await answerCases();
  (await call('createClientSpaceSupportCase')).flush({ caseNumber: '240002', rowGUID: 'guid' });
  await vi.waitFor(() => expect(document.body.textContent).toContain('Case Number: 240002'));
});
