import type { Page } from '@playwright/test';
import { expect, provoke, signIn, test } from './fixtures.ts';
import { openPayrolls, saveTimesheet } from './moves.ts';

async function openRoster(page: Page, text: string, user = 'clara.client') {
  await signIn(page, user);
  await openPayrolls(page);
  const open = page.locator('app-batch-card').filter({ has: page.getByText('ACTIONS') });
  const roster = open.getByRole('row').filter({ hasText: text }).last();
  await roster.getByRole('button').first().click();
}

/** Opens the roster with this text, and goes on to its third step. */
async function review(page: Page, text: string) {
  await openRoster(page, text);
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page).toHaveURL(/\/deductions$/);
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await expect(page).toHaveURL(/\/review-submit$/);
}

test('one timesheet of a batch is reviewed, refused, and submitted', async ({ page }) => {
  await review(page, 'Tucson Site');
  const table = page.getByRole('table').first();
  const total = table.getByRole('row').filter({ hasText: 'Regular' }).getByRole('cell').last();
  const all = await total.innerText();
  await page.getByLabel('Sort By').click();
  await page.getByRole('option', { name: 'Department' }).click();
  await expect(total).toHaveText(all);
  await page.getByLabel('Show', { exact: true }).click();
  await page.getByRole('option', { name: 'Bakery' }).click();
  await expect(total).not.toHaveText(all);

  await page.getByRole('tab', { name: 'Unpaid Employees' }).click();
  await expect(table.getByRole('row', { name: 'Dunn, Tara' })).toContainText('Leave Unpaid');
  await page.getByRole('tab', { name: 'Detail Totals By EE Defaults' }).click();
  // The former tab is still fading out.
  const defaults = page.getByRole('tabpanel', { name: 'Detail Totals By EE Defaults' });
  await defaults.getByLabel('Sort 1').click();
  await page.getByRole('option', { name: 'Work Department' }).click();
  await page.getByLabel('Subtotal').first().check();
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(table).toContainText('SUBTOTALS: WORK DEPARTMENT');

  await provoke(
    page,
    'clientPayrollGetTimeSheetSubmitBatch',
    'refusal',
    'One employee has no hours.',
  );
  const question = page.getByRole('alertdialog');
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await question.getByRole('button', { name: 'SUBMIT' }).click();
  const issues = page.getByRole('dialog', { name: 'Employee Status List' });
  await expect(issues).toContainText('One employee has no hours.');
  await issues.getByRole('button', { name: 'Fix Issues' }).click();
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await question.getByRole('button', { name: 'SUBMIT' }).click();
  await expect(question).toContainText('your payroll submission is complete for batch break');
  await question.getByRole('button', { name: 'Back To Payroll' }).click();
  const roster = page.getByRole('row').filter({ hasText: 'Tucson Site' });
  // The list of its employees stands there until the payrolls are drawn.
  await expect(roster).toHaveCount(1);
  await expect(roster).toContainText('Ready');
  await page.goBack();
  await expect(page, 'not to where it would be submitted again').toHaveURL(/\/deductions$/);
  await expect(page.getByRole('alert')).toContainText('This timesheet has been submitted.');
});

test('a payroll that somebody else has changed is looked through again, and submitted though the answer is lost', async ({
  page,
  browser,
}) => {
  const payroll = 'Weekly, Biweekly';
  await review(page, payroll);
  const regular = page.getByRole('table').first().getByRole('row').filter({ hasText: 'Regular' });
  await expect(page.getByRole('table').first()).toContainText('Bonus');
  await expect(regular).toHaveCount(0);

  const other = await browser.newPage({ baseURL: new URL(page.url()).origin });
  await openRoster(other, payroll, 'mona.many');
  await other
    .getByLabel(/^Regular, /)
    .first()
    .fill('80');
  await other.keyboard.press('Enter');
  await saveTimesheet(other);
  await other.close();

  await page.getByRole('tab', { name: 'Unpaid Employees' }).click();
  const submit = page.getByRole('button', { name: 'SUBMIT' });
  await submit.click();
  const issues = page.getByRole('dialog', { name: 'Employee Status List' });
  await expect(issues).toContainText('have changed since you looked through them: Regular');
  await issues.getByRole('button', { name: 'Fix Issues' }).focus();
  // Else nobody would have read them yet.
  await page.keyboard.press('Shift');
  await page.keyboard.down('Enter');
  await expect(submit).toBeFocused();
  // Still held, it submits nothing.
  await page.keyboard.down('Enter');
  await page.keyboard.up('Enter');
  await expect(regular).toContainText('80.00');

  await provoke(page, 'clientPayrollGetTimeSheetSubmitBatch', 'lost');
  await submit.click();
  await expect(page.getByText('Congratulations, your payroll submission')).toBeVisible();
  for (const leave of ['goBack', 'goForward', 'reload'] as const) {
    await page[leave]();
    await expect(page).toHaveURL(/\/client\/payroll\/run$/);
    await expect(page.getByRole('heading', { name: 'In Progress' })).toBeVisible();
  }
});

test.describe('on a phone', () => {
  test.use({ viewport: { width: 360, height: 740 }, hasTouch: true });

  test('what leads on keeps its place in all steps, and a double tap submits nothing', async ({
    page,
  }) => {
    await signIn(page, 'clara.client');
    await page.goto('/client/payroll/run');
    const payroll = page.getByRole('row').filter({ hasText: 'Weekly, Biweekly' });
    await payroll.getByRole('button').first().click();
    const next = page.getByRole('button', { name: 'NEXT STEP' });
    const place = (await next.boundingBox())!;
    await page.getByText('All rights reserved.').scrollIntoViewIfNeeded();
    expect(await next.boundingBox()).toEqual(place);
    await next.click();
    await expect(page).toHaveURL(/\/deductions$/);
    expect(await next.boundingBox()).toEqual(place);

    const tap = () => page.touchscreen.tap(place.x + place.width / 2, place.y + place.height / 2);
    const submit = page.getByRole('button', { name: 'SUBMIT' });
    await tap();
    await submit.waitFor();
    await tap();
    expect(await submit.boundingBox()).toEqual(place);
    await submit.click();
    await expect(page.getByText('Congratulations, your payroll submission')).toBeVisible();
  });
});
