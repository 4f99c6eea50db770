/*
 * Presses the button of the page that compares exports and turns each row of its finished table
 * into two results, one for the times and one for how long the page was blocked.
 */
import type { Browser } from '@playwright/test';
import type { Result } from './result.ts';

/** 20,000 rows of 20 columns through the export service and through its libraries alone. */
export async function measureExport(browser: Browser, url: string): Promise<Result[]> {
  const page = await browser.newPage();
  await page.goto(`${url}/development/export-speed`);
  await page.getByRole('button', { name: 'Measure' }).click();
  // The index counts from 0, so this waits for a third row in a table that is no longer busy.
  await page.locator('table[aria-busy=false] tbody tr').nth(2).waitFor({ timeout: 300_000 });
  const rows = await page.locator('tbody tr').all();
  const results = await Promise.all(
    rows.map(async (row) => {
      const [file, library, service, ratio, blocked] = await row.locator('td').allInnerTexts();
      return [
        {
          measured: `export: ${file}`,
          portal: `${service} ms`,
          other: `${library} ms`,
          ratio,
          goal: 'ratio 1.2',
        },
        { measured: `export: page blocked by ${file}`, portal: `${blocked} ms`, goal: '200 ms' },
      ];
    }),
  );
  await page.close();
  return results.flat();
}
