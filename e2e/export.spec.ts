import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { read, utils } from '@e965/xlsx';
import { expect, nextDocument, test } from './fixtures.ts';

test.beforeEach(async ({ page }) => {
  await page.goto('/development/exports');
});

/** Saves while other exports may be under way, and gives the file. */
async function save(page: Page, button: string, extension: string): Promise<Buffer> {
  const [download] = await Promise.all([
    page.waitForEvent('download', (file) => file.suggestedFilename().endsWith(extension)),
    page.getByRole('button', { name: `Save ${button}`, exact: true }).click(),
  ]);
  return readFile(await download.path());
}

test('a long report is saved while the page stays usable', async ({ page }) => {
  await page.getByLabel('Rows').selectOption('5000');
  const pdf = save(page, 'One table', '.pdf');
  await expect(page.getByText('Preparing One table...')).toBeVisible();
  await page.getByLabel('Rows').selectOption('30');
  const { Sheets } = read(await save(page, '.xlsx', '.xlsx'));
  const rows = utils.sheet_to_json<unknown[]>(Sheets['data'], { header: 1 });
  expect(rows.at(-1)).toContain(35756.25);
  expect((await pdf).subarray(0, 5).toString()).toBe('%PDF-');
  await expect(page.getByText('Preparing')).toBeHidden();
});

test('a page region is printed as a picture, in a window of its own', async ({ page }) => {
  const preview = nextDocument(page);
  await page.getByRole('button', { name: 'Print Picture of the table' }).click();
  expect(await preview).toMatch(/^blob:/);
});
