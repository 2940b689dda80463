import { once } from 'node:events';
import { readFile } from 'node:fs/promises';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { createAdaptorServer } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { cors } from 'hono/cors';
import { etag } from 'hono/etag';
import { supportDeskCalls } from '../account/support-desk.ts';
import { imageCalls } from '../images/images.ts';
import { prepareRecords } from '../season/records.ts';
import { api } from './api.ts';
import { compress } from './compress.ts';
import { createState } from './state.ts';

export interface SandboxOptions {
  /** 0 takes any free port. */
  port: number;
  /** Where it listens. Its passwords are known, so without one that is this machine alone. */
  host?: string;
  /** The built app. Without it, only the back end is served. */
  appDirectory?: string;
}

export interface Sandbox {
  address: string;
  close(): Promise<void>;
}

/** Where `npm run build:sandbox` puts the app. */
export const BUILT_APP = fileURLToPath(new URL('../../dist/app', import.meta.url));

/**
 * Names the two configuration files that only this build reads, so that they cost no round trip that a release doesn't
 * make.
 */
const SANDBOX_CONFIGURATION = ['lk-test', 'sandbox']
  .map((name) => `</assets/config/config.${name}.json>; rel=preload; as=fetch; crossorigin`)
  .join(', ');

/** A back end with a season of its own, alone or together with the app. */
export async function startSandbox({ port, host, appDirectory }: SandboxOptions): Promise<Sandbox> {
  const server = createAdaptorServer({ fetch: routes(appDirectory).fetch });
  server.listen(port, host || '127.0.0.1');
  await once(server, 'listening');
  return {
    address: `http://${host?.includes(':') ? `[${host}]` : host || 'localhost'}:${(server.address() as AddressInfo).port}`,
    async close() {
      server.close();
      if ('closeAllConnections' in server) server.closeAllConnections();
      await once(server, 'close');
    },
  };
}

function routes(appDirectory?: string): Hono {
  const state = createState();
  prepareRecords(state.season.programme);
  const app = new Hono();
  app.use(compress);

  // The dev server and the native shell ask from origins of their own.
  const otherOrigins = cors({
    origin: '*',
    allowMethods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
    allowHeaders: [
      'MVAUTHSI',
      'MVAUTHSE',
      'Accept-Language',
      'MVAPPVERSION',
      'MVSALESCHANNEL',
      'Content-Type',
    ],
    maxAge: 600,
  });
  for (const path of ['/api/*', '/www/*', '/desk/*']) app.use(path, otherOrigins);
  app.route('/api', api(state));
  app.route('/desk', supportDeskCalls());

  app.use(etag(), async (c, next) => {
    await next();
    c.header(
      'Cache-Control',
      isHashed(c.req.path) && c.res.ok ? 'public, max-age=31536000, immutable' : 'no-cache',
    );
  });
  app.get('/www/*', serveStatic({ root: fileURLToPath(new URL('..', import.meta.url)) }));
  app.route('/images', imageCalls(state));
  for (const path of ['/www/*', '/images/*']) app.all(path, (c) => c.notFound());

  if (appDirectory) {
    app.get('/login-link', async (c) => {
      const page = await readFile(join(appDirectory, 'index.html'), 'utf8');
      return c.html(page.replace('<head>', '<head><script src="/www/link-service.js"></script>'));
    });
    app.get('*', serveStatic({ root: appDirectory }));
    const startPage = serveStatic({ root: appDirectory, path: 'index.html' });
    app.get('*', async (c, next) => {
      if (isFile(c)) return c.notFound();
      c.header('Link', SANDBOX_CONFIGURATION);
      return (await startPage(c, next)) ?? c.notFound();
    });
  }
  return app;
}

/** The build puts a hash of the content into the names of its scripts; such a file never changes. */
const isHashed = (path: string) => /^\/(main|chunk)-[\w-]{8}\.js$/.test(path);

/** A path with a file ending names a file; every other path is a route of the app and gets index.html. */
const isFile = (c: Context) => /\.[^/]+$/.test(c.req.path);
