/*
 * Changes employee records in the browser: employment data, a direct deposit and a pay rate. A
 * provoked answer is set up before the click or key that sends the request, and saving again then
 * has to work from the form that stayed open. The last test slows down the scripts in place of the
 * answers. A change counts as stored only when it is seen outside the form that made it: after a
 * reload, in a table or in the dialog opened anew.
 */
import { expect, lastMessage, provoke, signIn, test } from './fixtures.ts';
import { changePayRate } from './moves.ts';

test('employment data is saved after a refusal, and stays', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employee/E10003/details/employment');
  await page.getByRole('button', { name: 'Edit' }).click();
  await page.getByLabel('Clock #').fill('4711');
  await page.getByLabel('Pay Type').click();
  await page.getByRole('option', { name: 'Salaried' }).click();
  await provoke(page, 'clientEmployeeEmploymentUpdate', 'refusal', 'This clock number is taken.');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('alert')).toContainText('This clock number is taken.');

  await page.getByLabel('Clock #').fill('4712');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('status')).toContainText('have been saved');
  await expect(page.getByRole('button', { name: 'Edit' })).toBeFocused();
  // The reload drops what the page held in memory, so 4712 has to come back from storage; 4711 was
  // refused.
  await page.reload();
  await expect(page.getByText('4712')).toBeVisible();
  await expect(page.getByText('Salaried', { exact: true })).toBeVisible();
});

test('a deposit is added after a passcode, and only once though its answer is lost', async ({
  page,
}) => {
  await signIn(page, 'tess.trusted');
  await page.goto('/client/employees/employee/E40003/details/empDirectDeposit');
  await page.getByRole('button', { name: 'Add Direct Deposit' }).click();
  const form = page.getByRole('dialog', { name: /^Add Deposit/ });
  await form.getByLabel('Type').click();
  await page.getByRole('option', { name: 'Saving' }).click();
  await form.getByLabel('Transit No').fill('522100024');
  await page.keyboard.press('Enter');
  await expect(form.getByLabel('Account No')).toBeFocused();
  await form.getByLabel('Account No').fill('000-4567');
  await form.getByLabel('Method').click();
  await page.getByRole('option', { name: 'Fixed Amount' }).click();
  await form.getByLabel('Amount/Percentage').fill('25.50');
  const save = form.getByRole('button', { name: 'Save' });
  await save.click();
  await expect(form.getByText('do not start with a 5')).toBeVisible();
  // The first number begins with a 5 and fails on the form itself; this one passes, so the next
  // save gets as far as asking for a passcode.
  await form.getByLabel('Transit No').fill('122100024');
  await provoke(page, 'getUserMFAOTP', 'failure');
  await save.click();
  await expect(form.getByRole('alert')).toContainText('Something went wrong');

  await save.click();
  const passcode = page.getByLabel('Enter One-Time Passcode');
  await passcode.fill('wrong');
  await passcode.press('Enter');
  await expect(page.getByText('Incorrect passcode. Please try again.')).toBeVisible();
  await page.getByRole('button', { name: 'Send New Code' }).click();
  // The field comes back once the new code was sent.
  await expect(passcode).toBeVisible();
  await passcode.fill((await lastMessage(page)).code);
  // The save loses its answer and the reading after it fails too, so the page cannot tell whether
  // the deposit exists. Both are set before Enter, which starts the save.
  await provoke(page, 'clientEmployeeSetDeposit', 'lost');
  await provoke(page, 'clientEmployeeGetDeposit', 'failure');
  await passcode.press('Enter');
  await expect(form.getByRole('alert')).toContainText('whether your change was saved');
  await save.click();
  await expect(page.getByText('has been saved')).toBeVisible();
  // The second save must not add to what the first may have stored: one cell, not two.
  await expect(page.getByRole('cell', { name: '$25.50' })).toHaveCount(1);
  // Of 000-4567 the hyphen is dropped and the last four digits stay readable: XXX4567.
  await expect(page.getByRole('rowheader', { name: 'XXX4567' })).toBeVisible();

  await page.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('dialog')).toHaveAccessibleDescription(/XXX4567/);
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('has been deleted')).toBeVisible();
  await expect(page.getByRole('cell', { name: '$25.50' })).toHaveCount(0);
});

test('of two people of one name, the last one whose change was chosen on a slow line gets it', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.getByRole('link', { name: 'Employees', exact: true }).click();
  await page.getByPlaceholder('Employee Name').fill('Greco, Chloe');
  const { promise: files, resolve: goOn } = Promise.withResolvers<void>();
  // Scripts asked for from here on wait at this gate until goOn opens it; afterwards they pass at
  // once, since the promise stays resolved.
  await page.route('**/*.js', async (route) => {
    await files;
    await route.continue();
  });
  const choosePayRate = async (number: string) => {
    await page.getByRole('button', { name: `Actions for Chloe Greco (${number})` }).click();
    await page.getByRole('button', { name: 'Pay Rate Change', exact: true }).click();
  };
  // Both choices are made while the scripts wait, so two openings are pending and E10068 has to
  // win.
  for (const number of ['E10022', 'E10068']) await choosePayRate(number);
  goOn();
  const dialog = page.getByRole('dialog');
  await expect(dialog).toHaveAccessibleName('Pay Rate Change - Chloe Greco (E10068)');
  await changePayRate(dialog, '41.25', '03/05/2024');
  await expect(dialog).toBeHidden();

  const rate = dialog.getByRole('textbox', { name: 'Pay Rate' });
  await choosePayRate('E10022');
  // An empty field would pass the next check too, so the rate must have loaded first.
  await expect(rate).not.toHaveValue('');
  await expect(rate).not.toHaveValue('41.25');
  await page.keyboard.press('Escape');
  await expect(dialog).toBeHidden();
  await choosePayRate('E10068');
  await expect(rate).toHaveValue('41.25');
});
