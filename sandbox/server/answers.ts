import type { HonoRequest, MiddlewareHandler } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { LinkedEvent, PaymentInfo, PreOrder } from '../../src/app/core/records/index.ts';
import { ProcessStepStatus } from '../../src/app/core/records/payment.ts';
import { timeZone } from '../season/regions.ts';

const { InProgress, WaitingExternalRedirected } = ProcessStepStatus;
const JSON_TYPE = { 'Content-Type': 'application/json' };
const MOMENT = /^\d{4}-\d\d-\d\dT.+[+-]\d\d:\d\d$/;

/** Writes each answer in the way of a back end, which differs from one to the next. */
export function writeAnswers(habits?: string): MiddlewareHandler {
  const isOther = habits === 'other';
  const ordersAskedFor = new Set<string>();
  return async (c, next) => {
    const { method, path } = c.req;
    if (isOther && method === 'GET') askForLess(c.req);
    const leftOut = isOther && method === 'GET' ? fieldsLeftOut(c.req) : [];
    // Others say late that an order waits for the customer, and that they don't know one by a 400.
    const isAboutOrder = isOther && path.startsWith('/api/booking/');
    const isEarly = isAboutOrder && !ordersAskedFor.has(path);
    if (isAboutOrder && method === 'GET') ordersAskedFor.add(path);
    const write = (name: string, value: unknown) => {
      if (leftOut.includes(name)) return undefined;
      if (isEarly && value === WaitingExternalRedirected) return InProgress;
      return (isOther ? inOtherHabits : nullForUndefined)(name, value);
    };
    const answer = (record: unknown, status?: ContentfulStatusCode) =>
      isOther && isEmptyList(record)
        ? c.body(null, 204)
        : c.body(JSON.stringify(record, write), isAboutOrder && status === 404 ? 400 : status, JSON_TYPE);
    c.json = answer as unknown as typeof c.json;
    await next();
  };
}

/** Many back ends write null for a field without a value. The app has to read it as if the field were left out. */
const nullForUndefined = (_name: string, value: unknown) => (value === undefined ? null : value);

/** However much is asked for, some back ends give no more than this at once. */
const LONGEST_PAGE = 10;

function askForLess(request: HonoRequest): void {
  const url = new URL(request.url);
  if (Number(url.searchParams.get('limit') ?? Infinity) <= LONGEST_PAGE) return;
  url.searchParams.set('limit', String(LONGEST_PAGE));
  request.raw = new Request(url, request.raw);
}

/** The fields that some back ends leave out of these answers, and only send in others. */
const LEFT_OUT: Record<string, string[] | undefined> = {
  '/customer/profile': ['phone', 'address', 'requiredCustomerValues', 'roles'],
  '/hostscache': ['description', 'images'],
  '/preorders': ['tickets'],
};
/** The parts of an event that some back ends only send if the query asks for them by these names. */
const PARTS = {
  basic: 'basicEventInfo',
  additional: 'additionalEventInfo',
  details: 'eventDetails',
  performanceinfo: 'selectedPerformance',
};

function fieldsLeftOut(request: HonoRequest): string[] {
  const { path } = request;
  const fields = LEFT_OUT[path.replace('/api', '')] ?? [];
  const [isAboutEvents, id] = /^\/api\/events(\/\d+)?$/.exec(path) ?? [];
  if (!isAboutEvents) return fields;
  // Each entry of a list stands for a date.
  const { performanceinfo, ...ofList } = PARTS;
  return Object.entries(id ? { ...ofList, performanceinfo } : ofList)
    .filter(([flag]) => !request.query(flag))
    .map(([, part]) => part);
}

/** The fields that others keep as numbers as long as there are no letters in them. */
const NUMBERS = ['id', 'row', 'number', 'seat', 'seatNumber'];

/** The fields that customers can empty. Back ends that leave out other empty fields write null for these. */
const REMOVABLE = ['profilePicture', 'providedCreditCard'];

const isEmptyList = (record: unknown) =>
  (Array.isArray(record) ? record : (record as { items?: unknown[] }).items)?.length === 0;

/**
 * Writes answers as some other back ends do. They leave out empty lists, what is false, the usual time zone and the tokens
 * of cards. Moments are in UTC, or with a short offset, and ids and seats are numbers. A cart's lines come in any order and
 * with new ids each time, the prices of quotas before the regular ones. Linked events look like any other event, and records
 * have fields that nobody has heard of. A refused promotion is gone from the ticket at once. Refusals name no further codes,
 * and free carts no way to pay. An organiser without a limit of tickets has one of 0, and a lottery tells from the start
 * until when its winners can pay.
 */
function inOtherHabits(name: string, value: unknown): unknown {
  if (name === 'maxTicketsPerOrder') return 0;
  // Most people can be asked for their permission.
  const isUsual = name === 'permissionRequestPossible';
  if (value === isUsual) return undefined;
  if (value === undefined && REMOVABLE.includes(name)) return null;
  if (name === 'pseudocardpan') return undefined;
  if (typeof value === 'string') {
    if (NUMBERS.includes(name) && /^\d+$/.test(value)) return Number(value);
    if (name === 'timeZoneId' && value === timeZone) return '';
    if (!MOMENT.test(value)) return value;
    return name === 'date' ? value.replace(/:00$/, '') : new Date(value).toISOString();
  }
  if (name && Array.isArray(value)) {
    if (!value.length) return undefined;
    const lines = value as object[];
    if (name === 'lineItems') {
      return lines.map((line) => ({ ...line, id: Math.random() })).sort((one, other) => one.id - other.id);
    }
    if (name === 'linkedEvents' || name === 'purchasableEvents') {
      return (value as LinkedEvent[]).map(({ id, name, image: full }) => ({
        id,
        basicEventInfo: { name, full },
      }));
    }
    return name === 'items' && 'ticketPrices' in lines[0] ? lines.toReversed() : value;
  }
  if (typeof value !== 'object' || !value) return value;
  if ('applicabilityFailReasons' in value && value.applicabilityFailReasons) {
    return { ...value, promotionId: null, promotionLabel: null };
  }
  if ('errorStatusLabel' in value) return { attachedObject: null, ...value };
  if ('paymentProcessingTypes' in value && isFree(value as PaymentInfo)) {
    return { ...value, paymentProcessingTypes: undefined };
  }
  if ('processingDate' in value) {
    const { paymentDueDate, processingDate } = value as PreOrder;
    return { ...value, paymentDueDate: paymentDueDate ?? processingDate };
  }
  return 'id' in value ? { ...value, ofLater: { type: 'NEW' } } : value;
}

const isFree = ({ reservation }: PaymentInfo) => !reservation.executedShoppingCartAmount;
