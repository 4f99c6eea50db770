import { read, utils } from '@e965/xlsx';
import type { Page } from '@playwright/test';
import { choose, downloadCsv, expect, lastYear, signIn, test } from './fixtures.ts';
import { download, printReport, runReport, searchReport } from './moves.ts';

const reports = '/client/reports/reports-listing';

async function type(page: Page, field: string, date: string) {
  await page.getByLabel(field, { exact: true }).fill(date);
  await page.getByLabel(field, { exact: true }).press('Tab');
}

/** Columns of the grid, headings first. */
function column(page: Page, heading: string) {
  return page.getByRole('table').evaluate((table: HTMLTableElement, heading) => {
    const rows = [...table.rows].map((row) =>
      [...row.cells].map((cell) => cell.textContent.trim()),
    );
    const index = rows[0].indexOf(heading);
    return rows.slice(1).map((row) => row[index]);
  }, heading);
}

test('a subtotalled report is run, sorted, printed and downloaded', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto(`${reports}/time-off-absence-summary`);
  await choose(page, 'Employee Status', 'ALL EMPLOYEES');
  await choose(page, 'Absence Code', 'ALL ABSENCE CODES');
  await choose(page, 'Sort 1', 'Department');
  await page.getByLabel('Subtotal').first().check();
  await page.getByLabel('Page break').first().check();
  await searchReport(page, 'totals');
  await expect(page.getByRole('cell', { name: 'SUBTOTALS: DEPARTMENT Bakery' })).toBeVisible();
  await expect(page.getByRole('cell', { name: 'GRAND TOTALS' })).toBeVisible();
  await page.getByRole('searchbox', { name: 'Search' }).fill('');

  await page.getByRole('button', { name: 'Employee Name' }).click();
  const names = (await column(page, 'Employee Name')).filter(Boolean);
  expect(names).toEqual(names.toSorted((a, b) => a.localeCompare(b)));

  expect(await printReport(page)).toContain('blob:');

  await page.getByRole('button', { name: 'Download' }).click();
  const xlsx = page.getByRole('button', { name: 'Download XLSX', exact: true });
  const { Sheets } = read((await download(xlsx)).bytes);
  const cells = utils.sheet_to_json<unknown[]>(Sheets['data'], { header: 1 }).flat();
  expect(cells).toContain(
    'Department Order: 1   Department Subtotal: Yes   Department Pagebreak: Yes',
  );
  expect(cells).toContain('GRAND TOTALS');
});

test('reports agree on a batch and on the hours of one employee', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto(`${reports}/gross-net-lastname`);
  await choose(page, 'Year', lastYear);
  await choose(page, 'Batch', /\d/);
  await runReport(page);
  const [employeeId] = await column(page, 'Emp ID');

  await page.goto(`/client/employees/employee/${employeeId}/details/employeeReports`);
  await page.getByRole('link', { name: 'Average Hours' }).click();
  await type(page, 'Start Pay Date', `01/01/${lastYear}`);
  await type(page, 'End Pay Date', `12/31/${lastYear}`);
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByRole('table')).toContainText(employeeId);
  expect(await column(page, 'Employee ID')).toEqual([employeeId]);
  expect(await downloadCsv(page)).toMatch(new RegExp(`^Employee: .+ - ${employeeId},`, 'm'));
  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(page.getByRole('link', { name: 'Average Hours' })).toBeVisible();
});
