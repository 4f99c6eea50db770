import type { Page } from '@playwright/test';
import { endpoints, type EndpointKey } from '../src/app/core/back-office/endpoints.ts';
import {
  expect,
  lastMessage,
  provoke,
  samplePassword as password,
  signIn,
  startOnPhone,
  test,
  typeCredentials,
} from './fixtures.ts';
import { closeDialog } from './moves.ts';

/** The line under the heading; the loader, when it shows, is a status too. */
function statusLine(page: Page) {
  return page.getByRole('status').first();
}

/** Accepts the agreement, and reads the news that may follow it. */
async function agree(page: Page) {
  await page.addLocatorHandler(page.getByRole('dialog', { name: 'News' }), (news) =>
    news.getByRole('button', { name: 'Continue' }).click(),
  );
  await page.getByRole('button', { name: 'I Agree' }).click();
}

test.describe('sign-in', () => {
  for (const [userName, address] of [
    ['clara.client', /\/client\/dashboard$/],
    ['nora.newclient', /\/onboarding/],
    ['emma.employee', /\/employee\/dashboard$/],
  ] as const) {
    test(`leads ${userName} to ${address}`, async ({ page }) => {
      await page.goto('/');
      await typeCredentials(page, userName);
      await agree(page);
      await expect(page).toHaveURL(address);
    });
  }

  test('tells what is wrong and lets the user try again', async ({ page }) => {
    await page.goto('/');
    await typeCredentials(page, 'emma.employee', 'wrong');
    await expect(statusLine(page)).toContainText(/password/i);
    await provoke(page, 'svUserLoginService', 'failure');
    await typeCredentials(page, 'emma.employee');
    await expect(statusLine(page)).toHaveText(/try again later.*Internal Server Error/);
    await typeCredentials(page, 'emma.employee');
    await agree(page);
    await expect(page).toHaveURL('/employee/dashboard');
  });

  test('keeps its fields free of the cookie notice, also with larger text', async ({ page }) => {
    await page.setViewportSize({ width: 390, height: 844 });
    await page.goto('/');
    const notice = page.getByRole('complementary');
    await expect(notice).toBeInViewport();
    await page.evaluate(() => (document.documentElement.style.fontSize = '150%'));
    await expect(notice).not.toBeInViewport();
    await expect(page.getByRole('button', { name: 'Sign in', exact: true })).toBeInViewport();
  });

  test('goes on after a release that came while the page stood open', async ({ page }) => {
    await page.goto('/');
    await page.waitForLoadState('networkidle');
    await page.route(/chunk-/, (route) => route.fulfill({ status: 404 }));
    const renewed = page.waitForEvent('framenavigated');
    await typeCredentials(page, 'emma.employee');
    await renewed;
    await page.unroute(/chunk-/);
    await page.reload();
    await expect(page.getByRole('alert')).toContainText('loaded again');
    await typeCredentials(page, 'emma.employee');
    await agree(page);
    await expect(page).toHaveURL('/employee/dashboard');
  });

  test('asks an employee of several clients which one to enter', async ({ page }) => {
    await page.goto('/');
    await typeCredentials(page, 'sergio.several');
    await closeDialog(page);
    await expect(statusLine(page)).toHaveText('Please sign in');
    await expect(page.getByLabel('Password', { exact: true })).toHaveValue('');

    await typeCredentials(page, 'sergio.several');
    const repeated = page.waitForRequest((request) => !!request.postDataJSON()?.clientId);
    await page.getByRole('cell', { name: '1002' }).click();
    expect((await repeated).postDataJSON()).toMatchObject({ clientId: '1002', password });
    await agree(page);
    await expect(page).toHaveURL('/employee/dashboard');
  });

  test('has a page for staff, which takes nobody else', async ({ page }) => {
    await page.goto('/login?loginType=i');
    await expect(page.getByText('Internal staff')).toBeVisible();
    await expect(page).toHaveURL('/');
    await typeCredentials(page, 'clara.client');
    await expect(statusLine(page)).toHaveText(
      'You are not an Internal Employee, Please login again.',
    );
    await typeCredentials(page, 'stan.staff');
    await expect(page).toHaveURL('/Iemployee');

    await page.goto('/nowhere');
    await page.getByRole('button', { name: 'Telvaro Logo' }).click();
    await expect(page).toHaveURL('/Iemployee');

    // The session that is still open ends; the page stays theirs.
    await page.goto('/login?loginType=i');
    await typeCredentials(page, 'stan.staff');
    await expect(page).toHaveURL('/Iemployee');
  });

  test('speaks Spanish when asked to', async ({ page }) => {
    await page.goto('/');
    const language = page.getByLabel('Language');
    await page.context().setOffline(true);
    await language.selectOption('Español');
    // Chosen once more, it would change nothing.
    await expect(language).toHaveValue('en');
    await page.context().setOffline(false);
    await language.selectOption('Español');
    await expect(page.getByRole('heading', { name: 'Inicie sesión en su cuenta' })).toBeVisible();
  });

  test('opens in a Spanish browser that misses the Spanish texts', async ({ browser, baseURL }) => {
    const context = await browser.newContext({ baseURL, locale: 'es-MX' });
    const page = await context.newPage();
    await page.route('**/chunk-*.js', async (route) => {
      const response = await route.fetch();
      const isSpanish = (await response.text()).includes('Inicie sesión en su cuenta');
      return isSpanish ? route.abort() : route.fulfill({ response });
    });
    await page.goto('/');
    await expect(page.getByRole('heading', { name: 'Sign in to your account' })).toBeVisible();
    await page.unrouteAll({ behavior: 'ignoreErrors' });
    await context.close();
  });
});

test.describe('before the portal opens', () => {
  test('a temporary password is changed, an expired one renewed', async ({ page }) => {
    await page.goto('/');
    await typeCredentials(page, 'tom.temporary');
    const change = page.getByRole('dialog', { name: 'Change Password' });
    await expect(change).toBeVisible();
    await change.getByLabel('Temporary Password').fill(password);
    for (const label of ['New Password', 'Confirm New Password']) {
      await change.getByLabel(label, { exact: true }).click();
      await change.getByLabel(label, { exact: true }).fill('Changed!2026');
    }
    await change.getByRole('button', { name: 'Save New Password' }).click();
    await expect(change).toContainText('has been changed');
    await page.keyboard.press('Escape');
    await expect(change).toBeHidden();
    await expect(page.getByRole('status')).toHaveText(/^Your password has been changed/);
    await expect(page.getByLabel('Password', { exact: true })).toBeFocused();
    await expect(page.getByLabel('Password', { exact: true })).toHaveValue('');
    await typeCredentials(page, 'tom.temporary', 'Changed!2026');
    await agree(page);
    await expect(page).toHaveURL('/employee/dashboard');

    await page.goto('/');
    await typeCredentials(page, 'xenia.expired');
    await expect(page.getByRole('dialog', { name: 'Forgot Password' })).toContainText('expired');
  });

  test('an e-mail address is validated', async ({ page }) => {
    await page.goto('/');
    await typeCredentials(page, 'vera.validate');
    const dialog = page.getByRole('dialog', { name: 'Confirm your email address' });
    await dialog.getByRole('button', { name: 'Send Passcode' }).click();
    await expect(dialog).toContainText('29 min');
    await expect(dialog.getByRole('button', { name: 'Resend Passcode' })).toBeHidden();
    await dialog.getByLabel('Enter One-Time Passcode').fill('wrong');
    await dialog.getByRole('button', { name: 'Submit' }).click();
    await expect(dialog.getByRole('alert')).toBeVisible();
    await expect(dialog.getByLabel('Enter One-Time Passcode')).toBeFocused();
    await dialog.getByLabel('Enter One-Time Passcode').fill((await lastMessage(page)).code);
    await dialog.getByRole('button', { name: 'Submit' }).click();
    await agree(page);
    await expect(page).toHaveURL('/client/dashboard');
  });

  test('a device is paired', async ({ page }) => {
    await page.goto('/');
    await typeCredentials(page, 'uma.unpaired');
    const dialog = page.getByRole('dialog', { name: 'Multi-Factor Authentication Registration' });
    await expect(dialog.getByLabel('Type')).toHaveValue('Mobile Number');
    await expect(dialog.getByRole('option')).toHaveText(['Email', 'Mobile Number']);
    const [number, confirm] = [
      dialog.getByLabel('Mobile Number'),
      dialog.getByRole('button', { name: 'Confirm' }),
    ];
    await number.pressSequentially('+52 55 1234 5678');
    await expect(dialog.getByRole('alert')).toHaveText('At most 10 digits');
    await expect(confirm).toBeDisabled();
    await number.clear();
    await number.pressSequentially('1 602 555 0143');
    const pairing = page.waitForRequest('**/mfaDeviceEmailPairing');
    await confirm.click();
    expect((await pairing).postDataJSON()).toEqual({
      userId: 'uma.unpaired',
      emailAddress: '',
      mobilePhone: '+16025550143',
    });
    await expect(dialog.getByRole('button', { name: 'Back' })).toBeVisible();
    await dialog.getByLabel('Enter One-Time Passcode').fill('wrong');
    await dialog.getByRole('button', { name: 'Submit' }).click();
    await expect(dialog.getByRole('alert')).toHaveText('Incorrect passcode. Please try again.');
    await dialog.getByLabel('Enter One-Time Passcode').fill((await lastMessage(page)).code);
    await dialog.getByRole('button', { name: 'Submit' }).click();
    await agree(page);
    await expect(page).toHaveURL('/client/dashboard');
  });

  test('a passcode that is wrong or expired is replaced by a new one', async ({ page }) => {
    await page.goto('/');
    await typeCredentials(page, 'pia.paired');
    const dialog = page.getByRole('dialog', { name: 'Multi-Factor Authentication' });
    const submit = async (passcode: string) => {
      await dialog.getByLabel('Enter One-Time Passcode').fill(passcode);
      await dialog.getByRole('button', { name: 'Submit' }).click();
    };
    await expect(dialog).toContainText('0142');
    await submit('wrong');
    await expect(dialog.getByRole('alert')).toHaveText('Incorrect passcode. Please try again.');
    await expect(dialog.getByLabel('Enter One-Time Passcode')).toBeHidden();
    await expect(dialog.getByRole('button', { name: 'Send New Code' })).toBeFocused();

    await dialog.getByRole('button', { name: 'Send New Code' }).click();
    await expect(dialog.getByLabel('Enter One-Time Passcode')).toBeVisible();
    const passcode = (await lastMessage(page)).code;
    await page.request.post('/development/clock', { data: { minutes: 6 } });
    await submit(passcode);
    await expect(dialog.getByRole('alert')).toContainText('has expired');

    await dialog.getByRole('button', { name: 'Send New Code' }).click();
    await expect(dialog.getByLabel('Enter One-Time Passcode')).toBeVisible();
    await submit((await lastMessage(page)).code);
    await agree(page);
    await expect(page).toHaveURL('/client/dashboard');
  });

  test('leaving the passcode ends the session', async ({ page }) => {
    await page.goto('/');
    await typeCredentials(page, 'pia.paired');
    await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
    await expect(page.getByLabel('Password', { exact: true })).toHaveValue('');
    await page.goto('/client/dashboard');
    await expect(page.getByLabel('Username')).toBeVisible();
  });
});

test.describe('without what phones and copying add', () => {
  test.use({ permissions: ['clipboard-read', 'clipboard-write'] });

  const passcode = 'Enter One-Time Passcode';
  for (const [field, gesture, text, sent, userName, lead] of [
    ['Username', 'typed', 'marcus ', { userId: 'marcus' }],
    ['Password', 'typed', ' my secret ', { password: ' my secret ' }],
    ['Password', 'pasted', ' my secret ', { password: 'my secret' }],
    [passcode, 'pasted', '123 456', { otp: '123456' }, 'pia.paired'],
    [passcode, 'pasted', '123-456', { otp: '123456' }, 'uma.unpaired', 'Confirm'],
    [
      passcode,
      'pasted',
      '123 456 ',
      { JSONIN: { pin: '123456' } },
      'vera.validate',
      'Send Passcode',
    ],
  ] as const) {
    test(`"${text}" ${gesture} as ${field} goes out as ${JSON.stringify(sent)}`, async ({
      page,
    }) => {
      await page.goto('/');
      if (userName) await typeCredentials(page, userName);
      if (lead === 'Confirm') await page.getByLabel('Mobile Number').fill('6025550143');
      if (lead) await page.getByRole('button', { name: lead }).click();
      const place = page.getByLabel(field, { exact: true });
      if (gesture === 'typed') {
        await place.pressSequentially(text);
      } else {
        await place.focus();
        await page.evaluate((text) => navigator.clipboard.writeText(text), text);
        await place.press('ControlOrMeta+V');
      }
      const request = page.waitForRequest((request) => request.method() === 'POST');
      await place.press('Enter');
      expect((await request).postDataJSON()).toMatchObject(sent);
    });
  }
});

test.describe('a link from outside', () => {
  test('enters the company that it belongs to', async ({ page }) => {
    await page.goto('/?dlnk=PAYROLLAPPROVALSUB-1002-4711');
    await expect(page).toHaveURL('/');
    const join = page.waitForRequest('**/portalToggle');
    await typeCredentials(page, 'mona.many');
    expect((await join).postDataJSON()).toMatchObject({
      userId: 'mona.many.1002',
      requestType: 'JOIN',
    });
  });

  test('waits for the sign-in when it names a page', async ({ page }) => {
    await page.goto('/client/dashboard?from=mail');
    await typeCredentials(page, 'clara.client');
    await agree(page);
    await expect(page).toHaveURL('/client/dashboard?from=mail');

    // The agreement is not asked for again, and the page is reached all the same.
    await page.goto('/');
    await expect(page.getByLabel('Username')).toBeVisible();
    await page.goto('/client/dashboard?from=chat');
    await typeCredentials(page, 'clara.client');
    await expect(page).toHaveURL('/client/dashboard?from=chat');
  });

  test('leads who may not see its page to the start page', async ({ page }) => {
    await page.goto('/client/setup/divisions');
    await typeCredentials(page, 'finn.few');
    await agree(page);
    await expect(page).toHaveURL('/client/dashboard');
  });
});

test('coming back from a partner site keeps the session, coming anew ends it', async ({ page }) => {
  await page.goto('/');
  await typeCredentials(page, 'emma.employee');
  await agree(page);
  await expect(page).toHaveURL('/employee/dashboard');
  await page.goto('/?redirectTo=cc-sso-ref');
  for (const address of ['/', '/login/', '/index.html']) {
    await expect(page).toHaveURL('/employee/dashboard');
    await page.goto(address);
    await expect(page.getByLabel('Username')).toBeVisible();
    await page.goto('/employee/dashboard');
    await typeCredentials(page, 'emma.employee');
  }
});

test.describe('in the phone app', () => {
  test('a client user goes on as an employee', async ({ page }) => {
    await startOnPhone(page);
    await page.goto('/');
    await typeCredentials(page, 'clara.client');
    await expect(statusLine(page)).toHaveText(
      'Please log in with your employee portal credentials',
    );
    await typeCredentials(page, 'paula.portals');
    await agree(page);
    await expect(page).toHaveURL('/employee/dashboard');
  });

  test('a client user keeps the password with the name that it was typed for', async ({ page }) => {
    const post = async (key: EndpointKey, data: object) =>
      (await page.request.post(`/${endpoints[key]}`, { data })).json();
    // The employee account has another one.
    const [userId, changed] = ['paula.works', 'Changed!2026'];
    const { telvaroresponse } = await post('svUserLoginService', { userId, password });
    const { sessionToken } = telvaroresponse.responseProfile;
    const change = { oldPassword: password, newPassword1: changed, newPassword2: changed };
    await post('changeESWPassword', { JSONIN: { sessionToken, ...change } });

    await startOnPhone(page, { sensor: 2 });
    await signIn(page, 'paula.portals');
    await expect(page).toHaveURL('/employee/dashboard');
    const face = page.getByRole('button', { name: 'Sign in with your face' });
    const kept = { username: 'paula.portals', password };
    for (const isLoadedAgain of [false, true]) {
      await page.goto('/');
      await page.getByLabel('Username').fill('paula.portals');
      await page.getByLabel('Password', { exact: true }).fill(password);
      await face.click();
      await page.getByLabel('Agree to the Terms and Conditions.').check();
      if (isLoadedAgain) {
        await page.reload();
        await page.getByPlaceholder('Password').fill(password);
      }
      await page.getByRole('button', { name: 'CONFIRM' }).click();
      await page.getByRole('button', { name: 'OK' }).click();
      await expect(page).toHaveURL('/employee/dashboard');
      expect(await page.evaluate(() => phoneStandIn.credentials)).toEqual(kept);
    }

    await page.goto('/');
    await page.evaluate((kept) => (phoneStandIn.credentials = kept), kept);
    await face.click();
    await expect(page).toHaveURL('/employee/dashboard');
  });

  test('the kept credentials open after the biometric check', async ({ page }) => {
    await startOnPhone(page, { sensor: 3 });
    await page.goto('/');
    const fingerprint = page.getByRole('button', { name: 'Sign in with your fingerprint' });
    await fingerprint.click();
    await expect(page.getByRole('alertdialog', { name: 'FINGER ID Setup' })).toBeVisible();
    await page.getByRole('button', { name: 'OK' }).click();

    await page.evaluate(() => (phoneStandIn.failing = ['NativeBiometric.isCredentialsSaved']));
    await fingerprint.click();
    await expect(statusLine(page)).toContainText('went wrong');
    await page.evaluate(() => (phoneStandIn.failing = []));

    const keep = (password: string) =>
      page.evaluate((kept) => (phoneStandIn.credentials = kept), {
        username: 'emma.employee',
        password,
      });
    await keep(password);
    await page.evaluate(() => (phoneStandIn.recognised = false));
    // The stand-in answers at once: a slow double-click would be two requests.
    await fingerprint.evaluate((button: HTMLElement) => [button.click(), button.click()]);
    await expect.poll(() => page.evaluate(() => phoneStandIn.checks)).toBe(1);
    await expect(page.getByLabel('Username')).toHaveValue('');

    // The password was changed elsewhere: who sends the old one again and again is locked out.
    await keep('Former!2025');
    await page.evaluate(() => (phoneStandIn.recognised = true));
    await fingerprint.click();
    await expect(statusLine(page)).toContainText('incorrect');
    await expect(page.getByLabel('Password', { exact: true })).toHaveValue('');
    expect(await page.evaluate(() => phoneStandIn.credentials)).toBeNull();

    await keep(password);
    await fingerprint.click();
    await agree(page);
    await expect(page).toHaveURL('/employee/dashboard');
  });
});
