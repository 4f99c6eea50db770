/*
 * Fills the wizard's lists of deductions and COBRA participants as a new client, and looks for the
 * entries after a reload or at a later visit. A cell is found by its column and row number, so
 * "Amount 3" is the amount in row 3, and the number of a row changes when one above it is removed.
 * The helper next only clicks; what follows it has to wait for either the new page or the refusal.
 */
import { choose, expect, signIn, test } from './fixtures.ts';
import { closeDialog } from './moves.ts';
import { next, saveAndExit, tick, wizard } from './onboarding-wizard.ts';

test('a new client lists deductions, and an incomplete number keeps it on the page', async ({
  page,
}) => {
  await signIn(page, 'nora.newclient');
  await page.goto(`${wizard}/payroll-information/payroll-structure`);
  await tick(page, 'Which pay codes', 'Other Codes Required');
  await expect(page.getByLabel('Please describe the other codes')).toBeHidden();

  const deductions = page.getByRole('table', { name: 'Company-Sponsored Deductions' });
  // Five of nine digits are shown as 900-00, already with the hyphen. The list says at once that
  // digits are missing, and next must refuse to leave while they are.
  await deductions.getByLabel('Social Security Number 3').fill('90000');
  await expect(deductions.getByLabel('Social Security Number 3')).toHaveValue('900-00');
  await deductions.getByLabel('Employee Name 3').fill('Ewa Kowalski');
  await expect(deductions).toContainText('Please enter all 9 digits.');
  await choose(page, 'Track Arrears 3', 'YES');
  await next(page);
  await expect(page.getByRole('alert')).toContainText(
    'row 3 of "Company-Sponsored Deductions": Social Security Number is incomplete',
  );
  await deductions.getByLabel('Social Security Number 3').fill('900001105');
  // February 2027 has 28 days. The impossible date stays in the cell to be corrected, and next
  // puts the focus there instead of moving on.
  await deductions.getByLabel('Effective Date 3').fill('02/30/2027');
  await next(page);
  await expect(deductions.getByLabel('Effective Date 3')).toBeFocused();
  await expect(deductions.getByLabel('Effective Date 3')).toHaveValue('02/30/2027');
  // Typed without slashes; after the reload it reads 02/28/2027.
  await deductions.getByLabel('Effective Date 3').fill('02282027');
  await next(page);
  // Waiting for the next page makes sure the entries were accepted before the reload throws the
  // form away.
  await expect(page).toHaveURL(/payroll-reports/);

  await page.reload();
  await page.getByRole('link', { name: 'Payroll Structure' }).click();
  await expect(deductions.getByLabel('Social Security Number 3')).toHaveValue('900-00-1105');
  await expect(deductions.getByLabel('Track Arrears 3')).toHaveValue('YES');
  await expect(deductions.getByLabel('Effective Date 3')).toHaveValue('02/28/2027');
  await expect(deductions.getByLabel('Employee Name 4')).toHaveValue('');
});

test('a new client describes its benefits, and finds them at the next visit', async ({ page }) => {
  await signIn(page, 'nora.newclient');
  await page.goto(`${wizard}/benefits-information`);
  await tick(page, 'applicable large employer', "Don't know");
  await expect(
    page.getByRole('group', { name: 'administer your medical plans' }).getByLabel('No'),
  ).toBeChecked();

  const deductions = page.getByRole('table', { name: 'Scheduled Deductions' });
  // The amount is judged when the cell is left, so the click on another cell is what brings the
  // notice.
  await deductions.getByLabel('Amount 3').fill('twelve');
  await deductions.getByLabel('Plan Type 3').click();
  const notice = page.getByRole('alertdialog');
  await expect(notice).toContainText('enter the amount as a number');
  await closeDialog(notice);
  await deductions.getByLabel('Amount 3').fill('12.50');
  // Choosing all must give the five periods that the later visit finds as "1, 2, 3, 4, 5". Escape
  // puts the list of options away, so that it can't cover the cells below.
  await choose(page, 'Periods 3', 'Select All');
  await page.keyboard.press('Escape');

  const participants = page.getByRole('table', { name: 'COBRA Participants' });
  // A row with only a city counts as begun and can't be stored without its participant. Once the
  // name is there, next goes through.
  await participants.getByLabel('City 3').fill('Yuma');
  await next(page);
  await expect(page.getByRole('alert')).toContainText('Participant is missing');
  await participants.getByLabel('Participant 3').fill('Ines Duarte');
  await tick(page, 'Who sponsors your retirement plan', 'We have none');
  await expect(page.getByRole('table', { name: '401(k) Deductions' })).toBeHidden();
  await next(page);

  await tick(page, 'bilingual needs', 'Yes');
  await expect(page.getByLabel('Please provide language required')).toBeHidden();
  await saveAndExit(page);

  await page.goto(`${wizard}/benefits-information`);
  await expect(deductions.getByLabel('Amount 3')).toHaveValue('12.50');
  await expect(deductions.getByLabel('Periods 3')).toHaveValue('1, 2, 3, 4, 5');
  await expect(participants.getByLabel('City 3')).toHaveValue('Yuma');
  // The rows that an answer hides are kept.
  await tick(page, 'Who sponsors your retirement plan', 'Telvaro');
  await expect(page.getByLabel('Loan Balance 1')).toHaveValue('1200');
});

test('a new client types over a day of a list, and removes a row with one that is only begun', async ({
  page,
}) => {
  await signIn(page, 'nora.newclient');
  await page.goto(`${wizard}/benefits-information`);
  // The cell is looked up again at each use. After row 1 is removed, dayOf(1) therefore means the
  // row that was second.
  const dayOf = (row: number) => page.getByLabel(`COBRA Effective Date ${row}`);
  // The keys are pressed one by one over the selected date, as a person would do it; fill would
  // set the whole text at once and skip the states in between.
  await dayOf(2).selectText();
  await dayOf(2).pressSequentially('11/02/2026');
  await expect(dayOf(2)).toHaveValue('11/02/2026');
  await dayOf(1).selectText();
  // The last digit of the year is left out on purpose: the cell must keep the unfinished date as
  // typed, and next must stop at it.
  await dayOf(1).pressSequentially('11/01/202');
  await expect(dayOf(1)).toHaveValue('11/01/202');
  await next(page);
  await expect(dayOf(1)).toBeFocused();

  const participants = page.getByRole('table', { name: 'COBRA Participants' });
  // The unfinished date has to go with its row. Lena Fox and 11/02/2026 move up from row 2 to row
  // 1, and nothing is left that would hold next up.
  await participants.getByRole('button', { name: 'Remove row 1' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await expect(participants.getByLabel('Participant 1')).toHaveValue('Lena Fox');
  await expect(dayOf(1)).toHaveValue('11/02/2026');
  await next(page);
  await expect(page).toHaveURL(/benefits-orientation/);

  await page.goto(`${wizard}/benefits-information`);
  await expect(dayOf(1)).toHaveValue('11/02/2026');
  await expect(dayOf(2)).toHaveValue('');
});
