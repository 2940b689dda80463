import { Hono } from 'hono';
import type { PartnerStatusRecord } from '../../src/app/core/records/index.ts';
import { partnerStatus } from '../season/partners.ts';
import { notFound } from '../server/errors.ts';
import { wholeNumber } from '../server/input.ts';

/** Whether the organisers' own systems answer. */
export function partnerCalls(): Hono {
  return new Hono().get('/partners/:id/status', (c) => {
    const id = wholeNumber(c.req.param(), 'id');
    const status = partnerStatus.get(id);
    if (!status) throw notFound(`There is no partner ${id}.`);
    return c.json<PartnerStatusRecord>({ status });
  });
}
