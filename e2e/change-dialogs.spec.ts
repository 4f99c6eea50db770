import type { Locator, Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures.ts';

/** What the next call of an operation does. */
function provoke(page: Page, key: string, kind: string, text?: string) {
  return page.request.post('/development/next', { data: { key, kind, text } });
}

async function choose(page: Page, field: Locator, name: string) {
  await field.click();
  await page.getByRole('option', { name, exact: true }).click();
}

async function openAction(page: Page, name: string) {
  await page
    .getByRole('button', { name: /^Actions for/ })
    .first()
    .click();
  await page.getByRole('button', { name, exact: true }).click();
  return page.getByRole('dialog', { name: new RegExp(`^${name} - `) });
}

async function changeStatus(page: Page) {
  const dialog = await openAction(page, 'Status Change');
  await choose(page, dialog.getByRole('combobox', { name: 'Employment Type' }), 'Seasonal');
  await choose(page, dialog.getByRole('combobox', { name: 'Reason Code' }), 'Season');
  await dialog.getByLabel('Status Type Date').fill('03/05/2024');
  return { dialog, confirm: dialog.getByRole('button', { name: 'Confirm' }) };
}

/** The search behind the dialog, which hides it from screen readers. */
function inSearch(page: Page, text: string) {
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
  await expect(dialog.getByRole('alert')).toContainText('may or may not be saved');
  await confirm.click();
  await expect(dialog.getByRole('status')).toContainText('has been saved');
  await expect(dialog.getByText('Seasonal as of March 5, 2024')).toBeVisible();
  await expect(confirm).toBeDisabled();
  await expect(inSearch(page, 'Seasonal')).toHaveCount(1);
  await expect(dialog).toBeHidden();
});

test('a status change that waits for approval leaves the search as it is', async ({ page }) => {
  await signIn(page, 'mona.many.1002');
  await page.goto('/client/employees/employeeSearch');
  await page.getByLabel('This company only').check();
  await expect(page.getByRole('cell', { name: '1001', exact: true })).toHaveCount(0);
  const { dialog, confirm } = await changeStatus(page);
  await expect(dialog.getByTitle('Status change approval')).toBeVisible();
  await confirm.click();
  await expect(dialog.getByRole('status')).toContainText('waits for approval');
  await expect(dialog).toBeHidden();
  await expect(inSearch(page, 'Seasonal')).toHaveCount(0);
});

test.describe('far from the time zone of the back office', () => {
  test.use({ timezoneId: 'Pacific/Kiritimati' });

  test('an event is added once, changed and deleted', async ({ page }) => {
    await signIn(page, 'clara.client');
    await page.goto('/client/employees/employeeSearch');
    const list = await openAction(page, 'Event Assignment');
    await list.getByRole('button', { name: 'Add Event Assignment' }).click();
    const form = page.getByRole('dialog', { name: 'Add - Event Assignment' });
    await choose(page, form.getByRole('combobox', { name: 'Event Code' }), 'Award');
    await form.getByLabel('Event Date').fill('03/05/2024');
    await provoke(page, 'clientEmployeeSetEventsAssignment', 'lost');
    await form.getByRole('button', { name: 'Save' }).click();
    await expect(form.getByRole('alert')).toContainText('may or may not be saved');
    await expect(form.getByRole('button', { name: 'Save' })).toBeDisabled();
    await form.getByRole('button', { name: 'Cancel' }).click();
    await page.getByRole('button', { name: 'Exit without saving' }).click();

    const award = list.getByRole('row', { name: 'AWD 03/05/2024' });
    await award.getByRole('button', { name: 'Edit' }).click();
    const edited = page.getByRole('dialog', { name: 'Edit - Event Assignment' });
    await expect(edited.getByLabel('Event Date')).toHaveValue('03/05/2024');
    await edited.getByLabel('Comment').fill('Baker of the year');
    await edited.getByRole('button', { name: 'Save' }).click();
    await expect(edited.getByRole('status')).toContainText('has been saved');
    await expect(edited).toBeHidden();
    await expect(award).toContainText('Baker of the year');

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
