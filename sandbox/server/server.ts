import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { fileURLToPath } from 'node:url';
import { createAdaptorServer } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { except } from 'hono/combine';
import { cors } from 'hono/cors';
import { etag } from 'hono/etag';
import { supportDeskCalls } from '../account/support-desk.ts';
import { providerPages } from '../booking/provider-pages.ts';
import { invitationPages } from '../community/invitation-pages.ts';
import { shortLinkCalls } from '../community/short-links.ts';
import { bookletPages } from '../content/booklets.ts';
import { videoPlatformCalls } from '../content/video-platform.ts';
import { imageCalls } from '../images/images.ts';
import { studentVerificationPages } from '../memberships/student-verification.ts';
import { theatreSocietyPages } from '../memberships/theatre-society.ts';
import { prepareRecords } from '../season/records/events.ts';
import { writeAnswers } from './answers.ts';
import { api } from './api.ts';
import { compress } from './compress.ts';
import type { SendMail } from './mail.ts';
import { startPage } from './start-page.ts';
import type { State } from './state.ts';
import { createState } from './state.ts';

export interface SandboxOptions {
  /** 0 takes any free port. */
  port: number;
  /** Where the sandbox listens. By default only this machine can reach it, as everybody knows its passwords. */
  host?: string;
  /** The built app. Without it, only the back end is served. */
  appDirectory?: string;
  /** The edition that the app runs as, if not the one it was built for. */
  edition?: string;
  /** Whether it writes its answers as usual or as "other" back ends do. */
  habits?: string;
  sendMail?: SendMail;
}

export interface Sandbox {
  address: string;
  /** Lets time pass in the ticket lotteries. */
  advanceLotteries(ms: number): void;
  /** Starts the sale of the latest package now, and not half an hour after the start of the sandbox. */
  startPackageSale(): void;
  close(): Promise<void>;
}

/** Where `npm run build:sandbox` puts the app. */
export const BUILT_APP = fileURLToPath(new URL('../../dist/sandbox', import.meta.url));

/** A back end with a season of its own, alone or together with the app. */
export async function startSandbox({ port, host, ...options }: SandboxOptions): Promise<Sandbox> {
  const state = createState(options.sendMail);
  const server = createAdaptorServer({ fetch: routes(state, options).fetch });
  server.listen(port, host || '127.0.0.1');
  await once(server, 'listening');
  return {
    address: `http://${host?.includes(':') ? `[${host}]` : host || 'localhost'}:${(server.address() as AddressInfo).port}`,
    advanceLotteries(ms) {
      state.lotteriesAhead += ms;
    },
    startPackageSale() {
      state.packageSaleStart = Date.now();
    },
    async close() {
      server.close();
      if ('closeAllConnections' in server) server.closeAllConnections();
      await once(server, 'close');
    },
  };
}

function routes(
  state: State,
  { appDirectory, edition, habits }: Pick<SandboxOptions, 'appDirectory' | 'edition' | 'habits'>,
): Hono {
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
  app.use('/api/*', writeAnswers(habits));
  app.route('/api', api(state));
  app.route('/desk', supportDeskCalls());

  app.use(etag(), async (c, next) => {
    await next();
    c.header(
      'Cache-Control',
      isHashed(c.req.path) && c.res.ok ? 'public, max-age=31536000, immutable' : 'no-cache',
    );
  });
  app.route('/www/videos', videoPlatformCalls());
  app.route('/www/providers', providerPages(state));
  app.route('/www/booklets', bookletPages(state));
  app.route('/www/invitations', invitationPages(state));
  app.route('/www/student-verification', studentVerificationPages(state));
  app.route('/www/theatre-society', theatreSocietyPages(state));
  app.get('/www/*', serveStatic({ root: fileURLToPath(new URL('..', import.meta.url)) }));
  app.route('/images', imageCalls(state));
  app.route('/l', shortLinkCalls(state));
  for (const path of ['/www/*', '/images/*']) app.all(path, (c) => c.notFound());

  if (appDirectory) {
    app.get('*', except(isFile, startPage(appDirectory, edition)), serveStatic({ root: appDirectory }));
  }
  return app;
}

/** The build puts a hash of the content into the names of its scripts; such a file never changes. */
const isHashed = (path: string) => /^\/(main|chunk)-[\w-]{8}\.js$/.test(path);

/** A path with a file ending names a file; every other path is a route of the app and gets index.html. */
const isFile = (c: Context) => /\.[^/]+$/.test(c.req.path);
