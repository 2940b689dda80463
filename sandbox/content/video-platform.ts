import { Hono } from 'hono';
import { inLanguage } from '../season/language.ts';
import { videoAccount, videos } from '../season/videos.ts';
import { languageOf } from '../server/input.ts';

/** The platform is somebody else's service. It knows no customers, and has errors of its own kind. */
export function videoPlatformCalls(): Hono {
  return new Hono().get('/playback/v1/accounts/:accountId/videos', (c) => {
    const isPartner =
      c.req.param('accountId') === videoAccount.accountId &&
      c.req.header('BCOV-Policy') === videoAccount.policyKey;
    if (!isPartner) return c.json([{ error_code: 'INVALID_POLICY_KEY' }], 403);
    const terms = c.req.query('q')?.split(' ') ?? [];
    const found = videos.filter(({ id }) => terms.includes(`id:${id}`));
    return c.json({
      videos: found.map((video) => ({ ...video, name: inLanguage(video.name, languageOf(c)) })),
      count: found.length,
    });
  });
}
