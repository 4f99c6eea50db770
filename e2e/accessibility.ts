import { setTimeout as pause } from 'node:timers/promises';
import type { Page } from '@playwright/test';
import type axe from 'axe-core';

/** A screen as a journey showed it. */
interface Screen {
  url: string;
  html: string;
}

/** Nobody works with what is being read, sent or dragged. A new page gets its texts a moment later. */
const waiting = 'form [inert], .opacity-50, .dragged, .skip:empty';

/** What stood on which page: only a page with something new on it is looked at again. */
const seen = new Set<string>();

/**
 * Keeps a copy of each new screen while a journey runs; they are checked after it, on a page of their
 * own, so that nothing holds up the journey. `end` also takes the last screen.
 */
export function watchScreens(page: Page) {
  const screens: Screen[] = [];
  let isOver = false;
  let former = '';

  const look = async () => {
    const state = await page.evaluate((waiting) => {
      const elements = [...document.querySelectorAll('body:has(app-root) *')].map(
        ({ localName }) => localName,
      );
      const isWaiting = !!document.querySelector(waiting);
      const text = document.body.textContent!.length;
      return { size: `${elements.length} ${text}`, names: [...new Set(elements)], isWaiting };
    }, waiting);
    if (state.isWaiting) return false;
    const url = page.url();
    const place = new URL(url).pathname.replace(/\d+/g, '0');
    const now = `${url} ${state.size}`;
    const added = state.names.map((name) => `${place} ${name}`).filter((name) => !seen.has(name));
    // While it still changes, the better picture is yet to come.
    const isSteady = now === former;
    if (added.length && isSteady) {
      // The journey may have gone on meanwhile.
      const html = await page.evaluate(
        (waiting) => !document.querySelector(waiting) && document.documentElement.outerHTML,
        waiting,
      );
      if (!html || page.url() !== url) return false;
      screens.push({ url, html: `<!doctype html>${html}` });
      for (const name of added) seen.add(name);
    }
    former = now;
    return isSteady;
  };
  // A page that is just leaving can't be looked at.
  const watching = (async () => {
    while (!isOver) {
      await look().catch(() => undefined);
      await pause(200);
    }
  })();

  return async () => {
    isOver = true;
    await watching;
    for (let looks = 0; looks < 10 && !(await look().catch(() => true)); looks++) await pause(200);
    return screens;
  };
}

/** What keeps people from using the screen, by WCAG 2.2 AA. `page` has the checker. */
export async function faultsOf({ url, html }: Screen, page: Page): Promise<string[]> {
  const still = '<style>* { animation: none !important; transition: none !important }</style>';
  await page.setContent(
    html.replace(/<script\b.*?<\/script>/gs, '').replace('</head>', `${still}</head>`),
  );
  const { violations } = await page.evaluate(() =>
    (globalThis as unknown as { axe: typeof axe }).axe.run({
      runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
      rules: {
        'empty-table-header': { enabled: true },
        // An experiment: it takes what stands in the row of a tree for the row's name.
        'label-content-name-mismatch': { enabled: false },
      },
      resultTypes: ['violations'],
    }),
  );
  return violations.flatMap(({ help, nodes }) =>
    nodes.map(({ html, failureSummary }) => `${url}\n${help}: ${html}\n${failureSummary}`),
  );
}
