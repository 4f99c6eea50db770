/*
 * Walks through what can come between the start page and a dashboard: a forgotten user name or
 * password, the way to the registration, and the agreement and news at sign-in. `askForHelp` opens
 * the dialog from which the first four tests start; the last goes straight to the credentials.
 * Mails are read back with `lastMessage`, whose `code` is the user name in one case and the
 * temporary password in the other. Answers that are to be held up, lost or replaced are arranged
 * before the click that asks for them.
 */
import type { Page } from '@playwright/test';
import {
  answerNext,
  expect,
  holdUp,
  lastMessage,
  provoke,
  signIn,
  test,
  typeCredentials,
} from './fixtures.ts';

/**
 * Picks the kind of help by its label, which is also the name of the dialog that follows. The
 * result is a locator, not a dialog known to be open: the caller's first action on it does the
 * waiting.
 */
async function askForHelp(page: Page, forgotten: 'Forgot Username' | 'Forgot Password') {
  await page.goto('/');
  await page.getByRole('button', { name: 'Need help signing in?' }).click();
  await page.getByLabel(forgotten).check();
  await page.getByRole('button', { name: 'Submit' }).click();
  return page.getByRole('dialog', { name: forgotten });
}

test('a forgotten user name is sent to its e-mail address', async ({ page }) => {
  const dialog = await askForHelp(page, 'Forgot Username');
  const address = dialog.getByLabel('Email Address');
  const submit = dialog.getByRole('button', { name: 'Submit' });
  // An unknown address leaves the dialog open and its field editable, so the second attempt goes
  // on in the same place.
  await address.fill('nobody@example.com');
  await submit.click();
  await expect(dialog.getByRole('alert')).toContainText('could not find');

  await address.fill('clara.client@example.com');
  await submit.click();
  await expect(dialog).toContainText('has been sent');
  await expect(address).toBeDisabled();
  await expect(submit).toBeHidden();
  expect(await lastMessage(page)).toMatchObject({ code: 'clara.client' });

  await dialog.getByText('Close').click();
  // This counts dialogs of any name, so one left open underneath would fail the test as well.
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('the mail comes also when its dialog is closed before the answer', async ({ page }) => {
  const dialog = await askForHelp(page, 'Forgot Username');
  await dialog.getByLabel('Email Address').fill('clara.client@example.com');
  // The request is held from here until `goOn()`, which makes sure that the dialog is gone before
  // the answer arrives.
  const goOn = await holdUp(page, 'forgotUsernameNoSession');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await dialog.getByText('Close').click();
  await expect(dialog).toBeHidden();
  goOn();
  // No dialog is left to show that the answer has come, so the mailbox is asked until the mail is
  // there.
  await expect.poll(() => lastMessage(page)).toMatchObject({ code: 'clara.client' });
});

test('a forgotten password is replaced by one of the user’s own', async ({ page }) => {
  const dialog = await askForHelp(page, 'Forgot Password');
  const submit = dialog.getByRole('button', { name: 'Submit' });
  await dialog.getByLabel('Username').fill('emma.employee');
  await dialog.getByLabel('Email Address').fill('clara.client@example.com');
  await submit.click();
  await expect(dialog.getByRole('alert')).toContainText('do not belong together');
  // After a mismatch, Submit stays disabled until something is edited. The corrected address below
  // enables it again.
  await expect(submit).toBeDisabled();
  await dialog.getByLabel('Email Address').fill('emma.employee@example.com');
  // Here the answer gets lost, so the page can't tell whether the mail went out. It advises a look
  // at the mail, but unlike after a mismatch, Submit works again without an edit.
  await provoke(page, 'forgotPasswordNoSession', 'lost');
  await submit.click();
  await expect(dialog.getByRole('alert')).toContainText('look for our email before you try again');
  await submit.click();
  await expect(dialog).toContainText('has been sent');
  await expect(dialog.getByText('Close')).toBeFocused();
  // Read only after the dialog has confirmed the mail, or an earlier message could be taken for
  // it.
  const { code: temporaryPassword } = await lastMessage(page);
  await dialog.getByText('Close').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await typeCredentials(page, 'emma.employee', temporaryPassword);
  const change = page.getByRole('dialog', { name: 'Change Password' });
  const save = change.getByRole('button', { name: 'Save New Password' });
  // The match is exact because "New Password" is also a part of "Confirm New Password", and a
  // locator that finds two fields fails.
  const type = async (label: string, text: string) => {
    // The fields are read-only until they have the focus.
    await change.getByLabel(label, { exact: true }).click();
    await change.getByLabel(label, { exact: true }).fill(text);
  };
  await type('Temporary Password', temporaryPassword);
  // "changed!2026" has no capital letter, and Save stays disabled. The difference from the
  // confirmation isn't the reason: "Changed!2027" differs from it too, but there Save can be
  // clicked and the dialog then reports that the fields do not match.
  await type('New Password', 'changed!2026');
  await type('Confirm New Password', 'Changed!2026');
  await expect(save).toBeDisabled();
  await type('New Password', 'Changed!2027');
  await save.click();
  await expect(change.getByRole('alert')).toContainText('fields do not match');
  await type('New Password', 'Changed!2026');
  await save.click();
  await expect(change).toContainText('Your password has been changed.');
  await expect(change).toBeHidden();

  await signIn(page, 'emma.employee', { password: 'Changed!2026' });
  await expect(page).toHaveURL('/employee/dashboard');
});

test('someone without a user name is led to the registration', async ({ page }) => {
  const dialog = await askForHelp(page, 'Forgot Username');
  const reply = { successMessage: 'Please register first.', showEswRegistrationOption: true };
  // The next answer is replaced by one that offers the registration, so the address typed below
  // needs no matching record.
  await answerNext(page, 'forgotUsernameNoSession', reply);
  await dialog.getByLabel('Email Address').fill('new@example.com');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  const offer = page.getByRole('dialog', { name: 'User Registration' });
  await expect(offer.getByRole('alert')).toHaveText('Please register first.');
  await offer.getByRole('button', { name: 'Register' }).click();
  await expect(page).toHaveURL('/esw-user-registration');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('each user of a browser accepts the agreement once, and then reads the news', async ({
  page,
}) => {
  const agreement = page.getByRole('dialog', { name: 'Agreement' });
  const news = page.getByRole('dialog', { name: 'News' });

  await page.goto('/');
  await typeCredentials(page, 'clara.client');
  // Cancelling must not leave the user signed in: the password is emptied, and a direct visit to
  // the dashboard ends at the sign-in form.
  await agreement.getByRole('button', { name: 'Cancel' }).click();
  await expect(agreement).toBeHidden();
  await expect(page.getByLabel('Password', { exact: true })).toHaveValue('');
  await page.goto('/client/dashboard');
  await expect(page.getByLabel('Username')).toBeVisible();

  // Clara comes first, to show that her cancelled agreement did not count as accepted. Emma then
  // gets the agreement in the same browser, so Clara's consent does not stand for hers.
  for (const [userName, address] of [
    ['clara.client', '/client/dashboard'],
    ['emma.employee', '/employee/dashboard'],
  ]) {
    await page.goto('/');
    await typeCredentials(page, userName);
    await expect(agreement.getByRole('listitem').first()).toBeVisible();
    await agreement.getByRole('button', { name: 'I Agree' }).click();
    await expect(news.getByRole('article').first()).toBeVisible();
    await news.getByRole('button', { name: 'Continue' }).click();
    await expect(page).toHaveURL(address);
  }

  // Clara signs in again after Emma, so the consent of a second user must not have replaced that
  // of the first. Neither agreement nor news appears now.
  await page.goto('/');
  await typeCredentials(page, 'clara.client');
  await expect(page).toHaveURL('/client/dashboard');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
