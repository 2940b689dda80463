import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { MiddlewareHandler } from 'hono';
import { release } from '../../src/environments/release.ts';

const BUILT_EDITION = release.SALESCHANNEL;

/** Answers with the app's index.html. For another edition than the built one, the page names that edition. */
export function startPage(appDirectory: string, edition = BUILT_EDITION): MiddlewareHandler {
  const isBuilt = edition === BUILT_EDITION;
  if (!isBuilt && !existsSync(join(appDirectory, `assets/config/config.${edition}.json`))) {
    throw new Error(`The edition "${edition}" has no configuration file in src/assets/config.`);
  }
  // Only this build reads these two files. Named here, they cost no round trip that a release doesn't make.
  const preloads = [`${edition}-test`, 'sandbox']
    .map((name) => `</assets/config/config.${name}.json>; rel=preload; as=fetch; crossorigin`)
    .join(', ');

  return async (c) => {
    let page = await readFile(join(appDirectory, 'index.html'), 'utf8');
    if (!isBuilt) page = asEdition(page, edition);
    return c.html(page, 200, { Link: preloads });
  };
}

/** Names the edition in the page, and drops the early requests for the built edition's configuration and texts. */
function asEdition(page: string, edition: string): string {
  return page
    .replace('<html', `<html data-edition="${edition}"`)
    .replaceAll(new RegExp(`<link [^>]*[.-]${BUILT_EDITION}\\.json"[^>]*>`, 'g'), '');
}
