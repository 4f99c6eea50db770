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
