/*
 * Walks through the benefits pages of a client: plans with their documents and members, further
 * health offers, the DRUV users, the open enrollment report and the cost sheets. Two of the tests
 * hold figures shown in one place against those in another, such as the number on a card against
 * the length of a list. Popups and documents are listened for before the click that opens them.
 * Where a call is made to fail, the test carries on in the same page to see it recover.
 */
import { downloadCsv, expect, nextDocument, provoke, signIn, test } from './fixtures.ts';
import { closeDialog, download } from './moves.ts';

test('a plan leads to its document, and to the benefits of somebody who is in it', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.getByRole('link', { name: 'Benefits', exact: true }).click();
  const plan = page.getByRole('article').filter({ hasText: 'Valley Choice Medical' });
  // Takes the number out of a text such as "12 Employees enrolled", to be compared with the
  // entries of the Employees tab. If the card has no such text, match returns null and the test
  // fails here.
  const [, enrolled] = (await plan.textContent())!.match(/(\d+) Employees enrolled/)!;

  await plan.getByRole('button', { name: 'DETAILS' }).click();
  const dialog = page.getByRole('dialog');
  // Taken before the click and awaited after it, so the document can't open unnoticed.
  const opened = nextDocument(page);
  await dialog.getByRole('link', { name: 'SBC' }).click();
  // page.request shares the cookies of the page, so the document is fetched within the session,
  // whatever the browser does to display it.
  const document = await page.request.get(await opened);
  expect(document.headers()['content-type']).toBe('application/pdf');

  await dialog.getByRole('tab', { name: 'Employees' }).click();
  const people = dialog.getByRole('tabpanel').getByRole('listitem');
  await expect(people).toHaveCount(Number(enrolled));
  // nth counts from zero, so this is the fourth person and the plan needs at least four. The name
  // is kept now because the click leaves the page.
  const name = (await people.nth(3).textContent())!.trim();
  await people.nth(3).getByRole('button').click();
  await expect(page).toHaveURL(/\/employee\/\w+\/details\/benefitSummary$/);
  await expect(page.getByText('Plan Name: Valley Choice Medical')).toBeVisible();
  await expect(page.getByRole('heading', { name })).toBeVisible();

  await page.goBack();
  await page.getByRole('link', { name: 'Supplemental' }).click();
  const nobody = page.getByRole('article').filter({ hasText: 'Accident' });
  await nobody.getByRole('button', { name: 'DETAILS' }).click();
  await dialog.getByRole('tab', { name: 'Employees' }).click();
  await expect(dialog).toContainText('No employees for this plan');
});

test('a carrier offers more for health, with further links', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/benefits');
  const programme = page.getByRole('article').filter({ hasText: 'Telemedicine' });
  await programme.getByRole('button', { name: 'Details' }).click();
  // Not awaited here: the popup comes only with the click below, and waiting for it first would
  // block the test until it times out.
  const link = page.waitForEvent('popup');
  await page.getByRole('dialog').getByRole('button', { name: 'How a visit works' }).click();
  await expect(await link).toHaveURL(/\/wellness\/visits$/);
});

test('a change of the DRUV users is asked for with the form, and its number shows', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto('/client/benefits');
  await provoke(page, 'clientDruvUserSecurityReport', 'failure');
  await page.getByRole('button', { name: 'DRUV Users' }).click();
  // The provoked failure holds for one call, so the second attempt brings the report.
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('row', { name: /Portals, Paula E\d+ Active/ })).toBeVisible();

  await page.getByRole('button', { name: 'click here to submit your request' }).click();
  // Takes the dialog that comes last in the page, so the form is found even while another dialog
  // is open.
  const form = page.getByRole('dialog').last();
  await expect(form.getByLabel('Subject')).toHaveValue('DRUV User Change Request');
  await expect(form.getByRole('combobox', { name: 'Type' })).toHaveValue('DRUV Users');
  await form.getByRole('button', { name: 'Next' }).click();
  await form.getByRole('textbox', { name: 'Details' }).fill('Please add Paula.');
  await provoke(page, 'createClientSpaceSupportCase', 'refusal', 'Not at this hour.');
  await form.getByRole('button', { name: 'Submit' }).click();
  await expect(form).toContainText('Not at this hour.');
  // A refusal must not cost the user the text; the next Submit sends it as it stands.
  await expect(form.getByRole('textbox', { name: 'Details' })).toHaveValue('Please add Paula.');
  await form.getByRole('button', { name: 'Submit' }).click();

  // The file is made up in memory, so none is needed on the disk. It can be sent only now, since
  // it is filed under the number of the case just created.
  await form.locator('input[type=file]').setInputFiles({
    name: 'authorization.pdf',
    mimeType: 'application/pdf',
    buffer: Buffer.from('%PDF-1.4'),
  });
  await form.getByRole('button', { name: 'UPLOAD' }).click();
  await expect(form).toContainText('File uploaded successfully to case #240001');
  await closeDialog(form);
  await form.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByText('Case 240001 has been created.')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('the open enrollment is searched, asked for again and saved with all its rows', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.getByRole('button', { name: 'Open Enrollment Status Report' }).click();
  await expect(page).toHaveURL('/client/benefits/open-enrollment-report');
  const totals = page.locator('dl').filter({ hasText: 'Total Eligible Employees:' });
  // Relies on the order of the four numbers and on there being no other digits in the list. With
  // 3, 2 and 5 the total has to be 10; a figure written as 1,200 would be read as two numbers.
  const [notStarted, inProgress, completed, total] = (await totals.textContent())!
    .match(/\d+/g)!
    .map(Number);
  expect(notStarted + inProgress + completed).toBe(total);

  await page.getByRole('searchbox').fill('not started');
  await expect(page.getByText(`(${notStarted} items)`)).toBeVisible();
  const lines = (await downloadCsv(page)).trim().split(/\r?\n/);
  // The search narrows the table on the screen but not the file, whose rows must still reach the
  // total.
  expect(lines.filter((line) => line.includes('Open Enrollment,'))).toHaveLength(total);
  expect(lines.join()).toContain(`Not Started: ${notStarted}   In Progress: ${inProgress}`);

  await provoke(page, 'benefitsOpenEnrollmentReport', 'information', 'It is over.');
  await page.getByRole('button', { name: 'View Report' }).click();
  await expect(page.getByText('It is over.')).toBeVisible();
  // The message takes the place of the earlier figures, which would otherwise look like the answer
  // to the new request.
  await expect(totals).toBeHidden();
  await page.getByRole('button', { name: 'BACK' }).click();
  await expect(page).toHaveURL('/client/dashboard');
});

test('cost sheets of several years come as a ZIP file', async ({ page }) => {
  await signIn(page, 'finn.few');
  await page.getByRole('link', { name: 'Benefits', exact: true }).click();
  await expect(page.getByRole('link', { name: 'Medical' })).toBeHidden();
  await page.getByRole('link', { name: 'Benefit Cost Sheets' }).click();
  await page.getByLabel('Select Benefit Cost Sheet').first().check();
  // The first and the last box are two different sheets only if the list has at least two.
  await page.getByLabel('Select Benefit Cost Sheet').last().check();
  await page.getByRole('button', { name: 'DOWNLOAD' }).click();
  const file = await download(page.getByRole('button', { name: 'Continue' }));
  expect(file.name).toMatch(/^Report_Downloads_1001_.*\.zip$/);
  await page.getByRole('link', { name: 'BACK' }).click();
  await expect(page).toHaveURL('/client/benefits');
});
