/*
 * Two browser tests walk through the portal at phone size and read from the simulated phone what
 * the page has handed over: the stored login, the opened documents and whether the app was
 * minimized. Steps build on each other, so their order matters. The first test reloads the portal
 * to meet its sign-in screen anew while the phone keeps the login; the second opens two documents
 * and then goes back step by step.
 */
import { expect, samplePassword, signIn, typeCredentials } from './fixtures.ts';
import { portal, test } from './phone-shell.ts';

test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });

test('a fingerprint opens the portal until the password changes, and is then set up again', async ({
  page,
  phone,
}) => {
  const dashboard = page.getByRole('heading', { name: 'Dashboard', level: 1 });
  const touch = page.getByRole('button', { name: 'Sign in with your fingerprint' });
  const menu = async (entry: string) => {
    await page.getByRole('button', { name: 'Menu' }).tap();
    await page.getByRole('button', { name: entry }).tap();
  };
  const setUp = async () => {
    await page.getByLabel('Agree to the Terms and Conditions.').check();
    await page.getByRole('button', { name: 'CONFIRM' }).tap();
    await page.getByRole('button', { name: 'OK' }).tap();
    await expect(dashboard).toBeVisible();
  };

  await signIn(page, 'emma.employee', { at: portal });
  await menu('Preferences');
  await page.getByRole('switch').check();
  await page.getByRole('button', { name: 'Submit' }).tap();
  await expect(page.getByRole('dialog')).toBeHidden();
  await page.goto(portal);
  await typeCredentials(page, 'emma.employee');
  await setUp();
  await page.goto(portal);
  await touch.tap();
  await expect(dashboard).toBeVisible();

  const password = 'Changed!2026';
  await menu('Change Password');
  const change = page.getByRole('dialog', { name: 'Change Password' });
  // Exact labels are needed because "New Password" is also part of "Confirm New Password". The
  // keyboard types into whatever has the focus, so the tap has to come first.
  for (const [label, text] of [
    ['Current Password', samplePassword],
    ['New Password', password],
    ['Confirm New Password', password],
  ]) {
    await change.getByLabel(label, { exact: true }).tap();
    await page.keyboard.type(text);
  }
  await change.getByRole('button', { name: 'Save New Password' }).tap();
  await expect(change).toContainText('Your password has been changed.');

  await page.goto(portal);
  await touch.tap();
  await expect(page.getByRole('status').first()).toContainText('incorrect');
  // After the refused sign-in the portal must also have deleted the outdated login, or the next
  // fingerprint would fail again.
  expect(phone.credentials).toBeNull();
  await typeCredentials(page, 'emma.employee', password);
  await setUp();
  await page.goto(portal);
  await touch.tap();
  await expect(dashboard).toBeVisible();
});

test('a pay stub and a benefit statement open as documents, and "back" leads out of them', async ({
  page,
  phone,
}) => {
  const dialog = page.getByRole('dialog');
  // The count runs over the whole test, so the second document is awaited as 2. Polling is needed
  // because the file reaches the phone some time after the tap.
  const isOpened = async (count: number) => {
    await expect.poll(() => phone.opened.length).toBe(count);
    // Latin-1 turns every byte into one character, so binary content can be searched as text, from
    // the PDF header to its end mark.
    expect(phone.opened.at(-1)!.toString('latin1')).toMatch(/^%PDF-[^]*%%EOF\s*$/);
  };
  await signIn(page, 'emma.employee', { at: portal });
  const recent = page.getByRole('region', { name: 'Recent Pay Stubs' });
  await recent
    .getByRole('button', { name: /^View / })
    .first()
    .tap();
  await dialog.getByRole('button', { name: 'View Pay Statement' }).tap();
  await isOpened(1);
  await phone.back();
  await expect(dialog).toBeHidden();

  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.getByRole('link', { name: 'Documents' }).tap();
  await page.getByRole('button', { name: 'My Company' }).tap();
  await page.getByRole('link', { name: 'Personal' }).tap();
  await page.getByRole('treeitem', { name: 'BENEFITS' }).first().tap();
  await page.getByRole('treeitem', { name: 'Benefit Confirmation' }).first().tap();
  await dialog.getByRole('button', { name: 'Print' }).tap();
  await isOpened(2);
  await phone.back();
  await expect(dialog).toBeHidden();

  await phone.back();
  await expect(page.getByRole('heading', { name: 'My Company Documents' })).toBeVisible();
  await phone.back();
  await expect(recent).toBeVisible();
  // Checked before the last press, to show that the earlier ones moved within the portal and
  // didn't leave it.
  expect(phone.isMinimized).toBe(false);
  await phone.back();
  await expect.poll(() => phone.isMinimized).toBe(true);
});
