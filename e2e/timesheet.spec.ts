import type { Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures.ts';

async function openRoster(page: Page, name: string, user = 'clara.client') {
  await signIn(page, user);
  await page.getByRole('link', { name: 'Payroll', exact: true }).click();
  const roster = page.getByRole('row').filter({ hasText: name });
  await roster.getByRole('button', { name: 'ACTIONS' }).click();
  await page.getByRole('button', { name: 'Open', exact: true }).click();
  await expect(page).toHaveURL(/\/run\/batch\/\d+\/roster\/\d+\/hours-earnings$/);
}

function cell(page: Page, employee: string, column: string) {
  return page.getByRole('row').filter({ hasText: employee }).getByLabel(column);
}

async function type(page: Page, employee: string, column: string, value: string) {
  await cell(page, employee, column).fill(value);
  await page.keyboard.press('Enter');
}

test('hours and deductions stay until they are saved, and are there again after a reload', async ({
  page,
}) => {
  await openRoster(page, 'Tucson Site');
  await type(page, 'Bose, Simon', 'Overtime', '3.5');
  await page.request.post('/development/next', {
    data: { key: 'clientPayrollSetTimeSheet', kind: 'refusal', text: 'Batch is being closed.' },
  });
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  const status = page.getByRole('dialog', { name: 'Employee Status List' });
  await expect(status).toContainText('Batch is being closed.');
  await status.getByRole('button', { name: 'Fix Issues' }).click();
  await expect(page.getByText('1 employee with unsaved changes')).toBeVisible();
  await expect(cell(page, 'Bose, Simon', 'Overtime')).toHaveValue('3.5');

  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page).toHaveURL(/\/deductions$/);
  await type(page, 'Bose, Simon', 'Loan', '$12.50');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('The timesheet has been saved.')).toBeVisible();

  await page.reload();
  await expect(cell(page, 'Bose, Simon', 'Loan')).toHaveValue('12.5');
  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(cell(page, 'Bose, Simon', 'Overtime')).toHaveValue('3.5');
  await expect(cell(page, 'Bose, Simon', 'Regular')).toHaveValue('40');
});

test('asks before unsaved hours are left behind', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  await type(page, 'Bose, Simon', 'Overtime', '3.5');
  await page.goBack();
  const question = page.getByRole('alertdialog', { name: 'Alert - Unsaved Changes' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(cell(page, 'Bose, Simon', 'Overtime')).toHaveValue('3.5');
  await page.getByRole('link', { name: 'Exit' }).click();
  await question.getByRole('button', { name: 'Exit without saving' }).click();
  await expect(page.getByRole('heading', { name: 'Scheduled Payroll' })).toBeVisible();
});

test('a timesheet can be cleared', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  await page.getByRole('button', { name: 'Clear Timesheet' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await expect(cell(page, 'Bose, Simon', 'Regular')).toHaveValue('0');
});

test('an employee’s hours are split over two jobs', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  const row = page.getByRole('row').filter({ hasText: 'Bose, Simon' });
  await row.getByRole('button', { name: 'ACTIONS' }).click();
  await page.getByRole('button', { name: 'View/Edit Employee Details' }).click();
  const lines = page.locator('app-job-cost-editor tbody tr');
  await expect(lines).toHaveCount(2);
  await lines.nth(0).getByLabel('Hours/Amount/Units Paid').fill('30');
  await lines.nth(1).getByLabel('Pay Code').click();
  await page.getByRole('option', { name: 'Regular' }).click();
  await expect(lines).toHaveCount(3);
  await lines.nth(1).getByLabel('Hours/Amount/Units Paid').fill('12');
  await lines.nth(1).getByLabel('Job Code').click();
  await page.getByRole('listbox').getByRole('option').first().click();
  await expect(cell(page, 'Bose, Simon', 'Regular')).toHaveValue('42');

  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('The timesheet has been saved.')).toBeVisible();
  await page.reload();
  // One value can't stand for both.
  await expect(cell(page, 'Bose, Simon', 'Regular')).toBeDisabled();
  await row.getByRole('button').first().click();
  await expect(lines).toHaveCount(3);
  await expect(lines.nth(1).getByLabel('Hours/Amount/Units Paid')).toHaveValue('12');
});
