import type { Locator, Page, Request } from '@playwright/test';
import { expect, signIn, test } from './fixtures.ts';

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

for (const [name, user, pages] of portals) {
  test(`${name} hold when replies lack members: every page and its first dialog`, async ({
    browser,
    baseURL,
  }) => {
    // Not the usual page: these screens are no new ones for the accessibility checker.
    const page = await browser.newPage({ baseURL });
    await page.goto('/development/pages');
    const list = page.getByRole('main').getByRole('listitem');
    await list.first().waitFor();
    const addresses = (await list.allTextContents()).filter((address) => pages.test(address));
    await page.request.post('/development/day', { data: { isSparse: true } });

    let place = '/';
    const faults = new Map<string, string>();
    const note = (fault: string) => faults.set(fault, faults.get(fault) ?? place);
    page.on('pageerror', ({ message }) => note(message));
    page.on('console', (entry) => {
      // The browser's own words about a document that a partner doesn't have.
      const isOwn = entry.type() === 'error' && !entry.text().startsWith('Failed to load');
      if (isOwn) note(entry.text());
    });

    const settled = settling(page);
    const opened = page.locator('[role=dialog], [role=alertdialog]');
    await signIn(page, user, { at: user === 'ada.admin' ? '/login?loginType=i' : '/' });
    const tried = new Set<string>();
    for (const address of addresses) {
      place = address.replace(/:(\w+)/g, (_, name: keyof typeof examples) => examples[name]);
      if (place.includes('undefined')) continue;
      await goTo(page, place);
      await settled();
      // A page may begin with a question, which holds up the way to the next one.
      if (await opened.count()) {
        await close(opened, settled);
        await goTo(page, place);
        await settled();
      }
      const content = page.locator('main > :not(app-footer)');
      const lines = async () => (await content.allInnerTexts()).join('\n').trim().split('\n');
      await expect
        .poll(lines, { timeout: 5000 })
        .not.toEqual([''])
        .catch(() => note('The page is empty.'));
      const odd = (await lines()).find((line) => /\b(null|undefined|NaN)\b/.test(line));
      if (odd) note(`It says "${odd}".`);

      for (const opener of await openersOf(page, tried)) {
        await opener.click({ timeout: 1000 }).catch(() => undefined);
        await settled();
        if (!(await opened.count())) continue;
        if (!(await close(opened, settled))) {
          note('A dialog can’t be closed.');
          await page.reload();
        }
        break;
      }
    }
    await page.close();
    const texts = [...faults].map(([fault, place]) => `${place}: ${fault}`);
    expect(texts.join('\n')).toBe('');
  });
}

/** Moves inside the portal, without loading it anew. */
function goTo(page: Page, address: string) {
  return page.evaluate((address) => {
    history.pushState(null, '', address);
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);
}

/** Waits until the page asks for nothing more, or for long. */
function settling(page: Page) {
  const open = new Set<Request>();
  page.on('request', (request) => open.add(request));
  page.on('requestfinished', (request) => open.delete(request));
  page.on('requestfailed', (request) => open.delete(request));
  return async () => {
    for (let calm = 0, looks = 0; calm < 3 && looks < 250; looks++) {
      await page.waitForTimeout(20);
      calm = open.size ? 0 : calm + 1;
    }
    open.clear();
  };
}

/**
 * Up to three buttons of the page; what many pages have is tried on one of them. An export opens nothing,
 * and would still run when its page is left.
 */
async function openersOf(page: Page, tried: Set<string>): Promise<Locator[]> {
  const buttons = page.locator('main').locator('button:visible:enabled');
  const names = await buttons.evaluateAll((all) =>
    all.map((button) => (button.ariaLabel ?? button.textContent).replace(/\d/g, '').trim()),
  );
  const fresh = names.flatMap((name, index) =>
    /print|download/i.test(name) || tried.has(name) || names.indexOf(name) !== index ? [] : [index],
  );
  return fresh.slice(0, 3).map((index) => {
    tried.add(names[index]);
    return buttons.nth(index);
  });
}

/** Leaves the dialog, and the questions that it asks. */
async function close(opened: Locator, settled: () => Promise<void>): Promise<boolean> {
  for (let tries = 0; tries < 4 && (await opened.count()); tries++) {
    const top = opened.last();
    // A message inside may have one as well.
    const cross = top.locator('.btn-close').last();
    const isQuestion = (await top.getAttribute('role')) === 'alertdialog';
    const way =
      !isQuestion && (await cross.isVisible()) ? cross : top.locator('.modal-footer button');
    await way
      .first()
      .click({ timeout: 2000 })
      .catch(() => undefined);
    await settled();
  }
  return !(await opened.count());
}
