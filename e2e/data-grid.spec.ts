import { expect, test } from './fixtures.ts';

test('thousands of open editors are reached, filled and totalled by keyboard', async ({ page }) => {
  await page.goto('/development/data-grid-editing');
  const grid = page.getByRole('table', { name: 'Hours' });
  const row = (name: string) =>
    grid.getByRole('row').filter({ has: page.getByText(name, { exact: true }) });
  const focused = page.locator('input:focus');
  await expect(row('Employee 5')).toBeVisible();
  expect(await grid.getByRole('row').count(), 'only rows in view are drawn').toBeLessThan(40);

  await row('Employee 5').getByLabel('Pay code 1', { exact: true }).click();
  await page.keyboard.type('1,250.5x');
  await page.keyboard.press('Enter');
  await expect(row('Employee 5').getByLabel('Pay code 1', { exact: true })).toHaveValue('1,250.5');
  await expect(grid.getByRole('cell', { name: '19,373.00' })).toBeVisible();

  // From the first editor of employee 6 over all 60, and over employee 7, whose cells are locked.
  for (let tab = 0; tab < 60; tab++) await page.keyboard.press('Tab');
  await expect(focused).toHaveAccessibleName('Pay code 1');
  await expect(focused).toBeInViewport({ ratio: 1 });
  await expect(row('Employee 8').locator(focused)).toBeVisible();
});

test('what is being typed stays while the user scrolls away', async ({ page }) => {
  await page.goto('/development/data-grid-editing');
  const cell = page.locator('[data-index="0"]').getByLabel('Pay code 2', { exact: true });
  await cell.click();
  await page.keyboard.type('37');
  await page.mouse.wheel(3000, 60_000);
  await expect(page.getByText('Employee 1500', { exact: true })).toBeVisible();
  await page.keyboard.type('.5');
  await page.keyboard.press('Enter');
  await expect(cell).toHaveValue('37.5');
});
