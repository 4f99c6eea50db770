import type { Page } from '@playwright/test';
import { expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { changePayRate, closeDialog, logOut, openActionOf } from './moves.ts';
import { endpoints } from '../src/app/core/back-office/endpoints.ts';

/** Opens the dialog from the search and goes through its first two steps. */
async function fillIn(page: Page, action: string, name: string, company: string) {
  await signIn(page, 'mona.many');
  await page.goto('/client/employees/employeeSearch');
  await page.getByLabel('This company only').uncheck();
  await page.getByPlaceholder('Employee Name').fill(name);
  await page.getByRole('button', { name: 'Actions for' }).click();
  await page.getByRole('button', { name: `${action} Employee` }).click();
  const dialog = page.getByRole('dialog', { name: `${action} Employee` });
  const choose = async (label: string, option: string) => {
    await dialog.getByRole('combobox', { name: label }).click();
    await page.getByRole('option', { name: option }).click();
  };
  const isFocused = (label: string) =>
    expect(dialog.getByRole('combobox', { name: label })).toBeFocused();
  await isFocused('Company ID');
  await choose('Company ID', company);
  await dialog.getByLabel('Effective Date').fill('01/04/2027');
  await choose('Type', 'Part Time');
  await dialog.getByRole('button', { name: 'Next' }).click();
  await isFocused("Employee's payroll information");
  await expect(dialog.getByRole('list', { name: 'Steps' })).toBeInViewport({ ratio: 1 });
  await choose("Employee's payroll information", 'Yes');
  return { dialog, choose };
}

test('a shared employee works for both companies, though the answer was lost', async ({ page }) => {
  const { dialog, choose } = await fillIn(page, 'Share', 'Kim, Lara', '1002 Bluebird Cafés');
  const next = dialog.getByRole('button', { name: 'Next' });
  await expect(next).toBeDisabled();
  await choose('Job Title', 'Barista');
  const period = dialog.getByRole('row', { name: 'Pay Period' }).getByRole('combobox');
  await expect(period).toHaveValue('Weekly');
  await choose('Pay Group', 'Biweekly');
  await expect(period).toHaveValue('');
  // Those of a week go with it.
  await expect(next).toBeDisabled();
  await dialog.getByRole('row', { name: 'Standard Hours' }).getByRole('textbox').fill('80');
  await next.click();
  await expect(dialog.getByRole('row', { name: 'Garnishments No' })).toBeVisible();
  const key = 'clientUpdEmployeeShareDetail';
  await provoke(page, key, 'lost');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await expect(dialog.getByRole('status')).toContainText('Lara Kim works for');
  await expect(dialog.getByRole('button', { name: 'Submit' })).toBeHidden();
  await closeDialog(dialog);
  await expect(page.getByRole('row', { name: /Sales Associate.*1001/ })).toBeVisible();
  await expect(page.getByRole('row', { name: /Barista.*1002/ })).toBeVisible();
});

test('what was submitted rests while it is looked through once more, and is not sent when left', async ({
  page,
}) => {
  const { dialog, choose } = await fillIn(page, 'Share', 'Kim, Lara', '1002 Bluebird Cafés');
  await choose('Job Title', 'Barista');
  await dialog.getByRole('button', { name: 'Next' }).click();
  const sent: string[] = [];
  page.on('request', (request) => sent.push(request.url()));
  const goOn = await holdUp(page, 'clientGetEmployeeShareDetail');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await expect(dialog.getByRole('button', { name: 'Back' })).toBeDisabled();
  await dialog.getByRole('button', { name: 'Close' }).click();
  const question = page.getByRole('alertdialog', { name: 'Your changes are being saved' });
  await question.getByRole('button', { name: 'Leave' }).click();
  await expect(dialog).toBeHidden();
  goOn();
  await expect(page.getByText('It had not been sent yet, so nothing was saved.')).toBeVisible();
  expect(sent.filter((url) => url.includes(endpoints.clientUpdEmployeeShareDetail))).toEqual([]);
});

test('a transfer names the planned pay rate that does not go along', async ({ page }) => {
  await signIn(page, 'clara.client');
  const payRate = await openActionOf(page, 'Kim, Lara', 'Pay Rate Change');
  await changePayRate(payRate, '41.25', '12/31/2099');
  await expect(payRate).toBeHidden();
  await logOut(page);
  const { dialog, choose } = await fillIn(page, 'Transfer', 'Kim, Lara', '1002 Bluebird Cafés');
  await choose('Job Title', 'Barista');
  await dialog.getByRole('button', { name: 'Next' }).click();
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await expect(dialog.getByRole('status')).toContainText('The planned pay rate of 41.25');
});

test('our staff transfer an employee to another employer, with all details at the case', async ({
  page,
}) => {
  const { dialog, choose } = await fillIn(page, 'Transfer', 'Kim, Lara', '1003 Bluebird Logistics');
  await choose('Job Title', 'Loader');
  await choose('Department', 'Warehouse');
  await choose('Union', 'Haulage');
  await dialog.getByRole('button', { name: 'Next' }).click();
  const key = 'uploadFileClientSpaceSupportCase';
  await provoke(page, key, 'failure');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await expect(dialog.getByRole('alert')).toContainText(
    'Support case 240001 has been created, but',
  );
  const upload = page.waitForRequest((request) => request.url().includes('UploadFile'));
  await dialog.getByRole('button', { name: 'Send Details Again' }).click();
  await expect(dialog.getByRole('status')).toContainText(
    'Support case 240001 has been created and',
  );
  const { fileName, content } = (await upload).postDataJSON();
  expect(fileName).toMatch(/^TransferEmployee-\d+-report\.pdf$/);
  expect(atob(content)).toMatch(/^%PDF/);
});
