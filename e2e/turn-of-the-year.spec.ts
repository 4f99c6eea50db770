import { startBackOffice } from '../back-office/server.ts';
import { choose, expect, signIn, test as anyDay } from './fixtures.ts';
import { closeDialog, logOut, openWaitingPayroll } from './moves.ts';

const today = new Date(2025, 11, 29, 9);

const test = anyDay.extend({
  baseURL: async ({}, use) => {
    const staticFolder = process.env['STATIC_FOLDER'] ?? 'dist/journeys';
    const options = { today, staticFolder, storagePassphrase: 'journeys' };
    const { url, close } = await startBackOffice(options);
    await use(url);
    await close();
  },
});

test('a payroll of December is paid in January, and each year keeps what belongs to it', async ({
  page,
}) => {
  await page.clock.install({ time: today });
  await signIn(page, 'clara.client');
  await openWaitingPayroll(page);
  await page.getByLabel('Approve for processing').check();
  await page.getByRole('button', { name: 'Submit' }).click();
  const status = page.getByRole('alertdialog', { name: 'Payroll Review Status' });
  await status.getByRole('button').first().click();
  const approved = page.getByRole('table', { name: 'Last approved payrolls' });
  await expect(approved.getByRole('row', { name: 'January 2, 2026' })).toBeVisible();

  await page.getByRole('link', { name: 'Analytics' }).click();
  const invoices = page.getByRole('table', { name: 'Invoices' }).locator('tbody tr');
  await expect(invoices).toHaveCount(1);
  await expect(invoices).toContainText('01/02/2026');
  await choose(page, 'Year', '2025');
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(invoices.first()).toContainText('12/26/2025');
  await logOut(page);

  await signIn(page, 'emma.employee');
  await page.getByRole('link', { name: 'Compensation' }).click();
  await page.getByRole('row', { name: '01/02/2026' }).getByRole('button').first().click();
  const stub = page.getByRole('dialog', { name: /^Pay stub details/ });
  await expect(stub).toContainText('12/22/2025 thru 12/28/2025');
  // The year's pay begins anew, its time off doesn't yet.
  const earned = stub.getByRole('table', { name: 'YTD Earnings' }).getByRole('row');
  await expect(earned.filter({ hasText: 'Regular' })).toContainText('32.00');
  const vacation = stub.getByRole('row', { name: /^Vacation/ }).getByRole('cell');
  const available = await vacation.last().innerText();
  await closeDialog(stub);

  await page.getByRole('link', { name: 'Time Off' }).click();
  const balances = page.getByRole('definition');
  await expect(balances.filter({ hasText: available }).first()).toBeVisible();
  await expect(balances.filter({ hasText: '12/28/2025' })).toHaveCount(3);
  await page.getByRole('link', { name: 'Tax Statements' }).click();
  await expect(page.getByRole('button', { name: 'W-2 (2025)' })).toBeVisible();
});
