/*
 * Loads the employee search five times in one signed-in page, and after each load types three
 * letters into the name filter, which gives 5 times to show and 15 times of a key.
 */
import type { Browser } from '@playwright/test';
import { signIn } from '../e2e/fixtures.ts';
import { medianTime } from './median.ts';
import { timeOfKey } from './time-of-key.ts';
import { timeToShow } from './time-to-show.ts';
import type { Result } from './result.ts';

/** The search of 2,000 employees: from the end of the reply to the rows, and a key in a filter. */
export async function measureSearch(browser: Browser, url: string): Promise<Result[]> {
  const page = await browser.newPage({ baseURL: url, viewport: { width: 1280, height: 900 } });
  await signIn(page, 'lara.large');
  const [shown, keys]: number[][] = [[], []];
  for (let round = 0; round < 5; round++) {
    // A full load each round fetches the employees again and drops the letters typed in the round
    // before.
    await page.goto('/client/employees/employeeSearch');
    shown.push(await timeToShow(page, 'ClientEmployeeLstSearch', '[data-index="0"]'));
    await page.getByPlaceholder('Employee Name').click();
    for (const letter of 'ann') keys.push(await timeOfKey(page, letter));
  }
  await page.close();
  return [
    {
      measured: 'search of 2,000 employees: time to show',
      portal: medianTime(shown),
      goal: '300 ms',
    },
    { measured: 'search: from a key to its paint', portal: medianTime(keys), goal: '50 ms' },
  ];
}
