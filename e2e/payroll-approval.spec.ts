/*
 * Follows a payroll between the person who approves it and the one who hands it in. The first test
 * denies a payroll, hands it in again and approves it, all as one user; the second lets two users
 * decide on the same payroll at once. `openWaitingPayroll` supplies the batch number, by which
 * `handIn` finds the payroll after a denial and the tests find it among the approved ones. A
 * denial must therefore come before `handIn`, and the calculation must end before the next review.
 */
import type { Page } from '@playwright/test';
import { expect, provoke, signIn, test } from './fixtures.ts';
import { openWaitingPayroll, waitForCalculation } from './moves.ts';

/** From the list of payrolls, with other hours for the first employee when they are given. */
async function handIn(page: Page, batchNumber: string, hours?: string) {
  const open = page.locator('app-batch-card').filter({ hasText: batchNumber });
  await open.getByRole('button', { name: batchNumber }).click();
  // Without hours the payroll goes back as it was. With "500", the first employee's regular hours
  // change, which makes a review opened earlier out of date.
  if (hours) {
    await page
      .getByLabel(/^Regular, /)
      .first()
      .fill(hours);
    await page.keyboard.press('Enter');
  }
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await page.getByRole('link', { name: 'Back to Payroll' }).click();
  // The payroll is calculated anew after it is handed in; callers open it for review right
  // afterwards, so the wait belongs here.
  await waitForCalculation(page);
}

test('a payroll is sent back with a note, handed in again, and approved after a look into a report', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  const batchNumber = await openWaitingPayroll(page);
  await expect(page.getByText('Please ask Sara for the list.')).toBeVisible();

  const submit = page.getByRole('button', { name: 'Submit' });
  const note = page.getByLabel('Notes');
  const warning = page.getByRole('alertdialog', { name: 'Warning' });
  // A note alone is no decision. Each warning, once closed, leads to what is missing: here to the
  // choice, and after a denial without a reason to the note.
  await note.fill('Looks good');
  await submit.click();
  await expect(warning).toContainText('Please choose first');
  await warning.getByRole('button').first().click();
  await expect(page.getByLabel('Approve for processing')).toBeFocused();
  // Emptied on purpose, since "Looks good" would otherwise count as the reason for the denial.
  await note.fill('');
  await page.getByLabel('Deny for the following reason(s)').check();
  await submit.click();
  await warning.getByRole('button').first().click();
  await expect(note).toBeFocused();
  await note.fill('The bonus is missing.\nPlease add it.');

  // What was written outlives a refusal, and a look into a report.
  await provoke(page, 'clientUpdPayrollApprovalBatch', 'refusal', 'Please wait a moment.');
  await submit.click();
  await expect(page.getByText('Please wait a moment.')).toBeVisible();
  await page.getByRole('link', { name: 'Gross To Net By Last Name' }).click();
  // Row 0 holds the headings, so row 1 is the first with amounts; the report has loaded once it
  // shows one.
  await expect(page.getByRole('row').nth(1)).toContainText('$');
  // Logging out asks first, and Cancel keeps both the session and the unsent decision.
  await page.getByRole('button', { name: 'Log out' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(page.getByLabel('Deny for the following reason(s)')).toBeChecked();
  await expect(note).toHaveValue('The bonus is missing.\nPlease add it.');
  // Sent without touching the form again: the choice and the note restored after the report are
  // what goes out.
  await submit.click();
  const status = page.getByRole('alertdialog', { name: 'Payroll Review Status' });
  await expect(status).toContainText('has been sent back');
  await status.getByRole('button').first().click();

  await handIn(page, batchNumber);

  // An e-mail leads straight to it.
  await page.goto(`/client/payroll/run?dlnkAction=payrollreview&dlnkBatchNumber=${batchNumber}`);
  await expect(page.getByText('The bonus is missing.\nPlease add it.')).toBeVisible();
  // The earlier reason is shown as text, while the field for the new decision starts empty.
  await expect(note).toBeEmpty();
  await page.getByRole('link', { name: 'Invoice Summary' }).click();
  await expect(page.getByRole('heading', { name: `Batch: ${batchNumber}` })).toBeVisible();
  // The review was reached by its address and not from the list, and BACK must still return to it
  // from the report.
  await page.getByRole('button', { name: 'BACK' }).click();
  await page.getByLabel('Approve for processing').check();
  await submit.click();
  await status.getByRole('button').first().click();
  const approved = page.getByRole('table', { name: 'Last approved payrolls' });
  await expect(approved).toContainText(batchNumber);
});

test('nobody approves hours that somebody else has changed since, or takes their approval for a denial', async ({
  page,
  browser,
}) => {
  await signIn(page, 'clara.client');
  const batchNumber = await openWaitingPayroll(page);
  const approve = page.getByLabel('Approve for processing');
  const submit = page.getByRole('button', { name: 'Submit' });
  await approve.check();

  // A page made by the browser itself gets a context with its own cookies, so two users can be
  // signed in side by side. It is given the origin of the first page, for relative addresses.
  const other = await browser.newPage({ baseURL: new URL(page.url()).origin });
  const status = other.getByRole('alertdialog', { name: 'Payroll Review Status' });
  await signIn(other, 'mona.many');
  await openWaitingPayroll(other);
  await other.getByLabel('Deny for the following reason(s)').check();
  await other.getByLabel('Notes').fill('Ann works more.');
  await other.getByRole('button', { name: 'Submit' }).click();
  await status.getByRole('button').first().click();
  // The payroll keeps its batch number but now has other hours, while the first page still shows
  // the old ones with Approve checked.
  await handIn(other, batchNumber, '500');

  const change = page.getByText('This payroll has changed since you looked at it.');
  await submit.click();
  await expect(change).toBeVisible();
  // The approval was meant for the old hours, so the choice is dropped and has to be made again.
  // Leaving the review and opening it anew below changes neither this nor the notice.
  await expect(approve).not.toBeChecked();
  await expect(page.getByText('Ann works more.')).toBeVisible();
  await page.getByRole('link', { name: 'BACK' }).click();
  await openWaitingPayroll(page);
  await expect(change).toBeVisible();
  await expect(approve).not.toBeChecked();

  await page.getByLabel('Deny for the following reason(s)').check();
  await page.getByLabel('Notes').fill('500 hours?');
  await other.reload();
  await openWaitingPayroll(other);
  await other.getByLabel('Approve for processing').check();
  await other.getByRole('button', { name: 'Submit' }).click();
  await expect(status).toContainText('has been approved');
  await other.close();
  // Set up after the other user has approved, so that it strikes the denial. With a failed request
  // the page can't know what was decided; it says so and keeps the note.
  await provoke(page, 'clientUpdPayrollApprovalBatch', 'failure');
  await submit.click();
  await expect(page.getByText('somebody else may have decided')).toBeVisible();
  await expect(page.getByLabel('Notes')).toHaveValue('500 hours?');
  await page.getByRole('link', { name: 'BACK' }).click();
  const approved = page.getByRole('table', { name: 'Last approved payrolls' });
  // The payroll is listed as approved, so the late denial did not undo the other user's decision.
  await expect(approved).toContainText(batchNumber);
});
