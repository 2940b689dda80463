import { spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import path from 'node:path';
import { chromium } from 'playwright';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

/**
 * The browser for the tests: CHROME_BIN, or one that is installed. Where there is none, Debian and its relatives install
 * one when we may; elsewhere the error says what to do.
 */
export function findChromium(): string {
  const found = process.env['CHROME_BIN'] || installed() || (install() && installed());
  if (found) return found;
  throw new Error(
    'The tests need Chromium: install it ("npx playwright install chromium", or on Debian "apt-get install chromium") or set CHROME_BIN.',
  );
}

function installed(): string | undefined {
  const directories = (process.env['PATH'] ?? '').split(path.delimiter);
  return [
    ...NAMES.flatMap((name) => directories.map((directory) => path.join(directory, name))),
    // Macs and Windows keep Chrome off the PATH.
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    ...['ProgramFiles', 'ProgramFiles(x86)', 'LocalAppData'].map(
      (folder) => `${process.env[folder]}/Google/Chrome/Application/chrome.exe`,
    ),
    chromium.executablePath(),
  ].find(isExecutable);
}

function isExecutable(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

function install(): boolean {
  if (process.getuid?.() !== 0) return false;
  console.log('No Chromium here yet: installing it.');
  const run = (...args: string[]) =>
    spawnSync('apt-get', args, { stdio: ['ignore', 'ignore', 'inherit'] }).status === 0;
  return run('update') && run('install', '--yes', '--no-install-recommends', 'chromium');
}
