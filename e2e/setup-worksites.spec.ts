import { expect, provoke, signIn, test } from './fixtures.ts';

test('contacts of a worksite are saved while a typed fax number waits, which then is saved too', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/setup/worksite-update');
  const row = page.getByRole('row', { name: /W01/ });
  await row.getByRole('button', { name: 'Edit' }).click();
  const worksite = page.getByRole('dialog', { name: 'Worksite Update' });
  await expect(worksite.getByLabel('Fax Number')).toBeFocused();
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
  await expect(page.getByRole('main').getByRole('status')).toContainText(
    'Worksite W01 has been saved.',
  );
  await expect(row).toContainText('Nina New');

  await page.reload();
  await row.getByRole('button', { name: 'Edit' }).click();
  await expect(worksite.getByLabel('Fax Number')).toHaveValue('(602) 555-0199');
  await expect(worksite.getByText('Maricopa')).toBeVisible();
});

test('a job code is retired and changed at once, though a request fails and answers are lost', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/setup/job-codes');
  const row = page.getByRole('row', { name: /BAKER/ });
  await row.getByRole('button', { name: 'Edit' }).click();
  const form = page.getByRole('dialog', { name: 'Edit Job Code' });
  await form.getByLabel('Obsolete').check();
  await expect(form.getByRole('button', { name: 'Mark as Obsolete' })).toBeEnabled();
  await form.getByLabel('Job Title').fill('Pastry Cook');
  const send = form.getByRole('button', { name: 'Request Change' });
  await send.click();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await expect(form.getByLabel('Job Title')).toHaveValue('Pastry Cook');

  await provoke(page, 'clientSetupSetJobCode', 'lost');
  await provoke(page, 'createClientSpaceSupportCase', 'failure');
  await send.click();
  await page.getByRole('button', { name: 'Yes', exact: true }).click();
  await expect(form.getByRole('alert')).toContainText('Error in creating a case.');
  await expect(form.getByText('The job code is obsolete now.')).toBeVisible();
  await provoke(page, 'createClientSpaceSupportCase', 'lost');
  const sent = page.waitForRequest(/CreateClientSpaceSupportCase$/);
  await send.click();
  const { caseInfo } = (await sent).postDataJSON();
  expect(caseInfo).toContain('Title = Pastry Cook\n');
  await expect(page.getByText('Case Number: 240001')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();

  await expect(row).toContainText('Obsolete');
  await provoke(page, 'clientSetupSetJobCode', 'refusal', 'Locked today.');
  for (const answer of ['Locked today.', 'Job code BAKER is active again.']) {
    await row.getByRole('button', { name: 'Reactivate' }).click();
    await page.getByRole('button', { name: 'Yes', exact: true }).click();
    await expect(page.getByText(answer)).toBeVisible();
  }
  await expect(row).toContainText('Active');
});
