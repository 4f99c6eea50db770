import { choose, downloadCsv, expect, lastYear, signIn, test } from './fixtures.ts';
import { clickBar, printReport, searchReport } from './moves.ts';

const reports = '/client/reports/reports-listing';

test('a bar of the analytics leads to the census of its people, exported as it is sorted', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/analytics?navigateTo=emp-gender');
  const women = page.getByRole('button', { name: /^Female \d+$/i });
  const count = Number((await women.innerText()).match(/\d+/)![0]);
  await clickBar(page.getByRole('img', { name: 'Employee Gender' }), 0.75);
  await expect(page).toHaveURL(/reqEEGender=Female/);
  await expect(page.getByRole('combobox', { name: 'Gender' })).toHaveValue('FEMALE');
  await expect(page.getByText(`(${count} items)`)).toBeVisible();

  const heading = page.getByRole('button', { name: 'Employee Name' });
  await heading.click();
  await heading.click();
  const names = page.getByRole('table').getByRole('button', { name: ', ' });
  let shown: string[] = [];
  await expect(async () => {
    shown = await names.allInnerTexts();
    expect(shown).toEqual(shown.toSorted((a, b) => b.localeCompare(a)));
  }).toPass();
  await page.getByRole('searchbox', { name: 'Search' }).fill(shown[5]);
  const file = await downloadCsv(page);
  expect(file).toContain('Selected Status: ACTIVE Employees');
  expect(file.match(/"[^",]+, [^",]+"(?=,XXX)/g)).toHaveLength(count);
  expect(file.match(/(?<=")[^",]+, [^",]+(?=",XXX)/g)!.slice(0, shown.length)).toEqual(shown);
  expect(await printReport(page)).toContain('blob:');

  await names.first().click();
  await expect(page.getByRole('heading', { name: shown[5], level: 1 })).toBeVisible();
  await page.goBack();
  await expect(page.getByText(`(${count} items)`)).toBeVisible();
});

test('the listing of joined companies shows a record from the second one', async ({ page }) => {
  await signIn(page, 'mona.many');
  await page.goto(reports);
  await page.getByRole('link', { name: 'Employee Listing' }).click();
  await choose(page, 'Employee Status', 'Active');
  await page.getByRole('option', { name: 'Leave Paid' }).click();
  await page.keyboard.press('Escape');
  await page.getByLabel('Include Client Joins?').check();
  await searchReport(page, '1002');
  const person = page.getByRole('row', { name: /^1002/ }).first().getByRole('button');
  const name = await person.innerText();
  await person.click();
  const record = page.getByRole('dialog', { name });
  await expect(record).toContainText('Personal Information');
  await expect(record).toContainText('Bluebird Cafés');
  await record.getByRole('button', { name: 'Cancel' }).click();
  await expect(person).toBeFocused();
  expect(await downloadCsv(page)).toContain('Employees: Active,Leave Paid');
});

test('terminations of a month are counted without pay for those who may not see it', async ({
  page,
}) => {
  await signIn(page, 'rhea.rateless');
  await page.goto(`${reports}/termination`);
  await page.getByLabel('By Month').check();
  await choose(page, 'Year', lastYear);
  await choose(page, 'Month', 'All Months');
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByText(/^Total Terminated Employees: \d+$/)).toBeVisible();
  await expect(page.getByRole('columnheader', { name: 'Annual Pay' })).toBeHidden();
  const file = await downloadCsv(page);
  expect(file).toMatch(/^Total Terminated Employees: \d+/m);
  expect(file).not.toMatch(/annual pay/i);
});
