import { inflateSync } from 'node:zlib';
import { read, utils } from '@e965/xlsx';
import type { Page } from '@playwright/test';
import { choose, dayText, expect, lastYear, signIn, test } from './fixtures.ts';
import { changePayRate, download, openAction } from './moves.ts';

const reports = '/client/employees/employee/E10003/details/employeeReports';

async function chooseDates(page: Page, start: string, end: string) {
  await page.getByLabel('Start Date').fill(start);
  await page.getByLabel('End Date').fill(end);
}

async function downloadAs(page: Page, format: string): Promise<Buffer> {
  await page.getByRole('button', { name: 'Download' }).click();
  const button = page.getByRole('button', { name: `Download ${format}`, exact: true });
  return (await download(button)).bytes;
}

/** What the pages of a PDF write, in its order. */
function textsOf(pdf: Buffer): string[] {
  const pages = pdf
    .toString('latin1')
    .matchAll(/FlateDecode[^>]*>>\s*stream\r?\n([^]*?)endstream/g);
  return [...pages]
    .map(([, packed]) => inflateSync(Buffer.from(packed, 'latin1')).toString('latin1'))
    .flatMap((page) => [...page.matchAll(/\((.+?)\) Tj/g)].map(([, text]) => text));
}

test('a year of vouchers has the same totals on the screen, in the PDF and in the spreadsheet', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto(`${reports}/employee-voucher-summary`);
  await chooseDates(page, `01/01/${lastYear}`, `12/31/${lastYear}`);
  await page.getByRole('button', { name: 'View Report' }).click();
  const totals = page.getByRole('row').last().getByRole('cell');
  await expect(totals.nth(7)).toContainText(/\$\d\d,\d{3}\.\d\d/);
  const shown = (await totals.allInnerTexts()).slice(5).map((text) => text.trim());

  const printed = textsOf(await downloadAs(page, 'PDF'));
  const start = printed.indexOf('Report Totals') + 1;
  expect(printed.slice(start, start + 10)).toEqual(shown);

  const { Sheets } = read(await downloadAs(page, 'XLSX'));
  const lines = utils.sheet_to_json<unknown[]>(Sheets['data'], { header: 1, defval: '' });
  const amounts = shown.map((text) => Number(text.replace(/[$,]/g, '')));
  expect(lines.at(-1)).toEqual(['Report Totals : ', '', '', '', '', ...amounts]);
});

test('a raise stands in the web changes a moment later', async ({ page }) => {
  const today = dayText();
  await signIn(page, 'clara.client');
  await page.goto(`${reports}/employee-web-changes`);
  await choose(page, 'Status Type', 'ALL');
  await chooseDates(page, today, today);
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByText('No records found.')).toBeVisible();

  const dialog = await openAction(page, 'Pay Rate Change');
  await changePayRate(dialog, '41.25', '03/05/2024');
  await expect(dialog).toBeHidden();
  const change = page.getByRole('row', { name: 'Pay Rate' });
  await expect(change).toContainText('Clara Client');
  await expect(change).toContainText('41.25');
});
