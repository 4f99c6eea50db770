/*
 * Checks how uploads build their address, how their replies are read and what a failure reveals.
 * The first two are tested as plain functions, the failures through the service with a fake HTTP
 * backend and a spied session.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { reasonOf } from '../../core/back-office/reply';
import { outOfDateText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { FileUpload, uploadRefusal, uploadAddress } from './file-upload';

const xml = (reply: object) => `<string>${JSON.stringify(reply)}</string>`;
/**
 * The refusal is JSON inside a string, which `xml` then encodes once more as a field of the outer
 * reply, so reading it takes two rounds of parsing.
 */
const refused = JSON.stringify({
  JSONOUT: { responseBody: { errorMessage: ['It may hold no more.'] } },
});

// The space in "a b" first becomes "%20", and its percent sign then becomes "%25", which gives
// "a%2520b". The form name is encoded once, and null leaves an empty value.
it('encodes a name once, and what the upload service decodes again twice', () => {
  const address = uploadAddress('/upload', { formName: 'W-4 & I-9', categoryId: 'a b', end: null });
  expect(address).toBe('/upload?formName=W-4+%26+I-9&categoryId=a%2520b&end=');
});

// A reply that can't be parsed counts as stored, and so does one without a warning. A failure that
// gives no reason gets the upload's own text.
it.each([
  ['<html>stored</html>', ''],
  [xml({ Success: true }), ''],
  [xml({ Error: 'The category is full.' }), 'The category is full.'],
  [xml({ rwsResponse: refused }), 'It may hold no more.'],
  [xml({ Success: false }), 'Upload failed. Please try again.'],
])('reads %s as "%s"', (reply, refusal) => expect(uploadRefusal(reply)).toBe(refusal));

it('says that nothing was sent from a page that is out of date', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  // With this answer `send` fails before it builds the form or posts anything.
  vi.spyOn(TestBed.inject(AuthService), 'askToReload').mockReturnValue(true);
  const failed = vi.fn();
  TestBed.inject(FileUpload)
    .send('clientSOAPClientEmpDocumentUpload', {}, new File(['x'], 'a.pdf'))
    .subscribe({ error: (error) => failed(reasonOf(error)) });
  expect(failed).toHaveBeenCalledWith(outOfDateText);
});

it.each([500, 504])('names no address, and so no token, when an upload fails: %s', (status) => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  vi.spyOn(TestBed.inject(AuthService), 'getToken').mockReturnValue('secret');
  const failed = vi.fn();
  TestBed.inject(FileUpload)
    .send('clientSOAPClientEmpDocumentUpload', {}, new File(['x'], 'a.pdf'))
    .subscribe({ error: failed });
  // Matching on the token proves that it was in the address, so the test below has something to
  // find.
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.includes('sessionToken=secret'))
    .flush('', { status, statusText: 'Failed' });
  const [error] = failed.mock.lastCall as [Error];
  // `JSON.stringify` leaves out the message and stack of an error, as they aren't enumerable, so
  // both are listed separately.
  expect(JSON.stringify([error, error.message, error.stack])).not.toContain('secret');
});
