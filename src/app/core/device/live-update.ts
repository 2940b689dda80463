import type { LiveUpdatePort, ProgressListener } from '@app/core/platform/live-update.port';
import type { BundleFile } from '@app/core/records';

/** Fetches the new bundle. Answers whether it is whole and unaltered; any other is deleted and never runs. */
export async function downloadUpdate(
  liveUpdate: LiveUpdatePort,
  onProgress?: ProgressListener,
): Promise<boolean> {
  const { folder, files } = await liveUpdate.download(onProgress);
  const isUsable = await isIntact(files, (href) => liveUpdate.readFile(`${folder}/${href}`));
  if (!isUsable) await liveUpdate.discard();
  return isUsable;
}

/** Prepares a newer bundle, if there is one, while the app runs. The next start uses it. */
export async function syncInBackground(liveUpdate: LiveUpdatePort): Promise<void> {
  const { available } = await liveUpdate.checkForUpdate();
  if (available && !((await downloadUpdate(liveUpdate)) && (await liveUpdate.extract()))) {
    throw new Error('The new bundle is unusable');
  }
}

/** Compares a bundle with its manifest. A manifest that lists nothing vouches for nothing. */
export async function isIntact(
  files: BundleFile[],
  readFile: (href: string) => Promise<Response>,
): Promise<boolean> {
  for (const { href, size, integrity } of files) {
    const response = await readFile(href).catch(() => undefined);
    if (!response?.ok) return false;
    const content = await response.arrayBuffer();
    if (content.byteLength !== size || (await digestOf(content)) !== integrity) return false;
  }
  return files.length > 0;
}

async function digestOf(content: ArrayBuffer): Promise<string> {
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', content));
  return `sha256-${btoa(String.fromCharCode(...digest))}`;
}
