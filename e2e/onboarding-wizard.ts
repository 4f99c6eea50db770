import type { Page } from '@playwright/test';

export const wizard = '/onboarding/wizard';

export const tick = (page: Page, question: string, answer: string) =>
  page.getByRole('group', { name: question }).getByLabel(answer, { exact: true }).click();

export const next = (page: Page) => page.getByRole('link', { name: 'Next' }).first().click();
