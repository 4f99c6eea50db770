import { choose, downloadCsv, expect, lastYear, signIn, test } from './fixtures.ts';
import { openWaitingPayroll, printReport } from './moves.ts';

const reports = '/client/reports/reports-listing';

test('an account changed in the setup stands in the listing, and in the ledger lines', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/setup/general-ledger');
  await page.getByRole('button', { name: 'Earning Account Format' }).click();
  const usual = page.getByRole('row', { name: 'DEFAULT' });
  await usual.getByRole('button', { name: 'Edit' }).click();
  await page.getByLabel('Earning Format').fill('EEDV.EEDP.7000');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(usual).toContainText('EEDV.EEDP.7000');

  await page.goto(reports);
  await page.getByRole('link', { name: 'Accounting Setup Listing' }).click();
  await expect(page.getByRole('row', { name: 'DEFAULT EEDV.EEDP.7000' })).toBeVisible();
  expect(await printReport(page)).toContain('blob:');
  expect((await downloadCsv(page)).trim().split('\n')).toContain('DEDUCT CODE,DEDUCT CODE FORMAT');

  await page.goto(`${reports}/accounting-download`);
  await choose(page, 'Year', lastYear);
  await choose(page, 'Invoice', /Weekly/);
  const [titles, ...lines] = (await downloadCsv(page))
    .trim()
    .split('\n')
    .map((line) => line.split(','));
  expect(titles.join()).toBe(
    'TRANS DATE,REFERENCE,DESCRIPTION,ACCOUNT COUNT,ACCT NO,ACCT NO2,ACCT NO3,AMOUNT',
  );
  expect(lines.some((line) => line[6] === '7000')).toBe(true);
  const cents = lines.map((line) => Math.round(Number(line[7]) * 100));
  expect(cents.reduce((sum, amount) => sum + amount, 0)).toBe(0);
  await expect(page.getByRole('button', { name: 'Download' })).toBeDisabled();
});

test('an invoice is opened from payroll approval, from the reports and from the payroll section', async ({
  page,
}) => {
  await signIn(page, 'tina.timeclock');
  const batchNumber = await openWaitingPayroll(page);
  await page.getByRole('link', { name: 'Invoice', exact: true }).click();
  await expect(page.getByLabel('Batch', { exact: true })).toHaveValue(batchNumber);
  await expect(page.getByRole('cell', { name: /^Open\/Past Due/ })).toBeVisible();
  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(page.getByRole('link', { name: 'Invoice', exact: true })).toBeVisible();
  await expect(page.getByText(batchNumber).first()).toBeVisible();

  await page.goto(`${reports}/invoice-reprint`);
  await choose(page, 'Year', lastYear);
  await page.getByRole('button', { name: 'View Report' }).click();
  const first = page.getByRole('row', { name: lastYear }).first();
  const amount = await first.getByRole('cell').last().innerText();
  await first.getByRole('button').click();
  await expect(page.getByRole('row', { name: 'Total Invoice' })).toContainText(amount);
  expect((await downloadCsv(page)).trim().split('\n')[0]).toContain(
    'BLUEBIRD LOGISTICS, INC. (1003)',
  );
  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(page.getByRole('row', { name: amount })).toBeVisible();

  await page.getByRole('link', { name: 'Payroll', exact: true }).click();
  await page.getByRole('link', { name: 'Analytics' }).click();
  const trail = page.getByRole('navigation', { name: 'Breadcrumb' });
  for (const above of ['Payroll Analytics', 'Invoices']) {
    await page.getByRole('row', { name: amount }).getByRole('button').first().click();
    await expect(page.getByRole('row', { name: 'Total Invoice' })).toContainText(amount);
    await trail.getByText(above).click();
    await expect(page).toHaveURL('/client/payroll/analytics?requestSource=payrollAnalytics');
  }
});
