/*
 * Walks the list of forms through a series of loads and checks what the search finds after each
 * one. The steps build on one another: rows left by an earlier reply are what a later failure must
 * preserve. It also covers overlapping requests, messages in nested replies and the dropping of
 * caches during a load.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { defaultText } from '../core/messages/display-alert-message-service';
import { AuthService } from '../core/session/auth-service';
import { endpointUrl } from '../core/settings';
import { DocFormsSearchService } from './doc-forms-search-service';
import { PublishedDocuments } from './published-documents';

it("replaces the search's forms by those of the latest request, none included", () => {
  // Nothing stored in the browser by an earlier test may reach this one.
  localStorage.clear();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  const http = TestBed.inject(HttpTestingController);
  const documents = TestBed.inject(PublishedDocuments);
  const forms = documents.lists.MIRANDEL;
  // Starts a load and hands back its request unanswered, so that a test step decides when and how
  // it ends.
  const request = () => {
    forms.load();
    return http.match(endpointUrl('clientSOAPDocumentFormsList')).at(-1)!;
  };
  const reply = (...names: string[]) =>
    `<string>${JSON.stringify({
      Forms: names.map((ChildName) => ({
        ItemType: 'Category',
        ChildName: 'Taxes',
        Children: [{ ItemType: 'File', ChildName, FilePath: '/a' }],
      })),
    })}</string>`;
  const found = () =>
    TestBed.inject(DocFormsSearchService)
      .filteredClientDocumentsList()
      .map(({ FormName }) => FormName);

  const overtaken = request();
  // The second load cancels the first, and there are no forms until a reply has come.
  const latest = request();
  expect([overtaken.cancelled, documents.hasForms()]).toEqual([true, false]);
  latest.flush(reply('W-4'));
  expect([found(), documents.hasForms()]).toEqual([['W-4'], true]);

  // A failed request ends the loading and sets a message, but the forms of the last good reply
  // stay.
  request().flush('', { status: 500, statusText: 'Failed' });
  expect([found(), forms.isLoading(), forms.message()?.text]).toEqual([
    ['W-4'],
    false,
    defaultText,
  ]);
  // An empty reply is a valid answer: it clears the forms and the message of the failure.
  request().flush(reply());
  expect([found(), forms.message()]).toEqual([[], undefined]);
  for (const [member, type] of [
    ['errorMessage', 'warning'],
    ['responseInfo', 'info'],
  ]) {
    // Here the reply is JSON held as a string inside other JSON; its message must still be found,
    // with the type that its member implies.
    const inside = { JSONOUT: { responseBody: { [member]: 'Not today.' } } };
    request().flush(`<string>${JSON.stringify({ rwsResponse: JSON.stringify(inside) })}</string>`);
    expect(forms.message()).toEqual({ type, text: 'Not today.' });
  }

  // Dropping the caches cancels a running request and must also end the loading state, as no reply
  // will come to do so.
  const late = request();
  TestBed.inject(AuthService).cachesDropped.next();
  expect([late.cancelled, forms.isLoading()]).toEqual([true, false]);
});
