/**
 * Every text has to exist in every language: keys that code, templates or the configuration name, and keys that only
 * one language has. Looks at each edition that has a configuration file.
 */
import { globSync, readFileSync } from 'node:fs';
import { deepMerge } from '../src/app/core/config/deep-merge.ts';

type Dictionary = Map<string, string>;
interface EditionFile {
  APP_CONFIG: { dictionaries?: Record<string, string[]> };
}

const readJson = (file: string) => JSON.parse(readFileSync(file, 'utf8')) as object;
const problems: string[] = [];

const usedKeys = new Map<string, string>();
for (const file of globSync('src/**/*.{ts,html}', { exclude: (name) => name.endsWith('.spec.ts') })) {
  const text = readFileSync(file, 'utf8');
  // A dotted literal is a key when its first part is a chapter of the dictionaries; `chapter.${…}` is a prefix.
  for (const [, key] of text.matchAll(/['"`]([a-z][\w-]*(?:\.[\w-]+)+)['"`]/g)) usedKeys.set(key, file);
  for (const [, key] of text.matchAll(/['"`]([a-z][\w-]*(?:\.[\w-]+)*\.)(?:['"]\s*\+|\$\{)/g))
    usedKeys.set(key, file);
  for (const [, key] of text.matchAll(/'([^']+)'\s*\|\s*translate/g)) usedKeys.set(`=${key}`, file);
}

for (const file of globSync('src/assets/config/config.*.json')) {
  if (file.endsWith('-test.json') || file.endsWith('.base.json')) continue;
  const config = deepMerge(readJson('src/assets/config/config.base.json'), readJson(file)) as EditionFile;
  for (const [, key] of JSON.stringify(config).matchAll(/"labelKey":"([^"]+)"/g))
    usedKeys.set(`=${key}`, file);

  const languages = Object.entries(config.APP_CONFIG.dictionaries ?? {}).map(([language, names]) => {
    const layers = names.map((name) => readJson(`src/assets/i18n/${name}`));
    return { language, texts: flatten(deepMerge(...layers)) };
  });
  const allKeys = new Set(languages.flatMap(({ texts }) => [...texts.keys()]));
  const chapters = new Set([...allKeys].map((key) => key.split('.')[0]));

  for (const { language, texts } of languages) {
    for (const key of allKeys) {
      if (!texts.has(key)) problems.push(`${file}: "${key}" has no text in "${language}".`);
    }
    for (const [used, source] of usedKeys) {
      const key = used.replace(/^=/, '');
      const isKey = used.startsWith('=') || chapters.has(key.split('.')[0]);
      const exists =
        texts.has(key) || [...allKeys].some((known) => known.startsWith(key.replace(/\.?$/, '.')));
      if (isKey && !exists) problems.push(`${source}: "${key}" has no text in "${language}".`);
    }
  }
  for (const key of allKeys) {
    const forms = new Set(languages.map(({ texts }) => placeholders(texts.get(key) ?? '')));
    if (forms.size > 1) problems.push(`${file}: "${key}" has other placeholders in each language.`);
  }
}

if (problems.length) {
  console.error([...new Set(problems)].join('\n'));
  process.exit(1);
}
console.log('Every text exists in every language.');

function flatten(record: object, path = '', texts: Dictionary = new Map<string, string>()): Dictionary {
  for (const [name, value] of Object.entries(record) as [string, unknown][]) {
    if (typeof value === 'string') texts.set(path + name, value);
    else flatten(value as object, `${path}${name}.`, texts);
  }
  return texts;
}

function placeholders(text: string): string {
  return [...new Set(text.match(/{{\s*\w+\s*}}/g))].sort().join();
}
