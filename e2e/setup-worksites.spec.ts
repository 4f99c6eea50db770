import { expect, signIn, test } from './fixtures.ts';

test('contacts of a worksite are saved while a typed fax number waits, which then is saved too', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/setup/worksite-update');
  const row = page.getByRole('row', { name: /W01/ });
  await row.getByRole('button', { name: 'Edit' }).click();
  const worksite = page.getByRole('dialog', { name: 'Worksite Update' });
  await worksite.getByLabel('Fax Number').fill('6025550199');
  await worksite.getByRole('tab', { name: 'Client Contacts' }).click();

  await worksite.getByRole('button', { name: 'Add Contact' }).click();
  const contact = page.getByRole('dialog', { name: 'Client Contact' });
  await contact.getByLabel('Contact Name').fill('Nina New');
  await contact.getByRole('button', { name: 'Save' }).click();
  const added = worksite.getByRole('row', { name: /Nina New/ });
  await added.getByRole('button', { name: 'Edit' }).click();
  await contact.getByLabel('Contact Title').fill('Site Lead');
  await contact.getByRole('button', { name: 'Save' }).click();
  await expect(worksite.getByRole('row', { name: /Nina New.*Site Lead/ })).toBeVisible();

  await worksite.getByRole('tab', { name: 'Edit Worksite Code' }).click();
  await expect(worksite.getByLabel('Fax Number')).toHaveValue('(602) 555-0199');
  await worksite.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('status')).toContainText('Worksite W01 has been saved.');
  await expect(row).toContainText('Nina New');

  await page.reload();
  await row.getByRole('button', { name: 'Edit' }).click();
  await expect(worksite.getByLabel('Fax Number')).toHaveValue('(602) 555-0199');
  await expect(worksite.getByText('Maricopa')).toBeVisible();
});
