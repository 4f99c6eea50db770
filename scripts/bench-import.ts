/*
 * Signs in once, then imports the same file five times and takes two times in each round.
 * largeFile builds the file from a sample of the back office, timeToShow takes the first time, and
 * untilPainted takes the second within the page. Each round has to leave the import again, as the
 * next one starts from its button.
 */
import type { Browser, Page } from '@playwright/test';
import { signIn } from '../e2e/fixtures.ts';
import { medianTime } from './median.ts';
import { timeToShow } from './time-to-show.ts';
import type { Result } from './result.ts';

/**
 * A timesheet file of 10,000 lines, 2,000 of them with exceptions in 200 groups: from the end of the reply
 * to the exceptions on the page, and from the choice of a code for the largest group to its paint.
 */
export async function measureImport(browser: Browser, url: string): Promise<Result[]> {
  const page = await browser.newPage({ baseURL: url, viewport: { width: 1280, height: 900 } });
  await signIn(page, 'lara.large');
  await page.removeLocatorHandler(
    page.getByRole('dialog').getByRole('button', { name: 'Continue' }),
  );
  await page.getByRole('link', { name: 'Payroll', exact: true }).click();
  const buffer = Buffer.from(await largeFile(page));
  const shown: number[] = [];
  const painted: number[] = [];
  for (let round = 0; round < 5; round++) {
    await page.getByRole('button', { name: 'Timesheet Import' }).click();
    await page.getByRole('combobox', { name: 'Current Import Layout' }).click();
    await page.getByRole('option', { name: 'Hours With Codes' }).click();
    const file = { name: 'hours.csv', mimeType: 'text/csv', buffer };
    await page.locator('input[type=file]').setInputFiles(file);
    await page.getByRole('button', { name: 'Import', exact: true }).click();
    shown.push(await timeToShow(page, 'ClientPayrollGetTimesheetImport', 'app-exception-lists td'));

    const code = page.getByRole('combobox', { name: 'DEPARTMENT X0' });
    await code.click();
    painted.push(await page.getByRole('option', { name: 'SORT' }).evaluate(untilPainted));
    // Without this check, a click that chose nothing would still give a time, and a good one.
    if (!(await code.inputValue()).startsWith('SORT')) throw new Error('Nothing was chosen');
    await page.getByRole('button', { name: 'Cancel' }).click();
    await page.getByRole('button', { name: 'Yes' }).click();
  }
  await page.close();
  return [
    { measured: 'import of 10,000 lines', portal: medianTime(shown), goal: '1000 ms' },
    { measured: 'a code for 1,000 of them', portal: medianTime(painted), goal: '50 ms' },
  ];
}

/** Everyone's hours five times over. Half of the unknown departments are the same one. */
async function largeFile(page: Page): Promise<string> {
  const sample = await (await page.request.get('/development/timesheet/1006/HOURS')).text();
  const [headings, ...everyone] = sample.trim().split('\r\n');
  // The remainder starts over at the first employee whenever the sample runs out.
  const lines = Array.from({ length: 10_000 }, (_, index) => everyone[index % everyone.length]);
  const department = headings.split(',').indexOf('Department');
  for (let index = 0; index < 2000; index++) {
    const cells = lines[index].split(',');
    cells[department] = `X${index < 1000 ? 0 : index % 200}`;
    lines[index] = cells.join(',');
  }
  return [headings, ...lines].join('\r\n');
}

/**
 * Runs in the page, so it can use nothing from this module, and the clock leaves out the way
 * between Playwright and the browser.
 */
async function untilPainted(option: Element): Promise<number> {
  const started = performance.now();
  for (const type of ['pointerdown', 'pointerup', 'click']) {
    option.dispatchEvent(new PointerEvent(type, { bubbles: true }));
  }
  // A frame's callback runs before that frame is painted; the timeout set from there lets the
  // painting come first.
  await new Promise(requestAnimationFrame);
  await new Promise((painted) => setTimeout(painted));
  return performance.now() - started;
}
