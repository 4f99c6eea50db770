// `npm run bench`: the measurements that the design sets goals for, each beside what one would use
// instead, in the same run. `npm run bench -- grid` takes only the measurements named, and
// `npm run bench -- --built` the portal as it was built before.
import { execSync } from 'node:child_process';
import { parseArgs } from 'node:util';
import { gzipSync } from 'node:zlib';
import { chromium, type Browser, type Page } from '@playwright/test';
import { startBackOffice } from '../back-office/server.ts';
import { signIn } from '../e2e/fixtures.ts';
import { measureExport } from './bench-export.ts';
import { measureImport } from './bench-import.ts';
import { measureGrossToNet, measureJournal } from './bench-journal.ts';
import { measureRoster } from './bench-roster.ts';
import { measureSearch } from './bench-search.ts';
import { measureShift } from './bench-shift.ts';
import { measureWizard } from './bench-wizard.ts';
import { findBrowser } from './browser.mjs';
import { median } from './median.ts';
import type { Result } from './result.ts';
import { timeOfKey } from './time-of-key.ts';

const measurements: Record<string, (browser: Browser) => Promise<Result[]>> = {
  load: measureFirstLoad,
  phone: measurePhoneStart,
  grid: measureGrid,
  roster: inPortal(measureRoster),
  import: inPortal(measureImport),
  search: inPortal(measureSearch),
  journal: inPortal(measureJournal),
  'gross-to-net': inPortal(measureGrossToNet),
  wizard: inPortal(measureWizard),
  shift: inPortal(measureShift),
  export: inPortal(measureExport),
};

const { values: options, positionals: chosen } = parseArgs({
  options: { built: { type: 'boolean' } },
  allowPositionals: true,
});
const unknown = chosen.filter((name) => !(name in measurements));
if (unknown.length) {
  console.error(
    `No such measurement: ${unknown.join(', ')}. There are: ${Object.keys(measurements).join(', ')}.`,
  );
  process.exit(2);
}

const built = new Set<string>();
const browser = await chromium.launch({ executablePath: findBrowser() });
const results: Result[] = [];
for (const [name, measure] of Object.entries(measurements)) {
  if (chosen.length && !chosen.includes(name)) continue;
  try {
    results.push(...(await measure(browser)));
  } catch (error) {
    // The others are worth knowing all the same.
    console.error(`"${name}" could not be measured.`, error);
    process.exitCode = 1;
  }
}
await browser.close();
console.table(Object.fromEntries(results.map(({ measured, ...figures }) => [measured, figures])));

/** What the sign-in page of a production build fetches until it shows, and what follows by itself. */
async function measureFirstLoad(browser: Browser): Promise<Result[]> {
  return withBuild('production', 'dist/portal', async (url) => {
    const page = await browser.newPage();
    const total = countLoaded(page);
    await page.goto(url, { waitUntil: 'commit' });
    await page.getByLabel('Username').waitFor();
    const shown = await total();
    await page.waitForLoadState('networkidle');
    const all = await total();
    await page.close();
    return [
      { measured: 'first load, compressed', portal: kilobytes(shown), goal: '200 kB' },
      { measured: 'loaded behind it, compressed', portal: kilobytes(all - shown) },
    ];
  });
}

/** All that an employee's phone fetches from the sign-in page until the dashboard is complete. */
async function measurePhoneStart(browser: Browser): Promise<Result[]> {
  return withBuild('production', 'dist/portal', async (baseURL) => {
    const page = await browser.newPage({
      baseURL,
      viewport: { width: 390, height: 844 },
      isMobile: true,
      hasTouch: true,
    });
    // Phones bring this font along, so none is fetched; here another one has to stand for it.
    await page.addInitScript(() => {
      const fonts = ['DejaVu Sans', 'Liberation Sans', 'Arial'].map((name) => `local('${name}')`);
      document.fonts.add(new FontFace('Roboto', fonts.join()));
    });
    const total = countLoaded(page);
    await signIn(page, 'emma.employee');
    await page.getByRole('region', { name: 'Time Off' }).getByText('Vacation').waitFor();
    await page.waitForLoadState('networkidle');
    const all = await total();
    await page.close();
    return [
      {
        measured: 'phone: from sign-in to the employee dashboard, compressed',
        portal: kilobytes(all),
        goal: '350 kB',
      },
    ];
  });
}

/** Tells how many bytes the page has fetched so far, compressed. */
function countLoaded(page: Page): () => Promise<number> {
  const sizes: Promise<number>[] = [];
  page.on('response', (response) => {
    const size = response.body().then(
      (body) => gzipSync(body).length,
      // A busy browser may have dropped a small reply by then.
      () => Number(response.headers()['content-length'] ?? 0),
    );
    sizes.push(size);
  });
  return async () => (await Promise.all(sizes)).reduce((all, size) => all + size, 0);
}

/** 5,000 rows with 60 editable columns in both grids. */
async function measureGrid(browser: Browser): Promise<Result[]> {
  return withBuild('journeys', 'dist/journeys', async (url) => {
    const portal = { show: [], scroll: [], frames: [], key: [], enter: [] } as GridTimes;
    const other = { show: [], scroll: [], frames: [], key: [], enter: [] } as GridTimes;
    // In turns, so that a busy moment of the machine strikes both.
    for (let round = 0; round < 9; round++) {
      await measureOneGrid(browser, url, portal, 'Portal', '.scroller', '[data-index="1"] input');
      await measureOneGrid(
        browser,
        url,
        other,
        'Other',
        '.ag-grid-viewport',
        '[row-index="1"] [col-id="pc_1"]',
      );
    }
    return [
      compare('grid: time to show', portal.show, other.show, 'ms', 'ratio 0.50'),
      compare('grid: a page scrolled', portal.frames, other.frames, 'frames', '2 frames'),
      compare('grid: a page scrolled (time)', portal.scroll, other.scroll, 'ms'),
      compare('grid: from a key to its paint', portal.key, other.key, 'ms', '50 ms'),
      compare('grid: from Enter to the new figures', portal.enter, other.enter, 'ms', '50 ms'),
    ];
  });
}

type GridTimes = Record<'show' | 'scroll' | 'frames' | 'key' | 'enter', number[]>;

async function measureOneGrid(
  browser: Browser,
  url: string,
  times: GridTimes,
  button: string,
  scroller: string,
  editor: string,
) {
  const page = await browser.newPage({ viewport: { width: 1280, height: 900 } });
  await page.goto(`${url}/development/data-grid-comparison`);
  await page.getByRole('button', { name: button }).waitFor();

  times.show.push(
    await page.evaluate(
      async ([button, editor]) => {
        const nextFrame = () => new Promise(requestAnimationFrame);
        await nextFrame();
        const started = performance.now();
        [...document.querySelectorAll('button')]
          .find((one) => one.textContent.trim() === button)
          ?.click();
        do {
          await nextFrame();
          if (performance.now() - started > 10_000) throw new Error(`"${button}" shows no cell`);
        } while (!document.querySelector(editor));
        // The message comes once this frame is painted.
        return new Promise<number>((done) => {
          const { port1, port2 } = new MessageChannel();
          port1.onmessage = () => done(performance.now() - started);
          port2.postMessage(undefined);
        });
      },
      [button, editor],
    ),
  );

  const pages = await page.evaluate(async (selector) => {
    const nextFrame = () => new Promise(requestAnimationFrame);
    const scroller = document.querySelector(selector)!;
    const area = scroller.getBoundingClientRect();
    // Near the lower edge, above a line of totals: the rows there are drawn last.
    const employee = () =>
      Number(
        /^\s*Employee (\d+)\s*$/.exec(
          document.elementFromPoint(area.x + 60, area.bottom - 70)?.textContent ?? '',
        )?.[1] ?? 0,
      );
    const pages: { frames: number; time: number }[] = [];
    for (let page = 0; page < 20; page++) {
      await nextFrame();
      const before = employee();
      const started = performance.now();
      scroller.scrollTop += scroller.clientHeight;
      let frames = 0;
      while (employee() <= before) {
        await nextFrame();
        if (++frames > 100) throw new Error('The rows of the next page never came');
      }
      pages.push({ frames, time: performance.now() - started });
    }
    scroller.scrollTop = 0;
    return pages;
  }, scroller);
  times.frames.push(...pages.map(({ frames }) => frames));
  times.scroll.push(...pages.map(({ time }) => time));

  await page.locator(editor).first().click();
  for (const amount of [75, 40, 38, 12]) {
    for (const digit of String(amount)) times.key.push(await timeOfKey(page, digit));
    times.enter.push(await timeOfKey(page, 'Enter'));
  }
  await page.close();
}

/** A measurement in the build for journeys, which has the development pages too. */
function inPortal(measure: (browser: Browser, url: string) => Promise<Result[]>) {
  return (browser: Browser) =>
    withBuild('journeys', 'dist/journeys', (url) => measure(browser, url));
}

/** Builds the portal, unless this run has, and serves it beside a back office of its own. */
async function withBuild<Answer>(
  configuration: string,
  staticFolder: string,
  use: (url: string) => Promise<Answer>,
): Promise<Answer> {
  if (!options.built && !built.has(configuration)) {
    console.log(`Building the portal (${configuration})...`);
    execSync(`ng build --configuration ${configuration}`, {
      stdio: ['ignore', 'ignore', 'inherit'],
    });
    built.add(configuration);
  }
  const backOffice = await startBackOffice({ port: 0, staticFolder, storagePassphrase: 'bench' });
  try {
    return await use(backOffice.url);
  } finally {
    await backOffice.close();
  }
}

function compare(
  measured: string,
  portal: number[],
  other: number[],
  unit: string,
  goal?: string,
): Result {
  const [own, others] = [median(portal), median(other)];
  return {
    measured,
    portal: `${own.toFixed(1)} ${unit}`,
    other: `${others.toFixed(1)} ${unit}`,
    ratio: (own / others).toFixed(2),
    ...(goal && { goal }),
  };
}

function kilobytes(bytes: number): string {
  return `${(bytes / 1000).toFixed(0)} kB`;
}
