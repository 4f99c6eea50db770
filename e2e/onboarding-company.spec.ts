/*
 * Takes a new client through the first sections of the wizard, with its contacts, bank accounts,
 * departments and jobs, and lets two sessions change the same lists. Most list cells are filled
 * through type, which leaves the cell afterwards, and expectRefusal then reads the notice that a
 * wrong entry brings. Both look cells up by their exact label, because "Routing Number 1" is also
 * part of "Confirm Routing Number 1". Entries are looked for again after pages have been opened
 * anew, so they can't come from the form that was typed into.
 */
import type { Page } from '@playwright/test';
import { choose, expect, provoke, signIn, test } from './fixtures.ts';
import { closeDialog } from './moves.ts';
import { next, saveAndExit, wizard } from './onboarding-wizard.ts';
import { settling } from './walk.ts';

/** Closes a notice that gives the reason, and finds the cell emptied. */
async function expectRefusal(page: Page, cell: string, reason: string) {
  const notice = page.getByRole('alertdialog');
  await expect(notice).toContainText(reason);
  // The notice has to be closed first, as the cell can't have the focus while the notice holds it.
  await closeDialog(notice);
  await expect(page.getByLabel(cell, { exact: true })).toHaveValue('');
  await expect(page.getByLabel(cell, { exact: true })).toBeFocused();
}

/**
 * Fills a cell and leaves it with Tab. The Tab matters: fill alone keeps the focus in the cell,
 * and a check made on leaving it would not run.
 */
async function type(page: Page, cell: string, text: string) {
  await page.getByLabel(cell, { exact: true }).fill(text);
  await page.keyboard.press('Tab');
}

test('contacts may repeat the decision makers, and are there at the next visit', async ({
  page,
}) => {
  // Set up before the sign-in and awaited after it, so that it covers what the start page asks
  // for.
  const settled = settling(page);
  await signIn(page, 'nora.newclient');
  // The start page may ask for codes too.
  await settled();
  // Provoked once the start page has settled and before the wizard opens, so that the failure
  // falls to the wizard's own request and its "Try again" appears.
  await provoke(page, 'clientAvailableCodes', 'failure');
  await page.goto(`${wizard}/getting-started`);
  await expect(page.getByLabel('Client ID')).toHaveValue('1005');
  // The list of states could not be read.
  await page.getByRole('button', { name: 'Try again' }).click();
  await choose(page, 'State', 'New York');
  const zip = page.getByLabel('Zip Code');
  // The form with four more digits is refused, and the focus goes back to the field.
  await zip.fill('10001-1234');
  await next(page);
  await expect(zip).toBeFocused();
  await zip.fill('');
  // Pressed key by key, the letters and the space are dropped: "NY 10001" becomes 10001. The field
  // is emptied first so that nothing of the refused code is left in front.
  await zip.pressSequentially('NY 10001');
  await expect(zip).toHaveValue('10001');
  await next(page);
  await page.getByLabel('First Name').fill('Leonora');
  await next(page);

  const contact = (kind: string) => page.getByRole('group', { name: `${kind} Contact` });
  // The names to the left follow the order of the kinds. A call to contact only builds a locator,
  // so it does no harm that the groups may not be on the page yet.
  const [secondary, benefits, survey] = ['Secondary', 'Benefits', 'Survey'].map(contact);
  // Ticking the box shows the first name entered for the primary decision maker, locks the field
  // and sets the access to FULL. Taking the tick away must bring back the contact's own entries,
  // here Ewa and no access.
  await benefits.getByLabel('Same as Primary').check();
  await expect(benefits.getByLabel('First Name')).toHaveValue('Leonora');
  await expect(benefits.getByLabel('First Name')).not.toBeEditable();
  await expect(benefits.getByLabel('Web Access')).toHaveValue('FULL');
  await benefits.getByLabel('Same as Primary').uncheck();
  await expect(benefits.getByLabel('First Name')).toHaveValue('Ewa');
  await expect(benefits.getByLabel('Web Access')).toHaveValue('');
  // Typed in small letters, the entry is stored as RESTRICTED. Tab brings the notice, and after OK
  // the focus must be in the next contact's first box, not back in the field that was left.
  await benefits.getByLabel('Web Access').pressSequentially('restricted');
  await page.keyboard.press('Tab');
  const notice = page.getByRole('alertdialog', { name: 'Notice' });
  await expect(notice).toContainText('complete the Web Authorization Form');
  await notice.getByRole('button', { name: 'OK' }).click();
  const following = contact('Human Resources').getByLabel('Same as Primary');
  await expect(following, 'where Tab has led').toBeFocused();

  await survey.getByLabel('Same as Primary').check();
  // A contact can follow only one other, so this tick must clear the one before it.
  await survey.getByLabel('Same as Secondary').check();
  await expect(survey.getByLabel('Same as Primary')).not.toBeChecked();
  // Changed after the box was ticked: the survey contact has to follow later corrections too, not
  // just copy the name once.
  await secondary.getByLabel('Last Name').fill('Abara-Stone');
  await expect(survey.getByLabel('Last Name')).toHaveValue('Abara-Stone');
  await secondary.getByLabel('Email').fill('chidi');
  await secondary.getByLabel('Title').focus();
  await expect(secondary).toContainText('Enter an email address.');
  await secondary.getByLabel('Email').fill('chidi@example.com');
  await saveAndExit(page);

  await page.goto(`${wizard}/getting-started/authorized-client-contacts-web-access`);
  await expect(survey.getByLabel('Email')).toHaveValue('chidi@example.com');
  // The copied entries are kept but the tick is not, so at the next visit the contact can be
  // edited by itself again.
  await expect(survey.getByLabel('Last Name')).toBeEditable();
  await expect(benefits.getByLabel('Web Access')).toHaveValue('RESTRICTED');
  await page.goto(`${wizard}/getting-started`);
  await expect(page.getByRole('combobox', { name: 'State' })).toHaveValue('New York');
});

test('a bank account, a code and a job that can not be right are corrected', async ({ page }) => {
  await signIn(page, 'nora.newclient');
  await page.goto(`${wizard}/setup-client`);
  await type(page, 'Worksite Location Code 3', 'FIELD 1');
  await expectRefusal(page, 'Worksite Location Code 3', 'cannot contain spaces');
  await type(page, 'Routing Number 1', '12210');
  await expectRefusal(page, 'Routing Number 1', 'Please enter a 9 digit ACH Routing Number');
  await type(page, 'Routing Number 1', '122100032');
  // The confirmation has to be typed separately, and next refuses to go on while it is missing.
  await expect(page.getByLabel('Confirm Routing Number 1')).toHaveValue('');
  await next(page);
  await expect(page.getByRole('alert')).toContainText('Please confirm the routing and account');
  // Only the last two digits are swapped, 23 for 32, so a check of the length alone would let this
  // pass.
  await type(page, 'Confirm Routing Number 1', '122100023');
  await expectRefusal(
    page,
    'Confirm Routing Number 1',
    'The Routing Number entered does not match',
  );
  await type(page, 'Confirm Routing Number 1', '122100032');
  await next(page);

  await type(page, 'Department Code 3', 'SHOP');
  await expectRefusal(page, 'Department Code 3', 'Duplicate Department Code entered');
  // This code is free, but a department without a name isn't complete; the refusal comes from next
  // and not on leaving the cell.
  await type(page, 'Department Code 3', 'OFFICE');
  await next(page);
  await expect(page.getByRole('alert')).toContainText('all Departments');
  await type(page, 'Department Name 3', 'Office');
  await next(page);

  await choose(page, 'Job State 3', 'Arizona');
  await type(page, 'Job Code 3', 'CLERK');
  await next(page);
  await expect(page).toHaveURL(/employee-status/);
  await page.goto(`${wizard}/setup-client/job-title`);
  await expect(page.getByLabel('Job Code 3')).toHaveValue('CLERK');
  await page.getByRole('link', { name: 'Job Costing' }).click();
  await expect(page.getByLabel('Department Code 3')).toHaveValue('OFFICE');
  await page.getByRole('link', { name: 'Business Structure' }).click();
  await expect(page.getByLabel('Confirm Routing Number 1')).toHaveValue('122100032');
});

test('a list keeps what was entered at home while it stood open in the office', async ({
  page: office,
  browser,
  baseURL,
}) => {
  // A page opened from the browser gets a context of its own, with its own cookies, and so signs
  // in separately. It is given the base URL because the tests go to paths only.
  const home = await browser.newPage({ baseURL });
  // Both sessions must have read the lists before either changes them; that is what makes the copy
  // in the office outdated.
  for (const page of [office, home]) {
    await signIn(page, 'nora.newclient');
    await page.goto(`${wizard}/setup-client`);
  }
  const cell = (page: Page, name: string) => page.getByLabel(name, { exact: true });

  await type(home, 'Routing Number 1', '122100032');
  await type(home, 'Confirm Routing Number 1', '122100032');
  await type(home, 'Allocation Code 2', 'HOME');
  // With row 1 gone, the worksite that was second becomes the first, while the office still shows
  // it as "Township 2".
  await home
    .getByRole('table', { name: 'Physical Worksite Locations' })
    .getByRole('button', { name: 'Remove row 1' })
    .click();
  await home.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await next(home);
  // Home has to be stored before the office sends anything, or there would be no conflict to find.
  await expect(home).toHaveURL(/job-costing/);
  await home.close();

  await type(office, 'Allocation Code 1', 'OFFICE');
  // Home has put HOME into this cell, so here both have made a change. Allocation Code 1 and the
  // township were changed in the office only and need no question.
  await type(office, 'Allocation Code 2', 'OFFICE');
  await type(office, 'Township 2', 'Albany');
  await next(office);
  // Both have changed this one: the client hears of it before it is replaced.
  await expect(office.getByRole('alert')).toContainText('4400067890, Allocation Code: HOME');
  await expect(cell(office, 'Routing Number 1')).toHaveValue('122100032');
  // The first attempt only told of the conflict and brought in the routing number from home. This
  // second one confirms that OFFICE replaces HOME.
  await next(office);
  await expect(office).toHaveURL(/job-costing/);

  await office.reload();
  await office.getByRole('link', { name: 'Business Structure' }).click();
  await expect(cell(office, 'Routing Number 1')).toHaveValue('122100032');
  await expect(cell(office, 'Allocation Code 1')).toHaveValue('OFFICE');
  await expect(cell(office, 'Allocation Code 2')).toHaveValue('OFFICE');
  // Albany was typed into row 2 and is now in row 1: the entry has followed its worksite, not its
  // position, and the removed row has not come back.
  await expect(cell(office, 'Township 1')).toHaveValue('Albany');
  await expect(cell(office, 'Township 2')).toHaveValue('');
});
