/** The whole check, or the steps named on the command line: `node scripts/test.ts lint unit`. */
import { spawnSync } from 'node:child_process';
import { findChromium } from './chromium.ts';

const STEPS: Record<string, string[]> = {
  lint: ['prettier --check .', 'eslint .', 'node scripts/check-translations.ts'],
  types: [
    'tsc --noEmit -p tsconfig.app.json',
    'tsc --noEmit -p tsconfig.spec.json',
    'tsc -p tsconfig.node.json',
  ],
  unit: ['ng test --watch=false --browsers=ChromiumHeadless', 'node --test "sandbox/**/*.spec.ts"'],
  build: ['ng build --configuration=production,sandbox'],
  e2e: ['playwright test'],
};

const asked = process.argv.slice(2);
const steps = asked.length ? asked : Object.keys(STEPS);
const needsBrowser = steps.some((step) => step === 'unit' || step === 'e2e');
const env = {
  ...process.env,
  NG_CLI_ANALYTICS: 'false',
  ...(needsBrowser && { CHROME_BIN: findChromium() }),
};

for (const step of steps) {
  for (const command of STEPS[step] ?? [`echo "There is no step ${step}." && false`]) {
    const start = Date.now();
    console.log(`\n› ${command}`);
    if (spawnSync(command, { shell: true, stdio: 'inherit', env }).status !== 0) {
      console.error(`\n✘ ${step}: "${command}" failed.`);
      process.exit(1);
    }
    console.log(`  ${((Date.now() - start) / 1000).toFixed(1)} s`);
  }
}
console.log(`\n✔ ${steps.join(', ')}`);
