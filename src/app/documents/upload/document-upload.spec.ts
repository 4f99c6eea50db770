/*
 * Runs the upload dialog against a fake back office and follows one new link through five
 * outcomes. Each row gives the reply to the upload, the documents found afterwards, the text that
 * the user must see and whether Add may be pressed again. The order of requests matters: the list
 * is read before the upload, and once more when the upload ended with an error status.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { CompanyDocuments } from '../company-documents';
import { DocumentUpload } from './document-upload';

/** With a hyphen in place of its dash, it would lead nowhere. */
const address = 'https://example.com/2026–27';
const link = { ItemType: 'LINK', LinkUrl: address, PostedBy: 'ann' } as const;
/**
 * The three documents share one address. `older` and `added` differ in `FormId` alone, and
 * `another` has the id of a new document but a different poster, so each tests one part of the
 * recognition.
 */
const older = { ...link, FormId: '1' };
const added = { ...link, FormId: '2' };
const another = { ...added, PostedBy: 'bob' };

// A number is the HTTP status of a failed upload, an object the body of an answered one. After 504
// the outcome is open: only a new id posted by ann counts as proof, so ids 1 and 2 lead to
// success, while id 1 alone, or id 2 from bob, leaves the doubt and keeps Add disabled.
it.each<[string, object | number, object[], string, mayAdd: boolean]>([
  ['refused', { Error: 'Links are full.' }, [], 'Links are full.', true],
  ['failed', 500, [older], 'Upload failed. Please try again.', true],
  ['lost, and an older one is there', 504, [older], 'whether your change was saved', false],
  ['lost, and somebody else’s is there', 504, [another], 'whether your change was saved', false],
  ['lost, but stored', 504, [older, added], 'Upload successful.', false],
])('a new link that is %s', async (_, reply, documents, text, mayAdd) => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      provideEnglishTexts(),
    ],
  });
  // The name has to match `PostedBy` in the link above, or the stored link would not be recognised
  // as the user's own.
  TestBed.inject(AuthService).setLoggedInName('ann');
  const store = TestBed.runInInjectionContext(() => new CompanyDocuments());
  const fileCategoryData = {
    ItemType: 'Category',
    ChildName: 'Policies',
    CategoryId: '7',
  } as const;
  const dialog = TestBed.inject(Dialog).open(DocumentUpload, {
    inputs: { store, fileCategoryData },
  });
  const settle = async () => {
    // A timer lets the waiting promises finish first, and the tick then renders what they changed.
    await new Promise((done) => setTimeout(done));
    TestBed.tick();
  };
  await settle();
  const find = <E extends Element>(selector: string) => document.querySelector<E>(selector)!;
  const add = () => find<HTMLButtonElement>('.modal-footer .btn-primary');
  const type = async (address: string) => {
    const field = find<HTMLInputElement>('#address');
    field.value = address;
    field.dispatchEvent(new Event('input'));
    await settle();
  };
  const http = TestBed.inject(HttpTestingController);
  // The request is made some promises later, so `expectOne` is tried again until it is there.
  const call = (key: EndpointKey) => vi.waitFor(() => http.expectOne(endpointUrl(key)));
  const readDocuments = async (Children: object[]) => {
    const Forms = [{ Children: [{ ...fileCategoryData, Children }] }];
    (await call('clientSOAPSetupDocs')).flush(`<string>${JSON.stringify({ Forms })}</string>`);
  };
  find<HTMLInputElement>('#uploadLink').click();
  await settle();
  // An address without a scheme must be refused. Leaving the field is imitated too, before the
  // fault is looked for.
  await type('www.example.com');
  find('#address').dispatchEvent(new Event('focusout', { bubbles: true }));
  await settle();
  expect(add().disabled).toBe(true);
  expect(find('.modal-body').textContent).toContain('begins with https://');
  await type(address);
  add().click();

  // This is the list before the change. The one read later is compared with it.
  await readDocuments([older]);
  const request = await call('clientSOAPClientSetupDocumentUpload');
  // Parsing the body decodes it, so the dash of the address is compared as a character and not in
  // its encoded form.
  const sent = new URLSearchParams(`${request.request.body}`);
  expect(sent.get('linkUrl')).toBe(address);
  if (typeof reply === 'number') {
    request.flush('', { status: reply, statusText: 'Failed' });
    await readDocuments(documents);
  } else request.flush(`<string>${JSON.stringify(reply)}</string>`);
  await vi.waitFor(async () => {
    await settle();
    expect(find('.alert')?.textContent).toContain(text);
  });
  // What was typed stays in the field after each outcome, so a refused link can be corrected and
  // sent again.
  expect(find<HTMLInputElement>('#address').value).toBe(address);
  expect(add().disabled).toBe(!mayAdd);
  // The rows share one `document`, and a dialog left open would be found by the selectors of the
  // next row.
  dialog.close();
});
