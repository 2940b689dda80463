/**
 * The whole check, or the steps named on the command line: `npm test -- lint unit`. A spec file among them
 * takes the place of all specs, and `--watch` runs it again after each change.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { posix } from 'node:path';
import { findChromium } from './chromium.ts';

// PowerShell completes a path to ".\src\app", under which `ng test` finds no spec.
const args = process.argv.slice(2).map((arg) => posix.normalize(arg.replaceAll('\\', '/')));
const spec = args.find((arg) => arg.endsWith('.spec.ts'));
const watch = args.includes('--watch');
// Commands that run side by side print only when they have ended.
if (watch && !spec) throw new Error('Name the test file to watch.');

const appSpecs = `ng test --watch=${watch} --browsers=ChromiumHeadless${spec ? ` --include="${spec}"` : ''}`;
const sandboxSpecs = `node --test ${watch ? '--watch ' : ''}"${spec ?? 'sandbox/**/*.spec.ts'}"`;

const STEPS = {
  lint: ['prettier --check .', 'eslint .', 'node scripts/check-translations.ts', 'knip --no-config-hints'],
  types: [
    'tsc --noEmit -p tsconfig.app.json',
    'tsc --noEmit -p tsconfig.spec.json',
    'tsc -p tsconfig.node.json',
    'tsc -p tsconfig.www.json',
  ],
  release: ['npm run build'],
  unit: spec ? [spec.includes('sandbox/') ? sandboxSpecs : appSpecs] : [appSpecs, sandboxSpecs],
  build: ['npm run build:sandbox'],
  e2e: [`playwright test ${spec ?? ''}`],
};
type Step = keyof typeof STEPS;

/** One after the other. The commands of one stage run side by side. */
const STAGES: Step[][] = [['lint', 'types', 'release'], ['unit'], ['build'], ['e2e']];

const named = args.filter((arg) => arg !== spec && arg !== '--watch');
const asked = named.length ? named : Object.keys(STEPS);
const unknown = asked.find((step) => !Object.hasOwn(STEPS, step));
if (unknown) throw new Error(`There is no step ${unknown}.`);

const env = {
  ...process.env,
  NG_CLI_ANALYTICS: 'false',
  ...((asked.includes('unit') || asked.includes('e2e')) && { CHROME_BIN: findChromium() }),
};

const failed: string[] = [];
for (const stage of STAGES) {
  const commands = stage.filter((step) => asked.includes(step)).flatMap((step) => STEPS[step]);
  const passed = await Promise.all(commands.map((command) => run(command, commands.length === 1)));
  failed.push(...commands.filter((_, index) => !passed[index]));
  if (failed.length) break;
}
console.log(failed.length ? `\n✘ ${failed.join(', ')}` : `\n✔ ${asked.join(', ')}`);
// Exiting at once would cut off what is still being written into a pipe.
process.exitCode = failed.length ? 1 : 0;

/** A command that runs beside others prints when it has ended, so that their lines don't mix. */
async function run(command: string, isAlone: boolean): Promise<boolean> {
  const start = Date.now();
  const heading = `\n› ${command}\n`;
  if (isAlone) process.stdout.write(heading);

  const child = spawn(command, { shell: true, stdio: isAlone ? 'inherit' : 'pipe', env });
  let output = isAlone ? '' : heading;
  for (const stream of [child.stdout, child.stderr]) {
    stream?.setEncoding('utf8').on('data', (text: string) => (output += text));
  }
  await once(child, 'close');
  console.log(`${output}  ${((Date.now() - start) / 1000).toFixed(1)} s`);
  return child.exitCode === 0;
}
