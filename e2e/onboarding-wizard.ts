/*
 * Moves the tests through the onboarding wizard; apart from saveAndExit, the helpers only click
 * and leave the waiting to the caller.
 */
import type { Page } from '@playwright/test';
import { expect } from './fixtures.ts';

export const wizard = '/onboarding/wizard';

export const tick = (page: Page, question: string, answer: string) =>
  page.getByRole('group', { name: question }).getByLabel(answer, { exact: true }).click();

/**
 * Takes the first match, as a click fails when the link stands on the page twice.
 */
export const next = (page: Page) => page.getByRole('link', { name: 'Next' }).first().click();

export async function saveAndExit(page: Page) {
  await page.getByRole('button', { name: 'Save & Exit' }).first().click();
  await expect(page).toHaveURL(/onboarding\/dashboard/);
}

/** Hands the whole onboarding in, from its last page. */
export async function submitOnboarding(page: Page) {
  await page.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Submit' }).click();
}
