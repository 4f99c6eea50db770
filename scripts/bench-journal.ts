import type { Browser } from '@playwright/test';
import { signIn } from '../e2e/fixtures.ts';
import { medianTime } from './median.ts';
import { timeOfKey } from './time-of-key.ts';
import { timeToShow } from './time-to-show.ts';
import type { Result } from './result.ts';

/**
 * The check journal of 2,000 checks: from the end of the reply to the rows, and how long the page doesn't
 * answer while a PDF with a page for each subtotal is written.
 */
export async function measureJournal(browser: Browser, url: string): Promise<Result[]> {
  const { page, shown } = await openReport(
    browser,
    url,
    'Check Journal',
    'ClientReportsCheckJournal',
  );

  await page.getByLabel('Page break').first().check();
  await page.evaluate(watchPage);
  const saved = page.waitForEvent('download', { timeout: 120_000 });
  await page.getByRole('button', { name: 'Download' }).click();
  await page.getByRole('button', { name: 'Download PDF' }).click();
  await saved;
  const longest = await page.evaluate(() => Number(document.body.dataset['blocked']));
  await page.close();
  return [
    {
      measured: 'check journal of 2,000: time to show',
      portal: medianTime(shown),
      goal: '300 ms',
    },
    {
      measured: 'check journal: page blocked by its PDF',
      portal: `${longest.toFixed(0)} ms`,
      goal: '100 ms',
    },
  ];
}

/** Every line of 2,000 checks: from the end of the reply to the rows, and from a key in the search box. */
export async function measureGrossToNet(browser: Browser, url: string): Promise<Result[]> {
  const { page, shown } = await openReport(
    browser,
    url,
    'Gross To Net With Sort Options',
    'ClientReportsGrossToNetSortOptions',
  );
  await page.getByRole('searchbox', { name: 'Search' }).click();
  const keys: number[] = [];
  for (const key of 'medical') keys.push(await timeOfKey(page, key));
  await page.close();
  return [
    {
      measured: 'gross to net of 2,000: time to show',
      portal: medianTime(shown),
      goal: '300 ms',
    },
    {
      measured: 'gross to net: from a key in the search to its paint',
      portal: medianTime(keys),
      goal: '50 ms',
    },
  ];
}

/** Opens a report of the waiting payroll five times, and stays there. */
async function openReport(browser: Browser, url: string, name: string, operation: string) {
  const page = await browser.newPage({ baseURL: url, viewport: { width: 1280, height: 900 } });
  await signIn(page, 'lara.large');
  await page.getByRole('link', { name: 'Payroll', exact: true }).click();
  const waiting = page.getByRole('table', { name: 'Payrolls waiting for your approval' });
  await waiting.getByRole('button').first().click();
  const shown: number[] = [];
  for (let round = 0; round < 5; round++) {
    if (round) await page.getByRole('button', { name: 'BACK' }).click();
    await page.getByRole('link', { name }).click();
    shown.push(await timeToShow(page, operation, 'app-report-panel [data-index="0"]'));
  }
  return { page, shown };
}

/** Notes on the page the longest time for which a task had to wait. */
function watchPage(): void {
  let last = performance.now();
  let longest = 0;
  setInterval(() => {
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
    document.body.dataset['blocked'] = String(longest);
  });
}
