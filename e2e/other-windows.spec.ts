/*
 * Checks that text typed in parts stays one value when the user looks into another browser window
 * in between, on a page of sample fields and in a timesheet, and that an order form keeps its text
 * when a phone number opens a new page. The first two tests share `openOther`, which opens the
 * second page once and returns a function that takes the focus away and gives it back on each
 * call. The third launches and closes a context of its own. Without a whole browser, none of them
 * runs.
 */
import { chromium, type Page } from '@playwright/test';
import { findWholeBrowser } from '../scripts/browser.mjs';
import { expect, signIn, test } from './fixtures.ts';
import { cell, openTimesheet, saveTimesheet } from './moves.ts';

// Playwright's own browser draws no windows: each page has the focus for ever.
const executablePath = findWholeBrowser();
test.use({ launchOptions: { executablePath } });
test.skip(!executablePath, 'Only a whole browser takes the focus from a page.');

/** Returns the function that looks into another window, does something there, and comes back. */
async function openOther(page: Page) {
  const other = await page.context().newPage();
  const session = await page.context().newCDPSession(page);
  // Brings one of the two pages to the front and sets the emulated focus of the first page to
  // match. It returns only once `document.hasFocus()` in that page agrees; otherwise the next key
  // could be typed before the focus has changed.
  const turn = async (hasFocus: boolean) => {
    await (hasFocus ? page : other).bringToFront();
    // Else the page believes that it has it.
    await session.send('Emulation.setFocusEmulationEnabled', { enabled: hasFocus });
    await expect.poll(() => page.evaluate(() => document.hasFocus())).toBe(hasFocus);
  };
  // The new page may have come to the front when it opened, so the first one gets the focus back
  // before the caller clicks or types.
  await turn(true);
  return async (task?: (other: Page) => Promise<unknown>) => {
    await turn(false);
    await task?.(other);
    await turn(true);
  };
}

test('who looks into another window goes on with what they were typing', async ({ page }) => {
  await page.goto('/development/fields');
  const away = await openOther(page);
  const values = page.getByLabel('Values');
  await expect(values).toContainText('"rate": null');
  const write = async (field: string, ...parts: string[]) => {
    await page
      .getByLabel(new RegExp(`^${field}`))
      .first()
      .click();
    for (const [index, part] of parts.entries()) {
      // Index 0 is falsy, so the look away falls only between parts: "31", away, ".75" must end as
      // 31.75.
      if (index) await away();
      await page.keyboard.type(part);
    }
  };
  for (const [field, parts, stored] of [
    ['Rate', ['31', '.75'], '"rate": 31.75'],
    ['Percentage', ['7.', '5'], '"percentage": 7.5'],
    ['Code', ['North ', 'Central ', 'Avenue'], '"code": "North Central Avenue"'],
    ['End Date', ['12/', '24/2026'], '"month": 12,\n    "day": 24'],
    ['Pay Code', ['Com', 'm'], '"payCode": "COM"'],
    ['Comment', ['To ', 'do'], '"comment": "To do"'],
  ] as const) {
    await write(field, ...parts);
    await page.keyboard.press('Tab');
    await expect(values).toContainText(stored);
  }

  await page.getByRole('radio', { name: 'Yes' }).check();
  // Nothing more is typed: the blank behind the text goes all the same.
  for (const key of ['Tab', 'Enter']) {
    // The empty second part causes a look away and back with nothing typed after it. "Lane " keeps
    // its blank through that, and loses it only with Tab or Enter.
    await write('Details', 'Lane ', '');
    await expect(values).toContainText('"details": "Lane "');
    await page.keyboard.press(key);
    await expect(values).toContainText('"details": "Lane"');
    await page.getByRole('textbox', { name: 'Details' }).clear();
  }
});

test('so in a timesheet, also when the portal opens there once more', async ({ page }) => {
  await signIn(page, 'clara.client');
  await openTimesheet(page);
  const away = await openOther(page);
  const hours = cell(page, 'Bose, Simon', 'Overtime');
  await hours.click();
  await page.keyboard.type('3');
  await away();
  await page.keyboard.type('.5');
  await page.keyboard.press('Enter');
  await expect(hours).toHaveValue('3.5');
  await saveTimesheet(page);

  await hours.click();
  await page.keyboard.type('4');
  // Both pages belong to one context and so share its cookies, yet the sign-in form in the other
  // must neither cut "4" off from ".25" nor keep the timesheet from being saved.
  await away(async (other) => {
    await other.goto('/');
    await expect(other.getByLabel('Username')).toBeVisible();
  });
  await page.keyboard.type('.25');
  await page.keyboard.press('Enter');
  await expect(hours).toHaveValue('4.25');
  await saveTimesheet(page);
});

test('a half-written order outlives a call to a number for which the browser opens a web page', async ({
  baseURL,
}) => {
  // A private window, as journeys have, knows no such page.
  const context = await chromium.launchPersistentContext('', { executablePath, baseURL });
  const page = await context.newPage();
  await signIn(page, 'clara.client');
  const session = await context.newCDPSession(page);
  // A browser normally asks the user before a site may handle a kind of link; this mode accepts
  // without the question, which no test could click.
  await session.send('Page.setRPHRegistrationMode', { mode: 'autoAccept' });
  await page.evaluate(() => navigator.registerProtocolHandler('tel', '/settings.js?call=%s'));
  await page.goto('/client/hr-resources/reorder-form');
  const city = page.getByLabel('City');
  await city.fill('Tucson');
  // The wait starts before the click, as a page that opens at once would otherwise be missed.
  const opened = context.waitForEvent('page');
  await page.getByTitle('PHONE').first().click();
  // The browser puts the whole `tel:` address in place of `%s`, hence `call=tel`.
  await expect(await opened).toHaveURL(/call=tel/);
  await expect(city).toHaveValue('Tucson');
  await context.close();
});
