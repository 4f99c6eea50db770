/*
 * Opens the job titles of the onboarding five times and types three letters into one of them each
 * time. The back office's own reply is fetched, but its job titles are replaced by 400 on the way
 * to the page.
 */
import type { Browser } from '@playwright/test';
import { signIn } from '../e2e/fixtures.ts';
import { medianTime } from './median.ts';
import { timeOfKey } from './time-of-key.ts';
import { timeToShow } from './time-to-show.ts';
import type { Result } from './result.ts';

/** The list of 400 job titles of a new client: from the end of the reply to its editors, and a key in one. */
export async function measureWizard(browser: Browser, url: string): Promise<Result[]> {
  const page = await browser.newPage({ baseURL: url, viewport: { width: 1280, height: 900 } });
  await signIn(page, 'nora.newclient');
  // Has to be in place before the first visit, and then serves all five rounds.
  await page.route('**/GswStep2aNsClImpGetBusinessStructure', async (route) => {
    const response = await route.fetch();
    const reply = await response.json();
    const [structure] = reply.JSONOUT.responseBody.clientBusinessStructure;
    const [job] = structure.busStructureJobCodes;
    // Each is a copy of the first job with a code of its own, JOB-1 to JOB-400.
    structure.busStructureJobCodes = Array.from({ length: 400 }, (_, at) => ({
      ...job,
      jcCode: `JOB-${at + 1}`,
    }));
    await route.fulfill({ response, json: reply });
  });
  const [shown, keys]: number[][] = [[], []];
  for (let round = 0; round < 5; round++) {
    await page.goto('/onboarding/wizard/setup-client/job-title');
    shown.push(
      await timeToShow(page, 'GswStep2aNsClImpGetBusinessStructure', '[data-index="0"] input'),
    );
    // Without exact, the label would also match Job Title 20 or 200.
    await page.getByLabel('Job Title 2', { exact: true }).click();
    for (const letter of 'ann') keys.push(await timeOfKey(page, letter));
  }
  await page.close();
  return [
    { measured: 'onboarding: 400 job titles to show', portal: medianTime(shown), goal: '1000 ms' },
    { measured: 'onboarding: from a key to its paint', portal: medianTime(keys), goal: '50 ms' },
  ];
}
