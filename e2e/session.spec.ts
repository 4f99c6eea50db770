import type { Page } from '@playwright/test';
import { expect, provoke, signIn, test } from './fixtures.ts';

const extension = '**/NsShGenExtendSession';
const logOff = '**/NsShGenLogOffSession';

test('a reload keeps the session and tells the back office', async ({ page }) => {
  await signIn(page, 'clara.client');
  const extended = page.waitForRequest(extension);
  await page.reload();
  expect((await extended).postDataJSON().JSONIN.sessionToken).toBeTruthy();
  await expect(page).toHaveURL('/client/dashboard');
});

test('an idle user is warned, may stay, and is signed out in the end', async ({ page }) => {
  await page.clock.install();
  await signIn(page, 'emma.employee');
  await page.waitForLoadState('networkidle');
  // A release has taken all files away.
  await page.route('**/*.js', (route) => route.fulfill({ status: 404 }));
  const warning = page.getByRole('dialog', { name: 'Your session is about to end' });
  await page.clock.runFor('25:01');
  await expect(warning).toHaveAccessibleDescription(/signed out in 4 min/);
  const extended = page.waitForRequest(extension);
  await page.keyboard.press('Enter');
  await extended;
  await expect(warning).toBeHidden();

  await page.unroute('**/*.js');
  const ended = page.waitForRequest(logOff);
  await page.clock.runFor('30:02');
  expect((await ended).postDataJSON().JSONIN.source).toBe('Timer - timed out');
  await page.clock.runFor(200);
  await expect(page.getByLabel('Username')).toBeVisible();
  await expect(page.getByRole('alert')).toContainText('had not used the portal for a while');
  expect(await page.evaluate(() => Object.keys(localStorage))).not.toContain('ID_TOKEN');
});

test('a session that the back office ended leads to the sign-in page, which says why', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await provoke(page, 'getSessionTokenExtended', 'ended', 'You signed in elsewhere.');
  await page.reload();
  await expect(page.getByText('You signed in elsewhere.')).toBeVisible();
});

test('a tab that shows a former company asks to be reloaded', async ({ page, context }) => {
  await signIn(page, 'mona.many');
  const otherTab = await context.newPage();
  await otherTab.goto('/client/dashboard');
  const company = (tab: Page) => tab.getByRole('combobox', { name: 'Company' });
  const change = async (tab: Page, to: string) => {
    await company(tab).fill(to);
    await tab.getByRole('option', { name: to }).click();
    await expect(tab.getByRole('heading', { name: 'Dashboard', level: 1 })).toBeFocused();
  };
  const look = (tab: Page) =>
    tab.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await change(otherTab, '1003');
  await look(page);
  const question = page.getByRole('dialog').or(page.getByRole('alertdialog'));
  await expect(question).toContainText('another company or user');
  await question.getByRole('button', { name: 'Reload' }).click();
  await expect(company(page)).toHaveValue('Bluebird Logistics (1003)');

  // Once it shows the right company again, nobody is asked.
  await change(otherTab, '1001');
  await look(page);
  await expect(question).toBeVisible();
  await change(otherTab, '1003');
  await look(page);
  await expect(question).toBeHidden();
});
