/*
 * Takes a new client through the payroll pages of the wizard, with saves that fail and document
 * uploads that are slow, fail or are held up. The first test checks that entries outlast a failed
 * save and are there at the next visit. The second lets an upload finish late, while the client
 * types on another page and a second tab stores an answer there. Its order matters: the upload is
 * held up first and released only when both changes are in place.
 */
import { endpoints } from '../src/app/core/back-office/endpoints.ts';
import { choose, expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { next, saveAndExit, tick, wizard } from './onboarding-wizard.ts';
import { settling } from './walk.ts';

const payroll = `${wizard}/payroll-information`;

test('a new client describes its payroll, and finds it at the next visit', async ({ page }) => {
  await signIn(page, 'nora.newclient');
  await page.goto(payroll);
  // With this answer a single pay cycle is left. The lookups by label below depend on it, since an
  // action on a label that fits two fields would fail.
  await tick(page, 'in another cycle', 'No');
  await expect(page.getByLabel('Pay Frequency')).toHaveCount(1);
  const checkDay = page.getByLabel('Check Day');
  await expect(checkDay).toHaveValue('FRIDAY');
  // A monthly cycle has a day of the month instead of a day of the week, so one question takes the
  // place of the other.
  await choose(page, 'Pay Frequency', 'MONTHLY');
  await expect(checkDay).toBeHidden();
  await choose(page, 'Pay Day of the Month', 'END-OF-MONTH');
  const firstCheck = page.getByLabel('Tentative First Check Date');
  await firstCheck.fill('02/2');
  await next(page);
  await expect(firstCheck).toBeFocused();
  await firstCheck.fill('02/26/2027');

  // The first next meets the failure and must leave the date in its field. The alert is awaited
  // before the second click, so that the two attempts don't run into each other.
  await provoke(page, 'getStep4abNsClImpUpdPayrollTaxes', 'failure');
  await next(page);
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(firstCheck).toHaveValue('02/26/2027');
  await next(page);

  await page.getByLabel('Time Clock Product').fill('Punch Card');
  const dialog = page.getByRole('dialog');
  // Sets the outcome, then sends a small file made in memory. The page and the dialog both have a
  // button "Upload", so each is looked up within its own part of the screen.
  const upload = async (outcome: 'slow' | 'failure') => {
    await provoke(page, 'gswSOAPDocumentUpload', outcome);
    await page.getByRole('main').getByRole('button', { name: 'Upload' }).click();
    await dialog
      .locator('input[type=file]')
      .setInputFiles({ name: 'hours.csv', mimeType: 'text/csv', buffer: Buffer.from('Ann,40') });
    await dialog.getByRole('button', { name: 'Upload' }).click();
  };
  await upload('slow');
  await expect(dialog.getByRole('button', { name: 'Please wait...' })).toBeDisabled();
  await expect(page.getByText('your documents have been uploaded')).toBeVisible();
  await upload('failure');
  await expect(dialog.getByRole('alert')).toContainText('did not upload: hours.csv');
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  // The file that failed is still waiting in the dialog, so Cancel asks before it closes.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Exit' }).click();
  await expect(dialog).toHaveCount(0);
  // The message of the first upload must not stay, as it would contradict the failure that
  // followed.
  await expect(page.getByText('your documents have been uploaded')).toHaveCount(0);
  await page.getByRole('link', { name: 'Payroll Reports' }).click();

  await choose(page, 'Sort Payroll Reports', 'OTHER');
  await page.getByLabel('How do you want payroll reports sorted?').fill('By greenhouse and bench');
  await choose(page, 'Paperless Pay Stubs', 'NO');
  await expect(page.getByLabel('Deliver pay stubs')).toHaveCount(0);
  await saveAndExit(page);

  await page.goto(payroll);
  await expect(page.getByLabel('Pay Day of the Month')).toHaveValue('END-OF-MONTH');
  await expect(firstCheck).toHaveValue('02/26/2027');
  await page.getByRole('link', { name: 'Payroll Processing' }).click();
  await expect(page.getByLabel('Time Clock Product')).toHaveValue('Punch Card');
  await page.getByRole('link', { name: 'Payroll Reports' }).click();
  await expect(page.getByLabel('How do you want payroll reports sorted?')).toHaveValue(
    'By greenhouse and bench',
  );
});

test('what a new client types stays while documents are on their way', async ({ page }) => {
  await signIn(page, 'nora.newclient');
  await page.goto(`${payroll}/payroll-processing`);
  // Holds the upload up until goOn is called, which leaves time to close the dialog and go to
  // another page while it is under way.
  const goOn = await holdUp(page, 'gswSOAPDocumentUpload');
  await page.getByRole('main').getByRole('button', { name: 'Upload' }).click();
  const dialog = page.getByRole('dialog');
  await dialog
    .locator('input[type=file]')
    .setInputFiles({ name: 'hours.csv', mimeType: 'text/csv', buffer: Buffer.from('Ann,40') });
  await dialog.getByRole('button', { name: 'Upload' }).click();
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Leave' }).click();
  await page.getByRole('link', { name: 'Payroll Reports' }).click();
  const address = page.getByLabel('To whom do we address the package?');
  await address.fill('Greenhouse');

  // Meanwhile another tab stores something on the same page: the next reading brings it.
  const other = await page.context().newPage();
  // The new tab belongs to the same context and shares its cookies, so it needs no sign-in.
  await other.goto(`${payroll}/payroll-reports`);
  await choose(other, 'Sort Payroll Reports', 'OTHER');
  await other.getByRole('button', { name: 'Save & Exit' }).first().click();
  await expect(other).toHaveURL(/onboarding\/dashboard/);
  // Both waits are set up before goOn, because the answer could come before anyone listens. The
  // path is taken from the app's own table of endpoints.
  const settled = settling(page);
  const read = page.waitForResponse(`**/${endpoints.gswStep4cdNsClImpGetPayrollInformation}`);
  goOn();
  await read;
  await settled();
  // Goes on typing after the reading has arrived. The result "Greenhouse 2" shows that the unsaved
  // text was not replaced by what was stored.
  await address.pressSequentially(' 2');
  await expect(address).toHaveValue('Greenhouse 2');
  await next(page);
  await page.goto(`${payroll}/payroll-reports`);
  await expect(address).toHaveValue('Greenhouse 2');
  // Chosen in the other tab only: saving this page must not put the older answer back.
  await expect(page.getByLabel('Sort Payroll Reports')).toHaveValue('OTHER');
});
