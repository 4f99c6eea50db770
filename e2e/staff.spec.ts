/*
 * Plays staff who sign in at their own address, open the portal of a client's user and come back,
 * and who manage security reports, devices and advertisements. Most tests start with
 * `signInAsStaff` and reach a user through `usersOf`, which needs the staff page with its portal
 * links; `comeBack` returns there. Replies are made to fail or wait by `provoke` and `holdUp`,
 * which stand before the click that sends the request. Several tests change data, such as a
 * deleted report file or a cleared device.
 */
import type { Page } from '@playwright/test';
import { read, utils } from '@e965/xlsx';
import {
  choose,
  expect,
  holdUp,
  provoke,
  signIn,
  startAnew,
  test,
  typeCredentials,
} from './fixtures.ts';
import { closeDialog, download } from './moves.ts';

/** Staff agree in the name of each user that they open, and read the news. */
async function signInAsStaff(page: Page, userName = 'stan.staff') {
  await signIn(page, userName, { at: '/login?loginType=i' });
  await expect(page).toHaveURL('/Iemployee');
}

/**
 * Walks from the staff page to the list of users and returns a locator for its dialog. It does not
 * wait for the dialog itself; the first action on the locator does.
 */
async function usersOf(page: Page, client: string, portal = 'Client') {
  await page.getByRole('link', { name: `View ${portal} portal` }).click();
  await page.getByLabel('Client Name').fill(client);
  await page.getByRole('button', { name: 'Find Clients' }).click();
  await page.getByRole('button', { name: 'View Users' }).click();
  return page.getByRole('dialog', { name: `${client} - Username List` });
}

/**
 * `user` is the name as the button shows it, last name first, as in "Many, Mona". The button is
 * looked up with `stan.staff`, so this does not serve tests with another staff user.
 */
async function comeBack(page: Page, user: string) {
  await page.getByRole('button', { name: `stan.staff ^ ${user}` }).click();
  await page.getByRole('button', { name: 'Return to staff page' }).click();
  await expect(page).toHaveURL('/Iemployee');
}

test('staff act for one user after the other, and nothing of the former one stays', async ({
  page,
}) => {
  await signInAsStaff(page);
  await page.getByRole('link', { name: 'View Client portal' }).click();
  await expect(page.getByRole('heading', { name: 'Client portal' })).toBeVisible();
  // `usersOf` begins with the links of the staff page, so the test has to return there first.
  await page.goBack();
  // Most employees have no web user.
  const employees = await usersOf(page, 'Bluebird Bakeries', 'Employee');
  await expect(employees.getByRole('row').nth(1)).toContainText('connie.works');
  await closeDialog(employees);

  const search = page.locator('app-employee-search');
  await search.getByLabel('First Name').fill('emma');
  // A first name locks the field for the ID but is not enough to submit; the last name is needed
  // too.
  await expect(search.getByLabel('Employee ID')).toBeDisabled();
  await expect(search.getByRole('button', { name: 'Submit' })).toBeDisabled();
  await search.getByLabel('Last Name').fill('employee');
  await search.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('button', { name: 'View Portal' }).click();
  await expect(page).toHaveURL('/employee/dashboard');
  await comeBack(page, 'Employee, Emma');

  let users = await usersOf(page, 'Bluebird Bakeries');
  await provoke(page, 'getSessionTokenClientJoin', 'refusal', 'This user is locked.');
  // Reads `users` at the time of the call. After the variable is set to the list of Copperline
  // Studios, the same function opens users from that list.
  const open = (user: string) =>
    users.getByRole('row', { name: user }).getByRole('button', { name: 'View Portal' }).click();
  await open('mona.many');
  await expect(users.getByRole('alert')).toContainText('This user is locked.');
  // A refusal shows the server's own words, while a lost reply has none and shows the general
  // message. The dialog stays usable after both, so the same row is tried again.
  await provoke(page, 'getSessionTokenClientJoin', 'lost');
  await open('mona.many');
  await expect(users.getByRole('alert')).toContainText('Something went wrong.');
  // Holds the reply back until `goOn` is called. Otherwise the message about waiting could be gone
  // before it is checked.
  const goOn = await holdUp(page, 'getSessionTokenClientJoin');
  await open('mona.many');
  await expect(page.getByText('Please Wait, while we navigate you to Client Portal')).toBeVisible();
  goOn();
  await expect(page).toHaveURL('/client/dashboard');
  await expect(page.getByRole('combobox', { name: 'Company' })).toBeVisible();
  await comeBack(page, 'Many, Mona');

  users = await usersOf(page, 'Copperline Studios');
  await open('tess.trusted');
  // Before she has arrived, a reload would lead to the sign-in page.
  await expect(page.getByRole('heading', { name: 'Dashboard', level: 1 })).toBeAttached();
  await expect(page.getByRole('button', { name: 'stan.staff ^ Trusted, Tess' })).toBeVisible();
  // Mona, the user before, had this box. If it showed for Tess, something of the former user would
  // have stayed.
  await expect(page.getByRole('combobox', { name: 'Company' })).toBeHidden();

  // Only staff can delete what was published.
  await page.goto('/client/reports/report-downloads');
  const files = page.getByRole('table', { name: 'Report files' }).getByRole('row');
  const actions = page.getByRole('button', { name: 'ACTIONS' }).first();
  // `count` does not wait, so without this the rows could be counted before the files have loaded.
  await actions.waitFor();
  const before = await files.count();
  await actions.click();
  await page.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await page.getByRole('alertdialog').getByRole('button').first().click();
  // Compared with the count from before, so it does not matter whether a heading row is counted
  // too.
  await expect(files).toHaveCount(before - 1);
});

test('a window that is out of date ends nothing that staff do in another one', async ({
  page,
  context,
}) => {
  const actFor = async (client: string, user: string) => {
    const row = (await usersOf(page, client)).getByRole('row', { name: user });
    await row.getByRole('button', { name: 'View Portal' }).click();
    await expect(page).toHaveURL('/client/dashboard');
  };
  await signInAsStaff(page);
  await actFor('Bluebird Bakeries', 'mona.many');
  // A page of the same context shares cookies and storage with the first one, as a second window
  // of the same browser does.
  const oldWindow = await context.newPage();
  await oldWindow.goto('/client/dashboard');
  // Opens the menu while the window still fits the session. Its button to return is then at hand
  // after the first window has moved on to another user.
  await oldWindow.getByRole('button', { name: 'stan.staff ^ Many, Mona' }).click();
  await comeBack(page, 'Many, Mona');
  await actFor('Copperline Studios', 'tess.trusted');

  await oldWindow.getByRole('button', { name: 'Return to staff page' }).click();
  await expect(oldWindow.getByRole('alertdialog')).toContainText('out of date');
  // The reload makes the first window ask anew who is signed in. Tess still being there shows that
  // the old window has ended nothing.
  await page.reload();
  await expect(page.getByRole('button', { name: 'stan.staff ^ Trusted, Tess' })).toBeVisible();
});

test('nothing of one new client is left for the next', async ({ page }) => {
  const partTime = page.getByLabel('Part-Time Employees');
  const openWizard = async (client: string) => {
    await (await usersOf(page, client)).getByRole('button', { name: 'View Portal' }).click();
    await page.getByRole('link', { name: 'Employee Information' }).click();
    // Checked on each opening. For the second client this is where a remaining 66 would be found.
    await expect(partTime).toHaveValue('');
  };
  await signInAsStaff(page);
  await openWizard('Fernhill Nursery');
  await expect(page.getByLabel('Full-Time Employees')).toHaveValue('24');
  // Typed but not saved, so that the value lives only in the browser when staff leave.
  await partTime.fill('66');
  await page.getByRole('button', { name: 'stan.staff' }).click();
  await page.getByRole('button', { name: 'Return to staff page' }).click();
  await page.getByRole('button', { name: 'Exit without saving' }).click();
  await openWizard('Harbor Lights Hotel');
  await expect(page.getByLabel('Full-Time Employees')).toHaveValue('');
});

test('the agreement of a new client stands before its onboarding', async ({ page }) => {
  await page.goto('/login?loginType=i');
  // Only the credentials are typed, without `signInAsStaff`, so that the test itself meets the
  // agreement and answers it.
  await typeCredentials(page, 'stan.staff');
  const users = await usersOf(page, 'Fernhill Nursery');
  await users.getByRole('button', { name: 'View Portal' }).first().click();
  await expect(page.getByRole('dialog', { name: 'Agreement' })).toBeVisible();
  // The address is still that of the staff page while the agreement is open. The onboarding comes
  // only after I Agree and Continue.
  await expect(page).toHaveURL('/Iemployee?portal=CSW');
  await page.getByRole('button', { name: 'I Agree' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL(/\/onboarding/);
});

test('staff save what the users of a client may see and do', async ({ page }) => {
  await signInAsStaff(page);
  const users = await usersOf(page, 'Bluebird Bakeries');
  // The first click gets an information in place of the report and shows it as a dialog. The
  // second click, further down, gets the file.
  await provoke(page, 'getUserSecurityReport', 'information', 'No security records.');
  const limited = users.getByRole('row', { name: 'finn.few' });
  await limited.getByRole('button', { name: 'User Security' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('No security records.');
  await closeDialog(page.getByRole('alertdialog'));

  const file = await download(limited.getByRole('button', { name: 'User Security' }));
  const { Sheets } = read(file.bytes);
  // With `header: 1` each row is an array of its cells, and `defval` fills empty cells with an
  // empty text. That is why the blank second row can be compared with `''`.
  const rows = utils.sheet_to_json<string[]>(Sheets['data'], { header: 1, defval: '' });
  expect(rows.slice(0, 4).map(([first]) => first)).toEqual([
    'BLUEBIRD BAKERIES (1001)',
    '',
    'stan.staff',
    'User Security Report for Few, Finn (finn.few)',
  ]);
  // Row 6, counted from zero, holds the headings and the data follow from row 7. The column is
  // found by its heading, so other columns may move; a missing heading gives -1, finds no cells
  // and fails the test.
  const column = rows[6].indexOf('MENU ACCESS ALLOW');
  expect(rows.slice(7).map((row) => row[column])).toContain('CHANGEPASSWORD[CHANGEPASSWORDSUB]');
});

test('a device is cleared in two places, and its user pairs a new one', async ({ page }) => {
  await signInAsStaff(page, 'ada.admin');
  await page.getByRole('link', { name: 'View Admin portal' }).click();
  await page.getByLabel('Enter User Name').fill('pia.paired');
  await page.getByRole('button', { name: 'Submit' }).click();
  const reset = async () => {
    await page.getByRole('button', { name: 'Reset MFA' }).click();
    await page.getByRole('button', { name: 'Yes' }).click();
  };
  // Only one of the two places refuses. The page must show this refusal and the other place's
  // answer together, and a second try must still be possible.
  await provoke(page, 'adminTelvaroResetRadivedMFADetails', 'refusal', 'Try again later.');
  await reset();
  await expect(page.getByText('Try again later.')).toBeVisible();
  await expect(page.getByText('User does not have any MFA Device registered yet.')).toBeVisible();
  await reset();
  await expect(page.getByText('MFA device has been cleared for username pia.paired')).toBeVisible();
  await page.getByRole('button', { name: 'Ok' }).click();
  await expect(page.getByLabel('Enter User Name')).toHaveValue('');

  await startAnew(page);
  await page.goto('/');
  // Being asked to register a device proves that the old one is gone for the user too, not only on
  // the page of staff.
  await typeCredentials(page, 'pia.paired');
  await expect(
    page.getByRole('dialog', { name: 'Multi-Factor Authentication Registration' }),
  ).toBeVisible();
});

test('an advertisement is refused, written, and seen by employees alone', async ({ page }) => {
  await signInAsStaff(page, 'abe.advertises');
  await page.goto('/sv-admin-portal/admin-telvaro-svmfa');
  // This user asked for another admin page and is led to the advertisements.
  await expect(page).toHaveURL('/sv-admin-portal/admin-prod-advt-mgmt');
  await choose(page, 'Portal Type', 'Employee (ESW) Advertisements');
  await page.getByRole('button', { name: 'Add Advertisement' }).click();
  const editor = page.getByRole('dialog');
  await editor.getByLabel('Title/Description').fill('<b>Free flu shots</b> all week');
  await editor.getByLabel('Link URL').fill('/employee/time-off');
  await expect(editor.getByText('Internal SV Link')).toBeVisible();
  // Title and link are not enough: the preview opens up only once a picture has been chosen.
  await expect(editor.getByRole('button', { name: 'Preview' })).toBeDisabled();
  // The picture is handed over from memory, so the test needs no file on disk.
  await editor.locator('input[type=file]').setInputFiles({
    name: 'shot.png',
    mimeType: 'image/png',
    buffer: Buffer.from(
      'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
      'base64',
    ),
  });
  await editor.getByRole('button', { name: 'Preview' }).click();
  // Finding a `b` element shows that the markup of the title is rendered and not printed as text.
  await expect(editor.locator('b')).toHaveText('Free flu shots');
  // The link leads through the employees' portal, not through this one.
  await editor.locator('app-slide').getByRole('button').click();
  await provoke(page, 'updateProductAdvtData', 'refusal', 'Too many advertisements.');
  await editor.getByRole('button', { name: 'Submit' }).click();
  await expect(editor.getByRole('alert')).toContainText('Too many advertisements.');
  // After the refusal the editor is still open with what was typed, so it can be submitted again.
  await expect(editor.getByLabel('Link URL')).toHaveValue('/employee/time-off');
  await editor.getByRole('button', { name: 'Preview' }).click();
  await editor.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('row', { name: 'Free flu shots all week' })).toContainText(
    'abe.advertises',
  );

  for (const [user, isSeen] of [
    ['clara.client', false],
    ['emma.employee', true],
  ] as const) {
    await startAnew(page);
    // The browser keeps it for a moment only.
    const advertisements = page
      .waitForResponse('**/getProductAdvts')
      .then((response) => response.text());
    // The wait above is started first and awaited afterwards, since the reply arrives during the
    // sign-in and would otherwise be missed.
    await signIn(page, user);
    // Looks into the reply and not at the page: a client user must not even be sent the
    // advertisement.
    expect((await advertisements).includes('Free flu shots')).toBe(isSeen);
  }
});
