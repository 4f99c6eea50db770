import { read, utils } from '@e965/xlsx';
import { choose, expect, lastYear, signIn, test } from './fixtures.ts';
import { download, openWaitingPayroll, printReport, searchReport } from './moves.ts';

test('an approver sorts the checks of the waiting payroll anew, prints them, and comes back to it', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  const batchNumber = await openWaitingPayroll(page);

  await page.getByRole('link', { name: 'Check Journal' }).click();
  await expect(page.getByRole('textbox', { name: 'Batch' })).toHaveValue(batchNumber);
  await expect(page.getByLabel('Sort 1')).toHaveValue('Department');
  await page.getByRole('searchbox', { name: 'Search' }).fill('subtotals: department');
  await expect(page.getByRole('rowheader', { name: 'SUBTOTALS: DEPARTMENT Bakery' })).toBeVisible();

  await choose(page, 'Sort 1', 'Shift');
  await page.getByLabel('Page break').first().check();
  await searchReport(page, 'subtotals: shift');
  await expect(page.getByRole('rowheader', { name: 'SUBTOTALS: SHIFT Night' })).toBeVisible();
  expect(await printReport(page)).toContain('blob:');

  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(page.getByRole('button', { name: 'Submit', exact: true })).toBeVisible();
  await expect(page.getByText(batchNumber, { exact: true })).toBeVisible();
});

test('an allocation that is too wide for paper is saved as a spreadsheet at once', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/reports/reports-listing/client-allocation');
  await page.getByLabel('By Year').check();
  await choose(page, 'Year', lastYear);
  await choose(page, 'Batch', /\d/);
  await choose(page, 'Allocation Format', 'BY CODE');
  const file = await download(page.getByRole('button', { name: 'View Report' }));
  const { Sheets } = read(file.bytes);
  const cells = utils.sheet_to_json<unknown[]>(Sheets['data'], { header: 1 }).flat();
  expect(cells).toContain('PAID TIME OFF');
  expect(cells).toContain('GRAND TOTALS');
  await expect(page.getByRole('columnheader', { name: 'Paid Time Off' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'PRINT' })).toBeHidden();
});
