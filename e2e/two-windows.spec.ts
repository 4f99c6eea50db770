/*
 * Checks what browser windows do to each other when one signs in, signs out or changes company.
 * Pages opened from the same context share cookies and storage, as windows of one browser do, so
 * the session belongs to them all while each keeps its own page state. A test brings one window
 * into a state, changes the session in another, then looks at the first. A closing reload or a
 * visit to a dashboard often shows who is really signed in.
 */
import type { Page } from '@playwright/test';
import { expect, lastMessage, samplePassword, signIn, test, typeCredentials } from './fixtures.ts';
import { logOut, openWaitingPayroll, turn } from './moves.ts';

/** Past what stands between a password and the portal of most users. */
async function goOnIn(page: Page) {
  await page.getByRole('button', { name: 'I Agree' }).click();
  await page.locator('app-news').getByRole('button').click();
}

/**
 * The heading gets the focus when the change of company is through, so callers can go on in
 * another window without racing it.
 */
async function enterCompany(page: Page, clientId: string) {
  await page.getByRole('combobox', { name: 'Company' }).fill(clientId);
  await page.getByRole('option', { name: clientId }).click();
  await expect(page.getByRole('heading', { name: 'Dashboard', level: 1 })).toBeFocused();
}

/**
 * Hands back the pending expectation, so callers have to await it. The field for the name serves
 * as the sign that a window shows the sign-in page.
 */
const asksForName = (page: Page) => expect(page.getByLabel('Username')).toBeVisible();

test('a sign-in leads to its own user, and logs nobody out unasked', async ({ page, context }) => {
  // This window shows the sign-in page before Clara signs in beside it, so it learns of her only
  // when it is used.
  await page.goto('/');
  const clarasWindow = await context.newPage();
  await signIn(clarasWindow, 'clara.client');
  await expect(clarasWindow).toHaveURL('/client/dashboard');

  const question = page.getByRole('alertdialog', { name: 'Another window is signed in' });
  // A blank came along when the name was pasted.
  await typeCredentials(page, ' emma.employee');
  await expect(question).toContainText('signed in as Clara Client.');
  await question.getByRole('button', { name: 'Cancel' }).click();
  // The reload asks the server anew: after Cancel, Clara's session must still be valid and not
  // just her page still on the screen.
  await clarasWindow.reload();
  await expect(clarasWindow).toHaveURL('/client/dashboard');

  // The name and password are not typed again, so Cancel must have left them in the form.
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await question.getByRole('button', { name: 'Log out there and sign in' }).click();
  // Clara's window has to fall back to the sign-in page by itself; nothing is clicked or loaded
  // there.
  await asksForName(clarasWindow);
  await goOnIn(page);
  await expect(page).toHaveURL('/employee/dashboard');
  // Who turns to the other window finds who is signed in by now.
  await turn(clarasWindow, false);
  await expect(clarasWindow).toHaveURL('/employee/dashboard');
});

test('tabs of a former session, and links that lead to the sign-in page, leave a sign-in alone', async ({
  page,
  context,
}) => {
  const oldTab = await context.newPage();
  await signIn(oldTab, 'clara.client');
  await expect(oldTab).toHaveURL('/client/dashboard');
  await turn(oldTab, true);
  // Clara's session is still alive in the old tab while Vera begins to sign in here. From then on
  // the sign-in is half done: the password is given, the passcode not yet.
  await page.goto('/');
  await typeCredentials(page, 'vera.validate');
  await page.getByRole('button', { name: 'Send Passcode' }).click();
  const { code } = await lastMessage(page);

  // On the way to the mail.
  await expect(oldTab.locator('html')).toBeHidden();
  await turn(oldTab, false);
  await asksForName(oldTab);
  // Browsers put such tabs to sleep, and load them again.
  await oldTab.reload();
  await asksForName(oldTab);
  // A link into the portal, opened at this point, can only show the sign-in page. Neither it nor
  // the reload of the old tab may void the passcode that has been sent.
  const link = await context.newPage();
  await link.goto('/client/payroll/run');
  await asksForName(link);

  // The code was read before the other tabs stirred. That it is still accepted shows that the
  // unfinished sign-in has survived them.
  await page.getByLabel('Enter One-Time Passcode').fill(code);
  await page.getByRole('button', { name: 'Submit' }).click();
  await goOnIn(page);
  await expect(page).toHaveURL('/client/dashboard');
});

test('a sign-in page that comes late, after a sign-out, leaves who has signed in since alone', async ({
  page,
  context,
}) => {
  await signIn(page, 'clara.client');
  const slowWindow = await context.newPage();
  await slowWindow.goto('/client/dashboard');
  await expect(slowWindow.getByRole('heading', { name: 'Open Payrolls' })).toBeVisible();
  // Only the sign-in page itself is held back; requests for other paths go through.
  const isSignInPage = ({ pathname }: URL) => pathname === '/';
  // The resolver is kept outside the promise, so the test decides when the held page may load.
  const { promise: isSignedIn, resolve } = Promise.withResolvers<void>();
  // The route has to stand before the sign-out, which sends this window to the sign-in page. The
  // page then arrives only after Emma has signed in, and must not end her session in passing.
  await slowWindow.route(isSignInPage, async (route) => {
    await isSignedIn;
    await route.continue();
  });
  await logOut(page);
  await typeCredentials(page, 'emma.employee');
  await expect(page).toHaveURL('/employee/dashboard');
  resolve();
  await asksForName(slowWindow);
  // The slow window did show the sign-in page; the reload proves that Emma's session has outlived
  // it.
  await page.reload();
  await expect(page).toHaveURL('/employee/dashboard');
});

test('a broken link leads to what it names, and signs nobody out', async ({ page }) => {
  await signIn(page, 'clara.client');
  await expect(page).toHaveURL('/client/dashboard');
  // A percent sign without two hexadecimal digits can't be decoded. It stands in the query here,
  // so the path still leads to its page.
  await page.goto('/client/setup/profile?x=100%');
  await expect(page.getByRole('heading', { name: 'General Information' })).toBeVisible();
  // %C3 opens a two-byte UTF-8 character whose second byte is missing, so the path itself can't be
  // read and the error page is right. The dashboard afterwards shows that the user is still signed
  // in.
  await page.goto('/client/setup/caf%C3');
  await expect(page.getByRole('heading', { name: 'An Error Has Occurred' })).toBeVisible();
  await page.goto('/client/dashboard');
  await expect(page.getByRole('heading', { name: 'Open Payrolls' })).toBeVisible();
});

test('a registration goes on, whoever signs in or out in another window', async ({
  page,
  context,
}) => {
  const clarasWindow = await context.newPage();
  await page.goto('/esw-user-registration');
  const fields = {
    'Last 4 digits of Social Security number': '1234',
    'Date of birth': '02/14',
    'Email address': 'rita.register@example.com',
    Username: 'rita.register',
    Password: samplePassword,
    'Confirm password': samplePassword,
    Answer: 'Rex',
    'Confirm answer': 'Rex',
  };
  // Labels are matched exactly, because 'Password' and 'Answer' would otherwise also find the
  // fields that confirm them.
  for (const [label, text] of Object.entries(fields)) {
    await page.getByLabel(label, { exact: true }).fill(text);
  }
  await signIn(clarasWindow, 'clara.client');
  // The form is returned to twice, after a sign-in and again after a sign-out and a new sign-in.
  // The texts filled in before must still be there, as only the question is chosen before
  // registering.
  await turn(page, false);
  await logOut(clarasWindow);
  await signIn(clarasWindow, 'clara.client');
  await expect(clarasWindow).toHaveURL('/client/dashboard');
  await turn(page, false);
  await page.getByLabel('Security question').selectOption("What is your pet's name?");
  await page.getByRole('button', { name: 'Register' }).click();
  await page.getByRole('dialog', { name: 'Success' }).getByRole('button').click();

  await typeCredentials(page, 'rita.register');
  // The registration didn't touch Clara's session, so the new user is asked about it like anybody
  // else, and her reload still leads to her dashboard.
  await expect(page.getByText('signed in as Clara Client.')).toBeVisible();
  await clarasWindow.reload();
  await expect(clarasWindow).toHaveURL('/client/dashboard');
});

test('who logs out in one window signs in at once in another, which has stood at a registration', async ({
  page,
  context,
}) => {
  await signIn(page, 'emma.employee');
  await expect(page).toHaveURL('/employee/dashboard');
  // The wait for the new page is set up before the page is opened, or its event could be missed.
  const opened = context.waitForEvent('page');
  // With noopener the new tab starts with a session storage of its own, as a link from a mail
  // would. The void keeps the result of open from being handed back.
  await page.evaluate(() => void open('/esw-user-registration', '', 'noopener'));
  const link = await opened;
  await expect(link.getByRole('heading', { name: 'Create your account' })).toBeVisible();
  await logOut(page);
  await link.getByRole('button', { name: 'Back' }).click();
  // Nobody is signed in any more, so the dashboard has to follow without a question about another
  // window, although this tab was opened during the former session.
  await typeCredentials(link, 'emma.employee');
  await expect(link).toHaveURL('/employee/dashboard');
});

test('a change for a company that another window has left is not sent, and says so', async ({
  page,
  context,
}) => {
  await signIn(page, 'mona.many');
  await page.goto('/client/setup/divisions');
  await page.getByRole('button', { name: 'Add Code' }).click();
  const form = page.getByRole('dialog', { name: 'Add Division Code' });
  await form.getByLabel('Division Code').fill('NEW');
  await form.getByLabel('Division Description').fill('New');
  const otherWindow = await context.newPage();
  await otherWindow.goto('/client/dashboard');
  // The company belongs to the shared session, so this changes it for the first window as well,
  // whose open form was meant for another one.
  await enterCompany(otherWindow, '1003');

  await form.getByRole('button', { name: 'Confirm' }).click();
  const question = page.getByRole('alertdialog', { name: 'This page is out of date' });
  await expect(question).toBeVisible();
  // Closing the question leaves the form open with what was typed. The message in the form then is
  // what tells the user that nothing was sent.
  await page.keyboard.press('Escape');
  await expect(form).toContainText('This page is out of date, so this was not sent.');
  await expect(form.getByLabel('Division Code')).toHaveValue('NEW');
});

test('a decision waits until the window beside it is back at its company', async ({
  page,
  context,
}) => {
  await signIn(page, 'mona.many');
  await openWaitingPayroll(page);
  await page.getByLabel('Deny for the following reason(s)').check();
  await page.getByLabel('Notes').fill('The bonus is missing.');
  const otherWindow = await context.newPage();
  await otherWindow.goto('/client/dashboard');
  await enterCompany(otherWindow, '1003');

  const submit = page.getByRole('button', { name: 'Submit' });
  const question = page.getByRole('alertdialog', { name: 'This page is out of date' });
  await submit.click();
  await expect(question).toBeVisible();
  // The open question may cover this text, so it only has to be in the document.
  await expect(page.getByText('so this was not sent.')).toBeAttached();
  await enterCompany(otherWindow, '1001');
  // Both windows can be seen all the time.
  await page.evaluate(() => dispatchEvent(new Event('focus')));
  // The first window was never hidden, so a focus event is what makes it look at the company
  // again. As that is the right one now, the question goes away without an answer.
  await expect(question).toBeHidden();
  // The reason and the notes are not entered again: the same decision is sent, now for the company
  // it was made for.
  await submit.click();
  await expect(page.getByRole('alertdialog')).toContainText('has been sent back');
});
