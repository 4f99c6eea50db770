/*
 * Plays payroll, invoices and tax forms around New Year against a back office that is started for
 * each test on a chosen date. The same date is installed as the browser's clock before the first
 * page loads, so that server and page agree on the year. The first test follows one payroll from
 * approval by the client to the employee's pay stub; the second downloads the employer's copies in
 * January.
 */
import { readFile } from 'node:fs/promises';
import { startBackOffice } from '../back-office/server.ts';
import { choose, expect, holdUp, signIn, test as anyDay } from './fixtures.ts';
import { closeDialog, logOut, openWaitingPayroll } from './moves.ts';

/**
 * The date is an option, so a group of tests can replace it with test.use. Months count from zero:
 * 11 is December, and the default is the 29th at nine in the morning.
 */
const test = anyDay.extend<{ today: Date }>({
  today: [new Date(2025, 11, 29, 9), { option: true }],
  // Depends on the date, so a server that knows the right day is running before the test asks for
  // an address. Everything after use runs when the test is over and shuts the server down.
  baseURL: async ({ today }, use) => {
    const staticFolder = process.env['STATIC_FOLDER'] ?? 'dist/journeys';
    const options = { today, staticFolder, storagePassphrase: 'journeys' };
    const { url, close } = await startBackOffice(options);
    await use(url);
    await close();
  },
});

test('a payroll of December is paid in January, and each year keeps what belongs to it', async ({
  page,
  today,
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
  // The list first holds only the invoice of January 2, 2026, though the clock still says
  // December: it goes by the day of payment. The invoice of December 26 appears once 2025 is
  // chosen.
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
  // The figure is read from the stub and looked for again under Time Off, so the two pages have to
  // agree, whatever the balance is.
  const available = await vacation.last().innerText();
  await closeDialog(stub);

  await page.getByRole('link', { name: 'Time Off' }).click();
  const balances = page.getByRole('definition');
  await expect(balances.filter({ hasText: available }).first()).toBeVisible();
  await expect(balances.filter({ hasText: '12/28/2025' })).toHaveCount(3);
  await page.getByRole('link', { name: 'Tax Statements' }).click();
  await expect(page.getByRole('button', { name: 'W-2 (2024)' })).toBeVisible();
});

test.describe('in January', () => {
  // Month 0 is January. The server depends on this date and is started with it too.
  test.use({ today: new Date(2026, 0, 15, 9) });

  test('copies for the employer are found by the search, at most 300 at once', async ({
    page,
    today,
  }) => {
    await page.clock.install({ time: today });
    await signIn(page, 'lara.large');
    await page.getByRole('button', { name: 'Search', exact: true }).click();
    await page.getByRole('search').getByRole('searchbox').fill('Tax Statements');
    await page.getByRole('search').getByRole('button', { name: 'Tax Statements' }).click();
    const copies = page.getByRole('dialog', { name: 'Tax Statements' });
    await choose(copies, 'Employees', 'SELECT ALL');
    // Asking for four digits makes the reading wait until the whole staff is selected. 'Selected
    // Employees Count: 1234' is split at the colon and gives 1234.
    const count = copies.getByText(/Selected Employees Count: \d{4}/);
    const all = Number((await count.innerText()).split(': ')[1]);
    // The first option is skipped and the second name taken. Typing that name and leaving the
    // field deselects the employee, so the count falls by one.
    const [, name] = await page.getByRole('option').allInnerTexts();
    await copies.getByRole('combobox', { name: 'Employees' }).fill(name);
    await page.keyboard.press('Tab');
    await expect(count).toContainText(`${all - 1}`);
    const get = copies.getByRole('button', { name: 'Download W-2s' });
    await get.click();
    await expect(copies.getByRole('alert')).toContainText('at once is 300.');

    await copies.getByRole('button', { name: 'Unselect ALL' }).click();
    await expect(get).toBeDisabled();
    await copies.getByRole('combobox', { name: 'Employees' }).click();
    for (const index of [1, 2]) await page.getByRole('option').nth(index).click();
    await page.keyboard.press('Escape');
    const download = page.waitForEvent('download');
    // The request is held so that the dialog can be closed while the file is still on its way; the
    // download has to arrive all the same.
    const goOn = await holdUp(page, 'getDynamicW2EmpPDFFormData');
    await get.click();
    await copies.getByRole('button', { name: 'Cancel' }).click();
    goOn();
    // Latin-1 turns each byte into one character, so a binary file can be searched as text. Two
    // chosen employees must give two forms.
    const text = await readFile(await (await download).path(), 'latin1');
    expect(text.match(/Form W-2 /g)).toHaveLength(2);
  });
});
