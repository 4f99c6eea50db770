import type { Page } from '@playwright/test';
import { choose, dayText, expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import {
  closeDialog,
  download,
  openActionOf,
  openPayrolls,
  runReport,
  toggleLines,
  waitForCalculation,
} from './moves.ts';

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

async function fillOffCycleBatch(page: Page, firstDay = 7, employee = ', ') {
  await page.getByRole('button', { name: 'Off-Cycle Batch' }).click();
  const form = page.getByRole('dialog');
  await form.getByLabel('Batch Description').fill('Forgotten overtime');
  for (const label of ['Pay Date', 'Period End Date']) {
    await form.getByLabel(label).fill(dayText(7));
  }
  await form.getByLabel('Period Start Date').fill(dayText(firstDay));
  await choose(form, 'Pay Period', 'Weekly Off-Cycle');
  await form.getByLabel('Employees to be paid').fill(employee);
  await page.getByRole('option', { name: employee }).first().click();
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

test('an off-cycle payroll pays each line on its day, in its department and at the rate of its job', async ({
  page,
}) => {
  const employee = 'Hart, Karen';
  await signIn(page, 'clara.client');
  await openActionOf(page, employee, 'Employee Job Rates');
  await page.getByRole('button', { name: 'Add Job Rate' }).click();
  const jobRate = page.getByRole('dialog', { name: /Job Rate$/ });
  await choose(jobRate, 'Job Code', 'Delivery Driver');
  await jobRate.getByLabel('Standard Rate').fill('30');
  await jobRate.getByRole('button', { name: 'Confirm' }).click();
  await expect(jobRate).toBeHidden();
  await page.keyboard.press('Escape');

  await openPayrolls(page);
  const form = await fillOffCycleBatch(page, 1, employee);
  await form.getByRole('button', { name: 'Confirm' }).click();
  const created = page.getByText('Successfully created off cycle batch #');
  const number = (await created.innerText()).split('#')[1];
  await batchWith(page, number).getByRole('button', { name: number }).click();
  await toggleLines(page, employee);
  const lines = page.locator('app-job-cost-editor tbody tr');
  for (const [index, hours] of ['6', '4'].entries()) {
    await choose(lines.nth(index), 'Pay Code', 'Regular');
    await choose(lines.nth(index), 'Date', dayText(index + 2));
    await lines.nth(index).getByLabel('Hours/Amount/Units Paid').fill(hours);
  }
  await choose(lines.nth(1), 'Job Code', 'Delivery Driver');
  await choose(lines.nth(1), 'Department', 'Packing (PCKS)');
  await expect(lines.nth(1).getByLabel('Calculated Rate/Units')).toHaveValue('30.00');
  for (const step of ['deductions', 'review-submit']) {
    await page.getByRole('button', { name: 'NEXT STEP' }).click();
    await expect(page).toHaveURL(new RegExp(`/${step}$`));
  }
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await expect(page.getByRole('link', { name: 'Back to Payroll' })).toBeVisible();
  await waitForCalculation(page);
  await openPayrolls(page);
  await page.getByRole('button', { name: number }).click();
  await page.getByLabel('Approve for processing').check();
  await page.getByRole('button', { name: 'Submit', exact: true }).click();
  await page.getByRole('alertdialog').getByRole('button').first().click();

  await page.getByRole('link', { name: 'Analytics' }).click();
  await page.getByRole('button', { name: number, exact: true }).click();
  await page.getByRole('row', { name: employee }).getByRole('button').click();
  await page.getByRole('button', { name: 'View Earnings Details' }).click();
  const earnings = page.getByRole('dialog', { name: /^Earning Details/ }).getByRole('row');
  await expect(earnings.filter({ hasText: dayText(2) })).toContainText(/21\.50.*Bakery/);
  await expect(earnings.filter({ hasText: dayText(3) })).toContainText(/30\.00.*Packing/);

  await page.goto('/client/reports/reports-listing/client-allocation');
  await page.getByLabel('By Year').check();
  await choose(page, 'Year', dayText(7).slice(6));
  await choose(page, 'Batch', new RegExp(`^${number}`));
  await runReport(page);
  const allocated = page.getByRole('row').filter({ hasText: employee });
  await expect(allocated.filter({ hasText: 'Bakery' })).toContainText('$129.00');
  await expect(allocated.filter({ hasText: 'Packing' })).toContainText('$120.00');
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
