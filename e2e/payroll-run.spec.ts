import type { Page } from '@playwright/test';
import { choose, dayText, expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { closeDialog, download, openPayrolls, waitForCalculation } from './moves.ts';

async function openBatches(page: Page) {
  await signIn(page, 'clara.client');
  await openPayrolls(page);
}

/** A batch with its rosters, as the list shows it */
function batchWith(page: Page, text: string) {
  return page.locator('app-batch-card').filter({ hasText: text });
}

test.describe('in a low window', () => {
  test.use({ viewport: { width: 1366, height: 768 } });

  test('the first open payroll is in sight', async ({ page }) => {
    await openBatches(page);
    const payroll = page.getByRole('row').filter({ hasText: 'Phoenix Site' });
    await expect(payroll).toBeInViewport({ ratio: 1 });
  });
});

test('a batch whose submission was left on its way is not submitted a second time', async ({
  page,
}) => {
  await openBatches(page);
  const batch = batchWith(page, 'Tucson Site');
  const title = await batch.getByRole('heading').innerText();
  const submitAll = batch.getByRole('button', { name: 'Submit All' });
  await submitAll.click();
  const answer = await holdUp(page, 'clientPayrollGetTimeSheetSubmitBatch');
  await page.getByRole('button', { name: 'SUBMIT', exact: true }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'SUBMIT' }).click();
  await closeDialog(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Leave' }).click();
  await expect(submitAll).toBeDisabled();
  answer();
  await expect(batchWith(page, title).getByRole('row').last()).toContainText('Ready');
});

test('submits a whole batch, which goes on to the client’s approval', async ({ page }) => {
  await openBatches(page);
  const batch = batchWith(page, 'Tucson Site');
  const title = await batch.getByRole('heading').innerText();
  await batch.getByRole('button', { name: 'Submit All' }).click();
  await page.getByRole('button', { name: 'SUBMIT', exact: true }).click();
  const question = page.getByRole('alertdialog');
  await question.getByRole('button', { name: 'SUBMIT' }).click();
  await expect(question).toContainText('your payroll submission is completed');
  await question.getByRole('button', { name: 'Close' }).click();

  const submitted = batchWith(page, title);
  await expect(submitted.getByRole('row').last()).toContainText('Ready');
  await expect(submitted.getByRole('button')).toHaveCount(0);

  await waitForCalculation(page);
  await page.reload();
  const review = page.getByRole('table', { name: 'Payrolls waiting for your approval' });
  await expect(review).toContainText(title.replace('Batch: ', ''));
});

async function fillOffCycleBatch(page: Page) {
  await page.getByRole('button', { name: 'Off-Cycle Batch' }).click();
  const form = page.getByRole('dialog');
  await form.getByLabel('Batch Description').fill('Forgotten overtime');
  const nextWeek = dayText(7);
  for (const label of ['Pay Date', 'Period Start Date', 'Period End Date']) {
    await form.getByLabel(label).fill(nextWeek);
  }
  await choose(form, 'Pay Period', 'Weekly Off-Cycle');
  await form.getByLabel('Employees to be paid').click();
  await page.getByRole('option', { name: ', ' }).first().click();
  await page.keyboard.press('Escape');
  return form;
}

test('creates an off-cycle batch, one at a time', async ({ page }) => {
  await openBatches(page);
  const form = await fillOffCycleBatch(page);
  await form.getByRole('button', { name: 'Confirm' }).click();

  const created = page.getByText('Successfully created off cycle batch #');
  const number = (await created.innerText()).split('#')[1];
  await expect(batchWith(page, `Batch: ${number}`)).toContainText('Weekly Off-Cycle');
  await expect(form).toBeHidden();

  await page.getByRole('button', { name: 'Off-Cycle Batch' }).click();
  await expect(page.getByText('There is already an active Off-Cycle Batch')).toBeVisible();
});

test('finds out whether an off-cycle batch was created when the answer is lost', async ({
  page,
}) => {
  await openBatches(page);
  const form = await fillOffCycleBatch(page);
  await provoke(page, 'clientPayrollSetOffCycleBatch', 'failure');
  await form.getByRole('button', { name: 'Confirm' }).click();
  await expect(form).toContainText('The batch was not created.');
  await provoke(page, 'clientPayrollSetOffCycleBatch', 'lost');
  await form.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Successfully created off cycle batch #')).toBeVisible();
});

test('keeps a note on a batch, and exports its timesheets', async ({ page }) => {
  await openBatches(page);
  const batch = batchWith(page, 'Tucson Site');
  const number = (await batch.getByRole('heading').innerText()).replace('Batch: ', '');
  const dialog = page.getByRole('dialog');
  for (const note of ['Bonus follows on Friday', undefined]) {
    await batch.getByRole('button', { name: 'Add Note to batch' }).click();
    if (note) {
      await dialog.getByLabel('Note', { exact: true }).fill(note);
      await dialog.getByRole('button', { name: 'Add', exact: true }).click();
    }
    await expect(dialog.getByRole('listitem')).toContainText('Bonus follows on Friday');
    await dialog.getByRole('button', { name: 'Cancel' }).click();
  }

  await batch.getByRole('button', { name: 'ACTIONS' }).first().click();
  await page.getByRole('button', { name: 'Timesheet Export', exact: true }).click();
  const file = await download(dialog.getByRole('button', { name: `${number}-EXPORT` }));
  expect(file.name).toBe(`${number}-EXPORT.csv`);
});
