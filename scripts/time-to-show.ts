import type { Page } from '@playwright/test';

/** From the end of the latest reply to an operation until the page shows what the selector finds. */
export function timeToShow(page: Page, operation: string, selector: string): Promise<number> {
  return page.evaluate(
    async ([operation, selector]) => {
      const started = performance.now();
      while (!document.querySelector(selector)) {
        await new Promise(requestAnimationFrame);
        if (performance.now() - started > 60_000) throw new Error(`"${selector}" never came`);
      }
      await new Promise(requestAnimationFrame);
      const shown = performance.now();
      const replies = performance
        .getEntriesByType('resource')
        .filter(({ name }) => name.endsWith(`/${operation}`));
      return shown - (replies.at(-1) as PerformanceResourceTiming).responseEnd;
    },
    [operation, selector],
  );
}
