import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const names = [
  // Draws no window around the page: the journeys need a third less of the processor.
  'chromium-headless-shell',
  'chromium',
  'google-chrome',
  'google-chrome-stable',
  'chrome.exe',
];
const usualPlaces = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  // Each Windows has it.
  'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
];

/**
 * The browser for journeys and measurements: `CHROME_PATH`, else Chromium or Chrome on the PATH or
 * where its installer puts it. Undefined leaves Playwright to its own download.
 * @returns {string | undefined}
 */
export function findBrowser() {
  return process.env.CHROME_PATH || find(names);
}

/**
 * One with a window, for what the other can't do: it brings back the page that was left.
 * @returns {string | undefined}
 */
export function findWholeBrowser() {
  const { CHROME_PATH: chosen } = process.env;
  return chosen && !chosen.includes('headless') ? chosen : find(names.slice(1));
}

/** @param {string[]} names */
function find(names) {
  const onPath = (process.env.PATH ?? '')
    .split(delimiter)
    // The Chromium there hides what it downloads from the journeys.
    .filter((folder) => folder !== '/snap/bin')
    .flatMap((folder) => names.map((name) => join(folder, name)));
  return [...onPath, ...usualPlaces].find((file) => existsSync(file));
}
