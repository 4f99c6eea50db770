import { expect, signIn, test } from './fixtures.ts';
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
