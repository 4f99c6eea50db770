/*
 * Completes the whole onboarding of a client, reads it again at the width of a phone, and submits
 * it. The function walk goes from page to page and hands each path to a callback: on the first
 * round this fills the page in and records its entries, on the second it compares them. Before the
 * second round the client logs out and in again, so the entries have to come from what was stored.
 */
import type { Page } from '@playwright/test';
import { choose, expect, provoke, signIn, test } from './fixtures.ts';
import { logOut, pageWidth } from './moves.ts';
import { next, submitOnboarding, wizard } from './onboarding-wizard.ts';
import { drawn } from './walk.ts';

/** What fields take that don't take any text. */
const texts: readonly [RegExp, string][] = [
  [/E-?mail/i, 'ines@example.com'],
  [/Phone|Fax|Contact Number/, '4805550199'],
  [/date|period (start|end)|Qualifying/i, '02/05/2027'],
  [/Routing|Security/, '122100024'],
  [/Account Number/, '4400'],
  [/Unique Entity/, 'HARBOR100700'],
  [/Zip/i, '85281'],
  [/State/, 'AZ'],
  [/Amount/, '12.50'],
  [/Balance|%|per Pay|Employees|EEO|Ext/, '12'],
  [/Code|SIC/, 'C-1'],
];

/** Answers all questions of a page, each with its first box, then their follow-ups. */
async function fillIn(page: Page) {
  const questions = page.locator('app-answer-field, app-onboarding-contacts fieldset');
  const own = '.rows > :is(app-text-field, app-select-box, app-date-field)';
  // Two rounds, as the answers of the first can bring up follow-up questions for the second. Lists
  // are filled in the first round only, so rows that turn up empty afterwards stay empty.
  for (const fields of [`${own}, app-entry-list`, own]) {
    await drawn(page);
    // The count is read again at each step, because a tick may add questions.
    for (let at = 0; at < (await questions.count()); at++)
      await questions.nth(at).getByRole('checkbox').first().check();
    for (const box of await page.locator('.ticks input').all()) await box.check();
    await drawn(page);
    const editable = page.locator(fields).locator('input:enabled, textarea');
    // The fields are collected once, before any is filled. Those that already hold a value are
    // passed over, so what is known of the client stays.
    for (const field of await editable.elementHandles()) {
      if (await field.inputValue()) continue;
      // Fields take a no-break space as a plain one.
      const label = await field.evaluate((input: HTMLInputElement) =>
        input.labels![0].innerText.replace('\u00a0', ' '),
      );
      if ((await field.getAttribute('role')) === 'combobox') {
        await field.click();
        // Takes the second option, so a list needs at least two. Escape closes a list that stays
        // open after the choice.
        await page.getByRole('option').nth(1).click();
        await page.keyboard.press('Escape');
      } else {
        await field.focus();
        // The first pattern that fits decides: "Zip Code" gets 85281, because Zip stands before
        // Code in the table. A label that fits none gets text made from itself, such as "My
        // Title".
        await page.keyboard.type(texts.find(([name]) => name.test(label))?.[1] ?? `My ${label}`);
      }
    }
  }
  await drawn(page);
}

/** Everything that stands on a page; "Same as Primary" is a help for typing, and isn't kept. */
const entries = (page: Page) =>
  page
    .locator('.rows :is(input, textarea):not(app-onboarding-contacts [type=checkbox])')
    .evaluateAll((fields: HTMLInputElement[]) =>
      fields.map(({ type, checked, value }) => (type === 'checkbox' ? checked : value)),
    );

/** Goes from the first page of the wizard to the last one. */
async function walk(page: Page, visit: (path: string) => Promise<void>) {
  await page.goto(`${wizard}/getting-started/general-information`);
  // The loop has no condition of its own and ends only on the last page, which is not handed to
  // visit.
  for (let path = ''; ;) {
    path = new URL(page.url()).pathname;
    if (path.endsWith('finalize-and-submit')) return;
    await page.locator('.rows').first().waitFor();
    await visit(path);
    await next(page);
    // The helper next doesn't wait. Without this line the loop could read the old path again and
    // visit the same page twice.
    await expect(page).not.toHaveURL(path);
  }
}

test('a new client completes what we know of it, finds it on the phone, and submits it', async ({
  page,
}) => {
  // Triples the time allowed, as the wizard is walked through twice.
  test.slow();
  const refuse = () =>
    provoke(page, 'getStep4abNsClImpUpdPayrollTaxes', 'refusal', 'No pay cycle is known.');
  await refuse();
  await signIn(page, 'nick.newcomer');
  await expect(page.getByRole('alert')).toContainText('Payroll Information: No pay cycle is known');
  await page.getByRole('link', { name: 'Finalize & Submit' }).click();
  await expect(page.getByText('Please validate Job Titles data table')).toBeVisible();
  await refuse();
  const typed: Record<string, unknown> = {};
  await walk(page, async (path) => {
    // Chosen before fillIn, which then leaves the field alone because it has a value.
    if (path.endsWith('business-structure')) await choose(page, 'Business Type', 'LLC*');
    await fillIn(page);
    typed[path] = await entries(page);
  });
  await expect(page.getByText('Nothing is missing')).toBeVisible();

  await logOut(page);
  await signIn(page, 'nick.newcomer');
  await page.setViewportSize({ width: 360, height: 800 });
  await walk(page, async (path) => {
    expect(await entries(page), path).toEqual(typed[path]);
    // A page wider than 360 would have to be scrolled sideways. The path is given as the message,
    // so a failure tells which page it was.
    expect(await pageWidth(page), path).toBe(360);
  });
  await submitOnboarding(page);
  await expect(page.getByText('6 out of 6 steps completed')).toBeVisible();
});
