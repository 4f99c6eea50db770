/*
 * Runs the benefits payroll register twice, first with a range the page turns down, then with one
 * it accepts, and checks the table and its CSV export. The start date is entered once and stays in
 * force for both runs.
 */
import { choose, downloadCsv, expect, lastYear, signIn, test } from './fixtures.ts';
import { closeDialog } from './moves.ts';

const reports = '/client/reports/reports-listing';

test('the benefits of a month are compared for joined companies', async ({ page }) => {
  const run = async (lastDay: string) => {
    await page.getByLabel('Pay Date To', { exact: true }).fill(lastDay);
    await page.getByRole('button', { name: 'View Report' }).click();
  };
  await signIn(page, 'mona.many');
  await page.goto(`${reports}/benefits-payroll-register`);
  await page.getByLabel('Pay Date From', { exact: true }).fill(`05/01/${lastYear}`);
  await run(`06/15/${lastYear}`);
  const notice = page.getByRole('alertdialog', { name: 'Notice' });
  await expect(notice).toContainText('falls within a single month');
  await closeDialog(notice);

  await page.getByLabel('Subtotal').check();
  await page.getByLabel('Include Client Joins?').check();
  // From 05/01 to 06/15 touches two months and only brings the notice; from 05/01 to 05/31 stays
  // within one.
  await run(`05/31/${lastYear}`);
  const search = page.getByRole('searchbox', { name: 'Search' });
  await search.fill('totals');
  await expect(page.getByRole('rowheader', { name: /^SUBTOTALS: LOCATION/ }).first()).toBeVisible();
  await choose(page, 'Sort By', 'Department');
  await expect(page.getByRole('columnheader', { name: 'Department' })).toBeVisible();
  await search.fill('totals');
  await expect(
    page.getByRole('rowheader', { name: 'SUBTOTALS: DEPARTMENT Kitchen' }),
  ).toBeVisible();

  const file = await downloadCsv(page);
  expect(file).toContain('Client Join: Y  Clients: 1001,1002,1003');
  // The m flag lets ^ match at the start of a line within the file. A name holds a comma, so
  // quotes around it are allowed for.
  expect(file).toMatch(/^Kitchen,"?[^,]+, [^,]+"?,1002,/m);
  expect(file).toMatch(/^Warehouse,"?[^,]+, [^,]+"?,1003,/m);
});
