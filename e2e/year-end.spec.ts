/*
 * Browser tests of the year-end work: W-2 considerations, employer-sponsored health coverage, the
 * order of W-2 copies, and an employee's own W-2. Those of the client mix refused or lost answers
 * into the usual way, and go on with another try. `provoke` is called ahead of the step whose
 * answer it changes, and the retry after a refusal needs no call to undo it. The last test reads
 * the PDF with `textOf` and compares it with figures asked from the server directly.
 */
import { readFile } from 'node:fs/promises';
import type { Download, Page } from '@playwright/test';
import { choose, expect, provoke, signIn, test } from './fixtures.ts';

const year = new Date().getFullYear();

/** The text of a PDF of the sample company, which is not compressed. */
async function textOf(download: Download): Promise<string> {
  // Latin-1 makes one character of each byte, so the binary parts of the PDF can't spoil the
  // readable text around them.
  return readFile(await download.path(), 'latin1');
}

/**
 * The name may be a part of the row's text: 'Employer Sponsored' also finds 'Employer Sponsored
 * Health Care'.
 */
function consideration(page: Page, name: string) {
  return page.getByRole('row', { name });
}

test('W-2 considerations are entered, submitted, and opened again from the dashboard', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  const status = consideration(page, 'W-2 Considerations');
  await status.getByRole('button', { name: 'Edit' }).click();
  const editor = page.getByRole('dialog', { name: 'W-2 Considerations', exact: true });
  for (const [item, amount, choice] of [
    ['1 - Personal Use of Company Car', '1200', 'Reportable'],
    ['5 - Non-Cash Fringe Benefits', '80.5', 'Payable'],
  ]) {
    await editor.getByRole('button', { name: 'Add W-2 Consideration' }).click();
    const form = page.getByRole('dialog', { name: 'Add - W2 Consideration' });
    await form.getByRole('combobox', { name: 'Employee' }).fill('Karen Hart');
    await page.getByRole('option', { name: 'Karen Hart' }).click();
    await choose(form, 'Item #', item);
    await form.getByLabel('Amount Paid').fill(amount);
    await form.getByLabel(choice).check();
    await form.getByRole('button', { name: 'Save' }).click();
    // `slice(4)` drops the number in front: '1 - Personal Use of Company Car' is looked for as
    // 'Personal Use of Company Car'.
    await expect(editor.getByRole('row', { name: item.slice(4) })).toContainText('Karen Hart');
  }
  await expect(editor.getByRole('button', { name: 'Nothing to Report' })).toBeDisabled();

  await provoke(page, 'submitW2Considerations', 'refusal', 'Please try again tomorrow.');
  const submit = async () => {
    await editor.getByRole('button', { name: 'Submit' }).click();
    const question = page.getByRole('alertdialog', { name: 'Submit' });
    await expect(question).toContainText('completed all your entries');
    await question.getByRole('button', { name: 'Submit' }).click();
  };
  // The first submission is refused and must leave the entries open for another; the second passes
  // and locks them against adding and deleting.
  await submit();
  await expect(editor.getByRole('alert')).toContainText('Please try again tomorrow.');
  await submit();
  await expect(editor.getByRole('button', { name: 'Add W-2 Consideration' })).toBeDisabled();
  await expect(editor.getByRole('button', { name: 'Delete' }).first()).toBeDisabled();
  await editor.getByRole('button', { name: 'Close' }).first().click();

  await expect(status).toContainText('SUBMITTED');
  // A submitted form asks for a confirmation before it opens again. The amount typed as 1200 comes
  // back as '1,200.00', and once it is changed, the row outside the dialog is no longer SUBMITTED.
  await status.getByRole('button', { name: 'Modify' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  const car = editor.getByRole('row', { name: 'Personal Use of Company Car' });
  await car.getByRole('button', { name: 'Edit' }).click();
  const form = page.getByRole('dialog', { name: 'Edit W-2 Consideration' });
  await expect(form.getByLabel('Amount Paid')).toHaveValue('1,200.00');
  await form.getByLabel('Amount Paid').fill('1300');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(car).toContainText('$1,300.00');
  await editor.getByRole('button', { name: 'Close' }).click();
  await expect(status).not.toContainText('SUBMITTED');
});

test('two users change one year-end entry, and neither loses what the other has stored', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  const open = async (tab: Page) => {
    await consideration(tab, 'Employer Sponsored').getByRole('button', { name: 'Edit' }).click();
    return tab.getByRole('dialog', { name: 'Employer-Sponsored Health Coverage' });
  };
  const editor = await open(page);
  await editor.getByRole('button', { name: 'Add ER Sponsored Health Plan' }).click();
  const added = page.getByRole('dialog', { name: 'Add - Employer Sponsored Health Plan' });
  await added.getByRole('combobox', { name: 'Employee' }).fill('Karen Hart');
  await page.getByRole('option', { name: 'Karen Hart' }).click();
  await added.getByLabel('Benefit Amount').fill('500');
  await added.getByLabel('Number of Months').fill('12');
  // An answer with a message of this kind stops the save too: the dialog stays open and shows it,
  // and the second click stores the entry.
  await provoke(page, 'updateEmployerHealthCoverage', 'information', 'It is too early.');
  await added.getByRole('button', { name: 'Save' }).click();
  await expect(added.getByRole('alert')).toContainText('It is too early.');
  await added.getByRole('button', { name: 'Save' }).click();
  const entry = editor.getByRole('row', { name: 'Karen Hart' });
  await entry.getByRole('button', { name: 'Edit' }).click();
  const edited = page.getByRole('dialog', { name: 'Edit - Employer Sponsored Health Plan' });
  // This dialog was opened with $500 and 12 months. The 6 is typed but not saved while the other
  // tab stores $700, so the two changes are to different fields of one entry.
  await edited.getByLabel('Number of Months').fill('6');

  const other = await page.context().newPage();
  await other.goto(page.url());
  await (await open(other)).getByRole('button', { name: 'Edit' }).click();
  await other.getByLabel('Benefit Amount').fill('700');
  await other.getByRole('button', { name: 'Save' }).click();
  await expect(other.getByRole('row', { name: 'Karen Hart' })).toContainText('$700.00');
  await other.close();

  await edited.getByRole('button', { name: 'Save' }).click();
  // The save is stopped because the stored entry is no longer the one that was opened. The form
  // takes over the other's $700 and keeps the 6 typed here, so the second save stores both.
  await expect(edited.getByRole('alert')).toContainText('changed by someone else');
  await expect(edited.getByLabel('Benefit Amount')).toHaveValue('700.00');
  await edited.getByRole('button', { name: 'Save' }).click();
  await expect(entry).toContainText(/\$700\.00.*6/);
});

test('a company without health coverage of its own says so', async ({ page }) => {
  await signIn(page, 'clara.client');
  const status = consideration(page, 'Employer Sponsored Health Care');
  await provoke(page, 'getEmployerHealthCoverage', 'refusal', 'Closed for the night.');
  await status.getByRole('button', { name: 'Edit' }).click();
  const editor = page.getByRole('dialog', { name: 'Employer-Sponsored Health Coverage' });
  // What wasn't read can't be said to be nothing.
  await expect(editor.getByRole('alert')).toContainText('Closed for the night.');
  await expect(editor.getByRole('button', { name: 'Submit' })).toBeDisabled();
  await editor.getByRole('button', { name: 'Close' }).click();

  // Opened again, the dialog gets its coverage without the refusal, and now offers the choice of
  // nothing to report.
  await status.getByRole('button', { name: 'Edit' }).click();
  await editor.getByRole('button', { name: 'Nothing to Report' }).click();
  const question = page.getByRole('alertdialog', { name: 'Submit' });
  await expect(question).toContainText('acknowledge nothing to report');
  await question.getByRole('button', { name: 'Submit' }).click();
  await expect(editor.getByRole('button', { name: 'Submit' })).toBeHidden();
  await editor.getByRole('button', { name: 'Close' }).first().click();
  await expect(status).toContainText('SUBMITTED');
});

test('a refused order of W-2 copies keeps the choice', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.getByRole('button', { name: 'Order Employer Copies W-2s' }).click();
  const form = page.getByRole('dialog', { name: 'Order Employer Copies W-2s' });
  const submit = form.getByRole('button', { name: 'Submit' });
  await form.getByLabel('PDF copies').check();
  // The kind of copy alone is not enough: the billing on the December invoice must be agreed to as
  // well.
  await expect(submit).toBeDisabled();
  await form.getByLabel(`billed on my December ${year} invoice`).check();
  await provoke(page, 'submitW2OrderEmployerCopies', 'refusal', 'Invoices are closed.');
  await submit.click();
  await expect(form.getByRole('alert')).toContainText('Invoices are closed.');
  await expect(form.getByLabel('PDF copies')).toBeChecked();
  // The order that is there tells what became of one without an answer.
  await provoke(page, 'submitW2OrderEmployerCopies', 'lost');
  await submit.click();
  await expect(form).toContainText("An order for PDF copies of the employees' W-2s was submitted");
  await expect(form.getByRole('alert')).toBeHidden();

  // Loading the page from its address drops what the form knew, so the notice can't be left over
  // from the dialog.
  await page.goto('/client/order-w2s');
  await expect(page.getByText('An order for PDF copies')).toBeVisible();
});

test('an employee goes paperless, and the W-2 agrees with the pay stubs', async ({ page }) => {
  await signIn(page, 'emma.employee');
  // Waits from before the click, so that the request isn't missed. Its body gives the session
  // token and the ids which the direct calls below send along.
  const asked = page.waitForRequest(/GetDynamicW2EmpYears/);
  await page.getByRole('link', { name: 'Compensation' }).click();
  await page.getByRole('link', { name: 'Tax Statements' }).click();
  const { sessionToken, employeeId, clientId } = (await asked).postDataJSON();

  const paperless = page.getByRole('checkbox');
  // The test starts from whichever choice is stored. If the box is empty, the invitation shows;
  // Cancel leaves the box empty, and I Agree ticks it and hides the invitation. If it is ticked,
  // the same steps run the other way.
  const isPaperless = await paperless.isChecked();
  const invitation = page.getByText('online only, enroll before');
  await expect(invitation).toBeVisible({ visible: !isPaperless });
  await paperless.click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(paperless).toBeChecked({ checked: isPaperless });
  await paperless.click();
  await page.getByRole('button', { name: 'I Agree' }).click();
  await expect(page.getByText('Your choice has been saved.')).toBeVisible();
  await expect(paperless).toBeChecked({ checked: !isPaperless });
  await expect(invitation).toBeVisible({ visible: isPaperless });

  const lastYear = `${year - 1}`;
  await page.getByLabel('Year').first().click();
  await page.getByRole('option', { name: lastYear }).click();
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: new RegExp(`^W-2c? \\(${lastYear}\\)`) }).click();
  const file = await download;
  expect(file.suggestedFilename()).toBe(`${clientId} - ${lastYear} - W2.pdf`);

  // Puts the question beside the session token and the ids in the `JSONIN` envelope, and takes the
  // answer out of `JSONOUT`.
  const stubs = async (operation: string, question: object) => {
    const data = { JSONIN: { sessionToken, employeeId, clientId, ...question } };
    const reply = await page.request.post(`/KALDUVO/subroutine/${operation}`, { data });
    return (await reply.json()).JSONOUT.responseBody;
  };
  const { payStubInfo } = await stubs('EmployeeReportsPayStubs', {
    payStubInfo: true,
    year: lastYear,
  });
  // The first stub listed is the question of the second call. Its year-to-date tax can match the
  // W-2 only if it stands for the whole year, so the test relies on the latest stub coming first.
  const { stubYtdTaxes } = await stubs('EmployeeReportsPayStubSummary', payStubInfo[0]);
  const { ytdTaxAmount } = stubYtdTaxes.find(
    (tax: { ytdTaxDescription: string }) => tax.ytdTaxDescription === 'Federal Income Tax',
  );
  const text = await textOf(file);
  // Without its commas, an amount like $1,234.50 in the PDF can match a plain 1234.50.
  expect(text.replaceAll(',', '')).toContain(`Federal income tax: $${ytdTaxAmount}`);
});
