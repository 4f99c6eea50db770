// Installs what is missing before `npm start` and `npm test`. Runs on the machine's own Node; the
// scripts after it run on the Node that this brings.
import { execSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { findBrowser } from './browser.mjs';

const run = (command) => execSync(command, { stdio: 'inherit' });

const stamp = 'node_modules/.installed';
const wanted = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex');
if (!existsSync(stamp) || readFileSync(stamp, 'utf8') !== wanted) {
  run('npm ci');
  writeFileSync(stamp, wanted);
}

if (process.argv.includes('--browser') && !findBrowser()) {
  const debianRoot = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  // Most journeys need only the shell, and one the whole browser.
  const packages = 'chromium-headless-shell chromium';
  const debian = `apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq ${packages}`;
  const download = 'npx playwright install --only-shell chromium';
  run(debianRoot ? `(${debian}) || ${download} --with-deps` : download);
}
