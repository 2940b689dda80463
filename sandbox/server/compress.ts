import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';
import { createMiddleware } from 'hono/factory';

const TEXT = /^(text\/|application\/(json|javascript|[\w.]+\+json)|image\/svg\+xml)/;
const QUICK = 7;

const toBrotli = (content: ArrayBuffer, quality: number) =>
  promisify(brotliCompress)(content, { params: { [constants.BROTLI_PARAM_QUALITY]: quality } });

/** The files that have been asked for, by their ETag. */
const packedFiles = new Map<string, ReturnType<typeof toBrotli>>();

/**
 * Makes answers as small as those of the servers that the app meets in real life: a file is packed once and as tightly
 * as possible, as a release does it, and what is made for one request is packed quickly.
 */
export const compress = createMiddleware(async (c, next) => {
  await next();
  const { body, headers } = c.res;
  const isWelcome = /\bbr\b/.test(c.req.header('Accept-Encoding') ?? '');
  if (!body || !isWelcome || c.req.method === 'HEAD' || !TEXT.test(headers.get('Content-Type') ?? '')) return;

  const content = await c.res.arrayBuffer();
  const etag = c.req.path.startsWith('/images/') ? null : headers.get('ETag');
  c.res = new Response(await (etag ? packOnce(content, etag) : toBrotli(content, QUICK)), c.res);
  c.res.headers.delete('Content-Length');
  c.res.headers.set('Content-Encoding', 'br');
  c.res.headers.append('Vary', 'Accept-Encoding');
});

function packOnce(content: ArrayBuffer, etag: string) {
  const packed = packedFiles.get(etag) ?? toBrotli(content, constants.BROTLI_MAX_QUALITY);
  packedFiles.set(etag, packed);
  return packed;
}
