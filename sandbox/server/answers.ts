import type { MiddlewareHandler } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';

const JSON_TYPE = { 'Content-Type': 'application/json' };
const MOMENT = /^\d{4}-\d\d-\d\dT.+[+-]\d\d:\d\d$/;

/** Writes each answer in the way of a back end, which differs from one to the next. */
export const writeAnswers =
  (habits?: string): MiddlewareHandler =>
  async (c, next) => {
    const isOther = habits === 'other';
    const leftOut = isOther && c.req.method === 'GET' ? LEFT_OUT[c.req.path.replace('/api', '')] : undefined;
    const write = (name: string, value: unknown) =>
      leftOut?.includes(name) ? undefined : (isOther ? inOtherHabits : nullForUndefined)(name, value);
    const answer = (record: unknown, status?: ContentfulStatusCode) =>
      isOther && isEmptyList(record)
        ? c.body(null, 204)
        : c.body(JSON.stringify(record, write), status, JSON_TYPE);
    c.json = answer as unknown as typeof c.json;
    await next();
  };

/** Many write null for a field that a record has no value for. The app has to read it as if the field were left out. */
const nullForUndefined = (_name: string, value: unknown) => (value === undefined ? null : value);

/** What some tell only in other answers. */
const LEFT_OUT: Record<string, string[] | undefined> = {
  '/customer/profile': ['phone', 'address', 'requiredCustomerValues', 'roles'],
  '/preorders': ['tickets'],
};
/** What customers can take away. Where records may be short, null says so. */
const REMOVABLE = ['profilePicture', 'providedCreditCard'];

const isEmptyList = (record: unknown) =>
  (Array.isArray(record) ? record : (record as { items?: unknown[] }).items)?.length === 0;

/**
 * Others leave out empty lists, too, have every moment in UTC, ids that are numbers, cards without their tokens, the lines
 * of a cart in any order and with new ids each time, and fields that nobody has heard of. A promotion that they refuse is
 * gone from the ticket at once.
 */
function inOtherHabits(name: string, value: unknown): unknown {
  if (value === undefined && REMOVABLE.includes(name)) return null;
  if (name === 'pseudocardpan') return undefined;
  if (typeof value === 'string') {
    if (name === 'id' && /^\d+$/.test(value)) return Number(value);
    return MOMENT.test(value) ? new Date(value).toISOString() : value;
  }
  if (name && Array.isArray(value)) {
    if (!value.length) return undefined;
    const lines = value as object[];
    return name === 'lineItems'
      ? lines.map((line) => ({ ...line, id: Math.random() })).sort((one, other) => one.id - other.id)
      : value;
  }
  if (typeof value !== 'object' || !value) return value;
  if ('applicabilityFailReasons' in value && value.applicabilityFailReasons) {
    return { ...value, promotionId: null, promotionLabel: null };
  }
  return 'id' in value ? { ...value, ofLater: { type: 'NEW' } } : value;
}
