import { readFile } from 'node:fs/promises';
import type { Download, Page } from '@playwright/test';
import { choose, expect, holdUp, lastYear, signIn, test } from './fixtures.ts';
import { closeDialog, download, runReport } from './moves.ts';

test.beforeEach(async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/payroll/run');
});

async function act(page: Page, roster: string, action: string) {
  const row = page.getByRole('row').filter({ hasText: roster });
  await row.getByRole('button', { name: 'ACTIONS' }).click();
  await page.getByRole('button', { name: action, exact: true }).click();
  return page.getByRole('dialog');
}

async function linesOf(saved: Promise<Download>) {
  const file = await saved;
  const text = await readFile(await file.path(), 'utf8');
  return { name: file.suggestedFilename(), lines: text.trimEnd().split('\r\n') };
}

test('the calendar marks the days of the current pay period of each pay group', async ({
  page,
}) => {
  const calendar = page.getByRole('region', { name: 'Payroll Calendar' });
  await expect(calendar.getByTitle('Check Date')).toHaveCount(1);
  const weeks = await calendar.getByRole('row').count();
  await calendar.getByRole('button', { name: 'Weekly' }).click();
  await calendar.getByRole('button', { name: 'Biweekly' }).click();
  await expect(calendar.getByRole('row')).not.toHaveCount(weeks);

  await calendar.getByRole('button', { name: 'Payroll Schedule' }).click();
  const schedule = page.getByRole('dialog');
  await expect(schedule.getByRole('row').nth(20)).toContainText('Friday');
  const file = await download(schedule.getByRole('button', { name: 'DOWNLOAD' }));
  expect(file.name).toMatch(/^Pay Period Schedule-\d+-report\.pdf$/);
});

test('notes of a timesheet are added, changed and deleted', async ({ page }) => {
  const notes = await act(page, 'Tucson Site', 'Notes');
  await notes.getByLabel('Note').fill('Ask Tara about Monday');
  await notes.getByRole('button', { name: 'Add' }).click();
  const note = notes.getByRole('listitem');
  await expect(note).toContainText('Ask Tara about Monday');
  await expect(notes.getByLabel('Note')).toBeEmpty();

  await note.getByRole('button', { name: 'Edit' }).click();
  const editor = page.getByRole('dialog', { name: 'Edit Note' });
  await editor.getByLabel('Note').fill('Tara was ill');
  await editor.getByRole('button', { name: 'Save' }).click();
  await expect(note).toContainText('Tara was ill');

  await note.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(note).toHaveCount(0);
});

test('timesheets are exported as they are, and in a layout of the client', async ({ page }) => {
  const plain = await act(page, 'Tucson Site', 'Timesheet Export');
  let saved = page.waitForEvent('download');
  await plain.getByRole('button', { name: /-EXPORT/ }).click();
  const all = await linesOf(saved);
  expect(all.name).toMatch(/^\d+-EXPORT\.csv$/);
  expect(all.lines[0]).toMatch(/^\uFEFFEmployee ID,Employee Name,.*,Regular,Overtime,/);
  // "Reed, Ann" must stay one value.
  expect(all.lines[1]).toMatch(/^E\d+,"[^"]+, [^"]+",/);
  await plain.getByRole('button', { name: 'Cancel' }).click();

  const custom = await act(page, 'Tucson Site', 'Custom Timesheet Export');
  await custom.getByLabel('Timesheet Layout').click();
  await page.getByRole('option').first().click();
  await expect(custom.getByRole('button', { name: 'Download' })).toBeDisabled();
  await custom.getByLabel('Pay Codes').click();
  await page.getByRole('option', { name: 'Overtime' }).click();
  await page.getByRole('option', { name: 'Regular' }).click();
  await page.keyboard.press('Escape');
  saved = page.waitForEvent('download');
  const goOn = await holdUp(page, 'clientPayrollTimesheetCustomExport');
  await custom.getByRole('button', { name: 'Download' }).click();
  await custom.getByRole('button', { name: 'Cancel' }).click();
  goOn();
  const chosen = await linesOf(saved);
  expect(chosen.name).toMatch(/^\w+-WEEKLY- CUSTOM - EXPORT\.csv$/);
  expect(chosen.lines[0]).toMatch(/,Location,Regular,Overtime,,$/);
  expect(chosen.lines).toHaveLength(all.lines.length);
});

test('an invoice leads to the cost of its batch and to each pay stub', async ({ page }) => {
  await page.getByRole('link', { name: 'Analytics' }).click();
  await choose(page, 'Year', lastYear);
  await runReport(page);
  const invoice = page.getByRole('row').filter({ hasText: 'Regular' }).first();
  const billed = await invoice.getByRole('cell').last().innerText();
  await invoice.getByRole('button').last().click();

  await expect(page.getByRole('button', { name: 'BACK' })).toBeVisible();
  await page.getByPlaceholder('Search...').fill('Totals');
  await expect(page.getByRole('row').last()).toContainText(billed);
  await page.getByPlaceholder('Search...').fill('');

  const employee = page.getByRole('row').nth(1);
  await expect(employee).not.toContainText('Totals');
  const name = await employee.getByRole('rowheader').innerText();
  const gross = await employee.getByRole('cell').nth(1).innerText();
  await employee.getByRole('button').click();
  const stub = page.getByRole('dialog', { name: `Pay stub details for ${name}` });
  await expect(stub).toContainText(`Total Earnings${gross}`);
  await stub.getByRole('button', { name: 'View Earnings Details' }).click();
  const earnings = page.getByRole('dialog', { name: 'Earning Details - Check Number: 1' });
  await expect(earnings.getByRole('row').nth(1)).toContainText('$');
  await closeDialog(earnings);
  const saved = page.waitForEvent('download');
  const goOn = await holdUp(page, 'getElectronicPayStubPDF');
  await stub.getByRole('button', { name: 'View Pay Stub' }).click();
  await closeDialog(stub);
  goOn();
  expect((await saved).suggestedFilename()).toMatch(/^E\d+_PayStub_\d+\.pdf$/);
  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(page.getByRole('heading', { name: 'Invoices' })).toBeVisible();
  const tab = page.getByRole('link', { name: 'Analytics', exact: true });
  await expect(tab).toHaveAttribute('aria-current', 'page');
});
