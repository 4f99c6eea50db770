/*
 * Follows people who have more than one company or more than one portal. The first two tests
 * change the company through `enterCompany`, once with success and once with a failure; the last
 * one goes between the client and the employee portal through a login dialog. Address, focus and
 * the value of the company box tell where the user has ended up.
 */
import type { Page } from '@playwright/test';
import { expect, provoke, signIn, test } from './fixtures.ts';
import { closeDialog } from './moves.ts';

const company = (page: Page) => page.getByRole('combobox', { name: 'Company' });

/**
 * Waits for a known option before typing, so that the list of companies is there to be searched.
 * Names match in part and in any case: `1003` and `logistics` both pick "Bluebird Logistics
 * (1003)".
 */
async function enterCompany(page: Page, text: string) {
  await company(page).click();
  await expect(page.getByRole('option', { name: 'Bluebird Cafés' })).toBeVisible();
  await company(page).fill(text);
  await page.getByRole('option', { name: text }).click();
}

test('a client user finds another company by typing', async ({ page }) => {
  await signIn(page, 'mona.many');
  await page.goto('/client/reports/reports-listing');
  // Who types and goes elsewhere stays in the company, whether or not that names another one.
  for (const typed of ['logis', 'Bluebird Lo']) {
    await company(page).fill(typed);
    await page.keyboard.press('Tab');
    await expect(company(page)).toHaveValue('Bluebird Bakeries (1001)');
    await company(page).fill(typed);
    await page.getByRole('link', { name: 'Support' }).first().click();
    await expect(company(page)).toHaveValue('Bluebird Bakeries (1001)');
  }
  // Started before the company is entered, or the request could pass unnoticed.
  const joined = page.waitForRequest('**/portalToggle');
  await enterCompany(page, '1003');
  expect((await joined).postDataJSON()).toMatchObject({
    requestType: 'JOIN',
    userId: 'mona.many.1003',
  });
  await expect(page).toHaveURL('/client/dashboard');
  await expect(page.getByRole('heading', { name: 'Dashboard', level: 1 })).toBeFocused();
  await expect(company(page)).toHaveValue('Bluebird Logistics (1003)');
  // The new company must outlast the memory of the page.
  await page.reload();
  await expect(company(page)).toHaveValue('Bluebird Logistics (1003)');
});

test('who cannot enter a company stays in the former one', async ({ page }) => {
  await signIn(page, 'mona.many');
  await provoke(page, 'callWebAuthPortalToggle', 'failure');
  await enterCompany(page, 'logistics');
  await expect(page.getByRole('alertdialog')).toContainText('Something went wrong');
  await closeDialog(page);
  // Closing the message gives the focus back to the box, which shows the former company again and
  // not the typed text.
  await expect(company(page)).toBeFocused();
  await expect(company(page)).toHaveValue('Bluebird Bakeries (1001)');
  await expect(page.getByRole('heading', { name: 'Dashboard', level: 1 })).toBeVisible();
});

test('a person goes from one portal to the other and back', async ({ page }) => {
  await signIn(page, 'peter.password');
  await page.getByRole('link', { name: 'Reports', exact: true }).click();
  await expect(page).toHaveURL(/reports/);
  const toggle = async () => {
    await page.getByRole('button', { name: 'Password, Peter' }).click();
    await page.getByRole('button', { name: 'Go to employee portal' }).click();
  };
  await toggle();
  const login = page.getByRole('dialog', { name: 'Employee Login' });
  await expect(login).toBeVisible();
  // Going back closes the dialog but does not leave the page, so `toggle` works again right after.
  await page.evaluate(() => history.back());
  await expect(login).toBeHidden();
  await toggle();
  // The name for the other portal is filled in already, and it differs from the one used to sign
  // in.
  await expect(login.getByLabel('Username')).toHaveValue('peter.works');
  await login.getByLabel('Password').fill('guessed');
  await page.keyboard.press('Enter');
  await expect(login.getByRole('alert')).toContainText('incorrect');
  // Whoever has erred types all of it again.
  await page.keyboard.type('Portal!2026');
  await login.getByRole('button', { name: 'Sign in' }).click();
  await expect(page).toHaveURL('/employee/dashboard');

  // What the browser remembers belongs to the other portal.
  await page.goBack();
  await expect(page).toHaveURL('/employee/dashboard');
  await page.getByRole('button', { name: 'Password, Peter' }).click();
  await page.getByRole('button', { name: 'Go to client portal' }).click();
  await page
    .getByRole('dialog', { name: 'Client Login' })
    .getByLabel('Password')
    .fill('Portal!2026');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/client/dashboard');
});
