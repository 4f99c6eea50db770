import type { Locator, Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures.ts';

const heading = (page: Page, name: string | RegExp) =>
  page.getByRole('heading', { name, level: 1 });

/** Goes on key by key, as somebody does who uses no pointer. */
async function goTo(target: Locator, key: 'Tab' | 'Shift+Tab' | 'ArrowDown' = 'Tab') {
  const page = target.page();
  await expect(target).toBeVisible();
  const isReached = () => target.evaluate((element) => element === document.activeElement);
  for (let keys = 0; keys < 400 && !(await isReached()); keys++) await page.keyboard.press(key);
  await expect(target).toBeFocused();
}

/** The menu stands before the page. */
async function openFromMenu(page: Page, name: string) {
  await goTo(page.getByRole('link', { name, exact: true }), 'Shift+Tab');
  await page.keyboard.press('Enter');
}

async function choose(page: Page, list: string, option: string) {
  await goTo(page.getByRole('combobox', { name: list, exact: true }));
  await page.keyboard.press('ArrowDown');
  await page.keyboard.type(option);
  await page.keyboard.press('Enter');
}

/** Types and presses as it comes, wherever the focus is. */
async function enter(page: Page, ...keys: string[]) {
  for (const key of keys) {
    if (/^[A-Z]/.test(key)) await page.keyboard.press(key);
    else await page.keyboard.type(key);
  }
}

test('each number that an arrow follows where no further row does replaces the one before', async ({
  page,
}) => {
  test.slow();
  await signIn(page, 'clara.client');
  await openFromMenu(page, 'Payroll');
  const roster = page.getByRole('row').filter({ hasText: 'Tucson Site' });
  await goTo(roster.getByRole('button', { name: /^\d+$/ }));
  await enter(page, 'Enter');
  const last = page.getByLabel('Regular, Young, Amir');
  const goToLast = async () => {
    await expect(page.getByLabel(/^Regular, /).first()).toBeFocused();
    // More than there are: at the end the arrow stays.
    await enter(page, ...Array<string>(25).fill('ArrowDown'));
    await expect(last).toBeFocused();
  };
  await goToLast();
  await enter(page, '38', 'ArrowDown', '36', 'ArrowDown', '5', 'ArrowDown', 'Escape');
  await expect(last).toHaveValue('5');
  await enter(page, '37.5', 'Enter');
  await goTo(page.getByRole('button', { name: 'Save' }), 'Shift+Tab');
  await enter(page, 'Enter');
  await expect(page.getByText('The timesheet has been saved.')).toBeVisible();
  await page.reload();
  await goToLast();
  await expect(last).toHaveValue('37.5');

  await openFromMenu(page, 'Payroll');
  await goTo(page.getByRole('link', { name: 'Manual Check' }));
  await enter(page, 'Enter');
  await goTo(page.getByRole('textbox', { name: 'Employee Name' }));
  await enter(page, 'bose');
  await goTo(page.getByRole('button', { name: 'Bose, Simon' }));
  await enter(page, 'Enter');
  await expect(page.getByLabel('Regular')).toBeFocused();
  await enter(page, '38', 'ArrowDown', '36', 'Enter');
  const year = new Date().getFullYear();
  for (const [name, day] of Object.entries({
    Check: '12/23',
    'Period Start': '12/14',
    'Period End': '12/20',
  })) {
    const field = page.getByRole('textbox', { name: `${name} Date` });
    await goTo(field, 'Shift+Tab');
    await enter(page, 'ControlOrMeta+A', `${day}/${year}`);
  }
  await goTo(page.getByRole('button', { name: 'NEXT STEP' }));
  await enter(page, 'Enter');
  await goTo(page.getByLabel('Loan, Bose, Simon', { exact: true }));
  await enter(page, '12', 'ArrowDown', '15', 'Enter');
  await goTo(page.getByRole('button', { name: 'NEXT STEP' }), 'Shift+Tab');
  await enter(page, 'Enter');
  await expect(page.getByRole('row').filter({ hasText: 'LOAN' })).toContainText('15.00');
  await expect(page.getByRole('row', { name: /^REG 36\.00/ })).toBeVisible();
});

test('a payroll step, a report and an employee open by the keyboard alone, each with the focus', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await expect(heading(page, 'Dashboard')).toBeFocused();

  await openFromMenu(page, 'Payroll');
  const roster = page.getByRole('row').filter({ hasText: 'Tucson Site' });
  await goTo(roster.getByRole('button', { name: /^\d+$/ }));
  await page.keyboard.press('Enter');
  const hours = page.getByLabel(/^Regular, /).first();
  await expect(hours).toBeFocused();
  await page.keyboard.type('38');
  await goTo(page.getByRole('button', { name: 'NEXT STEP' }), 'Shift+Tab');
  await page.keyboard.press('Enter');
  const table = page.getByRole('table', { name: 'Deductions' });
  await expect(table.locator('input:focus')).toHaveCount(1);
  await goTo(page.getByRole('button', { name: 'NEXT STEP' }), 'Shift+Tab');
  // Held for long, it presses once.
  await page.keyboard.down(' ');
  await page.keyboard.down(' ');
  await page.keyboard.up(' ');
  await expect(page.getByRole('group', { name: 'Review & Submit' })).toBeFocused();

  await openFromMenu(page, 'Reports');
  await goTo(page.getByRole('link', { name: 'Time Off Absence Summary' }).first());
  await page.keyboard.press('Enter');
  await expect(heading(page, 'Time Off Absence Summary')).toBeFocused();
  await choose(page, 'Employee Status', 'ALL EMPLOYEES');
  await choose(page, 'Absence Code', 'ALL ABSENCE CODES');
  await goTo(page.getByRole('button', { name: 'View Report' }));
  await page.keyboard.press('Enter');
  await expect(page.getByRole('group', { name: 'Time Off Absence Summary' })).toBeFocused();

  await openFromMenu(page, 'Employees');
  await expect(heading(page, 'Employee Search')).toBeFocused();
  await goTo(page.getByLabel('Filter by Employee Name'));
  await page.keyboard.type('a');
  const clear = page.getByRole('button', { name: 'Clear Filters' });
  await goTo(clear, 'Shift+Tab');
  await page.keyboard.press('Enter');
  // A button that rests leaves the focus to its surroundings.
  await expect(clear).toBeDisabled();
  await expect(page.locator('main :focus')).toHaveCount(1);

  const name = page.getByRole('table', { name: 'Employees' }).locator('tbody button').first();
  const text = await name.innerText();
  await goTo(name);
  await page.keyboard.press('Enter');
  await expect(heading(page, text)).toBeFocused();
});
