/*
 * Compresses text answers with Brotli after the handlers have run, if the request accepts it, and
 * leaves the rest as they are.
 */
import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';
import { createMiddleware } from 'hono/factory';

const TEXT = /^(text\/|application\/(json|javascript|[\w.]+\+json)|image\/svg\+xml)/;
const toBrotli = promisify(brotliCompress);

/** Answers as small as from the servers that the app meets in real life. */
export const compress = createMiddleware(async (c, next) => {
  await next();
  const { body, headers } = c.res;
  const isWelcome = /\bbr\b/.test(c.req.header('Accept-Encoding') ?? '');
  // Pictures other than SVG don't match TEXT and pass through.
  if (!body || !isWelcome || c.req.method === 'HEAD' || !TEXT.test(headers.get('Content-Type') ?? '')) return;

  const content = await c.res.arrayBuffer();
  const compressed = await toBrotli(content, { params: { [constants.BROTLI_PARAM_QUALITY]: 7 } });
  c.res = new Response(compressed, c.res);
  // The old length counts uncompressed bytes, so a client would wait for more than it gets.
  c.res.headers.delete('Content-Length');
  c.res.headers.set('Content-Encoding', 'br');
  c.res.headers.append('Vary', 'Accept-Encoding');
});
