import type { Page } from '@playwright/test';
import {
  choose,
  expect,
  holdUp,
  lastYear,
  provoke,
  signIn,
  test,
  typeCredentials,
} from './fixtures.ts';
import {
  cell,
  logOut,
  openDivisions,
  openTimesheet,
  runReport,
  saveTimesheet,
  turn,
  type,
} from './moves.ts';

const notice = (page: Page) => page.getByRole('alert').filter({ hasText: 'Notice' });

test('a printed report closes when its user signs out', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/reports/reports-listing/gross-net-lastname');
  await choose(page, 'Year', lastYear);
  await choose(page, 'Batch', /\d/);
  await runReport(page);
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'PRINT' }).click();
  const report = await opened;
  await expect(report.getByText('ready to view')).toBeVisible();
  await logOut(page);
  await expect.poll(() => report.isClosed()).toBe(true);
});

async function addDivision(page: Page) {
  await openDivisions(page);
  await page.getByRole('button', { name: 'Add Code' }).click();
  const form = page.getByRole('dialog', { name: 'Add Division Code' });
  await form.getByLabel('Division Code').fill('west');
  await form.getByLabel('Division Description').fill('West');
  return form;
}

test('the sign-in page says what the end of a session cost', async ({ page }) => {
  await signIn(page, 'clara.client');
  const form = await addDivision(page);
  await provoke(page, 'clientSetupSetDivision', 'ended', 'You signed in elsewhere.');
  await form.getByRole('button', { name: 'Confirm' }).click();
  await expect(notice(page)).toContainText('You signed in elsewhere.');
  await expect(notice(page)).toContainText('Your last change was not saved.');
});

async function typeHours(page: Page) {
  await signIn(page, 'clara.client');
  await openTimesheet(page);
  await type(page, 'Bose, Simon', 'Overtime', '8');
}

test('hours typed before a long break are gone, and the sign-in page says so', async ({ page }) => {
  await page.clock.install();
  await typeHours(page);
  await page.clock.fastForward('09:00:00');
  await expect(notice(page)).toContainText('Your unsaved work was lost.');
});

test('typed hours outlive a sign-in page in another tab: the session goes on until its user agrees', async ({
  page,
  context,
}) => {
  await typeHours(page);
  const question = { name: 'Another window is signed in' };
  for (const address of ['/', '/?dlnk=PAYROLLAPPROVALSUB']) {
    const otherTab = await context.newPage();
    await otherTab.goto(address);
    await typeCredentials(otherTab, 'clara.client');
    await otherTab
      .getByRole('alertdialog', question)
      .getByRole('button', { name: 'Cancel' })
      .click();
  }
  await saveTimesheet(page);
  await page.reload();
  await expect(cell(page, 'Bose, Simon', 'Overtime')).toHaveValue('8');

  // Nothing is lost any more.
  const otherTab = await context.newPage();
  await otherTab.goto('/');
  await expect(page.getByLabel('Username')).toBeVisible();
});

test('so does a half-filled form in a tab that the phone has put to sleep', async ({
  page,
  context,
}) => {
  await signIn(page, 'clara.client');
  const form = await addDivision(page);
  const locks = () => page.evaluate(async () => JSON.stringify(await navigator.locks.query()));
  const otherTab = await context.newPage();
  for (const address of ['/client/dashboard', '/no-such-page']) {
    await otherTab.goto(address);
    // At first it is still awake.
    if (address === '/no-such-page') {
      await turn(page, true);
      await expect.poll(locks).toContain('unsaved-work');
    }
    await otherTab.getByRole('button', { name: 'Log out' }).click();
    const question = otherTab.getByRole('alertdialog');
    await expect(question).toContainText('Another tab has unsaved changes.');
    await question.getByRole('button', { name: 'Cancel' }).click();
  }
  await otherTab.addInitScript(() => {
    // Nobody answers.
    BroadcastChannel.prototype.postMessage = () => undefined;
  });
  await otherTab.goto('/');
  await expect(otherTab.getByLabel('Username')).toBeVisible();
  await turn(page, false);
  const answer = await holdUp(page, 'clientSetupSetDivision');
  await form.getByRole('button', { name: 'Confirm' }).click();
  await turn(page, true);
  await expect.poll(locks).toContain('unsaved-work');
  answer();
  // Once that is saved, nobody is asked about it any more.
  await expect.poll(locks).not.toContain('unsaved-work');
  await expect(page.getByRole('row', { name: 'WEST' })).toBeVisible();
});

test('"Log out" in the warning asks before a half-written support case is lost', async ({
  page,
}) => {
  await page.clock.install();
  await signIn(page, 'clara.client');
  await page.goto('/client/reports');
  await page.getByRole('button', { name: 'click here to open a support case' }).click();
  const subject = page.getByRole('dialog', { name: 'Create a Case' }).getByLabel('Subject');
  await subject.fill('Gross to net');
  await page.clock.runFor('25:01');
  const warning = page.getByRole('dialog', { name: 'Your session is about to end' });
  await warning.getByRole('button', { name: 'Log out' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await warning.getByRole('button', { name: 'Stay signed in' }).click();
  await expect(warning).toBeHidden();
  await expect(subject).toHaveValue('Gross to net');
});
