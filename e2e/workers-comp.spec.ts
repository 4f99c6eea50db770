/*
 * Two browser tests of a client's side pages: the list of workers' compensation claims, and the
 * discounts reached from Human Resources. The first goes from a failed read to a sorted list and a
 * claim's details; the second visits three offers in turn and filters the last. Their locators
 * look anew at each use, so one name serves before and after a sort or a change of page.
 */
import { expect, provoke, signIn, test } from './fixtures.ts';
import { closeDialog } from './moves.ts';

test('a claim is found by sorting, with its details', async ({ page }) => {
  await signIn(page, 'lara.large');
  await provoke(page, 'getWCCompClaimsList', 'failure');
  await page.getByRole('link', { name: "Workers' Comp" }).click();
  await expect(page.getByRole('alert')).toBeVisible();
  // A failed read must not look like an empty list, which would tell the client that there are no
  // claims.
  await expect(page.getByText('No open workers')).toBeHidden();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('button', { name: 'View Claim' }).first()).toBeVisible();

  await page.getByRole('tab', { name: 'All Claims' }).click();
  await expect(page).toHaveURL(/reqSource=AC/);
  // The chosen tab is in the address, so the reload must come back to it.
  await page.reload();
  const claims = page.getByRole('region', { name: 'All Claims' });
  await expect(claims).toContainText(/Page 1 of 2 \(\d+ items\)/);
  // Row 0 holds the headings. `latest` is whatever stands first at the time, so the same claim may
  // be missing before the sort and expected after it.
  const latest = claims.getByRole('row').nth(1);
  await expect(latest).not.toContainText('WC-1006-001');
  await claims.getByRole('button', { name: 'Sort By' }).click();
  await claims.getByRole('button', { name: 'Injury Date' }).click();
  await expect(latest).toContainText('WC-1006-001');
  await latest.getByRole('button', { name: 'Details' }).click();
  const details = page.getByRole('dialog', { name: 'Claim Details' });
  await expect(details).toContainText('WC-1006-001');
  await expect(details).toContainText(/Fruit Picker|Sorter/);
  await closeDialog(details);

  // The wait starts before the click, or a popup that opens quickly would be missed.
  const checklist = page.waitForEvent('popup');
  await page.getByRole('link', { name: 'Safe Lifting' }).click();
  await checklist;
});

test('Hollark leads to the discounts, and those of employees are filtered', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.getByRole('link', { name: 'Human Resources' }).click();
  await page.getByRole('link', { name: 'Details' }).first().click();
  await expect(page.getByRole('tab', { name: 'HR', selected: true })).toBeVisible();
  await page.getByRole('tab', { name: 'Payroll' }).click();
  await expect(page.getByRole('region', { name: 'Time Clocks' })).toBeVisible();

  const discounts = page.getByRole('article').getByRole('heading');
  for (const [offer, titles] of [
    ['Vendor Products', ['Identity Guard']],
    ['Client Discounts', ['Recognition Programs']],
  ] as const) {
    await page.getByRole('region', { name: offer }).getByRole('link').click();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText(offer);
    // A list of titles asks for exactly these headings in this order, so an extra offer fails too.
    await expect(discounts).toHaveText(titles);
    await expect(page.getByRole('button', { name: 'Filter By' })).toBeHidden();
    await page.goBack();
  }
  await page.getByRole('region', { name: 'Employee Discounts' }).getByRole('link').click();
  await expect(discounts).toHaveCount(5);
  const pharmacy = page.getByRole('article').filter({ hasText: 'Pharmacy Discount Card' });
  await pharmacy.getByRole('button', { name: 'View Details' }).click();
  await page.getByRole('button', { name: 'Print the card' }).click();
  const card = page.getByRole('dialog').getByRole('link', { name: 'Print your card' });
  await expect(card).toHaveAttribute('href', /pharmacydiscountcard/);
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Filter By' }).click();
  await page.getByRole('button', { name: 'Pet Programs' }).click();
  await expect(discounts).toHaveText(['Happy Tails']);
});
