import { choose, expect, provoke, signIn, test } from './fixtures.ts';
import { openAction } from './moves.ts';

test('a leader leaves with COBRA, and who was led has a new supervisor', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employeeSearch');
  await page.getByRole('button', { name: 'Status: Active' }).click();
  await page.getByRole('button', { name: 'All', exact: true }).click();
  await page.getByPlaceholder('Employee Name').fill('Tanaka, Karen');
  await provoke(page, 'clientEmployeeGetSupervisorDetails', 'refusal', 'Not on a Tuesday.');
  const dialog = await openAction(page, 'Termination', 'Karen Tanaka');
  await expect(dialog.getByRole('alert')).toContainText('Not on a Tuesday.');
  await expect(dialog.getByText('continue the coverage under COBRA')).toBeVisible();

  await choose(dialog, 'Termination Status Code', 'Term');
  await choose(dialog, 'Reason Code', 'Resigned');
  await dialog.getByRole('radio', { name: 'Involuntary' }).check();
  await dialog.getByRole('combobox', { name: 'Reason Code' }).click();
  await expect(page.getByRole('option', { name: 'Resigned' })).toHaveCount(0);
  await page.getByRole('option', { name: 'Job eliminated' }).click();
  await dialog.getByLabel('Termination Date').fill('03/05/2024');
  await dialog.getByLabel('Last Work Day').fill('03/04/2024');
  const rehire = dialog.getByRole('radiogroup', { name: 'Rehire OK?' });
  await rehire.getByRole('radio', { name: 'Yes' }).check();
  const deposit = dialog.getByRole('radiogroup', { name: 'Turn Off Direct Deposit?' });
  await deposit.getByRole('radio', { name: 'No' }).check();
  await choose(dialog, 'Transfer Supervision To', 'Fox, Alma');
  const confirm = dialog.getByRole('button', { name: 'Confirm' });
  await confirm.click();
  const faults = dialog.getByText('This field is required.').filter({ visible: true });
  await expect(faults).toHaveCount(1);
  await choose(dialog, 'COBRA Qualifying Event', 'Termination of Employment');
  await confirm.click();
  await expect(dialog.getByRole('status')).toContainText('has been saved');
  await expect(dialog).toBeHidden();
  await expect(page.getByRole('row', { name: 'Tanaka, Karen E10003' })).toContainText('Terminated');

  await page.goto('/client/employees/employee/E10004/details/employment');
  await expect(page.getByText('Fox, Alma', { exact: true })).toBeVisible();
});

test('an employee gets another supervisor once the reason against it is gone', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employee/E10004/details/employment');
  await expect(page.getByText('Tanaka, Karen', { exact: true })).toBeVisible();
  const dialog = await openAction(page, 'Supervisor Change');
  const confirm = dialog.getByRole('button', { name: 'Confirm' });
  await expect(dialog.getByRole('combobox')).toHaveValue('Tanaka, Karen (MANAGER)');
  await expect(confirm).toBeDisabled();
  await dialog.getByRole('combobox').fill('Fox, Alma');
  await page.getByRole('option', { name: 'Fox, Alma (CLERK)' }).click();
  await provoke(
    page,
    'clientEmployeeSetSupervisorChange',
    'information',
    'Reviews are being made.',
  );
  await confirm.click();
  await expect(dialog.getByRole('alert')).toContainText('Reviews are being made.');
  await confirm.click();
  await expect(dialog.getByRole('status')).toContainText('have been saved');
  await expect(dialog).toBeHidden();
  await expect(page.getByText('Fox, Alma', { exact: true })).toBeVisible();
});
