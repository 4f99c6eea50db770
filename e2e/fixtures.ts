import { readFile } from 'node:fs/promises';
import { test as base, expect, type Locator, type Page, type Route } from '@playwright/test';
import type { Provoked } from '../back-office/operation.ts';
import { startBackOffice } from '../back-office/server.ts';
import { Checked, faultsOf, watchScreens } from './accessibility.ts';
import { endpoints, type EndpointKey } from '../src/app/core/back-office/endpoints.ts';
import { installPhone, type PhoneStandIn } from '../src/app/core/phone/test-phone.ts';

/** A journey's page is served by a back office of its own worker, so journeys run side by side. */
export const test = base.extend<object, { backOfficeUrl: string; reader: Page }>({
  backOfficeUrl: [
    async ({}, use) => {
      const backOffice = await startBackOffice({
        port: 0,
        storagePassphrase: 'journeys',
        staticFolder: process.env['STATIC_FOLDER'] ?? 'dist/journeys',
      });
      await use(backOffice.url);
      await backOffice.close();
    },
    { scope: 'worker' },
  ],
  /** Every journey finds the sample company as it was at the start. */
  baseURL: async ({ backOfficeUrl }, use) => {
    await fetch(`${backOfficeUrl}/development/reset`, { method: 'POST' });
    await use(backOfficeUrl);
  },
  /** Every screen that a journey shows must be accessible; what was checked once isn't again. */
  page: async ({ page, reader }, use, testInfo) => {
    const checked = new Checked(testInfo.project.outputDir);
    const endWatch = await watchScreens(page, checked);
    const blocked: string[] = [];
    page.context().on('console', (message) => {
      if (message.text().includes('Content Security Policy')) blocked.push(message.text());
    });
    await use(page);
    const screens = await endWatch();
    if (testInfo.status !== testInfo.expectedStatus) return;
    expect(blocked.join('\n')).toBe('');
    testInfo.setTimeout(testInfo.timeout + 30_000);
    await reader.setViewportSize(page.viewportSize()!);
    expect((await faultsOf(screens, reader, checked)).join('\n\n')).toBe('');
  },
  /** Shows copies of screens to the checker, from the address that their styles come from. */
  reader: [
    async ({ browser, backOfficeUrl }, use) => {
      const page = await browser.newPage();
      await page.goto(`${backOfficeUrl}/settings.js`);
      await page.addScriptTag({ path: 'node_modules/axe-core/axe.min.js' });
      await use(page);
      await page.close();
    },
    { scope: 'worker' },
  ],
});

export { expect };

export const samplePassword = 'Portal!2026';

/**
 * Signs in as a sample user, for one of the companies of an employee who has several; staff have a
 * page of their own for it. The journey goes on where that user lands.
 */
export async function signIn(
  page: Page,
  userName: string,
  { password = samplePassword, company = '', at = '/' } = {},
) {
  const agreement = page.getByRole('dialog').getByRole('button', { name: /^(I Agree|Acepto)$/ });
  const news = page.locator('app-news').getByRole('button');
  for (const button of [agreement, news]) {
    await page.addLocatorHandler(button, () => button.click());
  }
  // "Log out" hides the page, and loads the next one a moment later.
  await page.locator('html:not([hidden])').waitFor({ state: 'attached' });
  await page.goto(at);
  await typeCredentials(page, userName, password);
  if (company) await page.getByRole('cell', { name: company }).click();
  // On the way are an agreement, the news and the first files of a portal.
  await expect(page.getByLabel('Username')).toBeHidden({ timeout: 60_000 });
}

/** Another person sits down at another computer: the browser knows nothing of the former one. */
export async function startAnew(page: Page) {
  // The portal itself would leave its page as soon as the session is gone.
  await page.goto('/settings.js');
  await page.context().clearCookies();
  await page.evaluate(() => {
    localStorage.clear();
    sessionStorage.clear();
  });
}

/** Fills in the sign-in page and sends it. */
export async function typeCredentials(page: Page, userName: string, password = samplePassword) {
  await page.getByLabel('Username').fill(userName);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
}

/** Chooses from a drop-down list of the page, or of a dialog. */
export async function choose(
  place: Page | Locator,
  list: string | RegExp,
  option: string | RegExp,
) {
  await place.getByRole('combobox', { name: list, exact: true }).click();
  const page = 'page' in place ? place.page() : place;
  await page.getByRole('option', { name: option, exact: true }).first().click();
}

/** All of it was paid; early in January, nothing of this one is. */
export const lastYear = String(new Date().getFullYear() - 1);

/** "MM/DD/YYYY" */
export function dayText(daysFromNow = 0): string {
  const date = new Date();
  date.setDate(date.getDate() + daysFromNow);
  return date.toLocaleDateString('en-US', { month: '2-digit', day: '2-digit', year: 'numeric' });
}

/** The CSV file of a report. */
export async function downloadCsv(page: Page): Promise<string> {
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download' }).click();
  await page.getByRole('button', { name: 'Download CSV' }).click();
  return readFile(await (await download).path(), 'utf8');
}

/**
 * The address of the document that the next click opens in a window of its own. A browser without a
 * viewer saves it instead.
 */
export function nextDocument(page: Page): Promise<string> {
  const shown = page.waitForEvent('popup').then(async (window) => {
    await window.waitForURL(/^(blob|http)/);
    return window.url();
  });
  const saved = page.context().waitForEvent('download');
  return Promise.any([shown, saved.then((file) => file.url())]);
}

/** What the next call of an operation does. */
export function provoke(
  page: Page,
  key: EndpointKey,
  kind: Exclude<Provoked['kind'], 'reply'>,
  text?: string,
) {
  return page.request.post('/development/next', { data: { key, kind, text } });
}

/** The next call of an operation gets this reply, and does nothing. */
export function answerNext(page: Page, key: EndpointKey, reply: object) {
  return page.request.post('/development/next', { data: { key, kind: 'reply', reply } });
}

/** Holds the next call of an operation up until the returned function is called. */
export async function holdUp(page: Page, key: EndpointKey): Promise<() => void> {
  const { promise, resolve } = Promise.withResolvers<void>();
  const goOn = async (route: Route) => {
    await promise;
    await route.continue();
  };
  // An upload has more in its address.
  await page.route(`**/${endpoints[key]}{,?*}`, goOn, { times: 1 });
  return resolve;
}

/** What the back office would have sent last by e-mail or text message. */
export async function lastMessage(page: Page): Promise<{ to: string; code: string }> {
  return (await (await page.request.get('/development/messages')).json())[0];
}

/** The page runs in a phone shell; `phoneStandIn` on the page steers it afterwards. */
export function startOnPhone(page: Page, phone: Partial<PhoneStandIn> = {}) {
  return page.addInitScript(installPhone, phone);
}
