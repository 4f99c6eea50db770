/*
 * Drives the portal in a browser and checks what people see of the dashboard, its alerts and the
 * support cases. Each test signs in for itself; card finds a heading by its position, and partOf
 * finds places in a chart by colour, where there is no element to ask for. A failure or a delay is
 * arranged before the action that should meet it. Values that are read just once are read after an
 * expectation that waits, so that they don't come from a page that is still loading.
 */
import type { Locator, Page } from '@playwright/test';
import { choose, expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { closeDialog, logOut } from './moves.ts';
import { settling } from './walk.ts';

const card = (page: Page, index: number) =>
  page.locator('app-dashboard-card').nth(index).locator('h2').first();

test('the dashboard keeps the order of its cards, once it is saved', async ({ page }) => {
  await signIn(page, 'clara.client');
  await expect(page.locator('app-dashboard-card')).toHaveCount(8);
  // Both titles are read before anything moves, so the test depends on the order it finds and not
  // on fixed names.
  const first = (await card(page, 0).textContent())!;
  const below = (await card(page, 1).textContent())!;

  await page.getByRole('button', { name: 'Arrange dashboard' }).click();
  // The arrow key goes to whatever has the focus, so the first card must have it before the key is
  // pressed.
  await expect(page.getByRole('button', { name: first, exact: true })).toBeFocused();
  await page.keyboard.press('ArrowDown');
  // The first save is to fail and the second to succeed without arranging anew, so the moved order
  // has to outlive the failure.
  await provoke(page, 'serviceCall_UPDATE_userWidgetpreferences', 'failure');
  const save = page.getByRole('button', { name: 'Save' });
  const notice = page.getByRole('alertdialog');
  await save.click();
  await expect(notice).toContainText('Something went wrong');
  await closeDialog(notice);
  await save.click();
  await expect(notice).toContainText('Dashboard saved successfully.');
  await closeDialog(notice);
  await expect(card(page, 0)).toHaveText(below);

  // A new session shows that the order was kept beyond the page that changed it.
  await logOut(page);
  await signIn(page, 'clara.client');
  await expect(card(page, 0)).toHaveText(below);
  await expect(card(page, 1)).toHaveText(first);
});

/** The points of a chart that have a colour. */
function partOf(chart: Locator, colour: number[]): Promise<{ x: number; y: number }[]> {
  // This function runs in the browser and can't see the variables of the test, so the colour is
  // handed over as an argument.
  return chart.evaluate((canvas: HTMLCanvasElement, colour) => {
    const { width, height } = canvas;
    const { data } = canvas.getContext('2d')!.getImageData(0, 0, width, height);
    // Four bytes stand for a point, row after row. In a canvas 300 wide, point 605 has its bytes
    // from 2420 on and lies at x 5, y 2. With three shares in colour, the fourth byte, opacity,
    // isn't compared.
    return Array.from({ length: width * height }, (_, at) => at)
      .filter((at) => colour.every((share, index) => data[4 * at + index] === share))
      .map((at) => ({ x: at % width, y: Math.floor(at / width) }));
  }, colour);
}

test('a case from a quick link is in the list, the charts and on the dashboard', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.getByRole('button', { name: 'Ask for a Pay Correction' }).click();
  const form = page.getByRole('dialog');
  await expect(form.getByLabel('Subject')).toHaveValue('Pay correction');
  await choose(form, /Priority/, 'High');
  await form.getByRole('button', { name: 'Next' }).click();
  await form.getByLabel('Yes').check();
  await form.getByRole('button', { name: 'Submit' }).click();
  await form.locator('input[type=file]').setInputFiles({
    name: 'hours.txt',
    mimeType: 'text/plain',
    buffer: Buffer.from('38 hours, not 83'),
  });
  await form.getByRole('button', { name: 'UPLOAD' }).click();
  await expect(form).toContainText('File uploaded successfully');
  await closeDialog(form);
  await form.getByRole('button', { name: 'OK' }).click();

  await expect(page).toHaveURL('/client/support');
  await expect(page.getByText('New: 2')).toBeVisible();
  const chart = page.locator('canvas');
  const size = async () => (await partOf(chart, [157, 0, 107])).length;
  await expect.poll(size).toBeGreaterThan(1000);
  // More than 1000 points were just counted, so there is one at index 500. It is a canvas point
  // used as a click position, which fits as long as the canvas isn't scaled on the page.
  await chart.click({ position: (await partOf(chart, [157, 0, 107])).at(500) });
  // What is left of it is the legend's.
  await expect.poll(size).toBeLessThan(500);
  const row = page.getByRole('row', { name: 'Pay correction' });
  await row.getByRole('button', { name: 'Open' }).click();
  await expect(page.getByRole('dialog')).toContainText('Pay Correction');
  await page.keyboard.press('Escape');

  await page.getByRole('link', { name: 'Dashboard', exact: true }).click();
  const support = page.getByRole('region', { name: 'Support' });
  await expect(support.getByRole('row').nth(1)).toContainText('Pay correction');
});

test('who sees only their own cases gets no totals, and a new client can ask as well', async ({
  page,
}) => {
  await signIn(page, 'finn.few');
  await page.goto('/client/support');
  // Waiting for this row first matters: toBeHidden also passes for what isn't there yet, so the
  // two checks below would hold on an empty page.
  await expect(page.getByRole('row', { name: 'Pay day before the holiday' })).toBeVisible();
  await expect(page.getByRole('row', { name: 'Premium billed twice' })).toBeHidden();
  await expect(page.getByRole('heading', { name: 'Case Status' })).toBeHidden();

  await logOut(page);
  await signIn(page, 'nora.newclient');
  await page.getByRole('link', { name: 'Support' }).first().click();
  await expect(page).toHaveURL('/onboarding/support');
  await expect(page.getByText('No cases found.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Create Case' })).toBeVisible();
});

test('the cards keep their place while the alerts above them are read again', async ({ page }) => {
  const settled = settling(page);
  await signIn(page, 'clara.client');
  const alerts = page.getByRole('button', { name: 'View all alerts' });
  const placeOfCards = async () => (await card(page, 0).boundingBox())!.y;
  await expect(alerts).toBeVisible();
  await expect(card(page, 0)).toHaveText('Employee Activity');
  await settled();
  // The place is measured once the page has settled, because later it is compared to the exact
  // number.
  const before = await placeOfCards();

  // The hold must be in place before the reload, or the alerts could arrive before the cards are
  // measured without them.
  const answer = await holdUp(page, 'clientDashboardAlerts');
  await page.reload();
  await expect(card(page, 0)).toHaveText('Employee Activity');
  await expect(alerts).toBeHidden();
  await expect.poll(placeOfCards).toBe(before);
  answer();
  await expect(alerts).toBeVisible();
  // Measured once, without polling, so a jump that is corrected a moment later isn't waited out.
  expect(await placeOfCards()).toBe(before);
});

test('only a long alert is cut short', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.getByRole('button', { name: 'View all alerts' }).click();
  const alerts = page.getByRole('dialog').getByRole('article');
  await expect(alerts).toHaveCount(3);
  // A list of one text demands exactly one button among the three alerts, which is also why the
  // click below needs no choice.
  await expect(alerts.getByRole('button')).toHaveText(['READ MORE']);
  await alerts.getByRole('button').click();
  await expect(alerts.getByRole('button')).toHaveText(['READ LESS']);
});
