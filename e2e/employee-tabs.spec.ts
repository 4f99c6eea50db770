import { readFile } from 'node:fs/promises';
import { expect, nextDocument, provoke, signIn, test } from './fixtures.ts';

test("an employee's tabs tell why they are empty, and load again", async ({ page }) => {
  await signIn(page, 'clara.client');
  await provoke(page, 'clientEmployeeTaxWithHolding', 'failure');
  await page.goto('/client/employees/employee/E10001/details/taxWithholding');
  await expect(page.getByRole('alert')).toContainText('Something went wrong');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('heading', { name: 'State 3' })).toBeVisible();

  await provoke(page, 'clientEmployeePTO', 'refusal', 'Time off is closed for the year.');
  await page.getByRole('link', { name: 'Time Off', exact: true }).click();
  await expect(page.getByRole('alert')).toContainText('Time off is closed for the year.');
  await page.getByRole('button', { name: 'VIEW DETAILS' }).click();
  const details = page.getByRole('dialog');
  // The rows of a long list are drawn as the user comes near.
  await details.getByRole('row').last().scrollIntoViewIfNeeded();
  await expect(details.getByRole('cell', { name: /^Carried over from/ }).first()).toBeVisible();
});

test("an employee's benefits and 401(k) of each year can be read and kept", async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employee/E10001/details/benefitSummary');
  await expect(page.getByRole('heading', { name: /^Plan Name: .*Dental/ })).toBeVisible();

  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('link', { name: '401(k) Summary' }).click();
  const savings = page.getByRole('table', { name: 'Employee 401(k) Summary' });
  const earnings = await savings.getByRole('cell', { name: /^\$/ }).first().textContent();
  const lastYear = String(new Date().getFullYear() - 1);
  await page.getByLabel('Year').click();
  await page.getByRole('option', { name: lastYear }).click();
  await expect(savings.getByRole('cell', { name: /^\$/ }).first()).not.toHaveText(earnings!);

  await page.getByRole('button', { name: 'Download' }).click();
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download CSV' }).click();
  const file = await readFile(await (await download).path(), 'utf8');
  expect(file).toContain('EMPLOYER ELECTIVE MATCH');
  expect(file).toMatch(/Employee: .* - E10001/);
  expect(file).toContain(`Year: ${lastYear}`);
});

test('an employee reads the own tax withholding in Spanish', async ({ page }) => {
  await signIn(page, 'emma.employee');
  await page.addInitScript(() => {
    const value = ['es'];
    Object.defineProperties(navigator, { language: { value: 'es' }, languages: { value } });
  });
  await page.goto('/employee/dashboard');
  await page.getByRole('link', { name: 'Perfil', exact: true }).click();
  await page.getByRole('link', { name: 'Retención de impuestos' }).click();
  await expect(page.getByRole('heading', { name: 'Retención de impuestos' })).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Estado 1' })).toBeVisible();
  const change = nextDocument(page);
  await page.getByRole('button', { name: 'Cambiar W-4' }).click();
  expect(await change).toContain('ChangeW4Servlet?sessionToken=');
});
