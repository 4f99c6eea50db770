/*
 * Reads pay in the browser as employees do: pay stubs, annual summary, tax forms, garnishments and
 * time off, on a phone, in Spanish and on the default screen. Several paths lead from a dashboard
 * card or a list into a dialog, and check on the way what is hidden, kept or cleared. Helpers find
 * a card by its name, unpack the text of a printed PDF and imitate going back on a phone. Held
 * calls and provoked answers are set up before the click that needs them.
 */
import { inflateSync } from 'node:zlib';
import type { Page } from '@playwright/test';
import {
  choose,
  expect,
  holdUp,
  lastYear,
  nextDocument,
  provoke,
  signIn,
  startOnPhone,
  test,
} from './fixtures.ts';
import { closeDialog, download, pageWidth } from './moves.ts';

const card = (page: Page, name: string) => page.getByRole('region', { name, exact: true });

/** What stands on the pages of a PDF: they are compressed, as its pictures are. */
function textOf(pdf: Buffer): string {
  // latin1 turns each byte into one character and back, so the packed data survives the search as
  // text. The s flag lets the dot cross line breaks inside a stream, and the lazy match ends at
  // the nearest endstream.
  const streams = pdf.toString('latin1').matchAll(/stream\n(.*?)\nendstream/gs);
  // A zlib stream commonly begins with the byte 0x78. Streams that begin otherwise, and empty
  // ones, are left out, because inflateSync throws on data that is not zlib.
  return [...streams]
    .map(([, packed]) => Buffer.from(packed, 'latin1'))
    .filter(([first]) => first === 0x78)
    .map((packed) => inflateSync(packed).toString('latin1'))
    .join('\n');
}

/** Escape asks the browser for the same; the page's own handling of the key must not see it. */
async function goBackOnAndroid(page: Page) {
  // The listener sits on the window in the capture phase, so it gets the key before handlers
  // further down. It stops the event but not the browser's own response to Escape, and once
  // removes it after one key.
  await page.evaluate(() =>
    addEventListener('keydown', (key) => key.stopImmediatePropagation(), {
      capture: true,
      once: true,
    }),
  );
  await page.keyboard.press('Escape');
}

test.describe('on a phone', () => {
  test.use({
    viewport: { width: 360, height: 740 },
    hasTouch: true,
    userAgent:
      'Mozilla/5.0 (Linux; Android 15) AppleWebKit/537.36 Chrome/140.0 Mobile Safari/537.36',
  });

  test('an employee goes from the dashboard into the latest pay stub and back', async ({
    page,
  }) => {
    await signIn(page, 'emma.employee');
    const recent = card(page, 'Recent Pay Stubs');
    await expect(recent.getByRole('button', { name: /^View / })).toHaveCount(3);
    await recent
      .getByRole('button', { name: /^View / })
      .first()
      .click();

    const stub = page.getByRole('dialog', { name: /^Pay stub details for Emma Employee - E1/ });
    await expect(stub.getByText('Pay Date')).toBeInViewport();
    await expect(stub.getByText('NET PAY')).toBeInViewport();
    await expect(stub.getByRole('button', { name: 'View Earnings Details' })).toHaveCount(0);
    await stub.getByText('Total Taxes').click();
    await expect(stub.getByRole('cell', { name: 'Social Security' })).toBeVisible();
    await stub.getByText('NET PAY').click();
    await expect(stub.getByRole('cell', { name: /^XXXX/ }).first()).toBeVisible();

    const statement = await download(stub.getByRole('button', { name: 'View Pay Statement' }));
    expect(statement.name).toMatch(/^E1\d+_PayStub_\d{13}\.pdf$/);

    // Held sideways, the phone leaves little room beside a heading and buttons.
    const sideways = { width: 740, height: 360 };
    await page.setViewportSize(sideways);
    // The layout may lag behind the new size, so the box is polled until it fills the screen: 740
    // by 360 from the top left corner.
    await expect
      .poll(() => stub.locator('.modal-content').boundingBox())
      .toEqual({ x: 0, y: 0, ...sideways });
    await page.setViewportSize({ width: 360, height: 740 });

    // The page after the sign-in is the first one, and "back" would leave the portal.
    await goBackOnAndroid(page);
    await expect(stub).toBeHidden();
    await recent.getByRole('link', { name: 'All Pay Stubs' }).click();
    await page.getByRole('table', { name: 'Pay Stubs' }).getByRole('button').first().click();
    await expect(stub.getByText('NET PAY')).toBeInViewport();
    // Here the list was opened before the dialog, so going back has to close the dialog and stay
    // on the list, not leave for the page before.
    await page.goBack();
    await expect(stub).toBeHidden();
    await expect(page).toHaveURL(/payStubs$/);
  });

  test('an employee asks again for a year that failed', async ({ page }) => {
    await signIn(page, 'emma.employee');
    // The page loads its first year by itself, so the failure has to be in place before the page
    // is opened.
    await provoke(page, 'compensationEEPayStubData', 'failure');
    await page.goto('/employee/compensation/payStubs');
    const run = page.getByRole('button', { name: 'View Report' });
    await expect(page.getByRole('alert')).toBeVisible();
    await run.click();
    const rows = page.getByRole('table', { name: 'Pay Stubs' }).locator('tbody tr');
    await expect(rows.first()).toContainText('$');
    await expect(run).toBeDisabled();

    // Early in January, the page begins with last year.
    const earlier = `${Number(lastYear) - 1}`;
    await choose(page, 'Year', earlier);
    await provoke(page, 'compensationEEPayStubData', 'refusal', 'The archive is closed.');
    await run.click();
    await expect(page.getByRole('alert')).toContainText('The archive is closed.');
    // The rows shown before must go, or they would pass for those of the refused year.
    await expect(rows).toHaveCount(0);
    await run.click();
    await expect(rows.first()).toContainText(earlier);
    await rows.first().getByRole('button').click();
    await expect(page.getByRole('dialog')).toContainText('NET PAY');
    expect(await pageWidth(page)).toBe(360);
  });

  test('an employee goes on by the menu while a tax form is prepared', async ({ page }) => {
    await signIn(page, 'emma.employee');
    await page.goto('/employee/compensation/tax-statements');
    const goOn = await holdUp(page, 'getDynamicW2EmpPDFFormData');
    // The download is awaited from before the click, while its answer is held; it has to arrive
    // although the employee has moved on to another page by then.
    const file = page.waitForEvent('download');
    await page.getByRole('button', { name: /^W-2 / }).click();
    await expect(page.getByText('Preparing')).toBeVisible();
    await page.getByRole('button', { name: 'Menu' }).click();
    await page.getByRole('link', { name: 'Profile' }).click();
    await expect(page).toHaveURL(/profile/);
    goOn();
    expect((await file).suggestedFilename()).toMatch(/W2\.pdf$/);
  });

  test.describe('in Spanish', () => {
    test.use({ locale: 'es-US' });

    test('an employee of two companies reads pay in Spanish', async ({ page }) => {
      // Set up before the sign-in. The failing call stays unnoticed until the PDF of the stub is
      // opened, which has to end in the notice.
      await startOnPhone(page, { failing: ['FileOpener.open'] });
      await signIn(page, 'sergio.several', { company: '1001' });
      const recent = card(page, 'Recibos de pago recientes');
      await card(page, 'Resumen de pago').getByRole('button', { name: 'Mostrar' }).click();
      await expect(recent.getByRole('cell', { name: /^\$/ })).toHaveCount(3);
      // Over a slow connection the first pay stub takes a while to open.
      await page.route(/chunk-/, async (route) => {
        // The chunk is let through only once the loading dialog is on show, which proves that the
        // wait is visible.
        await expect(page.getByRole('dialog', { name: 'Cargando...' })).toBeVisible();
        await route.continue();
      });
      await recent.getByRole('button', { name: /^Ver / }).first().click();
      const stub = page.getByRole('dialog', { name: /^Recibo de pago de Sergio Several/ });
      // Paid by check: nothing stands below the net pay.
      await expect(stub.getByText('PAGO NETO')).toBeInViewport();
      // A chunk loaded later would wait in vain for the loading dialog, so the route ends here.
      await page.unroute(/chunk-/);
      await stub.getByText('Total de impuestos').click();
      await expect(stub.getByRole('columnheader', { name: 'Monto' })).toBeVisible();
      await stub.getByRole('button', { name: 'Ver recibo en PDF' }).click();
      const notice = page.getByRole('alertdialog', { name: 'Aviso' });
      await expect(notice).toHaveAccessibleDescription(/^Algo salió mal/);
      await notice.getByRole('button', { name: 'Cerrar' }).last().click();
      await stub.getByRole('button', { name: 'Cerrar' }).first().click();

      await page.goto('/employee/compensation/annualPaySummary');
      await page.getByRole('button', { name: 'Resumen de ingresos' }).click();
      await page.getByRole('button', { name: 'Detalle de impuestos' }).last().click();
      await expect(page.getByRole('cell', { name: 'Social Security' })).toBeVisible();

      await page.goto('/employee/compensation/paidTimeOff');
      await page.getByRole('button', { name: 'Ver detalles' }).click();
      const entries = page.getByRole('dialog').getByRole('table');
      await expect(entries.getByRole('columnheader')).toHaveCount(5);
      // Indices begin at 0, so this is the fifth cell; ratio 1 wants it in view in full on a
      // screen 360 wide.
      await expect(entries.getByRole('cell').nth(4)).toBeInViewport({ ratio: 1 });
    });
  });
});

test('amounts show and hide on all cards, and are hidden again on the way back', async ({
  page,
}) => {
  await signIn(page, 'dora.dockets');
  const [summary, recent] = [card(page, 'Pay Summary'), card(page, 'Recent Pay Stubs')];
  await expect(summary).toContainText('Check');
  await expect(summary).not.toContainText('$');
  await recent.getByRole('button', { name: 'Show' }).click();
  await expect(summary).toContainText('$');
  await expect(recent.getByRole('cell', { name: /^\$/ })).toHaveCount(5);
  const ring = (await summary.getByRole('img', { name: /^Net Pay: \$/ }).boundingBox())!;
  // The point lies near the right edge at half height, on the ring and not in its middle: a box at
  // x 200 and 100 wide gives x 290.
  await page.mouse.move(ring.x + ring.width * 0.9, ring.y + ring.height / 2);
  await expect(page.getByRole('tooltip')).toContainText(/Net Pay.*\$/);

  await recent.getByRole('link', { name: 'All Pay Stubs' }).click();
  await expect(page.getByRole('table', { name: 'Pay Stubs' })).toContainText('$');
  // Recording starts after the list has loaded, so only requests of the way back are seen. The
  // cards have to come back without asking for their amounts again.
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  await page.getByRole('link', { name: 'Dashboard' }).click();
  await expect(recent.getByRole('button', { name: 'Show' })).toBeVisible();
  await expect(summary).not.toContainText('$');
  expect(asked.filter((url) => /Dashboard(MyPaySummary|PayStubs)/.test(url))).toEqual([]);
});

test('the pay stubs of a year add up to its summary', async ({ page }) => {
  await signIn(page, 'emma.employee');
  await page.getByRole('link', { name: 'Compensation' }).click();
  await expect(page).toHaveURL(/payStubs$/);
  const stubs = page.getByRole('table', { name: 'Pay Stubs' });
  await expect(stubs).toContainText('$');
  // allInnerTexts does not wait, so the table must show an amount first.
  const amounts = await stubs.getByRole('cell', { name: /^-?\$/ }).allInnerTexts();
  // -$1,250.50 becomes -1250.50 once the dollar sign and the comma are gone.
  const total = amounts.reduce((sum, text) => sum + Number(text.replace(/[$,]/g, '')), 0);

  await stubs
    .getByRole('button', { name: /^Actions/ })
    .first()
    .click();
  await page.getByRole('button', { name: 'View Earning Details' }).click();
  const earnings = page.getByRole('dialog', { name: /^Earning Details/ });
  await expect(earnings.getByRole('cell', { name: 'Regular' }).first()).toBeVisible();
  await closeDialog(earnings);

  await page.getByRole('link', { name: 'Annual Pay Summary' }).click();
  const row = page.getByRole('row', { name: /^Net Pay/ });
  // Formatting rounds to cents, which also drops the tiny remainders of adding decimals: 1234.5
  // becomes $1,234.50.
  const text = total.toLocaleString('en-US', { style: 'currency', currency: 'USD' });
  await expect(row).toContainText(text);
});

test('an employee prints one docket while another is chosen', async ({ page }) => {
  await signIn(page, 'dora.dockets');
  await page.goto('/employee/compensation/garnishments');
  const box = page.getByRole('combobox', { name: 'Docket' });
  await box.click();
  await expect(page.getByRole('option').nth(1)).toBeVisible();
  // These texts are taken at once, hence the wait for the second option; the test needs two
  // dockets.
  const [first, second] = await page.getByRole('option').allInnerTexts();
  await page.getByRole('option', { name: first }).click();
  await provoke(page, 'compensationGarnishmentHistory', 'refusal', 'The payments are archived.');
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByText('Maricopa County Superior Court')).toBeVisible();
  await page.getByRole('button', { name: 'History' }).click();
  await expect(page.getByRole('alert')).toContainText('The payments are archived.');
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByRole('table', { name: 'History' })).toContainText('$');

  // Only chosen, not run: the report on show is still that of the first docket, and that one has
  // to be printed.
  await choose(page, 'Docket', second);
  const preview = nextDocument(page);
  await page.getByRole('button', { name: 'Print' }).click();
  expect(await preview).toMatch(/^blob:/);
  // A blob address can be read only inside the browser, so the page fetches it and hands the bytes
  // over as plain numbers.
  const bytes = await page.evaluate(
    async (address) => [...new Uint8Array(await (await fetch(address)).arrayBuffer())],
    await preview,
  );
  const printed = textOf(Buffer.from(bytes));
  // The part of the option before its first space is what is looked for in the PDF.
  const [shown, other] = [first, second].map((text) => text.split(' ')[0]);
  expect(printed).toContain(shown);
  expect(printed).not.toContain(other);
});

test('who has just begun is told what there is not yet', async ({ page }) => {
  await signIn(page, 'nell.newhire');
  await expect(card(page, 'Pay Summary')).toContainText('once you have been paid');
  await expect(card(page, 'Time Off')).toContainText('not enrolled in a time off plan yet');
  await card(page, 'Recent Pay Stubs').getByRole('link', { name: 'All Pay Stubs' }).click();
  await expect(page.getByText('You have no pay stubs yet.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'View Report' })).toBeDisabled();
});
