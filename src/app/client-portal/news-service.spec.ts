/*
 * Follows `NewsService` through one session: an overtaken request, a success, two kinds of failure
 * and the dropping of caches. The steps build on each other, as the failures must leave the news
 * of the earlier success in place.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AuthService } from '../core/session/auth-service';
import { NewsService } from './news-service';

it('keeps the latest news, and the old ones when loading fails', () => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
  const newsService = TestBed.inject(NewsService);
  const http = TestBed.inject(HttpTestingController);
  // Fails unless exactly one such request is open, and takes it off the list, so the next call
  // finds the next request.
  const request = () => http.expectOne((sent) => sent.url.includes('GetNewsForms'));
  // The JSON arrives as text inside a `string` element.
  const reply = (title: string) =>
    `<string>{"Table":[{"Title":"${title}","Content":"text"}]}</string>`;

  newsService.getNewsData();
  // Taken before the second call, to see that the newer request cancels it.
  const overtaken = request();
  newsService.getNewsData();
  expect(overtaken.cancelled).toBe(true);
  request().flush(reply('Holiday'));
  expect(newsService.newsModalData()).toEqual([
    { title: 'Holiday', body: 'text', visibleOnDashboard: true, anchorID: 'news0' },
  ]);
  // The stored entry must not contain the title as readable text.
  expect(sessionStorage.getItem('newsData')).not.toContain('Holiday');

  // Loading can fail by HTTP status or by an error message in a successful response.
  const failures = [
    () => request().flush('', { status: 500, statusText: 'no' }),
    () => request().flush('<string>{"errorMessage":["Not now"]}</string>'),
  ];
  for (const fail of failures) {
    newsService.getNewsData();
    // In the second round this also shows that a new attempt clears the earlier failure at once.
    expect([newsService.isNewsLoader(), newsService.hasFailed()]).toEqual([true, false]);
    fail();
    expect([newsService.isNewsLoader(), newsService.hasFailed()]).toEqual([false, true]);
    expect(newsService.newsModalData().length).toBe(1);
  }

  // The next user on this page gets news of their own company only.
  TestBed.inject(AuthService).cachesDropped.next();
  expect(newsService.newsModalData()).toEqual([]);
});
