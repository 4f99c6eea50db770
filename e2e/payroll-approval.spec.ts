import { expect, signIn, test } from './fixtures.ts';
import { openWaitingPayroll, waitForCalculation } from './moves.ts';

test('a payroll is sent back with a note, handed in again, and approved after a look into a report', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  const batchNumber = await openWaitingPayroll(page);
  await expect(page.getByText('Please ask Sara for the list.')).toBeVisible();

  const submit = page.getByRole('button', { name: 'Submit' });
  const note = page.getByLabel('Notes');
  await page.getByLabel('Deny for the following reason(s)').check();
  await submit.click();
  await page.getByRole('alertdialog', { name: 'Warning' }).getByRole('button').first().click();
  await expect(note).toBeFocused();
  await note.fill('The bonus is missing.\nPlease add it.');

  // What was written outlives a refusal, and a look into a report.
  await page.request.post('/development/next', {
    data: { key: 'clientUpdPayrollApprovalBatch', kind: 'refusal', text: 'Please wait a moment.' },
  });
  await submit.click();
  await expect(page.getByText('Please wait a moment.')).toBeVisible();
  await page.getByRole('link', { name: 'Gross To Net By Last Name' }).click();
  await expect(page.getByRole('row').nth(1)).toContainText('$');
  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(page.getByLabel('Deny for the following reason(s)')).toBeChecked();
  await expect(note).toHaveValue('The bonus is missing.\nPlease add it.');
  await submit.click();
  const status = page.getByRole('alertdialog', { name: 'Payroll Review Status' });
  await expect(status).toContainText('has been sent back');
  await status.getByRole('button').first().click();

  const open = page.locator('app-batch-card').filter({ hasText: batchNumber });
  await open.getByRole('button', { name: batchNumber }).click();
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await page.getByRole('link', { name: 'Back to Payroll' }).click();
  await waitForCalculation(page);

  // An e-mail leads straight to it.
  await page.goto(`/client/payroll/run?dlnkAction=payrollreview&dlnkBatchNumber=${batchNumber}`);
  await expect(page.getByText('The bonus is missing.\nPlease add it.')).toBeVisible();
  await expect(note).toBeEmpty();
  await page.getByRole('link', { name: 'Invoice Summary' }).click();
  await expect(page.getByRole('heading', { name: `Batch: ${batchNumber}` })).toBeVisible();
  await page.getByRole('button', { name: 'BACK' }).click();
  await page.getByLabel('Approve for processing').check();
  await submit.click();
  await status.getByRole('button').first().click();
  const approved = page.getByRole('table', { name: 'Last approved payrolls' });
  await expect(approved).toContainText(batchNumber);
});
