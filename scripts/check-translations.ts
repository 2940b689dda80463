/**
 * Every text has to exist in every language, with the same placeholders, in each edition. Where an edition has a
 * configuration file, the keys that code, templates and the configuration name have to exist as well. German editions that
 * say "Sie" have to say it everywhere.
 */
import { existsSync, globSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { deepMerge } from '../src/app/core/config/deep-merge.ts';

const LANGUAGES = ['de', 'en'];
const TEXTS = 'src/assets/i18n';
/** What a single edition shows, and has texts for: the onboarding and a membership card. */
const OF_ONE_EDITION = { 'channel-intro.page': 'lk', 'subscription-visualisation-kwr': 'kwr' };

const problems = new Set<string>();
const usedKeys = findUsedKeys();
const overlays = globSync(`${TEXTS}/??-*.json`).map((file) => path.basename(file, '.json').slice(3));

for (const edition of new Set(overlays)) {
  const texts = new Map(LANGUAGES.map((language) => [language, readTexts(language, edition)]));
  const keys = new Set([...texts.values()].flatMap((known) => [...known.keys()]));

  for (const key of keys) {
    for (const [language, known] of texts) {
      if (!known.has(key)) problems.add(`${edition}: "${key}" has no text in "${language}".`);
    }
    const forms = new Set([...texts.values()].map((known) => placeholders(known.get(key) ?? '')));
    if (forms.size > 1) problems.add(`${edition}: "${key}" has other placeholders in each language.`);
  }

  const configuration = `src/assets/config/config.${edition}.json`;
  if (!existsSync(configuration)) continue;
  const chapters = new Set([...keys].map((key) => key.split('.')[0]));
  const labels = readFileSync(configuration, 'utf8').matchAll(/"labelKey": "([^"]+)"/g);
  for (const [key, source] of [...usedKeys, ...[...labels].map(([, key]) => [key, configuration])]) {
    const owner = Object.entries(OF_ONE_EDITION).find(([name]) => source.includes(name))?.[1];
    if (owner && owner !== edition) continue;
    // A component may be given a branch, to which it adds the ends itself.
    const beginning = key.endsWith('*') ? key.slice(0, -1) : `${key}.`;
    const exists = keys.has(key) || [...keys].some((known) => known.startsWith(beginning));
    // A dotted text is a key only when it begins with a chapter of the dictionaries.
    if (!exists && (!key.includes('.') || chapters.has(key.split('.')[0]))) {
      problems.add(`${source}: "${key}" has no text.`);
    }
  }
}

// Editions that say "Sie" or a capital "Du" put a file over the German texts, which has to hold every text that says "du".
const german = flatten(readFile('de'));
for (const [form, du] of [
  ['de-formal', /\b(du|dich|dir|dein\w*)\b|bitte \p{L}+e /iu],
  ['de-informal-uppercase', /\b(du|dich|dir|dein\w*)\b/],
] as const) {
  const known = flatten(readFile(form));
  for (const [key, text] of german) {
    if (du.test(known.get(key) ?? text)) problems.add(`${form}: "${key}" says "du".`);
  }
}

if (problems.size) {
  console.error([...problems].join('\n'));
  process.exit(1);
}
console.log('Every text exists in every language.');

/** Literal keys, and the beginnings of composed ones with a "*" behind them, with the file that holds them. */
function findUsedKeys(): Map<string, string> {
  const keys = new Map<string, string>();
  for (const file of globSync('src/**/*.{ts,html}', { exclude: (name) => name.endsWith('.spec.ts') })) {
    const code = readFileSync(file, 'utf8');
    for (const [, key] of [
      // What a template binds is an expression, not a text, and what follows a plus sign is the end of a key.
      ...code.matchAll(/(?<![\])]=|\+\s*)['"`]([a-z][\w-]*(?:\.[\w-]+)+)['"`](?!\s*\+)/g),
      ...code.matchAll(/(?<!\+\s*)'([^']+)'\s*\|\s*translate/g),
    ]) {
      keys.set(key, file);
    }
    for (const [, beginning] of code.matchAll(/['"`]([a-z][\w-]*\.[\w.-]*)(?:(?<=\.)['"]|['"]\s*\+|\$\{)/g)) {
      keys.set(`${beginning}*`, file);
    }
  }
  return keys;
}

function readTexts(language: string, edition: string): Map<string, string> {
  const names = [language, `${language}-${edition}`].filter((name) => existsSync(`${TEXTS}/${name}.json`));
  return flatten(deepMerge(...names.map(readFile)));
}

function readFile(name: string): object {
  return JSON.parse(readFileSync(`${TEXTS}/${name}.json`, 'utf8')) as object;
}

function flatten(record: object, parent = '', texts = new Map<string, string>()): Map<string, string> {
  for (const [name, value] of Object.entries(record) as [string, string | object][]) {
    if (typeof value === 'string') texts.set(parent + name, value);
    else flatten(value, `${parent}${name}.`, texts);
  }
  return texts;
}

function placeholders(text: string): string {
  return [...new Set(text.match(/{{\s*\w+\s*}}/g))].sort().join();
}
