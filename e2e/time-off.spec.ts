import { choose, dayText, expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { closeDialog, openTasks, pageWidth } from './moves.ts';

const timeOff = '/employee/compensation/paidTimeOff';

/** A day after the second Friday from now */
const day = (daysLater: number) => dayText(((12 - new Date().getDay()) % 7) + 7 + daysLater);

test.describe('on a phone in Spanish', () => {
  test.use({ locale: 'es-US', viewport: { width: 360, height: 740 }, hasTouch: true });

  test('an employee asks for Friday to Monday, and the supervisor approves', async ({
    page,
    browser,
    baseURL,
  }) => {
    await signIn(page, 'sergio.several', { company: '1002' });

    const card = page.getByRole('region', { name: 'Tiempo libre' });
    await card.getByRole('button', { name: 'Solicitar', exact: true }).click();
    const dialog = page.getByRole('dialog', { name: 'Solicitar tiempo libre' });
    await choose(dialog, 'Tipo', 'Vacation - Days Off');
    await dialog.getByRole('button', { name: 'Calendario' }).first().click();
    await expect(page.getByRole('combobox', { name: 'Elegir el mes' })).toContainText('ene');
    await page.keyboard.press('Escape');
    await dialog.getByLabel('Desde').fill(day(0));
    await dialog.getByLabel('Hasta').fill(day(3));
    await expect(dialog.getByLabel(`Horas ${day(1)}`)).toBeDisabled();
    await dialog.getByLabel(`Horas ${day(0)}`).tap();
    // Who dictates sees each part until all has been said.
    const keyboard = await page.context().newCDPSession(page);
    for (const text of ['7', '7,', '7,5']) {
      const caret = { selectionStart: text.length, selectionEnd: text.length };
      await keyboard.send('Input.imeSetComposition', { text, ...caret });
    }
    await keyboard.send('Input.insertText', { text: '7,5' });
    await expect(dialog.getByText('= 7 h 5 min')).toBeVisible();
    await dialog.getByLabel(`Horas ${day(3)}`).fill('8');
    expect(await pageWidth(page)).toBeLessThanOrEqual(360);

    await provoke(page, 'clientEmployeeSetRequestTimeOff', 'refusal', 'Not in this season.');
    const submit = dialog.getByRole('button', { name: 'Enviar' });
    await submit.click();
    await expect(dialog.getByRole('alert')).toHaveText('Not in this season.');
    await expect(submit).toBeDisabled();
    await dialog.getByLabel(`Horas ${day(0)}`).fill('7.30');
    await submit.click();
    await page
      .getByRole('alertdialog', { name: 'Solicitud enviada' })
      .getByRole('button', { name: 'Cerrar' })
      .last()
      .click();

    const other = await browser.newContext({
      baseURL,
      locale: 'en-US',
      viewport: { width: 1280, height: 800 },
      hasTouch: false,
    });
    const supervisor = await other.newPage();
    await signIn(supervisor, 'lena.works');
    await supervisor.goto('/employee/dashboard');
    const tasks = await openTasks(supervisor);
    const request = tasks.getByRole('row', { name: /^TIME OFF REQUEST.*Several, Sergio/ });
    await request.getByRole('button', { name: 'TIME OFF REQUEST' }).click();
    await expect(tasks.getByRole('row', { name: /^Hours 15\.50/ })).toBeVisible();
    await tasks.getByRole('button', { name: 'Submit', exact: true }).click();
    await expect(tasks.getByRole('status')).toContainText('Your approval has been saved');
    await other.close();

    await page.goto(timeOff);
    await page.getByRole('tab', { name: 'Planificado' }).click();
    const planned = page.getByRole('row').filter({ hasText: day(0) });
    await expect(planned).toContainText('15.50');
    await expect(planned).toContainText('Lena Leads');
  });
});

test('a request is kept until it is given up, made once, and cancelled', async ({ page }) => {
  await signIn(page, 'emma.employee');
  await page
    .getByRole('region', { name: 'Time Off' })
    .getByRole('link', { name: 'History' })
    .click();
  await page.getByRole('tab', { name: 'Planned' }).click();
  const ask = page.getByRole('button', { name: 'Request Time Off' });
  await page.route('**/*.js', (route) => route.abort());
  await ask.click();
  const notice = page.getByRole('alertdialog', { name: 'Notice' });
  await closeDialog(notice);
  await page.unroute('**/*.js');
  await ask.dblclick();
  const dialog = page.getByRole('dialog', { name: 'Request Time Off' });
  await choose(dialog, 'Type', 'Sick - Illness');
  await dialog.getByLabel('Start Date').fill(day(0));
  await dialog.getByLabel('End Date').fill(day(0));
  await dialog.getByLabel(`Hours ${day(0)}`).fill('4');
  await page.goBack();
  const question = page.getByRole('alertdialog', { name: 'Confirm' });
  await expect(question).toContainText('Are you sure you want to cancel the request time off?');
  await question.getByRole('button', { name: 'No' }).click();
  await expect(dialog.getByLabel(`Hours ${day(0)}`)).toHaveValue('4');

  await provoke(page, 'clientEmployeeSetRequestTimeOff', 'lost');
  const goOn = await holdUp(page, 'clientEmployeeGetRequestTimeOffPlanned');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  // Too late to call it off.
  await page.keyboard.press('Escape');
  goOn();
  const sent = page.getByRole('alertdialog', { name: 'Request Submitted Sucessfully' });
  await closeDialog(sent);
  await expect(question).toBeHidden();
  const planned = page.getByRole('row').filter({ hasText: day(0) });
  await expect(planned).toHaveCount(1);

  await planned.getByRole('checkbox').click();
  await question.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByRole('status')).toContainText('has been cancelled');
  await expect(planned).toContainText('Cancelled');
  await expect(planned.getByRole('checkbox')).toBeHidden();

  await page.getByRole('button', { name: 'Estimate Time Off' }).click();
  const estimate = page.getByRole('dialog', { name: 'Estimate Available Time Off' });
  const balance = estimate.getByRole('heading', { name: /^Estimated balance on/ });
  await estimate.getByLabel('Select Date').fill(day(0));
  await expect(balance).toBeVisible();
  await estimate.getByLabel('Select Date').fill('01/10/2020');
  await page.keyboard.press('Tab');
  await expect(estimate).toContainText('Not before');
  await expect(balance).toBeHidden();
});

test('who has no supervisor is told so, and a failed card can be asked for again', async ({
  page,
}) => {
  await signIn(page, 'silas.single');
  const card = page.getByRole('region', { name: 'Time Off' });
  await expect(card.getByRole('button', { name: 'Estimate' })).toBeHidden();
  await card.getByRole('button', { name: 'Request', exact: true }).click();
  const warning = page.getByRole('alertdialog', { name: 'Warning' });
  await expect(warning).toContainText('missing reports to manager');
  await closeDialog(warning);

  await provoke(page, 'compensationPTOSummary', 'failure');
  await page.reload();
  await expect(card.getByRole('button', { name: 'Request', exact: true })).toBeVisible();
  await card.getByRole('button', { name: 'Try again' }).click();
  await expect(card.getByText('Vacation')).toBeVisible();
});
