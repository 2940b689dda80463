import { Hono } from 'hono';
import { PartnerStatus } from '../../src/app/core/records/enums.ts';
import type { PartnerStatusRecord } from '../../src/app/core/records/index.ts';
import { venues } from '../season/venues.ts';
import { notFound } from '../server/errors.ts';
import { wholeNumber } from '../server/input.ts';

/** Here the organisers' own systems never fail. */
export function partnerCalls(): Hono {
  return new Hono().get('/partners/:id/status', (c) => {
    const id = wholeNumber(c.req.param(), 'id');
    if (!venues.some(({ partnerId }) => partnerId === id)) throw notFound(`There is no partner ${id}.`);
    const answer: PartnerStatusRecord = { status: PartnerStatus.OK };
    return c.json(answer);
  });
}
