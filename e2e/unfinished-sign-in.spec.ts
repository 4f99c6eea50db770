import type { Page } from '@playwright/test';
import { answerNext, expect, lastMessage, signIn, test, typeCredentials } from './fixtures.ts';

async function confirmAddress(page: Page) {
  await page.getByRole('button', { name: 'Send Passcode' }).click();
  await page.getByLabel('Enter One-Time Passcode').fill((await lastMessage(page)).code);
  await page.getByRole('button', { name: 'Submit' }).click();
}

/** What may stand between the password and the portal, with an address that would pass it by. */
for (const [step, user, address, comeThere] of [
  ['Confirm your email address', 'vera.validate', '/onboarding'],
  ['Agreement', 'vera.validate', '/client/dashboard', confirmAddress],
  ['Change Password', 'tom.temporary', '/Iemployee'],
  ['Choose a company', 'sergio.several', '/employee/dashboard'],
  ['Multi-Factor Authentication Registration', 'uma.unpaired', '/client/payroll/run'],
  ['Multi-Factor Authentication', 'pia.paired', '/client/dashboard'],
  ['Agreement', 'emma.employee', '/employee/dashboard'],
] as const) {
  test(`${address} opens for ${user} only after "${step}"`, async ({ page }) => {
    await page.goto('/');
    await typeCredentials(page, user);
    await comeThere?.(page);
    await expect(page.getByRole('dialog', { name: step, exact: true })).toBeVisible();
    await page.goto(address);
    await expect(page.getByLabel('Username')).toBeVisible();
    await expect(page).toHaveURL('/');
  });
}

test('another tab can’t pass a step by either, and nobody agrees for its user', async ({
  page,
  context,
}) => {
  await page.goto('/');
  await typeCredentials(page, 'clara.client');
  const agree = page.getByRole('button', { name: 'I Agree' });
  await expect(agree).toBeVisible();

  const other = await context.newPage();
  await other.goto('/client/reports/reports-listing');
  await typeCredentials(other, 'emma.employee');
  await expect(other.getByRole('dialog', { name: 'Agreement' })).toBeVisible();
  await expect(agree).toBeHidden();
  await other.goto('/employee/dashboard');
  await expect(other.getByLabel('Username')).toBeVisible();
});

test('the news come after the agreement, with the keyboard’s focus, and lead in once', async ({
  page,
}) => {
  let signIns = 0;
  page.on('request', (request) => {
    if (request.url().endsWith('/userLogin')) signIns++;
  });
  await page.goto('/client/reports/reports-listing');
  await typeCredentials(page, 'clara.client');
  await page.getByRole('button', { name: 'I Agree' }).click();
  const news = page.getByRole('dialog', { name: 'News' });
  await expect(news.locator(':focus')).toHaveCount(1);
  await news.getByRole('button', { name: 'Continue' }).press('Enter');
  await expect(page).toHaveURL('/client/reports/reports-listing');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(signIns).toBe(1);
});

test('no link in the news signs the user out, or takes the portal away', async ({
  page,
  context,
}) => {
  await page.goto('/');
  const { origin } = new URL(page.url());
  const nowhere = ['#', '/', 'login', 'index.html', origin];
  const links = [...nowhere, 'https://example.com/', '/client/reports'];
  const Content = links.map((link) => `<a href="${link}">To ${link}.</a>`).join(' ');
  const reply = { Table: [{ Title: 'Links', Content }] };
  await answerNext(page, 'getNewsForms', reply);
  await context.route('https://example.com/', (route) => route.fulfill({ body: 'Example' }));
  await typeCredentials(page, 'clara.client');
  await page.getByRole('button', { name: 'I Agree' }).click();
  const follow = (link: string, button?: 'middle') =>
    page.getByRole('link', { name: `To ${link}.` }).click({ button });
  for (const link of nowhere) {
    await follow(link);
    await follow(link, 'middle');
  }
  const opened = context.waitForEvent('page');
  await follow('https://example.com/');
  expect(context.pages()).toEqual([page, await opened]);

  await follow('/client/reports');
  await expect(page.getByRole('heading', { name: 'Reports', level: 1 })).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('/client/dashboard');
});

test('once inside, "back" leads past the sign-in page, and a refused address stays to be mended', async ({
  page,
  context,
}) => {
  const formerTab = await context.newPage();
  for (const address of ['/', '/settings.js']) await formerTab.goto(address);
  await page.goto('/development/messages');
  await signIn(page, 'finn.few');
  await expect(page).toHaveURL('/client/dashboard');
  await formerTab.goBack();
  await expect(formerTab).toHaveURL('/client/dashboard');
  await page.goBack();
  await expect(page).toHaveURL('/development/messages');
  await page.goForward();
  await expect(page).toHaveURL('/client/dashboard');

  await page.goto('/client/setup/divisions');
  await expect(page.getByRole('heading', { name: 'An Error Has Occurred' })).toBeVisible();
  await expect(page).toHaveURL('/client/setup/divisions');
});
