import { readFile } from 'node:fs/promises';
import { expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { closeDialog, download } from './moves.ts';

test('reports are found, starred and opened', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.getByRole('link', { name: 'Reports', exact: true }).click();
  await page.getByRole('button', { name: 'Filter By' }).click();
  await page.getByRole('button', { name: 'HR', exact: true }).click();
  await expect(page.getByRole('link', { name: 'Average Hours' })).toBeHidden();
  const saved = page.waitForResponse('**/ClientUpdReportFavorites');
  await page.getByRole('button', { name: 'Favorite: Birthdays' }).click();
  await saved;

  await page.getByRole('link', { name: 'Favorites' }).click();
  await expect(page.getByRole('row')).toHaveCount(2);
  await page.getByRole('link', { name: 'Birthdays' }).click();
  await expect(page.getByRole('heading', { name: 'Birthdays' })).toBeVisible();

  await page.getByRole('button', { name: 'Search' }).click();
  await page.getByRole('search').getByRole('searchbox').fill('information');
  await provoke(page, 'clientReportsInformationDownload', 'failure');
  await page.getByRole('button', { name: 'Information Download' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  const file = await download(page.getByRole('button', { name: 'INFORMATION DOWNLOAD -1001' }));
  expect(file.name).toMatch(/^Information Download -1001_export_\d+\.csv$/);
  expect(file.bytes.toString()).toMatch(/^\uFEFFDATE,CLIENT ID,RPT TIME,.*JOB TITLE\n.*,1001,/);
});

test('the employees of all companies come as one file, also once its dialog is closed', async ({
  page,
}) => {
  await signIn(page, 'mona.many');
  await page.goto('/client/reports/reports-listing?tabSubTitle=Confirm your bank account');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('All Reports');
  await page.getByRole('link', { name: 'Information Download' }).click();
  const dialog = page.getByRole('dialog', { name: 'Information Download' });
  await dialog.getByLabel('Include associated clients').check();
  const goOn = await holdUp(page, 'clientReportsInformationDownload');
  const saved = page.waitForEvent('download');
  await dialog.getByRole('button', { name: 'Download Report' }).click();
  await closeDialog(dialog);
  goOn();
  expect(await readFile(await (await saved).path(), 'utf8')).toMatch(/,1001,[^]*,1002,/);
});

test('a user sees and opens what the rights grant', async ({ page }) => {
  await signIn(page, 'finn.few');
  await page.getByRole('link', { name: 'Reports', exact: true }).click();
  await expect(page.getByRole('row')).toHaveCount(2);
  await page.goto('/client/reports/reports-listing/average-hours');
  await expect(page.getByRole('heading', { name: 'An Error Has Occurred' })).toBeVisible();
});

test('published files come one by one or as a ZIP file', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/reports/report-downloads');
  const list = await download(
    page.getByRole('button', { name: 'Bluebird Bakeries Phone List.csv' }),
  );
  expect(list.bytes.toString()).toContain('Employee, Emma');

  await page.getByLabel('Select Bluebird Bakeries Phone List.csv').check();
  await page
    .getByLabel(/^Select /)
    .last()
    .check();
  await page.getByRole('button', { name: 'DOWNLOAD' }).click();
  const zip = await download(page.getByRole('button', { name: 'Continue' }));
  expect(zip.name).toMatch(/^Report_Downloads_1001_\d{4}-\d\d-\d\d\.zip$/);
  expect(zip.bytes.toString('latin1')).toMatch(/^PK.*Phone List\.csv/s);
});

test('older data is asked for with a support case', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/reports');
  await page.getByRole('button', { name: 'click here to open a support case' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Subject').fill('Gross to net of 2019');
  await dialog.getByRole('button', { name: 'Next' }).click();
  await dialog.getByLabel('Yes').check();
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await dialog.locator('input[type=file]').setInputFiles([
    { name: 'employees.csv', mimeType: 'text/csv', buffer: Buffer.from('E10001') },
    { name: 'years.txt', mimeType: 'text/plain', buffer: Buffer.from('2019') },
  ]);
  await dialog.getByRole('button', { name: 'UPLOAD' }).click();
  await expect(dialog).toContainText('File uploaded successfully to case #');
  await closeDialog(dialog);
  await expect(dialog).toContainText('This request has been added as a support case.');
  await dialog.getByRole('button', { name: 'OK' }).click();
  await expect(dialog).toBeHidden();
});
