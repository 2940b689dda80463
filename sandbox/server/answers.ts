import type { MiddlewareHandler } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';

const JSON_TYPE = { 'Content-Type': 'application/json' };
const MOMENT = /^\d{4}-\d\d-\d\dT.+[+-]\d\d:\d\d$/;

/** Writes each answer in the way of a back end, which differs from one to the next. */
export const writeAnswers: MiddlewareHandler = async (c, next) => {
  const write = process.env['HABITS'] === 'other' ? inOtherHabits : nullForUndefined;
  const answer = (record: unknown, status?: ContentfulStatusCode) =>
    c.body(JSON.stringify(record, write), status, JSON_TYPE);
  c.json = answer as unknown as typeof c.json;
  await next();
};

/** Many write null for a field that a record has no value for. The app has to read it as if the field were left out. */
const nullForUndefined = (_name: string, value: unknown) => (value === undefined ? null : value);

/**
 * Others leave out empty lists, too, have every moment in UTC, the lines of a cart in any order and with new ids each
 * time, and fields that nobody has heard of.
 */
function inOtherHabits(name: string, value: unknown): unknown {
  if (typeof value === 'string') return MOMENT.test(value) ? new Date(value).toISOString() : value;
  if (name && Array.isArray(value)) {
    if (!value.length) return undefined;
    const lines = value as object[];
    return name === 'lineItems'
      ? lines.map((line) => ({ ...line, id: Math.random() })).sort((one, other) => one.id - other.id)
      : value;
  }
  return typeof value === 'object' && value && 'id' in value ? { ...value, ofLater: { type: 'NEW' } } : value;
}
