/*
 * Renames or publishes a document that somebody else has changed in the meantime, with the test
 * answering each request. The first save reads the list again, finds the other value and tells it
 * instead of sending. The second save reads once more and then sends what the user entered.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { endpointUrl } from '../../core/settings';
import { DialogHandle } from '../../core/ui/dialog/dialog-handle';
import { CompanyDocuments } from '../company-documents';
import type { DocumentTreeRow } from '../document-row';
import { DocumentEdit } from './document-edit';

const row: DocumentTreeRow = { ItemType: 'File', FormId: '5', ChildName: 'Travel' };

// Each example gives the label to click, what the other person stored, the message and the fields
// sent. The rename sends 'Trips' as the old name, not 'Travel', so it builds on the latest
// reading.
it.each<[string, string, DocumentTreeRow, string, object]>([
  [
    'name',
    'Edit Document or Link Name',
    { ChildName: 'Trips' },
    'Name: Trips',
    { formName: 'Journeys', oldFormName: 'Trips' },
  ],
  [
    'publication',
    'Change Publishing Status',
    { publishToEmployee: true, startDate: '01/02/2026' },
    'Publish to ESW: 01/02/2026',
    { publishToEmployee: true, startDate: '03/04/2026' },
  ],
])('tells the %s that somebody else has stored, before it is replaced', async (...example) => {
  const [, action, theirs, told, sent] = example;
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      provideEnglishTexts(),
      { provide: DialogHandle, useValue: { close: vi.fn() } },
    ],
  });
  const fixture = TestBed.createComponent(DocumentEdit);
  fixture.componentRef.setInput(
    'store',
    TestBed.runInInjectionContext(() => new CompanyDocuments()),
  );
  fixture.componentRef.setInput('row', row);
  const page = fixture.nativeElement as HTMLElement;
  const http = TestBed.inject(HttpTestingController);
  // A request may start only after an effect or a promise has run, so this ticks once and then
  // retries until exactly one request to the endpoint is open.
  const call = async (key: EndpointKey) => {
    TestBed.tick();
    return vi.waitFor(() => http.expectOne(endpointUrl(key)));
  };
  const read = async (changes?: DocumentTreeRow) => {
    const Forms = [{ ...row, ...changes }];
    (await call('clientSOAPSetupDocs')).flush(`<string>${JSON.stringify({ Forms })}</string>`);
    await fixture.whenStable();
  };
  await read();
  const choice = [...page.querySelectorAll('label')].find(({ textContent }) =>
    textContent.includes(action),
  );
  choice!.click();
  await fixture.whenStable();
  const start = { year: 2026, month: 3, day: 4 };
  // Both drafts are filled whichever action is chosen; the action decides which of them is sent.
  fixture.componentInstance['form'].name().value.set('Journeys');
  fixture.componentInstance['publishing'].fields().value.update((publishing) => ({
    ...publishing,
    publish: true,
    start,
  }));
  await fixture.whenStable();
  const save = page.querySelector<HTMLButtonElement>('.btn-primary')!;
  save.click();
  await read(theirs);
  await vi.waitFor(() => expect(page.querySelector('[role=alert]')?.textContent).toContain(told));
  // The second reading brings the same foreign value, which has been told by now and no longer
  // holds the save back.
  save.click();
  await read(theirs);
  const { request } = await call('clientSOAPClientSetupDocDetailsEdit');
  expect(request.body.dataIn).toMatchObject(sent);
});
