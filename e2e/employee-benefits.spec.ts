/*
 * Walks an employee through the benefits pages in a real browser, once in English on a phone-sized
 * screen and once in Spanish. Each test is one long path: sign in, leave the dashboard by a card's
 * button, then go on by links and dialogs, so a step counts on the page that the step before it
 * left open. Locators are looked up again at every use, which lets one constant stand for several
 * dialogs in turn.
 */
import { choose, expect, provoke, signIn, test } from './fixtures.ts';
import { closeDialog, pageWidth } from './moves.ts';

test.use({
  viewport: { width: 360, height: 740 },
  hasTouch: true,
  userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15',
});

test('an employee finds the document of a plan, the accounts and the 401(k)', async ({ page }) => {
  await signIn(page, 'paula.works');
  const card = page.getByRole('region', { name: '401(k) and Benefits' });
  await expect(card).toContainText(/Vested Balance\s*\$/);
  await provoke(page, 'benefitsGetEmpPlans', 'failure');
  await card.getByRole('button', { name: 'Medical Plans' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();

  const medical = page.getByRole('article').filter({ hasText: 'Valley Choice Medical' });
  await medical.getByRole('button', { name: 'Details' }).click();
  const details = page.getByRole('dialog');
  await expect(details).toContainText('Out of Network');
  const summary = details.getByRole('link', { name: 'Summary of Benefits and Coverage' });
  const address = await summary.getAttribute('href');
  // The year is worked out at run time: in 2027 the address has to contain "/2027_MED.pdf".
  expect(address).toContain(`/${new Date().getFullYear()}_MED.pdf`);
  // The check above fails on a missing link, so the address is there by now. page.request sends
  // the cookies of the signed-in page along.
  expect((await page.request.get(address!)).ok()).toBe(true);
  await closeDialog(details);

  await page.getByRole('button', { name: 'Group Benefit Plans' }).click();
  await page.getByRole('link', { name: 'Flexible Spending' }).click();
  const account = page.getByRole('article').filter({ hasText: 'Flexible Spending Account' });
  await expect(account).toContainText('$1,300.00');
  await account.getByRole('button', { name: 'Details' }).click();
  await expect(details.getByRole('link')).toHaveCount(3);
  await closeDialog(details);
  const tokens: string[] = [];
  // match gives one entry for an address that ends in CCAuthToken and null for others, which adds
  // nothing. The listener has to be in place before the double click, whose two clicks may ask for
  // one token only.
  page.on('request', (request) => tokens.push(...(request.url().match(/CCAuthToken$/) ?? [])));
  const site = page.waitForEvent('popup');
  await account.getByRole('button', { name: 'Carrier Website' }).dblclick();
  await (await site).close();
  expect(tokens).toHaveLength(1);

  await page.getByRole('button', { name: 'Flexible Spending' }).click();
  await page.getByRole('link', { name: 'Retirement Plan' }).click();
  await expect(page.getByRole('main')).toContainText('Portals, Paula');
  // The year on show may be asked for again.
  const viewReport = page.getByRole('button', { name: 'View Report' });
  await expect(viewReport).toBeDisabled();
  await choose(page, 'Year', /^\d{4}$/);
  await viewReport.click();
  // Once the report has run for the chosen year, the button waits for another choice.
  await expect(viewReport).toBeDisabled();
  await page.getByRole('button', { name: '401(k) Payroll Summary' }).click();
  await page.getByRole('button', { name: 'Current 401(k) Account Balance' }).click();
  await expect(page.getByRole('main')).toContainText('5.25%');
  expect(await pageWidth(page)).toBe(360);
});

test.describe('in Spanish', () => {
  test.use({ locale: 'es-US' });

  test('an employee reads about a plan without a year', async ({ page }) => {
    await signIn(page, 'sergio.several', { company: '1001' });
    await page
      .getByRole('region', { name: '401(k) y beneficios' })
      .getByRole('button', { name: 'Planes auxiliares' })
      .click();
    await expect(page.getByRole('heading', { name: 'Planes auxiliares' })).toBeInViewport();
    const vision = page.getByRole('article').filter({ hasText: 'Clear View Vision' });
    await expect(vision).toContainText('Su costo');
    await vision.getByRole('button', { name: 'Detalles' }).click();
    const summary = page.getByRole('link', { name: 'Resumen de beneficios y cobertura' });
    await expect(summary).toHaveAttribute('href', /\/\d{4}_VIS\.pdf$/);
  });
});
