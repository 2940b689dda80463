/** Fails the build when the first script holds what first-script.ts doesn't name, or has grown too large. */
import { readFileSync, rmSync } from 'node:fs';
import { join, posix } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import { FILES, LARGEST_SIZE, PACKAGES } from './first-script.ts';

/** A file of the build, as `ng build --stats-json` describes it. */
interface Output {
  imports: { path: string; kind: string }[];
  inputs: Record<string, { bytesInOutput: number }>;
}

const bundle = process.argv[2] ?? 'dist/app';
const STATS = join(bundle, 'browser-stats.json');

const { outputs } = JSON.parse(readFileSync(STATS, 'utf8')) as { outputs: Record<string, Output> };
// It is no part of a release.
rmSync(STATS);

/** The main script, and every chunk that it can't start without. */
const scripts = new Set(Object.keys(outputs).filter((name) => /^main.*\.js$/.test(name)));
if (!scripts.size) throw new Error(`${STATS} names no main script.`);
for (const script of scripts) {
  for (const { path, kind } of outputs[script].imports) if (kind === 'import-statement') scripts.add(path);
}

const sources = [...scripts].flatMap((script) =>
  Object.entries(outputs[script].inputs).flatMap(([source, { bytesInOutput }]) =>
    bytesInOutput ? [source] : [],
  ),
);
const size = [...scripts].reduce(
  (sum, script) => sum + brotliCompressSync(readFileSync(join(bundle, script))).length,
  0,
);

const faults = [
  ...unlisted(/.*node_modules\/((?:@[^/]+\/)?[^/]+)/, PACKAGES).map((name) => `holds the package ${name}`),
  ...unlisted(/^src\/app\/(.+)/, FILES).map((file) => `holds src/app/${file}`),
  ...(size > LARGEST_SIZE ? [`is larger than ${LARGEST_SIZE / 1000} kB`] : []),
];
console.log(`The first script has ${Math.round(size / 1000)} kB.`);
for (const fault of faults) console.error(`The first script ${fault}: see scripts/first-script.ts.`);
if (faults.length) process.exitCode = 1;

/** The names that `pattern` finds in the sources and no glob allows. */
function unlisted(pattern: RegExp, globs: string[]): string[] {
  const names = new Set(sources.flatMap((source) => pattern.exec(source)?.[1] ?? []));
  return [...names].filter((name) => !globs.some((glob) => posix.matchesGlob(name, glob)));
}
