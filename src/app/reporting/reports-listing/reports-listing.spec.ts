/*
 * Tests the report list together with its favorites, through real routes and with the HTTP replies
 * given by hand. A save of a star takes two requests, first a read of the stored favorites and
 * then the update, and saves run one after the other. The tests therefore have to answer in that
 * order: `answerFavorites` for a read, `nextSave` for the update that follows.
 */
import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  provideHttpClientTesting,
  type TestRequest,
} from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, withComponentInputBinding } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { MenuAccess } from '../../core/access/menu-access';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { ReportsListing } from './reports-listing';

let http: HttpTestingController;
let harness: RouterTestingHarness;

beforeEach(async () => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter(
        [
          { path: 'all', component: ReportsListing, data: { title: 'All Reports' } },
          { path: 'favorites', component: ReportsListing, data: { title: 'favorites' } },
        ],
        withComponentInputBinding(),
      ),
    ],
  });
  // The list then doesn't depend on what the menu rights of a session would allow.
  vi.spyOn(TestBed.inject(MenuAccess), 'isAllowAccessSecondary').mockReturnValue(true);
  // Failed reads and saves are logged as errors, which some of these tests bring about on purpose.
  vi.spyOn(console, 'error').mockReturnValue();
  http = TestBed.inject(HttpTestingController);
  harness = await RouterTestingHarness.create();
});

/**
 * Looked up at each use, since navigating to the other route replaces the element.
 */
const page = () => harness.routeNativeElement!;
const titles = () => [...page().querySelectorAll('th a')].map((link) => link.textContent);
const star = (report: string) =>
  page().querySelector<HTMLButtonElement>(`[aria-label="Favorite: ${report}"]`)!;

/**
 * Serves the read when a list opens as well as the one that starts a save. It waits because a
 * queued save sends its read only after the save before it has ended.
 */
async function answerFavorites(responseBody: object) {
  const request = await vi.waitFor(() => http.expectOne(endpointUrl('clientGetReportFavorites')));
  request.flush({ JSONOUT: { responseBody } });
  await harness.fixture.whenStable();
}

async function press(report: string) {
  star(report).click();
  await harness.fixture.whenStable();
}

const update = endpointUrl('clientUpdReportFavorites');
/** There is no other one. */
const nextSave = () => vi.waitFor(() => http.expectOne(update));
const codesOf = ({ request }: TestRequest) => request.body.JSONIN.favoritesArray;

it('keeps the stars at rest until the stored ones are known; a failed save takes its star back', async () => {
  await harness.navigateByUrl('/all');
  expect(star('Birthdays').disabled).toBe(true);
  await answerFavorites({ favoritesArray: ['WCBILLINGHISTORYSUB', 'GONESUB'] });

  await press('Birthdays');
  await press('Average Hours');
  // Another tab has changed them meanwhile.
  const stored = { favoritesArray: ['CENSUSSUB'] };
  await answerFavorites(stored);
  const first = await nextSave();
  // Birthdays is added to what is stored now, not to what the list showed at first, so
  // WCBILLINGHISTORYSUB is gone. The codes are in the order of the report list.
  expect(codesOf(first)).toEqual(['BIRTHDAYSSUB', 'CENSUSSUB']);
  first.flush('', { status: 500, statusText: 'no' });
  await vi.waitFor(() => expect(star('Birthdays').ariaPressed).toBe('false'));
  expect(page().querySelector('[role=alert]')).not.toBeNull();
  await answerFavorites(stored);
  // The second save starts from its own read, so the star that failed isn't in it.
  expect(codesOf(await nextSave())).toEqual(['AVERAGEHOURSSUB', 'CENSUSSUB']);
});

it('saves no further star once the company has changed', async () => {
  await harness.navigateByUrl('/all');
  await answerFavorites({});
  await press('Birthdays');
  await press('Average Hours');
  await answerFavorites({});
  const first = await nextSave();
  // At this point the first save is under way and the one for Average Hours is still in the queue.
  TestBed.inject(AuthService).cachesDropped.next();
  // Flushing a cancelled request throws, so this also shows that the update already sent was left
  // to finish.
  first.flush({});
  await harness.fixture.whenStable();
  http.expectNone(update);
  http.expectNone(endpointUrl('clientGetReportFavorites'));
});

it('keeps a row of the favorites that loses its star, and says so when there are none', async () => {
  await harness.navigateByUrl('/favorites');
  // The stored favorites are still being read, which must not look like having none.
  expect(page().textContent).not.toContain('You do not have');
  await answerFavorites({ favoritesArray: ['BIRTHDAYSSUB'] });
  await press('Birthdays');
  // Answers the read of the save; its update stays open until the other list has been opened.
  await answerFavorites({ favoritesArray: ['BIRTHDAYSSUB'] });
  expect(titles()).toEqual(['Birthdays']);

  await harness.navigateByUrl('/all');
  // The stored ones are read once the star is gone there too.
  http.expectNone(endpointUrl('clientGetReportFavorites'));
  (await nextSave()).flush({});
  await answerFavorites({});
  await harness.navigateByUrl('/favorites');
  await answerFavorites({});
  expect(page().textContent).toContain('You do not have any saved favorites.');
});

// The reply arrives with a good HTTP status, and its `errorMessage` alone makes the read a
// failure.
it('never takes favorites that could not be read for none', async () => {
  await harness.navigateByUrl('/favorites');
  await answerFavorites({ errorMessage: ['Out of order.'] });
  expect(page().textContent).toContain('Out of order.');
  expect(page().textContent).not.toContain('You do not have');
});
