import { choose, downloadCsv, expect, signIn, test } from './fixtures.ts';
import { changePayRate, openAction } from './moves.ts';

const reports = '/client/employees/employee/E10003/details/employeeReports';

test('a user with two reports and no right to see pay rates reads the pay history without them', async ({
  page,
}) => {
  await signIn(page, 'finn.few');
  await page.goto(reports);
  await expect(page.getByRole('table').getByRole('link')).toHaveText([
    'Job History',
    'Pay History',
  ]);
  await page.getByRole('link', { name: 'Pay History' }).click();
  await expect(page.getByRole('row').nth(1)).toContainText('Merit Increase');
  await expect(page.getByRole('table')).not.toContainText('$');

  const file = await downloadCsv(page);
  expect(file).toMatch(/Employee: \w+ \w+ - E10003/);
  expect(file).toMatch(/^REASON,EFFECTIVE DATE,PER ,PER  ,STANDARD HOURS BEFORE/m);

  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(page.getByRole('link', { name: 'Job History' })).toBeVisible();
  await page.goto(`${reports}/employee-pay-stubs`);
  await expect(page.getByRole('heading', { name: 'An Error Has Occurred' })).toBeVisible();
});

test('a raise stands in the pay history at once', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto(`${reports}/employee-pay-history`);
  const first = page.getByRole('row').nth(1);
  await expect(first).toContainText('Merit Increase');
  const dialog = await openAction(page, 'Pay Rate Change');
  await changePayRate(dialog, '41.25', '03/05/2024');
  await expect(dialog).toBeHidden();
  await expect(first).toContainText('Promotion');
  await expect(first).toContainText('$41.25');
});

test('the pay stubs of a year add up to the payroll inquiry', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employee/E10003/details/empPayStubs');
  await expect(page.getByRole('row').nth(1)).toBeVisible();
  const payDate = await page
    .getByRole('cell', { name: /^\d\d\/\d\d\/\d{4}$/ })
    .first()
    .textContent();
  const amounts = await page.getByRole('cell', { name: /^\$/ }).allTextContents();
  const cents = amounts.map((amount) => Math.round(Number(amount.replace(/[$,]/g, '')) * 100));
  const netPay = cents.reduce((sum, amount) => sum + amount, 0) / 100;

  const actions = page.getByRole('button', { name: /^ACTIONS for/ }).first();
  await actions.click();
  await page.getByRole('button', { name: 'View Pay Summary' }).click();
  const summary = page.getByRole('dialog', { name: /^Pay stub details for \w+ \w+ - E10003/ });
  await expect(summary).toContainText(amounts[0]);
  await summary.getByRole('button', { name: 'Close', exact: true }).last().click();
  await expect(actions).toBeFocused();

  await page.goto(`${reports}/employee-payroll-inquiry`);
  await choose(page, 'Year', payDate!.trim().slice(-4));
  await choose(page, 'Period', 'Whole Year');
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByRole('row', { name: 'Net Pay' })).toContainText(
    netPay.toLocaleString('en-US', { style: 'currency', currency: 'USD' }),
  );
});

test('time off stands among the reports as the tab has it', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employee/E10003/details/paidTimeOff');
  const available = page.getByRole('table', { name: 'Vacation' }).getByRole('cell').nth(4);
  const hours = await available.textContent();
  await page.goto(`${reports}/employee-pto`);
  const vacation = page.getByRole('table', { name: 'Vacation' });
  await expect(vacation.getByRole('cell').nth(3)).toHaveText(hours!);
  await page.getByRole('button', { name: 'VIEW DETAILS' }).click();
  await expect(page.getByRole('dialog', { name: 'Time Off' })).toContainText('Vacation');
});
