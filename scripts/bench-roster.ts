import type { Browser } from '@playwright/test';
import { signIn } from '../e2e/fixtures.ts';
import { medianTime } from './median.ts';
import { timeOfKey } from './time-of-key.ts';
import { timeToShow } from './time-to-show.ts';
import type { Result } from './result.ts';

/**
 * A timesheet of 2,000 employees and 40 pay codes: from the end of the reply to open editors, then with
 * all employees on one page the keys of who types hours.
 */
export async function measureRoster(browser: Browser, url: string): Promise<Result[]> {
  const page = await browser.newPage({ baseURL: url, viewport: { width: 1280, height: 900 } });
  await signIn(page, 'lara.large');
  const shown: number[] = [];
  for (let round = 0; round < 5; round++) {
    await page.getByRole('link', { name: 'Payroll', exact: true }).click();
    // Beside the batches stand their pending approvals.
    await page.locator('app-batch-card').getByRole('button', { name: /^\d+$/ }).first().click();
    shown.push(await timeToShow(page, 'ClientPayrollGetEmployeesSelectedBatch', '[data-editor]'));
  }

  await page.getByRole('combobox').first().selectOption('Infinity');
  const [keys, enters]: number[][] = [[], []];
  await page.locator('[data-index="1"] [data-editor]').first().click();
  for (const hours of [35, 40, 38, 12, 24]) {
    for (const digit of String(hours)) keys.push(await timeOfKey(page, digit));
    enters.push(await timeOfKey(page, 'Enter'));
  }
  await page.close();
  return [
    result('timesheet of 2,000: time to show', shown, 1000),
    result('timesheet: from a key to its paint', keys, 50),
    result('timesheet: from Enter to the new figures', enters, 50),
  ];
}

function result(measured: string, times: number[], goal: number): Result {
  return { measured, portal: medianTime(times), goal: `${goal} ms` };
}
