import type { Page } from '@playwright/test';
import { choose, expect, signIn, test } from './fixtures.ts';

const wizard = '/onboarding/wizard';

const tick = (page: Page, question: string, answer: string) =>
  page.getByRole('group', { name: question }).getByLabel(answer, { exact: true }).click();

test('entries stay until they are saved, and are there at the next visit', async ({
  page,
  request,
}) => {
  await signIn(page, 'nora.newclient');
  await page.goto(`${wizard}/employee-information`);
  await page.getByLabel('Part-time employees').fill('7');
  await tick(page, 'Do you use E-Verify today?', 'No');
  await expect(page.getByRole('group', { name: 'Will you continue' })).toBeHidden();
  await tick(page, 'Do you use E-Verify today?', 'Yes');
  const continues = page.getByRole('group', { name: 'Will you continue' });
  await expect(continues.getByLabel('Yes')).toBeChecked();

  await request.post('/development/next', {
    data: { key: 'gswSetStep3NsClImpGetEmployeeInformation', kind: 'refusal', text: 'Not today.' },
  });
  await page.getByRole('link', { name: 'Next' }).first().click();
  await expect(page.getByRole('alert')).toContainText('Not today.');
  await expect(page.getByLabel('Part-time employees')).toHaveValue('7');
  await page.getByRole('link', { name: 'Dashboard' }).first().click();
  await expect(page.getByRole('alertdialog')).toContainText('unsaved changes');
  await page.getByRole('button', { name: 'Cancel' }).click();

  await page.getByRole('link', { name: 'Next' }).first().click();
  await choose(page, 'Type 3', 'WC');
  await page.getByLabel('Last Name 3').fill('Novak');
  await page.getByRole('button', { name: 'Remove row 1' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await page.getByRole('button', { name: 'Save & Exit' }).first().click();
  await expect(page).toHaveURL(/onboarding\/dashboard/);

  await page.goto(`${wizard}/employee-information/employee-taxes`);
  await expect(page.getByLabel('Last Name 2')).toHaveValue('Novak');
  await expect(page.getByLabel('Last Name 3')).toHaveValue('');
  await page.getByRole('link', { name: 'Employee Status' }).click();
  await expect(page.getByLabel('Part-time employees')).toHaveValue('7');
});
