/** Lists every file of the built app with its size and digest, so that a live update can be checked before it runs. */
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { BundleFile } from '../src/app/core/records/index.ts';

const MANIFEST = 'bundle-manifest.json';
const bundle = process.argv[2] ?? 'dist/app';

const files: BundleFile[] = readdirSync(bundle, { recursive: true, withFileTypes: true })
  .filter((entry) => entry.isFile() && entry.name !== MANIFEST)
  .map((entry) => {
    const path = join(entry.parentPath, entry.name);
    const content = readFileSync(path);
    const digest = createHash('sha256').update(content).digest('base64');
    return {
      href: path.slice(join(bundle, '/').length).replaceAll('\\', '/'),
      size: content.length,
      integrity: `sha256-${digest}`,
    };
  });
writeFileSync(join(bundle, MANIFEST), JSON.stringify(files));
