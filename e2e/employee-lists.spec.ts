/*
 * Fills in the dialogs that a company user opens from an employee's time off page: property,
 * skills and time off enrollment. Each test enters wrong values first, reads the messages,
 * corrects them and then looks for the saved row behind the dialog. The order of steps matters,
 * because a value stays in its field until a later step replaces it. Held, failed and informing
 * answers are arranged before the action that sends the request.
 */
import { choose, expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { closeDialog, openAction } from './moves.ts';

const timeOffOf = (employee: string) =>
  `/client/employees/employee/${employee}/details/paidTimeOff`;

test('property is issued with a serial number that can be read, and returned later', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await page.goto(timeOffOf('E10141'));
  const list = await openAction(page, 'Property Assignment');
  await list.getByRole('button', { name: 'Add Property Assignment' }).click();
  const form = page.getByRole('dialog', { name: 'Add - Property Assignment' });
  const save = form.getByRole('button', { name: 'Save' });
  await choose(form, 'Property Code', 'PHN - Phone');
  await form.getByLabel('Issue Date').fill('05/10/2023');
  await form.getByLabel('Serial No').fill('P_1');
  await form.getByLabel('Property Value').fill('1500.25');
  // Two mistakes at once: the underscore in P_1 and a return one day before the issue. The first
  // save brings up the characters; the dates come up once P-1 is in.
  await form.getByLabel('Returned Date').fill('05/09/2023');
  await save.click();
  const characters = page.getByRole('dialog', { name: 'Warning' });
  await expect(characters).toContainText('Invalid character(s) used in Serial Number field.');
  await closeDialog(characters);

  await form.getByLabel('Serial No').fill('P-1');
  await save.click();
  const dates = page.getByRole('alertdialog', { name: 'Warning' });
  await expect(dates).toContainText('The return date cannot come before the issue date.');
  await closeDialog(dates);
  await expect(form.locator('.invalid-dates-ranges')).toHaveCount(2);
  // The same day is allowed, and correcting one date clears the mark from both fields.
  await form.getByLabel('Returned Date').fill('05/10/2023');
  await expect(form.locator('.invalid-dates-ranges')).toHaveCount(0);
  await save.click();
  await expect(form.getByRole('status')).toContainText('has been saved');
  await expect(form).toBeHidden();

  const phone = list.getByRole('row', { name: 'PHN Phone 05/10/2023 P-1 1500.25 05/10/2023' });
  const edit = phone.getByRole('button', { name: 'Edit' });
  await edit.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Edit - Property' })).toBeVisible();
  // Closing the dialog loads the list again, and that call is held to catch the row while its
  // button is disabled. A disabled button cannot keep the focus, so it has to return after the
  // answer.
  const goOn = await holdUp(page, 'clientEmployeePropertyAssignment');
  await page.keyboard.press('Escape');
  await expect(edit).toBeDisabled();
  goOn();
  await expect(edit).toBeFocused();

  await phone.getByRole('button', { name: 'Delete' }).click();
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('delete this PHN - Phone assignment?');
  await question.getByRole('button', { name: 'Confirm' }).click();
  await expect(phone).toHaveCount(0);
});

test('skills are added until none is left', async ({ page }) => {
  await signIn(page, 'clara.client');
  await provoke(page, 'clientEmployeeSkillCodeData', 'failure');
  await page.goto(timeOffOf('E10141'));
  const list = await openAction(page, 'Skill Code Assignment');
  await list.getByRole('button', { name: 'Try again' }).click();
  const add = list.getByRole('button', { name: 'Add Skill Code' });
  const form = page.getByRole('dialog', { name: 'Add - Skill Code' });
  const save = form.getByRole('button', { name: 'Save' });
  const notice = form.getByText('has every skill of your company');
  const skill = form.getByRole('combobox', { name: 'Skill' });
  const isOneLeft = async () => {
    await add.click();
    // isVisible answers at once, so without this wait it could say no before the form has settled,
    // and the loop would end too early.
    await expect(skill.or(notice)).toBeVisible();
    return skill.isVisible();
  };
  // The number of rounds depends on the skills still missing. The last call leaves the form open
  // with its notice, and the steps after the loop work on that form.
  while (await isOneLeft()) {
    await skill.click();
    await page.getByRole('option').first().click();
    // 101 is just over the limit and 100 is the highest level accepted.
    await form.getByLabel('Competency Level').fill('101');
    await save.click();
    await expect(form.getByText('100')).toBeVisible();
    await form.getByLabel('Competency Level').fill('100');
    await save.click();
    await expect(form.getByRole('status')).toContainText('has been saved');
    // It would close by itself, a few seconds later.
    await page.keyboard.press('Escape');
    await expect(form).toBeHidden();
  }
  await expect(save).toBeDisabled();
  const setup = page.waitForEvent('popup');
  await form.getByRole('link', { name: 'Skill Maintenance' }).click();
  await expect((await setup).getByRole('heading', { name: 'Skill Maintenance' })).toBeVisible();
  await form.getByRole('button', { name: 'Cancel' }).click();
  await expect(list.getByRole('row', { name: /First Aid|Forklift|Spanish/ })).toHaveCount(3);
});

test('a newcomer is enrolled in time off, and the balance shows', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto(timeOffOf('E10071'));
  const dialog = await openAction(page, 'Time Off Enrollment');
  const submit = dialog.getByRole('button', { name: 'Submit' });
  // The first answer tells the types.
  const plans = page.waitForResponse((response) =>
    /"registerType":"VAC"/.test(response.request().postData() ?? ''),
  );
  await choose(dialog, 'Register Type', 'Vacation');
  // The answer with the plans has to be in before the next one is provoked, or the information
  // could go to this request in place of the one for the chosen plan.
  await plans;
  await provoke(page, 'clientEmployeeGetPtoEnrollment', 'information', 'Ask for its dates.');
  await choose(dialog, 'Time Off Benefit Plan', 'Flexible Vacation');
  await expect(dialog.getByRole('status')).toContainText('Ask for its dates.');
  // Another plan in between makes the form ask for Flexible Vacation afresh, this time with dates.
  await choose(dialog, 'Time Off Benefit Plan', 'Standard Vacation');
  await expect(dialog.getByLabel('Benefit Start Date')).not.toHaveValue('');
  await choose(dialog, 'Time Off Benefit Plan', 'Flexible Vacation');
  await expect(dialog.getByLabel('Year End Date')).not.toHaveValue('');
  await dialog.getByLabel('Carryover Hours').fill('10');
  await dialog.getByLabel('YTD Hours Accrued').fill('5.5');
  // Two points make this no number, and the date below has a thirteenth month; one submit has to
  // report both.
  await dialog.getByLabel('YTD Hours Taken').fill('1.2.3');
  await dialog.getByLabel('Accrued Thru Date').fill('13/01/2026');
  await submit.click();
  await expect(dialog.getByText('Enter a number, such as 8.5.')).toBeVisible();
  await expect(dialog.getByLabel('Accrued Thru Date')).toHaveAttribute('aria-invalid', 'true');
  await dialog.getByLabel('YTD Hours Taken').fill('20');
  // 10 carried over + 5.5 accrued - 20 taken = -4.5: the balance may be negative.
  await expect(dialog.getByText('-4.50')).toBeVisible();
  // No pay is later than this day, so none adds to the hours.
  await dialog.getByLabel('Accrued Thru Date').fill('12/31/2099');
  await provoke(page, 'clientEmployeeSetPtoEnrollment', 'refusal', 'Not on a Tuesday.');
  await submit.click();
  await expect(dialog.getByRole('alert')).toContainText('Not on a Tuesday.');
  // An information in answer to a save does not count as success: the dialog stays open with an
  // alert, and the next submit enrolls.
  await provoke(page, 'clientEmployeeSetPtoEnrollment', 'information', 'This plan starts later.');
  await submit.click();
  await expect(dialog.getByRole('alert')).toContainText('This plan starts later.');
  await submit.click();
  await expect(dialog.getByRole('status')).toContainText('has been enrolled');
  await expect(dialog).toBeHidden();
  await expect(page.getByRole('row', { name: '10.00' })).toContainText('-4.50');
});
