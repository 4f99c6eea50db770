/*
 * Drives the hours and deductions grid of a payroll in a real browser, with each test signing in
 * and opening a timesheet by name before it touches a cell. Edits go in through grid cells, the
 * job cost lines below an employee, or dialogs; results are read back from the cells, after a
 * reload where the stored value matters, or from the body of the save request. Helpers that
 * refuse, hold up or answer a backend call are set up before the action that sends it. Many
 * expectations count on Bose, Simon starting with 40 regular hours and no overtime.
 */
import type { Locator, Page } from '@playwright/test';
import { answerNext, choose, expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { cell, closeDialog, openTimesheet, saveTimesheet, toggleLines, type } from './moves.ts';

/**
 * The name may be a pattern, for a payroll whose full title isn't fixed. Signing in comes first,
 * since opening the timesheet starts from the signed-in user's pages.
 */
async function openRoster(page: Page, name: string | RegExp, user = 'clara.client') {
  await signIn(page, user);
  await openTimesheet(page, name);
}

test('the first employee is in sight on a phone held sideways', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  // The window shrinks only after the grid is open, so the layout has to adapt in place. A ratio
  // of 1 asks for the whole field within the 667 by 375 pixels; a field cut by an edge would fail.
  await page.setViewportSize({ width: 667, height: 375 });
  await expect(page.getByLabel(/^Regular, /).first()).toBeInViewport({ ratio: 1 });
});

/** The figures that find no room in their cells: on the screen, or as the browser lays the page out to print. */
function cutFigures(page: Page, isPrinted = false) {
  // The function runs inside the browser and can't see variables of the test, so the flag is
  // handed over as an argument. What comes back must survive serialization, hence texts and not
  // elements.
  return page.evaluate(async (isPrinted) => {
    if (isPrinted) {
      // Measuring waits until the print media query changes, because before that the widths are
      // still those of the screen. The promise settles only if printing begins after this listener
      // is in place; without a print the call would hang.
      await new Promise((laidOut) => {
        matchMedia('print').addEventListener('change', laidOut, { once: true });
      });
    }
    const text = document.createRange();
    const isCut = (cell: Element) => {
      const field = cell.querySelector('input');
      // An input scrolls its text instead of growing, so text wider than the field shows as a
      // scrollWidth above the clientWidth.
      if (field) return field.scrollWidth > field.clientWidth;
      // Plain cells are measured by a range around their contents, which gives the width of the
      // text itself and not that of the box. The same range object serves one cell after another.
      text.selectNodeContents(cell);
      const { paddingLeft, paddingRight } = getComputedStyle(cell);
      const room = cell.clientWidth - parseFloat(paddingLeft) - parseFloat(paddingRight);
      // clientWidth is a whole number while the text's width is a fraction, so one pixel of
      // difference is let through. With a clientWidth of 80 and 8 of padding on both sides the
      // room is 64: text of 64.6 passes, text of 65.2 counts as cut.
      return text.getBoundingClientRect().width > room + 1;
    };
    // Cells without a digit are dropped first, so long names or empty cells can't fail the check.
    // The texts of the cut cells are returned, so that a failed comparison with the empty list
    // names the figures at fault.
    return [...document.querySelectorAll<HTMLElement>('[data-grid] td[data-column]')]
      .filter((cell) => /\d/.test(cell.querySelector('input')?.value ?? cell.innerText))
      .filter(isCut)
      .map((cell) => cell.querySelector('input')?.value ?? cell.innerText);
  }, isPrinted);
}

test('no figure is cut where the user has larger letters, nor on paper', async ({ page }) => {
  // The font size is set through the DevTools protocol, which ties this test to Chromium. It goes
  // in before the timesheet opens, so the grid is laid out with the larger letters from the start.
  const settings = await page.context().newCDPSession(page);
  await settings.send('Page.setFontSizes', { fontSizes: { standard: 20 } });
  await page.setViewportSize({ width: 1600, height: 900 });
  await openRoster(page, 'Tucson Site');
  await type(page, 'Bose, Simon', 'Regular', '174.75');
  await type(page, 'Bose, Simon', 'Bonus', '1250.5');
  // cutFigures measures once and doesn't retry, so the formatted bonus has to be on the screen
  // before it runs.
  await expect(page.getByText('1,250.50').first()).toBeInViewport();
  expect(await cutFigures(page)).toEqual([]);
  // Not awaited here on purpose: the page must already be listening when page.pdf() switches it to
  // print. Awaiting at this point would wait for a change that only the next line brings about.
  const printed = cutFigures(page, true);
  await page.pdf();
  expect(await printed).toEqual([]);
});

test('hours and deductions stay until they are saved, and are there again after a reload', async ({
  page,
}) => {
  await openRoster(page, 'Tucson Site');
  await type(page, 'Bose, Simon', 'Overtime', '3.5');
  // The refusal is armed before the step is clicked, since the click sends the save. Its message
  // has to turn up as the description of the status dialog, and the typed 3.5 has to remain an
  // unsaved change.
  await provoke(page, 'clientPayrollSetTimeSheet', 'refusal', 'Batch is being closed.');
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  const status = page.getByRole('dialog', { name: 'Employee Status List' });
  await expect(status).toHaveAccessibleDescription('Batch is being closed.');
  await status.getByRole('button', { name: 'Fix Issues' }).click();
  await expect(page.getByText('1 employee with unsaved changes')).toBeVisible();
  await expect(cell(page, 'Bose, Simon', 'Overtime')).toHaveValue('3.5');

  // The refusal held for one call only, so the same button now saves the overtime and moves on.
  // Nothing is typed again in between.
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page).toHaveURL(/\/deductions$/);
  // A currency sign and a trailing zero are accepted: '$12.50' reads 12.5 once it comes back.
  await type(page, 'Bose, Simon', 'Loan', '$12.50');
  await saveTimesheet(page);

  // The reload drops what the page held in memory, so the values below can only come from storage.
  // The loan was stored by saveTimesheet and the overtime by NEXT STEP, while the 40 regular hours
  // were never touched and must not have changed.
  await page.reload();
  await expect(cell(page, 'Bose, Simon', 'Loan')).toHaveValue('12.5');
  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(cell(page, 'Bose, Simon', 'Overtime')).toHaveValue('3.5');
  await expect(cell(page, 'Bose, Simon', 'Regular')).toHaveValue('40');
});

test('asks before unsaved hours are left behind', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  // The cell isn't left yet.
  await cell(page, 'Bose, Simon', 'Overtime').fill('3.5');
  await page.goBack();
  // The locator is looked up anew at each use, so it serves both the question after going back and
  // the later one after Exit.
  const question = page.getByRole('alertdialog', { name: 'Alert - Unsaved Changes' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(cell(page, 'Bose, Simon', 'Overtime')).toHaveValue('3.5');
  // Exit is a second way out, by a link in the page and not the browser's history. This time the
  // question is answered by giving the hours up, and the list of payrolls must appear.
  await page.getByRole('link', { name: 'Exit' }).click();
  await question.getByRole('button', { name: 'Exit without saving' }).click();
  await expect(page.getByRole('heading', { name: 'Scheduled Payroll' })).toBeVisible();
});

test('who leaves while a save still looks up what is stored hears that nothing was saved', async ({
  page,
}) => {
  await openRoster(page, 'Tucson Site');
  await type(page, 'Bose, Simon', 'Overtime', '3.5');
  // The job cost lines are opened so that there is an editor which the running save can be seen to
  // lock.
  await toggleLines(page, 'Bose, Simon');
  // The save's lookup is held back until goOn is called. It has to be set up before Save is
  // clicked, or the request would slip through and the save might finish before the user leaves.
  const goOn = await holdUp(page, 'clientPayrollGetEmployeesSelectedBatch');
  await page.getByRole('button', { name: 'Save' }).click();
  // Half a number must not go along.
  await expect(page.locator('app-job-cost-editor')).toHaveAttribute('inert');
  await page.getByRole('link', { name: 'Exit' }).click();
  // During a save the question bears another title than the one for unsaved changes, so the test
  // can tell which state the page believes it is in.
  const question = page.getByRole('alertdialog', { name: 'Your changes are being saved' });
  await question.getByRole('button', { name: 'Leave' }).click();
  await expect(page.getByText('nothing was saved')).toBeVisible();
  // The lookup is let go only after the page has said that nothing was saved. If the abandoned
  // save still went on to write, the overtime read at the end would be 3.5 and not 0.
  goOn();
  await closeDialog(page);
  // The timesheet is opened again from the list, by the button in the payroll's row whose name
  // consists of digits alone.
  const roster = page.getByRole('row').filter({ hasText: 'Tucson Site' });
  await roster.getByRole('button', { name: /^\d+$/ }).click();
  await expect(cell(page, 'Bose, Simon', 'Overtime')).toHaveValue('0');
});

test('a timesheet can be cleared, and stays as it is when that fails', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  // Clears and confirms in one go, so the three attempts below differ only in how the backend
  // behaves.
  const clear = async () => {
    await page.getByRole('button', { name: 'Clear Timesheet' }).click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  };
  await type(page, 'Bose, Simon', 'Overtime', '3.5');
  // With a plain failure nothing may move: the stored 40, the typed 3.5 and the count of unsaved
  // employees all have to outlast it.
  await provoke(page, 'clientPayrollGetClearBatchList', 'failure');
  await clear();
  await expect(page.getByRole('alert')).toContainText('Something went wrong');
  await expect(cell(page, 'Bose, Simon', 'Regular')).toHaveValue('40');
  await expect(cell(page, 'Bose, Simon', 'Overtime')).toHaveValue('3.5');
  await expect(page.getByText('1 employee with unsaved changes')).toBeVisible();

  // It was cleared, but nobody has said so.
  await provoke(page, 'clientPayrollGetClearBatchList', 'lost');
  // The answer is lost although the hours are gone, so the grid has to show what is stored:
  // Regular falls to 0. The 3.5 was never stored and stays as the user's unsaved entry.
  await clear();
  await expect(cell(page, 'Bose, Simon', 'Regular')).toHaveValue('0');
  await expect(cell(page, 'Bose, Simon', 'Overtime')).toHaveValue('3.5');

  // A clear that is answered normally takes the unsaved overtime away as well. The reload then
  // shows that the zero is stored and not just displayed.
  await clear();
  await expect(cell(page, 'Bose, Simon', 'Overtime')).toHaveValue('0');
  await page.reload();
  await expect(cell(page, 'Bose, Simon', 'Regular')).toHaveValue('0');
});

test('neither the second of two taps nor a key that is held clears a timesheet', async ({
  page,
}) => {
  await openRoster(page, 'Tucson Site');
  const clear = page.getByRole('button', { name: 'Clear Timesheet' });
  const question = page.getByRole('alertdialog');
  // Clicking and looking both happen inside the page, because a round trip to the test would miss
  // the first moment of the dialog. That moment is what the second of two quick taps meets.
  const met = await clear.evaluate(async (button: HTMLElement) => {
    button.click();
    const answer = () => document.querySelector('[role=alertdialog] .btn-primary');
    // Looks once per frame, so the dialog is caught as soon as it is in the document. If it never
    // came, the loop would run until the test times out.
    while (!answer()) await new Promise(requestAnimationFrame);
    const { x, y } = answer()!.getBoundingClientRect();
    // Asks what lies 9 pixels inside the corner of the confirming button, where a second tap could
    // land. Anything but 'Yes' will do, including no element at all, which gives undefined.
    return document.elementFromPoint(x + 9, y + 9)?.textContent.trim();
  });
  expect(met).not.toBe('Yes');
  await question.getByRole('button', { name: 'No' }).click();

  await clear.focus();
  // The key goes down and stays down: this press opens the question, and the focus moves to 'Yes'
  // under the finger.
  await page.keyboard.down('Enter');
  await expect(question.getByRole('button', { name: 'Yes' })).toBeFocused();
  // A second down without an up in between is sent as a repeat, as a held key does. The question
  // must still be there to be answered with 'No', and the 40 hours must be intact.
  await page.keyboard.down('Enter');
  await page.keyboard.up('Enter');
  await question.getByRole('button', { name: 'No' }).click();
  await expect(cell(page, 'Bose, Simon', 'Regular')).toHaveValue('40');
});

test('two users keep each other’s hours, and the later one decides about the same cell', async ({
  page,
  browser,
}) => {
  await openRoster(page, 'Tucson Site');
  // A page made from the browser gets a context of its own, so the two users don't share a
  // session. The base address isn't inherited that way and is taken from the first page, which
  // therefore must have been opened before.
  const other = await browser.newPage({ baseURL: new URL(page.url()).origin });
  await openRoster(other, 'Tucson Site', 'mona.many');
  await type(other, 'Bose, Simon', 'Regular', '32');
  await type(other, 'Bose, Simon', 'Bonus', '100');
  // The other user saves while the first page still shows the old figures; that makes the first
  // page's later save collide.
  await saveTimesheet(other);
  await other.close();

  // Regular is changed by both users and needs a decision; the overtime is changed by this user
  // alone and must pass without a question.
  await type(page, 'Bose, Simon', 'Regular', '38');
  await type(page, 'Bose, Simon', 'Overtime', '3');
  await page.getByRole('button', { name: 'Save' }).click();
  const question = page.getByRole('dialog', { name: 'Changed in the Meantime' });
  // The pattern fixes the order within the row: the own 38.00 first, then the stored 32.00.
  // Unchecking the row gives up the own value for that cell only.
  const row = question.getByRole('row', { name: /Bose, Simon.*Regular.*38\.00.*32\.00/ });
  await row.getByRole('checkbox').uncheck();
  await question.getByRole('button', { name: 'Apply' }).click();
  await expect(page.getByText('The timesheet has been saved.')).toBeVisible();
  // Each value has another origin: 32 is the other user's figure that was kept, 3 is this user's
  // own, and 100 is the other user's bonus, which this page had not known of.
  for (const [column, value] of Object.entries({ Regular: '32', Overtime: '3', Bonus: '100' })) {
    await expect(cell(page, 'Bose, Simon', column)).toHaveValue(value);
  }
});

test('an employee’s hours are split over two jobs', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  const row = page.getByRole('row').filter({ hasText: 'Bose, Simon' });
  await row.getByRole('button', { name: 'ACTIONS' }).click();
  await page.getByRole('button', { name: 'View/Edit Employee Details' }).click();
  const lines = page.locator('app-job-cost-editor tbody tr');
  // There are two lines at first, the second without a pay code. Once it gets one, a further line
  // appears, so the count of 3 shows that the choice has been taken in before its hours are
  // filled.
  await expect(lines).toHaveCount(2);
  await lines.nth(0).getByLabel('Hours/Amount/Units Paid').fill('30');
  await lines.nth(1).getByLabel('Pay Code').click();
  await page.getByRole('option', { name: 'Regular' }).click();
  await expect(lines).toHaveCount(3);
  await lines.nth(1).getByLabel('Hours/Amount/Units Paid').fill('12');
  await lines.nth(1).getByLabel('Job Code').click();
  await page.getByRole('listbox').getByRole('option').first().click();
  // The cell above the lines shows their sum, 30 + 12 = 42, before anything is saved.
  await expect(cell(page, 'Bose, Simon', 'Regular')).toHaveValue('42');

  await saveTimesheet(page);
  await page.reload();
  // One value can't stand for both.
  await expect(cell(page, 'Bose, Simon', 'Regular')).not.toBeEditable();
  // The reload has closed the lines, so they are opened again. The 12 hours must still stand on
  // the second line and not be merged into the first.
  await toggleLines(page, 'Bose, Simon');
  await expect(lines).toHaveCount(3);
  await expect(lines.nth(1).getByLabel('Hours/Amount/Units Paid')).toHaveValue('12');
});

test('lines can be charged to a job also after the way back from a dashboard that was loaded again', async ({
  page,
}) => {
  await openRoster(page, 'Tucson Site');
  await page.getByRole('link', { name: 'Dashboard', exact: true }).click();
  // The reload has to hit the dashboard. Without waiting for its address, the timesheet could
  // still be the page that is loaded again.
  await page.waitForURL('**/dashboard');
  // Loading again empties the page's memory, so after going back the timesheet can't rely on job
  // codes that were fetched before.
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Open Payrolls' })).toBeVisible();
  await page.goBack();
  await toggleLines(page, 'Bose, Simon');
  const line = page.locator('app-job-cost-editor tbody tr').first();
  await choose(line, 'Job Code', 'Office Clerk');
  await expect(line.getByLabel('Job Code')).toHaveValue('Office Clerk');
});

test('hours of a former pay code are paid until somebody takes them out', async ({ page }) => {
  const employee = 'Silva, Grace';
  await openRoster(page, 'Phoenix Site');
  // The search narrows the grid to this one employee, so her row is there to be read. After the
  // reload further down it is filled in again.
  await page.getByRole('searchbox', { name: 'Search' }).fill(employee);
  const row = page.getByRole('row').filter({ hasText: employee });
  await type(page, employee, 'Overtime', '3');
  await saveTimesheet(page);
  // The total includes the hours of the 'On Call' line. Once that line is removed it falls from
  // 53.00 to 45.00, so the line was worth 8 hours, and saving the overtime alone did not drop
  // them.
  await expect(row).toContainText('53.00');

  await toggleLines(page, employee);
  const lines = page.locator('app-job-cost-editor tbody tr');
  await expect(lines.nth(2).getByLabel('Pay Code')).toHaveValue('On Call');
  await lines.nth(2).getByRole('button', { name: 'Remove line' }).click();
  await saveTimesheet(page);
  await page.reload();
  await page.getByRole('searchbox', { name: 'Search' }).fill(employee);
  await expect(row).toContainText('45.00');
});

test('hours typed over keep the rate and the job of their line', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  await toggleLines(page, 'Bose, Simon');
  const line = page.locator('app-job-cost-editor tbody tr').first();
  // Works key by key, as a user would: mark everything, delete, type, leave. The field is empty
  // for a moment, which a single fill would skip, and that moment must not cost the line its rate
  // or job.
  const typeOver = async (field: Locator, text: string) => {
    await field.click();
    await page.keyboard.press('ControlOrMeta+a');
    await page.keyboard.press('Delete');
    await field.pressSequentially(text);
    await page.keyboard.press('Tab');
  };
  await choose(line, 'Job Code', 'Office Clerk');
  // Without the exact match, labels that merely contain the word 'Rate' would be found too.
  await typeOver(line.getByLabel('Rate', { exact: true }), '25');
  await toggleLines(page, 'Bose, Simon');
  // With an empty text nothing is typed after the delete, so the cell is left empty and turns to
  // 0. The 32 typed next has to land on the same line, at the rate of 25 and with its job.
  await typeOver(cell(page, 'Bose, Simon', 'Regular'), '');
  await expect(cell(page, 'Bose, Simon', 'Regular')).toHaveValue('0');
  await typeOver(cell(page, 'Bose, Simon', 'Regular'), '32');

  await saveTimesheet(page);
  await page.reload();
  await toggleLines(page, 'Bose, Simon');
  await expect(line.getByLabel('Hours/Amount/Units Paid')).toHaveValue('32');
  await expect(line.getByLabel('Rate', { exact: true })).toHaveValue('25.00');
  await expect(line.getByLabel('Job Code')).toHaveValue('Office Clerk');
});

test('hours that cannot be read stop the save once their line has been closed, too', async ({
  page,
}) => {
  await openRoster(page, 'Tucson Site');
  await toggleLines(page, 'Bose, Simon');
  // The comma makes this text unreadable as a number. Closing the lines removes the field from the
  // page, as the count of 0 confirms, yet the text must not be forgotten.
  await page.getByLabel('Hours/Amount/Units Paid').first().fill('40,5');
  await toggleLines(page, 'Bose, Simon');
  await expect(page.getByLabel('Hours/Amount/Units Paid')).toHaveCount(0);

  await page.getByRole('link', { name: 'Exit' }).click();
  const question = page.getByRole('alertdialog', { name: 'Alert - Unsaved Changes' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  // A readable change beside the unreadable one: Save must hold back both, and the notice has to
  // quote "40,5" and name its field, since the field itself is out of sight.
  await type(page, 'Bose, Simon', 'Overtime', '3');
  await page.getByRole('button', { name: 'Save' }).click();
  const notice = page.getByRole('alertdialog').filter({ hasText: '"40,5"' });
  await expect(notice).toContainText('Hours/Amount/Units Paid');
  await notice.getByRole('button').last().click();
  await expect(page.getByText('1 employee with unsaved changes')).toBeVisible();

  // After the notice the save goes through. The unreadable text is gone, and Regular shows the
  // stored 40.
  await saveTimesheet(page);
  await expect(cell(page, 'Bose, Simon', 'Regular')).toHaveValue('40');
});

test('hours are saved at the rate of their job, however late that is known', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  await toggleLines(page, 'Bose, Simon');
  const line = page.locator('app-job-cost-editor tbody tr').first();
  // Holds the rate lookup that the choice of a job sets off, so the hours are typed and the lines
  // closed while the rate is still unknown.
  const goOn = await holdUp(page, 'clientPayrollGetPayRate');
  await line.getByLabel('Job Code').click();
  await page.getByRole('listbox').getByRole('option').last().click();
  await line.getByLabel('Hours/Amount/Units Paid').fill('31');
  // The lines are closed before the answer.
  await toggleLines(page, 'Bose, Simon');
  // The wait is registered before the overtime is typed, or a fast answer could pass unseen. This
  // second lookup is not held up and completes while the first one still waits.
  const overtimeRate = page.waitForResponse(/GetPayRate$/);
  await type(page, 'Bose, Simon', 'Overtime', '3.5');
  // The save must not go out yet, so its request is only awaited further down. Until the held rate
  // is known, NEXT STEP stays disabled.
  const saving = page.waitForRequest(/SetTimeSheet/);
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page.getByRole('button', { name: 'NEXT STEP' })).toBeDisabled();
  // The overtime's lookup has to be finished before an answer is prepared for the next one;
  // otherwise the overtime could take the 55 meant for the regular hours.
  await overtimeRate;
  const employeePayRate = [{ effectivePayRate: '55.0000', disabledBasePayRate: false }];
  await answerNext(page, 'clientPayrollGetPayRate', { employeePayRate });
  goOn();
  // The rate arrives as the text '55.0000' and has to leave as the number 55. The comparison is
  // strict about the length and order of the list, so an extra or missing entry would fail.
  const { JSONIN } = (await saving).postDataJSON();
  expect(JSONIN.batchEmployeesTimeSheet[0].detailTimeSheetEntry).toMatchObject([
    { payCode: 'OT', hoursOrAmount: 3.5 },
    { payCode: 'REG', hoursOrAmount: 31, effectivePayRate: 55 },
  ]);
  await expect(page).toHaveURL(/\/deductions$/);
});

test('fills a holiday into more timesheets than one request takes, and tells whom it missed', async ({
  page,
}) => {
  await openRoster(page, /Weekly.*New/, 'lara.large');
  await page.getByRole('button', { name: 'Payroll Auto Fill' }).click();
  const dialog = page.getByRole('dialog', { name: 'Payroll Auto Fill' });
  // Stands in for the imported helper of the same name within this test, and also takes a
  // position: a number picks that option, a text the first option containing it.
  const choose = async (field: string, option: string | number) => {
    await dialog.getByRole('combobox', { name: field, exact: true }).click();
    const options = page.getByRole('listbox').getByRole('option');
    await (typeof option === 'number' ? options.nth(option) : options.filter({ hasText: option }))
      .first()
      .click();
  };
  await choose('Pay Code', 'Holiday');
  await choose('Pay Date', 0);
  await dialog.getByRole('textbox', { name: 'Hours' }).fill('8');
  await choose('Employment Type', 'Hourly only');
  await dialog.getByLabel('Take these hours off another pay code').check();
  await dialog.getByRole('button', { name: 'Submit' }).click();
  // The dialog states in words how many employees get the hours; the pattern takes the figure
  // after 'of'. It must exceed 300, or a single request would do and there would be no second
  // slice to succeed.
  const [, count] = /of (\d+) employees/.exec(await dialog.getByText('employees get').innerText())!;
  expect(Number(count)).toBeGreaterThan(300);

  // One call is refused and the other passes, so the list holds exactly two entries: the refusal,
  // which names the range of employees it concerns, and the success.
  await provoke(page, 'clientPayrollSetTimeSheet', 'refusal', 'Batch is being closed.');
  await dialog.getByRole('button', { name: 'Confirm' }).click();
  const status = page.getByRole('dialog', { name: 'Employee Status List' });
  await expect(status.getByRole('listitem')).toHaveText([
    /^.+, .+ to .+, .+: Batch is being closed\.$/,
    'The timesheet has been saved.',
  ]);
  await status.getByRole('button', { name: 'Fix Issues' }).click();
  // The slice that arrived first was refused, be it a full one or the rest.
  const filled = [300, Number(count) % 300].map((missed) => (Number(count) - missed) * 8);
  // With 450 employees the slices are 300 and 150. If the full one is refused, 150 × 8 = 1,200
  // hours arrive, otherwise 300 × 8 = 2,400, and the last row may show either. The figures are
  // grouped by commas as in the grid.
  const totals = filled.map((hours) => hours.toLocaleString('en-US')).join('|');
  await expect(page.getByRole('row').last()).toHaveText(new RegExp(totals));
});

test('both steps show the employees and the columns that were chosen', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  // Not tied to a title, so the same locator serves the filter dialog and later the one for
  // deduction codes.
  const dialog = page.getByRole('dialog');
  await page.getByRole('button', { name: 'Filters' }).click();
  await dialog.getByLabel('Bakery').check();
  await dialog.getByRole('button', { name: 'Apply' }).click();
  const found = page.getByText(/\(\d+ items\)/).first();
  await expect(found).toHaveText(/\(5 items\)/);
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page).toHaveURL(/\/deductions$/);
  // The filter has to travel along to the second step, which shows the same 5 employees.
  await expect(found).toHaveText(/\(5 items\)/);

  await page.getByRole('button', { name: 'Add Deduction Codes' }).click();
  await dialog.getByLabel('Medical').uncheck();
  await dialog.getByRole('button', { name: 'Apply' }).click();
  const headings = page.getByRole('columnheader');
  await expect(headings.filter({ hasText: 'Medical' })).toHaveCount(0);
  await page.reload();
  // Dental is awaited first, because a page that is still loading has no Medical column either,
  // and the count of 0 would prove nothing.
  await expect(headings.filter({ hasText: 'Dental' })).toBeVisible();
  await expect(headings.filter({ hasText: 'Medical' })).toHaveCount(0);
});

test('an employee’s deductions are entered beside the hours', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  const row = page.getByRole('row').filter({ hasText: 'Bose, Simon' });
  await row.getByRole('button', { name: 'ACTIONS' }).click();
  await page.getByRole('button', { name: 'Add One Time Deductions' }).click();
  const dialog = page.getByRole('dialog', { name: 'One Time Deductions - Bose, Simon' });
  await dialog.getByLabel('Loan', { exact: true }).fill('12.50');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  // What the dialog hands over is not stored yet. It counts as an unsaved change of the employee
  // until NEXT STEP sends it with the hours.
  await expect(page.getByText('1 employee with unsaved changes')).toBeVisible();
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(cell(page, 'Bose, Simon', 'Loan')).toHaveValue('12.5');

  await type(page, 'Bose, Simon', 'Loan', '0');
  // A deduction is entered as a positive amount. The minus is dropped with a notice, so -25
  // becomes 25 and is still taken from the pay, not added to it.
  await type(page, 'Bose, Simon', 'Loan', '-25');
  const notice = page.getByRole('alertdialog');
  await expect(notice).toContainText(
    'no minus sign: $25.00 will be taken from the pay of Bose, Simon',
  );
  await closeDialog(notice);
  await expect(cell(page, 'Bose, Simon', 'Loan')).toHaveValue('25');
});

test('amounts are sent as they are shown, however many digits are typed', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  const row = page.getByRole('row').filter({ hasText: 'Bose, Simon' });
  const dialog = page.getByRole('dialog');
  const line = page.locator('app-job-cost-editor tbody tr').first();
  // Leaving the field is what rounds it, so Tab comes between the typing and the check.
  const enter = async (field: Locator, typed: string, shown: string) => {
    await field.fill(typed);
    await field.press('Tab');
    await expect(field).toHaveValue(shown);
  };
  // Listens for the save before clicking, as the request may go out at once, and returns the first
  // employee's part of its body.
  const sent = async (button: Locator) => {
    const saving = page.waitForRequest(/SetTimeSheet/);
    await button.click();
    const { JSONIN } = (await saving).postDataJSON();
    return JSONIN.batchEmployeesTimeSheet[0];
  };

  // Hours keep two decimals and money four: 3.456 becomes 3.46, while a loan of 12.34567 becomes
  // 12.3457. The request further down must carry these same figures.
  await enter(cell(page, 'Bose, Simon', 'Overtime'), '3.456', '3.46');
  await row.getByRole('button', { name: 'ACTIONS' }).click();
  await page.getByRole('button', { name: 'Add One Time Deductions' }).click();
  await enter(dialog.getByLabel('Loan', { exact: true }), '12.34567', '12.3457');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await toggleLines(page, 'Bose, Simon');
  const hours = line.getByLabel('Hours/Amount/Units Paid');
  await hours.click();
  // The text is typed without leaving the field, so Save meets it unfinished. The focus has to
  // stay there with '38x' as typed, ready to be corrected.
  await page.keyboard.type('38x');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(hours).toBeFocused();
  await expect(hours).toHaveValue('38x');
  await enter(hours, '30.128', '30.13');
  await enter(line.getByLabel('Rate', { exact: true }), '21.123456', '21.1235');
  // Deductions and hours of all three places of entry go out in one request: the grid cell, the
  // dialog and the line.
  expect(await sent(page.getByRole('button', { name: 'Save' }))).toMatchObject({
    detailDeductionsEntry: [{ deductionCode: 'LOAN', deductionAmount: 12.3457 }],
    detailTimeSheetEntry: [
      { payCode: 'REG', hoursOrAmount: 30.13, payRate: 21.1235 },
      { payCode: 'OT', hoursOrAmount: 3.46 },
    ],
  });

  await page.getByRole('button', { name: 'Payroll Auto Fill' }).click();
  await choose(dialog, 'Pay Code', 'Holiday');
  await choose(dialog, 'Pay Date', /./);
  await choose(dialog, 'Employment Type', 'All');
  await enter(dialog.getByRole('textbox', { name: 'Hours' }), '8.123456', '8.12');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await expect(dialog.getByRole('row', { name: /Bose, Simon/ })).toContainText('8.12');
  // Other hours may stand beside the holiday, so the list only has to contain it. The 8.12 must
  // match what the preview showed, though 8.123456 was typed.
  expect(await sent(dialog.getByRole('button', { name: 'Confirm' }))).toMatchObject({
    detailTimeSheetEntry: expect.arrayContaining([
      expect.objectContaining({ payCode: 'HOL', hoursOrAmount: 8.12 }),
    ]),
  });
});

test('numbers that are marked with the mouse stay in their cells', async ({ page }) => {
  await openRoster(page, 'Tucson Site');
  const [regular, overtime] = ['Regular', 'Overtime'].map((name) =>
    cell(page, 'Bose, Simon', name),
  );
  // A browser lets marked text be dragged from one input into another. The drag is tried in both
  // directions, and neither number may move or be joined to the other.
  await overtime.click();
  await overtime.dragTo(regular);
  await regular.click();
  await regular.dragTo(overtime);
  await expect(regular).toHaveValue('40');
  await expect(overtime).toHaveValue('0');

  // A hand that moves a little in the press has clicked.
  const { x, y, width, height } = (await regular.boundingBox())!;
  // The focus goes to the other cell and back, so the press below starts from a fresh click into
  // Regular.
  await overtime.click();
  await regular.click();
  // The press begins 15 pixels from the right edge and ends 10 further left, inside the same cell.
  // Had it marked only a part of the number, the typed 38 would have joined the remaining digits
  // instead of replacing the 40.
  await page.mouse.move(x + width - 15, y + height / 2);
  await page.mouse.down();
  await page.mouse.move(x + width - 25, y + height / 2, { steps: 5 });
  await page.mouse.up();
  await page.keyboard.type('38');
  await expect(regular).toHaveValue('38');
});
