import type { Page } from '@playwright/test';
import { expect, provoke, signIn, test } from './fixtures.ts';
import { openDivisions, openTimesheet, saveTimesheet } from './moves.ts';

/** That of an employee's first line in the open timesheet. */
async function divisionOf(page: Page, employee: string) {
  await page.getByRole('searchbox', { name: 'Search', exact: true }).fill(employee);
  const row = page.getByRole('row').filter({ hasText: employee });
  await row.getByRole('button', { name: 'ACTIONS' }).click();
  await page.getByRole('button', { name: 'View/Edit Employee Details' }).click();
  const lines = page.locator('app-job-cost-editor').filter({ visible: true });
  return lines.last().getByLabel('Division').first();
}

test('a division is added, paid for and retired', async ({ page }) => {
  await signIn(page, 'clara.client');
  await openDivisions(page);
  await page.getByRole('button', { name: 'Add Code' }).click();
  const added = page.getByRole('dialog', { name: 'Add Division Code' });
  await added.getByLabel('Division Code').fill('sth');
  await added.getByLabel('Division Description').fill('West');
  await added.getByRole('button', { name: 'Confirm' }).click();
  await expect(added.getByRole('alert')).toContainText('There is already a record "STH".');
  await added.getByLabel('Division Code').fill('west');
  await added.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('status')).toContainText('The division WEST has been added.');
  const west = page.getByRole('row', { name: /WEST/ });
  await expect(west).toContainText('Active');

  await openTimesheet(page);
  await (await divisionOf(page, 'Bose, Simon')).click();
  await page.getByRole('option', { name: 'West' }).click();
  await saveTimesheet(page);

  await openDivisions(page);
  await west.getByRole('button', { name: 'Edit' }).click();
  const edited = page.getByRole('dialog', { name: 'Edit Division Code' });
  await expect(edited.getByLabel('Division Code')).toBeDisabled();
  await edited.getByLabel('Division Description').fill('Far West');
  await edited.getByLabel('Obsolete').check();
  await edited.getByRole('button', { name: 'Confirm' }).click();
  const question = page.getByRole('alertdialog', { name: 'Confirmation' });
  await expect(question).toContainText('obsolete the division code WEST - Far West?');
  await question.getByRole('button', { name: 'No' }).click();
  await expect(edited.getByLabel('Division Description')).toHaveValue('Far West');
  await edited.getByRole('button', { name: 'Confirm' }).click();
  await question.getByRole('button', { name: 'Yes' }).click();
  await expect(west).toContainText('Obsolete');

  await openTimesheet(page);
  await expect(await divisionOf(page, 'Bose, Simon')).toHaveValue('Far West');
  await (await divisionOf(page, 'Ibarra, Ines')).click();
  await expect(page.getByRole('option', { name: 'South' })).toBeVisible();
  await expect(page.getByRole('option', { name: 'West' })).toBeHidden();
});

test('a code that somebody else has changed is saved at the second try, and brought back', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/setup/departments');
  const row = page.getByRole('row', { name: /PACK/ });
  await row.getByRole('button', { name: 'Edit' }).click();
  const edited = page.getByRole('dialog', { name: 'Edit Department Code' });
  await edited.getByLabel('Per Diem').pressSequentially('1x2.5');
  await expect(edited.getByLabel('Per Diem')).toHaveValue('12.5');

  const other = await page.context().newPage();
  await other.goto('/client/setup/departments');
  await other.getByRole('row', { name: /PACK/ }).getByRole('button', { name: 'Edit' }).click();
  await other.getByLabel('Department Description').fill('Parcels');
  await other.getByRole('button', { name: 'Confirm' }).click();
  await expect(other.getByRole('row', { name: /Parcels/ })).toBeVisible();
  await other.close();

  await edited.getByLabel('Obsolete').check();
  const confirm = async () => {
    await edited.getByRole('button', { name: 'Confirm' }).click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  };
  await confirm();
  await expect(edited.getByRole('alert')).toContainText('changed by someone else');
  await expect(edited.getByLabel('Department Description')).toHaveValue('Parcels');
  await expect(edited.getByLabel('Per Diem')).toHaveValue('12.5');
  await confirm();
  await expect(row).toContainText('Obsolete');

  await provoke(page, 'clientSetupSetDepartments', 'refusal', 'The year is closed.');
  const reactivate = async () => {
    await row.getByRole('button', { name: 'Reactivate' }).click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  };
  await reactivate();
  await expect(page.getByRole('alert')).toContainText('The year is closed.');
  await reactivate();
  await expect(row).toContainText('Active');
  await expect(page.getByRole('alert')).toBeHidden();
});

test('a client user looks up who the contacts of the company are', async ({ page }) => {
  await signIn(page, 'clara.client');
  await openDivisions(page);
  await page.getByRole('button', { name: 'Client Contacts' }).click();
  const contacts = page.getByRole('dialog', { name: 'Client Contacts' });
  await expect(contacts.getByRole('heading', { name: /Contact$/ })).toHaveCount(9);
  await expect(contacts).toContainText('(602) 555-0100');
});
