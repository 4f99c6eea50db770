import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { expect, provoke, signIn, test } from './fixtures.ts';
import { changePayRate, openAction } from './moves.ts';

async function openReport(page: Page, name: string) {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employee/E10001/details/employeeReports');
  await page.getByText(name, { exact: true }).click();
  await expect(page.getByRole('heading', { name })).toBeVisible();
}

test('all sections of a record are one file, once the last has been read', async ({ page }) => {
  await openReport(page, 'Employee Personal Information');
  await expect(page.getByText('Emergency Contact')).toBeVisible();
  await provoke(page, 'employeePersonalInformation', 'failure');
  await page.getByRole('button', { name: 'All', exact: true }).click();
  await expect(page.getByRole('alert')).toContainText('Something went wrong');
  await expect(page.getByText('State Government')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('alert')).toBeHidden();

  // The file holds what was shown at the click, however long the page takes to begin.
  const goneOn = Promise.withResolvers<void>();
  await page.route('**/*.js', (route) => goneOn.promise.then(() => route.continue()));
  const awaited = page.waitForEvent('download');
  const button = page.getByRole('button', { name: 'DOWNLOAD' });
  await button.click();
  await expect(button).toBeDisabled();
  await page.getByRole('button', { name: 'Address', exact: true }).click();
  // In the copy for the file.
  await expect(page.getByText('State Government')).toHaveCount(1);
  goneOn.resolve();
  const download = await awaited;
  expect(download.suggestedFilename()).toMatch(/^Employee Personal Information-\d+-report\.pdf$/);
  const pages = (await readFile(await download.path(), 'latin1')).match(/\/Type \/Page\b/g);
  expect(pages?.length).toBeGreaterThan(3);
});

test('a record shows a raise as soon as it is given', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await openReport(page, 'Employee Information Inquiry');
  await expect(page.getByText('Current Pay Rate')).toBeVisible();
  const dialog = await openAction(page, 'Pay Rate Change');
  await changePayRate(dialog, '33.25', '03/05/2024');
  await expect(dialog).toBeHidden();
  await expect(page.getByText('33.25', { exact: true })).toBeVisible();
});
