import type { Page } from '@playwright/test';
import { expect, provoke, signIn, test } from './fixtures.ts';

test('an address that leads nowhere says whom to call, and leads back', async ({ page }) => {
  await page.goto('/no/such/page');
  await expect(page.getByRole('alert')).toContainText('Please try again after some time.');
  await page.getByRole('button', { name: 'Telvaro Logo' }).click();
  await expect(page.getByLabel('Username')).toBeVisible();

  await signIn(page, 'emma.employee');
  await expect(page).toHaveURL('/employee/dashboard');
  // A page of the client portal is as good as none to an employee.
  await page.goto('/client/dashboard');
  await expect(page.getByRole('alert')).toContainText('Employee Service Center at (800) 555-0187');
  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(page).toHaveURL('/employee/dashboard');
});

test('a tab from before a release still opens every page', async ({ page }) => {
  await signIn(page, 'clara.client');
  await expect(page).toHaveURL('/client/dashboard');
  let isOldVersion = true;
  await page.route('**/*.js', (route) => (isOldVersion ? route.abort() : route.continue()));
  page.on('request', (request) => (isOldVersion &&= !request.isNavigationRequest()));
  await page.getByRole('link', { name: 'Reports', exact: true }).click();
  await expect(page).toHaveURL(/\/client\/reports/);
  await expect(page.getByRole('link', { name: 'Favorites' })).toBeVisible();
  expect(isOldVersion).toBe(false);
});

test.describe('the way to the time vendor', () => {
  const vendor = 'https://tallytime.time-vendor.example/mobile/ess3m.aew/default';
  const cookies = async (page: Page) =>
    Object.fromEntries((await page.context().cookies()).map(({ name, value }) => [name, value]));

  test('carries the session over in cookies', async ({ page }) => {
    await page.route(vendor, (route) => route.fulfill({ body: 'The vendor' }));
    await page.goto('/otasso?vId=aod3&vSn=tallytime&nSt=a%2Bb%2Fc&nSrc=IOS');
    await page.waitForURL(vendor);
    const { SVSessionID, ReqSrc } = await cookies(page);
    expect([decodeURIComponent(SVSessionID), ReqSrc]).toEqual(['a+b/c', 'IOS']);
  });

  for (const [what, query] of [
    ['an unknown vendor', 'vId=other&vSn=tallytime&nSt=token'],
    ['no session token', 'vId=AOD3&vSn=tallytime'],
    ['a name that leads to another host', 'vId=AOD3&vSn=evil.example%2F&nSt=token'],
  ]) {
    test(`ends at ${what}`, async ({ page }) => {
      await page.goto(`/otasso?${query}`);
      await expect(page.getByRole('heading', { name: 'An Error Has Occurred' })).toBeVisible();
      expect(await cookies(page)).not.toHaveProperty('SVSessionID');
    });
  }
});

test('partner sites get the session, and a failure is told', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/development/partners');
  for (const [site, path, sent] of [
    ['Sign-on hub', '/partner/servlet/com.telvaro.sso.controllers.VUMHubServlet', 'CSWTC'],
    ['Time vendor with a token', '/partner/tsso', 'guid'],
    ['Time vendor on the client site', '/partner/servlet/ServiceSSO', 'userType'],
    ['Time vendor with a form', '/webAuth/AodSSO', 'Partner site'],
    ['Benefits account', '/partner/wsso', 'guid'],
  ]) {
    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name: site }).click();
    const partner = await opened;
    await expect(partner.locator('body')).toContainText(sent);
    expect(new URL(partner.url()).pathname).toBe(path);
    await partner.close();
  }

  await provoke(page, 'getCCAuthToken', 'failure');
  await page.getByRole('button', { name: 'Benefits account' }).click();
  await expect(page.getByRole('dialog')).toContainText('Something went wrong.');
});
