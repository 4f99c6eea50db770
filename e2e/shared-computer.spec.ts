import { chromium, type Page } from '@playwright/test';
import { findWholeBrowser } from '../scripts/browser.mjs';
import { expect, signIn, test, typeCredentials } from './fixtures.ts';

async function logOut(page: Page) {
  await page.getByRole('button', { name: 'Log out' }).click();
  await expect(page.getByLabel('Username')).toBeVisible();
}

const birthDate = (page: Page) => page.getByText('Birth Date');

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
  await otherTab.goto('/employee/profile');
  await expect(birthDate(otherTab)).toBeVisible();
  await logOut(page);
  await expect(otherTab.getByLabel('Username')).toBeVisible();
  await expect(birthDate(otherTab)).toBeHidden();
});

test('a tab in the background leaves whoever signs in next alone', async ({ page, context }) => {
  await signIn(page, 'emma.employee');
  const otherTab = await context.newPage();
  await otherTab.goto('/employee/profile');
  await expect(birthDate(otherTab)).toBeVisible();
  const turn = (isHidden: boolean) =>
    otherTab.evaluate((isHidden) => {
      Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, isHidden);
  await turn(true);
  await logOut(page);
  await expect(otherTab.locator('html')).toBeHidden();
  await typeCredentials(page, 'clara.client');
  await expect(page).toHaveURL('/client/dashboard');
  await expect(otherTab).toHaveURL('/employee/profile/personal');
  await turn(false);
  await expect(otherTab).toHaveURL('/client/dashboard');
  await page.reload();
  await expect(page).toHaveURL('/client/dashboard');
});

test('a computer that slept for hours shows nothing of its user', async ({ page }) => {
  await page.clock.install();
  await signIn(page, 'emma.employee');
  await page.goto('/employee/profile');
  await expect(birthDate(page)).toBeVisible();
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
