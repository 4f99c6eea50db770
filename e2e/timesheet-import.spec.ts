import type { Page } from '@playwright/test';
import { endpoints } from '../src/app/core/back-office/endpoints.ts';
import { answerNext, choose, expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { chooseFile, closeDialog, importFile, openPayrolls, usualHours } from './moves.ts';

async function openBatches(page: Page, user = 'clara.client') {
  await signIn(page, user);
  await openPayrolls(page);
}

/** Imports the usual hours up to their review, and gives the button that sends them. */
async function importUsualHours(page: Page) {
  await page.getByRole('button', { name: 'Timesheet Import' }).click();
  await importFile(page, 'Hours With Codes', await usualHours(page));
  const sendButton = page.getByRole('button', { name: 'SEND DATA TO TIMESHEETS' });
  await expect(sendButton).toBeEnabled();
  return sendButton;
}

async function send(page: Page) {
  await page.getByRole('button', { name: 'SEND DATA TO TIMESHEETS' }).click();
  // The one before may still fade.
  const question = page.getByRole('alertdialog').last();
  await question.getByRole('button', { name: 'CONFIRM' }).click();
  await expect(question).toContainText('Congratulations! Timesheet for batch');
  await question.getByRole('button', { name: 'Close' }).click();
}

test('corrects a file, sends it and finds its hours in the timesheet', async ({ page }) => {
  await openBatches(page);
  await page.getByRole('button', { name: 'Timesheet Import' }).click();
  const lines = await usualHours(page);
  const [clock, hours, rate, department] = ['Clock No.', 'Hours', 'Rate', 'Department'].map(
    (name) => lines[0].indexOf(name),
  );
  lines[1][hours] = '37.25';
  lines[1][department] = 'SHIP';
  lines[2][clock] = '99001';
  lines[3][rate] = 'high';
  lines[4][rate] = 'low';
  lines[5][department] = 'WASH';
  await importFile(page, 'Hours With Codes', lines);

  // What is typed counts at once, and what was created meanwhile can be chosen then.
  await page.getByRole('textbox', { name: /low/ }).fill('20');
  const setup = await page.context().newPage();
  await setup.goto('/client/setup/departments');
  await setup.getByRole('button', { name: 'Add Code' }).click();
  await setup.getByRole('textbox', { name: 'Department Code' }).fill('wsh');
  await setup.getByLabel('Department Description').fill('Washing');
  await setup.getByRole('button', { name: 'Confirm' }).click();
  await expect(setup.getByRole('status')).toContainText('has been added');
  await setup.close();
  await page.getByRole('button', { name: 'Check Again' }).click();
  await expect(page.getByRole('textbox', { name: /low/ })).toHaveCount(0);
  await choose(page, /DEPARTMENT WASH/, /^WSH/);

  await choose(page, /DEPARTMENT SHIP/, 'Add New Code');
  const newCode = page.getByRole('dialog', { name: 'Add Department Code' });
  await newCode.getByLabel('Department Code').fill('ship');
  await newCode.getByLabel('Department Description').fill('Shipping');
  await newCode.getByRole('button', { name: 'Confirm' }).click();
  await expect(newCode).toContainText('has been added');
  await closeDialog(newCode);
  await expect(page.getByRole('combobox', { name: /DEPARTMENT SHIP/ })).toHaveValue(/^SHIP/);
  await page.getByRole('textbox', { name: /high/ }).fill('21.5');

  // What a failed step was about to send is still there.
  await provoke(page, 'clientPayrollTimesheetImportErrorFix', 'failure');
  await page.getByRole('button', { name: 'Check Again' }).click();
  await expect(page.getByRole('alert')).toContainText('Something went wrong');
  await page.getByRole('button', { name: 'Check Again' }).click();
  await expect(page.getByRole('combobox', { name: /DEPARTMENT/ })).toHaveCount(0);
  await expect(page.getByRole('textbox', { name: /high/ })).toHaveCount(0);

  await choose(page, /99001/, 'DO NOT IMPORT');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('row', { name: /37.25/ })).toContainText('SHIP');
  await send(page);

  await page.locator('app-batch-card').getByRole('button', { name: /^\d+$/ }).first().click();
  const sheet = page.getByRole('table').first();
  await expect(sheet.locator('input').first()).toBeVisible();
  const values = await sheet
    .locator('input')
    .evaluateAll((fields) => fields.map((field) => (field as HTMLInputElement).value));
  expect(values).toContain('37.25');
});

test('corrections that are typed down the list land line by line, and are told for a line that is left out', async ({
  page,
}) => {
  await openBatches(page);
  await page.getByRole('button', { name: 'Timesheet Import' }).click();
  const lines = (await usualHours(page)).slice(0, 6);
  const [rate, department] = ['Rate', 'Department'].map((name) => lines[0].indexOf(name));
  for (const [index, line] of lines.slice(1).entries()) line[rate] = `rate ${index}`;
  lines[2][department] = 'SHIP';
  await importFile(page, 'Hours With Codes', lines);
  await choose(page, /DEPARTMENT SHIP/, 'DO NOT IMPORT');

  const leavesOut = page.getByRole('row', { name: /rate 3/ }).getByRole('checkbox');
  await leavesOut.check();

  const fields = page.getByRole('textbox', { name: /rate \d/ });
  await fields.first().click();
  const type = async (...rates: string[]) => {
    for (const text of rates) {
      await page.keyboard.type(text);
      await page.keyboard.press('Enter');
    }
  };
  const notice = page.getByRole('alertdialog', { name: 'Notice' });
  await type('21', '22');
  await expect(notice).toContainText('What you have just typed went nowhere');
  await closeDialog(notice);
  await type('', '23', '', '24', '25');
  await expect(notice).toBeVisible();
  await closeDialog(notice);
  expect(
    await fields.evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value)),
  ).toEqual(['21', '23', '', '24']);
});

test('asks before an import is left by a reload, and knows it as sent though the answer is lost', async ({
  page,
}) => {
  await openBatches(page);
  const sendButton = await importUsualHours(page);

  const question = page.waitForEvent('dialog');
  const reload = page.evaluate(() => location.reload());
  expect((await question).type()).toBe('beforeunload');
  await (await question).dismiss();
  await reload;
  await provoke(page, 'clientPayrollTimesheetImportSubmit', 'lost');
  await sendButton.click();
  const window = page.getByRole('dialog', { name: 'Timesheet Import', exact: true }).last();
  await expect(window).toContainText('This import was already sent to the timesheets.');
  await closeDialog(window);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  const roster = page.getByRole('row').filter({ hasText: 'Tucson Site' });
  await expect(roster).toContainText('In Progress');
});

test('sends nothing once an import is left while it looks at the timesheets, and else sends it once', async ({
  page,
}) => {
  await openBatches(page);
  const question = page.getByRole('alertdialog');
  const leave = async (
    key: 'clientPayrollTimesheetImportReview' | 'clientPayrollTimesheetImportSubmit',
  ) => {
    const sendButton = await importUsualHours(page);
    const goOn = await holdUp(page, key);
    const isHeld = page.waitForRequest(`**/${endpoints[key]}`);
    await sendButton.click();
    await isHeld;
    await page.getByRole('button', { name: 'Cancel' }).click();
    await expect(question).toContainText('Your changes are being saved');
    await question.getByRole('button', { name: 'Leave' }).click();
    return goOn;
  };
  let goOn = await leave('clientPayrollTimesheetImportReview');
  await expect(question).toContainText('It had not been sent yet, so nothing was saved.');
  goOn();
  await closeDialog(question);
  const roster = page.getByRole('row').filter({ hasText: 'Tucson Site' });
  await expect(roster).not.toContainText('In Progress');

  goOn = await leave('clientPayrollTimesheetImportSubmit');
  // Nor does the file wait here for another press.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  goOn();
  await expect(roster).toContainText('In Progress');
});

test('sends only the import that was reviewed, when another tab has begun one since', async ({
  page,
}) => {
  const lines = await usualHours(page);
  const hours = lines[0].indexOf('Hours');
  const other = await page.context().newPage();
  await openBatches(page);
  await other.goto('/client/payroll/run');
  for (const [tab, amount] of [
    [page, '11'],
    [other, '22'],
  ] as const) {
    lines[1][hours] = amount;
    await tab.getByRole('button', { name: 'Timesheet Import' }).click();
    await importFile(tab, 'Hours With Codes', lines);
    await expect(tab.getByRole('row', { name: `${amount}.00` })).toBeVisible();
  }
  await page.getByRole('button', { name: 'SEND DATA TO TIMESHEETS' }).click();
  await expect(page.getByRole('alert')).toContainText('You have begun another import since.');
  // Another refusal may not last, and the corrections would be gone.
  await expect(page.getByRole('button', { name: 'SEND DATA TO TIMESHEETS' })).toBeEnabled();
  await other.getByRole('button', { name: 'SEND DATA TO TIMESHEETS' }).click();
  await expect(other.getByRole('alertdialog')).toContainText('imported successfully');
});

test('shows what a submission during the review has left of an import, before it is sent', async ({
  page,
  browser,
  baseURL,
}) => {
  await openBatches(page);
  const sendButton = await importUsualHours(page);
  const batches = page.getByText('Batch Number').locator('xpath=following-sibling::dd');
  const [, biweekly] = (await batches.innerText()).split(', ');

  const other = await browser.newPage({ baseURL });
  await openBatches(other, 'mona.many');
  await other.getByRole('button', { name: 'Submit All' }).click();
  const question = other.getByRole('alertdialog');
  await other.getByRole('button', { name: 'SUBMIT', exact: true }).click();
  await question.getByRole('button', { name: 'SUBMIT' }).click();
  await expect(question).toContainText('Congratulations');
  await question.getByRole('button', { name: 'Close' }).click();

  await sendButton.click();
  await expect(page.getByRole('alert')).toContainText('have changed since you looked through');
  await expect(batches).toHaveText(biweekly);
  await page.getByRole('tab', { name: 'Removed from Import' }).click();
  await expect(page.getByText('Timesheet Submitted').first()).toBeVisible();
  await page.getByRole('tab', { name: 'Ready for Import' }).click();
  await sendButton.click();
  const thanks = page.getByRole('alertdialog');
  await expect(thanks).toContainText(`batch ${biweekly} imported`);

  // The bonus of the same days is another payroll.
  const bonus = other.getByRole('row').filter({ hasText: 'Weekly, Biweekly' });
  await bonus.getByRole('button').first().click();
  await expect(other.getByLabel(/^Bonus, /).first()).toHaveValue('250');
  await other.close();
});

test('warns before a second file takes the hours of the first, and of an import that changed nothing', async ({
  page,
}) => {
  await openBatches(page);
  await page.getByRole('button', { name: 'Timesheet Import' }).click();
  const lines = await usualHours(page);
  const importButton = page.getByRole('button', { name: 'Import Without Review' });
  await chooseFile(page, 'Hours With Codes', lines.slice(0, 3));
  await importButton.click();
  await expect(page.getByRole('status')).toContainText('The hours were sent');

  await page.locator('input[type=file]').setInputFiles({
    name: 'bonus.csv',
    mimeType: 'text/csv',
    buffer: Buffer.from(lines.slice(0, 2).join('\r\n')),
  });
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('were already entered or imported into batch');
  await question.getByRole('button', { name: 'Continue' }).click();
  // By the time of the press, or of another try, somebody else has entered more.
  await provoke(page, 'clientPayrollGetTimesheetImport', 'failure');
  await page.getByRole('button', { name: 'Import', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  const timeSheetPrecheckWarning = [{ precheckWarning: 'Another batch has hours, too.' }];
  const enterMore = () =>
    answerNext(page, 'clientPayrollTSImportPreCheckWarning', { timeSheetPrecheckWarning });
  // A review also tells of what came while it began.
  await page.route(`**/${endpoints.clientPayrollGetTimesheetImport}`, async (route) => {
    await enterMore();
    await route.continue();
  });
  for (const name of ['Try again', 'Import', 'Import Without Review']) {
    if (name === 'Import Without Review') await enterMore();
    await page.getByRole('button', { name, exact: true }).click();
    await expect(question).toContainText('Another batch has hours, too.');
    await question.getByRole('button', { name: 'Cancel' }).click();
  }
  const reply = { recordUpdateStatus: ['Done.'], timeSheetUpdateStatus: [{ batchNumber: '' }] };
  await answerNext(page, 'clientPayrollTimesheetImport', reply);
  await importButton.click();
  await expect(page.getByText('No changes made to the batch.')).toBeVisible();
  await expect(page.getByText('Done.')).toHaveCount(0);
});

test('makes a layout of a sample file, and imports with it', async ({ page }) => {
  await openBatches(page);
  await page.getByRole('button', { name: 'Timesheet Import' }).click();
  await page.getByRole('button', { name: 'New Import Layout' }).click();
  const [, first, second] = await usualHours(page);
  const [clock, day] = first;
  const sample = [
    ['Clock', 'Day', 'Code', 'Hours', 'Dept'],
    [clock, day, 'REG', '40', 'OVEN'],
    [second[0], second[1], 'REG', '38', 'OVEN'],
  ];
  const configure = page.getByRole('dialog', { name: 'Configure Your Import File' });
  await configure.locator('input[type=file]').setInputFiles({
    name: 'sample.csv',
    mimeType: 'text/csv',
    buffer: Buffer.from(sample.map((line) => line.join(',')).join('\n')),
  });
  await configure.getByRole('button', { name: 'IMPORT' }).click();

  const types = ['Clock ID/Number', 'Date', 'Pay Code', 'Hours/Units', 'Department'];
  for (const [index, name] of sample[0].entries()) {
    await choose(page, `Type of ${name}`, types[index]);
  }
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Name Your Template').fill('Night Shift');
  await page.getByRole('button', { name: 'Continue' }).click();
  // It is tried on the sample at once.
  await choose(page, /DEPARTMENT OVEN/, 'BAKE - Bakery');
  await page.getByRole('button', { name: 'Save' }).click();
  const layout = page.getByRole('dialog', { name: 'Tell Us About Your Data' });
  await expect(layout).toContainText('was created');
  await closeDialog(layout);

  await importFile(page, 'Night Shift', sample);
  await expect(page.getByText('Ready for Import', { exact: true })).toBeVisible();
  await expect(page.getByRole('row', { name: /38.00/ })).toContainText('BAKE');
});

test('offers the hours of the time vendor before a roster opens, and names them to who submits all', async ({
  page,
}) => {
  await openBatches(page, 'tina.timeclock');
  const question = page.getByRole('alertdialog');
  await page.getByRole('button', { name: 'Submit All' }).click();
  await page.getByRole('button', { name: 'SUBMIT', exact: true }).click();
  await expect(question).toContainText('hours of your time clocks that are not imported yet');
  await question.getByRole('button', { name: 'CANCEL' }).click();
  await closeDialog(page);

  const roster = page.locator('app-batch-card').getByRole('button', { name: /^\d+$/ }).first();
  await roster.click();
  await expect(question).toContainText('Do you want to import data from Nowsta?');
  await question.getByRole('button', { name: 'Yes' }).click();
  // A correction whose answer is lost holds, also for who leaves its line out then.
  await choose(page, /DOCK/, /^WHSE/);
  await provoke(page, 'clientPayrollTimesheetImportErrorFix', 'lost');
  await page.getByRole('button', { name: 'Check Again' }).click();
  await expect(page.getByRole('alert')).toContainText('Something went wrong');
  for (const exception of [/DOCK/, /99001/]) await choose(page, exception, 'DO NOT IMPORT');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('alert')).toContainText(/although you have left them out: .* DOCK/);
  await send(page);
  await page.waitForURL(/\/roster\//);

  await page.getByRole('link', { name: 'Payroll', exact: true }).click();
  await roster.click();
  await page.waitForURL(/\/roster\//);
});
