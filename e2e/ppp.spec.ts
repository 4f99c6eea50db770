/*
 * Browser tests of the PPP loan forgiveness estimator, from the first entry to the saved worksheet
 * and application. Small helpers find a cost line, a question or the forgivable amount, and the
 * tests use them to type, switch modes, save and reload. Amounts are mostly compared with what the
 * page showed earlier, so a test reads the text before it changes or reloads something. Failed and
 * delayed requests are arranged before the action that sends them. Saved state carries over
 * between the steps of a test, and also between its tabs, which makes their order matter.
 */
import { read, utils } from '@e965/xlsx';
import type { Page } from '@playwright/test';
import { endpoints } from '../src/app/core/back-office/endpoints.ts';
import { choose, downloadCsv, expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { closeDialog, download } from './moves.ts';
import { settling } from './walk.ts';

const reports = '/client/reports/reports-listing';
const estimator = `${reports}/ppp-loan-forgiveness-estimator`;

/**
 * A locator looks the amount up afresh at each use. To compare with an earlier state, a test has
 * to keep the text itself.
 */
const forgiven = (page: Page) =>
  page
    .getByRole('complementary')
    .locator('div', { has: page.getByText('Loan principal that may be forgiven', { exact: true }) })
    .getByRole('definition')
    .first();
const line = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
/**
 * The question may be given in part, as with "What is the sum of your company's PPP loan", but the
 * answer has to match exactly.
 */
const answer = (page: Page, question: string, answer: string) =>
  page.getByRole('radiogroup', { name: question }).getByLabel(answer, { exact: true }).check();

/**
 * Leaving the field with Tab makes the page take in and format the text. Tests that need a
 * half-typed entry fill the field without this helper.
 */
async function type(page: Page, field: string, text: string) {
  await page.getByLabel(field, { exact: true }).fill(text);
  await page.getByLabel(field, { exact: true }).press('Tab');
}

function press(page: Page, button: string) {
  const dialog = page.getByRole('alertdialog').last();
  return dialog.getByRole('button', { name: button, exact: true }).click();
}

async function enterFirstLoan(page: Page, start: string, hasApplied: 'Yes' | 'No') {
  const application = 'Have you submitted your forgiveness application to your lender yet?';
  await page.getByLabel('First draw loan').check();
  await answer(page, application, hasApplied);
  await type(page, 'Loan start date', start);
}

/** Goes over to the other mode of the estimate, which is saved on the way. */
async function switchMode(page: Page) {
  // The switch works in both directions, so a second call leads back to the first mode.
  await page.getByRole('switch').click();
  await press(page, 'Save and continue');
}

/** Saves what a button of the dialog makes. */
const saveFile = (page: Page, button: string | RegExp) =>
  download(page.getByRole('dialog').getByRole('button', { name: button }));

test('a loan is estimated, corrected and handed in', async ({ page }) => {
  await signIn(page, 'clara.client');
  const closed = 'The estimates are being moved.';
  await provoke(page, 'clientCovidGetLoanEstimatorUserFormData', 'refusal', closed);
  await page.goto(estimator);
  await expect(page.getByText(closed)).toBeVisible();
  await page.reload();
  await enterFirstLoan(page, '01/15/2021', 'No');
  // The default period is 24 weeks, counted with its first day: 168 days from January 15 end on
  // July 1.
  await expect(page.getByLabel('End Date', { exact: true })).toHaveValue('07/01/2021');
  // The fraction below a cent is rounded away, which leaves 2,000,000.00.
  await type(page, 'PPP loan amount', '2000000.004');
  await expect(page.getByLabel('PPP loan amount')).toHaveValue('2,000,000.00');
  await type(page, 'Lender', 'First Bank');
  const before = await forgiven(page).textContent();
  await line(page, 'Rent').getByLabel('Incurred').fill('-1000');
  await expect(line(page, 'Rent')).toContainText('At least 0');
  await line(page, 'Rent').getByLabel('Incurred').fill('1000');
  await expect(forgiven(page)).not.toHaveText(before!);
  await expect(line(page, 'Rent')).toContainText('$1,000.00');

  // A date that can't be right changes nothing, but has to be mended.
  await type(page, 'End Date', '04/30/2021');
  const untilApril = page.getByText('January 15 to April 30').first();
  await expect(untilApril).toBeVisible();
  // January 15 to March 10 is 55 days, one short of eight weeks, so the date is refused. The
  // earlier April 30 was long enough, and the estimate goes on showing that period.
  await type(page, 'End Date', '03/10/2021');
  await expect(page.getByRole('button', { name: 'SAVE', exact: true })).toBeDisabled();
  await expect(untilApril).toBeVisible();
  await type(page, 'End Date', '07/01/2021');

  // The application asks a question that has to be answered first.
  await page.getByRole('button', { name: 'SAVE', exact: true }).click();
  await expect(page.getByRole('alertdialog')).toContainText('Please select a value for');
  await press(page, 'OK');
  await answer(page, "What is the sum of your company's PPP loan", 'More than $2 million');
  const reduction = line(page, 'Wage reductions').getByLabel('Incurred');
  await line(page, 'Wage reductions').getByLabel('Projected').fill('50');
  await page.getByRole('switch', { name: 'Switch to Application Mode' }).click();
  await press(page, 'Save and continue');
  await line(page, 'Rent').getByLabel('Incurred').fill('1500');
  await line(page, 'Rent').getByLabel('Adjustment').fill('-200');
  await page.getByLabel('Employees up to $100K', { exact: true }).fill('50');
  // A zero that was typed is an entry, too: after the reload below it has to come back as 0.00.
  await reduction.fill('0');
  // The adjustment is added to what was incurred: 1,500 and -200 make 1,300.
  await expect(line(page, 'Rent')).toContainText('$1,300.00');
  await page.getByRole('button', { name: 'SAVE', exact: true }).click();
  // This notice follows a save that went through and names entries that aren't stored. Further
  // down it serves as the sign that saving is done.
  await expect(page.getByRole('alertdialog')).toContainText('Some info you entered');
  await expect(page.getByRole('alertdialog')).toContainText('Employees up to $100K');
  await press(page, 'OK');
  const estimated = await forgiven(page).textContent();

  // A look at the estimate doesn't make it the newer one.
  for (const label of ['Projected', 'Adjustment']) {
    // The first switch goes to the estimate, where a line has Projected, and the second back to
    // the application, where it has Adjustment. Both save on the way, yet the reload must still
    // open the application.
    await switchMode(page);
    await expect(line(page, 'Rent').getByLabel(label)).toBeVisible();
  }
  await page.reload();
  await expect(page.getByRole('switch')).toBeChecked();
  await expect(line(page, 'Rent')).toContainText('$1,300.00');
  await expect(reduction).toHaveValue('0.00');
  await expect(page.getByLabel('Lender', { exact: true })).toHaveValue('First Bank');
  await expect(forgiven(page)).toHaveText(estimated!);

  // An estimate goes with its application: half of a save is none, also when nothing was changed.
  await switchMode(page);
  await provoke(page, 'clientCovidSaveLoanApplicationData', 'refusal');
  await page.getByRole('button', { name: 'SAVE', exact: true }).click();
  await press(page, 'OK');
  // Trying to leave shows that the page still counts the half-finished save as unsaved. Cancel
  // stays here, so that the next switch can save both parts again.
  await page.getByRole('link', { name: 'Dashboard' }).first().click();
  await expect(page.getByRole('alertdialog')).toContainText('You have unsaved changes');
  await press(page, 'Cancel');
  await switchMode(page);
  await expect(line(page, 'Rent').getByLabel('Adjustment')).toBeVisible();
  await page.reload();
  await expect(line(page, 'Rent')).toContainText('$1,300.00');

  await page.getByRole('button', { name: 'Forgiveness Worksheet' }).click();
  const worksheet = await saveFile(page, 'PPP FORGIVENESS WORKSHEET - 1001');
  // With this header option each row comes as a plain array. The column titles aren't taken to be
  // in the first row but are looked up, and the cash column is found by its title.
  const rows = utils.sheet_to_json<string[]>(read(worksheet.bytes).Sheets['data'], { header: 1 });
  const titles = rows.findIndex((row) => row.includes('REFERENCE QUARTER WAGES'));
  const cash = rows[titles].indexOf('CASH COMPENSATION');
  // Cells that hold no number count as 0, so blank or text rows don't spoil the sum.
  const paid = rows.slice(titles + 1).reduce((sum, row) => sum + (Number(row[cash]) || 0), 0);
  await closeDialog(page.getByRole('dialog'));
  const cashLine = line(page, 'Cash compensation, employees up to $100K');
  const overLine = line(page, 'Cash compensation, employees over $100K');
  const shown = await Promise.all(
    [cashLine, overLine].map((line) => line.getByRole('definition').last().textContent()),
  );
  const total = shown.reduce((sum, text) => sum + Number(text!.replace(/[$,]/g, '')), 0);
  // The worksheet's cash column has to add up to the two cash lines on the page. Comparing two
  // decimals keeps tiny floating-point differences out of it.
  expect(paid.toFixed(2)).toBe(total.toFixed(2));

  await page.getByRole('button', { name: 'Print Forgiveness Application' }).click();
  const dialog = page.getByRole('dialog');
  await expect(dialog.getByLabel('Business Legal Name')).toHaveValue('Bluebird Bakeries, Inc.');
  await expect(dialog.getByRole('button', { name: 'Save and Print' })).toBeDisabled();
  await dialog.getByRole('button', { name: 'EZ form' }).click();
  await dialog.getByLabel('Primary Contact').fill('Clara Client');
  const increased = dialog.getByLabel('Date of PPP loan increase');
  // The year contains the letter O instead of a zero. Saving must lead back to the unreadable
  // date; an empty one is accepted.
  await increased.fill('01/15/2O21');
  await dialog.getByRole('button', { name: 'Save and Print' }).click();
  await expect(increased).toBeFocused();
  await increased.fill('');
  const application = await saveFile(page, /Print$/);
  expect(application.name).toMatch(/^1001 - EZ - \d{1,3}\.pdf$/);
  expect(application.bytes.toString('latin1')).toContain('pppLoanExceeds2Million: Yes');
  // The printed rent includes the adjustment, as on the page: 1,500 less 200.
  expect(application.bytes.toString('latin1')).toContain('line3_rentCosts: 1300.00');
});

test('each loan stays as it was left, and nothing typed is cleared unasked', async ({ page }) => {
  await signIn(page, 'sid.shared');
  await page.goto(estimator);
  await enterFirstLoan(page, '04/01/2020', 'Yes');
  await expect(page.getByLabel('Alternative Covered Period')).toBeChecked();
  await line(page, 'Utilities').getByLabel('Incurred').fill('300');
  // Leaves the first loan in application mode, while the second one below stays in estimate mode.
  // The later changes between the loans depend on that difference.
  await switchMode(page);

  await provoke(page, 'clientCovidLoanEstimatorDataV2', 'refusal');
  await page.getByLabel('Second draw loan').check();
  await type(page, 'Loan start date', '02/01/2021');
  await expect(page.getByText('We could not load your payroll figures')).toBeVisible();
  // Without payroll figures the estimate shows nothing forgivable and can't be printed, but the
  // page stays usable. Trying again has to fill in the retirement costs, which nobody typed.
  await expect(forgiven(page)).toHaveText('$0.00');
  await expect(page.getByRole('complementary')).toContainText('payroll figures are missing');
  const print = page.getByRole('button', { name: 'Print Forgiveness Application' });
  await expect(print).toBeDisabled();
  await page.getByRole('button', { name: 'Try again' }).click();
  const retirement = line(page, 'Employer-paid retirement').getByLabel('Incurred');
  await expect(retirement).not.toHaveValue('0.00');
  await line(page, 'Utilities').getByLabel('Projected').fill('50');

  await page.getByLabel('First draw loan').check();
  // Each loan brings back its own entries and its own mode: 300 with an Adjustment field for the
  // first, 50 under Projected for the second.
  await expect(line(page, 'Utilities').getByLabel('Incurred')).toHaveValue('300.00');
  await expect(line(page, 'Utilities').getByLabel('Adjustment')).toBeVisible();
  await page.getByLabel('Second draw loan').check();
  await expect(line(page, 'Utilities').getByLabel('Projected')).toHaveValue('50.00');

  const start = page.getByLabel('Loan start date');
  await start.fill('02/02/2021');
  await start.press('Tab');
  await expect(page.getByRole('alertdialog')).toContainText('This change clears other entries');
  // Meant for the next field.
  await page.keyboard.press('Enter');
  // The dialog must have survived the Enter, or there would be no Cancel to press. Cancelling
  // restores the old date and the entries, and the focus goes on to the calendar button.
  await press(page, 'Cancel');
  await expect(start).toHaveValue('02/01/2021');
  await expect(page.getByRole('button', { name: 'Calendar' }).first()).toBeFocused();
  await expect(line(page, 'Utilities').getByLabel('Projected')).toHaveValue('50.00');

  // A save that fails leaves the estimate in its mode.
  await answer(page, "What is the sum of your company's PPP loan", 'More than $2 million');
  await provoke(page, 'clientCovidSaveLoanEstimatorData', 'refusal', 'The loan is closed.');
  await switchMode(page);
  await expect(page.getByRole('alertdialog')).toContainText('Error saving loan estimator data.');
  await expect(page.getByRole('alertdialog')).toContainText('The loan is closed.');
  await press(page, 'OK');
  await expect(page.getByRole('switch')).not.toBeChecked();
  // A refusal tells that nothing was stored. When the answer is lost, the save may have happened
  // or not, so the message has to leave that open.
  await provoke(page, 'clientCovidSaveLoanEstimatorData', 'lost');
  await page.getByRole('button', { name: 'SAVE', exact: true }).click();
  await expect(page.getByRole('alertdialog')).toContainText('we do not know whether');
});

test('a saved estimate comes back as it was, and is printed so', async ({ page }) => {
  await signIn(page, 'rhea.rateless');
  await page.goto(estimator);
  await enterFirstLoan(page, '04/01/2020', 'Yes');
  const [standard, alternative, eightWeeks, extended] = [
    'Standard Covered Period',
    'Alternative Covered Period',
    '8 Week Covered Period',
    'Extended Covered Period',
  ].map((name) => page.getByRole('radio', { name }));
  const lastDay = page.getByLabel('Last day for eligible costs');
  await type(page, 'PPP loan amount', '9000000');
  const rent = line(page, 'Rent').getByLabel('Incurred');
  // Neither entry can be read for certain: "100,00" has its comma in an odd place, and the date
  // has a letter O for a zero. Saving must go to the field instead of guessing, and works once the
  // field holds 1000 or is empty.
  for (const [field, typed, meant] of [
    [rent, '100,00', '1000'],
    [page.getByLabel('SBA Loan Date'), '03/3O/2020', ''],
  ] as const) {
    await field.fill(typed);
    await page.getByRole('button', { name: 'SAVE', exact: true }).click();
    await expect(field).toBeFocused();
    await field.fill(meant);
  }
  // Returns the amount shown before the reload, so that the caller can compare it with the one
  // calculated from the saved data. Waiting for the notice makes sure that the reload doesn't
  // overtake the save.
  const save = async () => {
    await page.getByRole('button', { name: 'SAVE', exact: true }).click();
    await expect(page.getByRole('alertdialog')).toContainText('Some info you entered');
    await press(page, 'OK');
    const before = await forgiven(page).textContent();
    await page.reload();
    return before!;
  };

  // Biweekly payroll may begin almost two weeks after the loan.
  await expect(alternative).toBeChecked();
  // Eight weeks are 56 days. Ending on June 7, they begin on April 13, twelve days after the loan.
  await expect(lastDay).toHaveValue('06/07/2020');
  const inAlternative = await save();
  await expect(forgiven(page)).toHaveText(inAlternative);
  await expect(eightWeeks).toBeChecked();
  await expect(alternative).toBeChecked();

  await standard.check();
  // The standard period starts with the loan itself: 56 days from April 1 end on May 26.
  await expect(lastDay).toHaveValue('05/26/2020');
  await expect(forgiven(page)).not.toHaveText(inAlternative);
  const inStandard = await save();
  await expect(forgiven(page)).toHaveText(inStandard);
  await expect(standard).toBeChecked();

  // An early last day doesn't tell the period, so the user does, even for an application.
  await extended.check();
  await type(page, 'Last day for eligible costs', '08/10/2020');
  await expect(page.getByText('April 1 to August 10').first()).toBeVisible();
  const ended = await save();
  // After the reload the page knows the last day but not which period it was meant for. Printing
  // therefore stays disabled until a period is chosen again, even in application mode.
  await expect(page.getByText('Your saved estimate counts costs until 08/10/2020.')).toBeVisible();
  await switchMode(page);
  await expect(page.getByRole('switch')).toBeChecked();
  const print = page.getByRole('button', { name: 'Print Forgiveness Application' });
  await expect(print).toBeDisabled();
  // It isn't given up unasked for a period that ends before it.
  await eightWeeks.check();
  await standard.check();
  await expect(page.getByRole('alertdialog')).toContainText('This change clears other entries');
  await press(page, 'Cancel');
  // The extended period runs until September 15, so August 10 lies within it. Choosing it first
  // lets the standard period be picked without losing the date, and the amount is again the one
  // from before the reload.
  await extended.check();
  await standard.check();
  await expect(lastDay).toHaveValue('08/10/2020');
  await expect(forgiven(page)).toHaveText(ended);
  await print.click();
  await page.getByRole('dialog').getByRole('button', { name: 'Standard form' }).click();
  const { bytes } = await saveFile(page, /Print$/);
  // The application states the end of the whole period, 24 weeks from April 1, and not the earlier
  // last day for costs.
  expect(bytes.toString('latin1')).toContain('coveredPeriodEnd: 09/15/2020');
  expect(bytes.toString('latin1')).toContain('line3_rentCosts: 1000.00');
  await closeDialog(page.getByRole('dialog'));

  // This user may not see what each employee is paid.
  await page.getByRole('button', { name: 'Forgiveness Worksheet' }).click();
  const worksheet = await saveFile(page, /WORKSHEET/);
  const titles = utils.sheet_to_csv(read(worksheet.bytes).Sheets['data']);
  // Columns without amounts must remain, which also proves that the sheet isn't simply empty. The
  // next check covers the columns that would give pay away.
  expect(titles).toContain('EMPLOYEE PAY TYPE');
  expect(titles).not.toMatch(/WAGE|CASH|COSTS|TAXES|100K/);
});

test('two tabs keep what the other has stored, in the estimate and in the application', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  // Returns the dialog's text, because a save can end in two ways here: with the usual notice, or
  // with a report of what the other tab has stored.
  const save = async (page: Page) => {
    await page.getByRole('button', { name: 'SAVE', exact: true }).click();
    const dialog = page.getByRole('alertdialog');
    await expect(dialog).toBeVisible();
    const text = await dialog.textContent();
    await press(page, 'OK');
    return text;
  };
  const rent = (page: Page) => line(page, 'Rent').getByLabel('Incurred');
  await page.goto(estimator);
  await page.getByLabel('Second draw loan').check();
  await type(page, 'Loan start date', '02/01/2021');
  await answer(page, "What is the sum of your company's PPP loan", 'More than $2 million');
  await rent(page).fill('1000');
  // Saves follow each other also for who looks at the other loan meanwhile, and the answer is heard there.
  const goOn = await holdUp(page, 'clientCovidSaveLoanEstimatorData');
  await page.getByRole('button', { name: 'SAVE', exact: true }).click();
  await page.getByLabel('First draw loan').check();
  await page.getByLabel('Second draw loan').check();
  // Going to the other loan and back must not free the button while the first save is still on its
  // way.
  await expect(page.getByRole('button', { name: 'SAVE', exact: true })).toBeDisabled();
  await page.getByLabel('First draw loan').check();
  goOn();
  await expect(page.getByRole('alertdialog')).toContainText('Some info you entered');
  await press(page, 'OK');
  await page.getByLabel('Second draw loan').check();
  // The second tab opens after the first save and so starts from a rent of 1,000.
  const other = await page.context().newPage();
  await other.goto(estimator);

  await rent(page).fill('1500');
  await type(page, 'Lender', 'First Bank');
  await save(page);
  // This tab changes only the utilities, so its outdated rent is no conflict. The save succeeds
  // and brings in the 1,500 from the first tab.
  await line(other, 'Utilities').getByLabel('Incurred').fill('300');
  expect(await save(other)).toContain('Some info you entered');
  await expect(rent(other)).toHaveValue('1,500.00');
  await rent(page).fill('1700');
  expect(await save(page)).toContain('Some info you entered');
  await rent(other).fill('1800');
  // Both tabs have now changed the rent since they last agreed on 1,500. The save is stopped and
  // names the stored 1,700; saving once more, with that known, puts 1,800 in its place.
  expect(await save(other)).toContain('Rent: Incurred $1,700.00');
  expect(await save(other)).toContain('Some info you entered');
  await page.reload();
  await expect(rent(page)).toHaveValue('1,800.00');
  await expect(page.getByLabel('Lender', { exact: true })).toHaveValue('First Bank');

  const [first, second] = [page, other].map((page) => page.getByRole('dialog'));
  // Both dialogs are opened before either is saved, so the second one knows nothing of the first
  // one's changes. A filled-in city shows that the form has its data.
  for (const [tab, dialog] of [
    [page, first],
    [other, second],
  ] as const) {
    await tab.getByRole('button', { name: 'Print Forgiveness Application' }).click();
    await dialog.getByRole('button', { name: 'EZ form' }).click();
    await expect(dialog.getByLabel('City')).not.toHaveValue('');
  }
  await first.getByLabel('NAICS Code').fill('311811');
  await first.getByLabel('Business Address').fill('9 New Road');
  await saveFile(page, /Print$/);
  await second.getByLabel('DBA').fill('Bluebird');
  // Only the DBA was typed in this tab. Its document must nevertheless contain the code and the
  // address that the other tab saved meanwhile.
  const application = await saveFile(other, /Print$/);
  const text = application.bytes.toString('latin1');
  for (const part of ['naicsCode: 311811', 'dbaName: Bluebird', 'businessAddress: 9 New Road']) {
    expect(text).toContain(part);
  }
});

test('what is typed stays while a star in the list of reports is being saved', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto(reports);
  // The request is held while the user moves on to the estimator. Once it is let go, the
  // estimator's data is read again, in the middle of typing.
  const goOn = await holdUp(page, 'clientUpdReportFavorites');
  await page.getByRole('button', { name: 'Favorite: Birthdays' }).click();
  await page.getByRole('link', { name: 'PPP Loan Forgiveness Estimator' }).click();
  await page.getByLabel('Second draw loan').check();
  await type(page, 'Loan start date', '02/01/2021');
  await answer(page, "What is the sum of your company's PPP loan", 'More than $2 million');
  // Nothing stores this one.
  const people = page.getByLabel('Employees up to $100K', { exact: true });
  await people.fill('37.5');
  const save = async (page: Page) => {
    await page.getByRole('button', { name: 'SAVE', exact: true }).click();
    await expect(page.getByRole('alertdialog')).toContainText('Some info you entered');
    await press(page, 'OK');
  };
  await save(page);

  // Meanwhile another tab stores something, too: the next reading brings it.
  const other = await page.context().newPage();
  await other.goto(estimator);
  await type(other, 'Lender', 'First Bank');
  await save(other);
  const amount = page.getByLabel('PPP loan amount');
  // Types without leaving the field, so "25" is still unfinished when the new data arrives.
  await amount.pressSequentially('25');
  const settled = settling(page);
  // Waiting has to begin before the held request is let go, or a quick answer could be missed.
  const read = page.waitForResponse(`**/${endpoints.clientCovidGetLoanEstimatorUserFormData}`);
  goOn();
  await read;
  await settled();
  // The zeros are added to what is there. Only if the reading left the field and its cursor alone
  // does this give 25000.
  await amount.pressSequentially('000');
  await save(page);
  await expect(amount).toHaveValue('25000');
  await expect(people).toHaveValue('37.5');
  // The same reading must still bring in what the other tab stored, since this tab never touched
  // the lender.
  await expect(page.getByLabel('Lender', { exact: true })).toHaveValue('First Bank');

  // What can't be read belongs to its loan.
  await amount.fill('25O000');
  // With a letter O in it the amount can't be saved. It must not show up at the first loan, and on
  // return the second loan has its last saved amount, 25,000.00.
  await enterFirstLoan(page, '01/15/2021', 'No');
  await expect(amount).toHaveValue('');
  await page.getByLabel('Second draw loan').check();
  await expect(amount).toHaveValue('25,000.00');
});

test('a user with several federal numbers chooses one, and compares with the report', async ({
  page,
}) => {
  await signIn(page, 'mona.many');
  await page.getByRole('button', { name: 'View all alerts' }).click();
  await page
    .getByRole('article')
    .filter({ hasText: 'Paycheck Protection Program' })
    .getByRole('button', { name: 'READ MORE' })
    .click();
  await page.getByRole('link', { name: 'payroll cost report' }).click();
  await choose(page, 'Start Date', 'January 2021');
  await choose(page, 'End Date', 'February 2021');
  await provoke(page, 'clientCovidWhsePppRpt', 'refusal', 'Nobody was paid.');
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByRole('alert')).toContainText('Nobody was paid.');
  await page.getByLabel('Include Client Joins?').check();
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByText('Average monthly payroll cost')).toBeVisible();
  const csv = await downloadCsv(page);
  expect(csv).toContain('Start Date: January 2021  End Date: February 2021');
  // Two rows for each of 1001, 1002 and 1003, which fits the two months chosen. The pattern looks
  // only at the start of a row, so other numbers in the file don't count.
  expect(csv.match(/^100\d,/gm)).toEqual(['1001,', '1001,', '1002,', '1002,', '1003,', '1003,']);

  await page.goto(estimator);
  await choose(page, 'Select FEIN', '86-0001003');
  await enterFirstLoan(page, '04/01/2020', 'Yes');
  await expect(page.getByLabel('Standard Covered Period')).toBeChecked();
  await expect(page.getByLabel('Alternative Covered Period')).toBeDisabled();
  // Waits for the form to appear. Otherwise the missing SAVE button below could merely mean that
  // the page is still loading.
  await expect(line(page, 'Rent')).toBeVisible();
  await line(page, 'Rent').getByLabel('Incurred').fill('100');
  await expect(page.getByRole('button', { name: 'SAVE', exact: true })).toHaveCount(0);
  await page.getByRole('button', { name: 'Print Forgiveness Application' }).click();
  await expect(page.getByText('the application cannot be printed here')).toBeVisible();
  await closeDialog(page.getByRole('dialog'));

  await choose(page, 'Select FEIN', '86-0001001');
  // The 100 typed above was never saved, so changing the number has to be confirmed. Afterwards
  // both loans of the newly chosen number are shown as not started.
  await press(page, 'Continue');
  await expect(page.getByText('Not started')).toHaveCount(2);
});
