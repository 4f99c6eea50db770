/*
 * Works grids of several kinds by keyboard, mouse and window size, and checks where the focus
 * goes, which values stay and which rows are drawn. The development pages are opened without
 * signing in, while the grids of projects and employees are reached as a client. Rows out of view
 * may be missing from the page, so tests wait for a known row before they count and look elements
 * up anew after scrolling. Within a test the steps build on each other, as the focus left by one
 * key is where the next begins.
 */
import { expect, signIn, test } from './fixtures.ts';

test('thousands of open editors are reached, filled and totalled by keyboard', async ({ page }) => {
  await page.goto('/development/data-grid-editing');
  const grid = page.getByRole('table', { name: 'Hours' });
  // A locator is resolved at each use, so this one follows the focus as it moves.
  const focused = page.locator('input:focus');
  await expect(grid.getByRole('rowheader', { name: 'Employee 5', exact: true })).toBeVisible();
  expect(await grid.getByRole('row').count(), 'only rows in view are drawn').toBeLessThan(40);

  // Without exact, the name would also match longer ones such as Employee 50.
  const cell = grid.getByLabel('Pay code 1, Employee 5', { exact: true });
  await cell.click();
  await page.keyboard.type('1,250.5');
  await page.keyboard.press('Enter');
  await expect(cell).toHaveValue('1,250.5');
  await cell.click();
  // What is typed after the click replaces the old amount: the notice quotes "8:30" alone, not
  // joined to 1,250.5.
  await page.keyboard.type('8:30');
  await page.keyboard.press('Tab');
  await expect(page.getByRole('alertdialog')).toContainText('"8:30" is not a number');
  await page.keyboard.press('Escape');
  await expect(cell).toHaveValue('1,250.5');
  await expect(cell).toBeFocused();
  // Enter leaves the restored amount for the cell below, in the row of employee 6, where the Tabs
  // start.
  await page.keyboard.press('Enter');
  await expect(grid.getByRole('cell', { name: '19,373.00' })).toBeVisible();

  // From the first editor of employee 6 over all 60 to employee 7, whose cells are locked.
  for (let tab = 0; tab < 60; tab++) await page.keyboard.press('Tab');
  await expect(focused).toHaveAccessibleName('Pay code 1, Employee 7');
  // A ratio of 1 asks for the whole editor in view, so the grid must have scrolled along with the
  // focus.
  await expect(focused).toBeInViewport({ ratio: 1 });
});

test('what is being typed stays while the user scrolls away', async ({ page }) => {
  await page.goto('/development/data-grid-editing');
  const cell = page.getByLabel('Pay code 2, Employee 1', { exact: true });
  await cell.click();
  await page.keyboard.type('37');
  // The row being edited goes far out of view here. Its editor must survive that, as ".5" is typed
  // without another click and has to join "37" to make 37.5.
  await page.mouse.wheel(3000, 60_000);
  await expect(page.getByText('Employee 1500', { exact: true })).toBeVisible();
  await page.keyboard.type('.5');
  await page.keyboard.press('Enter');
  await expect(cell).toHaveValue('37.5');
});

test('dates, lists, masks and buttons are reached and edited by the keys of numbers', async ({
  page,
}) => {
  await page.goto('/development/data-grid-cells');
  const grid = page.getByRole('table', { name: 'Assignments' });
  const firstRow = page.getByLabel('First row');
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
  };
  await grid.getByLabel('Hours').first().click();
  await page.keyboard.type('7.5');
  await press('Tab');
  await page.keyboard.type('01/15/2027');
  // One more stop lies between the date and the list, hence two Tabs; Enter then opens the list.
  await press('Tab', 'Tab', 'Enter');
  await expect(page.getByRole('option', { name: 'Office' })).toBeVisible();
  await press('ArrowDown', 'Enter', 'Tab');
  // Bare digits go in, and the mask adds the hyphen that is expected below as 555-0123.
  await page.keyboard.type('5550123');
  await press('Tab');
  await expect(grid.getByRole('button', { name: 'Remove' }).first()).toBeFocused();
  for (const part of ['"hours": 7.5', '"year": 2027', '"Office"', '"555-0123"']) {
    await expect(firstRow).toContainText(part);
  }

  // From the first Remove the arrow goes to the one in the row below, and Enter presses it.
  await press('ArrowDown', 'Enter');
  await expect(grid.getByText('Fischer, Hugo')).toBeHidden();
  await grid.getByRole('button', { name: 'Remove' }).last().focus();
  // Left leads from the last Remove to the phone of its row, up to the phone before it. That is
  // the third, as nth counts from zero.
  await press('ArrowLeft', 'ArrowUp');
  await expect(grid.getByLabel('Phone').nth(2)).toBeFocused();
});

test('Tab goes on behind the last editor of a page', async ({ page }) => {
  await page.goto('/development/data-grid-groups');
  await page.getByLabel('Department for YARD').click();
  // The click has opened the list of departments; Escape closes it, so that Tab starts from the
  // bare editor.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Tab');
  await expect(page.getByLabel('Rows on a page')).toBeFocused();
});

test('a ring shows which button of a pager the keyboard has reached', async ({ page }) => {
  await page.goto('/development/data-grid');
  await page.getByLabel('Rows on a page').last().focus();
  await page.keyboard.press('Tab');
  const next = page.getByRole('button', { name: 'Next page' }).last();
  await expect(next).toBeFocused();
  await expect(next).toHaveCSS('box-shadow', /4px/);
});

test('the search looks into the lines of groups, and a choice stays with its group', async ({
  page,
}) => {
  await page.goto('/development/data-grid-groups');
  const rows = page.getByRole('table', { name: 'Exceptions' }).locator('tbody tr');
  await page.getByLabel('Department for ROAD').click();
  await page.getByRole('option', { name: 'Sales' }).click();

  await page.getByLabel('Search').fill('Hayes, Ben');
  await expect(rows.filter({ hasText: 'Hayes, Ben' }).first()).toBeVisible();
  await expect(rows.filter({ hasText: 'Arnold' })).toHaveCount(0);
  // The search matches the group by its own name, whatever the case, and leaves its single row,
  // still closed.
  await page.getByLabel('Search').fill('road');
  await expect(rows).toHaveCount(1);
  await page.getByRole('button', { name: 'Details of row 1' }).click();
  await expect(rows, 'a page full, the group among them').toHaveCount(10);
  // The choice was made before two searches redrew the rows, so it must be kept with the group and
  // not with a row's position.
  await expect(page.getByLabel('Department for ROAD')).toHaveValue('Sales');
  await page.getByRole('button', { name: 'Next page' }).click();
  await expect(rows.first(), 'the next page names the group again').toContainText('ROAD');
});

test('what acts on a row is in sight in every window, and the rows fit a phone held sideways', async ({
  page,
}) => {
  await signIn(page, 'clara.client', { at: '/client/setup/projects' });
  const projects = page.getByRole('table', { name: 'Projects' });
  const edit = page.getByRole('row', { name: 'Expansion' }).getByRole('button', { name: 'Edit' });
  // The width of the table that its frame cuts off: 900 pixels of content in a frame of 700 give
  // 200, and 0 means that the table is whole.
  const hidden = () =>
    projects.evaluate(({ parentElement: view }) => view!.scrollWidth - view!.clientWidth);
  // Narrower isn't simply worse: the table is cut at 1024 and 800 but whole at 740 and 620. The
  // widths go down and up again, so the layout must also recover from a smaller window.
  for (const [width, isWhole] of [
    [1024, false],
    [740, true],
    [620, true],
    [800, false],
    [1280, true],
  ] as const) {
    await page.setViewportSize({ width, height: 700 });
    // This check doesn't scroll, so the button must be in sight even where the table is cut.
    await expect(edit, `${width} pixels`).toBeInViewport({ ratio: 1 });
    await expect.poll(async () => (await hidden()) === 0, `${width} pixels`).toBe(isWhole);
  }
});

test('paper takes all rows of a page and the whole of a dialog', async ({ page }) => {
  await signIn(page, 'clara.client', { at: '/client/employees/employeeSearch' });
  const employees = page.getByRole('table', { name: 'Employees' });
  await expect(employees.getByRole('rowheader').first()).toBeVisible();
  // Emulating print media changes the styles but sends no print events, so those are dispatched by
  // hand for the grid to draw its remaining rows.
  const print = (event: string) =>
    page.evaluate((type) => void dispatchEvent(new Event(type)), event);
  await page.emulateMedia({ media: 'print' });
  await print('beforeprint');
  await expect(employees.getByRole('rowheader')).toHaveCount(50);
  const cut = (selector: string) =>
    page.locator(selector).evaluate((part) => part.scrollHeight - part.clientHeight);
  expect(await cut('[data-grid]')).toBe(0);
  await page.emulateMedia({ media: null });
  await print('afterprint');
  expect(await employees.getByRole('rowheader').count()).toBeLessThan(50);

  await employees.getByRole('rowheader').first().getByRole('button').click();
  await page.getByRole('link', { name: 'Pay Stubs' }).click();
  await page.getByRole('table', { name: 'Pay Stubs' }).getByRole('button').first().click();
  await expect(page.getByRole('dialog').getByText('YTD Taxes')).toBeAttached();
  // On the screen the dialog must be cut, or the 0 on paper below would prove nothing.
  expect(await cut('.modal-body')).toBeGreaterThan(0);
  await page.emulateMedia({ media: 'print' });
  expect(await cut('.modal-body')).toBe(0);
  await expect(page.locator('app-root')).toBeHidden();
});
