import { downloadCsv, expect, provoke, signIn, startOnPhone, test } from './fixtures.ts';
import { download } from './moves.ts';

test('notifications are read and deleted, and the badge says what is left', async ({ page }) => {
  await signIn(page, 'clara.client');
  // The pattern allows for a count in front of the word, so this one locator finds the button as
  // "2 Notifications", as "1 Notifications" and with no number.
  const bell = page.getByRole('button', { name: /^\d* ?Notifications$/ });
  await expect(bell).toHaveText(/^2/);

  await bell.click();
  await page.getByRole('button', { name: 'Bank holidays', exact: true }).click();
  const detail = page.getByRole('dialog', { name: 'Notification Detail' });
  await expect(detail).toContainText('payments arrive the day before');
  await detail.getByRole('button', { name: 'Close' }).first().click();
  await expect(bell).toHaveText(/^1/);

  await page.getByRole('button', { name: 'See All Notifications' }).click();
  const dialog = page.getByRole('dialog', { name: 'Notifications', exact: true });
  const remove = dialog.getByRole('button', { name: 'Delete' });
  // Nothing is selected yet, so this click must bring a notice instead of a question. Escape may
  // close only that notice, as the steps below go on in the same dialog.
  await remove.click();
  const notice = page.getByText('Please select the notifications to be deleted.');
  await expect(notice).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(notice).toBeHidden();

  // The search makes the profile notification row 1, as the labels count the rows shown. Clearing
  // it brings the others back, and the selection has to outlast that for Delete to hit the right
  // one.
  await dialog.getByRole('searchbox').fill('profile');
  await dialog.getByLabel('Select row 1').check();
  await dialog.getByRole('searchbox').clear();
  // Only a request whose body holds "DELETE" in quotes is aborted. One without a body gives
  // undefined here and falls back to the usual handling, so the rest of the page keeps working.
  await page.route('**/*', (route) =>
    route.request().postData()?.includes('"DELETE"') ? route.abort() : route.fallback(),
  );
  await remove.click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(dialog.getByRole('alert')).toContainText('The notifications were not deleted.');
  await expect(dialog.getByRole('button', { name: 'Your profile' })).toBeVisible();

  // The handler has to go before the second attempt. No row is ticked again, so the selection must
  // have survived the failure as well.
  await page.unrouteAll();
  await remove.click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(dialog.getByRole('button', { name: 'Your profile' })).toBeHidden();
  await expect(dialog).toContainText('(2 items)');
  await expect(dialog.getByRole('alert')).toBeHidden();

  await dialog.getByRole('button', { name: 'Download' }).click();
  const file = await download(dialog.getByRole('button', { name: 'Download CSV' }));
  expect(file.name).toMatch(/^Notifications_export_\d+\.csv$/);

  await page.keyboard.press('Escape');
  await expect(dialog).toBeHidden();
  // No digit may stand before the word. Since the badge showed 1, the test has opened no
  // notification and deleted just the profile one, which was therefore the unread one.
  await expect(bell).toHaveText(/^\s*Notifications/);
});

test('a list of notifications names no employee whose page is open', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.getByRole('link', { name: 'Employees', exact: true }).click();
  await page.getByPlaceholder('Employee Name').fill('Bose, Simon');
  await page.getByRole('button', { name: 'Bose, Simon' }).click();
  await expect(page.getByRole('heading', { name: 'Bose, Simon', level: 1 })).toBeVisible();
  await page.getByRole('button', { name: /^\d* ?Notifications$/ }).click();
  await page.getByRole('button', { name: 'See All Notifications' }).click();
  const list = await downloadCsv(page);
  // This shows that the export has content; without it, the check for the absent name would pass
  // on an empty file too.
  expect(list).toContain('Bank holidays');
  expect(list).not.toContain('Simon');
});

test('alerts that failed to load are asked for again', async ({ page }) => {
  await signIn(page, 'emma.employee');
  const warning = page.getByText('Check your address for the next tax forms');
  await expect(warning).toBeVisible();
  // Provoked only after the warning has shown, so that the first load can't use the failure up and
  // it meets the request behind the Alerts button.
  await provoke(page, 'clientDashboardAlerts', 'failure');
  await page.getByRole('button', { name: 'Alerts', exact: true }).click();
  const alerts = page.getByRole('region', { name: 'Alerts' });
  await alerts.getByRole('button', { name: 'Try again' }).click();
  await expect(alerts.getByRole('article')).toHaveCount(1);
});

test('the chosen language shows at once and holds', async ({ page }) => {
  await signIn(page, 'emma.employee');
  await page.getByRole('button', { name: 'Employee, Emma' }).click();
  await page.getByRole('button', { name: 'Preferences' }).click();
  await page.getByLabel('Preferred Language').selectOption('Español');
  // Listening starts before the click, and without await, because the request could otherwise be
  // gone before anyone waits for it.
  const saved = page.waitForRequest('**/UpdUserLanguagePreference');
  await page.getByRole('button', { name: 'Submit' }).click();
  expect((await saved).postDataJSON().JSONIN.preferredLanguage).toBe('SPA');
  // The title is Spanish before any reload; the reload below then shows that the choice was
  // stored.
  await expect(page.getByRole('dialog', { name: 'Preferencias' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('link', { name: 'Inicio' })).toBeVisible();
});

test('the phone forgets the credentials once sign-in by finger is switched off', async ({
  page,
}) => {
  const credentials = { username: 'emma.employee', password: 'Portal!2026' };
  await startOnPhone(page, { credentials, failing: ['NativeBiometric.deleteCredentials'] });
  await page.setViewportSize({ width: 360, height: 740 });
  await signIn(page, 'emma.employee');
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Preferences' }).click();
  await page.getByRole('switch').uncheck();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('alert')).toContainText('could not save');

  await page.evaluate(() => (phoneStandIn.failing = []));
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('FINGER ID disabled successfully')).toBeVisible();
  expect(await page.evaluate(() => phoneStandIn.credentials)).toBeNull();
});
