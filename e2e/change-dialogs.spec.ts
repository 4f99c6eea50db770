/*
 * Drives the dialogs that change the data of an employee, from status and pay to loans and events.
 * A test opens a dialog with openAction, fills it in, confirms, and reads the outcome from its
 * status or alert region, which has to happen before the dialog closes by itself. Some tests make
 * a service call go wrong with provoke, which must stand before the click that sends the call, and
 * then send the same form again. Others read the list or the page behind the dialog to see what
 * was really stored.
 */
import type { Page } from '@playwright/test';
import { choose, expect, provoke, signIn, test } from './fixtures.ts';
import { openAction } from './moves.ts';

/**
 * Fills in the change but leaves the sending to the caller, who gets the Confirm button back.
 * Between the two steps a test can provoke a failure or let another tab go first.
 */
async function changeStatus(page: Page) {
  const dialog = await openAction(page, 'Status Change');
  await choose(dialog, 'Employment Type', 'Seasonal');
  await choose(dialog, 'Reason Code', 'Season');
  await dialog.getByLabel('Status Type Date').fill('03/05/2024');
  return { dialog, confirm: dialog.getByRole('button', { name: 'Confirm' }) };
}

/** The search behind the dialog, which hides it from screen readers. */
function inSearch(page: Page, text: string) {
  // A query by role skips what is hidden from screen readers, so the search is found by its tag
  // and text instead. The exact match keeps out longer texts that merely contain the word.
  return page.locator('app-employee-search').getByText(text, { exact: true });
}

test('a status change is sent until it is accepted, and shows in the search', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employeeSearch');
  const { dialog, confirm } = await changeStatus(page);
  await provoke(page, 'clientEmployeeSetStatusChange', 'refusal', 'Not on a Tuesday.');
  await confirm.click();
  await expect(dialog.getByRole('alert')).toContainText('Not on a Tuesday.');
  await provoke(page, 'clientEmployeeSetStatusChange', 'lost');
  await confirm.click();
  await expect(dialog.getByRole('alert')).toContainText('whether your change was saved');
  // The search shows the new type although the dialog can't tell whether it was saved: the change
  // was stored and only its answer went missing.
  await expect(inSearch(page, 'Seasonal')).toHaveCount(1);
  // Sends the same change once more. The count of 1 after it shows that the repetition leaves a
  // single entry in the search.
  await confirm.click();
  await expect(dialog.getByRole('status')).toContainText('has been saved');
  await expect(dialog.getByText('Seasonal as of March 5, 2024')).toBeVisible();
  await expect(confirm).toBeDisabled();
  await expect(inSearch(page, 'Seasonal')).toHaveCount(1);
  // Nobody clicks to close the dialog; it goes away by itself after a success.
  await expect(dialog).toBeHidden();
});

test('a status that somebody else has changed meanwhile is shown before it is replaced', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employeeSearch');
  // Filled in before the other tab changes anything, so this dialog still rests on the old status
  // when it is confirmed.
  const { dialog, confirm } = await changeStatus(page);
  // Both tabs belong to one browser context and share its cookies, so the second one needs no
  // sign-in of its own.
  const other = await page.context().newPage();
  await other.goto('/client/employees/employeeSearch');
  const theirs = await changeStatus(other);
  await theirs.confirm.click();
  await expect(theirs.dialog.getByRole('status')).toContainText('has been saved');
  await other.close();
  await confirm.click();
  await expect(dialog.getByRole('alert')).toContainText(
    'Current Employment Type: Seasonal as of March 5, 2024',
  );
  // The first click replaced nothing and only brought up the current status. The second, made with
  // that status in view, goes through.
  await confirm.click();
  await expect(dialog.getByRole('status')).toContainText('has been saved');
});

test('a status change that waits for approval leaves the search as it is', async ({ page }) => {
  await signIn(page, 'mona.many.1002');
  await page.goto('/client/employees/employeeSearch');
  await page.getByLabel('This company only').check();
  // The check is repeated until it holds, so it waits for the rows of company 1001 to go before a
  // dialog is opened from the narrowed list.
  await expect(page.getByRole('cell', { name: '1001', exact: true })).toHaveCount(0);
  const { dialog, confirm } = await changeStatus(page);
  await expect(dialog.getByTitle('Status change approval')).toBeVisible();
  await confirm.click();
  await expect(dialog.getByRole('status')).toContainText('waits for approval');
  await expect(dialog).toBeHidden();
  // The request was accepted but not carried out, so the type must not appear in the search even
  // after the dialog has closed.
  await expect(inSearch(page, 'Seasonal')).toHaveCount(0);
});

test('a pay change is stored, a supervisor beside it refused, then another one stored', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employee/E10141/details/employment');
  const dialog = await openAction(page, 'Pay Rate Change');
  await dialog.getByRole('button', { name: 'Edit Pay Rate' }).click();
  await dialog.getByLabel('Pay Rate').fill('31.50');
  // Folds the section up while its reason is still missing. Confirm must then unfold it and put
  // the focus on that field, or the user would not see what holds the change up.
  await dialog.getByRole('heading', { name: 'Pay Rate', exact: true }).click();
  const reason = dialog.getByRole('combobox', { name: 'Reason Code' });
  await expect(reason).toBeHidden();
  await dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(reason).toBeFocused();
  await choose(dialog, 'Reason Code', 'Promotion');
  await dialog.getByLabel('Effective Date').fill('03/05/2024');
  await dialog.getByRole('heading', { name: 'Supervisor and Reviews' }).click();
  await dialog.getByRole('button', { name: 'Edit Supervisor and Reviews' }).click();
  // The employee is chosen as their own supervisor here, which draws the refusal below.
  await choose(dialog, 'Supervisor', 'Anand, Adam');
  const confirm = dialog.getByRole('button', { name: 'Confirm' });
  // One click sends both sections, and each gets its own answer: the pay rate is saved although
  // the supervisor is refused.
  await confirm.click();
  await expect(dialog.getByRole('alert')).toContainText('Nobody can be their own supervisor.');
  await expect(dialog.getByRole('status')).toContainText('pay rate change has been saved');
  await choose(dialog, 'Supervisor', 'Baker, Pedro');
  await confirm.click();
  // toHaveText compares the whole text, unlike toContainText. A message that the pay rate was
  // saved a second time would therefore fail here.
  await expect(dialog.getByRole('status')).toHaveText('The supervisor has been saved.');
  await expect(dialog).toBeHidden();
  await expect(page.getByText('$31.50', { exact: true })).toBeVisible();
  await expect(page.getByText('Baker, Pedro', { exact: true })).toBeVisible();
});

test('pay is split over costs of 14, 55 and 31 %, not of 99', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employeeSearch');
  const list = await openAction(page, 'Cost Allocation Defaults');
  const submit = list.getByRole('button', { name: 'Submit' });
  const remove = list.getByRole('button', { name: 'Delete' });
  // Waits for the list to be loaded, because count() below does not wait. Read too early, it would
  // give 0 and leave the old rows in place.
  await expect(list.getByText(/^Total/)).toBeVisible();
  // Clears the stored defaults, so that the percentages entered below add up from nothing. The
  // loop waits after a deletion until the count has dropped, say from 3 to 2, before it clicks
  // again, and does nothing if the list is empty.
  for (let left = await remove.count(); left; left--) {
    await remove.first().click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
    await expect(remove).toHaveCount(left - 1);
  }
  // The pattern takes either title, so the same locator serves for adding and for editing.
  const form = page.getByRole('dialog', { name: /^(Add|Edit) Cost Allocation Defaults/ });
  const enter = async (department: string, percent: string) => {
    await choose(form, 'Department', department);
    await form.getByLabel('Percent').fill(percent);
    await form.getByRole('button', { name: 'Submit' }).click();
    await expect(form).toBeHidden();
  };
  // 14 + 55 + 30 makes 99, so the list is refused and stays open. Turning Sales with 30 into
  // Administration with 31 then gives 14 + 55 + 31 = 100.
  for (const [department, percent] of [
    ['Bakery', '14'],
    ['Packing (PCKS)', '55'],
    ['Sales', '30'],
  ]) {
    await list.getByRole('button', { name: 'Add' }).click();
    await enter(department, percent);
  }
  await submit.click();
  await expect(list.getByRole('alert')).toContainText('EXACTLY 100%');
  await list.getByRole('row', { name: 'Sales' }).getByRole('button', { name: 'Edit' }).click();
  await enter('Administration', '31');
  await expect(list.getByText('Total: 100.00%')).toBeVisible();
  await submit.click();
  await expect(list.getByRole('status')).toContainText('have been saved');
  await expect(list).toBeHidden();

  // Opens the dialog anew to read what was stored, not what was left on the screen. The earlier
  // locator still serves, as it is looked up again at each use.
  await openAction(page, 'Cost Allocation Defaults');
  for (const name of ['Bakery 14.00%', 'Packing (PCKS) 55.00%', 'Administration 31.00%']) {
    await expect(list.getByRole('row', { name })).toBeVisible();
  }
});

test('a job gets its first rate, which is then deleted without that of another job', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employeeSearch');
  await openAction(page, 'Employee Job Rates');
  const list = page.getByRole('dialog', { name: /^Job Rates - / });
  const form = page.getByRole('dialog', { name: /Job Rate$/ });
  /** Chooses the first job by mistake: all its lines have one standard rate, which is shown. */
  const add = async (...jobs: string[]) => {
    await list.getByRole('button', { name: 'Add Job Rate' }).click();
    for (const job of jobs) {
      await choose(form, 'Job Code', job);
      // Only the last job has no standard rate yet, so its field must be empty. For Shift Manager
      // followed by Office Clerk the field shows 20 and then nothing: the rate of the job chosen
      // by mistake must not stay behind.
      const rate = job === jobs.at(-1) ? '' : '20';
      await expect(form.getByLabel('Standard Rate')).toHaveValue(rate);
    }
    await form.getByLabel('Standard Rate').fill('20');
    await choose(form, 'Pay Code', 'Overtime');
    await form.getByLabel('Pay Rate').fill('22');
    await form.getByRole('button', { name: 'Confirm' }).click();
    await expect(form.getByRole('status')).toContainText('has been saved');
    await expect(form).toBeHidden();
  };
  await add('Shift Manager');
  // Relies on the call before, which gave Shift Manager its rate of 20.
  await add('Shift Manager', 'Office Clerk');
  // The row ends with the pay rate 22, the factor 1.5 and their product 33.
  const clerk = list.getByRole('row', { name: 'Office Clerk 20 Overtime 22 1.5 33' });
  // Both jobs now have a line with the same pay code and rates, so the job alone tells them apart.
  await clerk.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(list.getByRole('status')).toContainText('has been deleted');
  await expect(clerk).toHaveCount(0);
  await expect(list.getByRole('row', { name: 'Shift Manager 20 Overtime' })).toBeVisible();
});

test('a 401(k) loan is taken on the own liability, and stopped once satisfied', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employeeSearch');
  await openAction(page, '401K Loans');
  const list = page.getByRole('dialog', { name: /^401k Loans - / });
  await list.getByRole('button', { name: 'Add 401(k) Loan' }).click();
  const form = page.getByRole('dialog', { name: 'Add - 401(k) Loan' });
  await form.getByLabel('Loan Date').fill('03/05/2024');
  await form.getByLabel('Original Loan Amount').fill('1,000');
  await form.getByLabel('Payment Amount').first().fill('50');
  await form.getByLabel('Deduction Start Date').fill('03/15/2024');
  await form.getByLabel('Payback Amount').fill('1,080.50');
  await form.getByRole('button', { name: 'Confirm' }).click();
  // Matches whichever question is open, so it serves for the liability here and again before the
  // loan is stopped.
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('You are responsible for all matters');
  await question.getByRole('button', { name: 'Confirm' }).click();
  await expect(form.getByRole('status')).toContainText('has been saved');
  await expect(form).toBeHidden();

  // The amount was typed as 1,000 and is listed with a currency sign and cents.
  const loan = list.getByRole('row', { name: '03/05/2024 $1,000.00' });
  await loan.getByRole('button', { name: 'Stop' }).click();
  await question.getByRole('button', { name: 'Confirm' }).click();
  await expect(list.getByRole('status')).toContainText('has been stopped');
  // A stopped loan stays in the list, but can't be stopped a second time.
  await expect(loan.getByRole('button', { name: 'Stop' })).toBeDisabled();
  await list.getByRole('button', { name: '401k Loans Details' }).click();
  await expect(page.getByRole('rowheader', { name: 'TPA Loan Identifier' })).toBeVisible();
});

test.describe('far from the time zone of the back office', () => {
  // This zone is 14 hours ahead of UTC, so midnight on March 5 there is 10:00 on March 4 in UTC. A
  // date converted as a point in time on its way could come back a day off, which the row and the
  // edit form below would show.
  test.use({ timezoneId: 'Pacific/Kiritimati' });

  test('an event is added once, changed and deleted', async ({ page }) => {
    await signIn(page, 'clara.client');
    await page.goto('/client/employees/employeeSearch');
    const list = await openAction(page, 'Event Assignment');
    await list.getByRole('button', { name: 'Add Event Assignment' }).click();
    const form = page.getByRole('dialog', { name: 'Add - Event Assignment' });
    await choose(form, 'Event Code', 'Award');
    await form.getByLabel('Event Date').fill('03/05/2024');
    // Here a lost answer still ends in success after a single click. Had the event been stored
    // twice, the row locator below would match two rows, and the click on Edit would fail because
    // Playwright insists on one match.
    await provoke(page, 'clientEmployeeSetEventsAssignment', 'lost');
    await form.getByRole('button', { name: 'Save' }).click();
    await expect(form.getByRole('status')).toContainText('has been saved');
    await expect(form).toBeHidden();

    const award = list.getByRole('row', { name: 'AWD 03/05/2024' });
    await award.getByRole('button', { name: 'Edit' }).click();
    const edited = page.getByRole('dialog', { name: 'Edit - Event Assignment' });
    await expect(edited.getByLabel('Event Date')).toHaveValue('03/05/2024');
    await edited.getByLabel('Comment').fill('Baker of the year');
    await edited.getByRole('button', { name: 'Save' }).click();
    await expect(edited.getByRole('status')).toContainText('has been saved');
    await expect(edited).toBeHidden();
    // The row is found by a part of its name, so the locator still fits after the comment has been
    // added.
    await expect(award).toContainText('Baker of the year');

    // Called twice: the first deletion is refused, and the row must still be there for the second.
    const remove = async () => {
      await award.getByRole('button', { name: 'Delete' }).click();
      await page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).click();
    };
    await provoke(page, 'clientEmployeeDeleteEventsAssignment', 'refusal', 'It is needed.');
    await remove();
    await expect(list.getByRole('alert')).toContainText('It is needed.');
    await remove();
    await expect(list.getByRole('status')).toContainText('has been deleted');
    await expect(award).toHaveCount(0);
  });
});
