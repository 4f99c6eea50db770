import type { Page } from '@playwright/test';
import { endpoints } from '../src/app/core/back-office/endpoints.ts';
import { expect, signIn, test } from './fixtures.ts';
import { openPayrolls } from './moves.ts';

// Who knows the portal doesn't wait for it: each list is typed at once, while pages, dialogs and saves are on their
// way. Every entry is where it belongs then, or the screen has said that it went nowhere.

/** From now on each answer of the back office is half a second late. */
async function slowDown(page: Page) {
  const paths = new Set(Object.values(endpoints).map((path) => `/${path}`));
  await page.route(
    (url) => paths.has(url.pathname),
    async (route) => {
      await new Promise((done) => setTimeout(done, 500));
      await route.continue();
    },
  );
}

/**
 * Types the lines, key by key, without a look at the screen; then reads what that says, and begins again with the
 * first line that is missing, where the focus is.
 */
async function typeFromPaper(
  page: Page,
  lines: string[][],
  lookWhere: () => Promise<void>,
  countThere: () => Promise<number>,
  readNotice?: () => Promise<void>,
) {
  const notice = page.getByRole('alertdialog', { name: 'Notice' });
  let there = 0;
  while (there < lines.length) {
    for (const entry of lines.slice(there).flat()) {
      if (['Enter', 'Tab'].includes(entry)) await page.keyboard.press(entry);
      else await page.keyboard.type(entry);
    }
    await expect(async () => {
      there = await countThere();
      expect(there === lines.length || (await notice.isVisible())).toBe(true);
    }).toPass();
    if (!(await notice.isVisible())) continue;
    await expect(notice).toContainText('What you have just typed went nowhere');
    await readNotice?.();
    await notice.getByRole('button', { name: 'Close' }).last().click();
    await lookWhere();
  }
}

/** Types amounts from the first of these cells on. */
async function fillCells(page: Page, cells: string, amounts: string[], key: 'Enter' | 'Tab') {
  const editors = page.locator(`[data-editor]${cells}`);
  const read = async () => {
    const values = await editors.evaluateAll((all) =>
      all.map((cell) => (cell as HTMLInputElement).value),
    );
    return values.slice(0, amounts.length);
  };
  const isThere = async () => ((await read()).join() === amounts.join() ? 1 : 0);
  const lookWhere = () => expect(editors.first()).toBeFocused();
  const keys = amounts.flatMap((amount) => [amount, key]);
  // Behind the notice the page has come meanwhile.
  const readNotice = () => expect(editors.first()).toBeVisible();
  await typeFromPaper(page, [keys], lookWhere, isThere, readNotice);
  expect(await read()).toEqual(amounts);
}

test('hours and deductions that are typed before their step has come are with their people', async ({
  page,
}) => {
  test.slow();
  await signIn(page, 'clara.client');
  await openPayrolls(page);
  await slowDown(page);
  const amounts = ['11', '12.5', '13', '14', '15', '16', '17', '18', '19'];
  const tucson = page.getByRole('row').filter({ hasText: 'Tucson Site' });
  await tucson.getByRole('button', { name: /^\d+$/ }).click();
  await fillCells(page, '[aria-label^="Regular, "]', amounts, 'Enter');
  await page.getByRole('button', { name: 'NEXT STEP' }).click();
  await fillCells(page, '[aria-label^="Medical, "]', amounts, 'Enter');
});

test('hours that are typed right after the choice of an employee are paid as they were meant', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.getByRole('link', { name: 'Payroll', exact: true }).click();
  await page.getByRole('link', { name: 'Manual Check' }).click();
  await page.getByRole('textbox', { name: 'Employee Name' }).fill('Bose, Simon');
  await page.getByRole('button', { name: 'Bose, Simon' }).focus();
  await slowDown(page);
  await page.keyboard.press('Enter');
  await fillCells(page, '[aria-label$=", Bose, Simon"]', ['20', '4', '150.25'], 'Tab');
});

test('departments that are typed line by line are added, and rename no other', async ({ page }) => {
  test.slow();
  await signIn(page, 'clara.client');
  await page.goto('/client/setup/departments');
  const add = page.getByRole('button', { name: 'Add Code' });
  await expect(add).toBeEnabled();
  const read = async () => {
    const rows = await page.locator('app-code-table tbody tr').allInnerTexts();
    return rows.map((row) => row.split('\t').slice(0, 2).join(' ').trim());
  };
  const before = await read();
  const added =
    '201 Back Office, 202 Front Desk, 203 Yard, 204 Night Shift, 205 Dock, 206 Repairs, 207 Cleaning, 208 Gate';
  const lines = added.split(', ');
  let sent = 0;
  page.on('request', (request) => {
    if (request.url().endsWith(endpoints.clientSetupSetDepartments)) sent++;
  });
  await slowDown(page);
  await add.focus();
  const keys = lines.map((line) => ['Enter', line.slice(0, 3), 'Tab', line.slice(4), 'Enter']);
  const lookWhere = async () => {
    // It may have opened behind the first digit.
    const form = page.getByRole('dialog');
    if (await form.isVisible()) await form.getByRole('button', { name: 'Cancel' }).click();
    await expect(add).toBeFocused();
  };
  await typeFromPaper(page, keys, lookWhere, async () => {
    // The list is read again after each.
    expect(await read()).toHaveLength(before.length + sent);
    return sent;
  });
  expect(await read()).toEqual([...before, ...lines]);
});
