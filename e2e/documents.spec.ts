/*
 * Follows documents from upload through ordering, renaming and publishing to deletion, and checks
 * what reaches the employee. Client and employee are signed in on separate pages where one has to
 * see the work of the other, and downloads are compared byte by byte with what was uploaded.
 * openCategory and startUpload bring the tree and the dialog to the point where a test takes over.
 * Waits for an answer or an opened document are begun before the action that causes it, and
 * awaited after.
 */
import type { Page } from '@playwright/test';
import { dayText, expect, nextDocument, provoke, signIn, startOnPhone, test } from './fixtures.ts';
import { closeDialog, download, pageWidth } from './moves.ts';

/** Bytes that no text encoding would leave as they are. */
const content = Buffer.from([0, 255, 128, 13, 10, 37, 80, 68, 70]);
/**
 * The apostrophe, blanks and brackets are part of the test: the name has to come back from a
 * download unchanged.
 */
const file = { name: "Baker's Rules (2026).pdf", mimeType: 'application/pdf', buffer: content };

/**
 * Pressing a key on the item also gives it the focus. The first match is taken because a name may
 * match further items by a part of it.
 */
async function openCategory(page: Page, name: string) {
  await page.getByRole('treeitem', { name }).first().press('Enter');
}

/**
 * Goes through the confirmation and stops with "Add File" chosen. The caller still has to pick the
 * file, fill in the rest and press Add.
 */
async function startUpload(page: Page, category: string) {
  await page.getByRole('button', { name: `Add to ${category}` }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  const dialog = page.getByRole('dialog', { name: `Add - ${category}` });
  await dialog.getByLabel('Add File').check();
  return dialog;
}

// The width is part of each title, since two tests of one file can't share the same title.
for (const width of [1280, 360]) {
  test(`a document reaches the employees as it was uploaded, in the chosen order, at ${width}`, async ({
    page,
    browser,
    baseURL,
  }) => {
    await page.setViewportSize({ width, height: 800 });
    await signIn(page, 'clara.client');
    await page.goto('/client/setup/documents');
    const upload = await startUpload(page, 'FORMS');
    await upload.locator('input[type=file]').setInputFiles(file);
    await upload.getByLabel('Document Name').fill('Rules & Recipes');
    await upload.getByLabel('Publish to ESW').check();
    // Publishing needs a start date, so Add stays disabled until one is filled in; the click
    // further down waits for it to be enabled.
    await expect(upload.getByRole('button', { name: 'Add' })).toBeDisabled();
    await upload.getByLabel('Start Date').fill(dayText());
    await upload.getByRole('button', { name: 'Add' }).click();
    await expect(upload.getByText('Upload successful.')).toBeVisible();
    await closeDialog(upload);
    await expect(upload).toBeHidden();
    // The rail on the left is expected in wide windows, so of the two widths just 1280 comes in
    // here.
    if (width > 992) {
      const inLeftRail = page.getByRole('button', { name: 'Rules & Recipes', exact: true });
      await expect(inLeftRail).toBeVisible();
    }

    // Returns a promise that has to be made before the move. If the wait began afterwards, a quick
    // answer could already have gone by, and the test would hang until its timeout.
    const isStored = () => page.waitForResponse('**/UpdateDocCatOrDocOrderClientSetup');
    let stored = isStored();
    await page.getByRole('treeitem', { name: 'Rules & Recipes' }).press('Alt+ArrowUp');
    // The first answer is awaited before the next wait begins, or that one could take the answer
    // to the key press for the answer to the drag.
    await stored;
    stored = isStored();
    // Dropping 3 pixels below the upper edge of Expense Report puts the document before it, not
    // after or into it.
    await page
      .getByRole('treeitem', { name: 'Rules & Recipes' })
      .dragTo(page.getByRole('treeitem', { name: 'Expense Report' }), {
        targetPosition: { x: 100, y: 3 },
      });
    await stored;
    // After a reload the order comes from what was stored and no longer from what the page had
    // moved. The category has to be opened again.
    await page.reload();
    await openCategory(page, 'FORMS');
    const names = page.getByRole('treeitem', { level: 2 });
    // The list must match in number and order, so a document too many fails as well.
    await expect(names).toHaveText([/Rules & Recipes/, /Expense Report/, /Vacation Request/]);
    expect(await download(page.getByRole('treeitem', { name: 'Rules & Recipes' }))).toEqual({
      name: file.name,
      bytes: content,
    });

    // A page made from the browser has a context of its own, so the employee's session doesn't
    // replace the client's.
    const employee = await browser.newPage({ baseURL });
    await signIn(employee, 'emma.employee');
    await employee.goto('/employee/emp-documents');
    expect(await download(employee.getByRole('treeitem', { name: 'Rules & Recipes' }))).toEqual({
      name: file.name,
      bytes: content,
    });
    await employee.close();
  });
}

test('a refused upload stays on the screen and can be sent again', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await signIn(page, 'clara.client');
  await page.goto('/client/employees/employee/E10005/details/empDocuments');
  await page.getByRole('button', { name: 'Add to PERFORMANCE' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  const upload = page.getByRole('dialog', { name: 'Add - PERFORMANCE' });
  const chooser = upload.locator('input[type=file]');
  // The same bytes under a name with "#" are turned down before anything is sent, and Add stays
  // disabled.
  await chooser.setInputFiles({ ...file, name: 'Review #1.pdf' });
  await expect(upload.getByRole('alert')).toContainText('File name contains invalid characters');
  await expect(upload.getByRole('button', { name: 'Add' })).toBeDisabled();

  // Choosing a valid file in the same dialog has to lift the complaint, or Add couldn't be clicked
  // below.
  await chooser.setInputFiles(file);
  await provoke(page, 'clientSOAPClientEmpDocumentUpload', 'refusal', 'The disk is full.');
  await upload.getByRole('button', { name: 'Add' }).click();
  await expect(upload.getByRole('alert')).toContainText('The disk is full.');
  await closeDialog(upload);
  // Closing with a file unsent doesn't end the upload at once. Cancel takes that back, and the
  // same file is sent again without being chosen anew.
  await page.getByRole('button', { name: 'Cancel' }).click();
  await upload.getByRole('button', { name: 'Add' }).click();
  await expect(upload.getByText('Upload successful.')).toBeVisible();
  await closeDialog(upload);
  await expect(page.getByRole('treeitem', { name: file.name })).toBeVisible();
  // A page as wide as the window has nothing sticking out sideways, even with the long file name
  // in the tree.
  expect(await pageWidth(page)).toBe(360);
});

test('documents are renamed, withdrawn and deleted', async ({ page, browser, baseURL }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/setup/documents');
  await openCategory(page, 'POLICIES');
  // Opens the dialog of a document and ticks one action. The dialog is found by the name it had on
  // opening, so after the rename callers must pass "Trips".
  const edit = async (name: string, action: string) => {
    await page.getByRole('button', { name: `Edit ${name}` }).click();
    const dialog = page.getByRole('dialog', { name: `Edit - ${name}` });
    await dialog.getByLabel(action).check();
    return dialog;
  };
  const row = (name: string) => page.getByRole('treeitem', { name, exact: true });

  const rename = await edit('Travel Policy', 'Edit Document or Link Name');
  const name = rename.getByRole('textbox', { name: 'Name' });
  const save = rename.getByRole('button', { name: 'Save' });
  // A blank alone doesn't count as a name.
  await name.fill(' ');
  await expect(save).toBeDisabled();
  await name.fill('Trips');
  await rename.getByLabel('Change Publishing Status').check();
  await rename.getByLabel('End Date').fill(dayText(1));
  await save.click();
  await expect(rename.getByRole('status')).toContainText('The publishing status has been changed.');
  // Saving the status must not discard the new name, which is typed but not yet saved. Enter then
  // saves it.
  await expect(name).toHaveValue('Trips');
  await name.press('Enter');
  await expect(row('Trips')).toContainText(`End Date: ${dayText(1)}`);
  const told = page.getByRole('status');
  await expect(told.filter({ hasText: 'has been renamed' })).toBeVisible();

  const withdraw = await edit('Trips', 'Change Publishing Status');
  await withdraw.getByLabel('Publish to ESW').uncheck();
  await withdraw.getByRole('button', { name: 'Save' }).click();
  await expect(row('Trips')).not.toContainText('Published To ESW');
  const employee = await browser.newPage({ baseURL });
  await signIn(employee, 'emma.employee');
  await employee.goto('/employee/emp-documents');
  // The handbook shows that the list has loaded. Without it, a count of 0 would also be met by an
  // empty page.
  await expect(employee.getByRole('treeitem', { name: 'Employee Handbook' })).toBeVisible();
  await expect(employee.getByRole('treeitem', { name: 'Trips' })).toHaveCount(0);
  await employee.close();

  const remove = await edit('Trips', 'Delete Document or Link');
  await remove.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(remove).toBeHidden();
  // The remaining document is awaited first, so that "Trips" is missing from a list that is there.
  await expect(row('Employee Handbook')).toBeVisible();
  await expect(row('Trips')).toBeHidden();
  await expect(told.filter({ hasText: 'has been deleted' })).toBeVisible();
});

test('on the phone a document is written and opened', async ({ page }) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await startOnPhone(page);
  await signIn(page, 'emma.employee');
  await page.goto('/employee/emp-documents/my-personal-docs');
  await openCategory(page, 'NEW HIRE');
  await page.getByRole('treeitem', { name: 'Offer Letter' }).click();
  await expect
    .poll(() => page.evaluate(() => phoneStandIn.opened))
    .toEqual([expect.stringMatching(/Offer Letter_\d+\.pdf$/)]);

  await openCategory(page, 'BENEFITS');
  await page.getByRole('treeitem', { name: 'Benefit Confirmation' }).first().click();
  // On the phone Print results in an opened PDF. It is looked up at index 1, because the offer
  // letter was opened first and has index 0.
  await page.getByRole('button', { name: 'Print' }).click();
  await expect
    .poll(() => page.evaluate(() => phoneStandIn.opened[1]))
    .toMatch(/Benefit Confirmation Statement.*\.pdf$/);
});

test('an employee files a certificate and finds it', async ({ page }) => {
  await signIn(page, 'emma.employee');
  await page.goto('/employee/emp-documents/my-personal-docs');
  await page.getByRole('button', { name: 'Add to CERTIFICATES' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  const upload = page.getByRole('dialog', { name: 'Add - CERTIFICATES' });
  await upload.locator('input[type=file]').setInputFiles(file);
  await upload.getByRole('button', { name: 'Add' }).click();
  // Here the dialog closes by itself after Add, unlike the client's upload, where the test closes
  // it.
  await expect(upload).toBeHidden();
  await expect(page.getByRole('treeitem', { name: file.name })).toBeVisible();
});

test('an employee reads a benefit statement, and hears of a form that is gone', async ({
  page,
}) => {
  await signIn(page, 'emma.employee');
  await page.goto('/employee/emp-documents/my-personal-docs');
  await openCategory(page, 'BENEFITS');
  await page.getByRole('treeitem', { name: 'Benefit Confirmation' }).first().click();
  const statement = page.getByRole('dialog', { name: 'Benefit Confirmation Statement' });
  await expect(statement).toContainText('Total cost per pay period');
  await closeDialog(statement);

  await page.getByRole('link', { name: 'Mirandel' }).click();
  // The wait for the document starts before the click, so one that opens at once isn't missed.
  const opened = nextDocument(page);
  await page.getByRole('treeitem', { name: 'Form W-4' }).click();
  expect(await opened).toMatch(/FormW-4\.pdf$/);
  // For this form a message has to appear on the page in place of a document.
  await page.getByRole('treeitem', { name: 'Withdrawn Form' }).click();
  await expect(page.getByText('This form is not available at the moment.')).toBeVisible();
});
