/*
 * Opens the real benefits routes in a test router and checks which parts of the frame appear,
 * where the guards lead, and how the test date affects the requests. Only the granted menu codes,
 * the account and the replies are made up. Each test calls `open` first, which fills the shared
 * `http` and `page`; `contentRequests` and `answer` then play the back office.
 */
import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  provideHttpClientTesting,
  type TestRequest,
} from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withComponentInputBinding } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { MenuAccess } from '../../core/access/menu-access';
import { endpointUrl, settings } from '../../core/settings';
import routes from '../benefits.routes';

const plans = 'DOTNETGETACTIVEBENEFITPLANS';
const card = {
  card1Header: 'Welcome',
  card1Messages: [{ card1Message: 'Hello' }],
  card2Links: [{ card2Label: 'Guide', card2Link: '/client/employees' }],
};

let http: HttpTestingController;
let page: HTMLElement;

/**
 * `match` also takes the requests off the list of open ones, so each call returns just those sent
 * since the last call.
 */
const contentRequests = () => http.match(endpointUrl('clientBenefitsContentCardLinks'));
const answer = (request: TestRequest, responseBody: object) =>
  request.flush({ JSONOUT: { responseBody } });

async function open(address: string, granted: string[], account = 'dev') {
  // Must come before the page is created, because the service reads the account once, when it is
  // constructed. `settings` is shared by the whole module, hence the reset after each test.
  Object.assign(settings, { account });
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter(
        [
          { path: 'client/benefits', children: routes },
          { path: '**', children: [] },
        ],
        withComponentInputBinding(),
      ),
    ],
  });
  vi.spyOn(window, 'scrollTo').mockReturnValue();
  // The guards and the frame both ask here, so one list of codes decides the redirect as well as
  // the visible parts.
  vi.spyOn(TestBed.inject(MenuAccess), 'isAllowAccessSecondary').mockImplementation((_, code) =>
    granted.includes(code),
  );
  http = TestBed.inject(HttpTestingController);
  const harness = await RouterTestingHarness.create(`/client/benefits${address}`);
  page = harness.fixture.nativeElement;
}

const { account: usual } = settings;
afterEach(() => Object.assign(settings, { account: usual }));

it.each([
  { granted: [plans, 'DRUVSSO'], from: '', to: '/medical', shown: 'date cards tabs' },
  { granted: [plans], from: '/ancillary', to: '/ancillary', shown: 'date tabs' },
  { granted: ['BENEFITSENROLLMENTSUB'], from: '', to: '', shown: 'date cards' },
  { granted: ['DRUVSSO'], from: '/medical', to: '', shown: 'date cards' },
  { granted: [], from: '', to: '', shown: 'date' },
  {
    granted: [plans, 'DRUVSSO'],
    from: '/open-enrollment-report',
    to: '/open-enrollment-report',
    shown: 'date cards',
  },
  {
    granted: [plans, 'DRUVSSO'],
    from: '/druv-view-cost-sheets',
    to: '/druv-view-cost-sheets',
    shown: '',
  },
])('"$from" with $granted shows $shown', async ({ granted, from, to, shown }) => {
  await open(from, granted);
  // There is nothing to answer when neither `DRUVSSO` nor `BENEFITSENROLLMENTSUB` is granted, and
  // the loop then does nothing.
  for (const request of contentRequests()) answer(request, { contentCards: [card] });
  await vi.waitFor(() => {
    const parts = {
      date: 'app-date-field',
      cards: 'app-benefits-welcome-card',
      tabs: 'nav[aria-label="Kinds of plans"]',
    };
    // Names come out in the order of `parts`, so `shown` has to list them as date, cards, tabs.
    const found = Object.entries(parts).filter(([, selector]) => page.querySelector(selector));
    expect(found.map(([name]) => name).join(' ')).toBe(shown);
  });
  expect(TestBed.inject(Router).url).toBe(`/client/benefits${to}`);
});

it('shows the texts of the test date, once it is a whole one, or why there are none', async () => {
  await open('', ['DRUVSSO']);
  const [first] = contentRequests();
  const today = new Date().toLocaleDateString('en-US', {
    year: 'numeric',
    month: '2-digit',
    day: '2-digit',
  });
  // The date goes out as month/day/year with leading zeros, the same form in which it is typed
  // below.
  expect(first.request.body.JSONIN.testToday).toBe(today);
  answer(first, { contentCards: [card] });
  await vi.waitFor(() => expect(page.textContent).toContain('Hello'));

  const date = page.querySelector<HTMLInputElement>('app-date-field input')!;
  const type = (text: string) => {
    date.value = text;
    date.dispatchEvent(new Event('input'));
    // Lets the signals and the page settle, so that a request caused by the typing has been sent
    // before it is looked for.
    TestBed.tick();
    return contentRequests();
  };
  // An unfinished year gives no date, so the former one holds: no new request, and its texts stay.
  expect(type('02/03/2')).toEqual([]);
  expect(page.textContent).toContain('Hello');
  const [second] = type('02/03/2020');
  expect(second.request.body.JSONIN.testToday).toBe('02/03/2020');
  answer(second, { contentCards: [] });
  await vi.waitFor(() => expect(page.textContent).toContain('There is no news'));
  // The texts of the former date must not remain beside the notice.
  expect(page.textContent).not.toMatch(/Hello|Guide/);

  answer(type('02/04/2020')[0], { errorMessage: ['Too long ago.'] });
  await vi.waitFor(() => expect(page.textContent).toContain('Too long ago.'));
  // A reply with an error takes the card away too, not just the texts in it.
  expect(page.querySelector('app-benefits-welcome-card')).toBeNull();
});

it('neither offers nor sends a test date in production', async () => {
  await open('', ['DRUVSSO'], 'prod');
  expect(page.querySelector('app-date-field')).toBeNull();
  // The field is left out altogether, not sent empty.
  expect(contentRequests()[0].request.body.JSONIN).not.toHaveProperty('testToday');
});
