import type { Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures.ts';
import { clickBar, openTimesheet } from './moves.ts';

const employees = (page: Page) => page.getByRole('table', { name: 'Employees' });

async function openSearch(page: Page, user = 'clara.client') {
  await signIn(page, user);
  await page.getByRole('link', { name: 'Employees', exact: true }).click();
  await expect(
    employees(page)
      .getByRole('button', { name: /^Actions for/ })
      .first(),
  ).toBeVisible();
}

test('search, filter and sort, open an employee, and come back to the list without a request', async ({
  page,
}) => {
  let searches = 0;
  page.on('request', (request) => {
    if (request.url().endsWith('/ClientEmployeeLstSearch')) searches++;
  });
  await openSearch(page, 'mona.many');
  await page.getByLabel('This company only').uncheck();
  await page.getByRole('button', { name: 'Status: Active' }).click();
  await page.getByRole('button', { name: 'All', exact: true }).click();
  await page.getByRole('button', { name: 'Sorted By: Name' }).click();
  await page.getByRole('button', { name: 'Client ID', exact: true }).click();
  await page.getByPlaceholder('Title').fill('er');
  await page.getByRole('button', { name: 'Columns' }).click();
  await page.getByLabel('Birth Date', { exact: true }).uncheck();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Next page' }).click();
  await expect(page.getByText(/Page 2 of/)).toBeVisible();

  const row = employees(page).locator('tbody tr').first();
  const [text, asked] = [await row.innerText(), searches];
  const name = row.getByRole('button').first();
  const heading = page.getByRole('heading', { name: await name.innerText(), level: 1 });
  await name.click();
  await expect(heading).toBeVisible();
  await page.getByRole('link', { name: 'Employee Search' }).click();
  await expect.poll(() => row.innerText()).toBe(text);
  await expect(page.getByRole('button', { name: 'Sorted By: ClientID' })).toBeVisible();
  expect(searches).toBe(asked);

  await page.getByRole('button', { name: 'Clear Filters' }).click();
  await expect(page.getByPlaceholder('Title')).toHaveValue('');
});

test('"back", a reload and a new tab stay with the company whose record was open', async ({
  page,
}) => {
  await openSearch(page, 'mona.many');
  await page.getByLabel('This company only').uncheck();
  // He works for two companies, under one number.
  await page.getByPlaceholder('Employee Name').fill('Several, Sergio');
  const companies = ['1002', '1001', '1002'];
  const recordAt = (tab: Page, company: string) => tab.getByText(`(${company}) · `);
  for (const company of companies) {
    const row = employees(page).getByRole('row').filter({ hasText: company });
    await row.getByRole('button', { name: 'Several, Sergio' }).click();
    await expect(recordAt(page, company)).toBeVisible();
    await page.getByRole('link', { name: 'Employee Search' }).click();
  }
  for (const company of companies.toReversed()) {
    await page.goBack();
    await expect(recordAt(page, company)).toBeVisible();
    await page.reload();
    await expect(recordAt(page, company)).toBeVisible();
    const opened = page.context().waitForEvent('page');
    await page.getByRole('link', { name: 'Employment' }).click({ modifiers: ['ControlOrMeta'] });
    const tab = await opened;
    await expect(recordAt(tab, company)).toBeVisible();
    await tab.close();
    await page.goBack();
  }
});

test('a small window leaves the actions of each employee in view, a wide one hides only what the user did', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1024, height: 768 });
  await openSearch(page);
  const actions = employees(page).getByRole('button', { name: /^Actions for/ });
  await expect(actions.first()).toBeInViewport({ ratio: 1 });
  const heading = (name: string) => employees(page).getByRole('columnheader', { name });
  await expect(heading('Location')).toBeHidden();
  await page.getByRole('button', { name: 'Columns' }).click();
  await page.getByLabel('Title', { exact: true }).last().uncheck();
  await page.setViewportSize({ width: 1440, height: 768 });
  await expect(heading('Location')).toBeVisible();
  await expect(heading('Title')).toBeHidden();
});

test('from a bar to an employee, and back to the same counts', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/analytics');
  await page.getByRole('button', { name: 'Employee Direct Deposit' }).click();
  const chart = page.getByRole('img', { name: 'Employee Direct Deposit' });
  await clickBar(chart, 0.3);
  const dialog = page.getByRole('dialog', { name: 'Employee List - ENROLLED' });
  const name = await dialog.locator('.list-group-item span').first().innerText();
  await dialog.getByRole('button', { name }).first().click();
  await expect(page.getByRole('heading', { name, level: 1 })).toBeVisible();
  await expect(page).toHaveURL(/\/details\/empDirectDeposit$/);
  await page.goBack();
  await expect(chart).toBeVisible();
});

test("an employee's name in a timesheet opens the profile summary, and from there the full page", async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await openTimesheet(page);
  await page.getByRole('button', { name: 'Bose, Simon', exact: true }).click();
  const summary = page.getByRole('dialog', { name: 'Employee Profile Summary' });
  await expect(summary).toContainText('Simon Bose');
  await expect(summary.getByRole('heading', { name: 'State 1' })).toBeVisible();
  await summary.getByRole('button', { name: '401(k) Summary' }).click();
  await expect(summary.getByRole('table', { name: 'Employee 401(k) Summary' })).toBeVisible();
  await summary.getByRole('button', { name: 'View Full Profile' }).click();
  await expect(page.getByRole('heading', { name: 'Bose, Simon', level: 1 })).toBeVisible();
});

test('who may see it, finds who is in onboarding', async ({ page }) => {
  await openSearch(page);
  await page.getByRole('button', { name: 'Active Onboarding' }).click();
  const dialog = page.getByRole('dialog', { name: 'Active Onboarding' });
  await expect(dialog.getByRole('listitem').first()).toContainText(/ready to hire|in progress/i);
  const site = page.waitForEvent('popup');
  await dialog.getByRole('button', { name: 'Manager Onboarding' }).click();
  await (await site).waitForURL(/HandbookLoginServlet\?type=manager&sessionToken=.+&O_CUST_ID=/);
});
