import type { MiddlewareHandler } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';

const JSON_TYPE = { 'Content-Type': 'application/json' };

/**
 * Like many back ends, this one writes null for a field that a record has no value for. The app has to read it as if the
 * field were left out.
 */
export const writeNulls: MiddlewareHandler = async (c, next) => {
  const answer = (record: unknown, status?: ContentfulStatusCode) =>
    c.body(JSON.stringify(record, nullForUndefined), status, JSON_TYPE);
  c.json = answer as unknown as typeof c.json;
  await next();
};

const nullForUndefined = (_name: string, value: unknown) => (value === undefined ? null : value);
