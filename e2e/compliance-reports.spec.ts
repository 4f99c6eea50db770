/*
 * Checks the certified payroll down to the text within its PDF, and the injury log down to its CSV
 * export.
 */
import { readFile } from 'node:fs/promises';
import { choose, downloadCsv, expect, holdUp, lastYear, signIn, test } from './fixtures.ts';

const reports = '/client/reports/reports-listing';

test('a certified payroll is refused for a project without one, then saved', async ({ page }) => {
  // Sundays end a week; the one before last was paid.
  const sunday = new Date();
  // getDay is 0 on a Sunday, so this goes back to the latest Sunday and two weeks further. On
  // Wednesday the 24th, 24 - 3 - 14 gives the 7th. A result of zero or less is carried into the
  // month before.
  sunday.setDate(sunday.getDate() - sunday.getDay() - 14);
  await signIn(page, 'clara.client');
  await page.goto(reports);
  await page.getByRole('link', { name: 'WH-347 Certified Payroll' }).click();
  const view = page.getByRole('button', { name: 'View Report' });
  await page.getByLabel('Week Ending Date').fill(sunday.toLocaleDateString('en-US'));
  await choose(page, 'Project Code', 'GEN (General)');
  await view.click();
  await expect(page.getByText('Project General has no certified payroll.')).toBeVisible();
  await expect(view).toBeDisabled();

  await choose(page, 'Project Code', 'EXP (Expansion)');
  await page.getByLabel('Payroll Number').fill('31');
  const download = page.waitForEvent('download');
  // Keeps the answer back until goOn is called, so the page has surely been left before the file
  // can come.
  const goOn = await holdUp(page, 'getCertifiedReportData');
  await view.click();
  // The file comes also when its page is left.
  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(view).toBeHidden();
  goOn();
  expect((await download).suggestedFilename()).toBe('1001 - Wh37 Report.pdf');
  // Read as latin1, each byte becomes one character, so the text can be searched for among the
  // binary parts.
  const file = await readFile(await (await download).path(), 'latin1');
  expect(file).toContain('Expansion, payroll 31');
});

test('the injuries of a year stand in the log', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto(`${reports}/osha-300-log`);
  await choose(page, 'Year', lastYear);
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByRole('row', { name: `/${lastYear} ` }).first()).toContainText('WC-1001-');

  const file = await downloadCsv(page);
  expect(file).toContain(`YEAR : ${lastYear}`);
  expect(file).toContain('CASE NO.,EMPLOYEE NAME,**JOB TITLE,DATE OF INJURY');
});
