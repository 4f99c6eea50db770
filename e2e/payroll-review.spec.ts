import type { Page } from '@playwright/test';
import { expect, provoke, signIn, test } from './fixtures.ts';

/** Opens the roster with this text, and goes on to its third step. */
async function review(page: Page, text: string) {
  await signIn(page, 'clara.client');
  await page.getByRole('link', { name: 'Payroll', exact: true }).click();
  const open = page.locator('app-batch-card').filter({ has: page.getByText('ACTIONS') });
  const roster = open.getByRole('row').filter({ hasText: text }).last();
  await roster.getByRole('button').first().click();
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page).toHaveURL(/\/deductions$/);
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page).toHaveURL(/\/review-submit$/);
}

test('one timesheet of a batch is reviewed, refused, and submitted', async ({ page }) => {
  await review(page, 'Tucson Site');
  const table = page.getByRole('table').first();
  const total = table.getByRole('row').filter({ hasText: 'Regular' }).getByRole('cell').last();
  const all = await total.innerText();
  await page.getByLabel('Sort By').click();
  await page.getByRole('option', { name: 'Department' }).click();
  await expect(total).toHaveText(all);
  await page.getByLabel('Show', { exact: true }).click();
  await page.getByRole('option', { name: 'Bakery' }).click();
  await expect(total).not.toHaveText(all);

  await page.getByRole('tab', { name: 'Unpaid Employees' }).click();
  await expect(table.getByRole('row')).toHaveCount(2);
  await page.getByRole('tab', { name: 'Detail Totals By EE Defaults' }).click();
  // The former tab is still fading out.
  const defaults = page.getByRole('tabpanel', { name: 'Detail Totals By EE Defaults' });
  await defaults.getByLabel('Sort 1').click();
  await page.getByRole('option', { name: 'Work Department' }).click();
  await page.getByLabel('Subtotal').first().check();
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(table).toContainText('SUBTOTALS: WORK DEPARTMENT');

  await provoke(
    page,
    'clientPayrollGetTimeSheetSubmitBatch',
    'refusal',
    'One employee has no hours.',
  );
  const question = page.getByRole('alertdialog');
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await question.getByRole('button', { name: 'SUBMIT' }).click();
  const issues = page.getByRole('dialog', { name: 'Employee Status List' });
  await expect(issues).toContainText('One employee has no hours.');
  await issues.getByRole('button', { name: 'Fix Issues' }).click();
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await question.getByRole('button', { name: 'SUBMIT' }).click();
  await expect(question).toContainText('your payroll submission is complete for batch break');
  await question.getByRole('button', { name: 'Back To Payroll' }).click();
  const roster = page.getByRole('row').filter({ hasText: 'Tucson Site' });
  // The list of its employees stands there until the payrolls are drawn.
  await expect(roster).toHaveCount(1);
  await expect(roster).toContainText('Ready');
});

test('a payroll of several pay groups is submitted at once, though the answer is lost', async ({
  page,
}) => {
  await review(page, 'Weekly, Biweekly');
  await provoke(page, 'clientPayrollGetTimeSheetSubmitBatch', 'lost');
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await expect(page.getByText('Congratulations, your payroll submission')).toBeVisible();
  await page.reload();
  await expect(page.getByRole('heading', { name: 'In Progress' })).toBeVisible();
  await expect(page).toHaveURL(/\/client\/payroll\/run$/);
});
