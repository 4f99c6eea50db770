import type { Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures.ts';
import { close, goTo, openersOf, settling } from './walk.ts';

/** Words that both languages share, names, and what the journey itself brings along. */
const shared = [
  'Telvaro',
  'Telvaro Logo',
  'Mirandel',
  'Federal',
  'Individual',
  'Portal',
  'English',
  'Español',
  'Future Capital',
  'Chrome 60.x',
  'Firefox 55.x',
  'Safari 8.x',
  'No',
];

const replies = /\/(KALDUVO|SVServices|SVMS|webAuth)\//;

/** What the user can read or hear on the page. */
function textsOf(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const texts: (string | null)[] = [document.title];
    for (const element of document.body.querySelectorAll('*')) {
      if (!element.checkVisibility({ visibilityProperty: true })) continue;
      if (element.matches('script, style')) continue;
      for (const node of element.childNodes) {
        if (node.nodeType === Node.TEXT_NODE) texts.push(node.textContent);
      }
      for (const name of ['aria-label', 'placeholder', 'title', 'alt']) {
        texts.push(element.getAttribute(name));
      }
    }
    return texts.flatMap((text) => text?.replace(/\s+/g, ' ').trim() || []);
  });
}

/** Reads each page of the employee portal that a link leads to, with its first dialogs and menus. */
async function readPortal(page: Page, start: readonly string[]): Promise<Map<string, string>> {
  const places = new Map<string, string>();
  const read = async (place: string) => {
    for (const text of await textsOf(page)) places.set(text, places.get(text) ?? place);
  };
  const settled = settling(page);
  const opened = page.locator('[role=dialog], [role=alertdialog]');
  const tried = new Set<string>();
  const addresses = new Set(start);
  for (const address of addresses) {
    await goTo(page, address);
    await settled();
    await read(address);
    const links = page.locator('a[href^="/employee/"]');
    const found = await links.evaluateAll((all) => all.map((link) => link.getAttribute('href')!));
    for (const link of found) addresses.add(link);
    for (const opener of await openersOf(page, tried)) {
      const name = await opener.innerText({ timeout: 1000 }).catch(() => '');
      await opener.click({ timeout: 1000 }).catch(() => undefined);
      await settled();
      await read(`${address}, ${name}`);
      if (!(await close(opened, settled)) || !page.url().endsWith(address)) {
        await page.goto(address);
        await settled();
      }
    }
  }
  return places;
}

for (const [who, user, start] of [
  ['an employee', 'emma.employee', ['/employee/dashboard', '/employee/nowhere']],
  [
    'a supervisor',
    'lena.works',
    [
      '/employee/dashboard',
      '/employee/dashboard/time-off-planned',
      '/employee/dashboard/approval-requests-processed',
    ],
  ],
] as const) {
  test(`${who} finds every text in both languages`, async ({ browser, baseURL }) => {
    test.slow();
    let data = '';
    const read = async (locale: string) => {
      const context = await browser.newContext({ baseURL, locale });
      const page = await context.newPage();
      await page.route(replies, async (route) => {
        const response = await route.fetch();
        const text = await response.text();
        // Without the names of the members, which are English words.
        data += text.replace(/\\?"\w+\\?"\s*:/g, ' ');
        await route.fulfill({ response });
      });
      await signIn(page, user);
      const places = await readPortal(page, start);
      await page.unrouteAll({ behavior: 'ignoreErrors' });
      await context.close();
      return places;
    };
    const [english, spanish] = await Promise.all([read('en-US'), read('es-MX')]);

    // What the back office sends is the same in both, also where its numbers are masked.
    const isTranslated = (text: string) =>
      text
        // The user's initials, beside the name
        .replace(/^\p{Lu}{2} (?=\p{L}+, )/u, '')
        .split(/[,:|()·]| - /)
        .map((part) => part.replace(/X*\d+$/, '').trim())
        .every((part) => !/\p{L}{2}/u.test(part) || shared.includes(part) || data.includes(part));
    const missing = [...spanish].filter(([text]) => english.has(text) && !isTranslated(text));
    expect(missing).toEqual([]);
  });
}

test('a client with a Spanish browser hears what is English in English', async ({
  browser,
  baseURL,
}) => {
  const context = await browser.newContext({ baseURL, locale: 'es-MX' });
  const page = await context.newPage();
  const [english, spanish] = [page.locator(':lang(en)'), page.locator(':lang(es)')];
  await signIn(page, 'clara.client');
  await expect(page.getByRole('link', { name: 'Payroll', exact: true }).and(english)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Arrange dashboard' }).and(english)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Cerrar sesión' }).and(spanish)).toBeVisible();
  await page.goto('/client/employees/employee/E10007/details/personal');
  await page.getByRole('button', { name: 'Editar' }).and(spanish).click();
  await expect(page.getByRole('button', { name: 'Cancelar' }).and(spanish)).toBeVisible();
  await context.close();
});
