import type { Page } from '@playwright/test';
import {
  answerNext,
  expect,
  lastMessage,
  provoke,
  signIn,
  test,
  typeCredentials,
} from './fixtures.ts';

const password = 'Brand_new1';

async function fillIn(page: Page, fields: Record<string, string>) {
  for (const [label, text] of Object.entries(fields)) {
    await page.getByLabel(label, { exact: true }).fill(text);
  }
}

/** All but the birthday and the number that tell who it is. */
async function fillInRest(page: Page, userName: string) {
  await fillIn(page, {
    'Email address': `${userName}@example.com`,
    Username: userName,
    Password: password,
    'Confirm password': password,
    Answer: 'Rex',
    // Phones write a blank behind a word.
    'Confirm answer': 'Rex ',
  });
  await page.getByLabel('Security question').selectOption("What is your pet's name?");
}

test('an employee registers and signs in', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('link', { name: 'Register' }).click();
  await expect(page.getByRole('heading', { name: 'Create your account' })).toBeFocused();
  await expect(page).toHaveTitle(/^Create your account/);
  const register = page.getByRole('button', { name: 'Register' });
  await register.click();
  await page.getByRole('dialog', { name: 'Warning' }).getByText('Close').click();
  await expect(page.getByText('Please enter your Email Address.')).toBeVisible();
  await expect(page.getByLabel('Employee ID')).toBeFocused();

  await fillIn(page, {
    'Last 4 digits of Social Security number': '1234',
    'Date of birth': '02/15',
  });
  await fillInRest(page, 'rita.register');
  // Typed after a blank, key by key.
  await page.getByLabel('Email address').fill('');
  await page.getByLabel('Email address').pressSequentially(' rita.register@example.com');
  await register.click();
  const refusal = page.getByRole('dialog', { name: 'Warning' });
  await expect(refusal).toContainText('could not find');
  await refusal.getByRole('button').click();

  await fillIn(page, { 'Date of birth': '02/14' });
  const sent = page.waitForRequest('**/EmployeeUserRegistrationService');
  await register.dblclick();
  expect((await sent).postDataJSON()).toEqual({
    userId: 'rita.register',
    last4ssn: '1234',
    dateOfBirth: '02/14',
    emailAddress: 'rita.register@example.com',
    employeeId: '',
    password1: password,
    password2: password,
    unsubscribe: '',
    securityQuestion: "What is your pet's name?",
    securityAnswer1: 'Rex',
    securityAnswer2: 'Rex',
  });
  const success = page.getByRole('dialog', { name: 'Success' });
  await expect(success).toContainText('rita.register has been registered');
  await success.getByRole('button').click();
  await expect(page).toHaveURL('/');

  await signIn(page, 'rita.register', { password });
  await expect(page).toHaveURL('/employee/dashboard');
});

test('a registration that was accepted without an account leaves a blank form', async ({
  page,
}) => {
  await page.goto('/esw-user-registration');
  await fillIn(page, { 'Employee ID': '100', 'Date of birth': '02/14' });
  await fillInRest(page, 'rita.register');
  const unsubscribe = page.getByRole('checkbox');
  await unsubscribe.check();
  const reply = { telvaroresponse: 'We will call you.' };
  await answerNext(page, 'employeeUserRegistrationService', reply);
  await page.getByRole('button', { name: 'Register' }).click();
  await page.getByRole('dialog', { name: 'Success' }).getByRole('button').click();
  await expect(page.getByLabel('Username')).toHaveValue('');
  await expect(unsubscribe).not.toBeChecked();
});

test('who must prove an identity pairs a device at once', async ({ page }) => {
  await page.goto('/esw-user-registration');
  await fillIn(page, {
    'Last 4 digits of Social Security number': '5678',
    'Date of birth': '07/04',
  });
  await fillInRest(page, 'max.multifactor');
  await page.getByRole('button', { name: 'Register' }).click();

  const dialog = page.getByRole('dialog', { name: 'Multi-Factor Authentication Registration' });
  const address = dialog.getByLabel('Email');
  await expect(address).toHaveValue('max.multifactor@example.com');
  await address.fill('max.multifactor@example.con');
  await dialog.getByRole('button', { name: 'Confirm' }).click();
  await dialog.getByRole('button', { name: 'Back' }).click();
  await expect(address).toBeFocused();
  await address.fill('max.multifactor@example.com');
  await dialog.getByRole('button', { name: 'Confirm' }).click();
  const passcode = dialog.getByLabel('Enter One-Time Passcode');
  await passcode.fill('wrong');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await expect(dialog.getByRole('alert')).toContainText('Incorrect');
  await passcode.fill((await lastMessage(page)).code);
  await dialog.getByRole('button', { name: 'Submit' }).click();

  const done = page.getByRole('dialog');
  await expect(done).toContainText('and registered with Multi-Factor Authentication.');
  await done.getByText('Close').click();
  await expect(page).toHaveURL('/');
});

test('whoever comes half an hour later finds neither a password nor a half-filled registration', async ({
  page,
}) => {
  await page.clock.install();
  await page.goto('/');
  await page.clock.runFor(1000);
  await provoke(page, 'svUserLoginService', 'failure');
  await typeCredentials(page, 'emma.employee');
  await expect(page.getByText('try again later')).toBeVisible();
  const typedPassword = page.getByLabel('Password', { exact: true });
  await page.clock.fastForward('20:00');
  await expect(typedPassword).not.toHaveValue('');
  await page.clock.fastForward('11:00');
  await expect(typedPassword).toHaveValue('');

  await page.getByRole('link', { name: 'Register' }).click();
  const number = page.getByLabel('Last 4 digits of Social Security number');
  await number.fill('1234');
  await page.clock.fastForward('20:00');
  await page.getByLabel('Date of birth').fill('02/14');
  // A busy page hears of it a moment later.
  await page.clock.runFor(1000);
  await page.clock.fastForward('20:00');
  await expect(number).toHaveValue('1234');
  await page.clock.fastForward('11:00');
  await expect(number).toHaveValue('');
});
