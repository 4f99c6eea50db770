import type { Page } from '@playwright/test';
import { answerNext, expect, holdUp, signIn, startOnPhone, test } from './fixtures.ts';
import { logOut } from './moves.ts';

/** A newer app, at the next start of the phone. */
async function publish(page: Page, alertType: string) {
  const alertMsgDetails = [{ alertTitle: 'A <b>new</b> app', alertMsg: 'It is here.', alertType }];
  await answerNext(page, 'employeeSOAPGetAppDetails', {
    __type: 'SVServices.AppDetailsRes',
    isEnabled: true,
    details: [{ version: '2.10.0' }],
    alertMsgDetails,
  });
}

for (const [alertType, buttons] of [
  ['M', []],
  ['H', ['Update']],
  ['S', ['Update', 'Not now']],
] as const) {
  test(`a system alert of kind ${alertType} offers ${buttons.join(' and ') || 'no way on'}`, async ({
    page,
  }) => {
    await startOnPhone(page, { platform: 'android', version: '2.9.5' });
    await publish(page, alertType);
    await page.goto('/');
    await expect(page.getByRole('heading', { name: 'A <b>new</b> app' })).toBeVisible();
    await expect(page.getByRole('button')).toHaveText([...buttons]);

    if (alertType === 'H') {
      await page.getByRole('button', { name: 'Update' }).click();
      await expect.poll(() => page.evaluate(() => phoneStandIn.left)).toBe(true);
    } else if (alertType === 'S') {
      await page.getByRole('button', { name: 'Not now' }).click();
      await expect(page.getByLabel('Username')).toBeVisible();
    }
  });
}

test('a phone keeps the credentials once the user agreed and was recognised', async ({ page }) => {
  await startOnPhone(page, { sensor: 2, recognised: false });
  await signIn(page, 'emma.employee');
  await expect(page).toHaveURL('/employee/dashboard');

  await page.goto('/');
  await page.getByLabel('Username').fill('emma.employee');
  await page.getByLabel('Password', { exact: true }).fill('Portal!2026');
  await page.getByRole('button', { name: 'Sign in with your face' }).click();
  await expect(page).toHaveURL('/mobile/biometric-settings');
  const confirm = page.getByRole('button', { name: 'CONFIRM' });
  await expect(confirm).toBeDisabled();
  await page.getByLabel('Agree to the Terms and Conditions.').check();
  await confirm.click();
  await expect.poll(() => page.evaluate(() => phoneStandIn.checks)).toBe(1);
  await page.evaluate(() => (phoneStandIn.recognised = true));
  await confirm.click();
  await expect(page.getByRole('alertdialog')).toContainText('FACE ID setup successful.');
  const kept = await page.evaluate(() => phoneStandIn.credentials);
  expect(kept).toEqual({ username: 'emma.employee', password: 'Portal!2026' });
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL('/employee/dashboard');

  await page.goto('/mobile/biometric-settings');
  await page.evaluate((credentials) => (phoneStandIn.credentials = credentials), kept);
  await page.getByPlaceholder('Password').fill('x');
  await expect(confirm).toBeEnabled();
  await page.getByPlaceholder('Password').fill('');
  await expect(confirm).toBeDisabled();
  await page.getByRole('button', { name: 'CANCEL' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL('/employee/dashboard');
  expect(await page.evaluate(() => phoneStandIn.credentials)).toBeNull();
});

test('"back" on Android closes what is open, leads back inside the session, then leaves the app', async ({
  page,
}) => {
  await startOnPhone(page, { platform: 'android' });
  await page.setViewportSize({ width: 390, height: 844 });
  const dashboard = page.getByRole('heading', { name: 'Dashboard', level: 1 });
  const back = () => page.evaluate(() => phoneStandIn.back());
  const hasLeft = () => page.evaluate(() => phoneStandIn.left);
  const profile = page.getByRole('link', { name: 'Profile' });
  const openProfile = async () => {
    await page.getByRole('button', { name: 'Menu' }).click();
    await profile.click();
    await expect(page.getByRole('heading', { name: 'Profile', level: 1 })).toBeVisible();
  };
  await signIn(page, 'emma.employee');
  await openProfile();
  await page.getByRole('button', { name: 'Menu' }).click();
  await logOut(page);
  await signIn(page, 'emma.employee');

  await page.getByRole('button', { name: 'Menu' }).click();
  await expect(profile).toBeVisible();
  await back();
  await expect(profile).toBeHidden();
  await page.getByRole('button', { name: 'View alert' }).click();
  await expect(page.getByRole('dialog')).toBeVisible();
  await back();
  await expect(page.getByRole('dialog')).toBeHidden();
  await openProfile();
  await back();
  await expect(dashboard).toBeVisible();
  expect(await hasLeft()).toBe(false);
  await back();
  await expect.poll(hasLeft).toBe(true);
  await expect(dashboard).toBeVisible();
});

test('a notice that comes late waits for the next page, and "Not now" leads back to it', async ({
  page,
}) => {
  await startOnPhone(page, { version: '2.9.5' });
  await publish(page, 'S');
  const goOn = await holdUp(page, 'employeeSOAPGetAppDetails');
  await signIn(page, 'emma.employee');
  await expect(page.getByRole('heading', { name: 'Dashboard', level: 1 })).toBeVisible();
  const answer = page.waitForResponse('**/EmployeeGetAppDetails');
  goOn();
  await answer;
  await page.getByRole('link', { name: 'All pay stubs' }).click();
  await page.getByRole('button', { name: 'Not now' }).click();
  await expect(page.getByRole('heading', { name: 'Compensation', level: 1 })).toBeVisible();
});
