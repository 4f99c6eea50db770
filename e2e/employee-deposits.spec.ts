/*
 * Follows direct deposits from both sides: an employee adds an account or orders a payroll card on
 * a phone, and a company user finds the account in a second browser session. The phone tests share
 * one set of screen options; the last two tests run on the default screen and cover the list of
 * options and the job history. Refused, failed and lost answers come before a successful one, so
 * the dialogs are also tested on what they keep and what they lock.
 */
import type { Page } from '@playwright/test';
import { choose, expect, provoke, signIn, test } from './fixtures.ts';
import { pageWidth, printReport } from './moves.ts';

const phone = { viewport: { width: 360, height: 740 }, hasTouch: true };

async function expectToFit(page: Page) {
  // viewportSize gives null for a page without a fixed viewport, so this is for tests that set
  // one.
  expect(await pageWidth(page)).toBeLessThanOrEqual(page.viewportSize()!.width);
}

/** As on phones that stay at iOS 16. This browser would still hide a list that it could raise. */
function forgetPopovers(page: Page) {
  // An init script runs in every new document before the page's own scripts, so a check for
  // showPopover finds nothing from the start. It applies to later navigations only, hence the call
  // before signing in.
  return page.addInitScript(() => {
    Reflect.deleteProperty(HTMLElement.prototype, 'showPopover');
    const shown = new CSSStyleSheet();
    shown.replaceSync('[popover] { display: block }');
    document.adoptedStyleSheets = [shown];
  });
}

test.describe('on a phone in Spanish', () => {
  test.use({ locale: 'es-US', ...phone });

  test('an employee who was paid by check names an account, and the company sees it', async ({
    page,
    browser,
    baseURL,
  }) => {
    await forgetPopovers(page);
    await signIn(page, 'sergio.several', { company: '1001' });
    await page.goto('/employee/profile/empDirectDeposit');
    await expect(page.getByText('el pago llega en cheque')).toBeVisible();

    await page.getByRole('button', { name: 'Agregar depósito directo' }).click();
    const dialog = page.getByRole('dialog', { name: 'Agregar depósito' });
    const account = dialog.getByLabel('N.º de cuenta');
    await expect(account).toHaveAttribute('inputmode', 'numeric');
    await choose(dialog, 'Tipo', 'Checking');
    await dialog.getByLabel('N.º de ruta').fill('122-100-024');
    await account.fill('0017 4455 21');
    await choose(dialog, 'Método', 'Percentage');
    const percentage = dialog.getByLabel('Monto/porcentaje');
    await percentage.fill('150');
    const save = dialog.getByRole('button', { name: 'Guardar' });
    await save.click();
    await expect(dialog.getByText('no puede superar el 100 %')).toBeVisible();
    await percentage.fill('100');

    await provoke(page, 'profileUpdEEDirectDepositDetails', 'refusal', 'This account is closed.');
    await save.click();
    await expect(dialog.getByRole('alert')).toHaveText('This account is closed.');
    await provoke(page, 'profileUpdEEDirectDepositDetails', 'failure');
    await save.click();
    await expect(dialog.getByRole('alert')).not.toHaveText('This account is closed.');
    // Blanks are gone and the leading zeros are kept, so the account number is held as text. It
    // also outlasts both failed saves, and the next one needs no retyping.
    await expect(account).toHaveValue('0017445521');
    await save.click();
    await expect(dialog).toBeHidden();
    const line = page.getByRole('row').filter({ hasText: 'Saguaro Credit Union' });
    // Ten digits become six X and the last four: 0017445521 shows as XXXXXX5521.
    await expect(line).toContainText('XXXXXX5521');
    await expect(line).toContainText('100 %');
    await expectToFit(page);

    // A context of its own has its own cookies, so this sign-in leaves the employee's session
    // alone.
    const context = await browser.newContext({ baseURL, locale: 'en-US' });
    const office = await context.newPage();
    await signIn(office, 'clara.client');
    await office.goto('/client/employees/employee/E10153/details/empDirectDeposit');
    await expect(office.getByRole('row', { name: /XXXXXX5521.*100 %/ })).toBeVisible();
    await context.close();
  });
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the deposit to a payroll card stays as it is, and another card is asked for', async ({
    page,
  }) => {
    await signIn(page, 'silas.single');
    await page.goto('/employee/profile/empDirectDeposit');
    const edit = (type: string) =>
      page.getByRole('row').filter({ hasText: type }).getByRole('button', { name: 'Edit' });
    // toBeHidden also passes when nothing matches, so the Checking row is awaited first as a sign
    // that the table is there.
    await expect(edit('Checking')).toBeVisible();
    await expect(edit('Payroll Debit Card')).toBeHidden();

    await page.getByRole('button', { name: 'Payroll Debit Card' }).click();
    const dialog = page.getByRole('dialog', { name: 'Payroll Debit Card' });
    const confirm = dialog.getByRole('button', { name: 'Confirm' });
    await expect(confirm).toBeDisabled();
    await dialog.getByRole('checkbox').check();
    await provoke(page, 'profileUpdDebitCardProgram', 'lost');
    await confirm.click();
    await expect(dialog.getByRole('alert')).toContainText('whether your change was saved');
    // The card may have been ordered although the answer was lost, so this dialog must not send a
    // second order. Leaving it and opening it again starts afresh.
    await expect(confirm, 'no second card').toBeDisabled();
    await dialog.getByRole('button', { name: 'Cancel' }).click();
    await page.getByRole('button', { name: 'Exit without saving' }).click();

    await page.getByRole('button', { name: 'Payroll Debit Card' }).click();
    await dialog.getByRole('checkbox').check();
    await confirm.click();
    await expect(page.getByText('Your payroll debit card has been ordered.')).toBeVisible();

    await page.setViewportSize({ width: 1280, height: 800 });
    await expect(edit('Payroll Debit Card')).toBeVisible();
  });
});

test('who clicks an option twice types on in the field below it', async ({ page }) => {
  await signIn(page, 'emma.employee');
  await page.goto('/employee/profile/empDirectDeposit');
  await page.getByRole('button', { name: 'Add Direct Deposit' }).click();
  await page.getByRole('combobox', { name: 'Type' }).click();
  const option = page.getByRole('option', { name: 'Saving' });
  await option.click();
  await expect(option).toBeHidden();
  // The pointer still rests where the option was, and the list has closed, so this second press of
  // a double click lands on whatever lies beneath. It must not take the focus from the next field.
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });
  await page.keyboard.type('122');
  // Without a focused input this finds nothing and fails.
  await expect(page.locator('input:focus')).toHaveValue('122');
});

test('a job opens to its pay, then to its status, and all status changes can be printed', async ({
  page,
}) => {
  await signIn(page, 'peter.works');
  await page.goto('/employee/profile');
  await page.getByRole('link', { name: 'Employee History' }).click();
  const [pay, status] = ['Pay History', 'Status History'].map((name) =>
    page.getByRole('table', { name }),
  );
  // The first job began with the hiring.
  await page.getByRole('button', { name: 'Pay history' }).last().click();
  await expect(pay).toBeVisible();
  await page.getByRole('button', { name: 'Status history' }).last().click();
  await expect(pay).toBeHidden();
  await expect(status).toContainText('Active');

  await page.getByRole('link', { name: 'All status changes' }).click();
  await expect(page.getByRole('row', { name: /Active FT Full Time/ })).toBeVisible();
  expect(await printReport(page)).toMatch(/^blob:/);
});
