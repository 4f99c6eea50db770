import type { Browser, Page } from '@playwright/test';
import { signIn } from '../e2e/fixtures.ts';
import type { Result } from './bench.ts';

/**
 * The check journal of 2,000 checks: from the end of the reply to the rows, and how long the page doesn't
 * answer while a PDF with a page for each subtotal is written.
 */
export async function measureJournal(browser: Browser, url: string): Promise<Result[]> {
  const page = await browser.newPage({ baseURL: url, viewport: { width: 1280, height: 900 } });
  await signIn(page, 'lara.large');
  await page.getByRole('link', { name: 'Payroll', exact: true }).click();
  const waiting = page.getByRole('table', { name: 'Payrolls that wait for your approval' });
  await waiting.getByRole('button').first().click();
  const journal = page.getByRole('link', { name: 'Check Journal' });
  const shown: number[] = [];
  for (let round = 0; round < 5; round++) {
    await journal.click();
    shown.push(await timeToRows(page));
    if (round < 4) await page.getByRole('button', { name: 'BACK' }).click();
  }

  await page.getByLabel('Page break').first().check();
  await page.evaluate(watchPage);
  const saved = page.waitForEvent('download', { timeout: 120_000 });
  await page.getByRole('button', { name: 'Download' }).click();
  await page.getByRole('button', { name: 'Download PDF' }).click();
  await saved;
  const longest = await page.evaluate(() => Number(document.body.dataset['blocked']));
  await page.close();
  const median = shown.toSorted((a, b) => a - b)[Math.floor(shown.length / 2)];
  return [
    {
      measured: 'check journal of 2,000: time to show',
      portal: `${median.toFixed(0)} ms`,
      goal: '300 ms',
    },
    {
      measured: 'check journal: page blocked by its PDF',
      portal: `${longest.toFixed(0)} ms`,
      goal: '100 ms',
    },
  ];
}

function timeToRows(page: Page): Promise<number> {
  return page.evaluate(async () => {
    const started = performance.now();
    while (!document.querySelector('app-report-panel [data-index="0"]')) {
      await new Promise(requestAnimationFrame);
      if (performance.now() - started > 30_000) throw new Error('The checks never came');
    }
    await new Promise(requestAnimationFrame);
    const replies = performance
      .getEntriesByType('resource')
      .filter(({ name }) => name.endsWith('/ClientReportsCheckJournal'));
    return performance.now() - (replies.at(-1) as PerformanceResourceTiming).responseEnd;
  });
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
