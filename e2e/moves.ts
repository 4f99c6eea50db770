import { readFile } from 'node:fs/promises';
import type { Locator, Page } from '@playwright/test';
import { choose, expect, nextDocument } from './fixtures.ts';

// --- Any page ------------------------------------------------------------------------------------

/** Ends the session, which leads to the sign-in page. */
export async function logOut(page: Page) {
  await page.getByRole('button', { name: 'Log out' }).click();
  await expect(page.getByLabel('Username')).toBeVisible();
}

/** Another tab comes to the front, or goes. */
export function turn(page: Page, isHidden: boolean) {
  return page.evaluate((isHidden) => {
    Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, isHidden);
}

/** Closes a dialog with the button below it: the cross above it has the same name. */
export async function closeDialog(dialog: Page | Locator) {
  await dialog.getByRole('button', { name: 'Close' }).last().click();
}

/** The file that a button, or a link, saves. */
export async function download(button: Locator): Promise<{ name: string; bytes: Buffer }> {
  const saved = button.page().waitForEvent('download');
  await button.click();
  const file = await saved;
  return { name: file.suggestedFilename(), bytes: await readFile(await file.path()) };
}

/** How far the page reaches to the right; beyond the window, one has to scroll for it. */
export function pageWidth(page: Page): Promise<number> {
  return page.evaluate(() => document.documentElement.scrollWidth);
}

// --- Payroll ------------------------------------------------------------------------------------

/** An employee's cell in the timesheet, as those find it who hear the page */
export function cell(page: Page, employee: string, column: string) {
  return page.getByLabel(`${column}, ${employee}`, { exact: true });
}

export async function type(page: Page, employee: string, column: string, value: string) {
  await cell(page, employee, column).fill(value);
  await page.keyboard.press('Enter');
}

/** Everyone's usual hours as a file for the layout "Hours With Codes": headings, then a line each */
export async function usualHours(page: Page): Promise<string[][]> {
  const file = await page.request.get('/development/timesheet/1001/HOURS');
  return (await file.text())
    .trim()
    .split('\r\n')
    .map((line) => line.split(','));
}

export async function importFile(page: Page, layout: string, lines: string[][]) {
  await chooseFile(page, layout, lines);
  await page.getByRole('button', { name: 'Import', exact: true }).click();
}

export async function chooseFile(page: Page, layout: string, lines: string[][]) {
  await choose(page, 'Current Import Layout', layout);
  // In the sample company, somebody has begun to type hours.
  const question = page.getByRole('alertdialog', { name: 'Confirmation' });
  await question.getByRole('button', { name: 'Continue' }).click();
  await page.locator('input[type=file]').setInputFiles({
    name: 'hours.csv',
    mimeType: 'text/csv',
    buffer: Buffer.from(lines.map((line) => line.join(',')).join('\r\n')),
  });
}

/** Opens the page of the payrolls. The dashboard lists them, too, until that has come. */
export async function openPayrolls(page: Page) {
  await page.getByRole('link', { name: 'Payroll', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Scheduled Payroll' })).toBeVisible();
}

/** Opens the timesheet of a roster. */
export async function openTimesheet(page: Page, roster: string | RegExp = 'Tucson Site') {
  await openPayrolls(page);
  const row = page.getByRole('row').filter({ hasText: roster });
  await row.getByRole('button', { name: /^\d+$/ }).click();
  await expect(page).toHaveURL(/\/run\/batch\/\d+\/roster\/\d+\/hours-earnings$/);
}

/** Opens an employee's lines in the timesheet, one for each job and rate, or closes them. */
export async function toggleLines(page: Page, employee: string) {
  await page.getByRole('button', { name: `Details of ${employee}` }).click();
}

export async function saveTimesheet(page: Page) {
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('The timesheet has been saved.')).toBeVisible();
}

/** A payroll that was submitted is calculated, and waits for the client's approval then. */
export async function waitForCalculation(page: Page) {
  await page.request.post('/development/clock', { data: { minutes: 2 } });
}

/** Opens the only payroll that waits for the user's approval, and gives its batch number. */
export async function openWaitingPayroll(page: Page): Promise<string> {
  await openPayrolls(page);
  const waiting = page.getByRole('table', { name: 'Payrolls waiting for your approval' });
  const batchNumber = await waiting.getByRole('button').innerText();
  await waiting.getByRole('button').click();
  return batchNumber;
}

// --- Employees ----------------------------------------------------------------------------------

/**
 * Opens an action of the employee in sight, and gives its dialog. In a list, that is the first one,
 * or the one with the name "First Last".
 */
export async function openAction(page: Page, action: string, name = '') {
  const menu = page.getByRole('button', { name: new RegExp(`^Actions for ${name}`) });
  await menu.first().click();
  await page.getByRole('button', { name: action, exact: true }).click();
  return page.getByRole('dialog', { name: new RegExp(`^${action} - ${name}`) });
}

/** Looks an employee, "Last, First", up in the search, and opens an action there. */
export async function openActionOf(page: Page, employee: string, action: string) {
  const [lastName, firstName] = employee.split(', ');
  await page.getByRole('link', { name: 'Employees', exact: true }).click();
  await page.getByPlaceholder('Employee Name').fill(employee);
  return openAction(page, action, `${firstName} ${lastName}`);
}

/** Fills in the dialog "Pay Rate Change" and sends it. */
export async function changePayRate(dialog: Locator, rate: string, day: string) {
  await dialog.getByRole('button', { name: 'Edit Pay Rate' }).click();
  await dialog.getByRole('textbox', { name: 'Pay Rate' }).fill(rate);
  await choose(dialog, 'Reason Code', 'Promotion');
  await dialog.getByLabel('Effective Date').fill(day);
  await dialog.getByRole('button', { name: 'Confirm' }).click();
}

// --- Reports ------------------------------------------------------------------------------------

/** Runs the open report. Its former rows go then, and what was typed to search them. */
export async function runReport(page: Page) {
  const former = await page.locator('app-data-grid').first().elementHandle();
  await page.getByRole('button', { name: 'View Report' }).click();
  await former!.waitForElementState('hidden');
}

/**
 * Clicks the bar of a chart at a part of its width. The chart grows with the page: the pointer tells when
 * there is a bar below it.
 */
export async function clickBar(chart: Locator, across: number) {
  await expect(async () => {
    const { width, height } = (await chart.boundingBox())!;
    await chart.hover({ position: { x: width * across, y: height * 0.8 } });
    await expect(chart).toHaveCSS('cursor', 'pointer', { timeout: 500 });
  }).toPass();
  await chart.page().mouse.down();
  await chart.page().mouse.up();
}

/** Prints the open report, and gives the address of what would go to the printer. */
export async function printReport(page: Page): Promise<string> {
  const preview = nextDocument(page);
  await page.getByRole('button', { name: 'PRINT' }).click();
  return preview;
}

export async function searchReport(page: Page, text: string) {
  await runReport(page);
  await page.getByRole('searchbox', { name: 'Search', exact: true }).fill(text);
}

// --- Tasks --------------------------------------------------------------------------------------

/** Opens the user's tasks from the card on the start page, and gives their dialog. */
export async function openTasks(page: Page) {
  await page.getByRole('button', { name: 'Action Required' }).click();
  return page.getByRole('dialog', { name: 'Tasks' });
}

/** Opens a request in its row. */
export async function openRequest(dialog: Locator, type: string, person: string) {
  const row = dialog.getByRole('row', { name: new RegExp(`^${type}.*${person}`) });
  await row.getByRole('button', { name: type }).click();
  await expect(
    dialog.getByRole('row', { name: new RegExp(`^Employee .*${person}`) }),
  ).toBeVisible();
}

/** Approves the open request, or denies it for a reason. */
export async function decide(dialog: Locator, reason?: string) {
  if (reason) {
    await dialog.getByLabel('Deny for the following reason(s)').check();
    await dialog.getByLabel('Notes').fill(reason);
  }
  await dialog.getByRole('button', { name: 'Submit', exact: true }).click();
}

// --- Setup --------------------------------------------------------------------------------------

export async function openDivisions(page: Page) {
  await page.getByRole('link', { name: 'Setup', exact: true }).click();
  await page.getByRole('link', { name: 'Divisions' }).click();
}
