/*
 * Follows the onboarding from single entries to the submission, and looks at what a client may
 * still do afterwards. The first test refuses a save and tries to leave with unsaved changes. The
 * second makes the support case fail in two ways, and the last compares a client that has yet to
 * submit with one that has. Failures are ordered with provoke just before the step that should
 * meet them.
 */
import { choose, expect, holdUp, provoke, signIn, startAnew, test } from './fixtures.ts';
import { next, saveAndExit, submitOnboarding, tick, wizard } from './onboarding-wizard.ts';

test('entries stay until they are saved, and are there at the next visit', async ({ page }) => {
  await signIn(page, 'nora.newclient');
  await page.getByRole('link', { name: 'Employee Information' }).click();
  await page.getByLabel('Part-Time Employees').fill('7');
  // "No" hides the question that depends on it, and "Yes" shows it again with its own answer
  // ticked.
  await tick(page, 'Do you use E-Verify today?', 'No');
  await expect(page.getByRole('group', { name: 'Will you continue' })).toBeHidden();
  await tick(page, 'Do you use E-Verify today?', 'Yes');
  const continues = page.getByRole('group', { name: 'Will you continue' });
  await expect(continues.getByLabel('Yes')).toBeChecked();

  // A dialog that was open leaves nothing behind that would hold up what the page sends.
  await page.getByRole('button', { name: 'Upload' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click();
  await provoke(page, 'gswSetStep3NsClImpGetEmployeeInformation', 'refusal', 'Not today.');
  await next(page);
  // The refusal's own text has to reach the client, and the page must stay with the 7 in it.
  await expect(page.getByRole('alert')).toContainText('Not today.');
  await expect(page.getByLabel('Part-Time Employees')).toHaveValue('7');
  const dashboard = page.getByRole('link', { name: 'Dashboard' }).first();
  await dashboard.click();
  await expect(page.getByRole('alertdialog')).toContainText('unsaved changes');
  await page.getByRole('button', { name: 'Cancel' }).click();
  // Whoever cancels should be back at the link that was pressed, which matters for work with the
  // keyboard.
  await expect(dashboard).toBeFocused();

  // Who stays finds the page where it was.
  const last = page.getByLabel('Unique Entity ID (UEI)');
  await last.focus();
  // Goes back from inside the page: page.goBack would wait for a navigation that the dialog is
  // holding up.
  await page.evaluate(() => history.back());
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await expect(page).toHaveURL(/employee-status$/);
  // The field had the focus, so it was in view before the attempt; after it the page must not have
  // jumped to the top.
  await expect(last).toBeInViewport();

  await next(page);
  await expect(page.getByRole('group', { name: 'Employee Taxes' })).toBeFocused();
  await choose(page, 'Type 3', 'WC');
  await page.getByLabel('Last Name 3').fill('Novak');
  // Row 1 is removed after Novak was entered in row 3, so at the next visit the name has to be in
  // row 2, with row 3 empty.
  await page.getByRole('button', { name: 'Remove row 1' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await saveAndExit(page);

  await page.goto(`${wizard}/employee-information/employee-taxes`);
  await expect(page.getByLabel('Last Name 2')).toHaveValue('Novak');
  await expect(page.getByLabel('Last Name 3')).toHaveValue('');
  await page.getByRole('link', { name: 'Employee Status' }).click();
  await expect(page.getByLabel('Part-Time Employees')).toHaveValue('7');
});

test('a submission whose case fails can be repeated, and opens the client portal', async ({
  page,
}) => {
  await signIn(page, 'nora.newclient');
  await page.getByRole('link', { name: 'Finalize & Submit' }).click();
  await expect(page.getByRole('listitem').filter({ hasText: 'Part-Time Employees' })).toBeVisible();
  await page.getByRole('link', { name: 'Employee Information: Employee Status' }).click();
  const partTime = page.getByLabel('Part-Time Employees');
  await expect(partTime).toHaveAccessibleDescription('This field is required.');
  await partTime.fill('12.5');
  await partTime.press('Tab');
  // The wrong number stays in the field beside the message, so that the client can correct it.
  await expect(partTime).toHaveValue('12.5');
  await expect(page.getByText('Please enter digits only')).toBeVisible();
  await partTime.fill('7');
  const incomplete = page
    .getByRole('navigation', { name: 'Employee Information' })
    .getByRole('link', { name: '(incomplete)' });
  // Two pages of this section lack something. Filling the last gap on this one brings the count to
  // 1 before anything is saved.
  await expect(incomplete).toHaveCount(2);
  await page.getByLabel('Unique Entity ID (UEI)').fill('FERNHILL1005');
  await expect(incomplete).toHaveCount(1);
  await next(page);
  await page.getByLabel('Please provide details').fill('Two live in Vermont.');
  await page.getByRole('link', { name: 'Finalize & Submit' }).click();

  // The submission is held up so that the click on "Dashboard" falls in the middle of it. Only
  // after that click may goOn release it.
  const goOn = await holdUp(page, 'onboardingFinalizeAndSubmitService');
  await provoke(page, 'createClientSpaceSupportCase', 'refusal');
  await submitOnboarding(page);
  // Nobody can leave until there is a case, or none.
  await page.getByRole('link', { name: 'Dashboard' }).first().click();
  goOn();
  // The alert also shows that the click has not led away from the page.
  await expect(page.getByRole('alert')).toContainText('Error while creating a case.');
  // The case is opened, but nobody hears of it.
  await provoke(page, 'createClientSpaceSupportCase', 'lost');
  await submitOnboarding(page);
  await expect(page.getByText('6 out of 6 steps completed')).toBeVisible();
  await expect(page.getByText('Your support case is')).toBeVisible();

  await page.goto('/client/support');
  // The refused attempt has opened no case, and the lost one has opened one without the page
  // hearing of it. Submitting again must find that case, as a second one would make the count 2.
  await expect(page.getByText('New Client', { exact: true })).toHaveCount(1);
});

test('a new client finds what is known of it; one that has submitted can only read', async ({
  page,
}) => {
  await signIn(page, 'nick.newcomer');
  const start = page.getByRole('link', { name: 'Getting Started' });
  await expect(start).toBeVisible();
  // Checked after the link has shown, because a count of 0 would also hold on a page that is still
  // empty.
  await expect(page.getByRole('alert')).toHaveCount(0);
  await start.click();
  await expect(page.getByLabel('Client Legal Name')).toHaveValue('Harbor Lights Hotel, LLC');
  await page.getByRole('link', { name: 'Primary Decision Maker' }).click();
  await expect(page.getByLabel('Ext 1')).toHaveValue('21');

  // Clears the way for a different client to sign in on the same page.
  await startAnew(page);
  await signIn(page, 'sue.submitted');
  await page.goto(`${wizard}/employee-information`);
  // After the submission the entries can still be opened, but they are locked, and there is no
  // button to save them.
  await expect(page.getByLabel('Full-Time Employees')).not.toBeEditable();
  await expect(page.getByRole('button', { name: 'Save & Exit' })).toHaveCount(0);
});
