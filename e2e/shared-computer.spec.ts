import { chromium, type BrowserContext, type Page } from '@playwright/test';
import { findWholeBrowser } from '../scripts/browser.mjs';
import { endpoints, type EndpointKey } from '../src/app/core/back-office/endpoints.ts';
import { expect, signIn, test, typeCredentials } from './fixtures.ts';
import { logOut, turn } from './moves.ts';

const birthDate = (page: Page) => page.getByText('Birth Date');

async function openProfile(page: Page) {
  await page.goto('/employee/profile');
  await expect(birthDate(page)).toBeVisible();
}

/** Signs an employee in in another tab, and gives that. */
async function signInElsewhere(context: BrowserContext): Promise<Page> {
  const otherTab = await context.newPage();
  await signIn(otherTab, 'emma.employee');
  await expect(otherTab).toHaveURL('/employee/dashboard');
  return otherTab;
}

test('"back" shows nothing of who signed out', async ({ baseURL }) => {
  const executablePath = findWholeBrowser();
  test.skip(!executablePath, 'Only a whole browser brings back the page that was left.');
  // Playwright switches that off.
  const ignoreDefaultArgs = ['--disable-back-forward-cache'];
  const browser = await chromium.launch({ executablePath, ignoreDefaultArgs });
  const page = await browser.newPage({ baseURL });
  // Nor may it bring back what must not be stored, which not every browser minds.
  await page.route('**', async (route) => {
    const response = await route.fetch();
    const headers = { ...response.headers(), 'cache-control': '' };
    await route.fulfill({ response, headers });
  });
  // Says in the storage what a page looked like when the browser brought it back.
  await page.addInitScript(() => {
    addEventListener('pageshow', ({ persisted }) => {
      const look = document.documentElement.hidden ? 'hidden' : 'shown';
      if (persisted) localStorage.setItem('broughtBack', look);
    });
  });
  const goBack = async () => {
    await page.evaluate(() => {
      localStorage.removeItem('broughtBack');
      setTimeout(() => history.back());
    });
    // The page gives way while it is asked.
    await expect(async () => {
      expect(await page.evaluate(() => localStorage.getItem('broughtBack'))).toBe('hidden');
    }).toPass();
  };

  await signIn(page, 'emma.employee');
  await page.getByRole('link', { name: 'Profile' }).click();
  await expect(birthDate(page)).toBeVisible();
  await logOut(page);
  await goBack();
  await expect(page.getByLabel('Username')).toBeVisible();

  await signIn(page, 'emma.employee');
  await page.getByRole('link', { name: 'Profile' }).click();
  await expect(birthDate(page)).toBeVisible();
  await logOut(page);
  await typeCredentials(page, 'clara.client');
  await expect(page).toHaveURL('/client/dashboard');
  await goBack();
  await expect(page.getByRole('heading', { name: 'Open Payrolls' })).toBeVisible();
  await browser.close();
});

test('signing out closes the pages of all tabs', async ({ page, context }) => {
  await signIn(page, 'emma.employee');
  const otherTab = await context.newPage();
  await openProfile(otherTab);
  await logOut(page);
  await expect(otherTab.getByLabel('Username')).toBeVisible();
  await expect(birthDate(otherTab)).toBeHidden();
});

test('a tab in the background leaves whoever signs in next alone', async ({ page, context }) => {
  await signIn(page, 'emma.employee');
  const otherTab = await context.newPage();
  await openProfile(otherTab);
  await turn(otherTab, true);
  await logOut(page);
  await expect(otherTab.locator('html')).toBeHidden();
  await typeCredentials(page, 'clara.client');
  await expect(page).toHaveURL('/client/dashboard');
  await expect(otherTab).toHaveURL('/employee/profile/personal');
  await turn(otherTab, false);
  await expect(otherTab).toHaveURL('/client/dashboard');
  await page.reload();
  await expect(page).toHaveURL('/client/dashboard');
});

/**
 * The page hears the next answer of an operation only when the returned function is called, which waits until
 * the session that the answer brings has ended.
 */
async function delaySession(page: Page, key: EndpointKey) {
  const [opened, awaited] = [Promise.withResolvers<string>(), Promise.withResolvers<void>()];
  await page.route(
    `**/${endpoints[key]}`,
    async (route) => {
      const response = await route.fetch();
      opened.resolve((await response.json()).telvaroresponse.responseProfile.sessionToken);
      await awaited.promise;
      await route.fulfill({ response });
    },
    { times: 1 },
  );
  return async () => {
    const sessionToken = await opened.promise;
    const ended = page.waitForRequest(
      (request) =>
        request.url().endsWith(endpoints.logoffSession) &&
        request.postDataJSON().JSONIN.sessionToken === sessionToken,
    );
    awaited.resolve();
    await ended;
  };
}

test('a sign-in that is answered late leaves whoever has signed in since alone', async ({
  page,
  context,
}) => {
  await page.goto('/');
  const answer = await delaySession(page, 'svUserLoginService');
  await typeCredentials(page, 'clara.client');
  await turn(page, true);
  const otherTab = await signInElsewhere(context);
  await answer();
  await expect(page.locator('html')).toBeHidden();
  // Whoever is signed in finds their own page.
  await turn(page, false);
  await expect(page).toHaveURL('/employee/dashboard');
  await openProfile(otherTab);
});

test('so does a change of company', async ({ page, context }) => {
  await signIn(page, 'mona.many');
  const answer = await delaySession(page, 'callWebAuthPortalToggle');
  const asked = page.waitForRequest(`**/${endpoints.callWebAuthPortalToggle}`);
  await page.getByRole('combobox', { name: 'Company' }).fill('1003');
  await page.getByRole('option', { name: '1003' }).click();
  await asked;
  await turn(page, true);
  const otherTab = await signInElsewhere(context);
  await answer();
  await openProfile(otherTab);
});

test('a choice of company that is left alone lets nobody in hours later', async ({ page }) => {
  await page.clock.install();
  await page.goto('/');
  await page.clock.runFor(1000);
  await typeCredentials(page, 'sergio.several');
  await expect(page.getByRole('dialog', { name: 'Choose a company' })).toBeVisible();
  const ended = page.waitForRequest(`**/${endpoints.logoffSession}`);
  await page.clock.fastForward('09:00:00');
  await ended;
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByLabel('Password', { exact: true })).toHaveValue('');
});

test('nor does a question that is left alone', async ({ page, context }) => {
  await page.clock.install();
  await page.goto('/');
  await page.clock.runFor(1000);
  await signInElsewhere(context);
  await typeCredentials(page, 'clara.client');
  const goOn = page.getByRole('button', { name: 'Log out there and sign in' });
  await expect(goOn).toBeVisible();
  await page.clock.fastForward('31:00');
  await goOn.click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByLabel('Password', { exact: true })).toHaveValue('');
  await page.goto('/client/dashboard');
  await expect(page.getByLabel('Username')).toBeVisible();
});

test('a sign-in that is left half-way ends no session of another tab', async ({
  page,
  context,
}) => {
  await context.clock.install();
  await page.goto('/');
  await page.clock.runFor(1000);
  await typeCredentials(page, 'sergio.several');
  await expect(page.getByRole('dialog', { name: 'Choose a company' })).toBeVisible();
  await turn(page, true);
  await context.clock.fastForward('20:00');
  const otherTab = await signInElsewhere(context);
  const ended = page.waitForRequest(`**/${endpoints.logoffSession}`);
  await context.clock.fastForward('11:00');
  await ended;
  await expect(page.locator('html')).toBeHidden();
  await turn(page, false);
  await expect(page).toHaveURL('/employee/dashboard');
  await openProfile(otherTab);
});

test('a computer that slept for hours shows nothing of its user', async ({ page }) => {
  await page.clock.install();
  await signIn(page, 'emma.employee');
  await openProfile(page);
  await page.clock.fastForward('09:00:00');
  await expect(page.locator('html')).toBeHidden();
  // The same when the browser brings back a page that was left like this.
  await page.evaluate(() => dispatchEvent(new PageTransitionEvent('pageshow')));
  await expect(page.getByRole('alert')).toContainText('had not used the portal for a while');
});

test('a window closed without signing out leaves nothing to the next one', async ({
  page,
  context,
}) => {
  await signIn(page, 'emma.employee');
  await expect(page).toHaveURL('/employee/dashboard');
  await page.close();
  const nextDay = await context.newPage();
  await nextDay.clock.install({ time: Date.now() + 9 * 60 * 60_000 });
  await nextDay.goto('/employee/profile');
  await nextDay.clock.runFor(1000);
  await expect(nextDay.getByLabel('Username')).toBeVisible();
  const kept = await nextDay.evaluate(() => Object.keys(localStorage));
  for (const key of ['ID_TOKEN', 'LOGGED_IN', 'userEmailAddress']) expect(kept).not.toContain(key);
});

test('nor is anybody asked the next day whether its user may be logged out', async ({
  page,
  context,
}) => {
  await page.goto('/');
  const closedLater = await signInElsewhere(context);
  await closedLater.close();
  await page.clock.setSystemTime(Date.now() + 9 * 60 * 60_000);
  await typeCredentials(page, 'clara.client', 'wrong');
  await expect(page.getByText('password is incorrect')).toBeVisible();
});
