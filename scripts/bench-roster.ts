import type { Browser } from '@playwright/test';
import { signIn } from '../e2e/fixtures.ts';
import type { Result } from './bench.ts';

/** A timesheet of 2,000 employees and 40 pay codes, from the end of the reply to the rows on the page. */
export async function measureRoster(browser: Browser, url: string): Promise<Result[]> {
  const page = await browser.newPage({ baseURL: url, viewport: { width: 1280, height: 900 } });
  await signIn(page, 'lara.large');
  const times: number[] = [];
  for (let round = 0; round < 5; round++) {
    await page.getByRole('link', { name: 'Payroll', exact: true }).click();
    await page.locator('app-batch-card .btn-link').first().click();
    times.push(
      await page.evaluate(async () => {
        const started = performance.now();
        while (!document.querySelector('[aria-rowcount] td:not(:empty)')) {
          await new Promise(requestAnimationFrame);
          if (performance.now() - started > 30_000) throw new Error('The timesheet never came');
        }
        await new Promise(requestAnimationFrame);
        const shown = performance.now();
        const replies = performance
          .getEntriesByType('resource')
          .filter(({ name }) => name.endsWith('/ClientPayrollGetEmployeesSelectedBatch'));
        return shown - (replies.at(-1) as PerformanceResourceTiming).responseEnd;
      }),
    );
  }
  await page.close();
  const median = times.toSorted((a, b) => a - b)[2];
  return [{ measured: 'timesheet of 2,000', portal: `${median.toFixed(0)} ms`, goal: '1000 ms' }];
}
