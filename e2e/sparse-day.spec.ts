import type { Browser, Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures.ts';
import { chooseFile, openPayrolls, usualHours } from './moves.ts';
import { close, goTo, openersOf, settling } from './walk.ts';

const portals: [name: string, user: string, pages: RegExp][] = [
  ['the client portal', 'clara.client', /^\/client\/(?!reports|employees)/],
  ['the pages of employees', 'clara.client', /^\/client\/employees/],
  ['the reports', 'clara.client', /^\/client\/reports/],
  ['the employee portal', 'emma.employee', /^\/employee/],
  ['the onboarding', 'nora.newclient', /^\/onboarding/],
  ['the pages of staff', 'ada.admin', /^\/(Iemployee|sv-admin-portal)/],
];

/** What stands for the parameters of addresses. Pages of a payroll run need one that was opened. */
const examples = { employeeId: 'E10007', invoiceNumber: '910288', invoiceId: '910288' };

/** A page, and what goes wrong on it once replies lack members, or also lists. */
async function sparseDay(browser: Browser, baseURL: string | undefined, lacks: string) {
  // Not the usual page: these screens are no new ones for the accessibility checker.
  const page = await browser.newPage({ baseURL });
  const settled = settling(page);
  const opened = page.locator('[role=dialog], [role=alertdialog]');
  const faults = new Map<string, string>();
  const day = {
    page,
    settled,
    opened,
    /** Where the user is. */
    place: '/',
    begin: () => page.request.post('/development/day', { data: { lacks } }),
    note: (fault: string) => faults.set(fault, faults.get(fault) ?? day.place),
    /** The screen says something, and nothing that only a program would. */
    async read(screen = page.locator('main > :not(app-footer)')) {
      const lines = async () => (await screen.allInnerTexts()).join('\n').trim().split('\n');
      await expect
        .poll(lines)
        .not.toEqual([''])
        .catch(() => day.note('The page is empty.'));
      const odd = (await lines()).find((line) => /\b(null|undefined|NaN)\b|\[object/.test(line));
      if (odd) day.note(`It says "${odd}".`);
    },
    async leaveDialogs() {
      if (await close(opened, settled)) return;
      day.note('A dialog can’t be closed.');
      await page.reload();
    },
    async end() {
      await page.close();
      const texts = [...faults].map(([fault, place]) => `${place}: ${fault}`);
      expect(texts.join('\n')).toBe('');
    },
  };
  page.on('pageerror', ({ message }) => day.note(message));
  page.on('console', (entry) => {
    // Not every plan has a document: its partner's site is asked.
    const isAsked = entry.location().url.includes('BenSBCDocs');
    if (entry.type() === 'error' && !isAsked) day.note(`${entry.text()} ${entry.location().url}`);
  });
  return day;
}

/** Leads to the payrolls of the client user. */
async function openPayroll(page: Page) {
  await signIn(page, 'clara.client');
  const next = page.getByRole('dialog').getByRole('button', { name: 'Continue' });
  await page.addLocatorHandler(next, () => next.click());
  await openPayrolls(page);
}

for (const lacks of ['members', 'lists']) {
  for (const [name, user, pages] of portals) {
    test(`${name} hold when replies lack ${lacks}: every page and its first dialog`, async ({
      browser,
      baseURL,
    }) => {
      test.slow();
      const day = await sparseDay(browser, baseURL, lacks);
      const { page, settled, opened } = day;
      await page.goto('/development/pages');
      const list = page.getByRole('main').getByRole('listitem');
      await list.first().waitFor();
      const addresses = (await list.allTextContents()).filter((address) => pages.test(address));
      await day.begin();

      await signIn(page, user, { at: user === 'ada.admin' ? '/login?loginType=i' : '/' });
      const tried = new Set<string>();
      for (const address of addresses) {
        day.place = address.replace(/:(\w+)/g, (_, name: keyof typeof examples) => examples[name]);
        if (day.place.includes('undefined')) continue;
        await goTo(page, day.place);
        await settled();
        // A page may begin with a question, which holds up the way to the next one.
        if (await opened.count()) {
          await close(opened, settled);
          await goTo(page, day.place);
          await settled();
        }
        await day.read();
        for (const opener of await openersOf(page, tried)) {
          await opener.click({ timeout: 1000 }).catch(() => undefined);
          await settled();
          if (!(await opened.count())) continue;
          await day.read(opened);
          await day.leaveDialogs();
          break;
        }
      }
      await day.end();
    });
  }

  test(`the dialogs of an employee hold when replies lack ${lacks}`, async ({
    browser,
    baseURL,
  }) => {
    const day = await sparseDay(browser, baseURL, lacks);
    const { page, settled, opened } = day;
    await signIn(page, 'clara.client');
    await goTo(page, '/client/employees/employeeSearch');
    const menu = page.getByRole('button', { name: /^Actions for/ }).first();
    await menu.click();
    await day.begin();
    const actions = page.locator('.dropdown-menu.show h3 ~ button');
    const names = await actions.allInnerTexts();
    expect(names.length).toBeGreaterThan(15);
    for (const [index, name] of names.entries()) {
      day.place = name;
      if (!(await actions.nth(index).isVisible())) await menu.click();
      await actions.nth(index).click();
      await opened.first().waitFor();
      await settled();
      await day.read(opened);
      const form = opened.getByRole('button', { name: /^(Add|Edit)/ });
      if (await form.count()) {
        await form.first().click();
        await settled();
        await day.read(opened.last());
      }
      await day.leaveDialogs();
    }
    await day.end();
  });

  test(`an opened roster holds when replies lack ${lacks}`, async ({ browser, baseURL }) => {
    const day = await sparseDay(browser, baseURL, lacks);
    const { page, settled } = day;
    await openPayroll(page);
    const batch = page.locator('app-batch-card').getByRole('button', { name: /^\d+$/ });
    await batch.first().waitFor();
    await settled();
    await day.begin();
    await batch.first().click();
    // Without the list of its employees it stays closed.
    const steps = lacks === 'lists' ? ['run'] : ['hours-earnings', 'deductions', 'review-submit'];
    for (const step of steps) {
      day.place = step;
      await page.waitForURL(`**/${step}`);
      await settled();
      await day.read();
      if (step !== steps.at(-1)) await page.getByRole('button', { name: 'NEXT STEP' }).click();
    }
    await day.end();
  });

  test(`the windows of an import hold when replies lack ${lacks}`, async ({ browser, baseURL }) => {
    const day = await sparseDay(browser, baseURL, lacks);
    const { page, settled, opened } = day;
    await openPayroll(page);
    await page.getByRole('button', { name: 'Timesheet Import' }).click();
    await chooseFile(page, 'Hours With Codes', await usualHours(page));
    await day.begin();
    const goOn = page.getByRole('button', { name: /^(Import|Continue)$/ });
    for (let windows = 0; windows < 3 && (await goOn.count()); windows++) {
      await goOn.first().click();
      await settled();
      await day.read(opened);
    }
    if (lacks === 'members') {
      await expect(page.getByRole('button', { name: 'SEND DATA TO TIMESHEETS' })).toBeVisible();
    }
    await day.end();
  });
}
