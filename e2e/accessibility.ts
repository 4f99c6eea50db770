import { appendFileSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import type { Page } from '@playwright/test';
import type axe from 'axe-core';
import { drawn } from './walk.ts';

/** A screen as a journey showed it. */
interface Screen {
  url: string;
  html: string;
  /** What no checked screen had at this address. */
  added: string[];
}

/** Nobody works with what is being read, sent or dragged. A new page gets its texts a moment later. */
const waiting = 'form [inert], .opacity-50, .dragged, .skip:empty';

declare global {
  /** How often something came to the page or left it. */
  var changes: number;
}

/**
 * What all workers have checked on which page: only a page with something new on it is looked at again.
 */
export class Checked {
  private readonly file: string;

  constructor(folder: string) {
    this.file = join(folder, 'checked-screens');
  }

  names(): Set<string> {
    return new Set(readFileSync(this.file, { encoding: 'utf8', flag: 'a+' }).split('\n'));
  }

  add(names: string[]): void {
    appendFileSync(this.file, `${names.join('\n')}\n`);
  }
}

/**
 * Keeps a copy of each new screen while a journey runs; they are checked after it, on a page of their
 * own, so that nothing holds up the journey. `end` also takes the last screen.
 */
export async function watchScreens(page: Page, checked: Checked) {
  const seen = checked.names();
  const screens: Screen[] = [];
  let isOver = false;
  let former = '';
  let known = '';

  await page.addInitScript(() => {
    globalThis.changes = 0;
    const all = { subtree: true, childList: true, characterData: true };
    new MutationObserver(() => globalThis.changes++).observe(document, all);
  });

  /** Whether the screen rests and is known. */
  const look = async () => {
    const now = await page.evaluate(() => `${performance.timeOrigin} ${globalThis.changes}`);
    if (now === known) return true;
    // While it still changes, the better picture is yet to come.
    const isSteady = now === former;
    former = now;
    if (!isSteady) return false;
    await drawn(page);
    const names = await page.evaluate(() => {
      const elements = document.querySelectorAll('body:has(app-root) *');
      return [...new Set(Array.from(elements, ({ localName }) => localName))];
    });
    const url = page.url();
    const place = new URL(url).pathname.replace(/\d+/g, '0');
    const added = names.map((name) => `${place} ${name}`).filter((name) => !seen.has(name));
    if (added.length) {
      // The journey may have gone on meanwhile.
      const html = await page.evaluate(
        ([now, waiting]) =>
          now === `${performance.timeOrigin} ${globalThis.changes}` &&
          !document.querySelector(waiting) &&
          document.documentElement.outerHTML,
        [now, waiting],
      );
      if (!html || page.url() !== url) return false;
      screens.push({ url, html: `<!doctype html>${html}`, added });
      for (const name of added) seen.add(name);
    }
    known = now;
    return true;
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

/** What keeps people from using the screens, by WCAG 2.2 AA. `page` has the checker. */
export async function faultsOf(screens: Screen[], page: Page, checked: Checked): Promise<string[]> {
  const faults: string[] = [];
  for (const { url, html, added } of screens) {
    const names = checked.names();
    // Another worker was quicker.
    if (added.every((name) => names.has(name))) continue;
    const found = await faultsIn(html, page);
    faults.push(...found.map((fault) => `${url}\n${fault}`));
    if (!found.length) checked.add(added);
  }
  return faults;
}

async function faultsIn(html: string, page: Page): Promise<string[]> {
  const still = '<style>* { animation: none !important; transition: none !important }</style>';
  // In a copy, the fields that hand the focus on would keep it, unheard.
  const gone = /<script\b.*?<\/script>|<input class="passes-on"[^>]*>/gs;
  await page.setContent(html.replace(gone, '').replace('</head>', `${still}</head>`));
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
    nodes.map(({ html, failureSummary }) => `${help}: ${html}\n${failureSummary}`),
  );
}
