/*
 * Covers the employee's start page and what is reached from it: the paperless prompt, handbooks,
 * discounts, the time vendor and the order of the cards. Some tests log out and sign in again to
 * tell what lasts for one session from what is kept beyond it. A refusal or failure is provoked
 * before the step that meets it, and repeating the step has to succeed. Waits for a pop-up or a
 * request begin before the click that causes it, or the event could be missed.
 */
import type { Page } from '@playwright/test';
import { expect, nextDocument, provoke, signIn, test } from './fixtures.ts';
import { closeDialog, logOut, pageWidth } from './moves.ts';

const cards = (page: Page) => page.locator('app-dashboard-card h2');

test.describe('on a phone', () => {
  test.use({ viewport: { width: 360, height: 740 }, hasTouch: true });

  test('an employee is asked once to do without the W-2 on paper', async ({ page }) => {
    await signIn(page, 'paul.paper');
    const prompt = page.getByRole('dialog', { name: 'Want to go paperless with your W-2s?' });
    await prompt.getByRole('button', { name: 'Maybe later' }).click();
    await page.reload();
    // A card on show proves that the dashboard has loaded; before that the prompt would be absent
    // anyway.
    await expect(cards(page).first()).toBeVisible();
    await expect(prompt).toBeHidden();

    await page.getByRole('button', { name: 'Menu' }).click();
    await logOut(page);
    // Putting it off holds for the session only, so the prompt is back after a new sign-in.
    await signIn(page, 'paul.paper');
    await prompt.getByRole('checkbox').check();
    await expect(prompt.getByRole('button', { name: 'No Thanks' })).toBeDisabled();
    await provoke(page, 'empCompUpdW2Paperless', 'refusal');
    await prompt.getByRole('button', { name: 'Confirm' }).click();
    await expect(prompt.getByRole('alert')).toBeVisible();
    await prompt.getByRole('button', { name: 'Confirm' }).click();
    await expect(prompt).toBeHidden();
    await page.goto('/employee/compensation/tax-statements');
    await expect(page.getByRole('checkbox', { name: /paperless/ })).toBeChecked();
  });

  test('an employee finds a handbook and a discount', async ({ page }) => {
    await signIn(page, 'emma.employee');
    await page.goto('/employee/resources');
    const handbooks = page.getByRole('region', { name: 'Handbooks & Documents' });
    await handbooks.getByRole('button', { name: 'See All' }).click();
    const states = page.getByRole('dialog').getByRole('table').first().locator('tbody tr');
    // With a list, toContainText wants exactly three rows in this order.
    await expect(states).toContainText(['AZ', 'AZ', 'CA']);
    const handbook = nextDocument(page);
    await page
      .getByRole('dialog')
      .getByRole('link', { name: 'California Employee Handbook' })
      .click();
    expect(await handbook).toContain('/CaliforniaEmployeeHandbook.pdf');

    await provoke(page, 'GetPartneredProducts', 'failure');
    await page.goto('/employee/perks-discounts');
    // Five discounts stay on show although the partnered products failed; the retry adds the
    // sixth.
    await expect(page.getByRole('article')).toHaveCount(5);
    await expect(page.getByText('There are no discounts')).toBeHidden();
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(page.getByRole('article')).toHaveCount(6);
    await page.getByRole('button', { name: 'Filter By' }).click();
    await page.getByRole('button', { name: 'Travel and Entertainment' }).click();
    await expect(page.getByRole('article')).toHaveCount(1);
    await page.getByRole('button', { name: 'View Details' }).click();
    await expect(page.getByRole('dialog')).toContainText('SUNRISE15');
    expect(await pageWidth(page)).toBe(360);
  });
});

test('a time vendor turns an employee away, and another gets the session in a cookie', async ({
  page,
  context,
}) => {
  await signIn(page, 'vic.vendor');
  await page.getByRole('button', { name: 'Manage Time' }).click();
  const notice = page.getByRole('alertdialog', { name: 'Notice' });
  await expect(notice).toContainText(
    'Something went wrong. Please try again after some time. (E42)',
  );
  await closeDialog(notice);
  await logOut(page);

  await signIn(page, 'kit.cookie');
  // The context sees requests of every tab, so it does not matter which one calls the vendor.
  const vendor = context.waitForEvent('request', (request) => request.url().includes('ess3.aew'));
  await page.getByRole('button', { name: 'Manage Time' }).click();
  await vendor;
  const lent = async () => (await context.cookies()).some(({ name }) => name === 'SVSessionID');
  expect(await lent()).toBe(true);
  await page.getByRole('link', { name: 'Resources' }).click();
  // The cookie is lent for the visit to the vendor only. Its removal may take a moment after
  // leaving the page, so it is polled for.
  await expect.poll(lent).toBe(false);
});

test('an employee opens the time vendor, and finds the cards as they were arranged', async ({
  page,
}) => {
  await signIn(page, 'emma.employee');
  const vendor = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Manage Time' }).click();
  await (await vendor).waitForURL(/\/time-and-attendance/);

  // The filter keeps two headings in page order, and the list in toHaveText compares that order.
  // The test begins with Timekeeping first and leaves it second.
  const moved = cards(page).filter({ hasText: /^(Timekeeping|401)/ });
  await expect(moved).toHaveText(['Timekeeping', '401(k) and Benefits']);
  await page.getByRole('button', { name: 'Arrange dashboard' }).click();
  await page.getByRole('button', { name: 'Timekeeping', exact: true }).press('ArrowDown');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await closeDialog(page.getByRole('alertdialog'));
  await logOut(page);
  await signIn(page, 'emma.employee');
  await expect(moved).toHaveText(['401(k) and Benefits', 'Timekeeping']);
});
