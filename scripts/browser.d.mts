/**
 * Types for the plain JavaScript in browser.mjs; undefined means that none was found.
 */
export function findBrowser(): string | undefined;
export function findWholeBrowser(): string | undefined;
