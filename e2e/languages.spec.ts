import type { Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures.ts';

/** Words that both languages share, names, and what the journey itself brings along. */
const shared = [
  'Telvaro',
  'Telvaro Logo',
  'Mirandel',
  'Federal',
  'English',
  'Español',
  'Emma Employee',
  'Future Capital',
  // The carousel's own words, which come in English alone.
  'Slide 1 of 1',
  'No',
];

const replies = /\/(KALDUVO|SVServices|SVMS|webAuth)\//;

/** What the user can read or hear on the page. */
function textsOf(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const texts: (string | null)[] = [];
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

/** Reads each page of the employee portal that a link leads to, and one that doesn't exist. */
async function readPortal(page: Page): Promise<Map<string, string>> {
  const places = new Map<string, string>();
  const addresses = new Set(['/employee/dashboard', '/employee/nowhere']);
  for (const address of addresses) {
    await page.goto(address);
    await expect(page.locator('h1')).toBeVisible();
    await page.waitForLoadState('networkidle');
    for (const text of await textsOf(page)) places.set(text, address);
    const links = await page.locator('a[href^="/employee/"]').all();
    for (const link of links) addresses.add((await link.getAttribute('href'))!);
  }
  return places;
}

test('an employee finds every text in both languages', async ({ browser, baseURL }) => {
  test.slow();
  let data = '';
  const read = async (locale: string) => {
    const context = await browser.newContext({ baseURL, locale });
    const page = await context.newPage();
    await page.route(replies, async (route) => {
      const response = await route.fetch();
      const text = await response.text();
      data += text;
      await route.fulfill({ response });
    });
    await signIn(page, 'emma.employee');
    const places = await readPortal(page);
    await context.close();
    return places;
  };
  const [english, spanish] = await Promise.all([read('en-US'), read('es-MX')]);

  // What the back office sends is the same in both, also where its numbers are masked.
  const isTranslated = (text: string) =>
    text
      .replace(/^X+(?=\d{4}$)/, '')
      .split(/[,:|()·]| - /)
      .map((part) => part.trim())
      .every((part) => !/\p{L}{2}/u.test(part) || shared.includes(part) || data.includes(part));
  const missing = [...spanish].filter(([text]) => english.has(text) && !isTranslated(text));
  expect(missing).toEqual([]);
});
