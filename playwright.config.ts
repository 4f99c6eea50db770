import { defineConfig } from '@playwright/test';
import { findBrowser } from './scripts/browser.mjs';

export default defineConfig({
  testDir: 'e2e',
  outputDir: 'test-results',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  retries: process.env['CI'] ? 1 : 0,
  // They need half a core each, and wait for the rest of the time.
  workers: process.env['CI'] ? 6 : '75%',
  reporter: [['list'], ['./e2e/say-skipped.ts']],
  // A busy machine draws slowly.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  use: {
    launchOptions: { executablePath: findBrowser() },
    viewport: { width: 1280, height: 800 },
    trace: 'on-first-retry',
    locale: 'en-US',
    // Nobody watches the dialogs glide in.
    contextOptions: { reducedMotion: 'reduce' },
  },
});
