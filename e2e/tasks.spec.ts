import type { Page } from '@playwright/test';
import { endpoints } from '../src/app/core/back-office/endpoints.ts';
import { expect, provoke, signIn, startAnew, test } from './fixtures.ts';
import { changePayRate, closeDialog, decide, openAction, openRequest, openTasks } from './moves.ts';

const employee = {
  name: 'Weber, Ruben',
  page: '/client/employees/employee/E20012/details/employment',
};

async function askForRaise(page: Page, rate: string) {
  await page.goto(employee.page);
  const dialog = await openAction(page, 'Pay Rate Change');
  await changePayRate(dialog, rate, '03/05/2024');
  await expect(dialog.getByRole('status')).toContainText('waits for approval');
  await expect(dialog).toBeHidden();
}

test('a raise is denied with a reason, asked for again, approved, and made', async ({ page }) => {
  await signIn(page, 'mona.many.1002');
  await askForRaise(page, '41.75');
  await page.goto('/client/dashboard');
  const tasks = await openTasks(page);
  await openRequest(tasks, 'PAY RATE CHANGE', employee.name);
  await provoke(page, 'clientUpdateApprovalRequest', 'refusal', 'Not on a Tuesday.');
  await decide(tasks, 'Please wait for the review.');
  await expect(tasks.getByRole('alert')).toHaveText('Not on a Tuesday.');
  await expect(tasks.getByLabel('Notes')).toHaveValue('Please wait for the review.');
  await tasks.getByRole('button', { name: 'Submit', exact: true }).click();
  await expect(tasks.getByRole('status')).toContainText('has been denied');
  await expect(tasks.getByRole('status')).toBeHidden();

  await tasks.getByRole('tab', { name: 'Completed' }).click();
  await openRequest(tasks, 'PAY RATE CHANGE', employee.name);
  await expect(tasks.getByRole('row', { name: 'Reason for Denial' })).toContainText(
    'Please wait for the review.',
  );

  await askForRaise(page, '42.25');
  await page.goto('/client/dashboard');
  await openTasks(page);
  await openRequest(tasks, 'PAY RATE CHANGE', employee.name);
  await expect(tasks.getByRole('row', { name: 'New Pay Rate' })).toContainText('42.25');
  await decide(tasks);
  await expect(tasks.getByRole('status')).toContainText('has been approved');
  await page.goto(employee.page);
  await expect(page.getByText('$42.25', { exact: true })).toBeVisible();
});

test('a supervisor approves time off in the employee portal, then HR does', async ({ page }) => {
  await signIn(page, 'lena.works');
  const tasks = await openTasks(page);
  const request = tasks.getByRole('row', { name: /^TIME OFF REQUEST/ }).first();
  const person = (await request.getByRole('rowheader').textContent())!.trim();
  await openRequest(tasks, 'TIME OFF REQUEST', person);
  await decide(tasks);
  await expect(tasks.getByRole('status')).toContainText('Next in the chain: HR PTO Approver');

  await startAnew(page);
  await signIn(page, 'mona.many.1002');
  const ofHr = await openTasks(page);
  await ofHr
    .getByRole('row', { name: new RegExp(`^TIME OFF REQUEST.*${person}`) })
    .getByRole('button', { name: 'Approval Chain' })
    .click();
  const chain = page.getByRole('dialog', { name: 'Time Off Request - Approval Chain' });
  await expect(chain.getByRole('listitem')).toHaveText([
    new RegExp('SUBMITTED'),
    /APPROVED.*Approver:\s*Lena Leads/,
    /REVIEWING.*HR PTO Approver/,
  ]);

  await page.goto('/client/reports/reports-listing/time-off-planned');
  await page.getByLabel('Display Pending').check();
  await page.getByRole('button', { name: 'View Report' }).click();
  const planned = page.getByRole('row', { name: new RegExp(person) });
  await planned.getByRole('button', { name: 'Approval Chain' }).click();
  await expect(chain.getByRole('listitem').nth(1)).toHaveText(/APPROVED.*Approver:\s*Lena Leads/);
  await closeDialog(chain);
  await planned.getByRole('checkbox', { name: 'Approved' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByRole('alertdialog', { name: 'Success' })).toContainText('approved');
  await closeDialog(page);
  await expect(planned).toBeHidden();
});

test('long names leave every column of planned time off in a wide window', async ({ page }) => {
  await page.setViewportSize({ width: 1440, height: 900 });
  await signIn(page, 'mona.many.1002');
  await page.route(`**/${endpoints.clientGetPtoRequestsRpt}`, async (route) => {
    const response = await route.fetch();
    const body = (await response.text())
      .replace(/("EmployeeName":")[^"]*/g, '$1Wolfeschlegelsteinhausen-Berg, Maximiliana')
      .replace(/("employeePositionDescription":")[^"]*/g, '$1Assistant Production Supervisor');
    await route.fulfill({ response, body });
  });
  await page.goto('/client/reports/reports-listing/time-off-planned');
  await page.getByLabel('Display Approved').check();
  await page.getByRole('button', { name: 'View Report' }).click();
  const chain = page.getByRole('button', { name: 'Approval Chain' }).first();
  await expect(chain).toBeInViewport({ ratio: 1 });
});

test('a supervisor without other reports reads what is planned', async ({ page }) => {
  await signIn(page, 'lena.leads');
  await page.getByRole('link', { name: 'Planned Time Off Requests' }).click();
  await page.getByLabel('Display Paid').check();
  await page.getByLabel('Display Pending').check();
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByRole('row', { name: /Family visit/ }).first()).toBeVisible();
});

test('the last requests that hold up a payroll are decided, and its link is gone', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/payroll/run');
  const links = page.getByRole('button', { name: /Pending Approvals?$/ });
  await expect(links).toHaveCount(3);
  await links.nth(1).click();
  const dialog = page.getByRole('dialog', { name: 'Tasks' });
  const requests = dialog.getByRole('button', { name: /^TIME OFF REQUEST/ });
  await expect(requests.first()).toBeVisible();
  for (let left = await requests.count(); left; left--) {
    await requests.first().click();
    await decide(dialog);
    await expect(dialog.getByRole('status')).toContainText('has been approved');
    await expect(requests).toHaveCount(left - 1);
  }
  await closeDialog(dialog);
  await expect(links).toHaveCount(2);
});

test('those for whom a payroll waits are reminded', async ({ page }) => {
  await signIn(page, 'mona.many.1002');
  await page.goto('/client/payroll/run');
  await page
    .getByRole('button', { name: /Pending Approvals?$/ })
    .first()
    .click();
  const dialog = page.getByRole('dialog', { name: 'Tasks' });
  await dialog.getByRole('tab', { name: 'Pending for Others' }).click();
  await expect(dialog.getByRole('row', { name: 'Lena Leads 1' })).toBeVisible();
  const remind = dialog.getByRole('button', { name: 'Send Reminders' });
  await remind.click();
  await expect(dialog.getByRole('status')).toHaveText('The approvers have been reminded.');
  await expect(remind).toBeDisabled();
});

test('what holds up a payroll is in sight at once, also when others have to decide it', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/payroll/run');
  await page.getByRole('button', { name: '2 Pending Approvals' }).first().click();
  await expect(page.getByRole('dialog').getByRole('row', { name: /PTO Approver/ })).toBeVisible();
});
