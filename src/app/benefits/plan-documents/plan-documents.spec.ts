/*
 * Answers the requests of PlanDocuments.find by hand to check which years it asks for, in which
 * order, and which address it offers in the end. The user type given to `start` decides which of
 * the two substitute documents is expected.
 */
import { HttpHeaderResponse, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { AuthService } from '../../core/session/auth-service';
import { PlanDocuments } from './plan-documents';

const year = new Date().getFullYear();
/**
 * Reckoned from today as `find` does it, so the rows stay true in later years; in 2030 they would
 * be 2029_A1B2, 2030_A1B2 and 2031_A1B2.
 */
const [last, now, next] = [year - 1, year, year + 1].map((year) => `${year}_A1B2`);

it.each([
  ['of the plan year', '2023', ['2023_A1B2'], ['2023_A1B2'], '2023_A1B2'],
  ['that tells that the plan year has none', '2023', [now], ['2023_A1B2'], 'No_SBC_ESW'],
  ['of the next year', '', [next, now], [next], next],
  ['of this year', '', [now, last], [next, now], now],
  ['of the last year', undefined, [last], [next, now, last], last],
  ['that tells that no year has one', '', [], [next, now, last], 'No_SBC_ESW'],
])('offers the document %s', async (_, planYear, existing, asked, offered) => {
  const { documents, http } = start('E');
  const address = firstValueFrom(documents.find('A1B2', planYear));
  for (const name of asked) {
    // Each request is there only after the one before it was answered with 404, so the loop also
    // proves that the years are asked one by one.
    const request = http.expectOne(`BenSBCDocs/${name}.pdf`);
    if (existing.includes(name)) request.flush(new Blob(['%PDF']));
    else request.flush(null, { status: 404, statusText: 'Not Found' });
  }
  expect(await address).toBe(`BenSBCDocs/${offered}.pdf`);
  // Fails if a further year was asked for after a document had been found.
  http.verify();
});

it.each([
  [200, '2023_A1B2'],
  [404, 'No_SBC_CSW'],
])('loads nothing once the status is there: %i', async (status, offered) => {
  const { documents, http } = start('C');
  const address = firstValueFrom(documents.find('A1B2', '2023'));
  const request = http.expectOne('BenSBCDocs/2023_A1B2.pdf');
  // Sends the status alone, without a body or an end of the response.
  request.event(new HttpHeaderResponse({ status }));
  expect(await address).toBe(`BenSBCDocs/${offered}.pdf`);
  // Once the status is known the request is dropped, which spares the download of the PDF.
  expect(request.cancelled).toBe(true);
});

function start(userType: string) {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: AuthService, useValue: { getUserType: () => userType } },
    ],
  });
  return { documents: TestBed.inject(PlanDocuments), http: TestBed.inject(HttpTestingController) };
}
