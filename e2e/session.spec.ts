import type { Page } from '@playwright/test';
import { endpoints } from '../src/app/core/back-office/endpoints.ts';
import { downloadCsv, expect, provoke, signIn, test } from './fixtures.ts';
import { decide, logOut, openRequest, openTasks } from './moves.ts';
import { settling } from './walk.ts';

const extension = '**/NsShGenExtendSession';
const logOff = '**/NsShGenLogOffSession';

test('a reload keeps the session and tells the back office', async ({ page }) => {
  await signIn(page, 'clara.client');
  const extended = page.waitForRequest(extension);
  await page.reload();
  expect((await extended).postDataJSON().JSONIN.sessionToken).toBeTruthy();
  await expect(page).toHaveURL('/client/dashboard');
});

for (const [name, file = name, part = ''] of [
  ['settings.js'],
  ['polyfills.js'],
  ['main.js'],
  ['chunk-*.js'],
  ['the texts of its pages', 'chunk-*.js', 'menu_options:'],
]) {
  test(`a reload without ${name} says so, and keeps the session`, async ({ page }) => {
    await signIn(page, 'clara.client');
    await page.route(`**/${file}`, async (route) => {
      const response = await route.fetch();
      const isMissing = (await response.text()).includes(part);
      await (isMissing ? route.abort() : route.fulfill({ response }));
    });
    await page.reload();
    const again = page.getByRole('button', { name: 'Try again' });
    await expect(again).toBeVisible();
    await page.unroute(`**/${file}`);
    await again.click();
    await expect(page.getByRole('heading', { name: 'Dashboard', level: 1 })).toBeVisible();
    await expect(again).toBeHidden();
  });
}

test('a page that the browser loads ahead ends no session before somebody opens it', async ({
  page,
  context,
}) => {
  await signIn(page, 'clara.client');
  const otherTab = await context.newPage();
  await otherTab.addInitScript(() => {
    const prerendering = { configurable: true, value: true };
    Object.defineProperty(Document.prototype, 'prerendering', prerendering);
  });
  const requests: string[] = [];
  otherTab.on('request', (request) => {
    if (request.method() === 'POST') requests.push(request.url());
  });
  await otherTab.goto('/', { waitUntil: 'networkidle' });
  expect(requests).toEqual([]);
  await page.reload();
  await expect(page).toHaveURL('/client/dashboard');

  const ended = otherTab.waitForRequest(logOff);
  await otherTab.evaluate(() => {
    Object.defineProperty(Document.prototype, 'prerendering', { value: false });
    document.dispatchEvent(new Event('prerenderingchange'));
  });
  await ended;
  await expect(otherTab.getByLabel('Username')).toBeVisible();
});

test('a style sheet that fails is asked for again, then by the user', async ({ page }) => {
  const isStyled = () =>
    expect(page.getByRole('button', { name: 'Sign in', exact: true })).toHaveCSS(
      'background-color',
      'rgb(31, 95, 168)',
    );
  const again = page.getByRole('button', { name: 'Try again' });
  await page.route('**/styles.css', (route) => route.abort(), { times: 1 });
  await page.goto('/');
  await isStyled();
  await expect(again).toBeHidden();

  await page.route('**/styles.css', (route) => route.abort(), { times: 2 });
  await page.reload();
  await again.click();
  await isStyled();
});

test('an idle user is warned, may stay, and is signed out in the end', async ({ page }) => {
  await page.clock.install();
  const settled = settling(page);
  await signIn(page, 'emma.employee');
  await settled();
  // A release has taken all files away.
  await page.route('**/*.js', (route) => route.fulfill({ status: 404 }));
  const warning = page.getByRole('dialog', { name: 'Your session is about to end' });
  await page.keyboard.down('Enter');
  await page.clock.runFor('25:01');
  await expect(warning).toHaveAccessibleDescription(/signed out in 4 min/);
  // Something has lain on the keyboard all the time.
  await page.keyboard.down('Enter');
  await page.keyboard.up('Enter');
  await page.clock.runFor(1000);
  const extended = page.waitForRequest(extension);
  await page.keyboard.press('Enter');
  await extended;
  await expect(warning).toBeHidden();

  await page.unroute('**/*.js');
  const ended = page.waitForRequest(logOff);
  await page.clock.runFor('30:02');
  expect((await ended).postDataJSON().JSONIN.source).toBe('Timer - timed out');
  await page.clock.runFor(200);
  await expect(page.getByLabel('Username')).toBeVisible();
  await expect(page.getByRole('alert')).toContainText('had not used the portal for a while');
  expect(await page.evaluate(() => Object.keys(localStorage))).not.toContain('ID_TOKEN');
});

test('a session that the back office ended leads to the sign-in page, which says why', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await provoke(page, 'getSessionTokenExtended', 'ended', 'You signed in elsewhere.');
  await page.reload();
  await expect(page.getByText('You signed in elsewhere.')).toBeVisible();
});

test('a tab that shows a former company asks to be reloaded', async ({ page, context }) => {
  await signIn(page, 'mona.many');
  const otherTab = await context.newPage();
  await otherTab.goto('/client/dashboard');
  const company = (tab: Page) => tab.getByRole('combobox', { name: 'Company' });
  const change = async (tab: Page, to: string) => {
    await company(tab).fill(to);
    await tab.getByRole('option', { name: to }).click();
    await expect(tab.getByRole('heading', { name: 'Dashboard', level: 1 })).toBeFocused();
  };
  const look = (tab: Page) =>
    tab.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await change(otherTab, '1003');
  await look(page);
  const question = page.getByRole('dialog').or(page.getByRole('alertdialog'));
  await expect(question).toContainText('another company or user');
  await question.getByRole('button', { name: 'Reload' }).click();
  await expect(company(page)).toHaveValue('Bluebird Logistics (1003)');

  // Once it shows the right company again, nobody is asked.
  await change(otherTab, '1001');
  await look(page);
  await expect(question).toBeVisible();
  await change(otherTab, '1003');
  await look(page);
  await expect(question).toBeHidden();
});

test('each of two tabs approves, prints and signs out for the company that it shows', async ({
  page,
  context,
}) => {
  await signIn(page, 'mona.many');
  const tasks = await openTasks(page);
  await openRequest(tasks, 'TIME OFF REQUEST', 'Wong, Uma');
  const otherTab = await context.newPage();
  await otherTab.goto('/client/employees/employeeSearch');
  await otherTab.getByLabel('This company only').uncheck();
  await otherTab.getByPlaceholder('Employee Name').fill('Weber, Ruben');
  await otherTab.getByRole('button', { name: 'Weber, Ruben' }).click();
  const employee = otherTab.getByRole('heading', { name: 'Weber, Ruben', level: 1 });
  await expect(employee).toBeVisible();
  const decision = page.waitForRequest(`**/${endpoints.clientUpdateApprovalRequest}`);
  await decide(tasks);
  expect((await decision).postDataJSON().JSONIN.clientId).toBe('1001');
  await expect(tasks.getByRole('status')).toContainText('has been approved');

  await page.goto('/client/reports/reports-listing/supervisor-by-department');
  await expect(page.getByRole('row', { name: 'Fox, Alma' }).first()).toBeVisible();
  await otherTab.reload();
  await expect(employee).toBeVisible();
  expect(await downloadCsv(page)).not.toContain('Employee: ');

  await otherTab.getByRole('combobox', { name: 'Company' }).fill('1003');
  await otherTab.getByRole('option', { name: '1003' }).click();
  await expect(otherTab).toHaveURL('/client/dashboard');
  await page.getByRole('button', { name: 'PRINT' }).click();
  const question = page.getByRole('alertdialog').or(page.getByRole('dialog'));
  await expect(question).toContainText('another company or user');
  expect(context.pages()).toEqual([page, otherTab]);
  await page.keyboard.press('Escape');
  await logOut(page);
  await expect(otherTab.getByLabel('Username')).toBeVisible();
});

test('a link that waits for a sign-in opens when its user signs in in another tab', async ({
  page,
  context,
}) => {
  await page.goto('/client/employees/employeeSearch');
  await expect(page.getByLabel('Username')).toBeVisible();
  const otherTab = await context.newPage();
  await signIn(otherTab, 'clara.client');
  await expect(otherTab).toHaveURL('/client/dashboard');
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.getByRole('heading', { name: 'Employee Search' })).toBeVisible();
});
