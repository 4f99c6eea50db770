import type { Browser } from '@playwright/test';
import { signIn } from '../e2e/fixtures.ts';
import type { Result } from './result.ts';

const phone = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };
const desk = { viewport: { width: 1440, height: 900 } };

const pages = [
  ['employee dashboard, phone', phone, 'emma.employee', '/employee/dashboard'],
  ['pay stubs, phone', phone, 'emma.employee', '/employee/compensation/pay-stubs'],
  ['employee dashboard', desk, 'emma.employee', '/employee/dashboard'],
  ['client dashboard', desk, 'clara.client', '/client/dashboard'],
  ['run payroll', desk, 'clara.client', '/client/payroll'],
  ['employee search', desk, 'clara.client', '/client/employees/employeeSearch'],
] as const;

/** How much of the window jumps, and how far, while a page that was just seen is loaded again. */
export async function measureShift(browser: Browser, baseURL: string): Promise<Result[]> {
  const results: Result[] = [];
  for (const [name, device, user, address] of pages) {
    const page = await browser.newPage({ baseURL, ...device });
    await signIn(page, user);
    await page.waitForLoadState('networkidle');
    await page.addInitScript(watchShifts);
    const shifts: number[] = [];
    for (let round = 0; round < 4; round++) {
      await page.goto(address);
      await page.waitForLoadState('networkidle');
      // The charts are drawn last.
      await page.waitForTimeout(500);
      shifts.push(await page.evaluate(() => Number(document.documentElement.dataset['shift'])));
    }
    await page.close();
    // The first round is the visit before.
    const worst = Math.max(...shifts.slice(1));
    results.push({ measured: `layout shift: ${name}`, portal: worst.toFixed(3), goal: '0.1' });
  }
  return results;
}

/** Notes on the page the sum of its shifts. Nobody touches it, whatever a phone's first size counts as. */
function watchShifts(): void {
  let sum = 0;
  const note = () => (document.documentElement.dataset['shift'] = String(sum));
  document.addEventListener('DOMContentLoaded', note);
  new PerformanceObserver((list) => {
    for (const shift of list.getEntries())
      sum += (shift as PerformanceEntry & { value: number }).value;
    note();
  }).observe({ type: 'layout-shift', buffered: true });
}
