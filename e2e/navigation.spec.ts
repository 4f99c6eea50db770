import { expect, signIn, test } from './fixtures.ts';
import { logOut, pageWidth } from './moves.ts';

test('the bar works by keyboard', async ({ page }) => {
  await signIn(page, 'clara.client');
  await expect(page.getByRole('img', { name: 'Bluebird Bakeries' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Dashboard' })).toHaveAttribute(
    'aria-current',
    'page',
  );

  const profile = page.getByRole('button', { name: 'Client, Clara' });
  const securityDetails = page.getByRole('button', { name: 'Security Details' });
  await profile.focus();
  await page.keyboard.press('Enter');
  await expect(securityDetails).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await expect(securityDetails).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(profile).toBeFocused();

  await page.keyboard.press('Enter');
  await expect(securityDetails).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Security Details' })).toContainText('Division');
  await page.keyboard.press('Escape');
  await expect(profile).toBeFocused();
});

test('tabs leave the menu as soon as they find room, as with another font', async ({ page }) => {
  await page.setViewportSize({ width: 1480, height: 800 });
  await signIn(page, 'clara.client');
  await page.goto('/client/setup/divisions');
  const tabs = page.locator('app-tab-bar');
  const more = tabs.getByRole('button', { name: 'More' });
  await expect(tabs.getByRole('link', { name: 'Documents' })).toBeVisible();
  const wide = await page.addStyleTag({ content: 'app-tab-bar li { letter-spacing: 1px }' });
  await expect(more).toBeVisible();
  await wide.evaluate((style) => (style as HTMLElement).remove());
  await expect(more).toBeHidden();
});

test('on a phone everything is in reach of the thumb', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await signIn(page, 'emma.employee');
  // No left rail has loaded the documents here.
  await page.getByRole('button', { name: 'Search' }).click();
  await expect(page.getByRole('link', { name: 'Form W-4' })).toBeVisible();
  await page.getByRole('button', { name: 'Menu' }).click();
  const menu = page.getByRole('group', { name: 'Search and account' });
  const entry = menu.getByRole('link', { name: 'Discounts' });
  const { y, height } = (await entry.boundingBox())!;
  expect(y).toBeGreaterThan(370);
  expect(height).toBeGreaterThanOrEqual(44);
  expect(await pageWidth(page)).toBe(360);

  const loggedOff = page.waitForRequest('**/NsShGenLogOffSession');
  await logOut(page);
  expect((await loggedOff).postDataJSON().JSONIN.source).toBe('navbar - logout');
});

test('a client in onboarding is held there', async ({ page }) => {
  await signIn(page, 'nora.newclient');
  await page.goto('/client/dashboard');
  await expect(page).toHaveURL('/onboarding/dashboard');
  await expect(page.getByRole('button', { name: 'Search' })).toBeHidden();
});
