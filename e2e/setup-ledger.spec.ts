import { choose, expect, provoke, signIn, test } from './fixtures.ts';

test('the general ledger shows only what the back office has confirmed', async ({ page }) => {
  const row = (name: string) => page.getByRole('row', { name });
  const confirm = () => page.getByRole('button', { name: 'Confirm' }).click();

  await signIn(page, 'clara.client');
  await page.goto('/client/setup/general-ledger');
  await expect(row('Generic EEDP.CASH')).toBeVisible();
  await page.getByRole('button', { name: 'Earning Account Format' }).click();
  await row('DEFAULT').getByRole('button', { name: 'Edit' }).click();
  await page.getByLabel('Earning Format').fill('EEDV.WAGES');
  await confirm();
  await expect(row('DEFAULT EEDV.WAGES')).toBeVisible();

  await provoke(page, 'clientSetupDeleteGLAccSysDetails', 'refusal', 'In use.');
  for (const [left, told] of [
    [2, 'In use.'],
    [1, 'The account format has been deleted.'],
  ] as const) {
    await row('Bonus (BONS)').getByRole('button', { name: 'Delete' }).click();
    await confirm();
    await expect(page.getByText(told)).toBeVisible();
    await expect(row('Bonus')).toHaveCount(left);
  }
});

test('a company without a general ledger starts with its accounting system', async ({ page }) => {
  await signIn(page, 'tess.trusted');
  await page.goto('/client/setup/general-ledger');
  await expect(page.getByText('No records to display')).toBeVisible();
  await page.getByRole('button', { name: 'Add Code' }).click();
  await choose(page, 'Accounting System', /Generic/);
  await page.getByLabel('Offset Account').fill('1000');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('row', { name: 'Generic 1000' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Add Code' })).toBeDisabled();
});
