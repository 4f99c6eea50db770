import type { Locator, Page } from '@playwright/test';
import { expect, holdUp, samplePassword, signIn, test } from './fixtures.ts';
import { openDivisions, openPayrolls } from './moves.ts';

test.beforeEach(({ page }) => signIn(page, 'clara.client'));

const question = (page: Page) => page.getByRole('alertdialog', { name: 'Unsaved Changes' });
const stay = (page: Page) => question(page).getByRole('button', { name: 'Cancel' }).click();
const leave = (page: Page) =>
  question(page).getByRole('button', { name: 'Exit without saving' }).click();

/** Both clicks arrive before the page can draw the first one's effect. */
const clickTwice = (button: Locator) =>
  button.evaluate((element: HTMLElement) => {
    element.click();
    element.click();
  });

function countRequests(page: Page, path: string) {
  const requests: string[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith(path)) requests.push(request.url());
  });
  return requests;
}

test('× keeps a half-written support case until the user gives it up', async ({ page }) => {
  await page.goto('/client/reports');
  const opener = page.getByRole('button', { name: 'click here to open a support case' });
  const form = page.getByRole('dialog', { name: 'Create a Case' });
  const close = form.getByRole('button', { name: 'Close' });
  await opener.click();
  await close.click();
  await expect(form).toBeHidden();

  await opener.click();
  await expect(form.getByLabel('Subject')).toBeFocused();
  await form.getByLabel('Subject').fill('Gross to net');
  await close.click();
  await stay(page);
  await expect(form.getByLabel('Subject')).toHaveValue('Gross to net');
  await close.click();
  await leave(page);
  await expect(form).toBeHidden();
});

test('a note is added once, and outlives Escape and "back" while it is edited', async ({
  page,
}) => {
  await openPayrolls(page);
  await page.getByRole('button', { name: 'Add Note to batch' }).first().click();
  const notes = page.getByRole('dialog', { name: 'Notes' });
  const sent = countRequests(page, '/ClientPayrollSetBatchNote');
  await notes.getByLabel('Note').fill('Ask Tara');
  await clickTwice(notes.getByRole('button', { name: 'Add' }));
  await expect(notes.getByRole('listitem')).toHaveText(/Ask Tara/);
  expect(sent).toHaveLength(1);

  await notes.getByRole('button', { name: 'Edit' }).click();
  const editor = page.getByRole('dialog', { name: 'Edit Note' });
  const text = editor.getByLabel('Note');
  await text.fill('Ask Tara about Monday');
  await text.press('Escape');
  await stay(page);
  await page.goBack();
  await stay(page);
  await expect(text).toHaveValue('Ask Tara about Monday');
  await page.goBack();
  await leave(page);
  await expect(editor).toBeHidden();

  await expect(notes).toBeVisible();
  await page.goBack();
  await expect(notes).toBeHidden();
  await expect(page.getByRole('heading', { name: 'Scheduled Payroll' })).toBeVisible();
});

test('a password is changed once', async ({ page }) => {
  const sent = countRequests(page, '/ChangePassword');
  await page.getByRole('button', { name: 'Clara' }).click();
  await page.getByRole('button', { name: 'Change Password' }).click();
  const change = page.getByRole('dialog', { name: 'Change Password' });
  for (const [label, password] of [
    ['Current Password', samplePassword],
    ['New Password', 'Changed!2027'],
    ['Confirm New Password', 'Changed!2027'],
  ]) {
    // The fields are read-only until they have the focus.
    await change.getByLabel(label, { exact: true }).click();
    await change.getByLabel(label, { exact: true }).fill(password);
  }
  await clickTwice(change.getByRole('button', { name: 'Save New Password' }));
  await expect(change.getByRole('status')).toBeVisible();
  expect(sent).toHaveLength(1);
});

test('who leaves a change on its way is asked, hears of a refusal, and sees what is stored', async ({
  page,
}) => {
  await openDivisions(page);
  const form = page.getByRole('dialog', { name: 'Add Division Code' });
  const sending = page.getByRole('alertdialog', { name: 'Your changes are being saved' });
  const leaveWhileAdding = async (code: string) => {
    const goOn = await holdUp(page, 'clientSetupSetDivision');
    await page.getByRole('button', { name: 'Add Code' }).click();
    await form.getByLabel('Division Code').fill(code);
    await form.getByLabel('Division Description').fill('West');
    await form.getByRole('button', { name: 'Confirm' }).click();
    await form.getByRole('button', { name: 'Cancel' }).click();
    await sending.getByRole('button', { name: 'Leave' }).click();
    await expect(form).toBeHidden();
    return goOn;
  };
  const west = page.getByRole('row', { name: /WEST/ });
  const add = await leaveWhileAdding('west');
  await expect(west).toBeHidden();
  add();
  await expect(west).toBeVisible();
  const addAgain = await leaveWhileAdding('west');
  addAgain();
  await expect(page.getByRole('alert')).toContainText('There is already a record "WEST".');
});

test('a form that lacks an entry is left at the first press', async ({ page }) => {
  await openDivisions(page);
  await page.getByRole('button', { name: 'Add Code' }).click();
  const form = page.getByRole('dialog', { name: 'Add Division Code' });
  await expect(form.getByLabel('Division Code')).toBeFocused();
  // A finger stays on the mouse for a moment.
  await form.getByRole('button', { name: 'Cancel' }).click({ delay: 150 });
  await expect(form).toBeHidden();
});
