import type { Browser, BrowserContextOptions, Locator, Page } from '@playwright/test';
import { choose, dayText, expect, signIn, test } from './fixtures.ts';
import { closeDialog, decide, logOut, openRequest, openTasks } from './moves.ts';
import { submitOnboarding } from './onboarding-wizard.ts';

const sergio = { name: 'Several, Sergio', user: 'sergio.several', company: '1002' };

const phone = { locale: 'es-US', viewport: { width: 360, height: 740 }, hasTouch: true };
const desk = { locale: 'en-US', viewport: { width: 1280, height: 800 }, hasTouch: false };

/** Somebody else at another device */
async function person(
  browser: Browser,
  baseURL: string | undefined,
  device: BrowserContextOptions,
  user: string,
  company = '',
): Promise<Page> {
  const context = await browser.newContext({ baseURL, ...device });
  const page = await context.newPage();
  await signIn(page, user, { company });
  return page;
}

/** On a phone */
async function openFromMenu(page: Page, name: string) {
  await page.getByRole('button', { name: 'Menú' }).click();
  await page.getByRole('link', { name, exact: true }).click();
}

/** The second one from now */
const friday = () => dayText(((12 - new Date().getDay()) % 7) + 7);

/** Asks on the employee's start page, in Spanish, for a day of vacation. */
async function askForVacation(page: Page, day: string) {
  const card = page.getByRole('region', { name: 'Tiempo libre' });
  await card.getByRole('button', { name: 'Solicitar', exact: true }).click();
  const dialog = page.getByRole('dialog', { name: 'Solicitar tiempo libre' });
  await choose(dialog, 'Tipo', 'Vacation - Days Off');
  await dialog.getByLabel('Desde').fill(day);
  await dialog.getByLabel('Hasta').fill(day);
  await dialog.getByLabel(`Horas ${day}`).fill('8');
  await dialog.getByRole('button', { name: 'Enviar' }).click();
  const sent = page.getByRole('alertdialog', { name: 'Solicitud enviada' });
  await sent.getByRole('button', { name: 'Cerrar' }).last().click();
}

/** What the employee reads, in Spanish, about the request for a day */
async function plannedVacation(page: Page, day: string): Promise<Locator> {
  await openFromMenu(page, 'Inicio');
  const card = page.getByRole('region', { name: 'Tiempo libre' });
  await card.getByRole('link', { name: 'Historial' }).click();
  await page.getByRole('tab', { name: 'Planificado' }).click();
  return page.getByRole('row').filter({ hasText: day });
}

test.describe('on a phone in Spanish', () => {
  test.use(phone);

  test('an employee reads the pay, moves house and files a paper, and the company knows it', async ({
    page,
    browser,
    baseURL,
  }) => {
    await signIn(page, sergio.user, sergio);
    const recent = page.getByRole('region', { name: 'Recibos de pago recientes' });
    await recent.getByRole('button', { name: 'Mostrar' }).click();
    const latest = recent.getByRole('row').nth(1).getByRole('cell');
    await expect(latest.first()).toContainText('$');
    const [netPay, payDate] = await latest.allInnerTexts();
    await recent.getByRole('button', { name: /^Ver / }).first().click();
    const stub = page.getByRole('dialog', { name: /^Recibo de pago/ });
    await expect(stub.getByText('PAGO NETO').locator('..')).toContainText(netPay);
    const checkNumber = /\d{9}/.exec(await stub.innerText())![0];
    await stub.getByRole('button', { name: 'Cerrar' }).last().click();

    await openFromMenu(page, 'Perfil');
    await page.getByRole('button', { name: 'Editar' }).click();
    const home = page.locator('app-address-section').first();
    await home.getByLabel('Dirección, línea 1').fill('12 mill rd');
    await home.getByLabel('Código postal', { exact: true }).fill('85281');
    await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
    await choose(page, 'Parentesco', 'Pareja');
    await page.getByRole('button', { name: 'Guardar' }).click();
    await expect(home).toContainText('12 Mill Road');
    await expect(page.getByText('Pareja', { exact: true })).toBeVisible();

    await openFromMenu(page, 'Documentos');
    await page.getByRole('button', { name: 'Mi empresa' }).click();
    await page.getByRole('link', { name: 'Personales' }).click();
    await page.getByRole('button', { name: /CERTIFICATES/ }).click();
    await page.getByRole('button', { name: 'Confirmar' }).click();
    const upload = page.getByRole('dialog', { name: 'Agregar - CERTIFICATES' });
    const certificate = { name: 'Food Safety.pdf', mimeType: 'application/pdf' };
    const buffer = Buffer.from('%PDF-1.4');
    await upload.locator('input[type=file]').setInputFiles({ ...certificate, buffer });
    await upload.getByRole('button', { name: 'Agregar' }).click();
    await expect(upload.getByText('El archivo se subió')).toBeVisible();
    await expect(upload).toBeHidden();
    await expect(page.getByRole('treeitem', { name: certificate.name })).toBeVisible();

    const office = await person(browser, baseURL, desk, 'mona.many.1002');
    await office.getByRole('link', { name: 'Employees', exact: true }).click();
    await office.getByPlaceholder('Employee Name').fill(sergio.name);
    await office.getByRole('button', { name: sergio.name }).click();
    await expect(office.locator('app-address-section').first()).toContainText('12 Mill Road');
    await expect(office.getByText('Partner', { exact: true })).toBeVisible();
    await office.getByRole('link', { name: 'Pay Stubs' }).click();
    const paid = office.getByRole('row').filter({ hasText: checkNumber });
    await expect(paid).toContainText(netPay);
    await expect(paid).toContainText(payDate);
    await office.getByRole('button', { name: 'More' }).click();
    await office.getByRole('link', { name: 'Documents' }).click();
    await office.getByRole('treeitem', { name: 'CERTIFICATES' }).press('Enter');
    await expect(office.getByRole('treeitem', { name: certificate.name })).toBeVisible();
    await office.context().close();
  });
});

test('a supervisor answers a request, from the card on the start page to the report', async ({
  page,
  browser,
  baseURL,
}) => {
  const day = friday();
  const employee = await person(browser, baseURL, phone, sergio.user, sergio.company);
  await askForVacation(employee, day);

  await signIn(page, 'lena.leads');
  const card = page.getByRole('region', { name: 'Tasks' });
  const open = card.getByRole('button', { name: 'Action Required' });
  const waiting = Number(/\d+/.exec(await open.innerText())![0]);
  await open.click();
  const tasks = page.getByRole('dialog', { name: 'Tasks' });
  await openRequest(tasks, 'TIME OFF REQUEST', sergio.name);
  await expect(tasks.getByRole('row', { name: /^Hours 8\.00/ })).toBeVisible();
  await decide(tasks);
  await expect(tasks.getByRole('status')).toContainText('Next in the chain: HR PTO Approver');
  await closeDialog(tasks);
  await expect(open).toContainText(`${waiting - 1}`);

  const office = await person(browser, baseURL, desk, 'mona.many.1002');
  const ofHr = await openTasks(office);
  await openRequest(ofHr, 'TIME OFF REQUEST', sergio.name);
  await decide(ofHr);
  await expect(ofHr.getByRole('status')).toContainText('has been approved');
  await office.context().close();

  await card.getByRole('link', { name: 'Planned Time Off Requests' }).click();
  await page.getByLabel('Display Approved').check();
  await page.getByRole('button', { name: 'View Report' }).click();
  const planned = page.getByRole('row').filter({ hasText: sergio.name }).filter({ hasText: day });
  await expect(planned).toContainText('8.00');
  await expect(planned.getByRole('checkbox', { name: 'Approved' })).toBeChecked();
  await expect(await plannedVacation(employee, day)).toContainText('Aprobada');
  await employee.context().close();
});

test('staff find an employee, see the same, act for them, and come back', async ({
  page,
  browser,
  baseURL,
}) => {
  const day = friday();
  const employee = await person(browser, baseURL, phone, sergio.user, sergio.company);
  await askForVacation(employee, day);

  await signIn(page, 'stan.staff', { at: '/login?loginType=i' });
  await page.getByRole('link', { name: 'View Employee portal' }).click();
  const search = page.locator('app-employee-search');
  await search.getByLabel('First Name').fill('sergio');
  await search.getByLabel('Last Name').fill('several');
  await search.getByRole('button', { name: 'Submit' }).click();
  const found = page.getByRole('row').filter({ hasText: sergio.company });
  await found.getByRole('button', { name: 'View Portal' }).click();
  await page
    .getByRole('region', { name: 'Time Off' })
    .getByRole('link', { name: 'History' })
    .click();
  await page.getByRole('tab', { name: 'Planned' }).click();
  const planned = page.getByRole('row').filter({ hasText: day });
  await expect(planned).toContainText('Pending');
  await planned.getByRole('checkbox').click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(planned).toContainText('Cancelled');
  await page.getByRole('link', { name: 'Profile' }).click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await page.getByLabel('Mobile Phone').fill('4805550177');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('have been saved')).toBeVisible();
  await page.getByRole('button', { name: `stan.staff ^ ${sergio.name}` }).click();
  await page.getByRole('button', { name: 'Return to staff page' }).click();
  await expect(page).toHaveURL('/Iemployee');

  await expect(await plannedVacation(employee, day)).toContainText('Cancelada');
  await employee.context().close();
  const office = await person(browser, baseURL, desk, 'mona.many.1002');
  await office.getByRole('link', { name: 'Reports', exact: true }).click();
  await office.getByRole('link', { name: 'Web Changes', exact: true }).click();
  await choose(office, 'Status Type', 'ALL');
  for (const label of ['Start Date', 'End Date']) await office.getByLabel(label).fill(dayText());
  await office.getByRole('button', { name: 'View Report' }).click();
  const change = office.getByRole('row').filter({ hasText: '(480) 555-0177' });
  await expect(change).toContainText('Stan Staff');
  await office.context().close();
});

test('a new client submits its onboarding, and finds all of it in the live portal', async ({
  page,
}) => {
  await signIn(page, 'nora.newclient');
  await page.getByRole('link', { name: 'Getting Started' }).click();
  await page.getByLabel('Main Phone Number').fill('(520) 555-0199');
  await page.getByRole('link', { name: 'Employee Information' }).click();
  await page.getByLabel('Part-Time Employees').fill('7');
  await page.getByLabel('Unique Entity ID (UEI)').fill('FERNHILL1005');
  await page.getByRole('link', { name: 'Next' }).first().click();
  await page.getByLabel('Please provide details').fill('Two live in Vermont.');
  await page.getByRole('link', { name: 'Finalize & Submit' }).click();
  await submitOnboarding(page);
  const told = await page.getByText('Your support case is').innerText();

  await logOut(page);
  await signIn(page, 'nora.newclient');
  await expect(page).toHaveURL('/client/dashboard');
  const support = page.getByRole('region', { name: 'Support' });
  await expect(support).toContainText(/\d+/.exec(told)![0]);
  await page.getByRole('link', { name: 'Setup', exact: true }).click();
  await expect(page.getByText('(520) 555-0199')).toBeVisible();
  await page.getByRole('link', { name: 'Worksite Update' }).click();
  await expect(page.getByRole('row', { name: /Greenhouses/ })).toContainText('Jonas Brandt');
  await page.getByRole('button', { name: 'Client Contacts' }).click();
  await expect(page.getByRole('dialog')).toContainText('chidi.abara@example.com');
});
