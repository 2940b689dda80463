/*
 * Checks over HTTP what a running sandbox answers: which paths get the app, a file or a 404, how
 * answers may be cached, and what other origins may call. The tests share one sandbox and one
 * temporary folder, which `before` fills with a tiny app and `after` removes once the server is
 * closed. Where a test loops over cases, it passes the path or URL as the message, so that a
 * failure names its case.
 */
import assert from 'node:assert/strict';
import { createHash } from 'node:crypto';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { get } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import type { SaleschannelConfig } from '../../src/app/core/config/saleschannel-config.ts';
import type { Sandbox } from './server.ts';
import { startSandbox } from './server.ts';

const folder = mkdtempSync(join(tmpdir(), 'sandbox-'));
let sandbox: Sandbox;

before(async () => {
  const appDirectory = join(folder, 'app');
  mkdirSync(appDirectory);
  writeFileSync(join(appDirectory, 'index.html'), 'the app<head>');
  writeFileSync(join(appDirectory, 'main-ABCD2345.js'), 'run()');
  // `a_Cd-345` has eight characters, with `_` and `-` among them. A pattern that allowed only
  // letters and digits would miss this name and lose the long caching.
  writeFileSync(join(appDirectory, 'chunk-a_Cd-345.js'), 'walk()');
  // Lies one level above the served folder, where a `..` that got through would find it.
  writeFileSync(join(folder, 'secret.txt'), 'secret');
  sandbox = await startSandbox({ port: 0, appDirectory });
});

after(async () => {
  await sandbox.close();
  rmSync(folder, { recursive: true });
});

test('pages belong to the app, files and the back end do not', async () => {
  // `/./` accepts any text that isn't empty. `main-ABCD9999.js` is named like a hashed script but
  // doesn't exist: its 404 must not be cached for a year. `constructor` is a name that plain
  // objects inherit, and has to be answered like any unknown one.
  const cases: [path: string, status: number, content: RegExp, cache: string][] = [
    ['/', 200, /^the app<head>$/, 'no-cache'],
    ['/app/home/performances/1001/100101', 200, /^the app<head>$/, 'no-cache'],
    ['/main-ABCD2345.js', 200, /^run/, 'public, max-age=31536000, immutable'],
    ['/chunk-a_Cd-345.js', 200, /^walk/, 'public, max-age=31536000, immutable'],
    ['/main-ABCD9999.js', 404, /./, 'no-cache'],
    ['/assets/missing.json', 404, /./, 'no-cache'],
    ['/api/missing', 404, /"errorStatusLabel":"NOTFOUND"/, 'no-store'],
    ['/www/missing', 404, /./, 'no-cache'],
    ['/www/videos/lakmora/stage_default/index.min.js', 200, /window\.bc = /, 'no-cache'],
    ['/www/videos/playback/v1/accounts/lakmora/videos?q=id:lakmora-hall', 403, /POLICY/, 'no-cache'],
    ['/www/resources/infos/de/transfer.json', 200, /transferaccept1/, 'no-cache'],
    ['/www/resources/infos/en/faq.json', 200, /contentblocks/, 'no-cache'],
    ['/images/events/1001/en/card', 200, /^<svg.*The Magic Flute/, 'no-cache'],
    ['/images/events/1001/en/constructor', 404, /./, 'no-cache'],
    ['/images/hosts/11', 200, /^<svg/, 'no-cache'],
    ['/images/hosts/99', 404, /./, 'no-cache'],
  ];
  for (const [path, status, content, cache] of cases) {
    const answer = await fetch(sandbox.address + path);
    assert.equal(answer.status, status, path);
    assert.match(await answer.text(), content, path);
    assert.equal(answer.headers.get('Cache-Control'), cache, path);
  }
});

test('an edition without a configuration is refused at the start', async () => {
  // The routes are built before the server listens, so this refusal leaves no second server to
  // close. The test folder has no `assets/config`, which is why the edition isn't found.
  const options = { port: 0, appDirectory: join(folder, 'app'), edition: 'nowhere' };
  await assert.rejects(startSandbox(options), /"nowhere" has no configuration/);
});

test('an unchanged file is not sent again', async () => {
  const { headers } = await fetch(`${sandbox.address}/`);
  const again = await fetch(`${sandbox.address}/`, {
    headers: { 'If-None-Match': headers.get('ETag') ?? '' },
  });
  assert.equal(again.status, 304);
});

test('no address leads out of the served folders', async () => {
  const detours = [
    '/../secret.txt',
    '/%2e%2e/secret.txt',
    '/..%2fsecret.txt',
    '/app/..%5c..%5csecret.txt',
    '//../secret.txt',
  ];
  // The added paths start from `/www`, whose root is the sandbox's own source folder. That is why
  // the pattern below looks for `startSandbox` too. `%2e` is a dot, `%2f` a slash and `%5c` a
  // backslash.
  for (const path of [...detours, ...['/www/../main.ts', '/www/..%2fmain.ts', '/www/%2e%2e%2fmain.ts']]) {
    const content = await new Promise<string>((resolve, reject) => {
      // Unlike fetch, this sends the path as it is.
      get(sandbox.address, { path }, (answer) => {
        let received = '';
        answer.on('data', (part) => (received += part));
        answer.on('end', () => resolve(received));
      }).on('error', reject);
    });
    // The status is left open: a 404 and the app's page are equally good, as long as neither text
    // comes through.
    assert.doesNotMatch(content, /secret|startSandbox/, path);
  }
});

test('other origins may call the back end', async () => {
  const answer = await fetch(`${sandbox.address}/api/customer/profile`, {
    method: 'OPTIONS',
    headers: {
      Origin: 'http://localhost:4200',
      'Access-Control-Request-Method': 'PUT',
      'Access-Control-Request-Headers': 'content-type,mvauthsi,mvauthse,mvappversion,mvsaleschannel',
    },
  });
  // The preflight is answered before any session is looked for. The call below, which has none,
  // gets a 401.
  assert.equal(answer.status, 204);
  assert.match(answer.headers.get('Access-Control-Allow-Methods') ?? '', /PUT.*PATCH.*DELETE/);
  // Both patterns expect the names in the order in which the server lists them, so sorting that
  // list anew would fail here.
  assert.match(
    answer.headers.get('Access-Control-Allow-Headers') ?? '',
    /MVAUTHSI.*MVAPPVERSION.*Content-Type/,
  );
  const refused = await fetch(`${sandbox.address}/api/customer/profile`, {
    headers: { Origin: 'http://localhost:4200' },
  });
  assert.equal(refused.status, 401);
  // Refusals need the header as well: without it, a browser hides the answer from the app, which
  // then couldn't tell a 401 from a broken connection.
  assert.equal(refused.headers.get('Access-Control-Allow-Origin'), '*');
});

test('the scripts that the app checks have the digest that it knows', async () => {
  const { services, APP_CONFIG } = JSON.parse(
    readFileSync(new URL('../../src/assets/config/config.sandbox.json', import.meta.url), 'utf8'),
  ) as Pick<SaleschannelConfig, 'services' | 'APP_CONFIG'>;
  const { algorithmsScriptUrl, algorithmsScriptIntegrity } = APP_CONFIG.pages?.seatplan ?? {};
  // The spreads turn a missing entry into an undefined `url` and `integrity`. That fails the test
  // instead of skipping the script.
  for (const { url, integrity } of [
    { ...services?.mapsClustererScript },
    { ...services?.studentVerification?.script },
    { ...services?.studentVerification?.styleSheet },
    { url: algorithmsScriptUrl, integrity: algorithmsScriptIntegrity },
  ]) {
    const script = await (await fetch(`${sandbox.address}${url}`)).text();
    // This is the form of an `integrity` attribute: the algorithm, a dash and the digest in
    // base64. Any change to one of these files needs a new digest in the configuration, or the
    // browser refuses to load it.
    assert.equal(`sha384-${createHash('sha384').update(script).digest('base64')}`, integrity, url);
  }
});

test('it listens on one address, not on all', async () => {
  const { port } = new URL(sandbox.address);
  // A server on every interface would answer here too.
  await assert.rejects(fetch(`http://127.0.0.2:${port}/`, { signal: AbortSignal.timeout(2000) }));
});
