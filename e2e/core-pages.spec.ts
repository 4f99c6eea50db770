/*
 * Covers what surrounds the pages of the portal: wrong addresses, users without a page, tabs older
 * than a release, scripts and windows of others, and the way to partner sites with the session.
 * Several tests alter the network with page.route, set up before the request it is meant for, and
 * leave the rest of the traffic real. Two tests open a page of their own from the browser and
 * therefore close it themselves.
 */
import type { Page } from '@playwright/test';
import { expect, provoke, signIn, test, typeCredentials } from './fixtures.ts';
import { logOut } from './moves.ts';
import { settling } from './walk.ts';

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

test('who has no page at all learns it, and can sign out', async ({ page }) => {
  await page.route('**/webAuth/userLogin', async (route) => {
    // Fetches the real answer and empties only its list of services, so the sign-in itself
    // succeeds and nothing but the pages is lacking.
    const response = await route.fetch();
    const json = await response.json();
    json.telvaroresponse.menuAccessProfile.menuAccessServices = [];
    await route.fulfill({ response, json });
  });
  await signIn(page, 'emma.employee');
  await expect(page.getByRole('alert')).toContainText('does not open any page');
  await logOut(page);
});

test('a tab from before a release still opens every page', async ({ page }) => {
  const settled = settling(page);
  await signIn(page, 'clara.client');
  await expect(page).toHaveURL('/client/dashboard');
  // The dashboard itself has come whole, its charts included.
  await settled();
  let isOldVersion = true;
  // As long as the tab counts as old, its scripts fail as if the release had removed them. The
  // test passes only if the portal answers that by loading the page anew, after which scripts come
  // through again.
  await page.route('**/*.js', (route) => (isOldVersion ? route.abort() : route.continue()));
  // The first request for a whole page ends the old version. Because of &&= the flag stays false,
  // whatever is requested later.
  page.on('request', (request) => (isOldVersion &&= !request.isNavigationRequest()));
  await page.getByRole('link', { name: 'Reports', exact: true }).click();
  await expect(page).toHaveURL(/\/client\/reports/);
  await expect(page.getByRole('link', { name: 'Favorites' })).toBeVisible();
  expect(isOldVersion).toBe(false);
});

test('no script runs that somebody puts into the page', async ({ browser, baseURL }) => {
  const page = await browser.newPage({ baseURL });
  await page.goto('/');
  const hasRun = await page.evaluate(() => {
    const script = document.createElement('script');
    script.textContent = 'document.title = "Taken over"';
    // An inline script runs at once when it is appended, unless the policy of the page forbids it.
    // The title can therefore be read straight afterwards.
    document.head.append(script);
    return document.title === 'Taken over';
  });
  expect(hasRun).toBe(false);
  await page.close();
});

test('a site that has opened the portal can’t lead its window elsewhere', async ({
  browser,
  baseURL,
}) => {
  const page = await browser.newPage();
  const site = 'http://elsewhere.example/';
  const link = `<a href="${baseURL}" target="portal">Portal</a>`;
  // The other site exists only in this route. Its link names a target window, which a browser
  // reuses as long as the site can still reach it.
  await page.route(site, (route) => route.fulfill({ body: link, contentType: 'text/html' }));
  await page.goto(site);
  // Else the second click would lead the window of the first.
  for (let click = 0; click < 2; click++) {
    // A popup is expected at both clicks. If the first window could still be reached by its name,
    // the second click would open none and the wait would time out.
    const opened = page.waitForEvent('popup');
    await page.getByRole('link').click();
    await expect((await opened).getByLabel('Username')).toBeVisible();
  }
  await page.close();
});

test.describe('the way to the time vendor', () => {
  const vendor = 'https://tallytime.time-vendor.example/mobile/ess3m.aew/default';
  // Read from the browser context, so cookies that scripts can't see and those of other hosts are
  // included. If a name occurs twice, the last value wins.
  const cookies = async (page: Page) =>
    Object.fromEntries((await page.context().cookies()).map(({ name, value }) => [name, value]));

  test('carries the session over in cookies, past the scripts of others', async ({ page }) => {
    await page.route('**/settings.js', async (route) => {
      const text = await (await route.fetch()).text();
      const agent = { analyticsScript: '/agent.js', analyticsKey: 'key' };
      // Adds a statement to the end of the real settings, which switches the analytics script on
      // for this test alone.
      const body = `${text}Object.assign(portalSettings, ${JSON.stringify(agent)});`;
      await route.fulfill({ body, contentType: 'text/javascript' });
    });
    const agents: string[] = [];
    await page.route('/agent.js', (route) => {
      agents.push(page.url());
      return route.fulfill({ body: '', contentType: 'text/javascript' });
    });
    await page.route(vendor, (route) => route.fulfill({ body: 'The vendor' }));
    await page.goto('/');
    // The start page loads the script once. The next address carries the session token, so the
    // script must not be loaded there, and the count has to be 1 at the end as well.
    await expect.poll(() => agents).toHaveLength(1);
    // %2B and %2F stand for + and /, so the token is a+b/c and must survive the way from the query
    // into the cookie. A bare + would be read as a space. The vendor is in lower case here and in
    // capitals below, and both are to be accepted.
    await page.goto('/otasso?vId=aod3&vSn=tallytime&nSt=a%2Bb%2Fc&nSrc=IOS');
    await page.waitForURL(vendor);
    const { SVSessionID, ReqSrc } = await cookies(page);
    expect([decodeURIComponent(SVSessionID), ReqSrc]).toEqual(['a+b/c', 'IOS']);
    expect(agents).toHaveLength(1);
  });

  // Each query spoils one part of a good request. In the last, %2F decodes to a slash, which would
  // end the host name early and turn the rest of the address into a path.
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
  const open = async (button: string) => {
    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name: button }).first().click();
    const partner = await opened;
    // A popup may begin as a blank page, so its address and text are read only once it has reached
    // a real one.
    await partner.waitForURL(/^http/);
    const sent = await partner.locator('body').textContent();
    const { pathname } = new URL(partner.url());
    await partner.close();
    return { pathname, sent };
  };
  for (const [user, pathname, sent] of [
    ['hugo.hub', '/partner/servlet/com.telvaro.sso.controllers.VUMHubServlet', 'CSWTC'],
    ['toby.token', '/partner/tsso', 'guid'],
    ['sima.site', '/partner/servlet/ServiceSSO', 'userType'],
  ]) {
    await signIn(page, user);
    await page.getByRole('link', { name: 'Payroll', exact: true }).click();
    const site = await open('Manage Time');
    expect(site).toEqual({ pathname, sent: expect.stringContaining(sent) });
  }

  // The time vendor had sent this employee to sign in, while the last one's session was still open.
  await page.goto(`/?redirectTo=${btoa('AODSSO')}`);
  const vendor = page.waitForEvent('popup');
  // No button is clicked for the vendor: signing in from this address must open the popup by
  // itself.
  await typeCredentials(page, 'kit.cookie');
  await expect(page.getByLabel('Username')).toBeHidden();
  await (await vendor).waitForURL('**/webAuth/AodSSO');

  await page.goto('/employee/benefits/flex-spending');
  const account = await open('Carrier Website');
  expect(account).toEqual({ pathname: '/partner/wsso', sent: expect.stringContaining('guid') });
  // Set up after the same button has worked once, so the message below comes from the failed call.
  await provoke(page, 'getCCAuthToken', 'failure');
  await page.getByRole('button', { name: 'Carrier Website' }).first().click();
  await expect(page.getByRole('alertdialog')).toContainText('Something went wrong.');
});
