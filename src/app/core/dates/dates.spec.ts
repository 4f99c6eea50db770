import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AuthService } from '../session/auth-service';
import { DateFormatter } from './date-formatter';
import { FormatDatePipe } from './format-date-pipe';
import { Utilities } from './utilities';

describe('DateFormatter', () => {
  const formatter = new DateFormatter();

  it.each([
    [' 03072023 ', { year: 2023, month: 3, day: 7 }],
    ['3/7/2023', { year: 2023, month: 3, day: 7 }],
    ['13/45/2023', { year: 2023, month: 13, day: 45 }],
    ['7x', { year: undefined, month: 7, day: undefined }],
    ['1/2', { year: undefined, month: 1, day: 2 }],
    ['1/2/23', null],
    ['1/x/2023', null],
    ['1/2/2023/4', null],
    ['', null],
  ])('reads "%s"', (text, date) => {
    expect(formatter.parse(text)).toEqual(date);
  });

  it('writes "MM/DD/YYYY"', () => {
    expect(formatter.format({ year: 2024, month: 12, day: 5 })).toBe('12/05/2024');
    expect(formatter.format(null)).toBe('');
  });
});

it.each([
  ['03/05/2024', '03/05/2024'],
  [new Date(2024, 2, 5), 'March 5, 2024'],
  [{ year: 2024, month: 12, day: 31 }, 'December 31, 2024'],
  [new Date(NaN), ''],
  [null, ''],
])('writes %j out as a date', (date, text) => {
  expect(new FormatDatePipe().transform(date)).toBe(text);
});

describe('Utilities', () => {
  let utilities: Utilities;

  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 5, 1) });
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    utilities = TestBed.inject(Utilities);
  });
  afterEach(() => vi.useRealTimers());

  it.each([
    ['2024-03-07', '03/07/2024'],
    ['2024-03-07T00:00:00Z', '03/07/2024'],
    ['3/7/2024', '03/07/2024'],
    [new Date(2024, 2, 7, 23, 59), '03/07/2024'],
    ['soon', ''],
    [null, ''],
  ])('writes %s as a day', (date, text) => {
    expect(utilities.getMMDDYYYY(date)).toBe(text);
  });

  it('keeps the years of reports and tax statements', () => {
    const years = Array.from({ length: 15 }, (_, i) => String(2016 + i));
    const kept = utilities.getUpdateReportYears(years.map((year) => ({ year })));
    expect([kept[0], kept.at(-1)]).toEqual([{ year: '2021' }, { year: '2028' }]);
    const taxYears = utilities.getUpdateReportYearsTaxStatement(years);
    expect([taxYears[0], taxYears.at(-1)]).toEqual(['2020', '2028']);
  });

  it('breaks names for report cells', () => {
    expect(utilities.wrapData('Ana Maria Lopez', 2, '\n')).toBe('Ana Maria\nLopez ');
    expect(utilities.wrapData('Ana Maria', 1, '<br/>')).toBe('Ana<br/>Maria<br/>');
  });

  it('keeps the latest news, and the old ones when loading fails', () => {
    const http = TestBed.inject(HttpTestingController);
    const request = () => http.expectOne((sent) => sent.url.includes('GetNewsForms'));
    const reply = (title: string) =>
      `<string>{"Table":[{"Title":"${title}","Content":"text"}]}</string>`;

    utilities.getNewsData();
    const overtaken = request();
    utilities.getNewsData();
    expect(overtaken.cancelled).toBe(true);
    request().flush(reply('Holiday'));
    expect(utilities.newsModalData()).toEqual([
      { title: 'Holiday', body: 'text', visibleOnDashboard: true, anchorID: 'news0' },
    ]);
    expect(sessionStorage.getItem('newsData')).not.toContain('Holiday');

    vi.spyOn(console, 'error').mockReturnValue();
    utilities.getNewsData();
    expect(utilities.isNewsLoader()).toBe(true);
    request().flush('', { status: 500, statusText: 'no' });
    expect(utilities.isNewsLoader()).toBe(false);
    expect(utilities.newsModalData().length).toBe(1);

    // The next user on this page gets news of their own company only.
    TestBed.inject(AuthService).cachesDropped.next();
    expect(utilities.newsModalData()).toEqual([]);
  });
});
