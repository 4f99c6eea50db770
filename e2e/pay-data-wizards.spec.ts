/*
 * Takes one user through two report wizards in a single test: first the EEO-1 report, with its
 * entities, headquarters, pay period and files, then the California pay data. `open` goes from the
 * menu to the first step, `next` finds the button that leads on, and `downloadReport` fetches a
 * file for a check of its name and first bytes. The steps build on each other, so a choice made
 * early decides what later ones show.
 */
import type { Page } from '@playwright/test';
import { expect, provoke, signIn, test } from './fixtures.ts';
import { closeDialog, download } from './moves.ts';

/**
 * The name must match exactly, as a part of a longer name would do otherwise. A click needs a
 * single match, so where more than one such button may be on the page, the caller narrows it down.
 */
const next = (page: Page) => page.getByRole('button', { name: 'Next', exact: true });

async function open(page: Page, report: string) {
  await page.getByRole('link', { name: 'Reports', exact: true }).first().click();
  await page.getByRole('link', { name: report }).first().click();
  await expect(page.getByText('Unselect all Entities that do not apply.')).toBeVisible();
}

/** Downloads a report, and answers with its name and its first bytes. */
async function downloadReport(page: Page, button: string): Promise<string[]> {
  await page.getByRole('button', { name: button }).click();
  const { name, bytes } = await download(page.getByRole('button', { name: 'Confirm' }));
  // Latin-1 turns each byte into one character, so the start of a binary file can be compared as
  // text, such as "%PDF".
  return [name, bytes.toString('latin1', 0, 4)];
}

test('the EEO-1 data is prepared up to its file, and the pay data for California after it', async ({
  page,
}) => {
  await signIn(page, 'mona.many');
  await open(page, 'EEO-1 Component 1 Report');
  await page.getByRole('checkbox', { name: 'Bluebird Cafés, LLC' }).uncheck();
  await page.getByRole('link', { name: '2. Headquarters' }).click();
  await expect(page.getByRole('row', { name: 'Bluebird Cafés' })).toHaveCount(0);
  // Only one site can be the headquarters: checking Tucson disables Phoenix.
  await page.getByRole('checkbox', { name: 'Tucson Site' }).check();
  await expect(page.getByRole('checkbox', { name: 'Phoenix Site' })).toBeDisabled();

  await next(page).click();
  const prompt = page.getByRole('dialog');
  // With the hyphen in "TUC-7" the prompt doesn't let the user go on; "TUC7" passes. Closing the
  // prompt in between stores nothing, so Next asks again.
  await prompt.getByRole('textbox').fill('TUC-7');
  await expect(next(page).last()).toBeDisabled();
  await prompt.getByRole('button', { name: 'Close' }).click();
  await expect(prompt).toBeHidden();
  await next(page).click();
  await prompt.getByRole('textbox').fill('TUC7');
  await prompt.getByRole('textbox').press('Enter');

  const period = page.getByRole('combobox', { name: 'Select your workforce snapshot pay period:' });
  await expect(period).toHaveValue(/ to 12\//);
  await page.getByRole('link', { name: '2. Headquarters' }).click();
  await expect(page.getByRole('row', { name: 'Tucson Site' })).toContainText('TUC7');
  await next(page).click();
  // The last period in the list has no employees and yields a message instead of a file. The first
  // one, chosen further down, has some.
  await period.click();
  await page.getByRole('option').last().click();
  await next(page).click();
  await page.getByRole('button', { name: 'Download CSV Report' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('No employees found')).toBeVisible();
  await closeDialog(page.getByRole('alertdialog'));

  await page.getByRole('link', { name: 'Back', exact: true }).click();
  await period.click();
  await page.getByRole('option').first().click();
  await next(page).click();
  const text = 'Your filing data is being corrected.';
  await provoke(page, 'clientReportsGetEEORpt_FILE', 'refusal', text);
  await page.getByRole('button', { name: 'Download PDF Report' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText(text)).toBeVisible();
  await closeDialog(page.getByRole('alertdialog'));
  // The refusal held for one request only, so the same button now delivers the file.
  const pdf = await downloadReport(page, 'Download PDF Report');
  expect(pdf).toEqual([expect.stringMatching(/^EEO1 Report - \d{1,3}\.pdf$/), '%PDF']);

  await open(page, 'California Pay Data');
  // Bluebird was unchecked for the EEO-1 report; this wizard starts with its own selection.
  await expect(page.getByRole('checkbox', { name: 'Bluebird Cafés, LLC' })).toBeChecked();
  await next(page).click();
  await expect(period).toHaveValue(/ to 12\//);
  await next(page).click();
  const excel = await downloadReport(page, 'Download Excel Report');
  expect(excel).toEqual([expect.stringMatching(/^CA PAY DATA Report - \d{1,3}\.xls$/), 'ÐÏ\x11à']);
});
