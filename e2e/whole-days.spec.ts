/*
 * Two browser tests that each follow a change through the whole portal and compare what its
 * screens say about it. The first takes one employee's week from the import of hours to the
 * reports and her own pay stub; the second carries a raise, a termination and a transfer through
 * approval in two companies. Both keep figures read on early screens and expect the same ones, or
 * a counted difference, later on, so the steps depend on their order. `rowsOf` turns a table into
 * records keyed by heading, which `total` adds up and `rowsAbout` narrows to one employee.
 */
import type { Locator, Page } from '@playwright/test';
import { choose, dayText, expect, signIn, test } from './fixtures.ts';
import {
  changePayRate,
  closeDialog,
  decide,
  importFile,
  logOut,
  openActionOf,
  openRequest,
  openTasks,
  searchReport,
  type,
  usualHours,
  waitForCalculation,
} from './moves.ts';

const today = dayText();

/** Each row of a table by its headings */
async function rowsOf(table: Locator): Promise<Record<string, string>[]> {
  // The whole table is read in one call in the browser, so its cells come from the same moment.
  // The first row gives the keys, with line breaks and runs of spaces made into one space. If two
  // columns share a heading, the later one wins; a table without rows gives an empty list.
  const [headings, ...rows] = await table.evaluate((table: HTMLTableElement) =>
    [...table.rows].map((row) =>
      [...row.cells].map((cell) => cell.innerText.replace(/\s+/g, ' ').trim()),
    ),
  );
  return rows.map((cells) => Object.fromEntries(cells.map((text, at) => [headings[at], text])));
}

/**
 * Adds in whole cents, since sums of fractions like 0.1 + 0.2 drift: '$962.50' and '$93.75' become
 * 96250 and 9375, and come back as '$1,056.25', the form in which the pages write it. No rows give
 * '$0.00', and a heading the table lacks throws.
 */
function total(rows: Record<string, string>[], column: string): string {
  const cents = rows.map((row) => Math.round(Number(row[column].replace(/[$,]/g, '')) * 100));
  const sum = cents.reduce((sum, amount) => sum + amount, 0) / 100;
  return sum.toLocaleString('en-US', { style: 'currency', currency: 'USD' });
}

async function openReport(page: Page, name: string) {
  await page.getByRole('link', { name: 'Reports', exact: true }).click();
  await page.getByRole('link', { name, exact: true }).click();
}

/** Runs the open report, and gives its rows about one employee. */
async function rowsAbout(page: Page, employee: string) {
  await searchReport(page, employee);
  const table = page.getByRole('table').first();
  // Both expectations wait. The first lets the rows of other employees go, but would pass for an
  // empty table too; the second makes sure that rows have come. `rowsOf` doesn't wait, so it must
  // come last.
  await expect(table.locator('tbody tr').filter({ hasNotText: employee })).toHaveCount(0);
  await expect(table.locator('tbody tr')).not.toHaveCount(0);
  return rowsOf(table);
}

// Emma's figures follow from the entries: 38.5 hours at $25 are $962.50, and 2.5 hours of overtime
// at one and a half times the rate are $93.75, together the $1,056.25 looked for from the invoice
// on.
test('a payroll clerk pays a week, and everybody reads the same pay', async ({ page }) => {
  const emma = { name: 'Employee, Emma', clockNumber: '00152' };
  await signIn(page, 'clara.client');
  const payroll = page.getByRole('link', { name: 'Payroll', exact: true });
  await payroll.click();
  await page.getByRole('button', { name: 'Timesheet Import' }).click();
  const lines = await usualHours(page);
  const [clockNumber, hours, rate] = ['Clock No.', 'Hours', 'Rate'].map((name) =>
    lines[0].indexOf(name),
  );
  // The first line holds the headings. The rates are blanked, so the $25.00 expected in the grid
  // below can't come from the file.
  for (const line of lines.slice(1)) {
    line[rate] = '';
    if (line[clockNumber] === emma.clockNumber) line[hours] = '38.5';
  }
  await importFile(page, 'Hours With Codes', lines);
  await page.getByRole('button', { name: 'SEND DATA TO TIMESHEETS' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Close' }).click();

  const raise = await openActionOf(page, emma.name, 'Pay Rate Change');
  await changePayRate(raise, '25', today);
  await expect(raise.getByRole('status')).toContainText('has been saved');
  await page.keyboard.press('Escape');

  await payroll.click();
  const batch = page.locator('app-batch-card').filter({ hasText: 'Phoenix Site' });
  // The number is cut from a heading like 'Batch: 123', and finds the batch again in the approval
  // table, the invoices and the report filters.
  const batchNumber = (await batch.getByRole('heading').innerText()).replace('Batch: ', '');
  await batch.getByRole('button', { name: batchNumber }).first().click();
  await expect(page.getByRole('row').filter({ hasText: emma.name })).toContainText('$25.00');
  await type(page, emma.name, 'Overtime', '2.5');
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await type(page, emma.name, 'Loan', '12.5');
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page.getByRole('row', { name: 'Overtime' })).toContainText('$93.75');
  await page.getByRole('link', { name: 'Exit' }).click();

  await batch.getByRole('button', { name: 'Submit All' }).click();
  const submission = page.getByRole('dialog', { name: 'BATCH SUBMISSION' });
  // `rowsOf` takes what is there at once, so the dialog must have its rows first. The gross pay is
  // kept because the invoice has to show it later.
  await expect(submission.getByRole('row', { name: 'Regular' })).toBeVisible();
  const grossPay = total(await rowsOf(submission.getByRole('table').first()), 'Total');
  await submission.getByRole('button', { name: 'SUBMIT' }).click();
  const answer = page.getByRole('alertdialog');
  await answer.getByRole('button', { name: 'SUBMIT' }).click();
  await answer.getByRole('button', { name: 'Close' }).click();
  await waitForCalculation(page);
  await page.reload();
  await page
    .getByRole('table', { name: 'Payrolls waiting for your approval' })
    .getByRole('button', { name: batchNumber })
    .click();
  await page.getByLabel('Approve for processing').check();
  await page.getByRole('button', { name: 'Submit', exact: true }).click();
  await answer.getByRole('button').first().click();

  await page.getByRole('link', { name: 'Analytics' }).click();
  const invoice = page.getByRole('row').filter({ hasText: batchNumber });
  // `allInnerTexts` doesn't wait, and the second and fifth cells are picked by place, so the row
  // must have its five cells first.
  await expect(invoice.getByRole('cell')).toHaveCount(5);
  const [, payDate, , , billed] = await invoice.getByRole('cell').allInnerTexts();
  await invoice.getByRole('button', { name: batchNumber, exact: true }).click();
  const totals = page.getByRole('row', { name: 'Totals' });
  await expect(totals).toContainText(grossPay);
  await expect(totals).toContainText(billed);
  const cost = page.getByRole('row').filter({ hasText: emma.name });
  await expect(cost).toContainText('$1,056.25');
  const billedForEmma = await cost.getByRole('cell').last().innerText();

  // A report may offer the choice `By Year` first, or the year at once. `isVisible` answers
  // without waiting, so one of the two must be on the page before it is asked.
  const openForBatch = async (report: string) => {
    await openReport(page, report);
    const byYear = page.getByLabel('By Year');
    const year = page.getByRole('combobox', { name: 'Year', exact: true });
    await expect(byYear.or(year).first()).toBeVisible();
    if (await byYear.isVisible()) await byYear.check();
    // Cuts the year out of a pay date written MM/DD/YYYY: the first six characters are month, day
    // and slashes.
    await choose(page, 'Year', payDate.slice(6));
    await choose(page, 'Batch', new RegExp(`^${batchNumber}`));
  };
  await openForBatch('Gross To Net By Last Name');
  const [pay] = await rowsAbout(page, emma.name);
  expect(pay['Total Gross Pay']).toBe('$1,056.25');
  const [deductions, taxes, netPay] = ['Deductions', 'Taxes', 'Net Pay'].map(
    (name) => pay[`Total ${name}`],
  );
  await openForBatch('Voucher Detail');
  // `toMatchObject` also compares the length of the list, so a second voucher for Emma fails here.
  expect(await rowsAbout(page, emma.name)).toMatchObject([
    { 'Gross Pay': '$1,056.25', 'Payroll Deducts': deductions, 'Net Pay': netPay },
  ]);
  await openForBatch('Client Allocation');
  const [allocated] = await rowsAbout(page, emma.name);
  expect(Object.values(allocated)).toEqual(expect.arrayContaining(['$1,056.25', billedForEmma]));
  await openForBatch('Deduction Code Details');
  const taken = await rowsAbout(page, emma.name);
  expect(total(taken, 'Deduction Amount')).toBe(deductions);
  expect(taken.map((row) => row['Deduction Amount'])).toContain('$12.50');
  await openReport(page, 'Earnings Summary');
  // With the same day at both ends, the sum takes in this pay date alone, and pay of other days
  // stays out of it.
  for (const day of ['Start Date', 'End Date']) await page.getByLabel(day).fill(payDate);
  expect(total(await rowsAbout(page, emma.name), 'Amount Paid')).toBe('$1,056.25');

  await logOut(page);
  await signIn(page, 'emma.employee');
  const payStubs = page.getByRole('region', { name: 'Recent Pay Stubs' });
  await payStubs.getByRole('row', { name: payDate }).getByRole('button').click();
  const stub = page.getByRole('dialog', { name: /^Pay stub details for Emma Employee/ });
  for (const [name, amount] of [
    ['Total Earnings', '$1,056.25'],
    ['Total Deductions', deductions],
    ['Total Taxes', taxes],
    ['NET PAY', netPay],
  ]) {
    // The amount is looked for in the parent of the label, as the label's own text is the name
    // alone.
    await expect(stub.getByText(name, { exact: true }).locator('..')).toContainText(amount);
  }
});

test('an HR manager gives a raise, lets one go and another move, and all lists know it', async ({
  page,
}) => {
  const [raised, gone, moved] = ['Weber, Ruben', 'Alvarez, Leo', 'Quiroga, Beatriz'];
  // Reads the headcount from a text such as '(42 items)', which gives 42. The report is opened
  // anew for each count.
  const census = async () => {
    await openReport(page, 'Census');
    const items = page.getByText(/\(\d+ items\)/).first();
    return Number(/\d+(?= items)/.exec(await items.innerText())![0]);
  };
  const enter = async (company: string) => {
    await choose(page, 'Company', company);
    // Without this wait, the next count could still be that of the company before.
    await expect(page.getByRole('combobox', { name: 'Company' })).toHaveValue(company);
  };
  await signIn(page, 'mona.many');
  const atBakeries = await census();
  await enter('Bluebird Cafés (1002)');
  const atCafes = await census();

  const raise = await openActionOf(page, raised, 'Pay Rate Change');
  await changePayRate(raise, '32', today);
  await expect(raise.getByRole('status')).toContainText('waits for approval');
  await page.keyboard.press('Escape');

  const termination = await openActionOf(page, gone, 'Termination');
  await choose(termination, 'Termination Status Code', 'Term');
  await choose(termination, 'Reason Code', 'Resigned');
  await termination.getByLabel('Termination Date').fill(today);
  await termination.getByLabel('Last Work Day').fill(today);
  for (const [question, answer] of [
    ['Rehire OK?', 'Yes'],
    ['Turn Off Direct Deposit?', 'No'],
  ]) {
    const choices = termination.getByRole('radiogroup', { name: question });
    await choices.getByRole('radio', { name: answer }).check();
  }
  await termination.getByRole('button', { name: 'Confirm' }).click();
  await expect(termination.getByRole('status')).toContainText('waits for approval');
  await page.keyboard.press('Escape');

  const transfer = await openActionOf(page, moved, 'Transfer Employee');
  const next = transfer.getByRole('button', { name: 'Next' });
  await choose(transfer, /^Company ID/, '1001 Bluebird Bakeries');
  await transfer.getByLabel('Effective Date').fill(today);
  await choose(transfer, /^Type/, 'Full Time');
  await next.click();
  await choose(transfer, /^Employee's payroll information/, 'Yes');
  await choose(transfer, /^Job Title/, 'Sales Associate');
  await choose(transfer, /^Department/, 'Sales');
  await next.click();
  await transfer.getByRole('button', { name: 'Submit' }).click();
  await expect(transfer.getByRole('status')).toContainText('waits for approval');
  await closeDialog(transfer);
  // Nothing is approved yet, so the three requests must leave the count as it was.
  expect(await census()).toBe(atCafes);

  await page.getByRole('link', { name: 'Dashboard' }).click();
  await expect(page.getByText(`Active Employees: ${atCafes}`)).toBeVisible();
  const tasks = await openTasks(page);
  // In the company that is left, the transfer waits as a TERMINATION like the other one. Two of
  // the three approvals thus take somebody away: 30 active employees would become 28.
  for (const [request, employee] of [
    ['PAY RATE CHANGE', raised],
    ['TERMINATION', gone],
    ['TERMINATION', moved],
  ]) {
    await openRequest(tasks, request, employee);
    await decide(tasks);
    await expect(tasks.getByRole('status')).toContainText('has been approved');
  }
  await closeDialog(tasks);
  await expect(page.getByText(`Active Employees: ${atCafes - 2}`)).toBeVisible();

  await page.getByRole('link', { name: 'Employees', exact: true }).click();
  await page.getByPlaceholder('Employee Name').fill(gone);
  await expect(page.getByText('No results found')).toBeVisible();
  expect(await census()).toBe(atCafes - 2);
  await page.getByRole('searchbox', { name: 'Search', exact: true }).fill(raised);
  await expect(page.getByRole('row', { name: raised })).toContainText('$32.00');

  await enter('Bluebird Bakeries (1001)');
  expect(await census()).toBe(atBakeries + 1);
  await page.getByRole('searchbox', { name: 'Search', exact: true }).fill(moved);
  await expect(page.getByRole('row', { name: moved })).toContainText('Sales Associate');
  // There is somebody more to pay.
  await page.getByRole('link', { name: 'Payroll', exact: true }).click();
  const batch = page.locator('app-batch-card').filter({ hasText: 'Phoenix Site' });
  // Of the card's buttons, the one named by digits alone opens the batch.
  await batch.getByRole('button', { name: /^\d+$/ }).first().click();
  await expect(page).toHaveURL(/hours-earnings$/);
  await page.getByRole('searchbox', { name: 'Search', exact: true }).fill(moved);
  await expect(page.getByRole('row').filter({ hasText: moved })).toContainText('$25.00');
});
