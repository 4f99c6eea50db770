// `npm test`: every check of the project, one after another, each with its own closing lines.
// `npm test -- lint journeys` runs only the steps named.
import { spawnSync } from 'node:child_process';

const steps: Record<string, string[]> = {
  format: ['prettier --check --log-level warn --cache --cache-strategy content .'],
  lint: ['eslint .'],
  types: ['tsc -p back-office'],
  'back-office': ['node --test "back-office/**/*.test.ts"'],
  unit: ['ng test --watch=false'],
  build: ['ng build --configuration production', 'ng build --configuration journeys'],
  journeys: ['playwright test'],
};

const chosen = process.argv.slice(2);
const unknown = chosen.filter((name) => !(name in steps));
if (unknown.length) {
  console.error(
    `No such step: ${unknown.join(', ')}. There are: ${Object.keys(steps).join(', ')}.`,
  );
  process.exit(2);
}

for (const [name, commands] of Object.entries(steps)) {
  if (chosen.length && !chosen.includes(name)) continue;
  for (const command of commands) {
    const started = Date.now();
    console.log(`\n▶ ${name}: ${command}`);
    const { status } = spawnSync(command, { shell: true, stdio: 'inherit' });
    if (status !== 0) {
      console.error(`✘ ${name} failed`);
      process.exit(status ?? 1);
    }
    console.log(`✔ ${name} (${Math.round((Date.now() - started) / 1000)} s)`);
  }
}
