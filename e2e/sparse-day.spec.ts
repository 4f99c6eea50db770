/*
 * Walks the portals in a browser while the development server gives unusual replies, and checks
 * that the pages still say something sensible. Each test gets a `day` from `unusual`, brings its
 * page to the wanted state and calls `begin`, which orders the unusual replies. From then on
 * faults are noted rather than thrown, so one bad page does not stop the walk. `end` must come
 * last, for only there do the notes make the test fail.
 */
import type { Browser, Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures.ts';
import { chooseFile, openPayrolls, usualHours } from './moves.ts';
import { close, goTo, openersOf, settling } from './walk.ts';

/**
 * The patterns sort addresses into tests without overlap. The first one refuses what the next two
 * take: `/client/dashboard` belongs to the client portal, while `/client/employees/employeeSearch`
 * fails its lookahead and goes to the pages of employees.
 */
const portals: [name: string, user: string, pages: RegExp][] = [
  ['the client portal', 'clara.client', /^\/client\/(?!reports|employees)/],
  ['the pages of employees', 'clara.client', /^\/client\/employees/],
  ['the reports', 'clara.client', /^\/client\/reports/],
  ['the employee portal', 'emma.employee', /^\/employee/],
  ['the onboarding', 'nora.newclient', /^\/onboarding/],
  ['the pages of staff', 'ada.admin', /^\/(Iemployee|sv-admin-portal)/],
];

/** What stands for the parameters of addresses. Pages of a payroll run need one that was opened. */
const examples = { employeeId: 'E10007', invoiceNumber: '910001', invoiceId: '10001' };

/**
 * Sent unchanged as the body of the request in `begin`. The tests here set either `lacks` or
 * `informs`, not both.
 */
interface Day {
  lacks?: 'members' | 'lists';
  /** Data come with an information. */
  informs?: boolean;
}

/** A page, and what goes wrong on it once replies are as they are on such a day. */
async function unusual(browser: Browser, baseURL: string | undefined, data: Day) {
  // Not the usual page: these screens are no new ones for the accessibility checker.
  const page = await browser.newPage({ baseURL });
  const settled = settling(page);
  // A locator is looked up anew at each use, so this one stands for whatever dialogs are open at
  // that moment.
  const opened = page.locator('[role=dialog], [role=alertdialog]');
  const faults = new Map<string, string>();
  const day = {
    page,
    settled,
    opened,
    /** Where the user is. */
    place: '/',
    // A request through the page shares its cookies. It is separate from the set-up so that a test
    // can first load with ordinary replies what it needs.
    begin: () => page.request.post('/development/day', { data }),
    /** Goes there, past the question with which a page may begin. */
    async visit(place: string) {
      // Set before the navigation, because errors of the page are booked to the place that is
      // current when they arrive.
      day.place = place;
      await goTo(page, place);
      await settled();
      if (!(await opened.count())) return;
      await close(opened, settled);
      await goTo(page, place);
      await settled();
    },
    // Keeps the first place of each fault. The same message on twenty pages gives one line, with
    // the page where it first appeared.
    note: (fault: string) => faults.set(fault, faults.get(fault) ?? day.place),
    /** The screen says something, and nothing that only a program would. */
    async read(screen = page.locator('main > :not(app-footer)')) {
      // An empty screen gives `['']` and not `[]`, since splitting an empty text leaves one empty
      // string. The poll below waits for anything else.
      const lines = async () => (await screen.allInnerTexts()).join('\n').trim().split('\n');
      await expect
        .poll(lines)
        .not.toEqual([''])
        .catch(() => day.note('The page is empty.'));
      // Whole words in lower case only: "null" is found, "annulled" is not. Only the first such
      // line is noted for each reading.
      const odd = (await lines()).find((line) => /\b(null|undefined|NaN)\b|\[object/.test(line));
      if (odd) day.note(`It says "${odd}".`);
    },
    async leaveDialogs() {
      // If closing fails, the reload removes the dialog, so that the next step does not start
      // behind it.
      if (await close(opened, settled)) return;
      day.note('A dialog can’t be closed.');
      await page.reload();
    },
    async end() {
      await page.close();
      const texts = [...faults].map(([fault, place]) => `${place}: ${fault}`);
      // Comparing one joined text with an empty one makes the failure message print every fault
      // with its place.
      expect(texts.join('\n')).toBe('');
    },
  };
  page.on('pageerror', ({ message }) => day.note(message));
  page.on('console', (entry) => {
    // Not every plan has a document: its partner's site is asked.
    const isAsked = entry.location().url.includes('BenSBCDocs');
    if (entry.type() === 'error' && !isAsked) day.note(`${entry.text()} ${entry.location().url}`);
  });
  return day;
}

/** Where a user of a portal can go. */
async function placesOf(page: Page, pages: RegExp): Promise<string[]> {
  await page.goto('/development/pages');
  const list = page.getByRole('main').getByRole('listitem');
  // Reading all texts does not wait, so without this line the list could be read before it is
  // drawn.
  await list.first().waitFor();
  const addresses = (await list.allTextContents()).filter((address) => pages.test(address));
  // A pattern that matches nothing must fail here, or its test would pass without visiting a page.
  expect(addresses).not.toEqual([]);
  // `:employeeId` becomes `E10007`. For a parameter without an example the callback returns
  // undefined, which `replace` writes as the text "undefined", and the filter then drops that
  // address.
  return addresses
    .map((address) =>
      address.replace(/:(\w+)/g, (_, name: keyof typeof examples) => examples[name]),
    )
    .filter((place) => !place.includes('undefined'));
}

const signInAs = (page: Page, user: string) =>
  signIn(page, user, { at: user === 'ada.admin' ? '/login?loginType=i' : '/' });

/** Leads to the payrolls of the client user. */
async function openPayroll(page: Page) {
  await signIn(page, 'clara.client');
  const next = page.getByRole('dialog').getByRole('button', { name: 'Continue' });
  // The handler stays registered and clicks Continue whenever that dialog stands in the way of a
  // later action.
  await page.addLocatorHandler(next, () => next.click());
  await openPayrolls(page);
}

for (const lacks of ['members', 'lists'] as const) {
  for (const [name, user, pages] of portals) {
    test(`${name} hold when replies lack ${lacks}: every page and its first dialog`, async ({
      browser,
      baseURL,
    }) => {
      test.slow();
      const day = await unusual(browser, baseURL, { lacks });
      const { page, settled, opened } = day;
      // Read before `begin`, so the list of pages itself comes with ordinary replies. Signing in
      // comes after it and already meets the unusual ones.
      const places = await placesOf(page, pages);
      await day.begin();

      await signInAs(page, user);
      const tried = new Set<string>();
      for (const place of places) {
        await day.visit(place);
        await day.read();
        for (const opener of await openersOf(page, tried)) {
          // An opener that is covered or gone costs one second at most and is passed over. The
          // loop goes on until one really opens a dialog, and ends after that dialog.
          await opener.click({ timeout: 1000 }).catch(() => undefined);
          await settled();
          if (!(await opened.count())) continue;
          await day.read(opened);
          await day.leaveDialogs();
          break;
        }
      }
      await day.end();
    });
  }

  test(`the dialogs of an employee hold when replies lack ${lacks}`, async ({
    browser,
    baseURL,
  }) => {
    const day = await unusual(browser, baseURL, { lacks });
    const { page, settled, opened } = day;
    await signIn(page, 'clara.client');
    await goTo(page, '/client/employees/employeeSearch');
    const menu = page.getByRole('button', { name: /^Actions for/ }).first();
    await menu.click();
    // The menu was opened with ordinary replies; the dialogs behind its entries get the unusual
    // ones.
    await day.begin();
    const actions = page.locator('.dropdown-menu.show h3 ~ button');
    const names = await actions.allInnerTexts();
    expect(names.length).toBeGreaterThan(15);
    for (const [index, name] of names.entries()) {
      day.place = name;
      if (!(await actions.nth(index).isVisible())) await menu.click();
      await actions.nth(index).click();
      await opened.first().waitFor();
      await settled();
      await day.read(opened);
      const form = opened.getByRole('button', { name: /^(Add|Edit)/ });
      if (await form.count()) {
        await form.first().click();
        await settled();
        // The form may open above the first dialog, so the last one is read.
        await day.read(opened.last());
      }
      await day.leaveDialogs();
    }
    await day.end();
  });

  test(`an opened roster holds when replies lack ${lacks}`, async ({ browser, baseURL }) => {
    const day = await unusual(browser, baseURL, { lacks });
    const { page, settled } = day;
    await openPayroll(page);
    const batch = page.locator('app-batch-card').getByRole('button', { name: /^\d+$/ });
    await batch.first().waitFor();
    await settled();
    // The list of payrolls has settled by now, so only the roster meets the unusual replies.
    await day.begin();
    await batch.first().click();
    // Without the list of its employees it stays closed.
    const steps = lacks === 'lists' ? ['run'] : ['hours-earnings', 'deductions', 'review-submit'];
    for (const step of steps) {
      day.place = step;
      await page.waitForURL(`**/${step}`);
      await settled();
      await day.read();
      if (step !== steps.at(-1)) await page.getByRole('button', { name: 'NEXT STEP' }).click();
    }
    await day.end();
  });

  test(`the windows of an import hold when replies lack ${lacks}`, async ({ browser, baseURL }) => {
    const day = await unusual(browser, baseURL, { lacks });
    const { page, settled, opened } = day;
    await openPayroll(page);
    await page.getByRole('button', { name: 'Timesheet Import' }).click();
    await chooseFile(page, 'Hours With Codes', await usualHours(page));
    await day.begin();
    const goOn = page.getByRole('button', { name: /^(Import|Continue)$/ });
    // At most three windows are passed, which keeps a window that stays open from looping forever.
    for (let windows = 0; windows < 3 && (await goOn.count()); windows++) {
      await goOn.first().click();
      await settled();
      await day.read(opened);
    }
    if (lacks === 'members') {
      await expect(page.getByRole('button', { name: 'SEND DATA TO TIMESHEETS' })).toBeVisible();
    }
    await day.end();
  });
}

/** They show the information in place of the rows. */
const reports = /report|invoice|payroll\/analytics/i;

for (const [name, user, pages] of portals.filter(([name]) => name !== 'the reports')) {
  test(`${name} show no less beside an information`, async ({ browser, baseURL }) => {
    const day = await unusual(browser, baseURL, { informs: true });
    const { page, settled } = day;
    // Long lists draw only what is in view.
    await page.setViewportSize({ width: 1280, height: 3000 });
    const shown = async () =>
      (await page.locator('body').ariaSnapshot())
        .split('\n')
        .map((line) => line.trim())
        .filter((line) => !line.includes('Report generated on'));

    const places = (await placesOf(page, pages)).filter((place) => !reports.test(place));
    await signInAs(page, user);
    const before = new Map<string, string[]>();
    for (const place of places) {
      await day.visit(place);
      before.set(place, await shown());
    }
    await day.begin();
    // What the pages keep came without one.
    await page.reload();
    await settled();
    for (const [place, lines] of before) {
      await day.visit(place);
      // Looks only for lines that are gone. New lines, another order or deeper nesting do not
      // count, because lines are trimmed and compared as a set would be.
      const hidden = async () => {
        const now = await shown();
        return lines.filter((line) => !now.includes(line));
      };
      await expect
        .poll(hidden, { timeout: 3000 })
        .toEqual([])
        .catch(async () => day.note(`It hides "${(await hidden())[0]}".`));
      const told = (await shown()).filter((line) => line.includes('A word beside'));
      // Two equal lines make a set of one, and 1 < 2 tells that the information is shown twice.
      if (new Set(told).size < told.length) day.note(`It says twice: ${told.join()}`);
    }
    await day.end();
  });
}
