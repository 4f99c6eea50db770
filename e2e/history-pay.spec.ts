import { choose, expect, signIn, test } from './fixtures.ts';
import { openWaitingPayroll, printReport } from './moves.ts';

test('an approver reads the earnings of the waiting payroll, narrows them, and comes back to it', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  const batchNumber = await openWaitingPayroll(page);

  await page.getByRole('link', { name: 'Earnings Summary' }).click();
  await expect(page.getByRole('textbox', { name: 'Batch' })).toHaveValue(batchNumber);
  await expect(page.getByRole('row').nth(1)).toContainText('Regular');
  await choose(page, 'Pay Code', 'Overtime');
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByRole('row').nth(1)).toContainText('Overtime');
  await expect(page.getByRole('cell', { name: 'Regular' })).toHaveCount(0);

  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(page.getByRole('button', { name: 'Submit', exact: true })).toBeVisible();
  await page.getByRole('link', { name: 'Gross To Net With Sort Options' }).click();
  await expect(page.getByRole('textbox', { name: 'Batch' })).toHaveValue(batchNumber);
  await expect(page.getByRole('row').nth(1)).toContainText('$');
});

test('the garnishments of an employee show their terms and payments, and lead back to the page before', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  const list = page.waitForResponse('**/ClientGetGarnishmentDropdown');
  await page.goto('/client/reports/reports-listing/garnishments');
  const { availableDockets } = (await (await list).json()).JSONOUT.responseBody;
  const [{ employeeId, docket }] = availableDockets;
  const details = `/client/employees/employee/${employeeId}/details`;
  await page.goto(`${details}/empPayStubs`);
  await page.goto(`${details}/employeeReports/employee-garnishments`);

  await choose(page, 'Docket', new RegExp(docket));
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByText(docket, { exact: true })).toBeVisible();
  expect(await printReport(page)).toContain('blob:');
  await page.getByRole('button', { name: 'History', exact: true }).click();
  await expect(page.getByRole('row').nth(1)).toContainText('$');

  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(page).toHaveURL(/empPayStubs$/);
});
