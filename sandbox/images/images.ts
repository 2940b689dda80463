/*
 * Answers requests for images: a route finds or checks what the address names and sends a picture,
 * or 404 if there is none. Most routes hand over to a drawing function and send SVG; icons are
 * read from the ionicons package and customers' pictures come from their accounts. The maps are
 * taken out of the state once, when the routes are set up, so they must be changed in place, not
 * replaced.
 */
import { existsSync, readFileSync } from 'node:fs';
import { Hono } from 'hono';
import type { Language } from '../season/language.ts';
import type { State } from '../server/state.ts';
import { drawBuilding } from './buildings.ts';
import { drawIllustration, isIllustration } from './illustrations.ts';
import { drawPortrait } from './portraits.ts';
import type { PosterFormat } from './posters.ts';
import { drawPoster, posterFormats, posterOf } from './posters.ts';
import { drawStreetMap } from './street-maps.ts';

/** Pictures are drawn when they are asked for, apart from those that customers have sent. */
export function imageCalls({ accounts, season: { productions, venues } }: State): Hono {
  const svg = { 'Content-Type': 'image/svg+xml' };
  return new Hono()
    .get('/events/:id/:language{de|en}/:format', (c) => {
      const production = productions.get(Number(c.req.param('id')));
      const format = c.req.param('format');
      // With hasOwn, an inherited name such as toString does not count as a format.
      if (!production || !Object.hasOwn(posterFormats, format)) return c.notFound();
      // The cast holds because the route matches only de and en.
      const poster = posterOf(production, c.req.param('language') as Language);
      return c.body(drawPoster(poster, format as PosterFormat), 200, svg);
    })
    .get('/hosts/:id', (c) => {
      const venue = venues.get(Number(c.req.param('id')));
      if (!venue) return c.notFound();
      return c.body(drawBuilding({ name: venue.name, style: venue.style, seed: venue.id }), 200, svg);
    })
    .get('/hosts/:id/map', (c) => {
      const venue = venues.get(Number(c.req.param('id')));
      return venue ? c.body(drawStreetMap(venue.address, venue.id), 200, svg) : c.notFound();
    })
    .get('/illustrations/:motif/:palette/:format', (c) => {
      // All three parts of the address at once; the check also narrows their type for
      // drawIllustration.
      const wanted = c.req.param();
      return isIllustration(wanted) ? c.body(drawIllustration(wanted), 200, svg) : c.notFound();
    })
    .get('/icons/:name{[a-z-]+}', (c) => {
      // The route's pattern lets no dot or slash into the name, so it can only be part of a file
      // name.
      const file = new URL(
        `../dist/svg/${c.req.param('name')}-outline.svg`,
        import.meta.resolve('ionicons/icons'),
      );
      return existsSync(file) ? c.body(readFileSync(file), 200, svg) : c.notFound();
    })
    .get('/portraits/:seed{[0-9]+}', (c) => c.body(drawPortrait(Number(c.req.param('seed'))), 200, svg))
    .get('/customers/:id', (c) => {
      const picture = accounts.get(Number(c.req.param('id')))?.picture;
      return picture ? c.body(picture, 200, { 'Content-Type': 'image/png' }) : c.notFound();
    });
}
