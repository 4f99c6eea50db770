import {
  choose,
  downloadCsv,
  expect,
  lastYear,
  nextDocument,
  provoke,
  signIn,
  test,
} from './fixtures.ts';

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
  const keep = async (year: string) => {
    await choose(page, 'Year', year);
    const [about, amounts] = (await downloadCsv(page)).split(`Year: ${year}`);
    expect(about).toMatch(/Employee: .* - E10001/);
    expect(amounts).toContain('EMPLOYER ELECTIVE MATCH');
    return amounts;
  };
  expect(await keep(lastYear)).not.toBe(await keep(`${Number(lastYear) - 1}`));
  const savings = page.getByRole('table', { name: 'Employee 401(k) Summary' });
  await expect(savings.getByRole('cell', { name: /^\$/ }).first()).toBeVisible();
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
