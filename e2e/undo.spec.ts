import { choose, expect, signIn, test } from './fixtures.ts';
import { openTimesheet, toggleLines } from './moves.ts';

const undo = 'ControlOrMeta+z';

test('undo takes back what is being typed, or leads to the number before, for the right one', async ({
  page,
}) => {
  await page.goto('/development/data-grid-editing');
  const cells = page.getByLabel(/^Pay code 2, Employee [123]$/);
  await cells.first().click();
  const first = ['1', 'Enter', '8', '3', 'Enter', undo, '3', '8', 'Enter'];
  const last = ['Delete', '5', 'Enter', 'ArrowUp', undo, '6', undo, undo, undo, 'Enter'];
  for (const key of [...first, ...last]) await page.keyboard.press(key);
  expect(
    await cells.evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value)),
  ).toEqual(['1', '38', '5']);
});

test('undo leads back to the rate that was left, and changes none behind a dialog', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await openTimesheet(page);
  await toggleLines(page, 'Bose, Simon');
  const lines = page.locator('app-job-cost-editor');
  const hours = lines.getByLabel('Hours/Amount/Units Paid').first();
  await hours.click();
  for (const key of ['4', '4', undo, '3', 'Backspace', undo, '8', 'Tab']) {
    await page.keyboard.press(key);
  }
  await expect(hours).toHaveValue('38');
  const rate = lines.getByLabel('Rate', { exact: true }).first();
  await rate.click();
  for (const key of ['3', '5', 'Tab', undo, '3', '3', 'Tab']) await page.keyboard.press(key);
  await expect(rate).toHaveValue('33');

  await page.getByRole('button', { name: 'ACTIONS for Bose, Simon' }).click();
  await page.getByRole('button', { name: 'Add One Time Deductions' }).click();
  await page.getByRole('dialog').getByRole('textbox').last().click();
  for (const key of ['5', undo, undo, undo]) await page.keyboard.press(key);
  await expect(rate).toHaveValue('33');
});

test('undo puts no former amount beside one that was rounded', async ({ page }) => {
  await page.goto('/development/fields');
  const amount = page.getByLabel('Amount', { exact: true });
  await amount.click();
  await page.keyboard.press('Delete');
  await page.keyboard.type('45.123456');
  await page.keyboard.press('Tab');
  await expect(amount).toHaveValue('45.1235');
  await page.keyboard.press(undo);
  await expect(amount).toHaveValue('45.1235');
});

test('undo after a choice leaves the account number whole', async ({ page }) => {
  await signIn(page, 'sergio.several', { company: '1001' });
  await page.goto('/employee/profile/empDirectDeposit');
  await page.getByRole('button', { name: 'Add Direct Deposit' }).click();
  const form = page.getByRole('dialog');
  await choose(form, 'Type', 'Checking');
  // It leads to the first field that is required.
  await form.getByRole('button', { name: 'Save' }).click();
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.evaluate(() => navigator.clipboard.writeText('12-34 5 '));
  for (const number of ['122100024', '0017 4455 21']) {
    for (const key of ['ControlOrMeta+v', undo]) await page.keyboard.press(key);
    await page.keyboard.type('38 8', { delay: 50 });
    await page.keyboard.press(undo);
    await page.keyboard.type(number);
    for (const key of ['Backspace', '7', undo, number.at(-1)!, 'Tab']) {
      await page.keyboard.press(key);
    }
  }
  await expect(form.getByLabel('Account No')).toHaveValue('0017445521');
  await choose(form, 'Method', 'Fixed Amount');
  for (const key of [undo, undo]) await page.keyboard.press(key);
  await page.keyboard.type('Percentage');
  await page.keyboard.press('Tab');
  await page.keyboard.type('100');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('row', { name: /XXXXXX5521.*100 %/ })).toBeVisible();
});
