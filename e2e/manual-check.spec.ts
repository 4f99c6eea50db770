import type { Page } from '@playwright/test';
import { dayText, expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { changePayRate, download, openActionOf, toggleLines } from './moves.ts';

const year = new Date().getFullYear();

async function openFor(page: Page, employee: string) {
  await signIn(page, 'clara.client');
  await page.getByRole('link', { name: 'Payroll', exact: true }).click();
  await page.getByRole('link', { name: 'Manual Check' }).click();
  await page.getByRole('textbox', { name: 'Employee Name' }).fill(employee);
  await page.getByRole('button', { name: employee }).click();
}

/** Begins a check for 32 hours. */
async function enterHours(page: Page) {
  await openFor(page, 'Bose, Simon');
  await expect(page.getByLabel('Regular')).toBeFocused();
  await page.keyboard.type('32');
  await page.keyboard.press('Enter');
  await page.getByRole('textbox', { name: 'Check Date' }).fill(`12/23/${year}`);
  await page.getByRole('textbox', { name: 'Period Start Date' }).fill(`12/14/${year}`);
  await page.getByRole('textbox', { name: 'Period End Date' }).fill(`12/20/${year}`);
}

/** To the figures of the check, with the rate of a loan taken from it */
async function calculate(page: Page) {
  await enterHours(page);
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await page.getByLabel('Loan, Bose, Simon', { exact: true }).fill('12.50');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page.getByRole('row').filter({ hasText: 'LOAN' })).toContainText('12.50');
}

async function record(page: Page, number: string) {
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await page.getByRole('textbox', { name: 'Check Number' }).fill(number);
  await page.getByRole('button', { name: 'Confirm' }).click();
}

test('a manual check is calculated, outlives a reload, and is recorded once under its number', async ({
  page,
}) => {
  test.slow();
  await calculate(page);
  await page.reload();
  await expect(page.getByText(`Paid on December 23, ${year}`)).toBeVisible();
  const [netPay] = (await page.getByRole('table', { name: 'Gross Pay' }).innerText()).match(
    /\S+$/,
  )!;
  const printed = await download(page.getByRole('button', { name: 'DOWNLOAD' }));
  expect(printed.name).toMatch(/^Manual Check-.*\.pdf$/);

  await provoke(page, 'clientPayrollSetManualCheckSubmit', 'refusal', '5001 was used.');
  await record(page, '5001');
  await expect(page.getByText('5001 was used.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Confirm' })).toBeDisabled();
  await page.keyboard.type('5002');
  await expect(page.getByText('5001 was used.')).toBeHidden();
  // Nothing is unclear after a refusal: who hesitates is asked again.
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page).toHaveURL(/\/confirmation$/);
  const recorded = `Check 5002 for Bose, Simon over $${netPay}`;
  await expect(page.getByRole('heading', { name: recorded })).toBeVisible();

  // Nothing of it is left that could be recorded again.
  await page.goBack();
  await expect(page.getByRole('textbox', { name: 'Employee Name' })).toBeVisible();
});

test('a check takes the deductions of a period in place of those typed, which "Manual" brings back', async ({
  page,
}) => {
  test.slow();
  await calculate(page);
  const [back, next] = ['BACK', 'NEXT STEP'].map((name) => page.getByRole('button', { name }));
  const loan = page.getByLabel('Loan, Bose, Simon', { exact: true });
  await back.click();
  await page.getByRole('radio', { name: 'Deduction Period' }).check();
  await expect(loan).toHaveValue('0');
  await next.click();
  await expect(page.getByRole('row', { name: /^401K / })).toBeVisible();
  // Not every period takes one.
  await expect(page.getByRole('row', { name: /^LOAN (?!25\.00$)/ })).toHaveCount(0);

  await back.click();
  await page.reload();
  await back.click();
  await page.getByRole('button', { name: 'ACTIONS' }).click();
  await page.getByRole('button', { name: 'Add One Time Deductions' }).click();
  const dialog = page.getByRole('dialog');
  const amount = dialog.getByRole('textbox', { name: 'Loan', exact: true });
  await expect(amount).toHaveValue('0.00');
  await dialog.getByRole('radio', { name: 'Manual' }).check();
  await expect(amount).toHaveValue('12.50');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await next.click();
  await expect(loan).toHaveValue('12.5');
});

test('a check says which of two people of one name it is for', async ({ page }) => {
  const employee = 'Perry, Omar (E10129)';
  await openFor(page, employee);
  await expect(page.getByRole('heading', { name: `${employee} - Manual` })).toBeVisible();
  await expect(page.getByLabel(`Regular, ${employee}`)).toBeVisible();
});

test('a lost answer says that nobody knows whether the check was recorded', async ({ page }) => {
  test.slow();
  await calculate(page);
  await provoke(page, 'clientPayrollSetManualCheckSubmit', 'lost');
  await record(page, '5003');
  const warning = 'check 5003 for Bose, Simon was recorded';
  const status = page.getByRole('dialog', { name: 'Employee Status List' });
  await expect(status).toContainText(warning);
  await status.getByRole('button', { name: 'Fix Issues' }).click();
  await page.reload();
  await expect(page.getByRole('alert')).toContainText(warning);
  await record(page, '5004');
  await expect(page.getByText('This check was recorded before, with number 5003.')).toBeVisible();
});

test('a check that is left while it is being recorded is not asked for again', async ({ page }) => {
  test.slow();
  await calculate(page);
  const goOn = await holdUp(page, 'clientPayrollSetManualCheckSubmit');
  await record(page, '5005');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Leave' }).click();
  await expect(page.getByRole('alert')).toContainText('check 5005 for Bose, Simon was recorded');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  goOn();
});

test('a check is not calculated with hours that cannot be read', async ({ page }) => {
  await enterHours(page);
  await toggleLines(page, 'Bose, Simon');
  const hours = page.getByLabel('Hours/Amount/Units Paid').first();
  await hours.fill('40,5');
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(hours).toBeFocused();
  await expect(page.getByText('Enter a number, such as 8.5.')).toBeVisible();
  await hours.fill('40.5');
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page).toHaveURL(/\/deductions$/);
});

test('a check pays the raises that came since its employee was chosen', async ({ page }) => {
  test.slow();
  const raise = async (page: Page, rate: string) => {
    const dialog = await openActionOf(page, 'Bose, Simon', 'Pay Rate Change');
    await changePayRate(dialog, rate, dayText());
    await expect(dialog.getByRole('status')).toContainText('has been saved');
  };
  await enterHours(page);
  await page.getByRole('link', { name: 'Employees', exact: true }).click();
  await page.getByRole('button', { name: 'Exit without saving' }).click();
  await raise(page, '41');
  await page.keyboard.press('Escape');
  await page.goBack();
  await expect(page.getByRole('row', { name: 'Bose, Simon' })).toContainText('$41.00');
  await expect(page.getByLabel('Regular')).toHaveValue('32');

  const colleague = await page.context().newPage();
  await colleague.goto('/client/dashboard');
  await raise(colleague, '42.5');
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page).toHaveURL(/\/deductions$/);
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page.getByRole('table', { name: 'Gross Pay' })).toContainText('1,360.00');
});
